export interface SharedText {
  /** Each text that another app shares with this one, once; also the one that launched it. */
  onText(listener: (text: string) => void): () => void;
}
