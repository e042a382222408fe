// Texts and figures that the home screen derives from the route and the account.
import type { UserProfile } from "../../account/identify";
import { minute } from "../../core/screens/minute";
import { derive } from "../../core/state/derive";
import { twoDecimals } from "../../core/twoDecimals";
import { twoDigits } from "../../core/twoDigits";
import { gram, t } from "../../i18n/engine";
import { fmtNum } from "../../i18n/numberTexts";
import { type RouteLine, type RouteState, routeState } from "../../nav/routeState";

interface Eta {
  mins: number;
  km: number;
  /** The local time of arrival, such as 09:40; empty without a route. */
  at: string;
}

const NO_ETA: Eta = { mins: 0, km: 0, at: "" };

function minutesFor(line: RouteLine, km: number): number {
  return line.km > 0 ? Math.max(0, Math.round((line.min * km) / line.km)) : line.min;
}

/** What is left of the way and when it ends, at the pace that the server expects on it. */
export function etaOf(
  { line, remainKm, remainRoad }: Pick<RouteState, "line" | "remainKm" | "remainRoad">,
  nowMs: number,
): Eta {
  if (!line) return NO_ETA;
  const km = remainRoad && remainKm !== null ? remainKm : line.km;
  const mins = minutesFor(line, km);
  const at = new Date(nowMs + mins * 60_000);
  return { mins, km, at: `${twoDigits(at.getHours())}:${twoDigits(at.getMinutes())}` };
}

/** Also while the car stands: then it arrives later. */
export const eta = derive([routeState, minute], (route, now) => etaOf(route, now * 60_000));

/** The account's sums under the trip button; empty when there is nothing to be proud of yet. */
export function statsLineOf(me: UserProfile | null): string {
  const km = Math.round(me?.km_total ?? 0);
  const pts = twoDecimals(me?.points_balance ?? 0);
  const trips = me?.trips_count ?? 0;
  const written = (n: number): string => fmtNum(n, gram().thou);
  let text = "";
  if (km > 0) text += t("km_total", { km: written(km) }) + (trips > 1 ? t("trips_count", { n: trips }) : "");
  if (pts > 0) {
    text += (text && " · ") + t("points_total", { pts: written(pts) });
    if (me?.claimed === false) text += ` · ${t("points_held")}`;
  }
  return text;
}

/** Smaller sums are nothing to be shown. */
const LEAST_POINTS = 0.004;

/** The balance in short: 9.9, then 10. Empty for nothing. */
export const pointsText = (points: number): string =>
  points > LEAST_POINTS ? points.toFixed(points < 10 ? 1 : 0) : "";
