import { isWithin } from "../../core/elapsed";
import { haversine } from "../../core/here/geo";
import { sayApp } from "../../drive/voice/voiceQueue";
import { t } from "../../i18n/engine";
import type { RouteLine } from "../routeState";

/** Farther on, the U-turn is announced like any other turn. */
const AT_ONCE_M = 25;
/** Who does not turn round has heard it. */
const QUIET_MS = 90_000;

let saidAt = 0;

/** Tells the driver to turn round when a new way begins with that; gives whether a U-turn comes first at all. */
export function tellUturn({ maneuvers, points }: RouteLine): boolean {
  const first = maneuvers.find(({ type }) => type !== "depart");
  if (!first || !/uturn/i.test(`${first.type} ${first.mod}`)) return false;
  const [start] = points;
  const isAtOnce = start && haversine(start[0], start[1], first.lat, first.lon) <= AT_ONCE_M;
  if (isAtOnce && !isWithin(QUIET_MS, saidAt)) {
    saidAt = Date.now();
    sayApp(() => t("route_uturn"));
  }
  return true;
}
