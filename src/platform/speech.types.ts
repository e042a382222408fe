import type { SoundEnd } from "./audio.types";

/** A voice of the phone's speech engine. */
export interface PhoneVoice {
  identifier: string;
  name: string;
  /** A language tag, such as "ru-RU". */
  language: string;
  quality: "Enhanced" | "Default";
}

export interface Utterance {
  /** The bare code, such as "ru". */
  language: string;
  /** An identifier from `voices`; without it the engine takes its own voice for the language. */
  voice?: string;
  /** 1 is the voice's own pitch, and the usual rate. */
  pitch?: number;
  rate: number;
  /** The first sound. */
  onStart?(): void;
  /** Comes once; "stopped" also when `stop` was called. */
  onEnd(how: SoundEnd): void;
}

/** The phone's speech engine. Every script context and other apps share it. */
export interface Speech {
  /** Those that need no network come first. May reject. */
  voices(): Promise<readonly PhoneVoice[]>;
  /** Other apps' sound steps back while it speaks. May throw, and then `onEnd` does not come. */
  speak(text: string, utterance: Utterance): void;
  /** Falls silent, and forgets what was to be spoken next. */
  stop(): Promise<void>;
}
