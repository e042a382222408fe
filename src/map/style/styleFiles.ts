// The styles that the map has shown, on the phone's disk: it opens without a network, too.
import { caught } from "../../core/navlog/record";
import { files } from "../../platform/files";
import type { StyleDocument } from "../../platform/MapView.types";
import { isStyle } from "./isStyle";
import { ADDRESSES } from "./styleTable";

/** A smaller file is what an interrupted write left. */
const LEAST_BYTES = 1000;

/**
 * Joined without a slash, so cacheDir has to end in one.
 */
const DIR = `${files.cacheDir}trovik-mapstyle`;

/**
 * Does not throw when the folder cannot be made: the read or write that follows fails inside its
 * caller's own try.
 */
function styleDir(): string {
  try {
    files.ensureDir(DIR);
  } catch (error) {
    caught("mapstyle.dir")(error);
  }
  return DIR;
}

function nameOf(address: string): string {
  let hash = 5381;
  // Math.imul and the shift keep the hash a whole number from 0 to 2^32 - 1, so the name has no
  // minus sign. For "a": 5381 * 33 + 97 = 177670, which is "3t3a" in base 36.
  for (let i = 0; i < address.length; i++) hash = (Math.imul(hash, 33) + address.charCodeAt(i)) >>> 0;
  return `${hash.toString(36)}.json`;
}
const fileOf = (address: string): string => `${styleDir()}/${nameOf(address)}`;

/**
 * Null for an absent, short, unreadable or unfit file alike, so the caller simply downloads.
 */
export function diskGet(address: string): { style: StyleDocument; ageMs: number } | null {
  try {
    const path = fileOf(address);
    const file = files.info(path);
    if (!file || file.sizeBytes < LEAST_BYTES) return null;
    const style: unknown = JSON.parse(files.readText(path));
    return isStyle(style) ? { style, ageMs: Date.now() - file.modifiedMs } : null;
  } catch (error) {
    caught("mapstyle.diskGet")(error);
    return null;
  }
}

export function diskPut(address: string, style: StyleDocument): void {
  try {
    files.writeText(fileOf(address), JSON.stringify(style));
    trimStyleCache();
  } catch (error) {
    caught("mapstyle.diskPut")(error);
  }
}

export function diskRemove(address: string): void {
  try {
    files.remove(fileOf(address));
  } catch (error) {
    caught("mapstyle.diskRemove")(error);
  }
}

/** Looks of an older version would stay for ever. */
function trimStyleCache(): void {
  // An address has to be in ADDRESSES, or its file is deleted right after diskPut writes it.
  const known = ADDRESSES.map(nameOf);
  for (const { name } of files.list(DIR)) if (!known.includes(name)) files.remove(`${DIR}/${name}`);
}
