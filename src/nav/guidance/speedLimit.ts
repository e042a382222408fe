// The speed limit where the car is, and the word to a driver who is well above it.
import { pickLimitAt } from "../../core/geo";
import { note } from "../../core/traceLog";
import type { Vehicle } from "../../drive/vehicle";
import { sayApp } from "../../drive/voice/voiceQueue";
import { t } from "../../i18n/engine";
import { changeProgress, readProgress } from "../progress";
import { readFollowing, type Sight } from "../route/following";
import { emit, getState } from "../routeState";
import { getSpdWarn } from "../warningChoices";
import { speedAlertsApply } from "./guideParams";
import { watchSpeed } from "./speeding";

/** Farther beside the line the car drives on another road: it went past a turn into a narrow street, perhaps. */
const ON_LINE_M = 60;

let speedingSince = 0;

export const currentLimit = (): number | null => getState().limit;

/** The limit at the point of the line that is nearest to the car; between two points of one limit it holds, too. */
function limitAt(sight: Sight): number | null {
  const { line } = getState();
  const place = readFollowing()?.place;
  if (!place || !line?.limits || place.offM > Math.max(ON_LINE_M, sight.accM ?? 0)) return null;
  const { points, limits } = line;
  const { idx, t } = place;
  const nearest = t < 0.5 ? idx : idx + 1;
  // A straight road may have no point for kilometres.
  const holds = limits[idx] === limits[idx + 1];
  const [lat, lon] = (holds && points[nearest]) || [sight.lat, sight.lon];
  return pickLimitAt(points, limits, lat, lon, nearest, nearest);
}

export function updateLimit(sight: Sight): void {
  const limit = limitAt(sight);
  if (limit === currentLimit()) return;
  note(limit === null ? "знак на дороге неизвестен" : `знак на дороге: ${limit}`);
  // Under a new limit the driver may be warned at once.
  speedingSince = 0;
  changeProgress({ spdAt: 0 });
  emit({ limit });
}

export async function warnOfSpeeding({ speedKmh, atMs }: Sight, vehicle: Vehicle): Promise<void> {
  const limit = currentLimit();
  const limitKmh = speedAlertsApply(vehicle) ? limit : null;
  const warnedAt = readProgress().spdAt;
  const speeding = watchSpeed(speedingSince, { speedKmh, limitKmh, warnedAt, nowMs: atMs });
  speedingSince = speeding.sinceMs;
  if (!speeding.isDue || (await getSpdWarn()) === "off") return;
  changeProgress({ spdAt: atMs });
  sayApp(() => t("spd_over_say", { n: limit }));
  note(`превышение: ${Math.round(speedKmh)} при знаке ${limit}`);
}
