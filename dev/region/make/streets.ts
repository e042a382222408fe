// Streets of towns and lanes of villages. A town is made of quarters; each quarter's streets follow
// the road it grew along, so the grid bends with the coast and no two quarters line up.

import { type Chance, noise } from "./chance.ts";
import type { Ground } from "./ground.ts";
import type { Way } from "./network.ts";
import { PLAN } from "./plan.ts";
import { dist, lengthKm, mix, offSegment, type Pt, resample, soften } from "./plane.ts";
import type { Settlement } from "./settlements.ts";
import type { Trail } from "./trails.ts";

/** A street's key tells where it runs: quarter, along or across the main road, and its place in the row. */
export type StreetKey = { town: string; quarter: number; along: boolean; row: number; main: string };
export type Street = Way & { key: StreetKey };

/**
 * One noise field for all settlements, fixed by the plan's seed.
 */
const edgeNoise = noise(`${PLAN.seed}/town-edge`, 2);

/**
 * `at` is the middle, a point of the main road whose id is `main`. Streets are laid out in
 * distances along and beside `spine`, `blockKm` apart and up to `depthKm` away.
 */
type Quarter = { at: Pt; spine: Pt[]; main: string; blockKm: number; depthKm: number };

/**
 * Picks the quarters first, then meshes each one with its own `inside` test, which needs the full
 * list of quarters to draw the borders between them. Without a road near the settlement there are
 * no streets.
 */
export function layStreets(ground: Ground, s: Settlement, trails: readonly Trail[], draw: Chance): Street[] {
  const near = trails.filter(
    (t) => !t.road.startsWith("m") && t.line.some((p) => dist(p, s.at) < s.radiusKm + 0.4),
  );
  if (near.length === 0) return [];
  const quarters = pickQuarters(s, near, draw);
  const out: Street[] = [];
  quarters.forEach((quarter, q) => {
    const others = quarters.filter((o) => o !== quarter);
    const inside = (p: Pt) => {
      // The noise makes the town's edge ragged: at 0 it lies at 0.82 of the radius, at 0.5 at
      // 1.03.
      const reach = s.radiusKm * (0.82 + 0.42 * edgeNoise(p[0] / 0.7, p[1] / 0.7));
      const own = dist(p, quarter.at);
      // A point goes to the quarter with the nearest middle, with 30 m of slack: at 0.50 km from
      // its own and 0.48 km from another it still passes. `draw.next()` is reached only if the
      // tests before it pass, so reordering them changes which random numbers later streets get.
      return (
        dist(p, s.at) < reach &&
        own < quarter.depthKm &&
        others.every((o) => dist(p, o.at) > own - 0.03) &&
        ground.dry(p[0], p[1]) &&
        ground.shoreKm(p[0], p[1]) > 0.06 &&
        ground.riverKm(p[0], p[1]) > 0.05 + 0.03 * draw.next() &&
        ground.heightM(p[0], p[1]) < 140
      );
    };
    out.push(...mesh(quarter, q, s, inside, near, draw));
  });
  return out;
}

function pickQuarters(s: Settlement, near: readonly Trail[], draw: Chance): Quarter[] {
  const spots = near.flatMap((t) => t.line.filter((p) => dist(p, s.at) < s.radiusKm).map((p) => ({ p, t })));
  // An upper limit: a short road runs out of spots far enough apart before this is reached.
  const wanted = s.kind === "city" ? 9 : s.kind === "town" ? 3 : 1;
  const apart = s.kind === "city" ? 1.15 : 0.8;
  const out: Quarter[] = [];
  // The spot nearest the centre comes first and so is sure of a quarter; the rest follow in random
  // order. That spot turns up again among the shuffled ones but is then refused, being 0 km from
  // its own quarter.
  const order = [
    ...spots.sort((a, b) => dist(a.p, s.at) - dist(b.p, s.at)).slice(0, 1),
    ...draw.shuffled(spots),
  ];
  for (const { p, t } of order) {
    if (out.length >= wanted) break;
    if (out.some((q) => dist(q.at, p) < apart)) continue;
    const first = out.length === 0;
    // The first quarter of a town or city has blocks 15% smaller, so 0.12 km becomes 0.102.
    const block =
      s.kind === "village" ? draw.between(0.1, 0.16) : draw.between(0.095, 0.15) * (first ? 0.85 : 1);
    out.push({
      at: p,
      spine: spineOf(t, p, s.radiusKm + 0.8),
      main: t.road,
      blockKm: block,
      depthKm: s.kind === "city" ? 1.9 : s.radiusKm * 1.1,
    });
  }
  return out;
}

