// The sheets of all screens. Each listens for itself to what concerns it, so that neither a position nor
// another screen draws it anew.
import { memo, type ReactNode, useEffect, useEffectEvent, useState } from "react";
import * as account from "../core/account";
import { derive } from "../core/derive";
import { createListeners } from "../core/listeners";
import { useSource } from "../core/useSource";
import { useNav } from "../navigation/NavContext";
import { ScreenSheet } from "../navigation/ScreenSheet";
import { SCREEN_IDS, type ScreenId } from "../navigation/screens";
import * as later from "./later";
import { drawScreen, SCREENS, type ScreenHost, titleFor } from "./screens";

type Common = Pick<ScreenHost, "onChanged" | "onShowIntro">;
type RefreshControl = Parameters<ScreenHost["onRefreshCtl"]>[0];

/** Told when somebody else's account took the place of one, with the screen that did it. */
const replaced = createListeners<ScreenId | undefined>();

export const SheetHost = memo(function SheetHost(common: Common) {
  const { stack, closeOthers } = useNav();
  // Before the sheets read their counters: a nested page that closes brings the one before it back.
  later.social.syncPersons(stack.filter((id) => id === "socialperson").length);
  later.social.syncCommentPosts(stack.filter((id) => id === "socialcomments").length);

  const replace = useEffectEvent(() => {
    closeOthers();
    replaced.tell(stack.at(-1));
  });
  useEffect(() => {
    let wasSignedIn = account.signedIn.read();
    return account.onChange(() => {
      if (wasSignedIn) replace();
      wasSignedIn = account.signedIn.read();
    });
  }, []);

  return SCREEN_IDS.map((id) => <HostedSheet key={id} id={id} {...common} />);
});

const HostedSheet = memo(function HostedSheet({ id, ...common }: Common & { id: ScreenId }) {
  const { close, closeAll } = useNav();
  const [footer, onFooter] = useState<ReactNode>(null);
  const [refresh, onRefreshCtl] = useState<RefreshControl | null>(null);
  const screen = SCREENS[id];
  const key = useBeginnings(id);
  const [host] = useState<ScreenHost>(() => ({ ...common, close, closeAll, onFooter, onRefreshCtl }));
  return (
    <ScreenSheet id={id} title={titleFor(id)} footer={footer} {...screen.sheet} {...refresh}>
      <Drawn key={key} id={id} host={host} />
    </ScreenSheet>
  );
});

/** Runs the screen's module, so it is drawn only inside an opened sheet. */
const Drawn = ({ id, host }: { id: ScreenId; host: ScreenHost }): ReactNode => drawScreen(id, host);

/** Another key whenever the screen has to begin afresh. */
function useBeginnings(id: ScreenId): string {
  const [begins] = useState(() => derive(SCREENS[id].begins ?? [], (...counts) => counts.join(".")));
  const [replacements, setReplacements] = useState(0);
  useEffect(() => replaced.add((cause) => cause !== id && setReplacements((count) => count + 1)), [id]);
  return `${replacements}:${useSource(begins)}`;
}
