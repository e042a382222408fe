import { controls } from "./browser/phone";
import { webCaches } from "./browser/webCaches";
import { storedUnder, webStorage } from "./browser/webStorage";
import type { FileEntry, Files } from "./files.types";

// A text file is one value, with the time of its last change in another. What was downloaded is kept as
// bytes, in the browser's cache storage, and its value then holds the size in place of the text.
const PREFIX = "file:";
const CHANGED = "changed:";
/** What was appended lately lies apart: a line more must not write a day's log anew. */
const TAIL = "tail:";
const TAIL_CHARS = 16_000;
const CACHE = "files";
/** Leaves the key-value store its share of the browser's 5 million characters. */
const DISK_CHARS = 3_000_000;

export const fileControls = controls("files", {
  /** Every write fails, as on a full disk. */
  full: false,
  list: () => storedUnder(PREFIX),
});

const DOWNLOADED = "\u0000downloaded ";

const cacheUrl = (path: string): string => `/files/${encodeURIComponent(path)}`;

const tailOf = (path: string): string => webStorage().getItem(TAIL + path) ?? "";
function stored(path: string): string | null {
  const text = webStorage().getItem(PREFIX + path);
  return text === null ? null : text + tailOf(path);
}
const changedMs = (path: string): number => Number(webStorage().getItem(CHANGED + path));
const usedChars = (): number =>
  storedUnder(PREFIX).reduce((sum, path) => sum + (stored(path)?.length ?? 0), 0);

/** At least so many more fit. */
let freeChars = 0;

/** Counts what is there only when it might matter. */
function take(chars: number): boolean {
  if (chars > freeChars) freeChars = DISK_CHARS - usedChars();
  if (chars > 0 && chars > freeChars) return false;
  freeChars -= chars;
  return true;
}

function grow(path: string, chars: number): void {
  if (fileControls.full || !take(chars)) throw new Error(`No space for ${path}`);
}

function write(path: string, text: string, atMs = Date.now()): void {
  grow(path, text.length - (stored(path)?.length ?? 0));
  webStorage().setItem(PREFIX + path, text);
  webStorage().removeItem(TAIL + path);
  webStorage().setItem(CHANGED + path, `${atMs}`);
}

function append(path: string, text: string): void {
  const tail = tailOf(path) + text;
  const isNew = webStorage().getItem(CHANGED + path) === null;
  if (isNew || tail.length > TAIL_CHARS) {
    write(path, (stored(path) ?? "") + text);
    return;
  }
  grow(path, text.length);
  webStorage().setItem(TAIL + path, tail);
  webStorage().setItem(CHANGED + path, `${Date.now()}`);
}

function read(path: string): string {
  const text = stored(path);
  if (text === null) throw new Error(`No such file: ${path}`);
  return text;
}

function remove(path: string): void {
  webStorage().removeItem(PREFIX + path);
  webStorage().removeItem(TAIL + path);
  webStorage().removeItem(CHANGED + path);
}

function entryOf(path: string): FileEntry | null {
  const text = stored(path);
  if (text === null) return null;
  // Most only ask whether there is such a file, and it may be long.
  return {
    name: path.slice(path.lastIndexOf("/") + 1),
    isFile: true,
    get sizeBytes() {
      if (text.startsWith(DOWNLOADED)) return Number(text.slice(DOWNLOADED.length));
      return new TextEncoder().encode(text).length;
    },
    get modifiedMs() {
      return changedMs(path);
    },
  };
}

export const files: Files = {
  documentDir: "file:///document/",
  cacheDir: "file:///cache/",
  // A browser's storage is no folder. With a phone's, everything would lie there twice.
  sharedDir: null,
  maxLogBytes: 500_000,
  ensureDir() {
    // A directory exists as soon as something lies in it.
  },
  list(path) {
    const directory = path.endsWith("/") ? path : `${path}/`;
    const names = storedUnder(PREFIX + directory);
    const folders = new Set(
      names.filter((name) => name.includes("/")).map((name) => name.slice(0, name.indexOf("/"))),
    );
    return [
      ...names.filter((name) => !name.includes("/")).flatMap((name) => entryOf(directory + name) ?? []),
      ...[...folders].map((name) => ({ name, isFile: false, sizeBytes: 0, modifiedMs: 0 })),
    ];
  },
  info: entryOf,
  readText: read,
  writeText: (path, text) => write(path, text),
  appendText: append,
  rename(path, newPath) {
    write(newPath, read(path), changedMs(path));
    remove(path);
  },
  remove(path) {
    const isDownloaded = stored(path)?.startsWith(DOWNLOADED);
    remove(path);
    if (isDownloaded) void webCaches.open(CACHE).then((cache) => cache.delete(cacheUrl(path)));
  },
  async download(url, path, { headers = {}, onProgress, signal } = {}) {
    const reply = await fetch(url, { headers, signal: signal ?? null });
    if (!reply.ok) throw new Error(`Download answered ${reply.status}`);
    const expectedBytes = Number(reply.headers.get("content-length")) || null;
    let writtenBytes = 0;
    const count = new TransformStream<Uint8Array, Uint8Array>({
      transform(part, whole) {
        whole.enqueue(part);
        writtenBytes += part.length;
        onProgress?.({ writtenBytes, expectedBytes });
      },
    });
    const bytes = await new Response(reply.body?.pipeThrough(count)).blob();
    await (await webCaches.open(CACHE)).put(cacheUrl(path), bytes);
    write(path, DOWNLOADED + bytes.size);
  },
};

/** The bytes of a downloaded file, for the browser's players and pictures. */
export async function downloadedBytes(path: string): Promise<Blob> {
  const bytes = await (await webCaches.open(CACHE)).get(cacheUrl(path));
  if (!bytes) throw new Error(`No such file: ${path}`);
  return bytes;
}
