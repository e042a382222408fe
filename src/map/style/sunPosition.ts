// Where the sun stands: high enough for a day map, or not.
const rad = Math.PI / 180;
const DAY_MS = 86_400_000;
/** 1 January 2000, noon UTC, in days since the epoch. */
const J2000 = 10_957.5;
/** The upper edge of the sun touches the horizon. */
const SUNSET_DEG = -0.833;
/** Where nobody knows the place, the clock decides. */
const DAY_HOURS = { from: 7, to: 19 };

/** The sun's height above the horizon in radians; longitudes east are positive. */
export function altitude(lat: number, lon: number, timeMs: number): number {
  const d = timeMs / DAY_MS - J2000;
  const anomaly = rad * (357.5291 + 0.98560028 * d);
  const centre = 1.9148 * Math.sin(anomaly) + 0.02 * Math.sin(2 * anomaly) + 0.0003 * Math.sin(3 * anomaly);
  const longitude = anomaly + rad * centre + rad * 282.9372;
  const obliquity = rad * 23.4397;
  const declination = Math.asin(Math.sin(longitude) * Math.sin(obliquity));
  const ascension = Math.atan2(Math.sin(longitude) * Math.cos(obliquity), Math.cos(longitude));
  const hourAngle = rad * (280.16 + 360.9856235 * d) + rad * lon - ascension;
  const phi = rad * lat;
  return Math.asin(
    Math.sin(phi) * Math.sin(declination) + Math.cos(phi) * Math.cos(declination) * Math.cos(hourAngle),
  );
}

export function isDaylight(lat?: number | null, lon?: number | null, timeMs: number = Date.now()): boolean {
  if (Number.isFinite(lat) && Number.isFinite(lon))
    return altitude(Number(lat), Number(lon), timeMs) > SUNSET_DEG * rad;
  const hour = new Date(timeMs).getHours();
  return hour >= DAY_HOURS.from && hour < DAY_HOURS.to;
}
