// Houses along the streets. There are tens of thousands, and each follows from its street and number,
// so they are worked out when first asked for and not kept in a file.

import {
  bearingDeg,
  boxAround,
  distanceM,
  type Line,
  lineBox,
  METRES_PER_DEGREE,
  nearestOnLine,
} from "./geo.ts";
import { Grid } from "./grid.ts";
import type { Building, Place, Road } from "./types.ts";

/** Between two house numbers on one side of a street. */
export const PLOT_M = 28;

const HALF_WIDTH_M: Record<Road["cls"], number> = {
  motorway: 14,
  trunk: 12,
  primary: 7,
  secondary: 6,
  tertiary: 5,
  residential: 4,
  service: 3,
  track: 2.5,
  path: 2,
  ferry: 0,
};
/** How likely a plot is built on, in a settlement and outside. */
const BUILT: Partial<Record<Road["cls"], [inside: number, outside: number]>> = {
  primary: [0.75, 0.04],
  secondary: [0.8, 0.05],
  tertiary: [0.75, 0.07],
  residential: [0.86, 0.86],
};

/** Always the same number from 0 to 1 for the same plot. */
function luck(road: number, plot: number, topic: number): number {
  // One is added to each part because a zero would cancel its multiplier. Math.imul keeps the low
  // 32 bits, which an ordinary product of this size would round away. The topic gives one plot
  // independent numbers: 0 for whether it is built on, 1 to 3 for width, depth and garden, 4 for
  // floors, 5 for towers.
  let h =
    Math.imul(road + 1, 0x9e3779b1) ^ Math.imul(plot + 1, 0x85ebca6b) ^ Math.imul(topic + 1, 0xc2b2ae35);
  h = Math.imul(h ^ (h >>> 15), 0x2c1b3c6d);
  h = Math.imul(h ^ (h >>> 12), 0x297a2d39);
  // Made unsigned and divided by 2 to the 32nd, so 1 itself is never reached; the floors below
  // count on that.
  return ((h ^ (h >>> 15)) >>> 0) / 4294967296;
}

/**
 * Walks along each street and tries a house on both sides of every plot. Houses already placed
 * keep their ground, so the order of `roads` decides who gets a contested spot, and the same input
 * gives the same houses.
 */
