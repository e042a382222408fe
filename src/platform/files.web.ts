import { controls } from "./browser/phone";
import { webCaches } from "./browser/webCaches";
import { storedUnder, webStorage } from "./browser/webStorage";
import type { FileEntry, Files } from "./files.types";

// A text file is one value "time of change, line break, text". What was downloaded is kept as bytes
// beside it, in the browser's cache storage, and its value then holds the size in place of the text.
const PREFIX = "file:";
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

function usedChars(): number {
  return storedUnder(PREFIX).reduce(
    (sum, path) => sum + (webStorage().getItem(PREFIX + path)?.length ?? 0),
    0,
  );
}

function read(path: string): { modifiedMs: number; text: string } | null {
  const value = webStorage().getItem(PREFIX + path);
  if (value === null) return null;
  const lineEnd = value.indexOf("\n");
  return { modifiedMs: Number(value.slice(0, lineEnd)), text: value.slice(lineEnd + 1) };
}

function write(path: string, text: string): void {
  const grown = text.length - (read(path)?.text.length ?? 0);
  if (fileControls.full || (grown > 0 && usedChars() + grown > DISK_CHARS))
    throw new Error(`No space for ${path}`);
  webStorage().setItem(PREFIX + path, `${Date.now()}\n${text}`);
}

function entryOf(path: string): FileEntry | null {
  const file = read(path);
  if (!file) return null;
  const sizeBytes = file.text.startsWith(DOWNLOADED)
    ? Number(file.text.slice(DOWNLOADED.length))
    : new TextEncoder().encode(file.text).length;
  return {
    name: path.slice(path.lastIndexOf("/") + 1),
    isFile: true,
    sizeBytes,
    modifiedMs: file.modifiedMs,
  };
}

export const files: Files = {
  documentDir: "file:///document/",
  cacheDir: "file:///cache/",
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
  readText(path) {
    const file = read(path);
    if (!file) throw new Error(`No such file: ${path}`);
    return file.text;
  },
  writeText: write,
  appendText: (path, text) => write(path, (read(path)?.text ?? "") + text),
  rename(path, newPath) {
    write(newPath, files.readText(path));
    files.remove(path);
  },
  remove(path) {
    webStorage().removeItem(PREFIX + path);
    void webCaches.open(CACHE).then((cache) => cache.delete(cacheUrl(path)));
  },
  async download(url, path, onProgress) {
    const reply = await fetch(url);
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
