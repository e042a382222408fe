// Everything that the browser's map loads goes through the page, as on a phone: without the simulated
// network nothing new comes, and what was seen once is kept.
import { addProtocol, type RequestParameters } from "maplibre-gl";

const SCHEME = "kept";
const STORE = "map";
/** Some 50 MB of the stand-in server's tiles. */
const KEPT_MAX = 3000;

const store: Promise<Cache | null> =
  typeof caches === "undefined" ? Promise.resolve(null) : caches.open(STORE).catch(() => null);

let sinceTrim = 0;

async function trim(kept: Cache): Promise<void> {
  sinceTrim = 0;
  const keys = await kept.keys();
  await Promise.all(keys.slice(0, Math.max(0, keys.length - KEPT_MAX)).map((key) => kept.delete(key)));
}

async function load(url: string, signal: AbortSignal): Promise<Response> {
  const kept = await store;
  const known = await kept?.match(url);
  if (known) return known;
  const reply = await fetch(url, { signal });
  // A tile without content is an answer, too.
  if (!reply.ok) throw new Error(`${reply.status} for ${url}`);
  if (kept) {
    void kept.put(url, reply.clone()).catch(() => {});
    if (++sinceTrim > KEPT_MAX / 10) void trim(kept);
  }
  return reply;
}

let isKnown = false;

/** To be given to the map as its way to change requests. */
export function throughThePage(url: string): RequestParameters {
  if (!isKnown) {
    isKnown = true;
    addProtocol(SCHEME, async ({ url: address, type }, { signal }) => {
      const reply = await load(address.slice(SCHEME.length + 3), signal);
      return { data: type === "json" ? await reply.json() : await reply.arrayBuffer() };
    });
  }
  return { url: url.startsWith("http") ? `${SCHEME}://${url}` : url };
}
