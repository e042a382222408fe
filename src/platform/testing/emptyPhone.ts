import { beforeEach, vi } from "vitest";
import { clearMemoryCaches } from "../browser/webCaches";
import { webStorage } from "../browser/webStorage";

/**
 * Each test of the file begins with a phone that never saw the app, whose clock moves only when the test moves
 * it. `vi.resetModules()` before an import gives a further run of the program, or its second script context.
 */
export function emptyPhone(now?: number | Date): void {
  beforeEach(() => {
    webStorage().clear();
    clearMemoryCaches();
    vi.useFakeTimers({ now });
    return () => vi.useRealTimers();
  });
}
