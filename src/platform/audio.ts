import { type AudioPlayer, createAudioPlayer, setAudioModeAsync } from "expo-audio";
import type { Audio } from "./audio.types";

const STATUS_EVERY_MS = 250;

/** The script engine frees a player that nobody holds, and its sound breaks off. */
const held = new Set<AudioPlayer>();

/**
 * It could sound, and does not: a call has the speaker. The player itself is asked, for what it reports may have been
 * true before it was told to play.
 */
function isRefused({ currentStatus: { playbackState, playing } }: AudioPlayer): boolean {
  return playbackState === "ready" && !playing;
}

export const audio: Audio = {
  setMode: ({ playInSilentMode, background, duckOthers, earpiece }) =>
    setAudioModeAsync({
      playsInSilentMode: playInSilentMode,
      shouldPlayInBackground: background,
      interruptionMode: duckOthers ? "duckOthers" : "doNotMix",
      shouldRouteThroughEarpiece: earpiece,
    }),
  play(source, { volume = 1, onStart, onProgress, onEnd } = {}) {
    const player = createAudioPlayer(source, { updateInterval: STATUS_EVERY_MS });
    held.add(player);
    let hasStarted = false;
    function free(): void {
      if (!held.delete(player)) return;
      // `remove` of the player itself would leave it sounding.
      player.pause();
      player.release();
    }
    player.addListener("playbackStatusUpdate", (status) => {
      if (!held.has(player)) return;
      // Neither while it waits for the network nor at its end.
      const isReady = status.playbackState === "ready";
      const isPaused = hasStarted && isReady && !status.playing;
      if (status.error || status.didJustFinish || isPaused) {
        // Kept, it would begin again with the car's play button, in place of the driver's music, and an
        // interrupted one by itself when the call ends.
        free();
        onEnd?.(status.error ? "failed" : isPaused ? "stopped" : "done");
      } else if (isReady && status.playing) {
        if (!hasStarted) onStart?.();
        hasStarted = true;
        onProgress?.();
      } else if (isReady && isRefused(player)) {
        // Kept, it would sound when the call ends.
        free();
        onEnd?.("refused");
      }
    });
    player.volume = volume;
    player.play();
    return { remove: free };
  },
};
