import { type AudioPlayer, createAudioPlayer, setAudioModeAsync } from "expo-audio";
import type { Audio } from "./audio.types";

const STATUS_EVERY_MS = 250;

/** The script engine frees a player that nobody holds, and its sound breaks off. */
const held = new Set<AudioPlayer>();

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
    let isOver = false;
    player.addListener("playbackStatusUpdate", (status) => {
      if (isOver) return;
      // Neither while it waits for the network nor at its end.
      const isReady = status.playbackState === "ready";
      const isPaused = hasStarted && isReady && !status.playing;
      if (status.error || status.didJustFinish || isPaused) {
        isOver = true;
        // Otherwise it would go on by itself when the call or the other app's sound ends.
        if (isPaused) player.pause();
        onEnd?.(status.error ? "failed" : isPaused ? "stopped" : "done");
      } else if (isReady && status.playing) {
        if (!hasStarted) onStart?.();
        hasStarted = true;
        onProgress?.();
      }
    });
    player.volume = volume;
    player.play();
    return {
      remove() {
        if (!held.delete(player)) return;
        isOver = true;
        // `remove` of the player itself would leave it sounding.
        player.pause();
        player.release();
      },
    };
  },
};
