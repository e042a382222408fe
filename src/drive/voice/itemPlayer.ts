// Turns one item of the voice queue into sound, by the phone's speech engine or a clip. Where one
// way cannot begin, the next one speaks. What was heard in part is never begun again: half a
// sentence twice confuses a driver more than half a sentence.
import { sayUrl } from "../../core/api/guide";
import { KEYS } from "../../core/config";
import type { ExtraLang, Lang } from "../../core/language";
import { caught } from "../../core/navlog/record";
import { peek } from "../../core/storage";
import { note } from "../../core/traceLog";
import { audio } from "../../platform/audio";
import type { Sound, SoundEnd } from "../../platform/audio.types";
import { speech } from "../../platform/speech";
import { prepareAudio } from "./audioMode";
import { dropClip, fetchClip } from "./clipCache";
import { chosenPhoneVoice, forgetPhoneVoice } from "./phoneVoice";
import { getVoice } from "./voicePref";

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
  /** A clip to play as it is. */
  url?: string | undefined;
}

/** The queue's side of an item that plays. */
export interface Turn {
  /** False once the item was cut: then it must not begin to sound. */
  isCurrent(): boolean;
  /** Names the engine that speaks. */
  speaksBy(engine: string): void;
}

/** "silent": nothing was heard, another way may be tried. */
type Outcome = "heard" | "silent" | "stopped";

const BASE_RATE = 0.98;
const PITCH = { m: 0.97, f: 1.06 };

/** An engine or player that has given no sound by then will not. */
const START_LIMIT_MS = 4000;
/** A clip that stands still for so long has lost its network. */
const STALL_LIMIT_MS = 8000;
/** Far slower than any voice speaks. */
const speechLimitMs = (text: string, rate: number): number => 5000 + (text.length * 250) / rate;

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
  alive(limitMs: number): void;
  end(how: SoundEnd): void;
}

/** Follows a sound to its end. One that no longer reports is silenced: the queue must never stand still. */
function follow(
  begin: (progress: Progress) => void,
  silence: () => void,
  startLimitMs = START_LIMIT_MS,
): Promise<Outcome> {
  return new Promise((resolve) => {
    let wasHeard = false;
    let timer: ReturnType<typeof setTimeout>;
    const limit = (limitMs: number) => {
      clearTimeout(timer);
      timer = setTimeout(() => {
        silence();
        end("failed");
      }, limitMs);
    };
    const end = (how: SoundEnd) => {
      clearTimeout(timer);
      resolve(how === "stopped" ? how : how === "done" || wasHeard ? "heard" : "silent");
    };
    limit(startLimitMs);
    try {
      begin({
        alive(limitMs) {
          wasHeard = true;
          limit(limitMs);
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

const byPhone = (
  text: string,
  { language, rate: itemRate }: Speakable,
  turn: Turn,
  options: PhoneSpeech = {},
): Promise<Outcome> =>
  follow(
    ({ alive, end }) => {
      const rate = BASE_RATE * itemRate;
      const onStart = () => alive(speechLimitMs(text, rate));
      speech.speak(text, { ...options, language, rate, onStart, onEnd: end });
    },
    () => {
      if (turn.isCurrent()) stopSpeech(() => {});
    },
  );

/** Plays a file of the clip cache or an address. */
async function byClip(source: string, startLimitMs?: number): Promise<Outcome> {
  releaseClip(caught("voice.playFile.prevRemove"));
  let own: Sound | undefined;
  const outcome = await follow(
    ({ alive, end }) => {
      try {
        own = audio.play(source, {
          onProgress: () => alive(STALL_LIMIT_MS),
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
    startLimitMs,
  );
  // A call or another app's sound took the speaker. The rest of the clip would come too late.
  return outcome === "stopped" ? "heard" : outcome;
}

/**
 * Ends when the item is over, heard or not, or when something else stopped the phone's speech. Only the
 * queue may play, or two voices speak at once.
 * @package
 */
export async function play(item: Speakable, turn: Turn): Promise<"over" | "stopped"> {
  await prepareAudio();
  if (!turn.isCurrent()) return "over";
  const { spoken, language, xlang, alt, url } = item;
  if (url) {
    // Nothing else can take its place: it may take as long to begin as to go on.
    await byClip(url, STALL_LIMIT_MS);
    return "over";
  }

  const { e: engine, g: gender } = await getVoice();
  const beginning = spoken.slice(0, 40);

  const byChosenVoice = async (): Promise<Outcome> => {
    const voice = await chosenPhoneVoice(gender, language);
    if (!voice || !turn.isCurrent()) return "silent";
    turn.speaksBy("phone");
    note(`говорю голосом телефона: ${beginning}`);
    const outcome = await byPhone(spoken, item, turn, { voice, pitch: PITCH[gender] });
    // A dead engine lists no voices: then the next sentence does not wait for it.
    if (outcome === "silent") forgetPhoneVoice();
    return outcome;
  };
  const byServer = async (label: string, wish: { lang: string; engine?: string }): Promise<Outcome> => {
    const u = peek(KEYS.deviceId) ?? "";
    const file = await fetchClip(sayUrl({ ...wish, text: spoken, gender, u }));
    if (!file || !turn.isCurrent()) return "silent";
    turn.speaksBy(label);
    note(`говорю (${xlang ?? label}): ${beginning}`);
    return byClip(file);
  };
  const byAnyVoice = async (): Promise<Outcome> => {
    note(
      xlang
        ? `клип ${xlang} не пришёл, читаю по-русски голосом телефона`
        : "клип не скачался, беру голос телефона",
    );
    return byPhone(alt || spoken, item, turn);
  };

  const ways = xlang
    ? [() => byServer(xlang === "hy" ? "openai" : "google", { lang: xlang })]
    : engine === "phone"
      ? [byChosenVoice, () => byServer("google", { lang: language, engine: "google" })]
      : [() => byServer(engine, { lang: language, engine })];
  for (const speakOut of [...ways, byAnyVoice]) {
    if (!turn.isCurrent()) break;
    const outcome = await speakOut();
    if (outcome !== "silent") return outcome === "stopped" ? "stopped" : "over";
  }
  return "over";
}
