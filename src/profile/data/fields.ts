// The extra fields of a profile: each has a value and a level that says who sees it.
import type { ProfileCard } from "../../account/api";
import { EVERYBODY, MEMBERS, ONLY_ME } from "../../core/audience";

export const LEVELS = [ONLY_ME, MEMBERS, EVERYBODY] as const;
export type Level = (typeof LEVELS)[number];

export type FieldKey =
  | "birthday"
  | "hometown"
  | "city"
  | "relationship"
  | "gender"
  | "languages"
  | "work_history"
  | "education"
  | "hobbies"
  | "contacts"
  | "links"
  | "work_status"
  | `contact_${"phone" | "whatsapp" | "telegram" | "line" | "wechat" | "email" | "instagram" | "website"}`;

type Fields = ProfileCard["fields"];

export const textOf = (fields: Fields, key: FieldKey): string => fields[key]?.value.trim() ?? "";

/** Anything but the two open levels keeps a field to its owner; undefined where it was never written. */
export function levelOf(fields: Fields, key: FieldKey): Level | undefined {
  const field = fields[key];
  if (!field) return undefined;
  return field.vis === EVERYBODY || field.vis === MEMBERS ? field.vis : ONLY_ME;
}

/** Where older versions of the app kept the phone and the web site. They still read it there. */
export const OLDER: Readonly<Partial<Record<FieldKey, FieldKey>>> = {
  contact_phone: "contacts",
  contact_website: "links",
};

/** What others may read: the empty text for a field that is kept from them. They get the older key, too. */
export function shownText(fields: Fields, key: FieldKey): string {
  const text = levelOf(fields, key) ? textOf(fields, key) : "";
  const older = OLDER[key];
  return text || (older ? shownText(fields, older) : "");
}

/** The key under which a value lies: that of an older version when the present one has none. */
export function keyIn(fields: Fields, key: FieldKey): FieldKey {
  const older = OLDER[key];
  return older && !textOf(fields, key) && textOf(fields, older) ? older : key;
}

/** All levels that the texts of a card have, older copies included. Moved by its owner, a card has one. */
export function levelsOf(fields: Fields, keys: readonly FieldKey[]): readonly Level[] {
  const filled = keys.flatMap((key) => [key, OLDER[key] ?? key]).filter((key) => textOf(fields, key));
  const levels = filled.map((key) => levelOf(fields, key));
  return LEVELS.filter((level) => levels.includes(level));
}

/** The level that a card shows for all it holds: the most open one, so that nobody is deceived. */
export const shownLevel = (levels: readonly Level[]): Level => levels.at(-1) ?? ONLY_ME;

export type Texts = Readonly<Partial<Record<FieldKey, string>>>;

export interface FieldToSave {
  key: FieldKey;
  value: string;
  vis: Level;
}

/** Of several levels that might be meant, the one that shows least. */
export const mostPrivate = (...levels: readonly Level[]): Level =>
  LEVELS.find((one) => levels.includes(one)) ?? ONLY_ME;

/**
 * What to send for the fields of one card. What is filled goes out again, what was emptied is cleared, what never
 * had a value stays alone. Each keeps its own level until the card's is moved; one that had no value takes the card's.
 * `typedUnder`: what was typed is never shown to more people than the card said then, whatever another phone made of
 * it meanwhile. `movedOver`: the texts over which the card's level was moved, if it was. Whatever else another phone has
 * written there is not shown to more people than before.
 */
export function fieldsToSave(
  stored: Fields,
  texts: Texts,
  levels: readonly Level[],
  typedUnder: ReadonlyMap<string, Level> = new Map(),
  movedOver?: Texts,
): FieldToSave[] {
  const level = shownLevel(levels);
  return (Object.keys(texts) as FieldKey[]).flatMap((key) => {
    const value = (texts[key] ?? "").trim();
    const its = keyIn(stored, key);
    const isFilled = textOf(stored, its) !== "";
    const kept = isFilled ? (levelOf(stored, its) ?? level) : level;
    const isMoved = movedOver && (typedUnder.has(key) || movedOver[key]?.trim() === value);
    const vis = isMoved ? level : mostPrivate(kept, movedOver ? level : (typedUnder.get(key) ?? kept));
    const older = OLDER[key];
    const send = { key, value, vis };
    const copy = older && (value || textOf(stored, older)) ? [{ ...send, key: older }] : [];
    return value || isFilled ? [send, ...copy] : [];
  });
}
