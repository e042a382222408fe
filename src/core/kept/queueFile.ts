// A list of records waiting for upload, kept as a JSON list in one file that both script contexts
// change. What comes goes behind a second, short file, and into the list now and then: written whole each time, a long
// list would be most of what the phone stores in an hour. A change of the list reads both files again, so that what the
// other context wrote stays; and it goes to a new file first, so that an app that ends in the middle leaves a whole list
// behind.
import type * as v from "valibot";
import { files } from "../../platform/files";
import { listOf, parsed } from "../checked";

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
  /** So many records may come before the list is written again. */
  foldEvery?: number;
}

/** No operation throws: on a full disk the list lives on in this context's memory. */
export function createQueueFile<T extends object>(options: Options<T>): QueueFile<T> {
  const { directory, name, keyOf, tidy, foldEvery = 1 } = options;
  const path = directory + name;
  const newPath = `${path}.new`;
  /** A record a line. */
  const addedPath = `${path}.added`;
  const list = listOf(options.record);
  /** A long queue costs one text per new record, not one per record, each time it is written. */
  const texts = new WeakMap<T, string>();

  /** What the list's file held when this context last saw it: while it still does, nothing must be parsed. */
  let seen = { text: "", records: [] as readonly T[] };
  /** What could not be written yet, and what could not be removed. */
  let unwritten: readonly T[] = [];
  const gone = new Set<string>();
  /** Since the list was last written. The first record finds what an earlier run left. */
  let added = foldEvery;

  function textOf(record: T): string {
    const text = texts.get(record) ?? JSON.stringify(record);
    texts.set(record, text);
    return text;
  }

  function merge(...lists: (readonly T[])[]): T[] {
    const byKey = new Map<string, T>();
    for (const record of lists.flat()) byKey.set(keyOf(record), record);
    return [...byKey.values()];
  }

  function listed(): readonly T[] {
    try {
      // The phone removes the old file before it renames the new one.
      const text = files.readText(files.info(path) ? path : newPath);
      if (text !== seen.text) seen = { text, records: parsed(list, text) ?? [] };
      return seen.records;
    } catch {
      return [];
    }
  }

  function since(): readonly T[] {
    try {
      const lines = files.readText(addedPath).split("\n");
      return lines.flatMap((line) => (line ? (parsed(list, `[${line}]`) ?? []) : []));
    } catch {
      return [];
    }
  }

  const read = (): readonly T[] =>
    tidy(merge(listed(), since(), unwritten).filter((record) => !gone.has(keyOf(record))));

  function write(records: readonly T[]): boolean {
    added = 0;
    const text = `[${records.map(textOf).join(",")}]`;
    try {
      files.ensureDir(directory);
      files.writeText(newPath, text);
      files.rename(newPath, path);
      if (files.info(addedPath)) files.remove(addedPath);
    } catch {
      return false;
    }
    seen = { text, records };
    unwritten = [];
    gone.clear();
    return true;
  }

  return {
    read,
    put(records) {
      for (const record of records) gone.delete(keyOf(record));
      unwritten = tidy(merge(unwritten, records));
      added += records.length;
      if ((added >= foldEvery || gone.size > 0) && write(read())) return;
      try {
        files.ensureDir(directory);
        // On a disk that was full, the last line may have no end.
        files.appendText(addedPath, unwritten.map((record) => `\n${textOf(record)}`).join(""));
        unwritten = [];
      } catch {
        // They wait for the next ones.
      }
    },
    drop(keys) {
      if (write(read().filter((record) => !keys.has(keyOf(record))))) return;
      for (const key of keys) gone.add(key);
    },
  };
}
