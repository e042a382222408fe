// What the guide makes of names: which of them are worth saying at all, and how much of them. It learns
// the names of the areas it drives through, because an address is no name.
import { translitLatin } from "../i18n/grammar";
import { isSightCat } from "./sights";

/** With the vowel signs that Thai and others write above and below their letters. */
const NO_LETTER = /[^\p{L}\p{M}\p{N}]+/gu;
/** The words for kinds of areas, for use in patterns. */
export const ADMIN_WORDS =
  "(?:провинци[яиюе]|район|округ|уезд|подрайон|(?:sub-?)?(?:province|district)|tambon|amphoe|changwat)";
const LEADING_ADMIN_WORD = new RegExp(`^${ADMIN_WORDS}(?=[\\s,.:-]|$)`, "i");
/** Thai writes it in one with the name. */
export const THAI_ADMIN_PREFIX = /^(?:จังหวัด|อำเภอ|ตำบล)/;
const TWO_LETTERS = /\p{L}.*\p{L}/su;
/** A kilometre post or a checkpoint. */
const ROAD_POST = /^(?:km|км|кпп)[\s.\-_/]*\d*$/i;

const ADMIN_LIMIT = 60;
const ADMIN_KEEP = 30;
const ADMIN_KEY_CHARS = 3;

type Name = string | null | undefined;

/** Names that differ only in case, blanks and marks are one name. */
export const adminKey = (name: string): string =>
  name.toLowerCase().replaceAll("ё", "е").replace(NO_LETTER, "");

/** Of the areas around the driver, in the order they were first seen. */
let adminNames: ReadonlySet<string> = new Set();

export function clearAdmin(): void {
  adminNames = new Set();
}

/** Each name may hold several, separated by commas. */
export function noteAdmin(names: readonly Name[]): void {
  const keys = names.flatMap((name) => (name ?? "").split(",").map(adminKey));
  const all = [...new Set([...adminNames, ...keys.filter((key) => key.length >= ADMIN_KEY_CHARS)])];
  adminNames = new Set(all.length > ADMIN_LIMIT ? all.slice(-ADMIN_KEEP) : all);
}

const beginsAsArea = (name: string): boolean => LEADING_ADMIN_WORD.test(name) || THAI_ADMIN_PREFIX.test(name);

/** The part in front of the areas where a place lies: "Central Festival, Kathu, Phuket" without the last two. */
export function trimAdminTail(name: Name): string {
  const whole = (name ?? "").trim();
  const parts = whole.split(",").flatMap((part) => part.trim() || []);
  const isArea = (part = ""): boolean => adminNames.has(adminKey(part)) || beginsAsArea(part);
  while (parts.length > 1 && isArea(parts.at(-1))) parts.pop();
  return whole.includes(",") ? parts.join(", ") || whole : whole;
}

/** Whether a driver can make anything of the name: kilometre posts, handles and bare addresses are not told. */
export function isSpeakablePoi(name: Name, category: Name): boolean {
  const whole = (name ?? "").trim();
  if (!TWO_LETTERS.test(whole) || ROAD_POST.test(whole) || whole.includes("@")) return false;
  if (category !== "government" && beginsAsArea(whole)) return false;
  const parts = whole.split(",").flatMap((part) => adminKey(part) || []);
  // Many a town is called after its beach.
  const isSight = parts.length === 1 && isSightCat(category);
  return isSight || !parts.length || parts.some((part) => !adminNames.has(part));
}

/** Leaves out a word that only repeats the one before it, maybe in the letters of another language. */
export function tidyName(name: Name): string {
  const words = (name ?? "").trim().split(/\s+/);
  const keys = words.map((word) => adminKey(translitLatin(word)));
  // A single letter is no repetition: "у" and the name "У".
  return words.filter((_, n) => (keys[n]?.length ?? 0) < 2 || keys[n] !== keys[n - 1]).join(" ");
}
