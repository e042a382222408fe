// Turns one item of the voice queue into sound, by the phone's speech engine or a clip. Where one
// way cannot begin, the next one speaks. What was heard in part is never begun again: half a
// sentence twice confuses a driver more than half a sentence.

import { KEYS } from "../../core/config";
import { isWithin } from "../../core/elapsed";
import { peek } from "../../core/kept/storage";
import type { ExtraLang, Lang } from "../../core/language";
import { caught } from "../../core/navlog/record";
import type { Source } from "../../core/state/state";
import { note } from "../../core/trouble/traceLog";
import { audio } from "../../platform/audio";
import type { Sound, SoundEnd } from "../../platform/audio.types";
import { speech } from "../../platform/speech";
import { sayUrl } from "./api";
import { prepareAudio } from "./audioMode";
import { dropClip, fetchClip, isServerSlow, keptClip } from "./clipCache";
import { createDoubt } from "./doubt";
import { chosenPhoneVoice, forgetPhoneVoice } from "./phoneVoice";
import { createSoundLimit } from "./soundLimit";
import { getVoice, type VoicePref } from "./voicePref";

/** The phone's chosen voice, a clip of the server, or whatever voice the phone takes. */
export type Speaker = "phone" | "server" | "any";

/** What is to be said, or a clip to be played. */
export interface Speakable {
  spoken: string;
  /** The content language when it was asked for: a change since then does not translate it. */
  language: Lang;
  /** 1 is the usual pace. */
  rate: number;
  /** The interface language in which `spoken` is, when no phone voice speaks it. */
  xlang?: ExtraLang | undefined;
  /** The same in `language`. */
  alt?: string | undefined;
  /** A clip to play as it is, and how much of it at most. */
  url?: string | undefined;
  maxMs?: number | undefined;
  /** Nobody else may speak: a story keeps its voice. */
  by?: Speaker | undefined;
}

/** The queue's side of an item that plays. */
export interface Turn {
  /** False once the item was cut: then it must not begin to sound. */
  isCurrent(): boolean;
  /** True while a maneuver waits for this item to end. */
  hurry: Source<boolean>;
  /** Names the engine that speaks. */
  speaksBy(engine: string): void;
  /** It is heard, from now on. */
  sounds(): void;
  /** What will be said after this, as far as is known: clips of it are fetched meanwhile. */
  next(): readonly Speakable[];
}

/**
 * "silent": nothing was heard, another way may be tried. "hushed": somebody else stopped it before its
 * first sound, "stopped": after it.
 */
type Outcome = "heard" | "silent" | "hushed" | "stopped";

const serverEngine = (chosen: string): string => (chosen === "phone" ? "google" : chosen);

const BASE_RATE = 0.98;
const PITCH = { m: 0.97, f: 1.06 };

/** An engine or player that has given no sound by then will not. */
const START_LIMIT_MS = 4000;
/** A clip that stands still for so long has lost its network. */
const STALL_LIMIT_MS = 8000;
/** Far slower than any voice speaks. */
const speechLimitMs = (text: string, rate: number): number => 5000 + (text.length * 250) / rate;

/** How long a sentence waits for its clip when the phone can say it as well, and when it cannot. */
const CLIP_WAIT_MS = 4000;
const LAST_RESORT_WAIT_MS = 8000;

const RETRY_WAIT_MS = 2000;
const engineDoubt = createDoubt(START_LIMIT_MS, RETRY_WAIT_MS);
const serverDoubt = createDoubt(LAST_RESORT_WAIT_MS, RETRY_WAIT_MS);

/** While a maneuver waits: how long a clip may keep silent, and how long anything may go on. */
const HURRIED_SILENCE_MS = 2000;
const HURRIED_LENGTH_MS = 15_000;

let clip: Sound | null = null;

/** Silences the clip that plays, and frees it. */
export function releaseClip(onError: (error: unknown) => void): void {
  const last = clip;
  clip = null;
  try {
    last?.remove();
  } catch (error) {
    onError(error);
  }
}

export function stopSpeech(onError: (error: unknown) => void): void {
  try {
    speech.stop().catch(onError);
  } catch (error) {
    onError(error);
  }
}

