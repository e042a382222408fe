/*
 * Draws one attachment as a row: a thumbnail, its state in words, and a remove button. It gets
 * everything through props and holds no state, so the owner of the draft decides what retry and
 * removal do. The phase steers both halves of the row: the veil over the thumbnail, and what
 * Progress shows beside it.
 */
import { ActivityIndicator, StyleSheet, View } from "react-native";
import { t } from "../../i18n/engine";
import { ClipPlayer } from "../../platform/ClipPlayer";
import { Btn, IconBtn, ProgressBar, Txt } from "../../ui/kit";
import { FS, R, SP, usePalette, withAlpha } from "../../ui/theme";
import { ResilientImage } from "../../ui/widgets/ResilientImage";
import type { Attachment } from "./composition";

interface AttachmentPreviewProps {
  attachment: Attachment;
  /**
   * Reaches the remove button only.
   */
  disabled: boolean;
  onRetry: () => void;
  onRemove: () => void;
}

/** The photo or clip that goes along with the post, and how far it got. */
export function AttachmentPreview({ attachment, disabled, onRetry, onRemove }: AttachmentPreviewProps) {
  const c = usePalette();
  const { kind, uri, phase } = attachment;
  // Both phases veil the thumbnail, for photos as well; for a photo the veil is the only sign of
  // work, as Progress stays empty.
  const isBusy = phase === "up" || phase === "wait";
  return (
    <View style={styles.row} testID={`post-${kind}`}>
      <View style={[styles.thumb, { borderColor: c.line, backgroundColor: c.card2 }]}>
        {kind === "clip" ? (
          <LocalVideoThumb uri={uri} />
        ) : (
          <ResilientImage uri={uri} resizeMode="cover" style={StyleSheet.absoluteFill} />
        )}
        {isBusy && (
          <View style={styles.veil}>
            <ActivityIndicator aria-label={t("loading")} color="#fff" />
          </View>
        )}
      </View>
      <View style={styles.texts}>
        <Progress {...attachment} onRetry={onRetry} />
      </View>
      <IconBtn icon="x" label={t("delete")} disabled={disabled} onPress={onRemove} testID="post-detach" />
    </View>
  );
}

/** Stands still: the first picture of a clip that lies on the phone. */
const LocalVideoThumb = ({ uri }: { uri: string }) => (
  <ClipPlayer uri={uri} playing={false} muted fit="cover" style={StyleSheet.absoluteFill} />
);

/**
 * Gives a retry button, nothing, or a text with an optional bar. Testing for failure before
 * testing for a photo is what lets a failed photo be tried again.
 */
function Progress({ kind, phase, share, onRetry }: Attachment & { onRetry: () => void }) {
  if (phase === "fail") return <Btn title={t("dm_retry")} onPress={onRetry} testID="post-retry" />;
  // A photo is there in no time.
  if (phase === "ready" || kind === "photo") return null;
  // The percentage is rounded for the text only: with a share of 0.997 it says 100 while the bar
  // still gets 0.997.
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

const THUMB = 80;

/**
 * The thumbnail cuts off what passes its rounded corners, and the text column takes the spare
 * width, which keeps the remove button at the end of the row even when Progress is empty.
 */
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
