// Islands, capes, bays, hills and rivers by name.

import type { Landform } from "../types.ts";
import type { Ground } from "./ground.ts";
import { type Names, names, thai } from "./names.ts";
import { type Pt, toLat, toLon } from "./plane.ts";
import { WATER_NAMES } from "./surfaces.ts";

/**
 * Places are in kilometres, x before y. For a peak the place is a first guess that nameLandforms()
 * refines, and the key becomes part of the id, so it has to be unique.
 */
const NAMED: [key: string, kind: Landform["kind"], name: Names, at: Pt][] = [
  ["ko-samo", "island", thai("ko samo"), [10.6, 6]],
  ["ko-hoi", "island", thai("ko hoi"), [32, 10.3]],
  ["ko-maeo", "island", thai("ko maeo"), [35.6, 8.4]],
  ["ko-nok-noi", "island", thai("ko nok noi"), [54.4, 3.6]],
  ["laem-nok-yung", "cape", thai("laem nok yung"), [18.2, 10.9]],
  ["laem-thian", "cape", thai("laem thian"), [50.6, 7.2]],
  ["laem-khluen", "cape", thai("laem khluen"), [62.8, 6.6]],
  ["ao-samphao", "bay", thai("ao samphao"), [6.4, 16]],
  ["ao-rattana", "bay", names("Ао Раттанавари", "Ao Rattanawari", "อ่าวรัตนวารี"), [27.4, 17.4]],
  ["ao-muk", "bay", thai("ao muk"), [36, 17.6]],
  ["ao-insi", "bay", thai("ao insi"), [55.6, 9.2]],
  ["gulf", "sea", names("Сиамский залив", "Gulf of Thailand", "อ่าวไทย"), [26, 5]],
  ["khao-mok", "peak", thai("khao mok"), [38.4, 49.4]],
  ["khao-chong-lom", "peak", thai("khao chong lom"), [47.2, 39]],
  ["khao-krarok", "peak", thai("khao krarok"), [58, 47.6]],
  ["khao-rakhang", "peak", thai("khao rakhang"), [25, 52.6]],
  ["khao-tao", "peak", thai("khao tao"), [22.1, 31]],
  ["khao-nok-yung", "peak", thai("khao nok yung"), [18.8, 13.6]],
  ["khao-insi", "peak", thai("khao insi"), [50.8, 11.2]],
  ["khao-khwai", "peak", thai("khao khwai"), [5.4, 40]],
  ["khao-phloi-daeng", "peak", thai("khao phloi daeng"), [60, 27]],
  ["khao-samo", "peak", thai("khao samo"), [10.6, 6.2]],
];

export function nameLandforms(ground: Ground): Landform[] {
  // Five decimals of a degree are about a metre on the ground.
  const round = (v: number) => Math.round(v * 1e5) / 1e5;
  const make = (key: string, kind: Landform["kind"], name: Names, at: Pt): Landform => {
    let top = at;
    if (kind === "peak") {
      // Searches a square of 1.5 km to each side in steps of 50 m, so the label and the height
      // belong to the highest ground found there. Something higher just outside the square is not
      // seen.
      for (let dx = -1.5; dx <= 1.5; dx += 0.05) {
        for (let dy = -1.5; dy <= 1.5; dy += 0.05) {
          const p: Pt = [at[0] + dx, at[1] + dy];
          // Only strictly higher ground replaces the best so far, so on level ground the listed
          // place stands.
          if (ground.heightM(p[0], p[1]) > ground.heightM(top[0], top[1])) top = p;
        }
      }
    }
    return {
      id: `land:${key}`,
      kind,
      name,
      lat: round(toLat(top[1])),
      lon: round(toLon(top[0])),
      heightM: kind === "peak" ? Math.round(ground.heightM(top[0], top[1])) : null,
    };
  };
  // The label goes to the point six tenths through the list of points, not of the length: with 10
  // points that is index 6. A river without a name stops the run here and does not reach the map
  // unnamed.
  const rivers = ground.terrain.rivers.map((r) => {
    const name = WATER_NAMES[r.key];
    if (!name) throw new Error(`the river ${r.key} has no name`);
    return make(r.key, "river", name, r.line[Math.floor(r.line.length * 0.6)] as Pt);
  });
  // Rivers and the lake take their names from WATER_NAMES, so the same water is called the same
  // wherever that table is used.
  return [
    ...NAMED.map((row) => make(...row)),
    ...rivers,
    make("pa-mok-reservoir", "lake", WATER_NAMES.lake as Names, [33, 46.6]),
  ];
}
