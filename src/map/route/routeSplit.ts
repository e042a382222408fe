// Where the route's line turns from driven to still ahead.
import { isWithin } from "../../core/elapsed";
import { haversine } from "../../core/here/geo";
import type { LinePoint } from "../../nav/api";
import type { RouteState } from "../../nav/routeState";

export interface RouteSplit {
  at: number;
  lat: number;
  lon: number;
  /** The line that was split: another list is another line. */
  pts: readonly LinePoint[];
  driven: readonly LinePoint[];
  remain: readonly LinePoint[];
}

const REUSE_MS = 1000;
const REUSE_M = 10;

function placeOf(points: readonly LinePoint[], prog: RouteState["prog"]): LinePoint | null {
  const [from, to] = prog ? [points[prog.idx], points[prog.idx + 1]] : [];
  if (!prog || !from || !to) return null;
  const t = Number.isFinite(prog.t) ? prog.t : 0;
  const place: LinePoint = [from[0] + (to[0] - from[0]) * t, from[1] + (to[1] - from[1]) * t];
  return place.every(Number.isFinite) ? place : null;
}

/** Gives the split before as long as it still looks right, so that the line is not drawn at every position. */
export function splitRoute(
  last: RouteSplit | null,
  line: RouteState["line"],
  prog: RouteState["prog"],
  nowMs: number,
): RouteSplit | null {
  const pts = line?.points;
  const first = pts?.[0];
  if (!pts || !first || pts.length < 2) return null;
  const known = last?.pts === pts ? last : null;
  const place = placeOf(pts, prog);
  if (!place || !prog) {
    if (known?.driven.length === 0) return known;
    return { at: nowMs, lat: first[0], lon: first[1], pts, driven: [], remain: pts };
  }
  const [lat, lon] = place;
  if (known && isWithin(REUSE_MS, known.at, nowMs) && haversine(known.lat, known.lon, lat, lon) <= REUSE_M)
    return known;
  return {
    at: nowMs,
    lat,
    lon,
    pts,
    driven: [...pts.slice(0, prog.idx + 1), place],
    remain: [place, ...pts.slice(prog.idx + 1)],
  };
}
