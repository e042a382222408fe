// Everything the map paints below the roads: land, water, beaches, woods, fields, built-up ground.

import { COARSE, packLine } from "../pack.ts";
import { packShape } from "./admin.ts";
import { outline, riverBand, type Shape } from "./areas.ts";
import { noise } from "./chance.ts";
import { BEYOND_KM, type Ground } from "./ground.ts";
import { type Names, thai } from "./names.ts";
import { PLAN } from "./plan.ts";
import { clamp, dist, type Pt, resample, smoothstep, toLat, toLon } from "./plane.ts";
import type { RoadsMade } from "./roads.ts";
import type { Settlement } from "./settlements.ts";

/**
 * Keyed by the terrain's river keys, plus `lake`. A river without an entry is put out with a null
 * name.
 */
export const WATER_NAMES: Record<string, Names> = {
  wari: { ru: "река Вари", en: "Wari River", th: "แม่น้ำวารี" },
  west: { ru: "клонг Сампхао", en: "Khlong Samphao", th: "คลองสำเภา" },
  east: { ru: "река Пхлой", en: "Phloi River", th: "แม่น้ำพลอย" },
  north: thai("huai mok"),
  orchard: thai("khlong suan"),
  plain: thai("khlong krathin"),
  lake: { ru: "водохранилище Па Мок", en: "Pa Mok Reservoir", th: "อ่างเก็บน้ำป่าหมอก" },
};

/**
 * Most surfaces are a function of position that is positive inside and negative outside, and
 * `outline` traces its edge. `Math.min` over several conditions demands them all at once, and a
 * positive factor on one of them does not move its zero line.
 */
export function makeSurfaces(
  ground: Ground,
  settlements: readonly Settlement[],
  roads: RoadsMade,
): unknown[] {
  const rows: unknown[] = [];
  const add = (kind: string, shapes: Shape[], name?: Names, heightM?: number) => {
    for (const shape of shapes)
      rows.push({ kind, name: name ?? null, heightM: heightM ?? null, rings: packShape(shape) });
  };
  const { terrain } = ground;
  const wide = { marginKm: BEYOND_KM - 0.05 };
  // The exact shore is dear to work out; away from it the sampled one will do.
  const shoreKm = (x: number, y: number) => {
    // Only within 0.3 km of the sampled shore is the exact distance worked out.
    const about = ground.shoreKm(x, y);
    return Math.abs(about) > 0.3 ? about : terrain.shoreKm(x, y);
  };
  add("land", outline(shoreKm, 0.05, { ...wide, leastKm2: 0.004, toleranceKm: 0.006 }));
  // Distance to the lake is turned round so that the water is positive; beyond 0.4 km a flat -1
  // saves the exact calculation.
  add(
    "lake",
    outline((x, y) => (ground.lakeKm(x, y) > 0.4 ? -1 : -terrain.lakeKm(x, y)), 0.05, { leastKm2: 0.03 }),
    WATER_NAMES.lake,
  );
  for (const r of terrain.rivers) {
    const name = WATER_NAMES[r.key];
    // From 40 m in width a river is an area; a narrower one is a single packed line of longitude
    // and latitude pairs under the same kind.
    if (r.widthM >= 40) add("river", [riverBand(r)], name);
    else
      rows.push({
        kind: "river",
        name: name ?? null,
        heightM: null,
        rings: [
          packLine(
            r.line.flatMap((p) => [toLon(p[0]), toLat(p[1])]),
            COARSE,
          ),
        ],
      });
  }

  const patch = noise(`${PLAN.seed}/patch`, 3);
  const patch2 = noise(`${PLAN.seed}/patch2`, 3);
  const built = builtUp(settlements, roads);
  const dryKm = (x: number, y: number) => Math.min(ground.shoreKm(x, y), ground.lakeKm(x, y));
  // Positive where building is below 0.12. The built-up surface starts only at 0.18, which leaves
  // a strip between it and the woods.
  const free = (x: number, y: number) => 0.12 - built(x, y);
  // With the noise at 0, woods begin at 85 m. At 115 m the height adds 0.5, so a clearing needs
  // noise below about -0.56.
  const woods = (x: number, y: number) => (ground.heightM(x, y) - 85) / 60 + 0.9 * patch(x / 1.8, y / 1.8);
  const loose = { ...wide, leastKm2: 0.12, toleranceKm: 0.025 };
  add(
    "forest",
    outline((x, y) => Math.min(woods(x, y), dryKm(x, y) * 4, free(x, y) * 3), 0.12, loose),
  );
  // The height term is positive from about 33 to 71 m. Taking `-woods` keeps orchards out of the
  // forest.
  add(
    "orchard",
    outline(
      (x, y) =>
        Math.min(
          0.55 - Math.abs((ground.heightM(x, y) - 52) / 34),
          patch2(x / 2.2, y / 2.2) + 0.05,
          -woods(x, y),
          dryKm(x, y) - 0.3,
          free(x, y) * 2,
        ),
      0.12,
      loose,
    ),
  );
  // Below 38 m and at least 0.5 km from sea and lake. The shift of 50 reads another part of the
  // noise, so fields do not copy the pattern of the forest.
  add(
    "field",
    outline(
      (x, y) =>
        Math.min(
          (38 - ground.heightM(x, y)) / 20,
          patch(x / 2.6 + 50, y / 2.6) + 0.12,
          dryKm(x, y) - 0.5,
          free(x, y) * 2,
        ),
      0.12,
      loose,
    ),
  );
  // Mangroves stand where rivers meet the sea and the ground is flat.
  const mouths = terrain.rivers.map(
    (r) => r.line.find((p) => terrain.shoreKm(p[0], p[1]) < 0.1) ?? (r.line[r.line.length - 1] as Pt),
  );
  // With the noise at 0, reaches 1.9 km from a river mouth and 0.42 km inland.
  const mangrove = (x: number, y: number) => {
    if (Math.abs(ground.shoreKm(x, y)) > 1.2) return -1;
    const mouth = Math.min(...mouths.map((m) => dist(m, [x, y])));
    return Math.min(
      1.9 + 0.8 * patch2(x / 0.8, y / 0.8) - mouth,
      0.42 + 0.5 * patch(x / 0.6, y / 0.6) - ground.shoreKm(x, y),
      shoreKm(x, y) - 0.004,
      free(x, y),
    );
  };
  add("mangrove", outline(mangrove, 0.06, { leastKm2: 0.03, toleranceKm: 0.012 }));
  const sandy = (x: number, y: number) => {
    if (Math.abs(ground.shoreKm(x, y)) > 0.25) return -1;
    const mouth = Math.min(...mouths.map((m) => dist(m, [x, y])));
    const wanted = patch2(x / 4.5 + 20, y / 4.5) + 0.16;
    return Math.min(
      wanted * 0.4,
      0.045 + 0.03 * patch(x / 0.5, y / 0.5) - Math.abs(shoreKm(x, y) - 0.012),
      mouth - 1.5,
    );
  };
  add("beach", outline(sandy, 0.025, { leastKm2: 0.006, toleranceKm: 0.004 }));
  add(
    "built",
    outline((x, y) => Math.min(built(x, y) - 0.18, dryKm(x, y) * 8), 0.05, {
      leastKm2: 0.02,
      toleranceKm: 0.012,
    }),
  );
  // Each contour is the outline of all ground above that height, and carries the height in its
  // row.
  for (const heightM of [50, 100, 150, 200, 300, 400, 500, 600, 700, 800, 900, 1000, 1100]) {
    add(
      "contour",
      outline((x, y) => ground.heightM(x, y) - heightM, 0.15, {
        ...wide,
        leastKm2: 0.08,
        toleranceKm: 0.025,
      }),
      undefined,
      heightM,
    );
  }
  return rows;
}

