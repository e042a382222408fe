// Places outside the towns that a road has to reach: piers, beaches, viewpoints, waterfalls. Each is
// set on the spot that suits it before the roads are laid.

import type { Ground } from "./ground.ts";
import { dist, type Pt } from "./plane.ts";
import type { Settlement } from "./settlements.ts";
import { TALES } from "./tales/index.ts";
import type { Tale } from "./tales/tale.ts";

export type Site = {
  key: string;
  at: Pt;
  /** Its road is an unpaved track. */
  steep: boolean;
  /** What stands there: a sight with a tale, or the pier or beach of a settlement. */
  tale?: Tale;
  pierOf?: Settlement;
  beachOf?: Settlement;
};

/** Keys of the piers that the ferries use. */
export const FERRY_PIERS = { samo: "ko-samo", hoi: "ko-hoi", west: "hin-nok-yung", east: "hat-muk" };

export function placeSites(ground: Ground, settlements: readonly Settlement[]): Site[] {
  const sites: Site[] = [];
  for (const tale of TALES) {
    if (tale.snap === "town") continue;
    const steep = tale.snap === "peak" || tale.snap === "stream" || tale.snap === "slope";
    sites.push({ key: tale.key, at: snapTo(ground, tale.near, tale.snap), steep, tale });
  }
  for (const s of settlements) {
    if (ground.shoreKm(s.at[0], s.at[1]) > 1.25 || s.character === "river") continue;
    const pier = snapTo(ground, s.at, "shore");
    sites.push({ key: `pier-${s.key}`, at: pier, steep: false, pierOf: s });
    const beach = [0.9, -0.9]
      .map((side) => spotNear(ground, besides(pier, s.at, side), "shore", 0.6))
      .find((p) => p && sites.every((o) => dist(o.at, p) > 0.7));
    if (beach) sites.push({ key: `beach-${s.key}`, at: beach, steep: false, beachOf: s });
  }
  return sites;
}

/** A point along the shore from the pier, to one side of the village. */
function besides(pier: Pt, village: Pt, km: number): Pt {
  const len = dist(pier, village) || 1;
  return [pier[0] - ((village[1] - pier[1]) / len) * km, pier[1] + ((village[0] - pier[0]) / len) * km];
}

function snapTo(ground: Ground, near: Pt, snap: Tale["snap"]): Pt {
  const found = spotNear(ground, near, snap, 1.6);
  if (!found) throw new Error(`no ${snap} near ${near.join(", ")}`);
  return found;
}

/** Looks around the wished position for the best spot of its kind. */
function spotNear(ground: Ground, near: Pt, snap: Tale["snap"], reachKm: number): Pt | null {
  let best: Pt | null = null;
  let bestScore = Number.NEGATIVE_INFINITY;
  for (let dx = -reachKm; dx <= reachKm; dx += 0.05) {
    for (let dy = -reachKm; dy <= reachKm; dy += 0.05) {
      const p: Pt = [near[0] + dx, near[1] + dy];
      const away = dist(p, near);
      if (away > reachKm || !ground.dry(p[0], p[1]) || ground.riverKm(p[0], p[1]) < 0.08) continue;
      const high = ground.heightM(p[0], p[1]);
      const score = {
        shore: -Math.abs(ground.shoreKm(p[0], p[1]) - 0.04) * 30 - away,
        peak: high / 40 - away * 0.8,
        stream: -Math.abs(high - 190) / 60 - away,
        slope: -Math.abs(high - 110) / 40 - away,
        here: -away,
        town: -away,
      }[snap];
      if (score > bestScore) {
        best = p;
        bestScore = score;
      }
    }
  }
  return best;
}
