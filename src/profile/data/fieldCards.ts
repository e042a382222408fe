// The cards of extra fields. Each is a form of its own with one level for all that it holds.

import * as v from "valibot";
import { type ProfileCard, profileField } from "../../account/api";
import { askTwice, failed, type Refusal } from "../../core/asking/server";
import { EVERYBODY, MEMBERS, ONLY_ME } from "../../core/audience";
import { entriesOf, parsed, textOrEmpty } from "../../core/checked";
import { createForm, type Form, type Seen } from "../../core/screens/form";
import { type DayOfYear, isDay, readDay, writeDay } from "./birthday";
import {
  type FieldKey,
  type FieldToSave,
  fieldsToSave,
  keyIn,
  type Level,
  levelsOf,
  mostPrivate,
  OLDER,
  shownLevel,
  type Texts,
  textOf,
} from "./fields";
import { profileForm, readProfile, written } from "./profileForm";

type Fields = ProfileCard["fields"];

export type TextsCard<Key extends FieldKey> = Record<Key, string> & { levels: readonly Level[] };

/** Each turn waits until all of the one before has arrived. */
async function send(...turns: readonly (readonly FieldToSave[])[]): Promise<Refusal | null> {
  let bad: { error?: string | undefined } | undefined;
  for (const turn of turns) {
    const replies = await Promise.all(
      turn.map(({ key, value, vis }) => written(profileField(key, value, vis))),
    );
    bad ??= replies.find((reply) => failed(reply) || !reply.ok);
    if (bad) break;
  }
  if (turns.flat().length > 0) void profileForm.load();
  return bad ? { error: bad.error ?? "bad_json" } : null;
}

/** For each field that was typed, the level that its card showed then. */
const levelsSeen = <T extends { levels: readonly Level[] }>(seen: Seen<T>) =>
  new Map([...seen].map(([name, { levels }]) => [name, shownLevel(levels)]));

function createTexts<const Key extends FieldKey>(keys: readonly Key[]): Form<TextsCard<Key>> {
  type Card = TextsCard<Key>;
  let stored: Fields = {};
  const textsIn = (fields: Fields): Card => {
    const texts = Object.fromEntries(keys.map((key) => [key, textOf(fields, keyIn(fields, key))]));
    return { ...texts, levels: levelsOf(fields, keys) } as Card;
  };
  return createForm<Card>({
    empty: textsIn({}),
    async load() {
      const reply = await readProfile();
      if (failed(reply)) return reply;
      stored = reply.fields;
      return textsIn(stored);
    },
    firm: ["levels"],
    async save(_changed, { levels, ...texts }, seen) {
      const movedOver = seen.get("levels") as Texts | undefined;
      const all = fieldsToSave(stored, texts as Texts, levels, levelsSeen(seen), movedOver);
      const isCopy = ({ key }: FieldToSave) => Object.values(OLDER).includes(key);
      // Copies go first: as long as one of them is missing, the card is not what was typed, and all is sent again.
      const refusal = await send(
        all.filter(isCopy),
        all.filter((one) => !isCopy(one)),
      );
      const sent: Fields = Object.fromEntries(all.map((one) => [one.key, one]));
      return refusal ?? ({ levels: levelsOf(sent, keys) } as Partial<Card>);
    },
  });
}

export const personal = createTexts(["hometown", "city", "relationship", "gender", "languages"]);
export const more = createTexts([
  "contact_phone",
  "contact_whatsapp",
  "contact_telegram",
  "contact_line",
  "contact_wechat",
  "contact_email",
  "contact_instagram",
  "contact_website",
  "hobbies",
]);

/** A place of work or a school: where, as what, when. */
export interface Entry {
  id: string;
  place: string;
  role: string;
  years: string;
}
/**
 * Each entry is a field of the form, null once it was taken out: what another phone has put in meanwhile, or changed,
 * is none of those touched here.
 */
export type EntriesCard = Record<`#${string}`, Entry | null> & { levels: readonly Level[] };

export const entriesOn = ({ levels: _, ...entries }: EntriesCard): Entry[] =>
  Object.values<Entry | null>(entries).filter((one) => one !== null);

export const asFields = (entries: readonly Entry[]): Record<`#${string}`, Entry> =>
  Object.fromEntries(entries.map((one) => [`#${one.id}`, one]));

