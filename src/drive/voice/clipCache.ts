// Speech clips that the server rendered, kept on the phone under their address: what was said once
// is said again without a network.
import { caught } from "../../core/navlog/record";
import { add } from "../../core/netusage";
import { files } from "../../platform/files";

const DIRECTORY = `${files.cacheDir}trovik-tts/`;
/** Anything shorter is no speech. */
const MIN_BYTES = 200;
const FILES_MAX = 250;
/** A driver who must turn soon cannot wait longer: the phone's own voice speaks instead. */
const WAIT_MS = 4000;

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

function stored(url: string): string | null {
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

async function download(url: string): Promise<string | null> {
  const file = fileOf(url);
  try {
    files.ensureDir(DIRECTORY);
  } catch (error) {
    caught("voice.cacheDir")(error);
  }
  try {
    await files.download(url, file);
    const sizeBytes = files.info(file)?.sizeBytes ?? 0;
    if (sizeBytes >= MIN_BYTES) {
      add("voice", sizeBytes);
      trimCache();
      return file;
    }
  } catch {
    // No network, or the server refused: the caller has another voice.
  }
  dropClip(file);
  return null;
}

/** Downloads under way, so that nothing is fetched twice at the same time. */
const coming = new Map<string, Promise<string | null>>();
/** The last clip did not come in time: until one does, no sentence waits for its own. */
let isSlow = false;

function fetchAnew(url: string): Promise<string | null> {
  const known = coming.get(url);
  if (known) return known;
  const askedAt = Date.now();
  const clip = download(url).then((file) => {
    coming.delete(url);
    if (file) isSlow = Date.now() - askedAt > WAIT_MS;
    return file;
  });
  coming.set(url, clip);
  return clip;
}

/**
 * The file of a clip, from the phone or else from the server; null when it cannot be had soon. A
 * late clip still arrives in the cache.
 */
export async function fetchClip(url: string): Promise<string | null> {
  const known = stored(url);
  if (known) return known;
  const clip = fetchAnew(url);
  if (isSlow) return null;
  return new Promise((resolve) => {
    const timer = setTimeout(() => {
      isSlow = true;
      resolve(null);
    }, WAIT_MS);
    void clip.then((file) => {
      clearTimeout(timer);
      resolve(file);
    });
  });
}