/** How built-up the ground is, 0 to 1: full along streets, fading within a stone's throw. */
function builtUp(settlements: readonly Settlement[], roads: RoadsMade): (x: number, y: number) => number {
  const step = 0.05;
  const reach = 0.13;
  const cols = Math.ceil(PLAN.widthKm / step) + 1;
  const rows = Math.ceil(PLAN.heightKm / step) + 1;
  // Stored row by row, so cell (i, j) is at `j * cols + i`. Cells are `step` apart in kilometres.
  const grid = new Float32Array(cols * rows);
  for (const e of roads.net.edges) {
    const street = e.road.includes("/");
    if (e.cls === "motorway" || e.cls === "ferry" || e.cls === "track") continue;
    for (const p of resample(e.line, 0.04)) {
      // A through road counts as built-up only within 0.6 of a settlement's radius, while streets
      // count wherever they run.
      if (!street && !settlements.some((s) => dist(s.at, p) < s.radiusKm * 0.6)) continue;
      const n = Math.ceil(reach / step);
      const ci = Math.round(p[0] / step);
      const cj = Math.round(p[1] / step);
      for (let j = Math.max(0, cj - n); j <= Math.min(rows - 1, cj + n); j++) {
        for (let i = Math.max(0, ci - n); i <= Math.min(cols - 1, ci + n); i++) {
          // 1 on the road, 0.5 at 65 m and 0 at 130 m. The cell keeps the highest value, so
          // crossing streets do not add up beyond 1.
          const v = 1 - dist(p, [i * step, j * step]) / reach;
          if (v > (grid[j * cols + i] as number)) grid[j * cols + i] = v;
        }
      }
    }
  }
  return (x, y) => {
    // Stopping at `cols - 2` leaves a neighbour on the right to blend with. Points off the grid
    // take the value at its edge.
    const i = Math.floor(clamp(x / step, 0, cols - 2));
    const j = Math.floor(clamp(y / step, 0, rows - 2));
    const u = clamp(x / step - i, 0, 1);
    const v = clamp(y / step - j, 0, 1);
    const at = (a: number, b: number) => grid[b * cols + a] as number;
    return smoothstep(
      0,
      1,
      (at(i, j) * (1 - u) + at(i + 1, j) * u) * (1 - v) + (at(i, j + 1) * (1 - u) + at(i + 1, j + 1) * u) * v,
    );
  };
}
