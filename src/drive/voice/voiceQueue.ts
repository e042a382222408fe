// Everything the app says goes through this one queue: an item at a time, in the order asked for. A
// maneuver pushes the guide's chatter aside, and the user's sound level decides what is said at all.
// Each script context has a queue of its own, and nothing of it is stored.
import { type ExtraLang, lang, uiLang } from "../../core/language";
import { caught, record } from "../../core/navlog/record";
import { createState } from "../../core/state/state";
import { note } from "../../core/trouble/traceLog";
import { hasOwnTexts, inSpeech, speak } from "../../i18n/engine";
import { translitCyr } from "../../i18n/grammar";
import { play, releaseClip, type Speakable, type Speaker, stopSpeech } from "./itemPlayer";

export { prepareAudio } from "./audioMode";
export { forgetPhoneVoice, hasPhoneVoice, usesPhoneVoice } from "./phoneVoice";

export type VoiceKind = "system" | "guide" | "poi" | "maneuver" | "ad";
/** "alerts": only what the driver must know. */
export type SoundLevel = "all" | "alerts" | "off";

export interface SayOptions {
  /** "system" when missing. */
  kind?: VoiceKind;
  /** 1 is the usual pace. */
  rate?: number;
  /** Called once the item was played to its end, not when it was dropped or cut. `by`: null when nobody spoke. */
  onDone?: (by: Speaker | null) => void;
  /** Called when the item begins to play; what it gives goes into the item's journal event. */
  probe?: () => Readonly<Record<string, unknown>>;
  /** For the rest of a story: who began it. Nobody else takes over. */
  by?: Speaker | undefined;
  /** The part of a story that comes after this. */
  next?: string | undefined;
  /** Behind an ad, or words about the surroundings, it would come too late. A maneuver always would. */
  isUrgent?: boolean;
}

export interface VoiceState {
  speaking: boolean;
  /** What is being said, as the caller gave it; empty for a clip. */
  text: string;
  /** Who spoke last: "phone" or an engine of the server; empty before the first item. */
  engine: string;
  /** A clip plays. */
  isAd: boolean;
  kind: VoiceKind | null;
}

interface VoiceItem extends Speakable {
  kind: VoiceKind;
  shown: string;
  enqueuedAt: number;
  onDone?: SayOptions["onDone"];
  probe?: SayOptions["probe"];
  /** What its caller says after it. */
  next?: string | undefined;
  isUrgent?: boolean;
  /** Ends for whatever is urgent. */
  isAd?: boolean;
  /** Asked when its turn comes. */
  mayBegin?: () => boolean;
  /** Told once, as soon as it is clear. */
  wasHeard?: (wasHeard: boolean) => void;
}

const JOURNAL_CHARS = 120;
/** Advertisers may send anything, a radio station too, and warnings wait behind it. */
const AD_MAX_MS = 30_000;
const IDLE = { speaking: false, text: "", isAd: false, kind: null };

const isStory = (item: VoiceItem): boolean => item.kind === "guide" || item.kind === "poi";
const isChatter = (item: VoiceItem): boolean => isStory(item) || item.kind === "ad";

const voice = createState<VoiceState>({ ...IDLE, engine: "" }, caught("voice.emit"));
export const { read: state, onChange: onVoiceState } = voice;

let waiting: readonly VoiceItem[] = [];
/** A maneuver waits. */
const hurry = createState(false);
function setWaiting(items: readonly VoiceItem[], beginning?: VoiceItem): void {
  const gone = waiting.filter((item) => item !== beginning && !items.includes(item));
  waiting = items;
  hurry.set(items.some(({ kind }) => kind === "maneuver"));
  for (const item of gone) item.wasHeard?.(false);
}
let current: VoiceItem | null = null;
/** Also true for the moment between two items. */
let isSpeaking = false;
/** Raised by every cut: what began under an earlier one may no longer sound, end or go on. */
let generation = 0;
let endedAt = 0;
let level: SoundLevel = "all";

const change = (next: Partial<VoiceState>): void => voice.set({ ...state(), ...next });