/** The main road near the quarter, with its small bends taken out and its ends drawn on straight. */
function spineOf(t: Trail, at: Pt, reachKm: number): Pt[] {
  let near = 0;
  t.line.forEach((p, i) => {
    if (dist(p, at) < dist(t.line[near] as Pt, at)) near = i;
  });
  // Walks outward from the nearest vertex until the road is `reachKm` away on each side, or ends.
  let lo = near;
  let hi = near;
  while (lo > 0 && dist(t.line[lo] as Pt, at) < reachKm) lo--;
  while (hi < t.line.length - 1 && dist(t.line[hi] as Pt, at) < reachKm) hi++;
  const part = t.line.slice(lo, hi + 1);
  // A single vertex gives no direction, so a straight east-west line stands in.
  if (part.length < 2) return [[at[0] - 1, at[1]], at, [at[0] + 1, at[1]]];
  const line = soften(resample(part, 0.06), 90);
  // Carries the line on beyond `b` by `reachKm`, in the direction from `a` to `b`.
  const grow = (a: Pt, b: Pt): Pt => {
    const d = dist(a, b) || 1;
    return [b[0] + ((b[0] - a[0]) / d) * reachKm, b[1] + ((b[1] - a[1]) / d) * reachKm];
  };
  // The direction is taken over up to five points, about 0.3 km, so a kink in the last segment
  // does not swing the whole extension.
  const k = Math.min(line.length - 1, 5);
  return resample(
    [
      grow(line[k] as Pt, line[0] as Pt),
      ...line,
      grow(line[line.length - 1 - k] as Pt, line[line.length - 1] as Pt),
    ],
    0.05,
  );
}

