import { type AudioPlayer, createAudioPlayer } from "expo-audio";
import * as Engine from "expo-speech";
import silence from "../../assets/sounds/silence.wav";
import type { SoundEnd } from "./audio.types";
import type { Speech } from "./speech.types";

const needsNetwork = (voice: Engine.Voice): boolean => voice.identifier.includes("-network");

// The speech engine itself never asks other apps to lower their sound. A silent player that runs
// beside it does. It must not outlast the sentence: the car's play button would start it in place of the
// driver's music.
let quiet: AudioPlayer | undefined;
/** A stopped utterance reports its end after the next one has begun, and must not end that one's hold. */
let speaking: symbol | undefined;

function holdAudio(utterance: symbol): void {
  speaking = utterance;
  try {
    if (!quiet) {
      quiet = createAudioPlayer(silence);
      quiet.loop = true;
    }
    quiet.play();
  } catch {
    // Speech beside loud music is better than none.
  }
}

function releaseAudio(utterance: symbol): void {
  if (speaking !== utterance) return;
  speaking = undefined;
  try {
    quiet?.pause();
    quiet?.release();
  } catch {
    // The script engine frees it later.
  }
  quiet = undefined;
}

export const speech: Speech = {
  async voices() {
    const all = await Engine.getAvailableVoicesAsync();
    return [...all.filter((voice) => !needsNetwork(voice)), ...all.filter(needsNetwork)];
  },
  speak(text, { language, voice, pitch = 1, rate, onStart, onEnd }) {
    // The engine refuses it with a rejection that nobody can catch.
    if (text.length > Engine.maxSpeechInputLength) throw new Error(`Too long to speak: ${text.length}`);
    const utterance = Symbol(language);
    const end = (how: SoundEnd) => () => {
      releaseAudio(utterance);
      onEnd(how);
    };
    Engine.speak(text, {
      language,
      // Left out, it would stay as the utterance before had it.
      pitch,
      rate,
      ...(voice !== undefined && { voice }),
      ...(onStart && { onStart }),
      onDone: end("done"),
      onError: end("failed"),
      onStopped: end("stopped"),
    });
    holdAudio(utterance);
  },
  stop() {
    // An engine that hangs or died never reports the end.
    if (speaking) releaseAudio(speaking);
    return Engine.stop();
  },
};
