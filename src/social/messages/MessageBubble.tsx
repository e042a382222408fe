/*
 * Draws one message with its text, its point and its time, right-aligned for the user's own and
 * left-aligned for the other side's. Being deleted replaces the content, and waiting replaces the
 * time with a note that it was not sent. Holding a message and retrying are left to the caller
 * through callbacks, whereas a tap on a point opens the place sheet directly. The component is
 * memoised, so the callbacks should keep their identity between renders.
 */
import { memo } from "react";
import { StyleSheet, View } from "react-native";
import { timeText } from "../../i18n/dates";
import { t } from "../../i18n/engine";
import { placeHandoff } from "../../navigation/handoff";
import { useNav } from "../../navigation/NavContext";
import { Icon } from "../../ui/icons/Icon";
import { Link, Tap, Txt } from "../../ui/kit";
import { FS, R, SP, usePalette } from "../../ui/theme";
import type { Message } from "./api";

interface MessageBubbleProps {
  message: Message;
  /** The server has not taken it yet. */
  isWaiting: boolean;
  /** Nothing can be sent here any more. */
  isClosed: boolean;
  onHold: (message: Message) => void;
  /**
   * Returns unknown so that an asynchronous function fits as well; the result is dropped.
   */
  onRetry: () => unknown;
}

/** One message, at the side of who wrote it. */
export const MessageBubble = memo(function MessageBubble({
  message,
  isWaiting,
  isClosed,
  onHold,
  onRetry,
}: MessageBubbleProps) {
  const c = usePalette();
  const { mine, body, pt, created_at, deleted } = message;
  // The user's own bubble has the accent colour as its background and needs the ink that goes with
  // it. The point's chip takes the same ink.
  const ink = mine ? c.accentInk : c.ink;
  // A waiting message is not on the server yet, so it could be neither deleted nor reported there,
  // and a deleted one has nothing left to act on. Without a hold there is no pressed look either.
  const canHold = !isWaiting && !deleted;
  return (
    <View style={[styles.line, mine && styles.mine]}>
      <Tap
        quiet
        disabled={!canHold}
        onLongPress={() => onHold(message)}
        pressedStyle={canHold ? styles.held : null}
        style={[
          styles.bubble,
          mine ? styles.fromMe : styles.fromThem,
          { backgroundColor: mine ? c.accent : c.card2 },
        ]}
        testID={isWaiting ? "dm-waiting" : `dm-msg-${message.id}`}
      >
        {deleted ? (
          <Txt size={FS.sm} color={ink} style={styles.deleted}>
            {t("dm_deleted")}
          </Txt>
        ) : (
          <>
            {body ? <Txt color={ink}>{body}</Txt> : null}
            {pt && <PointChip pt={pt} ink={ink} />}
          </>
        )}
        <Txt size={FS.cap} color={ink} style={styles.time}>
          {isWaiting ? t(isClosed ? "dm_not_sent_closed" : "dm_not_sent") : timeText(created_at)}
        </Txt>
      </Tap>
      {isWaiting && !isClosed && (
        <View>
          <Link title={t("dm_retry")} onPress={() => void onRetry()} testID="dm-retry" />
        </View>
      )}
    </View>
  );
});

function PointChip({ pt: { lat, lon, poi }, ink }: { pt: NonNullable<Message["pt"]>; ink: string }) {
  const { open } = useNav();
  // An empty name falls back to the general label as well, which `??` would not do.
  const name = poi || t("dm_point");
  // Compares with undefined because 0 is a real coordinate: latitude 0 with longitude 9.5 is
  // somewhere. If either one is missing, the chip is dimmed and cannot be pressed.
  const isSomewhere = lat !== undefined && lon !== undefined;
  const show = () => {
    // Also narrows both coordinates to numbers, as the handoff needs them.
    if (!isSomewhere) return;
    placeHandoff.set({ lat, lon, name });
    open("place");
  };
  return (
    <Tap
      role="link"
      disabled={!isSomewhere}
      onPress={show}
      hitSlop={6}
      style={[styles.point, { borderColor: ink }, !isSomewhere && styles.nowhere]}
      testID="dm-pt"
    >
      <Icon name="map-pin" color={ink} size={18} />
      <Txt weight="700" color={ink} style={styles.pointName}>
        {name}
      </Txt>
    </Tap>
  );
}

const styles = StyleSheet.create({
  line: { alignItems: "flex-start", gap: SP.s1 },
  mine: { alignItems: "flex-end" },
  bubble: {
    maxWidth: "82%",
    gap: SP.s1,
    paddingHorizontal: SP.s3,
    paddingVertical: SP.s2,
    borderRadius: R.md,
  },
  fromMe: { borderBottomRightRadius: 4 },
  fromThem: { borderBottomLeftRadius: 4 },
  held: { opacity: 0.75 },
  deleted: { fontStyle: "italic", opacity: 0.85 },
  time: { opacity: 0.75, alignSelf: "flex-end" },
  point: {
    minHeight: 38,
    flexDirection: "row",
    alignItems: "center",
    gap: SP.s2,
    paddingHorizontal: SP.s3,
    borderWidth: 1,
    borderRadius: R.pill,
  },
  nowhere: { opacity: 0.6 },
  pointName: { flexShrink: 1 },
});
