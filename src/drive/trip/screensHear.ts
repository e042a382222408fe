// The same positions may reach two script contexts: that of the screens, and one that the phone began for the
// background task alone. Both count the way, but only one of them guides, or the driver hears everything twice.
import { KEYS } from "../../core/config";
import { isWithin } from "../../core/elapsed";
import { readNum, writeNum } from "./values";

/** Who delivered a position: the background task, a watch of the screens or the heartbeat. */
export type FixSource = "задача" | "подписка" | "подстраховка";

/** Without positions for so long the screens have ended, or the phone lets them sleep. */
const SILENCE_MS = 5000;

/** When this context last heard positions as the screens do. */
let heardMs = 0;

/** Tells the other context that the screens are there. */
export async function screensHear(): Promise<void> {
  heardMs = Date.now();
  await writeNum(KEYS.screensAt, heardMs);
}

/** Whether this context guides by a delivery that it has just had. */
export async function isGuiding(source: FixSource): Promise<boolean> {
  if (source === "подписка") await screensHear();
  return isWithin(SILENCE_MS, heardMs) || !isWithin(SILENCE_MS, await readNum(KEYS.screensAt));
}
