// The journal as a person reads it: one file a day, on the device and where it can be copied off it.
import { build } from "../../platform/build";
import { files } from "../../platform/files";
import { localDay } from "../localDay";
import { NAVLOG_DIR } from "./queue";

const MIRROR_DIR = `${files.sharedDir(build.packageId)}navlog/`;
const PREFIX = "d_";
const MAX_AGE_MS = 14 * 24 * 60 * 60_000;

export function append(lines: string): void {
  const name = `${PREFIX}${localDay()}.jsonl`;
  try {
    for (const directory of [NAVLOG_DIR, MIRROR_DIR]) {
      files.ensureDir(directory);
      files.appendText(directory + name, lines);
    }
  } catch {
    // A full disk, or no shared storage: the events still go into the upload queue.
  }
}

function clean(directory: string, maxTotalBytes: number): void {
  try {
    const days = files.list(directory).filter(({ name, isFile }) => isFile && name.startsWith(PREFIX));
    let totalBytes = days.reduce((sum, { sizeBytes }) => sum + sizeBytes, 0);
    for (const { name, sizeBytes, modifiedMs } of days.sort((a, b) => a.modifiedMs - b.modifiedMs)) {
      const isOld = modifiedMs > 0 && Date.now() - modifiedMs > MAX_AGE_MS;
      if (!isOld && totalBytes <= maxTotalBytes) continue;
      try {
        files.remove(directory + name);
        totalBytes -= sizeBytes;
      } catch {
        // The next one may go.
      }
    }
  } catch {
    // No such directory.
  }
}

/** Removes old day files, and the oldest while all together are too large. */
export function gc(): void {
  clean(NAVLOG_DIR, files.maxLogBytes);
  clean(MIRROR_DIR, Number.POSITIVE_INFINITY);
}
