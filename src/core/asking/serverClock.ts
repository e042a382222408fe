// The server's clock, by which its invitations end and all that it has was made: that of a phone may be far off.

const SECOND_MS = 1000;

/** How far it is ahead of the phone's, at least and at most. Until it is heard, the phone's is taken for right. */
let [leastMs, mostMs] = [-5 * SECOND_MS, 5 * SECOND_MS];

/** By the date, in whole seconds, with which the server answered just now what was asked at that moment. */
export function hearClock(date: string | null, askedAtMs: number): void {
  const atMs = Date.parse(date ?? "");
  if (!atMs) return;
  const [least, most] = [atMs - Date.now(), atMs + SECOND_MS - askedAtMs];
  // Each answer tells it more closely, unless one of the clocks was set since the last.
  const isSet = least > mostMs || most < leastMs;
  [leastMs, mostMs] = isSet ? [least, most] : [Math.max(least, leastMs), Math.min(most, mostMs)];
}

/** How far it is ahead of the phone's, to the second. */
export const serverAheadMs = (): number => (leastMs + mostMs) / 2;

/** Whether what the server has since that moment, perhaps told in whole seconds, may have come between two of the phone's. */
export const mayBeBetween = (atMs: number, fromMs: number, toMs = Number.POSITIVE_INFINITY): boolean =>
  atMs + SECOND_MS - leastMs >= fromMs && atMs - mostMs <= toMs;
