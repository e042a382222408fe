// What follows when the driver leaves the line: saying so once, asking for another way, telling what came of it.
// One departure is one episode, until the driver is back or a new line is there.
import { isWithin } from "../../core/elapsed";
import { relAngle } from "../../core/here/geo";
import { type LatLon, metresBetween } from "../../core/here/position";
import { caught, record } from "../../core/navlog/record";
import { tally } from "../../core/navlog/tally";
import { note } from "../../core/trouble/traceLog";
import { sayApp } from "../../drive/voice/voiceQueue";
import { t } from "../../i18n/engine";
import { etaBump } from "../route/etaBase";
import type { Sight } from "../route/followedLine";
import { hasJustPlanned, noteRequest, plan } from "../route/planning";
import { tellUturn } from "../route/uturn";
import { getState, type RouteLine, type RouteState } from "../routeState";
import type { Departure } from "./departure";
import { followTurns } from "./followTurns";
import type { GuideParams } from "./guideParams";

/** So long the driver is not told again of leaving the route, or of a new one. */
const QUIET_MS = 90_000;
/** From this difference on the minutes are worth a word. */
const WORTH_MIN = 2;

interface Episode {
  readonly startAt: number;
  /** What was being followed then, and the minutes that were left of it. */
  readonly dest: RouteState["dest"];
  readonly line: RouteLine | null;
  readonly leftMin: number | null;
  at: LatLon;
  pathM: number;
  isAsking: boolean;
  /** The driver heard of all this a moment ago or already that it came to nothing, or has yet to reach the line. */
  isQuiet: boolean;
}

let episode: Episode | null = null;
let saidOffAt = 0;
let saidRebuiltAt = 0;

/** The driver is back on the line. */
export function endEpisode(): void {
  if (!episode?.isAsking) episode = null;
}

function begin(sight: Sight, { wasOnLine }: Departure): Episode {
  const { dest, line, remainKm } = getState();
  const left = line && line.km > 0 && remainKm !== null ? Math.min(1, remainKm / line.km) : 1;
  return {
    startAt: Date.now(),
    dest,
    line,
    leftMin: line && line.min * left,
    at: sight,
    pathM: 0,
    isAsking: false,
    isQuiet: !wasOnLine || isWithin(QUIET_MS, Math.max(saidOffAt, saidRebuiltAt)),
  };
}

function tellDeparture({ isQuiet: quiet }: Episode, departure: Departure, sight: Sight): void {
  const { offM, segBearing, params } = departure;
  if (!quiet) {
    saidOffAt = Date.now();
    sayApp(() => t("off_route_said"), { kind: "maneuver" });
  }
  const { heading, speedKmh, accM } = sight;
  const hasAngle = segBearing !== null && heading !== null;
  record("off_route", {
    lateralM: Math.round(offM),
    byAngle: segBearing !== null && offM <= params.offRouteM,
    thrM: params.offRouteM,
    noAngle: params.noAngle === true,
    quiet,
    pathM: 0,
    heading,
    segBearing: segBearing && Math.round(segBearing),
    angleDiff: hasAngle ? Math.round(Math.abs(relAngle(segBearing, heading))) : null,
    speedKmh: Math.round(speedKmh),
    accM: accM && Math.round(accM),
  });
  note(`сошли с маршрута: ${Math.round(offM)} м вбок`);
  void etaBump("off");
}

function tellRebuilt(ongoing: Episode, line: RouteLine): void {
  if (isWithin(QUIET_MS, saidRebuiltAt)) {
    tally("route_rebuilt", "quiet");
    return;
  }
  saidRebuiltAt = Date.now();
  const moreMin = ongoing.leftMin === null ? 0 : line.min - ongoing.leftMin;
  const n = Math.round(Math.abs(moreMin));
  const key = moreMin > 0 ? "route_rebuilt_min_more" : "route_rebuilt_min_less";
  sayApp(() => (Math.abs(moreMin) < WORTH_MIN ? t("route_rebuilt") : t(key, { n })));
}

/** On a ferry or off the roads the new way begins elsewhere. */
function beginsHere({ points: [start] }: RouteLine, here: LatLon, guide: GuideParams): boolean {
  return !start || metresBetween(here, { lat: start[0], lon: start[1] }) <= 2 * guide.OFF_ROUTE_M;
}

async function reroute(
  ongoing: Episode,
  { offM }: Departure,
  sight: Sight,
  guide: GuideParams,
): Promise<void> {
  const askedAt = Date.now();
  const seconds = (fromMs: number, toMs: number): number => Math.max(0, Math.round((toMs - fromMs) / 1000));
  noteRequest();
  ongoing.isAsking = true;
  const line = await plan(sight, `съезд ${Math.round(offM)} м`, sight.heading).finally(() => {
    ongoing.isAsking = false;
  });
  if (episode !== ongoing) return;
  const now = getState();
  if (line) {
    episode = null;
    const netMs = Date.now() - askedAt;
    // Its first turn may be near: no word about the way itself comes before that.
    followTurns({ ...sight, ...now.lastFix }, guide, null);
    const isOnRoad = beginsHere(line, sight, guide);
    // There is nothing to follow yet: the driver need not hear of it, nor of leaving it again.
    if (!isOnRoad) saidRebuiltAt = Date.now();
    tellRebuilt(ongoing, line);
    record("reroute_done", {
      pathM: Math.round(ongoing.pathM),
      sec: seconds(ongoing.startAt, Date.now()),
      detectSec: seconds(ongoing.startAt, askedAt),
      netMs,
      uturn: isOnRoad && tellUturn(line),
    });
    void etaBump("rr");
    return;
  }
  // Somebody chose another way or destination meanwhile: there is nothing to regret.
  if (now.dest !== ongoing.dest || now.line !== ongoing.line) episode = null;
  if (!episode || now.planning || ongoing.isQuiet) return;
  ongoing.isQuiet = true;
  sayApp(() => t("reroute_failed"), { kind: "maneuver" });
  note("перепрокладка не удалась, ведём по старой линии");
}

/** Takes in a position off the line. The new way is not waited for. */
export function leaveRoute(left: Departure, sight: Sight, guide: GuideParams): void {
  const { dest, line, planning } = getState();
  const isSame = episode && (episode.isAsking || (episode.dest === dest && episode.line === line));
  const ongoing = isSame && episode ? episode : begin(sight, left);
  if (ongoing !== episode) {
    episode = ongoing;
    tellDeparture(ongoing, left, sight);
  }
  ongoing.pathM += metresBetween(ongoing.at, sight);
  ongoing.at = sight;
  if (planning || ongoing.isAsking || hasJustPlanned(guide.REPLAN_COOLDOWN_MS)) return;
  reroute(ongoing, left, sight, guide).catch(caught("route.reroute"));
}
