import { simulatedPermission } from "./browser/permissions";
import { controls, happened } from "./browser/phone";
import type { Recogniser, RecogniserListener } from "./recogniser.types";

/** A phone soon tires of hearing nothing. */
const PATIENCE_MS = 6000;

const microphone = simulatedPermission("microphone");
let current: { listener: RecogniserListener; timer: ReturnType<typeof setTimeout> } | null = null;

function end(): void {
  const ended = current;
  if (!ended) return;
  clearTimeout(ended.timer);
  current = null;
  ended.listener.onEnd();
}

/** An error ends the listening, too. */
function fail(code: string): void {
  current?.listener.onError(code);
  end();
}

export const recogniserControls = controls("recogniser", {
  /** False for a phone without speech recognition. */
  exists: true,
  /** Somebody speaks: word by word the phone understands more. It may never learn that the sentence is at its end. */
  hear(text: string, isFinal = true): void {
    const words = text.split(" ");
    for (let count = 1; count < words.length; count++) {
      current?.listener.onResult([words.slice(0, count).join(" ")], false);
    }
    current?.listener.onResult([text], isFinal);
  },
  fail,
  isListening: () => current !== null,
});

export const recogniser: Recogniser = {
  async requestPermission() {
    if (!recogniserControls.exists) throw new Error("There is no speech recognition");
    return microphone.request();
  },
  listen(language, listener) {
    if (!microphone.isGranted()) throw new Error("The microphone is not allowed");
    happened("listened", { language });
    const its = { listener, timer: setTimeout(() => fail("no-speech"), PATIENCE_MS) };
    current = its;
    return () => {
      clearTimeout(its.timer);
      if (current === its) current = null;
    };
  },
};
