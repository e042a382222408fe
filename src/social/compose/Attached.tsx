/*
 * Draws a draft's attachment and its place as rows, each with a button that takes it out again.
 * Both are read from the composition through useSource, and presses go back to the composition, so
 * nothing is kept here. The attachment's phase goes down to Thumb, which veils the picture during
 * work, and to Progress, which puts the state into words or offers another try. Without attachment
 * and place nothing is drawn.
 */
import { ActivityIndicator, StyleSheet, View } from "react-native";
import { useSource } from "../../core/screens/useSource";
import { t } from "../../i18n/engine";
import { ClipPlayer } from "../../platform/ClipPlayer";
import { Icon } from "../../ui/icons/Icon";
import { Btn, IconBtn, ProgressBar, Txt } from "../../ui/kit";
import { FS, R, SP, usePalette, withAlpha } from "../../ui/theme";
import { ResilientImage } from "../../ui/widgets/ResilientImage";
import type { Attachment, Composition } from "./composition";

/** What goes along with the words, and how far it got. */
export function Attached({ composition }: { composition: Composition }) {
  const attachment = useSource(composition, (draft) => draft.attachment);
  const place = useSource(composition, (draft) => draft.place);
  // Locks both remove buttons while the post is on its way.
  const isSending = useSource(composition, (draft) => draft.isSending);
  const c = usePalette();
  const remove = (onPress: () => void, testID: string) => (
    <IconBtn icon="x" size={20} label={t("delete")} disabled={isSending} onPress={onPress} testID={testID} />
  );
  // retryUpload and detach are handed over as bare functions, so they must work without being
  // called on the composition.
  return (
    <>
      {attachment && (
        <View style={styles.row} testID={`post-${attachment.kind}`}>
          <Thumb {...attachment} />
          <View style={styles.texts}>
            <Progress {...attachment} onRetry={composition.retryUpload} />
          </View>
          {remove(composition.detach, "post-detach")}
        </View>
      )}
      {place && (
        <View style={styles.row} testID="post-place">
          <Icon name="map-pin" color={c.accent} size={18} />
          <Txt size={FS.sm} weight="600" numberOfLines={1} style={styles.texts}>
            {place.name}
          </Txt>
          {remove(() => composition.edit({ place: null }), "post-place-remove")}
        </View>
      )}
    </>
  );
}

/**
 * The veil with the spinner lies over the picture in the phases "up" and "wait"; after a failure
 * the picture is clear again and Progress has the retry button.
 */
function Thumb({ kind, uri, phase }: Attachment) {
  const c = usePalette();
  return (
    <View style={[styles.thumb, { borderColor: c.line, backgroundColor: c.card2 }]}>
      {kind === "clip" ? (
        <LocalVideoThumb uri={uri} />
      ) : (
        <ResilientImage uri={uri} resizeMode="cover" style={StyleSheet.absoluteFill} />
      )}
      {(phase === "up" || phase === "wait") && (
        <View style={styles.veil}>
          <ActivityIndicator aria-label={t("loading")} color="#fff" />
        </View>
      )}
    </View>
  );
}

/** Stands still: the first picture of a clip that lies on the phone. */
const LocalVideoThumb = ({ uri }: { uri: string }) => (
  <ClipPlayer uri={uri} playing={false} muted fit="cover" style={StyleSheet.absoluteFill} />
);

/**
 * The order of the checks matters: failure comes first, so a photo that failed gets its retry
 * button too, though photos show no progress otherwise.
 */
function Progress({ kind, phase, share, onRetry }: Attachment & { onRetry: () => void }) {
  if (phase === "fail") return <Btn title={t("dm_retry")} onPress={onRetry} testID="post-retry" />;
  // A photo is there in no time.
  if (phase === "ready" || kind === "photo") return null;
  // Waiting has a text without a number and no bar. For an upload, share is a fraction: 0.426 is
  // told as 43.
  const text = phase === "wait" ? t("sf_video_baking") : t("sf_video_up", { n: Math.round(100 * share) });
  return (
    <>
      <Txt size={FS.sm} dim testID="post-clip-state">
        {text}
      </Txt>
      {phase === "up" && <ProgressBar share={share} height={4} label={text} />}
    </>
  );
}

/**
 * Side of the square. Picture and veil fill it absolutely, so without a fixed size here it would
 * have no room to show them.
 */
const THUMB = 80;

const styles = StyleSheet.create({
  row: { flexDirection: "row", alignItems: "center", gap: SP.s3 },
  thumb: { width: THUMB, height: THUMB, borderWidth: 1, borderRadius: R.sm, overflow: "hidden" },
  veil: {
    ...StyleSheet.absoluteFill,
    alignItems: "center",
    justifyContent: "center",
    backgroundColor: withAlpha("#000000", 0.35),
  },
  texts: { flex: 1, gap: SP.s2 },
});
