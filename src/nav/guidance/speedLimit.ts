// The speed limit where the car is, and the word to a driver who is well above it.
import { pickLimitAt } from "../../core/here/geo";
import { note } from "../../core/trouble/traceLog";
import type { Vehicle } from "../../drive/vehicle";
import { sayApp } from "../../drive/voice/voiceQueue";
import { t } from "../../i18n/engine";
import { angleTo } from "../line/locate";
import { changeProgress, readProgress } from "../progress";
import { readFollowing, type Sight } from "../route/followedLine";
import { emit, getState } from "../routeState";
import { getSpdWarn } from "../warningChoices";
import { speedAlertsApply } from "./guideParams";
import { watchSpeed } from "./speeding";

/** A road beside the line is a part of it, or one like it, as far as it goes the same way. */
const BESIDE_M = 150;
const ALONG_DEG = 45;

let speedingSince = 0;

export const currentLimit = (): number | null => getState().limit;

/** The limit at the point of the line that is nearest to the car; between two points of one limit it holds, too. */
function limitAt(sight: Sight): number | null {
  const { line } = getState();
  const following = readFollowing();
  const place = following?.place;
  if (!place || !line?.limits) return null;
  const isAlong = angleTo(following.line, place.idx, sight.heading) <= ALONG_DEG;
  // Across it, the car went past a turn into a narrow street, perhaps.
  if (!following.isOnLine && !(isAlong && place.offM <= BESIDE_M)) return null;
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
  sayApp(() => t("spd_over_say", { n: limit }), { isUrgent: true });
  note(`превышение: ${Math.round(speedKmh)} при знаке ${limit}`);
}
