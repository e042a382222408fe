// The rest of the world around the region, roughly: the farther away, the fewer points. It is the real one,
// with the region's own shore set into its coast. Run it after generate.ts has changed the shore:
//
//   npm install --no-save world-atlas@2.0.2 && npx node dev/region/make/world.ts
//
// The atlas is made from Natural Earth, which is in the public domain.

import { readFileSync } from "node:fs";
import { distanceM, insideRings, type Line, METRES_PER_DEGREE } from "../geo.ts";
import { COARSE, packLine, writeRows } from "../pack.ts";
import * as region from "../region.ts";
import { outline, type Shape } from "./areas.ts";
import { noise } from "./chance.ts";
import { FAR_ROADS } from "./farRoads.ts";
import { PLAN } from "./plan.ts";
import { type Pt, smoothstep, spline, toLat, toLon } from "./plane.ts";
import { makeTerrain } from "./terrain.ts";

/**
 * Longitude comes first, as in the atlas and in flat lines. `insideRings`, `distanceM` and the
 * `via` of the far roads take latitude first, so the order has to be swapped at each of those
 * borders.
 */
type Position = [lon: number, lat: number];

interface Geometry {
  type: "Polygon" | "MultiPolygon" | "GeometryCollection";
  /** Numbers of arcs; below 0 the arc `~n` backwards. */
  arcs?: number[][] | number[][][];
  geometries?: Geometry[];
}
interface Atlas {
  transform: { scale: Position; translate: Position };
  arcs: Position[][];
  objects: { land: Geometry; countries: Geometry };
}

const atlas = JSON.parse(
  readFileSync(new URL("../../../node_modules/world-atlas/countries-10m.json", import.meta.url), "utf8"),
) as Atlas;

/**
 * Each point in an arc is stored as the step from the one before, in whole numbers, so x and y
 * start from 0 for every arc and add up. Steps of [5, 5] and [2, -1] give 5, 5 and then 7, 4; only
 * these sums are scaled and shifted into degrees.
 */
const arcs = atlas.arcs.map((arc) => {
  const { scale, translate } = atlas.transform;
  let [x, y] = [0, 0];
  return arc.map(([dx, dy]): Position => {
    x += dx;
    y += dy;
    return [x * scale[0] + translate[0], y * scale[1] + translate[1]];
  });
});

const MIDDLE = region.placeById("place:rattanawari") as region.Place;
/** Of what is a hundred kilometres away, three hundred metres do not matter; the region's own shore is exact. */
const toleranceM = ([lon, lat]: Position): number =>
  Math.max(3, (distanceM(MIDDLE.lat, MIDDLE.lon, lat, lon) - 46_000) * 0.006);

/** The points that matter; `keep` says how many metres off the others may be. */
function thinned(line: readonly Position[]): Position[] {
  // Marks the points to keep. Both ends are always marked, so lines that meet at their ends still
  // meet after thinning.
  const out: boolean[] = new Array(line.length).fill(false);
  out[0] = true;
  out[line.length - 1] = true;
  const jobs: [number, number][] = [[0, line.length - 1]];
  for (let job = jobs.pop(); job; job = jobs.pop()) {
    const [first, last] = job;
    // Starting at 1 means that only a point farther off than its own tolerance can win. The
    // tolerance is 3 m up to 46.5 km from the middle and grows by 6 m per kilometre after that:
    // 324 m at 100 km.
    let worst = 1;
    let at = -1;
    for (let i = first + 1; i < last; i++) {
      const off = offM(line[i] as Position, line[first] as Position, line[last] as Position);
      const share = off / toleranceM(line[i] as Position);
      if (share > worst) [worst, at] = [share, i];
    }
    // Everything between the two ends is within tolerance, so the stretch becomes one straight
    // line. Otherwise the worst point is kept and both halves are looked at again.
    if (at < 0) continue;
    out[at] = true;
    jobs.push([first, at], [at, last]);
  }
  return line.filter((_, i) => out[i]);
}

/**
 * Metres from a point to a stretch, not to the endless line through it: `t` is held between 0 and
 * 1, so past an end the distance to that end counts. Longitudes are first narrowed by the cosine
 * of the latitude. If both ends are the same, `t` is 0 and the distance to that one point is
 * taken.
 */
function offM([x, y]: Position, [x1, y1]: Position, [x2, y2]: Position): number {
  const narrow = Math.cos((y * Math.PI) / 180);
  const [dx, dy] = [(x2 - x1) * narrow, y2 - y1];
  const [px, py] = [(x - x1) * narrow, y - y1];
  const length2 = dx * dx + dy * dy;
  const t = length2 ? Math.max(0, Math.min(1, (px * dx + py * dy) / length2)) : 0;
  return Math.hypot(px - t * dx, py - t * dy) * METRES_PER_DEGREE;
}

