import { Directory, File, Paths } from "expo-file-system";
import { Platform } from "react-native";
import { build } from "./build";
import type { FileEntry, Files } from "./files.types";

/** From this version of Android on, other apps cannot read what lies there. */
const ANDROID_11 = 30;

const withSlash = (uri: string): string => (uri.endsWith("/") ? uri : `${uri}/`);

function entryOf(item: File | Directory): FileEntry {
  const isFile = item instanceof File;
  const { size, modificationTime } = item.info();
  return { name: item.name, isFile, sizeBytes: size ?? 0, modifiedMs: modificationTime ?? 0 };
}

export const files: Files = {
  documentDir: withSlash(Paths.document.uri),
  cacheDir: withSlash(Paths.cache.uri),
  sharedDir:
    Number(Platform.Version) >= ANDROID_11 ? `file:///sdcard/Android/data/${build.packageId}/files/` : null,
  maxLogBytes: 8 * 1024 * 1024,
  ensureDir(path) {
    new Directory(path).create({ intermediates: true, idempotent: true });
  },
  list: (path) => new Directory(path).list().map(entryOf),
  info(path) {
    const file = new File(path);
    return file.exists ? entryOf(file) : null;
  },
  readText: (path) => new File(path).textSync(),
  writeText(path, text) {
    new File(path).writeSync(text);
  },
  appendText(path, text) {
    const file = new File(path);
    // Outside the app's own storage the library writes only to files that are there.
    if (!file.exists) file.parentDirectory.createFile(file.name, null);
    file.writeSync(text, { append: true });
  },
  rename(path, newPath) {
    new File(path).moveSync(new File(newPath), { overwrite: true });
  },
  remove(path) {
    new File(path).delete();
  },
  async download(url, path, { headers = {}, onProgress, signal } = {}) {
    // Under its own name it could be taken for a whole file while the rest is still coming in.
    const part = new File(`${path}.${Math.random().toString(36).slice(2)}.part`);
    try {
      await File.downloadFileAsync(url, part, {
        headers,
        ...(signal && { signal }),
        onProgress: ({ bytesWritten, totalBytes }) =>
          onProgress?.({ writtenBytes: bytesWritten, expectedBytes: totalBytes > 0 ? totalBytes : null }),
      });
    } catch (error) {
      if (part.exists) part.delete();
      throw error;
    }
    part.moveSync(new File(path), { overwrite: true });
  },
};
