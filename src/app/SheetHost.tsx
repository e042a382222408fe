// The sheets of all screens. Each listens for itself to what concerns it, so that neither a position nor
// another screen draws it anew.
import { memo, type ReactNode, useEffect, useEffectEvent, useState } from "react";
import { useSource } from "../core/screens/useSource";
import { derive } from "../core/state/derive";
import { createListeners } from "../core/state/listeners";
import * as account from "../core/who/account";
import { useNav } from "../navigation/NavContext";
import { ScreenSheet, useOpened } from "../navigation/ScreenSheet";
import { SCREEN_IDS, type ScreenId } from "../navigation/screens";
import { drawScreen, SCREENS, type ScreenHost, titleFor } from "./screens";

type Common = Pick<ScreenHost, "onChanged" | "onShowIntro">;
type RefreshControl = Parameters<ScreenHost["onRefreshCtl"]>[0];

/** Told when somebody else's account took the place of one, with the screen that did it. */
const replaced = createListeners<ScreenId | undefined>();

export const SheetHost = memo(function SheetHost(common: Common) {
  const { stack, closeOthers } = useNav();

  const replace = useEffectEvent(() => {
    closeOthers();
    replaced.tell(stack.at(-1)?.id);
  });
  useEffect(() => {
    let wasSignedIn = account.signedIn.read();
    return account.onChange(() => {
      if (wasSignedIn) replace();
      wasSignedIn = account.signedIn.read();
    });
  }, []);

  return SCREEN_IDS.map((id) => <HostedScreen key={id} id={id} {...common} />);
});

/**
 * Copies of one screen have sheets of their own, so that what is typed in the upper one belongs there. A screen that
 * was never opened has none: each sheet hears of every change of the stack.
 */
const HostedScreen = memo(function HostedScreen(screen: Common & { id: ScreenId }) {
  const { stack } = useNav();
  const [copies, setCopies] = useState(0);
  const needed = Math.max(copies, ...stack.map(({ id, copy }) => (id === screen.id ? copy + 1 : 0)));
  if (needed > copies) setCopies(needed);
  const [thereAtFirst] = useState(needed);
  return Array.from({ length: needed }, (_, copy) => (
    <HostedSheet key={copy} copy={copy} opensNow={copy >= thereAtFirst} {...screen} />
  ));
});

const HostedSheet = memo(function HostedSheet({
  id,
  copy,
  opensNow,
  ...common
}: Common & { id: ScreenId; copy: number; opensNow: boolean }) {
  const { close, closeAll } = useNav();
  const opened = useOpened(id, copy);
  const [footer, onFooter] = useState<ReactNode>(null);
  const [refresh, onRefreshCtl] = useState<RefreshControl | null>(null);
  const screen = SCREENS[id];
  const key = `${useBeginnings(id)}:${opened?.seq}`;
  const [host] = useState<ScreenHost>(() => ({
    ...common,
    close: () => close({ id, copy }),
    closeAll,
    onFooter,
    onRefreshCtl,
  }));
  return (
    <ScreenSheet
      id={id}
      copy={copy}
      opensNow={opensNow}
      title={titleFor(id, opened)}
      footer={footer}
      {...screen.sheet}
      {...refresh}
    >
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
