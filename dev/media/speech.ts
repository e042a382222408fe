// The voices of the stand-in server. They are the synthesizer's own, so that every language of the
// app can really be heard without internet; each engine name and gender sounds different.
import load from "@echogarden/espeak-ng-emscripten";
import { mp3 } from "./mp3.ts";

const SAMPLE_RATE = 22_050;
const CLIPS_KEPT = 200;

const LANGUAGES = ["ru", "en", "th", "hy", "az", "es"];

/** How each engine speaks: a variant of the synthesizer for men and women, its pitch and pace. */
const ENGINES: Readonly<Record<string, { m: string; f: string; pitch: number; rate: number }>> = {
  "": { m: "m1", f: "f2", pitch: 50, rate: 165 },
  google: { m: "m3", f: "f2", pitch: 50, rate: 165 },
  yandex: { m: "m1", f: "f4", pitch: 42, rate: 160 },
  gemini: { m: "m7", f: "f3", pitch: 58, rate: 175 },
};

let synthesizer: ReturnType<typeof start> | undefined;
const start = async () => new (await load()).eSpeakNGWorker();

/** Clips by their wish, the latest used last. */
const clips = new Map<string, Buffer>();

export interface SpeechWish {
  text: string;
  lang: string;
  /** "f", or anything else for a man's voice. */
  gender: string;
  engine: string;
}

/** An MP3 clip; null for a language or an engine that there is not. */
export async function speak({ text, lang, gender, engine }: SpeechWish): Promise<Buffer | null> {
  const voice = ENGINES[engine];
  if (!voice || !LANGUAGES.includes(lang)) return null;
  const variant = gender === "f" ? voice.f : voice.m;
  const key = [lang, engine, variant, text].join("|");
  const known = clips.get(key);
  if (known) {
    clips.delete(key);
    clips.set(key, known);
    return known;
  }

  synthesizer ??= start();
  const its = await synthesizer;
  // From here on nothing waits: the synthesizer keeps its settings between calls.
  if (its.set_voice(`${lang}+${variant}`) !== 0) throw new Error(`No voice ${lang}+${variant}`);
  its.set_pitch(voice.pitch);
  its.set_rate(voice.rate);
  const parts: Int16Array[] = [];
  its.synthesize(text, (samples) => {
    if (samples) parts.push(samples.slice());
    return false;
  });
  const samples = new Int16Array(parts.reduce((length, part) => length + part.length, 0));
  let at = 0;
  for (const part of parts) {
    samples.set(part, at);
    at += part.length;
  }
  const clip = mp3(samples, SAMPLE_RATE);
  clips.set(key, clip);
  for (const oldest of clips.keys()) {
    if (clips.size <= CLIPS_KEPT) break;
    clips.delete(oldest);
  }
  return clip;
}
