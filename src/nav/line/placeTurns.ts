// Finds the maneuvers on their line, in their order. A line that comes back on itself passes a junction twice,
// and the driver turns there the first time, the second or both: the way the line bends tells which.
import { bearingTo, relAngle } from "../../core/here/geo";
import type { LinePoint, Maneuver } from "../api";
import { isRoundabout } from "../guidance/maneuverPhrases";
import {
  lonScaleAt,
  type MeasuredLine,
  metresAt,
  placeAt,
  pointAt,
  segmentAt,
  segProj,
} from "./routeGeometry";

/** The line passes a maneuver while it is this near. */
const PASSES_M = 12;
/** Here the line surely leads through it. */
const THROUGH_M = 5;
/** Nearer together than this on the line two maneuvers are one place, or one roundabout. */
const APART_M = 3;
const ROUNDABOUT_M = 120;
/** The bend is taken over so much of the line before and after. */
const BEND_M = 20;
const BEND_DEG = 60;
/** As much as the line must have gone away before it can come back. */
const MISFIT_COSTS_M = PASSES_M;

/** How far one turns, to the right when positive; nothing for what is no turn. */
const BENDS: readonly (readonly [word: string, degrees: number])[] = [
  ["uturn", 180],
  ["sharp left", -135],
  ["sharp right", 135],
  ["slight left", -30],
  ["slight right", 30],
  ["left", -90],
  ["right", 90],
  ["straight", 0],
];
const TURNS = ["turn", "continue", "end of road"];

const bearingOf = (a: LinePoint, b: LinePoint): number => bearingTo(a[0], a[1], b[0], b[1]);

/** How far the line turns around a place. */
function bendAt(line: MeasuredLine, atM: number): number {
  const point = (metres: number): LinePoint => pointAt(line, placeAt(line, metres));
  const [before, here, after] = [point(atM - BEND_M), point(atM), point(atM + BEND_M)];
  return relAngle(bearingOf(here, after), bearingOf(before, here));
}

function bendsAsSaid(line: MeasuredLine, atM: number, { type, mod = "" }: Maneuver): boolean {
  const said = BENDS.find(([word]) => mod.includes(word))?.[1];
  if (said === undefined || !TURNS.includes(type)) return true;
  return Math.abs(relAngle(bendAt(line, atM), said)) <= BEND_DEG;
}

interface Before {
  atM: number;
  maneuver: Maneuver | undefined;
}

/** From where on the line the next maneuver can lie. */
function nextFromM({ atM, maneuver }: Before, next: Maneuver): number {
  if (!maneuver) return 0;
  return atM + (isRoundabout(maneuver) && isRoundabout(next) ? ROUNDABOUT_M : APART_M);
}

function placeOf(line: MeasuredLine, maneuver: Maneuver, before: Before): number {
  const { lat, lon } = maneuver;
  const lonScale = lonScaleAt(lat);
  const fromM = nextFromM(before, maneuver);
  const fits = (atM: number): boolean => atM >= fromM && bendsAsSaid(line, atM, maneuver);
  const passes: { atM: number; offM: number }[] = [];
  /** A pass farther off than this loses, whichever way the line bends there. */
  let worthM = Number.POSITIVE_INFINITY;
  let offM = Number.POSITIVE_INFINITY;
  let passAtM = 0;
  for (let idx = segmentAt(line, before.atM); idx + 1 < line.points.length; idx++) {
    const [a, b] = [line.points[idx], line.points[idx + 1]] as [LinePoint, LinePoint];
    const { d, t } = segProj(lat, lon, a, b, lonScale);
    if (d < offM) {
      offM = d;
      passAtM = Math.max(before.atM, metresAt(line, { idx, t }));
    }
    const isLast = idx + 2 === line.points.length;
    const awayM = segProj(lat, lon, b, b, lonScale).d;
    if (awayM <= PASSES_M && !isLast) continue;
    if (offM <= THROUGH_M && fits(passAtM)) return passAtM;
    if (offM <= worthM) passes.push({ atM: passAtM, offM });
    worthM = Math.min(worthM, offM + MISFIT_COSTS_M);
    offM = Number.POSITIVE_INFINITY;
    // The line is not back sooner than it is away; half of that allows for what plane geometry gets wrong.
    const backAtM = (line.atM[idx + 1] ?? 0) + (awayM - worthM) / 2;
    if (awayM > worthM) idx = Math.max(idx, segmentAt(line, backAtM) - 1);
  }
  let found = before.atM;
  let leastCost = Number.POSITIVE_INFINITY;
  for (const pass of passes) {
    if (pass.offM > worthM) continue;
    const cost = pass.offM + (fits(pass.atM) ? 0 : MISFIT_COSTS_M);
    if (cost >= leastCost) continue;
    leastCost = cost;
    found = pass.atM;
  }
  return found;
}

/** Metres from the start of the line to each maneuver. */
export function placeTurns(line: MeasuredLine, maneuvers: readonly Maneuver[]): number[] {
  let before: Before = { atM: 0, maneuver: undefined };
  return maneuvers.map((maneuver, idx) => {
    const isEnd = maneuver.type === "arrive" && idx === maneuvers.length - 1;
    const atM = isEnd ? line.lengthM : placeOf(line, maneuver, before);
    before = { atM, maneuver };
    return atM;
  });
}