const lineOf = (numbers: readonly number[]): Position[] =>
  numbers.flatMap((number, i) => {
    // `~` turns -1 into 0 and -3 into 2. `toReversed` makes a copy, which matters because the
    // neighbour on the other side uses the same arc forwards.
    const arc = number < 0 ? (arcs[~number] ?? []).toReversed() : (arcs[number] ?? []);
    // An arc begins where the one before it ended, so its first point is dropped to avoid a
    // double.
    return i ? arc.slice(1) : arc;
  });

/**
 * Flattens collections of any depth into polygons, each a list of rings, each a list of arc
 * numbers. A single polygon is wrapped in a list so that callers see one shape of data.
 */
const polygonsOf = (geometry: Geometry): number[][][] => {
  if (geometry.geometries) return geometry.geometries.flatMap(polygonsOf);
  return (geometry.type === "Polygon" ? [geometry.arcs] : geometry.arcs) as number[][][];
};

// ---- the coast

/** The shore as the region has it, from west to east, without the straight edges of what is drawn. */
function ownShore(): Position[] {
  // The mainland is taken to be the land whose outer ring has the most points, not the largest
  // area.
  const mainland = region
    .surfaces()
    .filter(({ kind }) => kind === "land")
    .map(({ rings }) => rings[0] ?? [])
    .sort((a, b) => b.length - a.length)[0];
  if (!mainland) throw new Error("The region has no land");
  const all: Position[] = [];
  for (let i = 0; i < mainland.length; i += 2) all.push([mainland[i] as number, mainland[i + 1] as number]);
  // The limits are drawn in by a thousandth of a degree, so that points on the straight west, east
  // and north edges fail the test below. The south has no such limit.
  const west = Math.min(...all.map(([lon]) => lon)) + 0.001;
  const east = Math.max(...all.map(([lon]) => lon)) - 0.001;
  const north = Math.max(...all.map(([, lat]) => lat)) - 0.001;
  const isShore = ([lon, lat]: Position) => lon > west && lon < east && lat < north;
  // Finds the last edge point before the shore begins. The ring may start in the middle of the
  // shore; turning it to begin just after this point puts the shore in one unbroken run. With edge
  // points at 0 and 1 and shore from 2 on, the ring then starts at 2.
  const start = all.findIndex((position, i) => !isShore(position) && isShore(all[i + 1] ?? position));
  const turned = [...all.slice(start + 1), ...all.slice(0, start + 1)].filter(isShore);
  const [first = [0, 0], last = [0, 0]] = [turned[0], turned.at(-1)];
  return first[0] < last[0] ? turned : turned.toReversed();
}

const wobble = noise(`${PLAN.seed}/coast`, 4);

/** A piece of coast between two places that nobody drew. */
function coastBetween(from: Position, to: Position): Position[] {
  const steps = 60;
  const sway = Math.hypot(to[0] - from[0], to[1] - from[1]) * 0.16;
  return Array.from({ length: steps - 1 }, (_, i): Position => {
    const t = (i + 1) / steps;
    const off = sway * Math.sin(Math.PI * t) * wobble(t * 5 + from[0], from[1]);
    return [
      from[0] + (to[0] - from[0]) * t - (to[1] - from[1]) * (off / sway) * 0.16,
      from[1] + (to[1] - from[1]) * t + (to[0] - from[0]) * (off / sway) * 0.16,
    ];
  });
}

/** Between these the real coast gives way to the region's. */
const WEST_LON = 101.36;
const EAST: Position = [102.42, 12.25];

/**
 * Cuts the stretch between the western and the eastern anchor out of the ring and puts the
 * region's shore there, with an invented piece of coast on either side.
 */
function withOwnShore(ring: Position[]): Position[] {
  const near = ([lon, lat]: Position) => lat > 11.9 && lat < 13.2 && lon > 100.9 && lon < 102.9;
  const shore = ownShore();
  // The mainland lies to the left or to the right of its outline: seen from the west, the coast runs east or comes back.
  const wests = ring.flatMap((position, i) => (near(position) && position[0] < WEST_LON ? [i] : []));
  const easts = ring.flatMap((position, i) =>
    near(position) && position[0] > EAST[0] - 0.1 && position[1] < EAST[1] + 0.05 ? [i] : [],
  );
  if (!wests.length || !easts.length) throw new Error("The coast is not where it should be");
  // The anchors must be the two that face each other across the gap. With western points at 10 to
  // 20 and eastern ones at 50 to 60 the ring runs east, 20 and 50 are taken, and 21 to 49 are
  // replaced. In a ring that runs the other way the choice is mirrored and the new piece is
  // reversed.
  const runsEast = (wests[0] as number) < (easts[0] as number);
  const west = runsEast ? Math.max(...wests) : Math.min(...wests);
  const east = runsEast ? Math.min(...easts) : Math.max(...easts);
  const [from, to] = [ring[west] as Position, ring[east] as Position];
  const own = [
    ...coastBetween(from, shore[0] as Position),
    ...shore,
    ...coastBetween(shore.at(-1) as Position, to),
  ];
  return runsEast
    ? [...ring.slice(0, west + 1), ...own, ...ring.slice(east)]
    : [...ring.slice(0, east + 1), ...own.toReversed(), ...ring.slice(west)];
}

