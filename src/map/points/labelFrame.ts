// Keeps the names that the map draws itself, and tells the style whether it may leave out its own.
import { createPatience } from "../../core/asking/patience";
import { createState, type Source } from "../../core/state/state";
import { appState } from "../../platform/appState";
import type { Bounds } from "../../platform/MapView.types";
import type { GeoLabel } from "../api";
import { setGeoCover } from "../style/mapStyles";
import { fetchGeoLabels, roundBox } from "./geoLabels";
import { type Box, boxCovers } from "./mapBox";
import { wanted } from "./wanted";

const labels = createState<readonly GeoLabel[]>([]);
export const frameLabels: Source<readonly GeoLabel[]> = labels;

let loaded: { box: Box; zoom: number; lang: string } | null = null;
let isAsking = false;
/** Where the map went on to meanwhile. */
let missed: { bounds: Bounds; zoom: number; byItself: boolean } | null = null;

function show(features: readonly GeoLabel[]): void {
  if (features.length || labels.read().length) labels.set(features);
  setGeoCover(features.length > 0);
}

const patience = createPatience(10_000);

/** `byItself`: the map only follows the car. */
export async function loadGeoLabels(bounds: Bounds, zoom: number, byItself = false): Promise<void> {
  if (appState.current() !== "active" || (byItself && patience.isResting())) return;
  if (isAsking) {
    missed = { bounds, zoom, byItself };
    return;
  }
  const { lang } = wanted.read();
  const isCovered = loaded?.lang === lang && boxCovers(loaded.box, bounds);
  if (isCovered && loaded?.zoom === Math.round(zoom)) return;
  isAsking = true;
  const box = roundBox(bounds);
  const found = await fetchGeoLabels(box, lang, zoom);
  isAsking = false;
  patience.note(!found.failed);
  const next = missed;
  missed = null;
  if (lang !== wanted.read().lang) return loadGeoLabels(next?.bounds ?? bounds, next?.zoom ?? zoom);
  if (!found.failed) {
    loaded = { box, zoom: Math.round(zoom), lang };
    show(found.features);
  } else if (!isCovered) {
    // The style's own names are better than none.
    loaded = null;
    show([]);
  }
  if (next) await loadGeoLabels(next.bounds, next.zoom, next.byItself);
}

export function emptyLabels(): void {
  loaded = missed = null;
  show([]);
}
