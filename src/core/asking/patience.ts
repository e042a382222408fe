import { isWithin } from "../elapsed";
import { onChange, returns } from "./netState";

export interface Patience {
  /** How long to leave the server alone from now on; 0 after a success. */
  waitMs(): number;
  /** It failed a moment ago. */
  isResting(): boolean;
  note(hasWorked: boolean): void;
  /** Calls `then` after that wait, or when the network returns before; gives the function that ends it. */
  again(then: () => void, leastMs?: number): () => void;
}

const LONGEST_MS = 5 * 60_000;

/**
 * For what asks the server again by itself: after each failure in a row it waits twice as long as before, and
 * begins anew when the network returns. Each path has its own. What somebody pressed never waits.
 */
export function createPatience(firstMs: number, longestMs = LONGEST_MS): Patience {
  let failures = 0;
  let failedAtMs = 0;
  let seenReturns = returns();

  function waitMs(): number {
    if (seenReturns !== returns()) failures = 0;
    return failures > 0 ? Math.min(firstMs * 2 ** (failures - 1), longestMs) : 0;
  }

  return {
    waitMs,
    isResting: () => isWithin(waitMs(), failedAtMs),
    note(hasWorked) {
      failures = hasWorked ? 0 : (seenReturns === returns() ? failures : 0) + 1;
      seenReturns = returns();
      failedAtMs = Date.now();
    },
    again(then, leastMs = 0) {
      const end = () => {
        clearTimeout(timer);
        stopListening();
      };
      const go = () => {
        end();
        then();
      };
      const timer = setTimeout(go, Math.max(leastMs, waitMs()));
      const stopListening = onChange((state) => state === "online" && go());
      return end;
    },
  };
}
