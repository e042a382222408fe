// How long a sound may keep the queue waiting: less while a maneuver waits behind it.
import type { Source } from "../../core/state/state";

export interface SoundLimit {
  /** Begins anew. A time that is left out has no end. */
  wait(limits: { ms?: number; hurriedMs?: number }): void;
  /** For good. */
  end(): void;
}

/** `hurry` is true while a maneuver waits. */
export function createSoundLimit(hurry: Source<boolean>, onOver: () => void): SoundLimit {
  let timers: readonly ReturnType<typeof setTimeout>[] = [];
  let isLong = false;
  let isOver = false;
  const clear = () => timers.forEach(clearTimeout);
  const stopListening = hurry.onChange((isHurried) => {
    if (isHurried && isLong) onOver();
  });
  return {
    wait({ ms, hurriedMs }) {
      clear();
      if (isOver) return;
      isLong = false;
      const becomesLong = () => {
        isLong = true;
        if (hurry.read()) onOver();
      };
      timers = [
        ...(ms === undefined ? [] : [setTimeout(onOver, ms)]),
        ...(hurriedMs === undefined ? [] : [setTimeout(becomesLong, hurriedMs)]),
      ];
    },
    end() {
      isOver = true;
      clear();
      stopListening();
    },
  };
}
