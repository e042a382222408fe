import { isWithin } from "../../core/elapsed";

const REST_MS = 60_000;

/**
 * Remembers for a minute that somebody waited in vain: meanwhile the next sentences, which may be turns, go past
 * what kept them waiting.
 */
export function createRest() {
  let sinceMs = Number.NEGATIVE_INFINITY;
  const isOn = (): boolean => isWithin(REST_MS, sinceMs);
  return {
    isOn,
    /** A wait in vain meanwhile does not prolong it. */
    begin(): void {
      if (!isOn()) sinceMs = Date.now();
    },
    end(): void {
      sinceMs = Number.NEGATIVE_INFINITY;
    },
  };
}
