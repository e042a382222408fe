export interface BackKey {
  /**
   * The handler answers whether it took the press; the newest is asked first, a last resort after all
   * others. Gives the function that ends it.
   */
  onBack(handler: () => boolean, isLastResort?: boolean): () => void;
  /** Moves the app to the background, where a trip goes on. */
  leaveApp(): void;
}