export function placeBuildings(
  roads: readonly Road[],
  places: readonly Place[],
  dry: (lat: number, lon: number) => boolean,
): Building[] {
  const out: Building[] = [];
  // Only the next houses matter, and a town has thousands.
  const taken = new Grid<{ lat: number; lon: number; reachM: number }>(2000);
  const roadsBy = new Grid<Road>(500);
  for (const road of roads) {
    // Each stretch between two points is entered with its own box. The box of a whole winding road
    // would turn up in searches far from it.
    for (let i = 0; i + 3 < road.line.length; i += 2) roadsBy.add(road, lineBox(road.line.slice(i, i + 4)));
  }
  // How central a spot is: 1 in the middle of a place, 0 at its radius and beyond. At 400 m in a
  // town with a radius of 1000 m it is 0.6. Villages stop at 0.3 and so never get shophouses.
  const centre = (lat: number, lon: number) => {
    let most = 0;
    for (const p of places) {
      if (Math.abs(p.lat - lat) > 0.03 || Math.abs(p.lon - lon) > 0.03) continue;
      const share = 1 - distanceM(lat, lon, p.lat, p.lon) / p.radiusM;
      most = Math.max(most, p.kind === "village" ? Math.min(0.3, share) : share);
    }
    return most;
  };
  const city = places.find(({ kind }) => kind === "city");
  /** How likely a house is a tower: in the very middle of the city one in two. */
  const downtown = (lat: number, lon: number) =>
    city ? 0.5 - distanceM(lat, lon, city.lat, city.lon) / city.radiusM : 0;
  for (const road of roads) {
    const chances = BUILT[road.cls];
    if (!chances || road.roundabout || road.median || road.ramp || road.structure || road.lengthM < 30)
      continue;
    // Both distances run on over the bends, so the spacing does not start anew at each point of
    // the line. A street of 100 m has plots at 14, 42 and 70 m; 98 is too near the end.
    let doneM = 0;
    let nextM = PLOT_M / 2;
    let plot = 0;
    for (let i = 0; i + 3 < road.line.length; i += 2) {
      const [lon1, lat1, lon2, lat2] = road.line.slice(i, i + 4) as [number, number, number, number];
      const lenM = distanceM(lat1, lon1, lat2, lon2);
      const along = bearingDeg(lat1, lon1, lat2, lon2);
      for (; nextM < doneM + lenM; nextM += PLOT_M, plot++) {
        if (nextM > road.lengthM - PLOT_M / 3) break;
        // A stretch of no length never gets here, so nothing is divided by zero.
        const t = (nextM - doneM) / lenM;
        const lat = lat1 + (lat2 - lat1) * t;
        const lon = lon1 + (lon2 - lon1) * t;
        const inTown = centre(lat, lon);
        for (const side of [0, 1]) {
          const key = plot * 2 + side;
          if (luck(road.index, key, 0) > chances[inTown > 0 ? 0 : 1]) continue;
          // Shophouses stand wall to wall at the pavement, houses in their gardens.
          const row = inTown > 0.62;
          const widthM = row ? PLOT_M - 1 : 9 + 8 * luck(road.index, key, 1);
          const depthM = row ? 13 : 8 + 6 * luck(road.index, key, 2);
          // From the middle of the street to the middle of the house. A shophouse in a residential
          // street: 4 + 6.5 + 2 = 12.5 m.
          const awayM = HALF_WIDTH_M[road.cls] + depthM / 2 + (row ? 2 : 3 + 5 * luck(road.index, key, 3));
          const out90 = along + (side === 0 ? -90 : 90);
          const at = move(lat, lon, out90, awayM);
          const reachM = Math.max(widthM, depthM) / 2;
          const near = boxAround(at.lat, at.lon, 30);
          // Houses count as circles. Two shophouses reach 27 m together and stand 28 m apart: the
          // factor 1.05 would ask for 28.35 m and refuse every neighbour, 0.82 asks for 22.
          if (
            taken
              .in(near)
              .some(
                (b) => distanceM(at.lat, at.lon, b.lat, b.lon) < (row ? 0.82 : 1.05) * (reachM + b.reachM),
              )
          )
            continue;
          // The house's own street is left out, as `awayM` already keeps the distance from it.
          // Above a tunnel one may build.
          const blocked = roadsBy
            .in(near)
            .some(
              (r) =>
                r !== road &&
                r.structure !== "tunnel" &&
                nearestOnLine(r.line, at.lat, at.lon).offM < HALF_WIDTH_M[r.cls] + reachM + 1,
            );
          if (blocked || !dry(at.lat, at.lon)) continue;
          // Entered only once nothing can refuse the house any more, or an empty plot would keep
          // others away.
          taken.add({ ...at, reachM }, { s: at.lat, n: at.lat, w: at.lon, e: at.lon });
          const corners: Line = [];
          // The first corner comes again to close the ring. u runs along the street, v away from
          // it.
          for (const [u, v] of [
            [-1, -1],
            [1, -1],
            [1, 1],
            [-1, 1],
            [-1, -1],
          ] as const) {
            const front = move(at.lat, at.lon, along, (u * widthM) / 2);
            const p = move(front.lat, front.lon, out90, (v * depthM) / 2);
            corners.push(p.lon, p.lat);
          }
          const isTower = row && luck(road.index, key, 5) < downtown(at.lat, at.lon);
          const size = luck(road.index, key, 4);
          // Towers have 9 to 27 floors, shophouses 2 to 4, houses 1 or, from a size of 0.625, 2.
          const floors = isTower
            ? 9 + Math.floor(19 * size)
            : row
              ? 2 + Math.floor(3 * size)
              : 1 + Math.floor(1.6 * size);
          // Odd numbers on the left, even on the right: with `firstHouse` 0, plot 3 has 7 and 8.
          // Plots left empty keep their numbers, so there are gaps.
          out.push({
            ring: corners,
            box: lineBox(corners),
            heightM: floors * 3.2,
            number: String((road.firstHouse + plot) * 2 + side + 1),
            lat: at.lat,
            lon: at.lon,
            road: road.index,
          });
        }
      }
      doneM += lenM;
    }
  }
  return out;
}

function move(lat: number, lon: number, bearing: number, metres: number): { lat: number; lon: number } {
  // Bearings count clockwise from north, hence the cosine for latitude. Degrees of longitude
  // shrink towards the poles, so more of them are needed for the same metres. Good for short
  // distances, where the ground may pass as flat.
  const a = (bearing * Math.PI) / 180;
  const d = metres / METRES_PER_DEGREE;
  return { lat: lat + Math.cos(a) * d, lon: lon + (Math.sin(a) * d) / Math.cos((lat * Math.PI) / 180) };
}
