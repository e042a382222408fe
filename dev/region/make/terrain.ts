// Land, sea, height and water: the ground everything else stands on.

import { noise } from "./chance.ts";
import { DAM, HILLS, ISLANDS, LAKE, PLAN, RIVERS, SHORE } from "./plan.ts";
import { clamp, dist, offSegment, type Pt, resample, smoothstep, soften, spline } from "./plane.ts";

/** The course with half the river's width at each of its points. */
export type RiverLine = { key: string; widthM: number; line: Pt[]; halfKm: number[] };

/**
 * The functions lean on each other: shoreKm decides where the rivers end, and the rivers then
 * press valleys into heightM. heightM takes no account of lakeKm, so a point in the reservoir gets
 * the height of dry ground.
 */
export type Terrain = {
  /** Roughly the kilometres to the shore, positive on land. */
  shoreKm(x: number, y: number): number;
  /**
   * Exactly 0 at sea and at least 1 on land.
   */
  heightM(x: number, y: number): number;
  /** Negative inside the reservoir. */
  lakeKm(x: number, y: number): number;
  /**
   * To the nearest river's middle line. 9 stands for no river in the cells around the point.
   */
  riverKm(x: number, y: number): number;
  /** To the nearest river's edge; below 0 in the water. */
  bankKm(x: number, y: number): number;
  rivers: RiverLine[];
};

const swirl = noise(`${PLAN.seed}/swirl`, 3);
const swirl2 = noise(`${PLAN.seed}/swirl2`, 3);
const rocks = noise(`${PLAN.seed}/rocks`, 4);
const rough = noise(`${PLAN.seed}/rough`, 2);
const relief = noise(`${PLAN.seed}/relief`, 5);
const far = noise(`${PLAN.seed}/far`, 4);
const shape = noise(`${PLAN.seed}/shape`, 3);

const shore = spline(SHORE, 24);
const drawnToX = (SHORE[SHORE.length - 1] as Pt)[0];

/**
 * Runs straight between the spline's points. It takes the first point at or past x, so x has to
 * grow along the drawn shore.
 */
function shoreY(x: number): number {
  if (x >= drawnToX) return (SHORE[SHORE.length - 1] as Pt)[1] + 5 * far(x / 14, 0.5);
  let i = shore.findIndex((p) => p[0] >= x);
  // An x before the first point carries the first segment on backwards; index 0 would have no
  // point before it.
  if (i <= 0) i = 1;
  const a = shore[i - 1] as Pt;
  const b = shore[i] as Pt;
  return a[1] + ((b[1] - a[1]) * (x - a[0])) / (b[0] - a[0]);
}

// The shore's height is asked for millions of times: a table per 50 m is exact enough.
const shoreTable = Float64Array.from({ length: Math.ceil((PLAN.widthKm + 20) * 20) }, (_, i) =>
  shoreY(i / 20 - 10),
);
const shoreAt = (x: number) => {
  // Stopping at length - 2 keeps entry i + 1 inside the table. For x = 2.03, f is 240.6, so the
  // result is 0.4 of entry 240 and 0.6 of entry 241.
  const f = clamp((x + 10) * 20, 0, shoreTable.length - 2);
  const i = Math.floor(f);
  return (shoreTable[i] as number) * (1 - (f - i)) + (shoreTable[i + 1] as number) * (f - i);
};

/** Below 1 inside the ellipse. */
function ellipse(
  x: number,
  y: number,
  e: { at: Pt; longKm: number; wideKm: number; turnDeg: number },
): number {
  const a = (e.turnDeg * Math.PI) / 180;
  const dx = x - e.at[0];
  const dy = y - e.at[1];
  // Turns the offset into the ellipse's own axes and divides by its half axes, which puts the edge
  // at exactly 1.
  const u = (dx * Math.cos(a) + dy * Math.sin(a)) / e.longKm;
  const v = (-dx * Math.sin(a) + dy * Math.cos(a)) / e.wideKm;
  return Math.hypot(u, v);
}

