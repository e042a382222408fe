export interface Fonts {
  /** Resolves when the app's faces can be shown; rejects when one cannot be had. */
  load(): Promise<void>;
  /** Brings emoji where the system has none: too much to load before the map. */
  addEmoji(): void;
}
