import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { useSignIn } from "../../account/signIn/useSignIn";
import { failed } from "../../core/asking/server";
import { INQ_ENABLED } from "../../core/config";
import { mark } from "../../core/featureMarks";
import { useSource } from "../../core/screens/useSource";
import { signedIn } from "../../core/who/account";
import { t } from "../../i18n/engine";
import { useNav } from "../../navigation/NavContext";
import { Btn, StatusLine, usePress } from "../../ui/kit";
import { type Palette, SP, usePalette } from "../../ui/theme";
import { type ContextKind, open } from "./api";
import { errText } from "./errTexts";
import { openThread } from "./openThread";

interface DmWriteButtonProps {
  c?: Palette;
  ctxKind: ContextKind;
  /** Without it there is no button. */
  ctxId?: string | null;
  /** Heads the conversation where the server names neither the other side nor what it is about. */
  title?: string | null;
  /** Where that lies: the conversation offers to send it. */
  lat?: number | null;
  lon?: number | null;
  /** As wide as what holds it. */
  block?: boolean;
  /** Instead of "Message". */
  label?: string;
  testID?: string;
}

/** Writes to whoever stands behind a place, an event, a business, a contact request or a listing. */
export function DmWriteButton(props: DmWriteButtonProps) {
  const { ctxKind, ctxId, title, lat, lon, block, label = t("dm_write"), testID } = props;
  const c = usePalette(props.c);
  const nav = useNav();
  const toSignIn = useSignIn();
  const isSignedIn = useSource(signedIn);
  const { isBusy, said, run } = usePress();
  // Nobody writes to themselves.
  const [isOwn, setOwn] = useState(false);
  if (!INQ_ENABLED || isOwn || !ctxId) return null;

  const write = () =>
    run(async () => {
      const isStill = nav.unmoved();
      const reply = await open({ ctx_kind: ctxKind, ctx_id: ctxId });
      if (reply.error === "self") {
        setOwn(true);
        return null;
      }
      if (failed(reply)) return { text: errText(reply) };
      if (!reply.thread) return { text: t("dm_err") };
      // Whoever writes elsewhere by now must not find their words with somebody else.
      if (!isStill()) return null;
      if (ctxKind === "listing") mark("market_contact");
      openThread(nav, reply.thread, {
        title: title ?? "",
        placeLat: lat ?? null,
        placeLon: lon ?? null,
        placeName: title ?? null,
      });
      return null;
    });
  return (
    <View style={[styles.group, block && styles.block]}>
      <Btn
        c={c}
        icon="message"
        title={label}
        block={block}
        disabled={isBusy}
        onPress={isSignedIn ? write : toSignIn}
        testID={testID && (isSignedIn ? testID : `${testID}-login`)}
      />
      <StatusLine c={c} {...said} />
    </View>
  );
}

const styles = StyleSheet.create({
  group: { flexShrink: 1, gap: SP.s1 },
  block: { alignSelf: "stretch" },
});
