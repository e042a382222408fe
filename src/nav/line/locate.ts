// Finds the car on the line that it follows. Lines come back on themselves, at a stop in a side road or
// where one has to turn round farther on, so the nearest place on the whole line may lie kilometres ahead:
// the car is looked for where it can have come to since, and going the way it goes.
import { bearingTo, relAngle } from "../../core/here/geo";
import type { LatLon } from "../../core/here/position";
import type { LinePoint } from "../api";
import {
  type LinePos,
  lonScaleAt,
  type MeasuredLine,
  metresAt,
  placeAt,
  segmentAt,
  segProj,
} from "./routeGeometry";

/** A place on the line, in metres from its start too, and how far beside it the car is. */
export interface Place extends LinePos {
  readonly atM: number;
  readonly offM: number;
}

export interface Sighting extends LatLon {
  /** The direction of travel; null when it says nothing. */
  heading: number | null;
  accM: number | null;
  /** How far the car came since it was last seen: probably, and at most. */
  drivenM: number;
  reachM: number;
}

/** A car this near to where it is expected is there, whatever else the line passes. */
const NEAR_M = 60;
/** Elsewhere on the line it must be this near, and go along with it. */
const ON_LINE_M = 30;
const ALONG_DEG = 45;
const AGAINST_DEG = 100;
/** What a wrong direction weighs against metres beside the line. */
const ACROSS_COSTS_M = 5;
const AGAINST_COSTS_M = 50;
/** Of two equally near places the car is at the one where it should be by now. */
const UNEXPECTED_COSTS = 0.05;
const UNEXPECTED_COSTS_MAX_M = 20;

/** Up to this accuracy the position alone counts. */
const EXACT_M = 15;
/** What a way reckoned from the speed may be wrong by. */
const SPEED_ERROR = 0.2;

const START: Place = { idx: 0, t: 0, atM: 0, offM: 0 };

/** The angle between the direction of travel and that of a segment; 0 when either is unknown. */
export function angleTo(line: MeasuredLine, idx: number, heading: number | null): number {
  const [a, b] = [line.points[idx], line.points[idx + 1]];
  if (heading === null || !a || !b) return 0;
  return Math.abs(relAngle(bearingTo(a[0], a[1], b[0], b[1]), heading));
}

function best(line: MeasuredLine, first: number, last: number, sighting: Sighting, expectedM: number): Place {
  const lonScale = lonScaleAt(sighting.lat);
  let found = { ...START, idx: first, offM: Number.POSITIVE_INFINITY };
  let leastCost = Number.POSITIVE_INFINITY;
  for (let idx = first; idx <= last; idx++) {
    const [a, b] = [line.points[idx], line.points[idx + 1]] as [LinePoint, LinePoint];
    const { d, t } = segProj(sighting.lat, sighting.lon, a, b, lonScale);
    if (d >= leastCost) continue;
    const atM = metresAt(line, { idx, t });
    const angle = angleTo(line, idx, sighting.heading);
    const wrongWay = angle > AGAINST_DEG ? AGAINST_COSTS_M : angle > ALONG_DEG ? ACROSS_COSTS_M : 0;
    const unexpected = Math.min(UNEXPECTED_COSTS_MAX_M, UNEXPECTED_COSTS * Math.abs(atM - expectedM));
    const cost = d + wrongWay + unexpected;
    if (cost >= leastCost) continue;
    leastCost = cost;
    found = { idx, t, atM, offM: d };
  }
  return found;
}

/** A badly located car is rather where its speed has brought it: otherwise it would jump to and fro. */
function steadied(line: MeasuredLine, here: Place, expectedM: number, { accM, drivenM }: Sighting): Place {
  const trust = (EXACT_M + drivenM * SPEED_ERROR) / (accM ?? 0);
  if (trust >= 1) return here;
  const atM = Math.min(line.lengthM, Math.max(0, expectedM + (here.atM - expectedM) * trust));
  return { ...placeAt(line, atM), atM, offM: here.offM };
}

/** Where the car is now that was at `before`. The line has two points at least. */
export function locate(line: MeasuredLine, before: Place, sighting: Sighting): Place {
  const { drivenM, reachM, accM } = sighting;
  const expectedM = before.atM + drivenM;
  const from = segmentAt(line, before.atM - reachM);
  const to = segmentAt(line, before.atM + reachM);
  const here = best(line, from, to, sighting, expectedM);
  if (here.offM <= Math.max(NEAR_M, 2 * (accM ?? 0))) return steadied(line, here, expectedM, sighting);
  const elsewhere = best(line, 0, line.points.length - 2, sighting, expectedM);
  const isThere = elsewhere.offM <= ON_LINE_M && angleTo(line, elsewhere.idx, sighting.heading) <= ALONG_DEG;
  return isThere ? elsewhere : here;
}