function mesh(
  quarter: Quarter,
  q: number,
  s: Settlement,
  inside: (p: Pt) => boolean,
  mains: readonly Trail[],
  draw: Chance,
): Street[] {
  const { spine } = quarter;
  const total = lengthKm(spine);
  // Turns kilometres along the spine into vertex indexes. This holds because `spineOf` resamples
  // to an even spacing.
  const stepKm = total / (spine.length - 1);
  let here = 0;
  spine.forEach((p, i) => {
    if (dist(p, quarter.at) < dist(spine[here] as Pt, quarter.at)) here = i;
  });
  const wobble = noise(`${PLAN.seed}/${s.key}/${q}`, 2);
  /** Along the spine by u, to its left by v, both in km from the quarter's middle. */
  const at = (u: number, v: number): Pt => {
    // Kept between 1 and the last index but one, so the vertices before and after both exist. With
    // `here` 40, a step of 0.05 and `u` 0.12, `f` is 42.4: four tenths of the way from vertex 42
    // to 43.
    const f = Math.min(spine.length - 2, Math.max(1, here + u / stepKm));
    const i = Math.floor(f);
    const a = spine[i] as Pt;
    const b = spine[i + 1] as Pt;
    const p = mix(a, b, f - i);
    const prev = spine[i - 1] as Pt;
    const dx = b[0] - prev[0];
    const dy = b[1] - prev[1];
    const len = Math.hypot(dx, dy) || 1;
    const bent = 0.035 * wobble(u * 1.6, v * 1.6);
    return [p[0] - (dy / len) * (v + bent) + bent * 0.6, p[1] + (dx / len) * (v + bent)];
  };
  // Offsets in ascending order, 0 among them. The order matters, since `walk` joins neighbours
  // into blocks; the spacing varies from 0.75 to 1.4 of `size` after the first row on each side.
  const rows = (reach: number, size: number) => {
    const out = [0];
    for (let v = size; v < reach; v += size * draw.between(0.75, 1.4)) out.push(v);
    for (let v = -size; v > -reach; v -= size * draw.between(0.75, 1.4)) out.unshift(v);
    return out;
  };
  const village = s.kind === "village";
  const reach = quarter.depthKm;
  const us = rows(reach, quarter.blockKm * (village ? 1 : 1.15));
  const vs = village ? rows(Math.min(reach, 0.3), 0.15) : rows(reach, quarter.blockKm);
  // Slides the grid along the spine. Both directions in `walk` add it to the spine coordinate,
  // which makes a row and a cross street meet in exactly the same point.
  const shift = draw.between(-0.3, 0.3) * quarter.blockKm;

  // Tells whether a block would double a main road: its middle lies within 50 m of one and the two
  // run within about 45 degrees of each other. Streets that cross the road at a steeper angle
  // pass.
  const nearMain = (a: Pt, b: Pt): boolean => {
    const mid = mix(a, b, 0.5);
    const len = dist(a, b) || 1;
    for (const t of mains) {
      for (let i = 1; i < t.line.length; i++) {
        const c = t.line[i - 1] as Pt;
        const d = t.line[i] as Pt;
        if (Math.abs(c[0] - mid[0]) > 0.3 || Math.abs(c[1] - mid[1]) > 0.3) continue;
        const along = Math.abs(
          ((b[0] - a[0]) * (d[0] - c[0]) + (b[1] - a[1]) * (d[1] - c[1])) / (len * (dist(c, d) || 1)),
        );
        const off = offSegment(mid, c, d);
        if (off < 0.05 && along > 0.7) return true;
      }
    }
    return false;
  };

  const out: Street[] = [];
  // Whole rows are kept or left out together, and gaps come in runs: single missing blocks look like noise.
  const walk = (along: boolean, fixed: readonly number[], moving: readonly number[]) => {
    fixed.forEach((f, row) => {
      // A village keeps its row along the spine and drops other rows six times in ten; cross lanes
      // are dropped about one time in three.
      if (village && (along ? f !== 0 && draw.next() < 0.6 : draw.next() < 0.35)) return;
      let line: Pt[] = [];
      let gap = 0;
      const flush = () => {
        if (line.length > 1) {
          // Pieces of a broken row share one road id, by which `nameStreets` gives them a single
          // name. The slash in it is also how `builtUp` tells streets from through roads.
          out.push({
            road: `${s.key}/${q}/${along ? "a" : "c"}${row}`,
            cls: !village && row % 5 === 2 && along ? "tertiary" : "residential",
            line,
            key: { town: s.key, quarter: q, along, row, main: quarter.main },
          });
        }
        line = [];
      };
      for (let k = 1; k < moving.length; k++) {
        const m0 = moving[k - 1] as number;
        const m1 = moving[k] as number;
        // Two inner points let the block bend with the spine. The first point is left out when a
        // line goes on, as it equals the last one of the block before.
        const points: Pt[] = [0, 1 / 3, 2 / 3, 1].map((t) => {
          const m = m0 + (m1 - m0) * t;
          return along ? at(m + shift, f) : at(f + shift, m);
        });
        // A gap of 2 leaves out this block and the next; on the third the count drops to 0 and the
        // block is kept without a new draw.
        if (gap > 0) gap--;
        else if (draw.next() < (village ? 0.22 : along ? 0.09 : 0.13)) gap = draw.int(1, 2);
        // On the inside of a bend the rows run together like a fan.
        const [u, v] = along ? [m1, f] : [f, m1];
        // Measures what 50 m along the spine come to at this offset; below 33 m the cross streets
        // would crowd together.
        const squeezed = dist(at(u + shift, v), at(u + shift + 0.05, v)) < 0.033;
        if (gap > 0 || squeezed || !points.every(inside) || nearMain(points[0] as Pt, points[3] as Pt))
          flush();
        else line.push(...(line.length === 0 ? points : points.slice(1)));
      }
      // Without this the piece still open at the end of the row would be lost.
      flush();
    });
  };
  walk(true, vs, us);
  walk(false, us, vs);
  return out;
}