interface Progress {
  /** It sounds, and may go on so long before it reports again. */
  alive(ms: number, hurriedMs?: number): void;
  end(how: SoundEnd): void;
}

/** Follows a sound to its end. One that no longer reports is silenced: the queue must never stand still. */
function follow(
  hurry: Source<boolean>,
  begin: (progress: Progress) => void,
  silence: () => void,
  start: { ms: number; hurriedMs?: number } = { ms: START_LIMIT_MS },
  maxMs?: number,
): Promise<Outcome> {
  return new Promise((resolve) => {
    let wasHeard = false;
    const giveUp = () => {
      silence();
      end("failed");
    };
    const silenceLimit = createSoundLimit(hurry, giveUp);
    const lengthLimit = createSoundLimit(hurry, giveUp);
    const end = (how: SoundEnd) => {
      silenceLimit.end();
      lengthLimit.end();
      if (how === "stopped") resolve(wasHeard ? "stopped" : "hushed");
      else resolve(how === "done" || wasHeard ? "heard" : "silent");
    };
    silenceLimit.wait(start);
    try {
      begin({
        alive(ms, hurriedMs) {
          if (!wasHeard) lengthLimit.wait({ ms: maxMs, hurriedMs: HURRIED_LENGTH_MS });
          wasHeard = true;
          silenceLimit.wait({ ms, hurriedMs });
        },
        end,
      });
    } catch {
      end("failed");
    }
  });
}

interface PhoneSpeech {
  voice?: string;
  pitch?: number;
}

async function byPhone(
  text: string,
  { language, rate: itemRate }: Speakable,
  turn: Turn,
  options: PhoneSpeech = {},
  startLimitMs = START_LIMIT_MS,
): Promise<Outcome> {
  const beganMs = Date.now();
  const outcome = await follow(
    turn.hurry,
    ({ alive, end }) => {
      const rate = BASE_RATE * itemRate;
      const onStart = () => alive(speechLimitMs(text, rate));
      speech.speak(text, { ...options, language, rate, onStart, onEnd: end });
    },
    () => {
      if (turn.isCurrent()) stopSpeech(() => {});
    },
    { ms: startLimitMs },
  );
  if (outcome === "heard") engineDoubt.answered();
  // One that refuses at once costs nobody time.
  else if (outcome === "silent" && !isWithin(startLimitMs, beganMs)) engineDoubt.waitedInVain();
  return outcome;
}

/** Plays a file of the clip cache or an address. */
function byClip(source: string, turn: Turn, startLimitMs = START_LIMIT_MS, maxMs?: number): Promise<Outcome> {
  releaseClip(caught("voice.playFile.prevRemove"));
  let own: Sound | undefined;
  return follow(
    turn.hurry,
    ({ alive, end }) => {
      const sounds = () => {
        turn.sounds();
        alive(STALL_LIMIT_MS, HURRIED_SILENCE_MS);
      };
      try {
        own = audio.play(source, {
          onStart: sounds,
          onProgress: sounds,
          onEnd(how) {
            if (how === "failed") dropClip(source);
            end(how);
          },
        });
        clip = own;
      } catch (error) {
        note("звук не запустился");
        dropClip(source);
        throw error;
      }
    },
    () => {
      if (clip === own) releaseClip(() => {});
    },
    { ms: startLimitMs, hurriedMs: HURRIED_SILENCE_MS },
    maxMs,
  );
}

/** A clip of the server; null once it is better to let another voice speak, or to go on without. */
function newClip(
  url: string,
  phoneSpeaks: Promise<boolean>,
  hurry: Source<boolean>,
  lastResortMs: number,
): Promise<string | null> {
  return new Promise((resolve) => {
    const finish = (file: string | null) => {
      patience.end();
      resolve(file);
    };
    const beganMs = Date.now();
    let isLastResort = true;
    const patience = createSoundLimit(hurry, () => {
      if (isLastResort) serverDoubt.waitedInVain();
      finish(null);
    });
    patience.wait({ ms: lastResortMs });
    void fetchClip(url).then((file) => {
      if (file && isWithin(LAST_RESORT_WAIT_MS, beganMs)) serverDoubt.answered();
      finish(file);
    });
    void phoneSpeaks.then((speaks) => {
      isLastResort = !speaks;
      if (speaks ? isServerSlow() : serverDoubt.isGivenUp()) finish(null);
      else if (speaks) patience.wait({ ms: CLIP_WAIT_MS, hurriedMs: HURRIED_SILENCE_MS });
    });
  });
}

