// Everything that the browser's map loads goes through the page, as on a phone: without the simulated
// network nothing new comes, and what was seen once, or belongs to a pack, is there.
import { addProtocol, type RequestParameters } from "maplibre-gl";
import { keepSeen } from "./seenTiles";
import { webCaches } from "./webCaches";

const SCHEME = "kept";

async function load(url: string, signal: AbortSignal | null = null): Promise<Blob> {
  const known = await webCaches.find(url);
  if (known) return known;
  const reply = await fetch(url, { signal });
  // A tile without content is an answer, too.
  if (!reply.ok) throw new Error(`${reply.status} for ${url}`);
  const content = await reply.blob();
  // What there is no room for is loaded again.
  void keepSeen(url, content).catch(() => {});
  return content;
}

/** The first map's tiles: its worker, which is still starting, asks for them only later. Null from then on. */
let atStart: Map<string, Promise<Blob>> | null = new Map();

/** From now on tiles are loaded when the worker asks, which ends requests that the map needs no more. */
export function endStart(): void {
  atStart = null;
}

function startEarly(url: string): void {
  if (!atStart || atStart.has(url)) return;
  const content = load(url);
  content.catch(() => {});
  atStart.set(url, content);
}

/** What was loaded early is given once: a failed one is asked for again. */
function take(url: string): Promise<Blob> | undefined {
  const content = atStart?.get(url);
  atStart?.delete(url);
  return content;
}

let isKnown = false;

/** To be given to the map as its way to change requests. */
export function throughThePage(url: string, type?: string): RequestParameters {
  if (!isKnown) {
    isKnown = true;
    addProtocol(SCHEME, async (request, { signal }) => {
      const address = request.url.slice(SCHEME.length + 3);
      const content = await (take(address) ?? load(address, signal));
      return {
        data: request.type === "json" ? JSON.parse(await content.text()) : await content.arrayBuffer(),
      };
    });
  }
  if (!url.startsWith("http")) return { url };
  if (type === "Tile") startEarly(url);
  return { url: `${SCHEME}://${url}` };
}
