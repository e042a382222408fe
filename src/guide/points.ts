// Which point of interest is told next, and in which words.
import { alongCross, type RelKey } from "../core/here/geo";
import { metresBetween } from "../core/here/position";
import { lang } from "../core/language";
import { adminKey, isSpeakablePoi, tidyName } from "../drive/placeNames";
import { readableName } from "../drive/readable";
import { isSightCat } from "../drive/sights";
import { inSpeech, t } from "../i18n/engine";
import type { Destination } from "../nav/routeState";
import type { NearbyPoint } from "./api";
import type { Candidate } from "./poiBuffer";
import { hasRecentStory, sightNameKey } from "./saidStories";
import { distanceText } from "./wording";

const DEST_NEAR_M = 60;
const DEST_NAME_CHARS = 4;

export const nameOf = ({ name, label }: Pick<Candidate, "name" | "label">): string => name || label || "";

export const isSight = ({ cat }: Pick<Candidate, "cat">): boolean => isSightCat(cat);

/** Under which keys a sight is remembered for a month; none for a point that is no sight. */
export const sightKeys = (point: Candidate): string[] =>
  isSight(point) ? [`sight:${point.id}`, sightNameKey(nameOf(point))] : [];

function isDestination(point: Candidate, dest: Destination): boolean {
  if (metresBetween(point, dest) <= DEST_NEAR_M) return true;
  const [own, its] = [adminKey(nameOf(point)), adminKey(dest.name ?? "")];
  const isLong = Math.min(own.length, its.length) >= DEST_NAME_CHARS;
  return isLong && (own.includes(its) || its.includes(own));
}

/** Why a point is not told; null when it may be. */
export function refusalOf(
  point: Candidate,
  dest: Destination | null,
): "said_before" | "junk_name" | "is_dest" | null {
  if (sightKeys(point).some(hasRecentStory)) return "said_before";
  if (!isSpeakablePoi(nameOf(point), point.cat) || !spokenName(point)) return "junk_name";
  return dest && isDestination(point, dest) ? "is_dest" : null;
}

/** So long it takes until the side of the road has been heard. */
const HEARING_S = 4;

/** Whether the point will still lie ahead by then. Nobody needs to be told where they stand. */
export const isHeardInTime = (
  { distM, bearing }: Candidate,
  heading: number | null,
  speedMs: number,
): boolean =>
  heading === null ? distM > DEST_NEAR_M : alongCross(distM, bearing, heading).along >= speedMs * HEARING_S;

const wordsOf = (text: string): string[] => text.toLowerCase().match(/[\p{L}\p{M}\p{N}]{3,}/gu) ?? [];

/** In Thai a shop for coffee is ร้านกาแฟ, and so is ชากาแฟอุ๋ย. */
const namesWares = (name: string, kind: string): boolean =>
  kind.startsWith("ร้าน") && name.indexOf(kind.slice("ร้าน".length)) > 0;

/** "Sap Udom Bank" is a bank, and "Samran Coffee" a coffee shop. */
const tellsKind = (name: string, kind: string): boolean =>
  name.toLowerCase().startsWith(kind.toLowerCase()) ||
  namesWares(name, kind) ||
  wordsOf(kind).some((word) => wordsOf(name).includes(word));

/**
 * Thai writes no blanks between words, and says none twice: สวนสาธารณะ and สวนมุก are สวนมุก, ร้านกาแฟ and
 * กาแฟฝน are ร้านกาแฟฝน. Only ร้าน, a shop of any kind, does not tell which.
 */
const joined = (kind: string, name: string): string =>
  `${kind} ${name}`
    .replace(/^(?!ร้าน)(\p{Script=Thai}{3,})\S* (?=\1)/u, "")
    .replace(/(\p{Script=Thai}{3,}) \1/u, "$1");

/** With the kind of place in front, unless the name tells it: "temple Wat Chalong", but "Orchid Cafe". */
export function spokenName(point: NearbyPoint): string {
  const name = readableName(tidyName(nameOf(point)), lang());
  const kind = readableName((point.what ?? "").trim(), lang());
  return !name || !kind || tellsKind(name, kind) ? name || kind : joined(kind, name);
}

/** "Cafe Orchid, on your right, 150 m". */
export const sentenceOf = (point: Candidate, side: RelKey | null): string =>
  inSpeech(() => [spokenName(point), side && t(side), distanceText(point.distM)].filter(Boolean).join(", "));
