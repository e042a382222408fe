// The journal as a person reads it: one file a day. It stays in the app's own storage, for its lines name
// trips and, in their ids, the device.
import { files } from "../../platform/files";
import { localDay } from "../localDay";
import { NAVLOG_DIR } from "./queue";

const PREFIX = "d_";
const MAX_AGE_MS = 14 * 24 * 60 * 60_000;

export function append(lines: string): void {
  try {
    files.ensureDir(NAVLOG_DIR);
    files.appendText(`${NAVLOG_DIR}${PREFIX}${localDay()}.jsonl`, lines);
  } catch {
    // A full disk: the events still go into the upload queue, and this log may be what fills it.
    gc();
  }
}

/** Removes old day files, and the oldest while all together take up more than `mostBytes`. */
export function gc(mostBytes: number = files.maxLogBytes): void {
  try {
    const days = files.list(NAVLOG_DIR).filter(({ name, isFile }) => isFile && name.startsWith(PREFIX));
    let totalBytes = days.reduce((sum, { sizeBytes }) => sum + sizeBytes, 0);
    for (const { name, sizeBytes, modifiedMs } of days.sort((a, b) => a.modifiedMs - b.modifiedMs)) {
      const isOld = modifiedMs > 0 && Date.now() - modifiedMs > MAX_AGE_MS;
      if (!isOld && totalBytes <= mostBytes) continue;
      try {
        files.remove(NAVLOG_DIR + name);
        totalBytes -= sizeBytes;
      } catch {
        // The next one may go.
      }
    }
  } catch {
    // No such directory.
  }
}

/** Removes all of them. */
export const dropDays = (): void => gc(-1);
