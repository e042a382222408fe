// The journal as a person reads it: one file a day, in the app's own storage and, where no other app can read it, in a
// folder that a cable reaches.
import { files } from "../../platform/files";
import { localDay } from "../localDay";
import { NAVLOG_DIR } from "./queue";

const PREFIX = "d_";
const MAX_AGE_MS = 14 * 24 * 60 * 60_000;

function appendIn(directory: string, lines: string): void {
  files.ensureDir(directory);
  files.appendText(`${directory}${PREFIX}${localDay()}.jsonl`, lines);
}

/** Null where there is none. The folder itself is made with the screens. */
const copyDir = (): string | null => files.sharedDir && `${files.sharedDir}navlog/`;

export function append(lines: string): void {
  try {
    appendIn(NAVLOG_DIR, lines);
  } catch {
    // A full disk: the events still go into the upload queue, and this log may be what fills it.
    gc();
    return;
  }
  const copy = copyDir();
  if (!copy) return;
  try {
    appendIn(copy, lines);
  } catch {
    // Whoever wants to read it finds what the phone has room for.
  }
}

/** Removes old files, and the oldest while all together take up more than `mostBytes`. */
function clean(directory: string, mostBytes: number): void {
  try {
    const days = files.list(directory).filter(({ name, isFile }) => isFile && name.startsWith(PREFIX));
    let totalBytes = days.reduce((sum, { sizeBytes }) => sum + sizeBytes, 0);
    for (const { name, sizeBytes, modifiedMs } of days.sort((a, b) => a.modifiedMs - b.modifiedMs)) {
      const isOld = modifiedMs > 0 && Date.now() - modifiedMs > MAX_AGE_MS;
      if (!isOld && totalBytes <= mostBytes) continue;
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

export function gc(): void {
  clean(NAVLOG_DIR, files.maxLogBytes);
  const copy = copyDir();
  if (copy) clean(copy, Number.POSITIVE_INFINITY);
}

/** Removes all of them. */
export function dropDays(): void {
  for (const directory of [NAVLOG_DIR, copyDir()]) if (directory) clean(directory, -1);
}
