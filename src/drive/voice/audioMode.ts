import { audio } from "../../platform/audio";
import { speech } from "../../platform/speech";

let asked: Promise<void> | undefined;

/**
 * How all of the app's sounds play: also with the screen off and the phone on silent, out loud, and
 * with other apps' sound lowered meanwhile. Asked for once; a refusal changes nothing for the caller.
 */
export function prepareAudio(): Promise<void> {
  if (!asked) {
    asked = audio
      .setMode({ playInSilentMode: true, background: true, duckOthers: true, earpiece: false })
      .catch(() => {});
    // The speech engine needs a second to wake up: it may do so before its first sentence.
    speech.voices().catch(() => {});
  }
  return asked;
}
