// Tells how far it still is, that it is close, and that the driver is there.
import { isWithin } from "../../core/elapsed";
import { metresBetween } from "../../core/here/position";
import { lang } from "../../core/language";
import { caught, record } from "../../core/navlog/record";
import { trimAdminTail } from "../../drive/placeNames";
import { readableName } from "../../drive/readable";
import { sayApp } from "../../drive/voice/voiceQueue";
import { gram, t } from "../../i18n/engine";
import { tellPartners } from "../partners";
import { changeProgress, passMilestone, readProgress } from "../progress";
import { isTurnAnnounced } from "../route/ahead";
import { clearDest } from "../route/destination";
import { etaRead } from "../route/etaBase";
import { readFollowing, type Sight } from "../route/followedLine";
import { type Destination, getState } from "../routeState";
import { evalDestProgress } from "./arrivalCheck";
import { type GuideParams, guide as guideFor } from "./guideParams";

const AD_DELAY_MS = 6000;
/** So long somebody who has arrived looks for a place to park. */
const PARKING_MS = 60_000;
/** A beach or a waterfall lies at most so far from the end of its road. */
const WALK_M = 1000;

const tenths = (value: number): number => Math.round(value * 10) / 10;

async function recordArrival(dest: Destination): Promise<void> {
  const base = await etaRead();
  record(
    "arrive",
    {
      name: dest.name ?? "",
      ...(base && {
        planMin: Math.round(base.min),
        factMin: tenths((Date.now() - base.at) / 60_000),
        planKm: tenths(base.km),
        reroutes: base.rr,
        offRoutes: base.off,
      }),
    },
    dest,
  );
}

let arrivedMs = Number.NEGATIVE_INFINITY;

/** Whether the driver has just arrived, and does not drive on. */
export function isParking(speedKmh: number): boolean {
  const { DEST_ARRIVE_MAX_KMH } = guideFor(getState().vehicle);
  return speedKmh <= DEST_ARRIVE_MAX_KMH && isWithin(PARKING_MS, arrivedMs);
}

async function arrive(dest: Destination): Promise<void> {
  arrivedMs = Date.now();
  sayApp(() => t("dest_arrived"), { kind: "maneuver" });
  const { poiId } = dest;
  if (poiId) tellPartners((its) => its.markHighlight?.(poiId, "arrive"));
  setTimeout(() => tellPartners((its) => its.offerAd?.("arrive")), AD_DELAY_MS);
  await recordArrival(dest).catch(caught("route.recordArrive"));
  // The driver may have chosen the next one already.
  if (getState().dest === dest) await clearDest();
}

function tellDistance(leftKm: number, byRoad: boolean): void {
  const n = leftKm < 10 ? tenths(leftKm) : Math.round(leftKm);
  sayApp(() =>
    t("dest_left", {
      tail: t(byRoad ? "dest_via_road" : "dest_via_straight"),
      n,
      // "0,9 километра", "0.9 kilometers": a part is counted like two.
      kmword: gram().km(Number.isInteger(n) ? n : 2),
    }),
  );
}

/**
 * How far it is to where a driver stops for the place: at its road's end, when the place lies a walk away from it.
 * Who is on foot goes on in any case.
 */
function parkingM(sight: Sight, dest: Destination, { DEST_ARRIVE_M }: GuideParams): number {
  const distM = metresBetween(sight, dest);
  const { line, vehicle } = getState();
  const end = line?.points.at(-1);
  if (!end || vehicle === "walk") return distM;
  const [lat, lon] = end;
  const walkM = metresBetween(dest, { lat, lon });
  if (walkM <= DEST_ARRIVE_M || walkM > WALK_M) return distM;
  return Math.min(distM, metresBetween(sight, { lat, lon }));
}

export function watchDestination(dest: Destination, sight: Sight, guide: GuideParams): void {
  const { remainKm, remainRoad } = getState();
  const { arrived, almost, stopAt } = readProgress();
  if (arrived || remainKm === null) return;
  const now = evalDestProgress({
    dm: metresBetween(sight, dest),
    parkM: parkingM(sight, dest, guide),
    roadM: remainKm * 1000,
    hasRoad: remainRoad,
    speedKmh: sight.speedKmh,
    guide,
    stopAt,
    now: Date.now(),
    alreadyAlmost: almost,
  });
  const isBusy = isTurnAnnounced();
  const { maneuvers, manIdx } = getState();
  // Who drives past without stopping has heard of it.
  const isPast = maneuvers.length > 0 && manIdx >= maneuvers.length;
  const isAlmost = now.almost && !isBusy && !isPast;
  // Beside the line nothing tells how much of it is left.
  const isKnown = readFollowing()?.isOnLine ?? true;
  changeProgress({ stopAt: now.newStopAt, arrived: now.arrived, almost: almost || isAlmost });
  if (now.arrived) void arrive(dest);
  else if (isAlmost) {
    const name = () => readableName(trimAdminTail(dest.name), lang()) || t("dest_generic");
    sayApp(() => t("dest_almost", { name: name() }), { kind: "maneuver" });
  } else if (isKnown && passMilestone(remainKm) && !isBusy) tellDistance(remainKm, remainRoad);
}
