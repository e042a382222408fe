/*
 * Draws the bar above the messages: the conversation's number with its closing date, a button to
 * the other side's profile, and chips to block or hide. It keeps no state of its own; the parent
 * supplies the flags and carries out the actions through onAct. Hiding asks for confirmation
 * first, blocking does not.
 */
import { StyleSheet, View } from "react-native";
import { dateText } from "../../i18n/dates";
import { t } from "../../i18n/engine";
import { senderHandoff, type ThreadOpen } from "../../navigation/handoff";
import { useNav } from "../../navigation/NavContext";
import { Btn, Chip, StatusLine } from "../../ui/kit";
import { SHEET_COLUMN, SHEET_PADDING } from "../../ui/kit/sheetLayout";
import { SP, usePalette } from "../../ui/theme";
import type { ThreadAction } from "./api";
import { askToHide } from "./askAbout";

interface ThreadHeadProps {
  thread: ThreadOpen;
  isExpired: boolean;
  isClosed: boolean;
  /** The user has not answered yet, and does so below the messages. */
  isAsked: boolean;
  isBlocked: boolean;
  isBusy: boolean;
  onAct: (action: ThreadAction) => void;
}

/** What the conversation is, and the ways out of it. It stays above the messages, however many there are. */
export function ThreadHead(props: ThreadHeadProps) {
  const { thread, isExpired, isClosed, isAsked, isBlocked, isBusy, onAct } = props;
  const { no, expiresAt, ctxKind, ctxId, title } = thread;
  const c = usePalette();
  const { open } = useNav();
  // Only a conversation about a contact request leads to a profile, and only until it is closed.
  const peer = ctxKind === "spec" && !isClosed ? ctxId : null;
  const hasNumber = no !== null && no !== undefined;
  // While an answer is due the chips are left out, so without a number or a profile only an empty
  // bar with a border would remain.
  if (!hasNumber && !peer && isAsked) return null;

  const date = dateText(expiresAt);
  // An empty date makes this empty too, and the number then stands alone. Otherwise the date
  // follows a dot, worded by whether the conversation has expired.
  const until = date && ` · ${t(isExpired ? "inq_closed_at" : "inq_until", { date })}`;
  const showPeer = () => {
    // The fallback only satisfies the type, since the button is drawn only when there is a peer.
    senderHandoff.set({ id: peer ?? "", title, kind: "peer" });
    open("hssender");
  };
  return (
    <View style={[styles.head, { borderColor: c.line }]}>
      <View style={[SHEET_COLUMN, styles.content]}>
        <StatusLine text={hasNumber ? t("inq_no", { no }) + until : null} />
        {peer && <Btn block icon="user" title={t("hs_peer_open")} onPress={showPeer} testID="dm-peer" />}
        {!isAsked && (
          <View style={styles.row}>
            <Chip
              icon="shield"
              label={t(isBlocked ? "dm_unblock" : "dm_block")}
              disabled={isBusy}
              onPress={() => onAct(isBlocked ? "unblock" : "block")}
              testID="dm-block"
            />
            <Chip
              icon="trash"
              label={t("dm_hide")}
              disabled={isBusy}
              onPress={() => askToHide(() => onAct("hide"))}
              testID="dm-hide"
            />
          </View>
        )}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  head: { borderBottomWidth: StyleSheet.hairlineWidth },
  content: { gap: SP.s2, paddingHorizontal: SHEET_PADDING, paddingVertical: SP.s2 },
  row: { flexDirection: "row", flexWrap: "wrap", gap: SP.s2 },
});
