// Provinces and districts as surfaces. They reach a little way out to sea, so that piers, boats and
// islands belong somewhere too.

import { COARSE, packLine } from "../pack.ts";
import { outline, type Shape } from "./areas.ts";
import type { Ground } from "./ground.ts";
import { toLat, toLon } from "./plane.ts";
import { DISTRICTS, districtPulls, PROVINCES, type Settlement } from "./settlements.ts";

const OUT_TO_SEA_KM = 4;
const STEP_KM = 0.4;

export const packShape = (shape: Shape) =>
  shape.map((ring) =>
    packLine(
      ring.flatMap((p) => [toLon(p[0]), toLat(p[1])]),
      COARSE,
    ),
  );

export function makeAdmin(ground: Ground, settlements: Settlement[]): unknown[] {
  const among = (wanted: (i: number) => boolean) =>
    outline(
      (x, y) => {
        let ours = Number.NEGATIVE_INFINITY;
        let theirs = Number.NEGATIVE_INFINITY;
        districtPulls(x, y).forEach((pull, i) => {
          if (wanted(i)) ours = Math.max(ours, pull);
          else theirs = Math.max(theirs, pull);
        });
        return Math.min(ours - theirs, ground.terrain.shoreKm(x, y) + OUT_TO_SEA_KM);
      },
      STEP_KM,
      // Neighbours must keep the same border, so nothing is simplified away.
      { toleranceKm: 0, leastKm2: 3, marginKm: 1.2 },
    ).map(packShape);

  const people = (fits: (s: Settlement) => boolean) => {
    // Farms and hamlets without a name of their own hold as many again.
    const named = settlements.filter(fits).reduce((sum, s) => sum + s.population, 0);
    return Math.round((named * 1.7) / 100) * 100;
  };
  return [
    ...PROVINCES.map((p) => ({
      id: `province:${p.key}`,
      level: "province",
      name: p.name,
      parentId: null,
      population: people((s) => s.district.province === p.key),
      shapes: among((i) => DISTRICTS[i]?.province === p.key),
    })),
    ...DISTRICTS.map((d, k) => ({
      id: `district:${d.key}`,
      level: "district",
      name: d.name,
      parentId: `province:${d.province}`,
      population: people((s) => s.district.key === d.key),
      shapes: among((i) => i === k),
    })),
  ];
}
