// A short engine sound and a vibration tell the driver that a trip began or ended. They play beside
// the voice queue, whatever its sound level.

import engineCar from "../../../assets/sounds/engine-car.mp3";
import engineMoto from "../../../assets/sounds/engine-moto.mp3";
import stopCar from "../../../assets/sounds/stop-car.mp3";
import stopMotoArrive from "../../../assets/sounds/stop-moto-arrive.mp3";
import stopMotoOff from "../../../assets/sounds/stop-moto-off.mp3";
import { caught } from "../../core/navlog/record";
import { audio } from "../../platform/audio";
import type { Sound, SoundSource } from "../../platform/audio.types";
import { vibrate } from "../../platform/vibration";
import { prepareAudio } from "./audioMode";

const START_VIBRATION_MS = 120;
const STOP_VIBRATION_MS = [0, 90, 60, 90];
/** A motorbike rolls up first, then its engine is switched off. */
const MOTO_OFF_AFTER_MS = 1800;

interface Slot {
  play(source: SoundSource, volume: number): void;
  release(): void;
}

/** Holds the last sound of its kind, which makes room for the next. */
function slot(): Slot {
  let sound: Sound | null = null;
  const release = () => {
    const last = sound;
    sound = null;
    try {
      last?.remove();
    } catch (error) {
      caught("engine.safeRemove")(error);
    }
  };
  return {
    release,
    play(source, volume) {
      release();
      try {
        sound = audio.play(source, { volume });
      } catch {
        // A trip also begins in silence.
      }
    },
  };
}

const starting = slot();
const stopping = slot();
let second: ReturnType<typeof setTimeout> | undefined;
let stops = 0;

export function playStart(vehicle: string): void {
  vibrate(START_VIBRATION_MS);
  void prepareAudio().then(() => starting.play(vehicle === "moto" ? engineMoto : engineCar, 1));
}

export function playStop(vehicle: string): void {
  clearTimeout(second);
  stopping.release();
  vibrate(STOP_VIBRATION_MS);
  const its = ++stops;
  void prepareAudio().then(() => {
    if (its !== stops) return;
    if (vehicle !== "moto") return stopping.play(stopCar, 1);
    stopping.play(stopMotoArrive, 0.65);
    second = setTimeout(() => stopping.play(stopMotoOff, 0.85), MOTO_OFF_AFTER_MS);
  });
}
