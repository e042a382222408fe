import { haversine } from "../../core/geo";
import { segProj } from "../../nav/line/routeGeometry";
import { getState as getRoute } from "../../nav/routeState";
import type { Candidate } from "./poiBuffer";

const BESIDE_M = 120;
/** A winding road is longer than the straight way. */
const DETOUR_M = 300;

/** Whether the route comes by a point: the road may bend away from what lies straight ahead. */
export function passesBy({ lat, lon, distM }: Candidate): boolean {
  const { line, prog, planning } = getRoute();
  if (!line || !prog || planning) return true;
  const { points } = line;
  let walkedM = 0;
  for (let at = prog.idx; at + 1 < points.length && walkedM < distM + DETOUR_M; at++) {
    const [a, b] = [points[at], points[at + 1]];
    if (!a || !b || segProj(lat, lon, a, b).d <= BESIDE_M) return true;
    walkedM += haversine(a[0], a[1], b[0], b[1]);
  }
  return false;
}
