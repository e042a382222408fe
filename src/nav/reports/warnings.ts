// Warns of what lies ahead: once a trip, from as far as its kind deserves.
import { entryOf } from "../../core/checked";
import { alongCross, bearingTo } from "../../core/here/geo";
import { metresBetween } from "../../core/here/position";
import { currentTrip } from "../../core/navlog/record";
import { beat } from "../../core/trouble/traceLog";
import type { WarningQuery } from "../../drive/trip/receivers";
import { isMuted, sayApp } from "../../drive/voice/voiceQueue";
import { t } from "../../i18n/engine";
import { isParking } from "../guidance/destProgress";
import { manDistWord } from "../guidance/maneuverPhrases";
import { HEADING_MIN_KMH } from "../guidance/offRouteDetector";
import { type MeasuredLine, nearestOnLine } from "../line/routeGeometry";
import { isTurnAnnounced } from "../route/ahead";
import { readFollowing } from "../route/followedLine";
import { getState } from "../routeState";
import { type CamMode, getCamMode } from "../warningChoices";
import { type RoadReport, roadReports } from "./roadReports";

/** From how many metres on a kind is warned of; a kind that is missing never. */
const REP_ANNOUNCE_M: Readonly<Record<string, number>> = {
  accident: 2000,
  closed: 2000,
  border: 2000,
  roadwork: 1500,
  police: 1200,
  jam: 1000,
  animal: 800,
  toll: 800,
  hazard: 800,
  camera: 600,
  water: 500,
  railway: 400,
  pit: 300,
  gate: 250,
  bump: 200,
};
/** Roads wind: a report this much farther than its range may still come into it. */
const LOOK_AT = 1.6;
/** Without a route, so far beside the direction of travel a report belongs to another road. */
const BESIDE_M = 250;
/** Farther than this from the route a report belongs to another road, too: villages have one every hundred metres. */
const OFF_ROUTE_M = 50;
/** A hairpin road passes near a report long before it comes to it: so far ahead its nearest place is looked for. */
const WINDS_M = 4000;
/** The booths of one toll station deserve one word, and so does each kilometre of potholes. */
const TOGETHER_M = 100;
const STRETCH_M = 1000;
const CAN_WAIT_M = 500;
/** Who is this near sees it, or has just reported it. */
const HERE_M = 25;
const CAM_OVER_KMH = 5;
/** Nobody drives this fast towards them: they lie in the village beside the motorway. */
const OF_VILLAGES: ReadonlySet<string> = new Set(["bump", "gate"]);
const VILLAGE_KMH = 90;
/** A phone that stands knows no direction, though some name one. People on foot go on as slowly as this. */
const WALKS_KMH = 2;

/** What was warned of or has been passed on this trip. */
let said = new Set<string>();
/** What the driver knows of, each with the report that was spoken for it: itself, or the first of its stretch. */
let told: { report: RoadReport; spoken: RoadReport }[] = [];
let saidOn = "";

export function forgetSaid(): void {
  said = new Set();
  told = [];
}

const keyOf = ({ id, kind, lat, lon }: RoadReport): string =>
  id === undefined ? `${kind}:${lat.toFixed(4)},${lon.toFixed(4)}` : String(id);

/** The report that was spoken for this one, too. */
const spokenFor = (report: RoadReport): RoadReport | undefined =>
  told.find(
    (one) =>
      one.report.kind === report.kind &&
      metresBetween(one.report, report) <= TOGETHER_M &&
      metresBetween(one.spoken, report) <= STRETCH_M,
  )?.spoken;

/** The distance in steps of half a kilometre, or of a hundred metres. */
function distanceWord(distM: number): string {
  const km = Math.round(distM / 500) / 2;
  return distM < 900 || km <= 1 ? manDistWord(distM) : t("man_dist_km", { n: km });
}

function warn(kind: string, distM: number, phoneVoice: boolean): void {
  const what = (): string => t(`rep_ahead_${kind}`).replace(/[\s,]+$/, "");
  const where = (): string => distanceWord(distM);
  if (phoneVoice) {
    sayApp(() => `${what()}, ${where()}`, { isUrgent: true });
    return;
  }
  // The server speaks each part once and for all.
  sayApp(what, { isUrgent: true });
  sayApp(where, { isUrgent: true });
}

/** The way to a report as the compass tells it, in metres; below 0 for one behind, null for one beside the road. */
function aheadByHeading(query: WarningQuery, report: RoadReport): number | null {
  const { lat, lon, heading } = query;
  const distM = metresBetween(query, report);
  if (heading === null) return distM;
  const { along, cross } = alongCross(distM, bearingTo(lat, lon, report.lat, report.lon), heading);
  return along > 0 && cross > BESIDE_M ? null : along;
}

