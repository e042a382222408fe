// The server's clock, by which its invitations end: that of a phone may be far off.
let aheadMs = 0;

/** By the date with which the server answered just now. */
export function hearClock(date: string | null): void {
  const atMs = Date.parse(date ?? "");
  if (atMs) aheadMs = atMs - Date.now();
}

/** How far it is ahead of the phone's, to the second. */
export const serverAheadMs = (): number => aheadMs;
