import { bearingTo, haversine } from "../core/here/geo";
import { type LatLon, metresBetween } from "../core/here/position";

const METRES_PER_DEGREE = 111_195;
/** Nearer than this the server's own words for the distance still fit. */
const SAME_SPOT_M = 50;

interface Seen {
  m?: number | undefined;
  bearing?: number | undefined;
  /** The distance in words. */
  dist?: string | undefined;
}

/** Something that the server saw from where it was asked, as the driver sees it from `here`. */
export function seenFrom<T extends Seen>(thing: T, asked: LatLon, here: LatLon): T {
  const { m, bearing } = thing;
  if (m === undefined || bearing === undefined) return thing;
  if (metresBetween(asked, here) < SAME_SPOT_M) return thing;
  const angle = (bearing * Math.PI) / 180;
  const lat = asked.lat + (m * Math.cos(angle)) / METRES_PER_DEGREE;
  const metresPerLon = METRES_PER_DEGREE * Math.cos((asked.lat * Math.PI) / 180);
  const lon = asked.lon + (m * Math.sin(angle)) / metresPerLon;
  return {
    ...thing,
    m: haversine(here.lat, here.lon, lat, lon),
    bearing: bearingTo(here.lat, here.lon, lat, lon),
    dist: undefined,
  };
}
