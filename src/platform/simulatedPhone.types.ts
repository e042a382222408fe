/** What the pages for developers do to the phone that the browser simulates. */
export interface SimulatedPhone {
  network: { offline(): void; online(type?: "wifi" | "cellular"): void };
  /** Lets the key-value store and the files fail, as a full or broken disk does. */
  breakStore(broken: { read: boolean; write: boolean }): void;
  /** Sets the clock forward or, with a negative number, back. */
  jumpClock(minutes: number): void;
  /** Reaches the server while the phone is offline, too. */
  fetch: typeof fetch;
}
