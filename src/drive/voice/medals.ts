// Medals for the kilometres driven with the app: which there are, whether a new one was reached, and
// how it is announced.

import bell from "../../../assets/sounds/medal.wav";
import { KEYS } from "../../core/config";
import { lookUp, set } from "../../core/kept/storage";
import { storedWord } from "../../core/kept/stored";
import { createLine } from "../../core/line";
import { caught } from "../../core/navlog/record";
import { t } from "../../i18n/engine";
import { audio } from "../../platform/audio";
import type { Sound } from "../../platform/audio.types";
import { prepareAudio } from "./audioMode";
import { chatterOff, sayApp } from "./voiceQueue";

/** In kilometres. */
const MEDALS: readonly number[] = [10, 20, 30, 50, 100, 200, 500, 1000, 2000, 5000, 10_000];

export const earned = (km: number): readonly number[] => MEDALS.filter((medal) => medal <= km);
export const next = (km: number): number | null => MEDALS.find((medal) => medal > km) ?? null;

const VOLUME = 0.8;
const SPEECH_AFTER_MS = 900;

const inTurn = createLine();

/** The medal that these kilometres newly reach, and only once; else null. */
export const check = (km: number): Promise<number | null> =>
  inTurn(async () => {
    const top = earned(km).at(-1) ?? 0;
    const stored = await lookUp(KEYS.medalLast);
    if (stored === undefined) return null;
    if (stored !== null && top <= (Number(stored) || 0)) return null;
    await set(KEYS.medalLast, String(top));
    // The very first check only records where the user stands.
    return stored === null ? null : top;
  });

/** "voice": a sound and a spoken sentence. */
export type MedalSound = "voice" | "sound" | "off";

export const medalSound = storedWord<MedalSound>(KEYS.medalSound, ["sound", "off"], "voice");
export const { read: getSound, write: setSound } = medalSound;

let sound: Sound | null = null;

function playSound(): void {
  try {
    sound?.remove();
  } catch (error) {
    caught("medals.ring.remove")(error);
  }
  sound = null;
  try {
    sound = audio.play(bell, { volume: VOLUME });
  } catch (error) {
    caught("medals.ring.play")(error);
  }
}

/** Announces a medal in the way that the user chose. */
export async function ring(km: number): Promise<void> {
  const how = await getSound();
  if (how === "off" || chatterOff()) return;
  await prepareAudio();
  playSound();
  if (how === "voice") setTimeout(() => sayApp(() => t("medal_say", { km })), SPEECH_AFTER_MS);
}
