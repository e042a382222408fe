// Before a trip: one sentence when rain is likely where it begins.
import * as v from "valibot";
import { publicJson } from "../../core/asking/publicJson";
import { as } from "../../core/checked";
import { FORECAST_BASE } from "../../core/config";
import { findHere } from "../../core/here/here";
import { caught } from "../../core/navlog/record";
import { coarseCoord } from "../../core/whatLeaves";
import { t } from "../../i18n/engine";
import { sayApp } from "../voice/voiceQueue";

/** Drizzle, rain, showers and thunderstorms, freezing or not, by their international numbers. */
const RAIN_CODES: ReadonlySet<number> = new Set([
  51, 53, 55, 56, 57, 61, 63, 65, 66, 67, 80, 81, 82, 95, 96, 97, 99,
]);
const LIKELY_PERCENT = 50;
const KNOWN_MAX_MS = 30_000;

/** One entry an hour; of a missing list or number nothing is known. */
const hours = v.fallback(v.array(v.fallback(v.nullable(v.number()), null)), []);
const Forecast = v.object({ hourly: v.object({ weathercode: hours, precipitation_probability: hours }) });
export type Forecast = v.InferOutput<typeof Forecast>;

const isRainLikely = ({ hourly }: Forecast): boolean =>
  hourly.weathercode.some(
    (code, hour) =>
      RAIN_CODES.has(code ?? 0) && (hourly.precipitation_probability[hour] ?? 0) >= LIKELY_PERCENT,
  );

/** Needs no waiting for, and never fails. */
export async function warnBeforeTrip(): Promise<void> {
  if (!FORECAST_BASE) return;
  const at = await findHere("weather.currentPos", KNOWN_MAX_MS, "balanced");
  if (!at) return;
  const [lat, lon] = [coarseCoord(at.lat), coarseCoord(at.lon)];
  const query = `latitude=${lat}&longitude=${lon}&hourly=precipitation_probability,weathercode&forecast_hours=2&timezone=auto`;
  try {
    const forecast = as(Forecast)(await publicJson(`${FORECAST_BASE}/v1/forecast?${query}`));
    if (forecast && isRainLikely(forecast)) sayApp(() => t("weather_rain_warning"));
  } catch (error) {
    caught("weather.warnBeforeTrip")(error);
  }
}
