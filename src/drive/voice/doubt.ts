import { isWithin } from "../../core/elapsed";

const RETRY_MS = 60_000;

/**
 * What the voice knows of an engine or server that kept a sentence waiting in vain. The next sentence may be a
 * turn: for a minute it goes on at once, and after that it waits only briefly until there is an answer again.
 */
export function createDoubt(patienceMs: number, retryPatienceMs: number) {
  let sinceMs: number | null = null;
  const isGivenUp = (): boolean => sinceMs !== null && isWithin(RETRY_MS, sinceMs);
  return {
    isGivenUp,
    patienceMs: (): number => (sinceMs === null ? patienceMs : retryPatienceMs),
    waitedInVain(): void {
      if (!isGivenUp()) sinceMs = Date.now();
    },
    answered(): void {
      sinceMs = null;
    },
  };
}
