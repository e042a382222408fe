// The click of the knob that starts and ends a trip.
import click from "../../../assets/sfx/tick.wav";
import { caught } from "../../core/navlog/record";
import { audio } from "../../platform/audio";
import type { Sound } from "../../platform/audio.types";
import { vibrate } from "../../platform/vibration";
import { prepareAudio } from "./audioMode";

const VIBRATION_MS = 30;
const VOLUME = 0.9;

let last: Sound | null = null;

/** One of its steps that fails keeps none of the others from being done. */
function attempt(area: string, step: () => void): void {
  try {
    step();
  } catch (error) {
    caught(area)(error);
  }
}

/** A new one cuts the last one short. `vibrate: false` for whoever has vibrated already. */
export function tick({ vibrate: vibrates = true }: { vibrate?: boolean } = {}): void {
  if (vibrates) attempt("sfx.tick.vibrate", () => vibrate(VIBRATION_MS));
  void prepareAudio().then(() => {
    attempt("sfx.tick.remove", () => last?.remove());
    last = null;
    attempt("sfx.tick.play", () => {
      last = audio.play(click, { volume: VOLUME });
    });
  });
}