/** Where the server gives a text as speech. */
function clipOf({ spoken: text, language, xlang }: Speakable, { e, g: gender }: VoicePref): string {
  const wish = xlang ? { lang: xlang } : { lang: language, engine: serverEngine(e) };
  return sayUrl({ ...wish, text, gender, u: peek(KEYS.deviceId) ?? "" });
}

interface End {
  /** True when something else silenced it. */
  isStopped: boolean;
  /** Who spoke; null when nobody did. */
  by: Speaker | null;
}

/**
 * Ends when the item is over, heard or not, or when something else stopped the phone's speech. Only the
 * queue may play, or two voices speak at once.
 * @package
 */
export async function play(item: Speakable, turn: Turn): Promise<End> {
  await prepareAudio();
  if (!turn.isCurrent()) return { isStopped: false, by: null };
  const { spoken, language, xlang, alt, url, maxMs, by } = item;
  const pref = await getVoice();
  const { e: engine, g: gender } = pref;
  const beginning = spoken.slice(0, 40);
  let hasPhoneFailed = false;

  const phoneSpeaks = async (): Promise<boolean> =>
    !by && !hasPhoneFailed && !engineDoubt.isGivenUp() && Boolean(await chosenPhoneVoice(gender, language));

  const ways: Readonly<Record<Speaker, () => Promise<Outcome>>> = {
    async phone() {
      const voice = await chosenPhoneVoice(gender, language);
      if (!voice || !turn.isCurrent()) return "silent";
      turn.speaksBy("phone");
      note(`говорю голосом телефона: ${beginning}`);
      const options = { voice, pitch: PITCH[gender] };
      const outcome = await byPhone(spoken, item, turn, options, engineDoubt.patienceMs());
      // The engine may have died, and lists other voices once it lives again.
      if (outcome === "silent") forgetPhoneVoice();
      return outcome;
    },
    async server() {
      // A warning may wait behind the rest of a story.
      const lastResortMs = by ? CLIP_WAIT_MS : serverDoubt.patienceMs();
      const its = clipOf(item, pref);
      const file = keptClip(its) ?? (await newClip(its, phoneSpeaks(), turn.hurry, lastResortMs));
      if (!turn.isCurrent()) return "silent";
      for (const next of turn.next()) if (!next.url) void fetchClip(clipOf(next, pref));
      if (!file) return "silent";
      const extraEngine = xlang === "hy" ? "openai" : "google";
      turn.speaksBy(xlang ? extraEngine : serverEngine(engine));
      note(`говорю (${xlang ?? serverEngine(engine)}): ${beginning}`);
      return byClip(file, turn);
    },
    any() {
      note(
        xlang
          ? `клип ${xlang} не пришёл, читаю по-русски голосом телефона`
          : "клип не скачался, беру голос телефона",
      );
      return byPhone(alt || spoken, item, turn);
    },
  };

  /** In this order, until one is heard. */
  function speakers(): readonly Speaker[] {
    if (by) return [by];
    const asksPhoneFirst = engine === "phone" && !xlang && !engineDoubt.isGivenUp();
    return [...(asksPhoneFirst ? (["phone"] as const) : []), "server", "any", "server"];
  }

  async function sound(way: () => Promise<Outcome>): Promise<Outcome> {
    const outcome = await way();
    // Whoever silenced it did not mean a sentence that had yet to begin. Twice is no accident.
    return outcome === "hushed" && turn.isCurrent() ? way() : outcome;
  }

  if (url) {
    // Nothing else can take its place: it may take as long to begin as to go on.
    await sound(() => byClip(url, turn, STALL_LIMIT_MS, maxMs));
    return { isStopped: false, by: null };
  }
  for (const speaker of speakers()) {
    if (!turn.isCurrent()) break;
    const outcome = await sound(ways[speaker]);
    if (outcome !== "silent") return { isStopped: outcome !== "heard", by: speaker };
    if (speaker !== "server") hasPhoneFailed = true;
  }
  return { isStopped: false, by: null };
}
