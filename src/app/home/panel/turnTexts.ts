// What the turn card says of the next maneuver.
import { t } from "../../../i18n/engine";
import { roadNumber } from "../../../nav/guidance/maneuverPhrases";
import type { Maneuver } from "../../../nav/routeState";

/** Rounded for the eye: nobody counts single metres at the wheel. */
export function turnDistance(distM: number): string {
  if (distM >= 950) return `${(distM / 1000).toFixed(1)} ${t("unit_km")}`;
  return `${Math.max(10, Math.round(distM / 10) * 10)} ${t("unit_m")}`;
}

export interface RoadLabel {
  text: string;
  /** A road's number, as on its signs. */
  ref: boolean;
}

/** The road that the maneuver leads to. */
export function roadLabel(maneuver: Maneuver): RoadLabel | null {
  const { ref, name } = maneuver;
  const number = roadNumber(maneuver);
  if (number) return { text: number, ref: true };
  return name && !ref ? { text: name, ref: false } : null;
}