function meander(course: readonly Pt[], widthM: number, key: string): Pt[] {
  const bend = noise(`${PLAN.seed}/river/${key}`, 3);
  const line = resample(spline(course, 16), 0.06);
  const swing = 0.5 + widthM / 130;
  const bent = line.map((p, i): Pt => {
    const a = line[Math.max(0, i - 1)] as Pt;
    const b = line[Math.min(line.length - 1, i + 1)] as Pt;
    const len = dist(a, b) || 1;
    // The swing fades out over 18 points (about 1 km) at the source and 40 at the mouth, so that
    // bending leaves both ends where the plan has them.
    const ends = smoothstep(0, 18, i) * smoothstep(0, 40, line.length - 1 - i);
    const s = swing * 1.9 * bend((i * 0.06) / (0.9 + widthM / 80), 3.7) * ends;
    return [p[0] - ((b[1] - a[1]) / len) * s, p[1] + ((b[0] - a[0]) / len) * s];
  });
  return soften(bent, 3);
}

/**
 * The order inside matters: the rivers are cut off with shoreKm, the grid of reaches is filled
 * from the finished rivers, and heightM asks that grid.
 */
export function makeTerrain(): Terrain {
  const shoreKm = (x: number, y: number) => {
    // Bending the plane before measuring gives bays with hooks, which a height over x never has.
    const wx = x + 3.4 * swirl(x / 7, y / 7) + 0.8 * swirl2(x / 1.9, y / 1.9);
    const wy = y + 3.2 * swirl2(x / 5.2 + 9, y / 5.2) + 0.8 * swirl(x / 1.7, y / 1.7 + 5);
    // Land lies towards larger y.
    let km = (wy - shoreAt(wx)) * 0.86;
    for (const island of ISLANDS) {
      const size = Math.min(island.longKm, island.wideKm);
      const bent = 0.35 * size;
      const e = ellipse(
        x + bent * swirl2(x / size, y / size),
        y + bent * swirl(x / size + 4, y / size),
        island,
      );
      // 1 - e is 0 on the island's edge and 1 in its middle; times the smaller half axis it is
      // roughly kilometres. The maximum adds islands without ever turning land into sea.
      km = Math.max(km, (1 - e) * size);
    }
    // Capes are rocky, bays have long smooth beaches.
    const rocky = smoothstep(-0.1, 0.3, rough(x / 3.4, y / 3.4));
    return km + (0.03 + 0.3 * rocky) * rocks(x / 0.8, y / 0.8);
  };

  const rivers: RiverLine[] = RIVERS.map((r) => {
    const course = meander(r.course, r.widthM, r.key);
    // A little way out to sea, so that no bar closes the mouth; further out it would be a line in the water.
    const sea = course.findIndex((p, i) => i > course.length / 2 && shoreKm(p[0], p[1]) < -0.12);
    const line = sea < 0 ? course : course.slice(0, sea + 1);
    const n = line.length - 1;
    // Half the width grows from a quarter at the source to full at the end, and rivers of 40 m or
    // more flare over their last 50 points. For 80 m that is 0.01 km at the source and 0.04 × 2.6
    // = 0.104 km at the mouth, give or take 16 percent for the ripple.
    const halfKm = line.map((_, i) => {
      const mouth = r.widthM < 40 ? 0 : Math.max(0, 1 - (n - i) / 50);
      return (
        (r.widthM / 2000) *
        (0.25 + 0.75 * (i / n)) *
        (1 + 1.6 * mouth * mouth) *
        (1 + 0.16 * Math.sin(i * 0.7))
      );
    });
    return { key: r.key, widthM: r.widthM, line, halfKm };
  });

  type Reach = { a: Pt; b: Pt; halfKm: number };
  // Reaches are filed by the square kilometre in which they start, so a query looks at nine cells
  // and not at every river.
  const reaches = new Map<number, Reach[]>();
  const cell = (x: number, y: number) => Math.floor(x) * 1000 + Math.floor(y);
  for (const r of rivers) {
    for (let i = 1; i < r.line.length; i++) {
      const a = r.line[i - 1] as Pt;
      const reach = { a, b: r.line[i] as Pt, halfKm: r.halfKm[i] as number };
      const key = cell(a[0], a[1]);
      const list = reaches.get(key);
      if (list) list.push(reach);
      else reaches.set(key, [reach]);
    }
  }
  // Reliable up to about 1 km. A river further off may lie outside the nine cells, and then the
  // answer can be as much as 9.
  const nearestReach = (x: number, y: number, measure: (km: number, reach: Reach) => number) => {
    let best = 9;
    for (let i = -1; i <= 1; i++) {
      for (let j = -1; j <= 1; j++) {
        for (const reach of reaches.get(cell(x + i, y + j)) ?? [])
          best = Math.min(best, measure(offSegment([x, y], reach.a, reach.b), reach));
      }
    }
    return best;
  };
  const riverKm = (x: number, y: number) => nearestReach(x, y, (km) => km);
  // Subtracting inside the measure lets a wide river win over a narrow one whose middle line is
  // closer.
  const bankKm = (x: number, y: number) => nearestReach(x, y, (km, reach) => km - reach.halfKm);

  const lakeKm = (x: number, y: number) => {
    let pull = 0;
    // For one pool the cube and the cube root cancel out: radius 2 at distance 4 gives (1 - 0.5) ×
    // 1.1 = 0.55 km. Where pools are close their pulls add up and the water runs together. The
    // floor of 0.05 avoids dividing by 0 at a pool's centre.
    for (const pool of LAKE) pull += (pool.radiusKm / Math.max(0.05, dist([x, y], pool.at))) ** 3;
    const edge = (1 - Math.cbrt(pull)) * 1.1 + 0.42 * shape(x / 0.9, y / 0.9);
    // The dam cuts the water off in a straight line.
    return Math.max(edge, DAM[1] + 0.12 - y);
  };

  const heightM = (x: number, y: number) => {
    const inland = shoreKm(x, y);
    if (inland <= 0) return 0;
    let hills = 0;
    const grain = relief(x / 3.2, y / 3.2);
    for (const hill of HILLS) {
      const e = ellipse(x + 0.8 * swirl(x / 3, y / 3), y + 0.8 * swirl2(x / 3, y / 3), hill);
      // At 2.4 only about 0.0002 of the peak is left, so the cut leaves no visible step.
      if (e < 2.4) hills += hill.peakM * Math.exp(-1.5 * e * e) * (1 + 0.9 * grain);
    }
    for (const island of ISLANDS) {
      const e = ellipse(x, y, island);
      if (e < 1.6) hills += island.peakM * Math.exp(-2.6 * e * e) * (1 + 0.5 * relief(x / 0.9, y / 0.9));
    }
    // Beyond the drawn part hills come from the seed alone.
    const beyond = smoothstep(0, 14, Math.max(x - 66, y - 58));
    if (beyond > 0) hills += Math.max(0, far(x / 9, y / 9) - 0.15) * 900 * beyond;
    // Crests run where the noise crosses 0; from 0.385 either way the ridge is 0. Hills are thus
    // scaled by 0.62 to 1.24.
    const ridge = 1 - Math.min(1, 2.6 * Math.abs(relief(x / 2.6 + 40, y / 2.6)));
    hills *= 0.62 + 0.62 * ridge;
    // Within 100 m of a river only 12 percent of the hills' height remains; from 1.3 km on all of
    // it does.
    const valley = smoothstep(0.1, 1.3, riverKm(x, y));
    const plain = 3 + 2.1 * Math.min(inland, 26) + 5 * relief(x / 5 + 7, y / 5);
    // The first 250 m rise from the water's edge: at 0.1 km inland the height is 0.4 of its full
    // value.
    return Math.max(1, Math.min(1, inland / 0.25) * (plain + Math.max(0, hills) * (0.12 + 0.88 * valley)));
  };

  return { shoreKm, heightM, lakeKm, riverKm, bankKm, rivers };
}
