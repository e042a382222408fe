/** What the pages for developers do to the phone that the browser simulates. */
export interface SimulatedPhone {
  network: { offline(): void; online(type?: "wifi" | "cellular"): void };
  drive: {
    /** The recorded drives. */
    list(): Promise<{ id: string; name: { ru: string; en: string; th: string } }[]>;
    play(id: string, options: { speed: number }): Promise<void>;
    /** How many times as fast as it was driven; 0 pauses. */
    pace(speed: number): void;
    /** False: no position is found, as in a tunnel. */
    signal(isThere: boolean): void;
  };
  /** Lets the key-value store and the files fail, as a full or broken disk does. */
  breakStore(broken: { read: boolean; write: boolean }): void;
  /** Sets the clock forward or, with a negative number, back. */
  jumpClock(minutes: number): void;
  /** Reaches the server while the phone is offline, too. */
  fetch: typeof fetch;
}
