// Packs of the browser's map: each has a cache of its own, in which the map looks, too. As on a phone, one that
// is not complete ends with the program and waits to be resumed.
import type { StyleSpecification } from "maplibre-gl";
import * as v from "valibot";
import { type Part, partsOf } from "./browser/packContent";
import { browserFetch, controls } from "./browser/phone";
import { setSeenMax } from "./browser/seenTiles";
import { type WebCache, webCaches } from "./browser/webCaches";
import { storedUnder, webStorage } from "./browser/webStorage";
import { fileControls } from "./files.web";
import type { MapStore, PackListener, PackRequest, PackStatus } from "./mapStore.types";
import { network } from "./network";

const PREFIX = "mapPack:";
const AT_ONCE = 4;
const ANSWER_MS = 20_000;
const RETRY_MS = 5000;

/**
 * `had` also counts parts that the server answered with 404, so it can exceed the number of
 * entries in the cache.
 */
const Kept = v.object({
  request: v.custom<PackRequest>((value) => typeof value === "object" && value !== null),
  /** How many parts there are; 0 while nobody knows. */
  parts: v.number(),
  had: v.number(),
  tileBytes: v.number(),
});
type Kept = v.InferOutput<typeof Kept>;

const cacheOf = (id: string): string => `${PREFIX}${id}`;

function read(id: string): Kept {
  const text = webStorage().getItem(PREFIX + id);
  if (text === null) throw new Error(`No such pack: ${id}`);
  return v.parse(Kept, JSON.parse(text));
}
const write = (id: string, pack: Kept): void => webStorage().setItem(PREFIX + id, JSON.stringify(pack));

let created = 0;
/** The oldest first. */
const ids = (): string[] => storedUnder(PREFIX).sort();

/** Packs that download now, each with what ends that. */
const active = new Map<string, AbortController>();

/**
 * A new pack has 0 of 0 parts, which must not pass for complete. With 30 of 120 parts it is at 25
 * percent.
 */
function statusOf(id: string): PackStatus {
  const { parts, had, tileBytes } = read(id);
  const isComplete = parts > 0 && had >= parts;
  return {
    state: isComplete ? "complete" : active.has(id) ? "active" : "inactive",
    percent: parts ? (100 * had) / parts : 0,
    tileBytes,
  };
}

/** Null where the server has nothing. A drive that is played faster does not wait for it. */
async function fetched(url: string, ended: AbortSignal): Promise<Blob | null> {
  // Content that a cache already has is used even without a network.
  const known = await webCaches.find(url);
  if (known) return known;
  if ((await network.fetch()).isConnected === false) throw new TypeError("Network request failed");
  // Ends the request when the pack is stopped, or when no answer has come in 20 seconds.
  const signal = AbortSignal.any([ended, AbortSignal.timeout(ANSWER_MS)]);
  const reply = await browserFetch(url, { signal });
  if (reply.ok) return reply.blob();
  if (reply.status === 404) return null;
  throw new Error(`${reply.status} for ${url}`);
}

async function keep(cache: WebCache, url: string, content: Blob): Promise<void> {
  if (fileControls.full) throw new Error(`No space for ${url}`);
  await cache.put(url, content);
}

async function styleOf(url: string, cache: WebCache, ended: AbortSignal): Promise<StyleSpecification> {
  const content = await fetched(url, ended);
  if (!content) throw new Error(`No style at ${url}`);
  await keep(cache, url, content);
  return JSON.parse(await content.text());
}

/** Gives whether nothing is missing any more. */
async function fill(id: string, ended: AbortSignal, listener: PackListener): Promise<boolean> {
  const cache = await webCaches.open(cacheOf(id));
  const { request, tileBytes } = read(id);
  const parts = partsOf(await styleOf(request.styleUrl, cache, ended), request);
  const kept = new Set(await cache.urls());
  // What is missing is judged by the cache, not by the stored count. A part that got a 404 is
  // never cached, so a later run asks for it again.
  const missing = parts.filter(({ url }) => !kept.has(url));
  const pack: Kept = { request, parts: parts.length, had: parts.length - missing.length, tileBytes };
  // The last part may have been kept while the pack was being stopped.
  ended.throwIfAborted();
  write(id, pack);

  async function take({ url, isTile }: Part): Promise<void> {
    const content = await fetched(url, ended);
    if (content) await keep(cache, url, content);
    if (content && isTile) pack.tileBytes += content.size;
    // Nothing is awaited between this check and the write. Without it, a part that arrives after
    // `remove` would write the pack's entry back into the store.
    ended.throwIfAborted();
    pack.had++;
    write(id, pack);
    listener.onProgress(id, statusOf(id));
  }
  // The takers share one iterator, so each part is taken once. A taker that fails ends, but leaves
  // the iterator open for the others; its part waits for the next round.
  const waiting = missing.values();
  const takers = Array.from({ length: AT_ONCE }, async () => {
    for (const part of waiting) await take(part);
  });
  // Errors are told as they happen, not after the slowest taker, and not at all once the pack is
  // stopped.
  for (const taker of takers)
    taker.catch((error: Error) => !ended.aborted && listener.onError(id, error.message));
  // Waits for the takers that still work, so that the next round does not overlap with this one.
  await Promise.allSettled(takers);
  return pack.had === pack.parts;
}

/**
 * Runs without a pause up to the first request, so the pack counts as active as soon as this is
 * called. Each round fills what is missing; if one of 120 parts failed, `fill` gives false and a
 * new round starts after 5 seconds.
 */
async function download(id: string, listener: PackListener): Promise<void> {
  stop(id);
  const ending = new AbortController();
  active.set(id, ending);
  const { signal } = ending;
  while (!signal.aborted) {
    const isWhole = await fill(id, signal, listener).catch((error: Error) => {
      if (!signal.aborted) listener.onError(id, error.message);
      return false;
    });
    if (isWhole) break;
    await new Promise((resolve) => setTimeout(resolve, RETRY_MS));
  }
  // After a stop and a resume, the map holds the newer download's controller, which this older one
  // must leave alone.
  if (active.get(id) === ending) active.delete(id);
}

/**
 * Takes the pack off the map at once, so its status is "inactive" even while the aborted work is
 * still winding up. Does nothing for a pack that is not downloading.
 */
function stop(id: string): void {
  active.get(id)?.abort();
  active.delete(id);
}

export const mapStore: MapStore = {
  async create(request, listener) {
    if (fileControls.full) throw new Error("No space for another pack");
    const id = `${Date.now()}-${created++}`;
    // Must come before `download`, which reads this entry.
    write(id, { request, parts: 0, had: 0, tileBytes: 0 });
    void download(id, listener);
    return id;
  },
  list: async () => ids().map((id) => ({ id, metadata: read(id).request.metadata })),
  status: async (id) => statusOf(id),
  async resume(id, listener) {
    // An unknown id makes `statusOf` throw, so the promise rejects. A pack that is already
    // downloading starts over with the new listener, keeping the parts it has.
    if (statusOf(id).state !== "complete") void download(id, listener);
  },
  pause: async (id) => stop(id),
  async remove(id) {
    // Stopped first, so that no part still on its way is counted in an entry that is gone.
    stop(id);
    webStorage().removeItem(PREFIX + id);
    await webCaches.delete(cacheOf(id));
  },
  setSeenMax: async (bytes) => setSeenMax(bytes),
};

controls("mapStore", { packs: () => ids().map((id) => ({ id, ...statusOf(id) })) });
