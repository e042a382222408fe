// What the map has loaded, kept for when there is no network; the oldest of it gives way to new things.
import { webCaches } from "./webCaches";

const SEEN = "map";
/** On the average, of the stand-in server's. */
const TILE_BYTES = 17_000;

let keptMax = 3000;
let sinceTrim = 0;

export function setSeenMax(bytes: number): void {
  keptMax = Math.ceil(bytes / TILE_BYTES);
}

async function trim(): Promise<void> {
  sinceTrim = 0;
  const seen = await webCaches.open(SEEN);
  const urls = await seen.urls();
  await Promise.all(urls.slice(0, Math.max(0, urls.length - keptMax)).map(seen.delete));
}

export async function keepSeen(url: string, content: Blob): Promise<void> {
  const seen = await webCaches.open(SEEN);
  await seen.put(url, content);
  if (++sinceTrim > keptMax / 10) await trim();
}
