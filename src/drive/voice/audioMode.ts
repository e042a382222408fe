import { audio } from "../../platform/audio";

let asked: Promise<void> | undefined;

/**
 * How all of the app's sounds play: also with the screen off and the phone on silent, out loud, and
 * with other apps' sound lowered meanwhile. Whatever sounds waits for it, or would pause the driver's music. Nobody asks
 * sooner: it takes a call out of the car's loudspeakers. Asked for once; a refusal changes nothing for the caller.
 */
export function prepareAudio(): Promise<void> {
  asked ??= audio
    .setMode({ playInSilentMode: true, background: true, duckOthers: true, earpiece: false })
    .catch(() => {});
  return asked;
}
