// The map along the current route, kept by itself while there is Wi-Fi. The last whole one stays until another is.
import { isWithin } from "../../core/elapsed";
import type { LatLon } from "../../core/here/position";
import { caught } from "../../core/navlog/record";
import type { Bounds } from "../../platform/MapView.types";
import { mercY } from "../camera/cameraMath";
import {
  downloadRoute,
  followNetwork,
  holds,
  isComplete,
  mayStartSilently,
  packs,
  remove,
} from "./offlinePacks";

const MARGIN_KM = 5;
/** With so much around it a new way lies well within a map that was made for another one. */
const LEAST_MARGIN_KM = 2;
const KM_PER_DEGREE = 111;
const AT_MOST_EVERY_MS = 60_000;
const NAME = "Коридор маршрута";
const FARTHEST_ZOOM = 4;
const CLOSEST_ZOOM = 14;
/** About 50 MB: nobody is asked whether that much may be loaded. */
const MOST_TILES = 2500;

/** The box around all points with a margin; null without points. */
export function routeBox(points: readonly LatLon[], marginKm = MARGIN_KM): Bounds | null {
  if (points.length === 0) return null;
  let [west, south, east, north] = [Infinity, Infinity, -Infinity, -Infinity];
  for (const { lat, lon } of points) {
    west = Math.min(west, lon);
    east = Math.max(east, lon);
    south = Math.min(south, lat);
    north = Math.max(north, lat);
  }
  const margin = marginKm / KM_PER_DEGREE;
  const middle = (((north + south) / 2) * Math.PI) / 180;
  const lonMargin = margin / Math.max(0.2, Math.cos(middle));
  return [west - lonMargin, south - margin, east + lonMargin, north + margin];
}

/** The way across a whole country would fill the phone with its villages: it is kept as seen from farther away. */
export function closestZoom([west, south, east, north]: Bounds): number {
  const tilesAt = (zoom: number): number => {
    const across = ((east - west) / 360) * 2 ** zoom + 1;
    const down = (mercY(south) - mercY(north)) * 2 ** zoom + 1;
    return across * down;
  };
  let zoom = CLOSEST_ZOOM;
  while (zoom > FARTHEST_ZOOM && tilesAt(zoom) > MOST_TILES) zoom--;
  return zoom;
}

type Line = readonly (readonly [lat: number, lon: number])[];

let begunMs = Number.NEGATIVE_INFINITY;
let last: Line = [];
let waiting: ReturnType<typeof setTimeout> | undefined;

export async function cacheCorridor(line: Line): Promise<void> {
  clearTimeout(waiting);
  if (isWithin(AT_MOST_EVERY_MS, begunMs)) {
    // Who looks at several ways one after another drives the last.
    if (line !== last) waiting = setTimeout(() => void cacheCorridor(line), AT_MOST_EVERY_MS);
    return;
  }
  const points = line.map(([lat, lon]) => ({ lat, lon }));
  const [box, way] = [routeBox(points), routeBox(points, LEAST_MARGIN_KM)];
  if (!box || !way || !mayStartSilently(0)) return;
  begunMs = Date.now();
  last = line;
  try {
    const zoom = closestZoom(box);
    const all = (await packs()).filter(({ kind }) => kind === "route");
    const whole = all.filter(isComplete);
    const fitting = [...whole, ...all].find(
      (pack) => pack.region && pack.region.maxZoom >= zoom && holds(pack, way),
    );
    const before = fitting && isComplete(fitting) ? undefined : whole[0];
    for (const pack of all) if (pack !== fitting && pack !== before) await remove(pack.id);
    if (!fitting) await downloadRoute(box, NAME, FARTHEST_ZOOM, zoom, 0);
    // The Wi-Fi may have gone meanwhile.
    await followNetwork();
  } catch (error) {
    caught("route.cacheCorridor")(error);
  }
}