function becomeIdle(): void {
  current = null;
  isSpeaking = false;
  change(IDLE);
}

function mayBegin(item: VoiceItem): boolean {
  try {
    return item.mayBegin?.() ?? true;
  } catch (error) {
    caught("voice.playNext.mayBegin")(error);
    return false;
  }
}

function playNext(): void {
  const item = waiting.find(mayBegin);
  if (!item) {
    setWaiting([]);
    becomeIdle();
    return;
  }
  setWaiting(waiting.slice(waiting.indexOf(item) + 1), item);
  const its = generation;
  const startedAt = Date.now();
  isSpeaking = true;
  current = item;
  let extra: Readonly<Record<string, unknown>> | undefined;
  try {
    extra = item.probe?.();
  } catch (error) {
    caught("voice.playNext.probe")(error);
  }
  change({ speaking: true, text: item.shown, isAd: item.url !== undefined, kind: item.kind });

  const isCurrent = () => generation === its;
  const speaksBy = (engine: string) => change({ engine });
  const next = () => [...waiting.slice(0, 1), ...(item.next ? [{ ...item, spoken: item.next }] : [])];
  // No timer between two items: with the phone's screen off it would stand still.
  const sounds = () => item.wasHeard?.(true);
  void play(item, { isCurrent, hurry, speaksBy, sounds, next })
    .catch((error) => {
      caught("voice.play")(error);
      return { isStopped: false, by: null };
    })
    .then(({ isStopped, by }) => {
      item.wasHeard?.(false);
      if (!isCurrent()) return;
      endedAt = Date.now();
      current = null;
      // Another user of the speech engine silenced it. What was cut off does not come back.
      if (isStopped) change({ speaking: false, kind: null });
      else complete(item, startedAt, extra, by);
    })
    .then(() => {
      if (isCurrent()) playNext();
    });
}

function complete(item: VoiceItem, startedAt: number, extra: object | undefined, by: Speaker | null): void {
  record("voice_done", {
    kind: item.kind,
    waitMs: startedAt - item.enqueuedAt,
    durMs: endedAt - startedAt,
    chars: item.shown.length,
    text: item.shown.slice(0, JOURNAL_CHARS),
    ...extra,
  });
  try {
    item.onDone?.(by);
  } catch (error) {
    caught("voice.playNext.onDone")(error);
  }
}

/** Silences what is being said, for good. */
function cut(): void {
  generation++;
  endedAt = Date.now();
  stopSpeech(() => {});
  releaseClip(() => {});
  becomeIdle();
}

function add(item: VoiceItem): void {
  const { kind, isUrgent } = item;
  const givesWay = (other: VoiceItem): boolean =>
    (kind === "maneuver" && isStory(other)) || (isUrgent === true && other.isAd === true);
  const isBehind = (other: VoiceItem): boolean => isUrgent === true && isStory(other);
  const others = waiting.filter((other) => !givesWay(other));
  setWaiting([...others.filter((other) => !isBehind(other)), item, ...others.filter(isBehind)]);
  // Who hears of the cut and speaks at once comes after it.
  if (current && givesWay(current)) cut();
  if (!isSpeaking) playNext();
}

function enqueue(
  text: string,
  { kind = "system", rate, onDone, probe, by, next, isUrgent = kind === "maneuver" }: SayOptions,
  extra: { xlang: ExtraLang; alt: string } | null,
): void {
  if (!text || level === "off") return;
  const item: VoiceItem = {
    kind,
    // A foreign voice cannot read the Russian names in its texts.
    spoken: extra ? translitCyr(text) : speak(text),
    language: lang(),
    shown: text,
    rate: rate || 1,
    enqueuedAt: Date.now(),
    onDone,
    probe,
    by,
    next: next && speak(next),
    isUrgent,
    ...extra,
  };
  if (level === "alerts" && isChatter(item)) return;
  add(item);
}

/** Says a text that is in the content language. */
export const say = (text: string, options: SayOptions = {}): void => enqueue(text, options, null);

