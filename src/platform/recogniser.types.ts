/** Hears what becomes of one listening. */
export interface RecogniserListener {
  /** What was said, as far as it is understood; several texts where the phone is not sure. */
  onResult(transcripts: readonly string[], isFinal: boolean): void;
  /** "no-speech", "not-allowed", "service-not-allowed", "language-not-supported", "network", "audio-capture" … */
  onError(code: string): void;
  /** The phone has stopped listening, after an error or by itself. Nothing comes any more. */
  onEnd(): void;
}

export interface Recogniser {
  /** Asks for the microphone. May reject where a phone has no speech recognition. */
  requestPermission(): Promise<{ granted: boolean }>;
  /**
   * Listens until it is told to stop, or the phone has heard enough. Throws when it cannot. Gives the function
   * that stops it, after which the listener hears nothing.
   */
  listen(language: string, listener: RecogniserListener): () => void;
}