/** The same along the line that the car follows: round a bend the compass would call a report behind. */
function aheadOnLine(
  line: MeasuredLine,
  hereM: number,
  { lat, lon }: RoadReport,
  rangeM: number,
): number | null {
  const ahead = nearestOnLine(line, hereM, hereM + WINDS_M, lat, lon);
  const behind = nearestOnLine(line, hereM - rangeM, hereM, lat, lon);
  const { offM, atM } = ahead.offM <= behind.offM ? ahead : behind;
  return offM > OFF_ROUTE_M ? null : atM - hereM;
}

interface Approach {
  report: RoadReport;
  /** The way to it in metres; below 0 for one behind. */
  aheadM: number;
}

/** What nobody was warned of yet and is near enough for it, or comes near enough in so many seconds. */
function comingUp(query: WarningQuery, seconds = 0): readonly Approach[] {
  const { speedKmh, suppressCamera } = query;
  if (isParking(speedKmh)) return [];
  const { line, place, isOnLine } = readFollowing() ?? {};
  const way = isOnLine && line && place ? { line, hereM: place.atM } : null;
  const { vehicle } = getState();
  // All that lies around would count as ahead: at a red light, or where the car is parked.
  if (!way && speedKmh < (vehicle === "walk" ? WALKS_KMH : HEADING_MIN_KMH)) return [];
  const drivenM = (speedKmh / 3.6) * seconds;
  return roadReports.read().items.flatMap((report): Approach[] => {
    const { kind } = report;
    const rangeM = entryOf(REP_ANNOUNCE_M, kind);
    if (!rangeM || (suppressCamera && kind === "camera") || said.has(keyOf(report))) return [];
    if (!way && speedKmh > VILLAGE_KMH && OF_VILLAGES.has(kind)) return [];
    if (metresBetween(query, report) > rangeM * LOOK_AT + drivenM) return [];
    const aheadM = way ? aheadOnLine(way.line, way.hereM, report, rangeM) : aheadByHeading(query, report);
    return aheadM === null || aheadM > rangeM + drivenM ? [] : [{ report, aheadM }];
  });
}

const isCameraWanted = (mode: CamMode, { speedKmh, limitKmh }: WarningQuery): boolean =>
  mode === "all" || (mode === "over" && (limitKmh === null || speedKmh > limitKmh + CAM_OVER_KMH));

/** The last position, and whether the driver wanted to hear of cameras there. */
let last: { query: WarningQuery; hearsOfCameras: boolean } | null = null;

/** Whether there will be something to warn of within so many seconds. */
export function isWarningNear(seconds: number): boolean {
  if (!last) return false;
  const { query, hearsOfCameras } = last;
  return comingUp(query, seconds).some(
    ({ report, aheadM }) =>
      aheadM > HERE_M && (hearsOfCameras || report.kind !== "camera") && !spokenFor(report),
  );
}

/** Checks every report around against the newest position. */
export async function evalAnnounce(query: WarningQuery): Promise<void> {
  const { speedKmh, limitKmh, phoneVoice } = query;
  const trip = currentTrip();
  if (trip !== saidOn) {
    forgetSaid();
    saidOn = trip;
  }
  if (isMuted()) return;
  const mode = await getCamMode();
  const hearsOfCameras = isCameraWanted(mode, query);
  last = { query, hearsOfCameras };
  const { isOnLine = true } = readFollowing() ?? {};
  const nearestFirst = [...comingUp(query)].sort((a, b) => a.aheadM - b.aheadM);
  for (const { report, aheadM } of nearestFirst) {
    const { kind } = report;
    const key = keyOf(report);
    if (aheadM <= HERE_M) {
      // Who has left the line may be led back there.
      if (isOnLine) said.add(key);
      continue;
    }
    if (kind === "camera" && !hearsOfCameras) {
      if (mode === "off") said.add(key);
      else beat(`camera:${key}`, `камера впереди, молчу: ${Math.round(speedKmh)} при знаке ${limitKmh}`);
      continue;
    }
    // Nobody who turns needs to know of what lies far behind the turn.
    if (aheadM > CAN_WAIT_M && isTurnAnnounced()) continue;
    said.add(key);
    const spoken = spokenFor(report);
    if (!spoken) warn(kind, aheadM, phoneVoice);
    told.push({ report, spoken: spoken ?? report });
  }
}
