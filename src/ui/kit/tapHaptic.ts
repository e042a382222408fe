import { vibrate } from "../../platform/vibration";

const TAP_MS = 45;

/** The short vibration with which every pressable answers the finger, at touch-down. */
export const tapHaptic = (): void => vibrate(TAP_MS);