/** What others may have written into these texts is not known, so each entry is read by itself. */
export function entriesIn(json: string, [place, role]: readonly [string, string]): Entry[] {
  const One = v.object({ id: textOrEmpty, [place]: textOrEmpty, [role]: textOrEmpty, years: textOrEmpty });
  const all: readonly Record<string, string>[] = parsed(entriesOf(One), json, () => {}) ?? [];
  const isFirst = (id: string | undefined, index: number) =>
    all.findIndex((one) => one["id"] === id) === index;
  return all.map((one, index) => ({
    id: one["id"] && isFirst(one["id"], index) ? one["id"] : `${index}`,
    place: one[place] ?? "",
    role: one[role] ?? "",
    years: one["years"] ?? "",
  }));
}

/**
 * For a card that is one field, or of which only one is typed. `stored`: what it has now. Whoever moved its level said
 * nothing about what another phone has put in since.
 */
function levelFor<T extends { levels: readonly Level[] }>(
  changed: Partial<T>,
  card: T,
  seen: Seen<T>,
  stored: readonly Level[],
): Level {
  const level = shownLevel(card.levels);
  const movedOver = seen.get("levels");
  if (!movedOver) return mostPrivate(level, ...levelsSeen(seen).values());
  const isNew = (name: keyof T) =>
    !(name in changed) && JSON.stringify(card[name]) !== JSON.stringify(movedOver[name]);
  return (Object.keys(card) as (keyof T)[]).some(isNew) ? mostPrivate(level, ...stored) : level;
}

function createEntries(key: "work_history" | "education", names: readonly [string, string]) {
  const [place, role] = names;
  const cardOf = (entries: readonly Entry[], levels: readonly Level[]) =>
    ({ ...asFields(entries), levels }) as EntriesCard;
  let stored: readonly Level[] = [];
  return createForm<EntriesCard>({
    empty: cardOf([], []),
    async load() {
      const reply = await readProfile();
      if (failed(reply)) return reply;
      const { fields } = reply;
      stored = levelsOf(fields, [key]);
      return cardOf(entriesIn(textOf(fields, key), names), stored);
    },
    firm: ["levels"],
    async save(changed, card, seen) {
      const isEmpty = (one: Entry) => !one.place.trim() && !one.role.trim();
      const entries = entriesOn(card);
      const rows = entries
        .filter((one) => !isEmpty(one))
        .map((one) => ({ id: one.id, [place]: one.place, [role]: one.role, years: one.years }));
      const value = rows.length > 0 ? JSON.stringify(rows) : "";
      const vis = levelFor(changed, card, seen, stored);
      const refusal = await send([{ key, value, vis }]);
      if (refusal) return refusal;
      const emptied = Object.fromEntries(entries.filter(isEmpty).map(({ id }) => [`#${id}`, null]));
      return { ...emptied, levels: value ? [vis] : [] };
    },
  });
}

export const WORK = ["company", "position"] as const;
export const SCHOOL = ["school", "degree"] as const;
export const work = createEntries("work_history", WORK);
export const education = createEntries("education", SCHOOL);

interface BirthdayCard {
  /** Saved once, it stays. */
  saved: DayOfYear | null;
  day: string;
  month: number | null;
  levels: readonly Level[];
}

let birthdayLevels: readonly Level[] = [];
export const birthday = createForm<BirthdayCard>({
  empty: { saved: null, day: "", month: null, levels: [] },
  async load() {
    const reply = await readProfile();
    if (failed(reply)) return reply;
    const { fields } = reply;
    birthdayLevels = levelsOf(fields, ["birthday"]);
    return { saved: readDay(textOf(fields, "birthday")), day: "", month: null, levels: birthdayLevels };
  },
  firm: ["levels"],
  async save(changed, card, seen) {
    const { saved, day, month } = card;
    if (!saved && !day && !month) return { levels: [] };
    const typed = { day: Number(day), month: month ?? 0 };
    // Where another phone was first, the server says with which date and level.
    const its = saved && !isDay(typed) ? saved : typed;
    if (!isDay(its)) return { error: "bad_value" };
    const vis = levelFor(changed, card, seen, birthdayLevels);
    // Once it is there, nobody can press "Save" again to learn what became of it.
    const reply = await written(askTwice(() => profileField("birthday", writeDay(its), vis)));
    if (reply.error === "locked" && reply.value) {
      return {
        saved: readDay(reply.value),
        day: "",
        month: null,
        levels: [reply.vis === MEMBERS || reply.vis === EVERYBODY ? reply.vis : ONLY_ME],
      };
    }
    if (failed(reply)) return reply;
    if (!reply.ok) return { error: "bad_json" };
    const kept = reply.value === undefined ? its : readDay(reply.value);
    return { saved: kept, day: "", month: null, levels: [vis] };
  },
});
