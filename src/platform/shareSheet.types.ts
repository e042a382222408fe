export interface ShareSheet {
  /** Offers a text to other apps. What the user chooses is not told; rejects when it cannot be shown. */
  share(text: string): Promise<void>;
}
