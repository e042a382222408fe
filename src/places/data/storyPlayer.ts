// The story of a place, told aloud in the voice queue. What plays there may end in many ways; the button shows it.
import { createState, type Source } from "../../core/state/state";
import { chatterOff, onVoiceState, pending, playUrl, stopAdVoice } from "../../drive/voice/voiceQueue";

export interface StoryPlayer extends Source<boolean> {
  /** False where the user has silenced what is not needed for driving. */
  start(url: string): boolean;
  /** Turns that wait behind it are still said. */
  stop(): void;
}

export function createStoryPlayer(): StoryPlayer {
  const isPlaying = createState(false);
  let unfollow = (): void => {};

  function end(): void {
    unfollow();
    isPlaying.set(false);
  }

  return {
    read: isPlaying.read,
    onChange: isPlaying.onChange,
    start(url) {
      if (chatterOff()) return false;
      isPlaying.set(true);
      let hasBegun = false;
      unfollow = onVoiceState(({ speaking, kind }) => {
        const isClip = kind === "ad";
        // It may also be dropped before its turn came.
        if (hasBegun ? !isClip : !speaking && pending() === 0) end();
        hasBegun ||= isClip;
      });
      playUrl(url, end);
      return true;
    },
    stop() {
      if (!isPlaying.read()) return;
      end();
      stopAdVoice();
    },
  };
}
