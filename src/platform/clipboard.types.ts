/** Each may reject. */
export interface Clipboard {
  /** Looks without reading: the system tells the user when an app reads. */
  hasText(): Promise<boolean>;
  getText(): Promise<string>;
  setText(text: string): Promise<void>;
}
