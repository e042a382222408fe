// Data from the server and the store is checked once, where it enters, and typed from there on. A
// field of another type than expected counts as missing, a list entry without what every reader
// needs is left out, and what is not named does not come in: one odd value never costs the rest.
import * as v from "valibot";

/** A record of which only its owner knows the fields. */
export type Fields = Readonly<Record<string, unknown>>;

/** Half an emoji, left by whoever cut a text short: with it no address can be made. JSON can only spell it out. */
const HALVES = /\\ud[89ab]..(?!\\ud[c-f]..)|(?<!\\ud[89ab]..)\\ud[c-f]../gi;

/** The value that JSON tells of, with whole characters only. Throws for what is no JSON. */
export function fromJson(json: string): unknown {
  // The phone takes long to try a pattern at each letter of a long reply, and few replies spell out emoji.
  const mayHold = json.includes("\\ud") || json.includes("\\uD");
  return JSON.parse(mayHold ? json.replace(HALVES, "\\ufffd") : json);
}

/** What a table says of a word that somebody sent; nothing of "constructor", which every object knows. */
export const entryOf = <T>(table: Readonly<Record<string, T>>, word: string): T | undefined =>
  Object.hasOwn(table, word) ? table[word] : undefined;

const orMissing = <T>(schema: v.GenericSchema<unknown, T>) => v.fallback(v.optional(schema), undefined);

export const text = orMissing(v.string());
/** The same where readers want an empty text for none. */
export const textOrEmpty = v.fallback(v.string(), "");
const countable = (value: number): boolean => Math.abs(value) <= Number.MAX_SAFE_INTEGER;
/** One beyond those that count exactly is no number of anything: sums of it would be infinite. */
export const number = orMissing(v.pipe(v.number(), v.check(countable)));
/** The server writes some flags as 1 and 0, and for others says how many there are. */
export const flag = orMissing(
  v.pipe(
    v.union([v.boolean(), v.number()]),
    v.transform((value) => Boolean(value)),
  ),
);
const within = (most: number) => v.pipe(v.number(), v.minValue(-most), v.maxValue(most));
/** Where something lies, in degrees. A map that is asked for anything beyond them ends the app. */
export const onEarth = { lat: within(90), lon: within(180) };
/** One of a few words. */
export const oneOf = <const Words extends readonly string[]>(...words: Words) =>
  orMissing<Words[number]>(v.picklist(words));
/** An id or a time: the server may write either form. */
export const textOrNumber = orMissing(v.union([v.string(), v.number()]));
/** A time by which something is sorted or told apart, in ms. */
export const momentMs = orMissing(
  v.union([
    v.number(),
    v.pipe(
      v.string(),
      v.transform((written) => Number(written) || Date.parse(written)),
      v.number(),
    ),
  ]),
);
/** An id or a code where it is needed, as a text. */
export const idText = v.pipe(v.union([v.string(), v.number()]), v.transform(String), v.nonEmpty());
export const idIfAny = orMissing(idText);
/** The server's own mark of where the next page begins, as JSON; `asItCame` gives it back. */
export const cursor = orMissing(v.pipe(v.unknown(), v.check(Boolean), v.transform(JSON.stringify)));
export const asItCame = (mark: string | null | undefined): unknown => (mark ? JSON.parse(mark) : null);
/** Named fields of a record within a record. */
export const record = <E extends v.ObjectEntries>(entries: E) => orMissing(v.object(entries));

const isRecord = (value: unknown): value is Fields =>
  typeof value === "object" && value !== null && !Array.isArray(value);
/** One without fields may come as an empty list. */
export const AnyRecord = v.pipe(
  v.unknown(),
  v.transform((its) => (Array.isArray(its) && its.length === 0 ? {} : its)),
  v.custom<Fields>(isRecord),
);
/** For what the server only has to take or do: whatever it answers is a yes unless it says no. Some answer with nothing. */
export const AnyReply = v.pipe(
  v.unknown(),
  v.check((its) => its !== false),
  v.transform((its): Fields => (isRecord(its) ? its : {})),
);
export const fields = orMissing(AnyRecord);

