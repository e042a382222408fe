// Everything the map paints below the roads: land, water, beaches, woods, fields, built-up ground.

import { COARSE, packLine } from "../pack.ts";
import { packShape } from "./admin.ts";
import { outline, riverBand, type Shape } from "./areas.ts";
import { noise } from "./chance.ts";
import type { Ground } from "./ground.ts";
import { type Names, thai } from "./names.ts";
import { PLAN } from "./plan.ts";
import { dist, toLat, toLon } from "./plane.ts";
import type { RoadsMade } from "./roads.ts";
import type { Settlement } from "./settlements.ts";

export const WATER_NAMES: Record<string, Names> = {
  wari: { ru: "река Вари", en: "Wari River", th: "แม่น้ำวารี" },
  west: { ru: "клонг Сампхао", en: "Khlong Samphao", th: "คลองสำเภา" },
  east: { ru: "река Пхлой", en: "Phloi River", th: "แม่น้ำพลอย" },
  north: thai("huai mok"),
  orchard: thai("khlong suan"),
  plain: thai("khlong krathin"),
  lake: { ru: "водохранилище Па Мок", en: "Pa Mok Reservoir", th: "อ่างเก็บน้ำป่าหมอก" },
};

export function makeSurfaces(ground: Ground, settlements: Settlement[], _roads: RoadsMade): unknown[] {
  const rows: unknown[] = [];
  const add = (kind: string, shapes: Shape[], name?: Names, heightM?: number) => {
    for (const shape of shapes)
      rows.push({ kind, name: name ?? null, heightM: heightM ?? null, rings: packShape(shape) });
  };
  const { terrain } = ground;
  add("land", outline(terrain.shoreKm, 0.05, { marginKm: 3, leastKm2: 0.004 }));
  add(
    "lake",
    outline((x, y) => -terrain.lakeKm(x, y), 0.05, { leastKm2: 0.03 }),
    WATER_NAMES.lake,
  );
  for (const r of terrain.rivers) {
    if (r.widthM >= 40) add("river", [riverBand(r.line, r.widthM)], WATER_NAMES[r.key]);
    else
      rows.push({
        kind: "river",
        name: WATER_NAMES[r.key] ?? null,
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
  const built = (x: number, y: number) => {
    let most = -1;
    for (const s of settlements) most = Math.max(most, 1 - dist([x, y], s.at) / s.radiusKm);
    return most;
  };
  const dryKm = (x: number, y: number) => Math.min(ground.shoreKm(x, y), ground.lakeKm(x, y));
  const woods = (x: number, y: number) =>
    (ground.heightM(x, y) - 85) / 60 + 0.9 * patch(x / 1.8, y / 1.8) - Math.max(0, built(x, y) + 0.5) * 3;
  add(
    "forest",
    outline((x, y) => Math.min(woods(x, y), dryKm(x, y) * 4), 0.15, { leastKm2: 0.15, toleranceKm: 0.03 }),
  );
  add(
    "orchard",
    outline(
      (x, y) =>
        Math.min(
          0.55 - Math.abs((ground.heightM(x, y) - 52) / 34),
          patch2(x / 2.2, y / 2.2) + 0.05,
          -woods(x, y),
          dryKm(x, y) - 0.3,
          -built(x, y),
        ),
      0.15,
      { leastKm2: 0.12, toleranceKm: 0.03 },
    ),
  );
  add(
    "field",
    outline(
      (x, y) =>
        Math.min(
          (38 - ground.heightM(x, y)) / 20,
          patch(x / 2.6 + 50, y / 2.6) + 0.12,
          dryKm(x, y) - 0.5,
          -built(x, y),
        ),
      0.15,
      { leastKm2: 0.12, toleranceKm: 0.03 },
    ),
  );
  for (const heightM of [100, 200, 300, 400, 500, 600, 700]) {
    add(
      "contour",
      outline((x, y) => ground.heightM(x, y) - heightM, 0.2, { leastKm2: 0.1, toleranceKm: 0.03 }),
      undefined,
      heightM,
    );
  }
  return rows;
}
