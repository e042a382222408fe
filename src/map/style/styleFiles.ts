// The last styles that the map showed, on the phone's disk: it opens without a network, too.
import { caught } from "../../core/navlog/record";
import { files } from "../../platform/files";
import type { StyleDocument } from "../../platform/MapView.types";
import { isStyle } from "./isStyle";

const STYLE_CACHE_MAX = 8;
/** A smaller file is what an interrupted write left. */
const LEAST_BYTES = 1000;

const DIR = `${files.cacheDir}trovik-mapstyle`;

function styleDir(): string {
  try {
    files.ensureDir(DIR);
  } catch (error) {
    caught("mapstyle.dir")(error);
  }
  return DIR;
}

function fileOf(key: string): string {
  let hash = 5381;
  for (let i = 0; i < key.length; i++) hash = (Math.imul(hash, 33) + key.charCodeAt(i)) >>> 0;
  return `${styleDir()}/${hash.toString(36)}.json`;
}

export function diskGet(key: string): { style: StyleDocument; ageMs: number } | null {
  try {
    const path = fileOf(key);
    const file = files.info(path);
    if (!file || file.sizeBytes < LEAST_BYTES) return null;
    const style: unknown = JSON.parse(files.readText(path));
    return isStyle(style) ? { style, ageMs: Date.now() - file.modifiedMs } : null;
  } catch (error) {
    caught("mapstyle.diskGet")(error);
    return null;
  }
}

export function diskPut(key: string, style: StyleDocument): void {
  try {
    files.writeText(fileOf(key), JSON.stringify(style));
    trimStyleCache();
  } catch (error) {
    caught("mapstyle.diskPut")(error);
  }
}

export function diskRemove(key: string): void {
  try {
    files.remove(fileOf(key));
  } catch (error) {
    caught("mapstyle.diskRemove")(error);
  }
}

function trimStyleCache(): void {
  try {
    const newest = files.list(DIR).sort((a, b) => b.modifiedMs - a.modifiedMs);
    for (const { name } of newest.slice(STYLE_CACHE_MAX)) {
      try {
        files.remove(`${DIR}/${name}`);
      } catch {
        // Another trim will try again.
      }
    }
  } catch (error) {
    caught("mapstyle.trim")(error);
  }
}