const passing = <T>(schema: v.GenericSchema<unknown, T>, value: unknown): T[] => {
  const checked = v.safeParse(schema, value);
  return checked.success ? [checked.output] : [];
};

/** What tells an entry of a list from the others. */
type NameIn<T> = "id" | Extract<keyof T, string>;

/** Of two entries with one name the first, and whatever has no name. */
function eachOnce<T>(all: readonly T[], name: NameIn<T>): readonly T[] {
  const seen = new Set<unknown>();
  return all.filter((entry) => {
    const its = (entry as Partial<Record<string, unknown>> | null)?.[name];
    if (!its) return true;
    const count = seen.size;
    return seen.add(its).size > count;
  });
}

const goodOf = <T>(entry: v.GenericSchema<unknown, T>, name: NameIn<T>, all: readonly unknown[]) =>
  eachOnce(
    all.flatMap((one) => passing(entry, one)),
    name,
  );

/** The entries of a list that pass, in their order. No two of them have the same `name`. */
export const entriesOf = <T>(entry: v.GenericSchema<unknown, T>, name: NameIn<T> = "id") =>
  v.pipe(
    v.array(v.unknown()),
    v.transform((all) => goodOf(entry, name, all)),
  );
/** The same for a record from ids to entries. */
export const recordOf = <T>(entry: v.GenericSchema<unknown, T>) =>
  v.pipe(
    AnyRecord,
    v.transform(
      (all): Readonly<Record<string, T>> =>
        Object.fromEntries(
          Object.entries(all).flatMap(([key, one]) => passing(entry, one).map((value) => [key, value])),
        ),
    ),
  );
export const listOf = <T>(entry: v.GenericSchema<unknown, T>, name?: NameIn<T>) =>
  orMissing(entriesOf(entry, name));

/**
 * The list that a whole reply is about; some servers write null for an empty one. Where something came of which nothing
 * can be read, the reply fails: its screen must not say that there is nothing.
 */
export const rowsOf = <T>(entry: v.GenericSchema<unknown, T>, name: NameIn<T> = "id") =>
  v.pipe(
    v.nullable(v.array(v.unknown())),
    v.rawTransform(({ dataset: { value }, addIssue, NEVER }): readonly T[] => {
      const all = value ?? [];
      const good = goodOf(entry, name, all);
      if (good.length > 0 || all.length === 0) return good;
      addIssue();
      return NEVER;
    }),
  );
/** The same from a server that leaves out an empty one. */
export const rowsIfAny = <T>(entry: v.GenericSchema<unknown, T>, name?: NameIn<T>) =>
  v.optional(rowsOf(entry, name));

/** What people said one after another, in that order, whatever order it came in. */
export const inTheirOrder = <T extends { at?: number | undefined }>(
  rows: v.GenericSchema<unknown, readonly T[] | undefined>,
) =>
  v.pipe(
    rows,
    v.transform((all) => all && [...all].sort((a, b) => (a.at ?? 0) - (b.at ?? 0))),
  );

/**
 * What came of something that the server was to do. A reply with neither `ok` nor any of these fields confirms nothing,
 * and fails; a refusal has them where they tell more about it. Some servers say nothing where all went well: what was
 * done is looked up then (`refusalUnless`), or sent again.
 */
export const outcome = <E extends v.ObjectEntries>(entries: E) =>
  v.pipe(
    v.object({ ok: flag, error: text, ...entries }),
    v.check((its) => Object.values(its).some((value) => value !== undefined)),
  );

/** Gives the check for a whole value; what fails it is null, as if nothing had come. */
export function as<T>(schema: v.GenericSchema<unknown, T>): (value: unknown) => T | null {
  return (value) => {
    const checked = v.safeParse(schema, value);
    return checked.success ? checked.output : null;
  };
}

/** The same for a stored text that holds JSON; `onError` hears of a text that does not. */
export function parsed<T>(
  schema: v.GenericSchema<unknown, T>,
  json: string | null,
  onError?: (error: unknown) => void,
): T | null {
  if (!json) return null;
  try {
    return as(schema)(fromJson(json));
  } catch (error) {
    onError?.(error);
    return null;
  }
}
