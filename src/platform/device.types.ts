export interface WindowFacts {
  width: number;
  height: number;
  pixelRatio: number;
  fontScale: number;
}

/** Facts about the phone. Each may be missing, and asking for one may throw. */
export interface Device {
  osRelease(): string | undefined;
  osVersion(): string | undefined;
  /** The Android API level; 0 in the browser. */
  apiLevel(): number;
  brand(): string | undefined;
  model(): string | undefined;
  window(): WindowFacts;
  /** The system's locale, such as "en_US". */
  locale(): string;
}
