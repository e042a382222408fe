import { StyleSheet, View } from "react-native";
import { serverAheadMs } from "../../core/asking/serverClock";
import { twoDigits } from "../../core/twoDigits";
import { Btn } from "../kit/Btn";
import { Txt } from "../kit/Txt";
import { useNow } from "../kit/useNow";
import { FS, R, SP, usePalette } from "../theme";
import { QrSvg } from "./QrSvg";

const SECOND_MS = 1000;

/** What is left, as "4:05". */
function mmss(leftMs: number): string {
  const seconds = Math.max(0, Math.ceil(leftMs / SECOND_MS));
  return `${Math.floor(seconds / 60)}:${twoDigits(seconds % 60)}`;
}

interface InvitationQrProps {
  /** Null before the first. */
  invitation: { url: string; untilMs: number } | null;
  /** On the button that makes one, and on the one that makes another. */
  title: string;
  again: string;
  hint: string;
  isBusy: boolean;
  onMake: () => void;
  testID: string;
}

/** A link for somebody who stands beside the user, as a code for their camera, for as long as it is good. */
export function InvitationQr({ invitation, title, again, hint, isBusy, onMake, testID }: InvitationQrProps) {
  const c = usePalette();
  const nowMs = useNow(SECOND_MS) + serverAheadMs();
  if (!invitation || invitation.untilMs <= nowMs)
    return (
      <Btn key="first" block icon="qr" title={title} disabled={isBusy} onPress={onMake} testID={testID} />
    );
  return (
    <View style={styles.invitation} testID={`${testID}-code`}>
      <View style={styles.code}>
        <QrSvg text={invitation.url} size={220} label={title} />
      </View>
      <Txt center dim>
        {hint}
      </Txt>
      <Txt size={FS.xl} weight="800" color={c.accent}>
        {mmss(invitation.untilMs - nowMs)}
      </Txt>
      <Btn block title={again} disabled={isBusy} onPress={onMake} />
    </View>
  );
}

const styles = StyleSheet.create({
  invitation: { alignItems: "center", gap: SP.s2 },
  code: { borderRadius: R.md, overflow: "hidden" },
});
