import { useEffect, useEffectEvent, useId, useState, useSyncExternalStore } from "react";
import { ActivityIndicator, StyleSheet, View } from "react-native";
import * as netState from "../../core/asking/netState";
import { createPatience } from "../../core/asking/patience";
import { isAnswer } from "../../core/asking/server";
import { createLoader, type Loader } from "../../core/screens/loaded";
import { useSource } from "../../core/screens/useSource";
import { createState } from "../../core/state/state";
import { onVoiceState, state as voice } from "../../drive/voice/voiceQueue";
import { t } from "../../i18n/engine";
import { ClipPlayer } from "../../platform/ClipPlayer";
import type { ClipPlayerProps } from "../../platform/ClipPlayer.types";
import { Picture } from "../../platform/Picture";
import { Icon } from "../../ui/icons/Icon";
import { Tap, Txt, useIsSheetSeen, useLoaded } from "../../ui/kit";
import { FS, R, SP, usePalette } from "../../ui/theme";
import { type Shown, videoPlay } from "./api";
import { frameFor } from "./frame";

const TALLEST = 420;
const UPRIGHT = 9 / 16;
const AGAIN_MS = 8000;

interface Stream {
  hls: string;
  poster?: string | undefined;
}

/** By the clip's id: one that comes back into sight is not asked for again. */
const streams = new Map<string, Loader<Stream>>();
function streamOf(id: string): Loader<Stream> {
  const stream = streams.get(id) ?? createLoader<Stream>({ ask: () => videoPlay(id) });
  streams.set(id, stream);
  return stream;
}

/** The one clip that the user started, by its place on the screen. */
const started = createState<string | null>(null);
const stop = (place: string): void => {
  if (started.read() === place) started.set(null);
};

/** A clip of a post. It plays only once it is pressed, never beside another one, and is silent while the voice speaks. */
export function PostClip({ clip: { id, w, h } }: { clip: Shown }) {
  const c = usePalette();
  const place = useId();
  const stream = streamOf(id);
  const { value, error, isLoading } = useLoaded(stream);
  const isSeen = useIsSheetSeen();
  const isStarted = useSource(started, (its) => its === place);

  const isWaiting = error?.error === "not_ready" || (error !== null && !isAnswer(error));
  // What it says stays while it is asked for again.
  const [isBaking, setBaking] = useState(isWaiting);
  if (!isLoading && isBaking !== isWaiting) setBaking(isWaiting);
  const [patience] = useState(() => createPatience(AGAIN_MS));
  const isDue = isSeen && isWaiting && !isLoading;
  const askAgain = useEffectEvent(() => {
    patience.note(error !== null && isAnswer(error));
    return setTimeout(
      () => {
        // Without a network it is asked for when that returns.
        if (netState.read() !== "offline") void stream.load();
      },
      Math.max(AGAIN_MS, patience.waitMs()),
    );
  });
  useEffect(() => {
    if (!isDue) return;
    const timer = askAgain();
    return () => clearTimeout(timer);
  }, [isDue]);
  useEffect(() => {
    if (!isSeen) stop(place);
    return () => stop(place);
  }, [isSeen, place]);

  const frame = [frameFor(w, h, UPRIGHT, TALLEST), { backgroundColor: c.card2 }];
  const [hasFailed, setFailed] = useState(false);
  if (value && isStarted) {
    const fail = () => {
      setFailed(true);
      stop(place);
    };
    return <Playing uri={value.hls} onError={fail} style={frame} />;
  }
  const start = () => {
    setFailed(false);
    started.set(place);
  };
  return (
    <Tap
      label={t("sf_attach_video")}
      disabled={!value}
      onPress={start}
      style={[frame, styles.middle]}
      testID="clip"
    >
      {value?.poster ? <Picture uri={value.poster} style={StyleSheet.absoluteFill} /> : null}
      {value ? (
        <>
          <View style={[styles.play, { backgroundColor: c.accent }]}>
            <Icon name="play" color={c.accentInk} size={22} />
          </View>
          {hasFailed && (
            <Txt size={FS.sm} center style={[styles.failed, { backgroundColor: c.card }]}>
              {t("sf_video_failed")}
            </Txt>
          )}
        </>
      ) : error && !isBaking ? (
        <Txt size={FS.sm} dim center>
          {t("sf_video_failed")}
        </Txt>
      ) : (
        <>
          <ActivityIndicator color={c.muted} />
          {isBaking && (
            <Txt size={FS.sm} dim center>
              {t("sf_video_baking")}
            </Txt>
          )}
        </>
      )}
    </Tap>
  );
}

/** What the driver must hear comes first: meanwhile the clip stands still, and then goes on unless a finger paused it. */
function Playing(its: Pick<ClipPlayerProps, "uri" | "onError" | "style">) {
  // Filling the screen it stands before the app, which draws nothing new meanwhile: so it listens by itself.
  const isVoiceHeard = useSyncExternalStore(onVoiceState, () => voice().speaking);
  const [isPaused, setPaused] = useState(false);
  const note = (isPlaying: boolean) => {
    if (isPlaying || !isVoiceHeard) setPaused(!isPlaying);
  };
  return <ClipPlayer {...its} playing={!isPaused} held={isVoiceHeard} onPlaying={note} controls />;
}

const styles = StyleSheet.create({
  failed: { paddingHorizontal: SP.s3, paddingVertical: SP.s1, borderRadius: R.sm, overflow: "hidden" },
  middle: { alignItems: "center", justifyContent: "center", gap: SP.s2, padding: SP.s3 },
  play: {
    width: 52,
    height: 52,
    alignItems: "center",
    justifyContent: "center",
    borderRadius: R.pill,
    opacity: 0.9,
  },
});
