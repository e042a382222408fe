/**
 * How a sound came to its end: "stopped" by the phone, another app or a call; "refused" when it could not begin because
 * a call has the speaker.
 */
export type SoundEnd = "done" | "failed" | "stopped" | "refused";

/** A file of the phone ("file:" address), an address on the net, or a sound that came with the app. */
export type SoundSource = string | number;

export interface SoundOptions {
  /** 0 to 1, which is the default. */
  volume?: number;
  /** The first sound. */
  onStart?(): void;
  /** A few times a second while it sounds; not while it waits for the network. */
  onProgress?(): void;
  /** Comes once, and not after `remove`. */
  onEnd?(how: SoundEnd): void;
}

export interface Sound {
  /** Silences it and frees what it holds. May throw. */
  remove(): void;
}

export interface AudioMode {
  playInSilentMode: boolean;
  background: boolean;
  duckOthers: boolean;
  earpiece: boolean;
}

export interface Audio {
  /** Holds for every sound of this script context. */
  setMode(mode: AudioMode): Promise<void>;
  /** Several sounds may play at once. May throw. */
  play(source: SoundSource, options?: SoundOptions): Sound;
}
