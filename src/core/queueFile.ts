// A list of records waiting for upload, kept as a JSON list in one file that both script contexts
// change. Each change reads the file again, so that what the other context wrote stays; and it goes
// to a second file first, so that an app that ends in the middle leaves a whole list behind.
import type * as v from "valibot";
import { files } from "../platform/files";
import { listOf, parsed } from "./checked";

export interface QueueFile<T> {
  read(): readonly T[];
  /** Adds records; one whose key is there already takes its place. */
  put(records: readonly T[]): void;
  drop(keys: ReadonlySet<string>): void;
}

interface Options<T> {
  /** Ends with "/". */
  directory: string;
  name: string;
  record: v.GenericSchema<unknown, T>;
  keyOf(record: T): string;
  /** Brings the list into its order and size after records were put. */
  tidy(records: T[]): T[];
}

/** No operation throws: on a full disk the list lives on in this context's memory. */
export function createQueueFile<T extends object>(options: Options<T>): QueueFile<T> {
  const { directory, name, keyOf } = options;
  const path = directory + name;
  const newPath = `${path}.new`;
  const list = listOf(options.record);
  /** A long queue costs one text per new record, not one per record, each time it is written. */
  const texts = new WeakMap<T, string>();

  let known: readonly T[] = [];
  /** What the file held when this context last saw it: while it still does, nothing must be parsed. */
  let seen = "";
  /** The text between the brackets of the list that was written last, and the records in it. */
  let written: { records: readonly T[]; text: string } = { records: [], text: "" };
  /** The last change could not be written. */
  let isAhead = false;

  function textOf(record: T): string {
    const text = texts.get(record) ?? JSON.stringify(record);
    texts.set(record, text);
    return text;
  }

  function stored(): string {
    // The phone removes the old file before it renames the new one.
    return files.readText(files.info(path) ? path : newPath);
  }

  function merge(first: readonly T[], second: readonly T[]): T[] {
    const byKey = new Map(first.map((record) => [keyOf(record), record]));
    for (const record of second) byKey.set(keyOf(record), record);
    return [...byKey.values()];
  }

  function read(): readonly T[] {
    let text: string;
    try {
      text = stored();
    } catch {
      return known;
    }
    if (text === seen) return known;
    const theirs = parsed(list, text) ?? [];
    known = isAhead ? merge(theirs, known) : theirs;
    seen = text;
    return known;
  }

  /** Most often there are only new records behind those of before, and the text may be long. */
  function textWith(records: readonly T[]): string {
    const { records: before, text: old } = written;
    const goesOn = before.length > 0 && before.every((record, i) => record === records[i]);
    const added = records.slice(goesOn ? before.length : 0).map(textOf);
    // Unlike `join`, this copies nothing of a text that is long already.
    written = {
      records,
      text: goesOn ? added.reduce((all, text) => `${all},${text}`, old) : added.join(","),
    };
    return `[${written.text}]`;
  }

  function write(records: readonly T[]): void {
    known = records;
    const text = textWith(records);
    try {
      files.ensureDir(directory);
      files.writeText(newPath, text);
      files.rename(newPath, path);
      seen = text;
      isAhead = false;
    } catch {
      isAhead = true;
    }
  }

  return {
    read,
    put: (records) => write(options.tidy(merge(read(), records))),
    drop: (keys) => write(read().filter((record) => !keys.has(keyOf(record)))),
  };
}
