// Speech clips that the server rendered, kept on the phone under their address: what was said once
// is said again without a network.
import { caught } from "../../core/navlog/record";
import { add } from "../../core/netusage";
import { files } from "../../platform/files";

const DIRECTORY = `${files.cacheDir}trovik-tts/`;
/** AnyRecord shorter is no speech. */
const MIN_BYTES = 200;
const FILES_MAX = 250;

/** A short name for an address, the same on every phone. */
export function keyOf(url: string): string {
  let hash = 5381;
  for (let i = 0; i < url.length; i++) hash = (Math.imul(hash, 33) + url.charCodeAt(i)) | 0;
  return (hash >>> 0).toString(36);
}

const fileOf = (url: string): string => `${DIRECTORY}${keyOf(url)}.mp3`;

/** Deletes a clip that is no good, so that the next request brings it anew. */
export function dropClip(file: string): void {
  try {
    if (file.startsWith(DIRECTORY) && files.info(file)) files.remove(file);
  } catch {
    // The next download writes over it.
  }
}

/** The clip when the phone has it already. */
export function keptClip(url: string): string | null {
  const file = fileOf(url);
  try {
    const sizeBytes = files.info(file)?.sizeBytes ?? 0;
    if (sizeBytes > MIN_BYTES) return file;
    dropClip(file);
  } catch (error) {
    caught("voice.fetchClip.exists")(error);
  }
  return null;
}

/** Keeps the newest files. */
function trimCache(): void {
  try {
    const clips = files.list(DIRECTORY).filter(({ isFile }) => isFile);
    const tooMany = clips.length - FILES_MAX;
    if (tooMany <= 0) return;
    // Clips from the future, kept while the clock was wrong, are no newer than the one that just came.
    const awayMs = (ms: number) => Math.abs(Date.now() - ms);
    clips.sort((a, b) => awayMs(b.modifiedMs) - awayMs(a.modifiedMs));
    for (const { name } of clips.slice(0, tooMany)) {
      try {
        files.remove(DIRECTORY + name);
      } catch (error) {
        caught("voice.trimCache.delete")(error);
      }
    }
  } catch (error) {
    caught("voice.trimCache")(error);
  }
}

/** By then nobody needs the clip any more. */
const DOWNLOAD_LIMIT_MS = 30_000;

async function download(url: string): Promise<string | null> {
  const file = fileOf(url);
  const abort = new AbortController();
  const timer = setTimeout(() => abort.abort(), DOWNLOAD_LIMIT_MS);
  try {
    files.ensureDir(DIRECTORY);
  } catch (error) {
    caught("voice.cacheDir")(error);
  }
  try {
    await files.download(url, file, undefined, abort.signal);
    const sizeBytes = files.info(file)?.sizeBytes ?? 0;
    if (sizeBytes >= MIN_BYTES) {
      add("voice", sizeBytes);
      trimCache();
      return file;
    }
  } catch {
    // No network, or the server refused: the caller has another voice.
  } finally {
    clearTimeout(timer);
  }
  dropClip(file);
  return null;
}

/** Later than this a clip comes too late for most sentences. */
const SLOW_MS = 4000;
/** A server that refuses at once costs nobody time. */
const SLOW_REFUSAL_MS = 1000;
let isSlow = false;
/** When the last clip came: downloads from before that, which still hang, say nothing of the server. */
let answeredMs = 0;
/** The last download took long, whether it brought a clip or not. */
export const isServerSlow = (): boolean => isSlow;

async function timedDownload(url: string): Promise<string | null> {
  const beganMs = Date.now();
  const judge = (slow: boolean) => {
    if (beganMs >= answeredMs) isSlow = slow;
  };
  const timer = setTimeout(() => judge(true), SLOW_MS);
  const file = await download(url);
  clearTimeout(timer);
  judge(Date.now() - beganMs > (file ? SLOW_MS : SLOW_REFUSAL_MS));
  if (file) answeredMs = Date.now();
  coming.delete(url);
  return file;
}

/** Downloads under way, so that nothing is fetched twice at the same time. */
const coming = new Map<string, Promise<string | null>>();

/** The file of a clip, from the phone or else from the server; null when it cannot be had. */
export async function fetchClip(url: string): Promise<string | null> {
  const known = keptClip(url);
  if (known) return known;
  const clip = coming.get(url) ?? timedDownload(url);
  coming.set(url, clip);
  return clip;
}