const flat = (line: readonly Position[]): Line => line.flat();
const [regionWest, regionEast] = [toLon(-4), toLon(PLAN.widthKm + 4)];
const [regionSouth, regionNorth] = [toLat(-4), toLat(PLAN.heightKm + 4)];
const isInRegion = ([lon, lat]: Position) =>
  lon > regionWest && lon < regionEast && lat > regionSouth && lat < regionNorth;

const lands: Position[][][] = [];
for (const rings of polygonsOf(atlas.objects.land)) {
  const [outer = [], ...holes] = rings.map(lineOf);
  const isMainland = insideRings([flat(outer)], 14.5, 102);
  // Real islands that touch the frame of the region are left out, as the region has its own land
  // there.
  if (!isMainland && outer.some(isInRegion)) continue;
  const shape = [isMainland ? withOwnShore(outer) : outer, ...holes].map((ring) => {
    // A closed ring starts and ends at one point, which gives the thinning no stretch to measure
    // against. Two halves give it a second fixed point; the point they share is dropped from the
    // second half.
    const half = Math.floor(ring.length / 2);
    return [...thinned(ring.slice(0, half + 1)), ...thinned(ring.slice(half)).slice(1)];
  });
  // An island of three points is none.
  const kept = shape.filter((ring) => ring.length > 5);
  // If the outer ring was too small, the whole polygon goes, or its first hole would take the
  // place of the outline.
  if (kept[0] === shape[0]) lands.push(kept);
}

// ---- borders: what two countries share

const owners = new Map<number, number>();
for (const rings of polygonsOf(atlas.objects.countries))
  for (const number of rings.flat()) {
    // Two neighbours run along their border in opposite directions, so both forms of the number
    // must count as one arc. A coast arc is counted once and falls out below.
    const arc = number < 0 ? ~number : number;
    owners.set(arc, (owners.get(arc) ?? 0) + 1);
  }
const borders = [...owners].filter(([, count]) => count > 1).map(([arc]) => thinned(arcs[arc] ?? []));

// ---- woods and fields: around the region as in it, farther away only the great forests

const AROUND_KM = 60;
const FAR_KM = 900;
const terrain = makeTerrain();
const patch = noise(`${PLAN.seed}/patch`, 3);
const hills = noise(`${PLAN.seed}/hills`, 4);
const thinning = noise(`${PLAN.seed}/thinning`, 2);

const outlines = lands
  .map(([outer = []]) => outer)
  .filter((outer) => outer.some(([lon]) => lon > 94 && lon < 111));
/**
 * Points beyond the margin, in degrees, are pushed onto the edge of a square around the middle
 * rather than cut off. The rings stay closed and the same length, and can still be asked what lies
 * inside.
 */
const near = (margin: number) =>
  outlines.map((outer) =>
    flat(
      outer.map(
        ([lon, lat]): Position => [
          Math.max(MIDDLE.lon - margin, Math.min(MIDDLE.lon + margin, lon)),
          Math.max(MIDDLE.lat - margin, Math.min(MIDDLE.lat + margin, lat)),
        ],
      ),
    ),
  );

/** Kilometres outside what the region itself draws; below 0 inside. */
function outsideKm(x: number, y: number): number {
  // Both values are distances past the nearer edge, below 0 between the edges. Beyond a corner
  // they combine: 3 km and 4 km past make 5 km.
  const east = Math.max(-2.9 - x, x - PLAN.widthKm - 2.9);
  const north = Math.max(-2.9 - y, y - PLAN.heightKm - 2.9);
  return east > 0 && north > 0 ? Math.hypot(east, north) : Math.max(east, north);
}

/** Surfaces that keep off the shore. */
function around(value: (x: number, y: number) => number, marginKm: number, stepKm: number): Shape[] {
  // A degree is about 111 km, so dividing by 90 gives a square somewhat larger than the margin
  // asks for.
  const coasts = near(marginKm / 90);
  const shoreKm = stepKm * 1.6;
  const isDry = (x: number, y: number): boolean =>
    [
      [0, 0],
      [shoreKm, 0],
      [-shoreKm, 0],
      [0, shoreKm],
      [0, -shoreKm],
    ].every(([dx = 0, dy = 0]) => insideRings(coasts, toLat(y + dy), toLon(x + dx)));
  return outline(
    (x, y) => {
      // The shore is only tested where the answer could change the value, because the test goes
      // through all outlines five times.
      const here = value(x, y);
      return here > -0.3 && !isDry(x, y) ? -0.3 : here;
    },
    stepKm,
    { marginKm, leastKm2: 8 * stepKm ** 2, toleranceKm: stepKm / 4 },
  );
}
/**
 * The added hills begin at nothing on the region's edge and reach full height 14 km out, so there
 * is no step where the two meet.
 */
