// Finds places to stop at along the next stretch of the route that cost no more than a short detour.
import type { LatLon } from "../../core/here/position";
import type { LinePoint } from "../../nav/api";
import type { Bounds } from "../../platform/MapView.types";
import { fetchPois, type PoisWanted, roundBox } from "../points/mapPois";
import { alongTable, eastScale, METRES_PER_DEGREE, nearestOnLine } from "../route/lineGeometry";

export interface StopCandidate extends LatLon {
  id: string;
  cat: string;
  name: string;
  /** Minutes to the place and back. */
  addMin: number;
  /** From the start of the route. */
  alongKm: number;
}

const AHEAD_KM = 40;
/** Less than this ahead is the end of the way. */
const LEAST_KM = 0.2;
/** So much of the route each request covers. */
const WINDOW_KM = 10;
const WINDOW_MOST = 60;
const CORRIDOR_M = 1500;
const DETOUR_KMH = 30;
const MOST = 20;

/** The box around a stretch of the route, with what is near enough on both sides. */
function corridor(points: readonly LinePoint[], km: readonly number[], fromKm: number, toKm: number): Bounds {
  const first = Math.max(0, km.findIndex((at) => at >= fromKm) - 1);
  const past = km.findIndex((at) => at > toKm);
  const stretch = points.slice(first, past < 0 ? undefined : past + 1);
  let [west, south, east, north] = [180, 90, -180, -90];
  for (const [lat, lon] of stretch) {
    [west, east] = [Math.min(west, lon), Math.max(east, lon)];
    [south, north] = [Math.min(south, lat), Math.max(north, lat)];
  }
  const up = CORRIDOR_M / METRES_PER_DEGREE;
  const aside = CORRIDOR_M / eastScale(south);
  return [west - aside, south - up, east + aside, north + up];
}

/**
 * The nearest along the route first. Null when nobody knows whether there are any, and when `isWanted` says that
 * nobody waits for them any more.
 */
export async function findStops(
  points: readonly LinePoint[],
  from: LatLon,
  wanted: PoisWanted,
  isWanted: () => boolean,
): Promise<readonly StopCandidate[] | null> {
  const { km, total } = alongTable(points);
  const hereKm = nearestOnLine(points, from.lat, from.lon)?.alongKm ?? 0;
  const endKm = Math.min(hereKm + AHEAD_KM, total);
  if (endKm <= hereKm + LEAST_KM) return [];
  const found = new Map<string, StopCandidate>();
  let isWhole = true;
  for (let startKm = hereKm; startKm < endKm; startKm += WINDOW_KM) {
    const box = roundBox(corridor(points, km, startKm, Math.min(endKm, startKm + WINDOW_KM)));
    const { items, failed = false } = await fetchPois(box, { ...wanted, limit: WINDOW_MOST });
    if (!isWanted()) return null;
    isWhole &&= !failed;
    for (const { id, cat, name, lat, lon } of items) {
      const place = found.has(id) ? null : nearestOnLine(points, lat, lon);
      if (!place || place.crossM > CORRIDOR_M || place.alongKm < hereKm || place.alongKm > endKm) continue;
      const addMin = Math.max(1, Math.round(((2 * place.crossM) / 1000 / DETOUR_KMH) * 60));
      found.set(id, { id, cat, name, lat, lon, addMin, alongKm: place.alongKm });
    }
  }
  if (!isWhole && found.size === 0) return null;
  return [...found.values()].sort((a, b) => a.alongKm - b.alongKm).slice(0, MOST);
}
