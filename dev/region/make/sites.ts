// Places outside the towns that a road has to reach: piers, beaches, viewpoints, waterfalls. They are
// set on the ground first, each snapped to what it needs, and get their names and stories later.

import type { Ground } from "./ground.ts";
import { dist, type Pt } from "./plane.ts";

type Snap = "shore" | "peak" | "stream" | "slope" | "here";

export type Site = {
  key: string;
  at: Pt;
  /** A position on the road that its own road should lead to. */
  access?: Pt;
  steep?: boolean;
};

type Wish = { key: string; near: Pt; snap: Snap; access?: Pt };

export const SITE_WISHES: Wish[] = [
  { key: "pier-krachao", near: [15.4, 13.6], snap: "shore", access: [16.6, 14] },
  { key: "pier-samo", near: [12, 8.6], snap: "shore", access: [11.3, 8.2] },
  { key: "pier-muk", near: [38.6, 19.6], snap: "shore", access: [39.4, 20.9] },
  { key: "pier-hoi", near: [33, 11.6], snap: "shore", access: [32.6, 10.9] },
];

export function placeSites(ground: Ground): Site[] {
  return SITE_WISHES.map((wish) => {
    const at = snapTo(ground, wish.near, wish.snap);
    const steep = wish.snap === "peak" || wish.snap === "stream" || wish.snap === "slope";
    return { key: wish.key, at, ...(wish.access && { access: wish.access }), ...(steep && { steep }) };
  });
}

/** Looks around the wished position for the best spot of its kind. */
export function snapTo(ground: Ground, near: Pt, snap: Snap, reachKm = 1.6): Pt {
  if (snap === "here") return near;
  let best = near;
  let bestScore = Number.NEGATIVE_INFINITY;
  for (let dx = -reachKm; dx <= reachKm; dx += 0.05) {
    for (let dy = -reachKm; dy <= reachKm; dy += 0.05) {
      const p: Pt = [near[0] + dx, near[1] + dy];
      const away = dist(p, near);
      if (away > reachKm || !ground.dry(p[0], p[1])) continue;
      const high = ground.heightM(p[0], p[1]);
      const score = {
        shore: -Math.abs(ground.shoreKm(p[0], p[1]) - 0.035) * 30 - away,
        peak: high / 40 - away * 0.8,
        stream: -Math.abs(high - 190) / 60 - away,
        slope: -Math.abs(high - 110) / 40 - away,
      }[snap];
      if (score > bestScore) {
        best = p;
        bestScore = score;
      }
    }
  }
  return best;
}