const heightM = (x: number, y: number) =>
  terrain.heightM(x, y) + 420 * Math.max(0, hills(x / 16, y / 16)) * smoothstep(0, 14, outsideKm(x, y));
/**
 * Height alone gives 0 at 85 m and 0.5 at 115 m; the noise then moves the edge of the woods up and
 * down the slopes.
 */
const woods = (x: number, y: number) => (heightM(x, y) - 85) / 60 + 0.9 * patch(x / 1.8, y / 1.8);
/**
 * The value is capped at 0.6 and loses up to 1.8, so nothing above 0 is left once the distance,
 * shifted by noise, reaches 50 km. The region itself gets -1, except for a strip of 0.2 km inside
 * its edge.
 */
const thinner = (value: (x: number, y: number) => number) => (x: number, y: number) => {
  const out = outsideKm(x, y);
  if (out < -0.2) return -1;
  return Math.min(0.6, value(x, y)) - 1.8 * smoothstep(4, 50, out + 26 * thinning(x / 12, y / 12));
};
const forests = around(thinner(woods), AROUND_KM, 0.4);
const patch2 = noise(`${PLAN.seed}/patch2`, 3);
const fields = around(
  thinner((x, y) => {
    const height = heightM(x, y);
    // Fields need ground below 38 m; orchards lie in a band of about 33 to 71 m. Taking the
    // smaller of this and `-woods` leaves them out wherever woods are above 0.
    const field = Math.min((38 - height) / 20, patch(x / 2.6 + 50, y / 2.6) + 0.12);
    const orchard = Math.min(0.55 - Math.abs((height - 52) / 34), patch2(x / 2.2, y / 2.2) + 0.05);
    return Math.min(Math.max(field, orchard), -woods(x, y));
  }),
  AROUND_KM,
  0.4,
);
const farForests = around(
  (x, y) => {
    const out = outsideKm(x, y);
    return (
      hills(x / 110, y / 110) - 0.06 - 0.8 * (1 - smoothstep(8, 50, out)) - 0.8 * smoothstep(500, FAR_KM, out)
    );
  },
  FAR_KM,
  5,
);

const bend = noise(`${PLAN.seed}/bend`, 3);
const PER_STRETCH = 24;
/** Roads wind a little, but not where they join others. */
const roadLine = (via: readonly (readonly [lat: number, lon: number])[]): Position[] => {
  const points = via.map(([lat, lon]): Pt => [lon, lat]);
  const line = spline(points, PER_STRETCH).map(([lon, lat], i): Position => {
    const stretch = Math.floor(i / PER_STRETCH);
    const [[x1, y1], [x2, y2]] = [points[stretch] as Pt, (points[stretch + 1] ?? points[stretch]) as Pt];
    // The sway is 7 percent of the stretch at most before the noise, and nothing at each 24th
    // point, where a place from `via` begins a new stretch. Changing the number of points per
    // stretch in only one spot would move the joints.
    const sway = 0.07 * Math.hypot(x2 - x1, y2 - y1) * Math.sin((Math.PI * (i % PER_STRETCH)) / PER_STRETCH);
    return [lon + sway * bend(lon * 9, lat * 9), lat + sway * bend(lat * 9, lon * 9)];
  });
  return thinned(line);
};

const packed = (line: readonly (Position | Pt)[]) => packLine(line.flat(), COARSE);
const packedShapes = (kind: string, shapes: readonly Shape[]) =>
  shapes.map((rings) => ({
    kind,
    rings: rings.map((ring) => packed(ring.map(([x, y]): Position => [toLon(x), toLat(y)]))),
  }));

// Holes follow the outline within a row's rings, which painting by the even-odd rule turns into
// gaps. Borders of a single point are dropped, as they draw no line.
writeRows("world", [
  ...lands.map((rings) => ({ kind: "land", rings: rings.map(packed) })),
  ...borders.filter((line) => line.length > 1).map((line) => ({ kind: "border", rings: [packed(line)] })),
  ...packedShapes("forest", [...forests, ...farForests]),
  ...packedShapes("field", fields),
  ...FAR_ROADS.map(({ cls, ref, via }) => ({ kind: cls, ref, rings: [packed(roadLine(via))] })),
]);