/** Says a text of the language tables, which `makeText` looks up with `t`. */
export function sayApp(makeText: () => string, options: SayOptions = {}): void {
  const ui = uiLang();
  const content = inSpeech(makeText);
  const own = hasOwnTexts(ui) ? makeText() : content;
  // The same text means that the extra language has none of its own, and its voice cannot read this one.
  const isForeign = hasOwnTexts(ui) && own !== content;
  enqueue(own, options, isForeign ? { xlang: ui, alt: speak(content) } : null);
}

const clipAt = (url: string): VoiceItem => ({
  kind: "ad",
  spoken: "",
  shown: "",
  language: lang(),
  rate: 1,
  enqueuedAt: Date.now(),
  url,
});

/** Plays a clip from its address, as part of the chatter. Refused, it never calls `onDone`. */
export function playUrl(url: string, onDone?: () => void): void {
  if (url && level === "all") add({ ...clipAt(url), onDone });
}

/**
 * The same for an ad, which is left out when `may` says so at the moment at which it would begin, or when other words
 * wait by then: it would stand in the middle of a story. Gives whether anything of it was heard, as soon as that is
 * clear.
 */
export function playAd(url: string, may: () => boolean): Promise<boolean> {
  return new Promise((resolve) => {
    const mayBegin = () => waiting.every((item) => item.url) && may();
    if (url && level === "all")
      add({ ...clipAt(url), isAd: true, maxMs: AD_MAX_MS, mayBegin, wasHeard: resolve });
    else resolve(false);
  });
}

function drop(isUnwanted: (item: VoiceItem) => boolean): void {
  setWaiting(waiting.filter((item) => !isUnwanted(item)));
  if (!current || !isUnwanted(current)) return;
  cut();
  // A listener may have asked for something meanwhile.
  if (waiting.length && !isSpeaking) playNext();
}

/** Ends what the guide tells, and all of it that waits. Ads go on. */
export const stopTelling = (): void => drop(isStory);

/** The same with the ads. */
export const stopChatter = (): void => drop(isChatter);

export function stopNarration(): void {
  stopChatter();
  note("рассказ остановлен кнопкой");
}

export function stopAdVoice(): void {
  setWaiting(waiting.filter((item) => !item.url));
  if (!current?.url) return;
  generation++;
  endedAt = Date.now();
  releaseClip(caught("voice.stopAdVoice.playerRemove"));
  playNext();
}

export function stopAll(): void {
  generation++;
  setWaiting([]);
  if (isSpeaking) endedAt = Date.now();
  stopSpeech(caught("voice.stopAll.speechStop"));
  releaseClip(caught("voice.stopAll.playerRemove"));
  becomeIdle();
}

const LEVEL_NOTES: Readonly<Record<SoundLevel, string>> = {
  off: "звук выключен",
  alerts: "звук: только подсказки",
  all: "звук включен",
};

export function setSoundLevel(next: SoundLevel): void {
  if (next === level) return;
  level = next;
  if (next === "off") stopAll();
  if (next === "alerts") stopChatter();
  note(LEVEL_NOTES[next]);
}

/** Nothing calls it yet: the screens choose one of three levels. */
export const setMuted = (muted: boolean): void => setSoundLevel(muted ? "off" : "all");
export const soundLevel = (): SoundLevel => level;
export const isMuted = (): boolean => level === "off";
/** The guide, ads and medals keep silent. */
export const chatterOff = (): boolean => level !== "all";

/** How many items wait; the one being said is not among them. */
export const pending = (): number => waiting.length;

export interface QueueDiagnostics {
  queueLen: number;
  speakingKind: VoiceKind | null;
  speakingText: string;
  /** 0 while something is being said, -1 when nothing ever was. */
  silenceMs: number;
}

export function getQueueDiagnostics(): QueueDiagnostics {
  const { kind, text } = state();
  const silenceMs = endedAt ? Date.now() - endedAt : -1;
  return {
    queueLen: waiting.length,
    speakingKind: kind,
    speakingText: text,
    silenceMs: isSpeaking ? 0 : silenceMs,
  };
}
