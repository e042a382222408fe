// Speech clips that the server rendered, kept on the phone under their address: what was said once
// is said again without a network.

import { add } from "../../core/asking/netusage";
import { createFileCache } from "../../core/kept/fileCache";

const cache = createFileCache({
  folder: "trovik-tts",
  most: 250,
  // Anything shorter is no speech.
  minBytes: 200,
  limitMs: 30_000,
  tag: "voice.clips",
});

/** A short name for an address, the same on every phone. */
export function keyOf(url: string): string {
  let hash = 5381;
  for (let i = 0; i < url.length; i++) hash = (Math.imul(hash, 33) + url.charCodeAt(i)) | 0;
  return (hash >>> 0).toString(36);
}

const nameOf = (url: string): string => `${keyOf(url)}.mp3`;

/** Deletes a clip that is no good, so that the next request brings it anew. */
export const dropClip = cache.drop;

/** The clip when the phone has it already. */
export const keptClip = (url: string): string | null => cache.kept(nameOf(url));

async function download(url: string): Promise<string | null> {
  const clip = await cache.fetch(url, nameOf(url));
  if (!clip) return null;
  add("voice", clip.sizeBytes);
  cache.trim();
  return clip.path;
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
