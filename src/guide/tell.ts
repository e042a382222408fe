import { lang } from "../core/language";
import { push } from "../drive/trip/impressions";
import { type SayOptions, say, stopTelling } from "../drive/voice/voiceQueue";
import { emit, type GuideCard, getState } from "./guideState";
import { memory } from "./memory";

const CARDS_LIMIT = 28;

/** Puts a card first, in place of an older one about the same. */
export function showCard(card: GuideCard, saying = getState().saying): void {
  const others = getState().cards.filter(({ id }) => id !== card.id);
  emit({ cards: [card, ...others].slice(0, CARDS_LIMIT), saying });
}

const PIECE_CHARS = 50;
/** A longer sentence is not one piece: it takes ten seconds, in which a warning comes too late. */
const SENTENCE_CHARS = 150;
/** Not behind "St." or "ул.", nor in "1782 г. по" or "ca. 1890": there a voice must not pause. */
const SENTENCE_END =
  /(?<=[.!?…])(?<!(?<!\p{L})(?:\p{L}|\p{Lu}\p{L}|\p{Script=Cyrillic}{2})\.)\s+(?![\p{Ll}\d])/u;
/** Thai has no full stops: a blank ends a phrase. */
const endsIn = (text: string): RegExp => (/\p{Script=Thai}/u.test(text) ? /\s+(?!ๆ)/ : SENTENCE_END);

function piecesOf(text: string): string[] {
  const pieces: string[] = [];
  const parts = text
    .split(endsIn(text))
    .flatMap((part) => (part.length > SENTENCE_CHARS ? part.split(/(?<=[,;:–—])\s+/) : part));
  for (const part of parts) {
    const last = pieces.at(-1) ?? "";
    if (last && last.length < PIECE_CHARS) pieces[pieces.length - 1] = `${last} ${part}`;
    else pieces.push(part);
  }
  return pieces;
}

/**
 * Says a long text piece by piece, so that a warning need not wait for its end. The voice that begins it tells all
 * of it, or leaves the rest out; so does a change of language, for the new voice would read it as nonsense.
 */
function sayPieces([piece, ...rest]: readonly string[], options: SayOptions, language = lang()): void {
  if (!piece || lang() !== language) return;
  const onDone: SayOptions["onDone"] = (by) => {
    if (by) sayPieces(rest, { ...options, by }, language);
  };
  say(piece, { ...options, next: rest[0], onDone });
}

export const reportTold = (poi: string, cat: string | undefined): void =>
  push("shown", { poi, cat, ...memory.here, sfc: "voice" });

/** The companion's stories and points end with it. */
export function setOptedIn(on: boolean): void {
  if (memory.optedIn && !on) stopTelling();
  memory.optedIn = on;
}

/** Says something of the surroundings and shows it. */
export function tell(card: GuideCard, spoken: string, options: SayOptions): void {
  showCard(card);
  if (card.kind === "story") sayPieces(piecesOf(spoken), options);
  else say(spoken, options);
}
