// Files that came from the net and could come again. The newest stay on the phone, so that each is fetched once.

import { files } from "../../platform/files";
import type { FileEntry } from "../../platform/files.types";
import { caught } from "../navlog/record";
import { createListeners } from "../state/listeners";

interface Options {
  /** Its folder among the phone's caches. */
  folder: string;
  /** So many files stay. */
  most: number;
  /** Anything shorter is not what was asked for. */
  minBytes: number;
  /** By then nobody waits for it any more. */
  limitMs: number;
  /** Under which the journal finds its troubles. */
  tag: string;
}

export interface Fetched {
  path: string;
  sizeBytes: number;
}

export interface FileCache {
  /** The path of a file that is there. */
  kept(name: string): string | null;
  /** Brings it from the net; null when it cannot be had. Call it once at a time for each name. */
  fetch(url: string, name: string, headers?: Readonly<Record<string, string>>): Promise<Fetched | null>;
  /** Deletes a file that is no good, so that the next request brings it anew; one that lies elsewhere stays. */
  drop(path: string): void;
  /** Deletes the oldest beyond the limit, and gives their names. */
  trim(): string[];
  /** Deletes all of them, and ends what is under way. */
  clear(): void;
}

const caches = createListeners();
/** Deletes the files of all caches, to make room. */
export const emptyCaches = caches.tell;

export function createFileCache({ folder, most, minBytes, limitMs, tag }: Options): FileCache {
  const directory = `${files.cacheDir}${folder}/`;
  let underWay = new Set<AbortController>();

  function remove(name: string): void {
    try {
      if (files.info(directory + name)) files.remove(directory + name);
    } catch (error) {
      caught(`${tag}.delete`)(error);
    }
  }

  function all(): FileEntry[] {
    try {
      return files.list(directory).filter(({ isFile }) => isFile);
    } catch {
      // Nothing was ever fetched.
      return [];
    }
  }

  async function fetchWhile(abort: AbortController, url: string, name: string, headers = {}) {
    const path = directory + name;
    files.ensureDir(directory);
    await files.download(url, path, { signal: abort.signal, headers });
    const sizeBytes = files.info(path)?.sizeBytes ?? 0;
    return !abort.signal.aborted && sizeBytes >= minBytes ? { path, sizeBytes } : null;
  }

  function clear(): void {
    for (const abort of underWay) abort.abort();
    underWay = new Set();
    for (const { name } of all()) remove(name);
  }
  caches.add(clear);

  return {
    clear,
    drop(path) {
      if (path.startsWith(directory)) remove(path.slice(directory.length));
    },
    kept(name) {
      try {
        const sizeBytes = files.info(directory + name)?.sizeBytes ?? 0;
        if (sizeBytes > minBytes) return directory + name;
        remove(name);
      } catch (error) {
        caught(`${tag}.kept`)(error);
      }
      return null;
    },
    async fetch(url, name, headers) {
      const abort = new AbortController();
      const its = underWay.add(abort);
      const timer = setTimeout(() => abort.abort(), limitMs);
      // No network, a refusal or a full disk: the caller does without.
      const fetched = await fetchWhile(abort, url, name, headers).catch(() => null);
      clearTimeout(timer);
      its.delete(abort);
      if (!fetched) remove(name);
      return fetched;
    },
    trim() {
      // Files from the future, kept while the clock was wrong, are no newer than the one that just came.
      const awayMs = ({ modifiedMs }: FileEntry) => Math.abs(Date.now() - modifiedMs);
      const oldest = all()
        .sort((a, b) => awayMs(a) - awayMs(b))
        .slice(most);
      for (const { name } of oldest) remove(name);
      return oldest.map(({ name }) => name);
    },
  };
}
