// Everything that the browser's map loads goes through the page, as on a phone: without the simulated
// network nothing new comes, and what was seen once, or belongs to a pack, is there.
import { addProtocol, type RequestParameters } from "maplibre-gl";
import { keepSeen } from "./seenTiles";
import { webCaches } from "./webCaches";

const SCHEME = "kept";

async function load(url: string, signal: AbortSignal): Promise<Blob> {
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

let isKnown = false;

/** To be given to the map as its way to change requests. */
export function throughThePage(url: string): RequestParameters {
  if (!isKnown) {
    isKnown = true;
    addProtocol(SCHEME, async ({ url: address, type }, { signal }) => {
      const content = await load(address.slice(SCHEME.length + 3), signal);
      return { data: type === "json" ? JSON.parse(await content.text()) : await content.arrayBuffer() };
    });
  }
  return { url: url.startsWith("http") ? `${SCHEME}://${url}` : url };
}
