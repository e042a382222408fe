// Notices that somebody whose vehicle says walking must be driving.
import { isWithin } from "../../core/elapsed";

/** Nobody walks faster than this for a whole window. */
export const AUTO_SWITCH_KMH = 7;
export const AUTO_SWITCH_WINDOW_MS = 60_000;
export const AUTO_SWITCH_ACC_MAX_M = 30;

export interface AutoSwitchState {
  /** When the fast run began; 0 while there is none. */
  fastSince: number;
}

export interface AutoSwitchSample {
  speedKmh: number;
  accM: number | null;
  ts: number;
}

export const initAutoSwitchState = (): AutoSwitchState => ({ fastSince: 0 });

/** True once every exact position of the last minute was too fast for walking; the count then begins anew. */
export function checkAutoSwitch(state: AutoSwitchState, { speedKmh, accM, ts }: AutoSwitchSample): boolean {
  if (accM !== null && accM > AUTO_SWITCH_ACC_MAX_M) return false;
  if (speedKmh <= AUTO_SWITCH_KMH) {
    state.fastSince = 0;
    return false;
  }
  state.fastSince ||= ts;
  if (isWithin(AUTO_SWITCH_WINDOW_MS, state.fastSince, ts)) return false;
  state.fastSince = 0;
  return true;
}
