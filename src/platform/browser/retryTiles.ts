// Asks again for the parts of the browser's map that could not be loaded: after a while, and at once when the
// network is back. By itself the map tries again only once it is moved.
import type { Map as GlMap } from "maplibre-gl";
import { network } from "../network";

const FIRST_MS = 4000;
const LONGEST_MS = 60_000;

/** Gives the function that ends it. */
export function retryTiles(map: GlMap): () => void {
  const failed = new Set<string>();
  let waitMs = FIRST_MS;
  let timer: ReturnType<typeof setTimeout> | undefined;

  function retry(): void {
    clearTimeout(timer);
    timer = undefined;
    const sources = [...failed].filter((id) => map.getSource(id));
    failed.clear();
    for (const id of sources) map.refreshTiles(id);
  }

  map.on("error", (event) => {
    const { sourceId } = event as { sourceId?: string };
    if (!sourceId) return;
    failed.add(sourceId);
    if (timer) return;
    timer = setTimeout(retry, waitMs);
    waitMs = Math.min(2 * waitMs, LONGEST_MS);
  });
  const end = network.onChange(({ isConnected }) => {
    if (!isConnected) return;
    waitMs = FIRST_MS;
    retry();
  });
  return () => {
    end();
    clearTimeout(timer);
  };
}
