// Which roads there are: highways between the towns first, then the coast road, then the lanes that
// tie every village in. Other files here lay the lines, the streets and the junctions.

import { PLOT_M } from "../buildings.ts";
import { FINE, packLine } from "../pack.ts";
import type { RoadClass } from "../types.ts";
import type { Chance } from "./chance.ts";
import type { Ground } from "./ground.ts";
import {
  addRestArea,
  buildRamps,
  divide,
  type Interchange,
  makeRoundabout,
  planInterchange,
} from "./junctions.ts";
import { type Names, names } from "./names.ts";
import { type Edge, joinWays, type Network, type Way } from "./network.ts";
import { PLAN } from "./plan.ts";
import { dist, lengthKm, type Pt, simplify, spline, toLat, toLon } from "./plane.ts";
import type { Settlement } from "./settlements.ts";
import { FERRY_PIERS, type Site } from "./sites.ts";
import { nameStreets } from "./streetNames.ts";
import { layStreets, type Street } from "./streets.ts";
import { markStructures } from "./structures.ts";
import { renumber, tidy } from "./tidy.ts";
import { type Trail, TrailMaker } from "./trails.ts";

export type RoadInfo = { cls: RoadClass; name: Names; ref: string; unpaved?: boolean };
/**
 * The road key ties these together: an edge in net carries it as road, and info must hold an entry
 * for it, or packRoads throws.
 */
export type RoadsMade = {
  net: Network;
  info: Map<string, RoadInfo>;
  restAreas: { key: string; at: Pt }[];
  rows: unknown[];
};

const NONE = names("", "", "");
const road = (cls: RoadClass, ref: string, ru: string, en: string, th: string): RoadInfo => ({
  cls,
  ref,
  name: names(ru, en, th),
});

const ROADS: Record<string, RoadInfo> = {
  m63: road("motorway", "M63", "автомагистраль Пханом Син", "Phanom Sin Motorway", "ทางหลวงพิเศษพนมสินธุ์"),
  t39: road("trunk", "39", "шоссе Тхале Тхонг", "Thale Thong Highway", "ถนนทะเลทอง"),
  p391: road("primary", "391", "дорога Па Мок", "Pa Mok Road", "ถนนป่าหมอก"),
  p392: road("primary", "392", "дорога Суан Удом", "Suan Udom Road", "ถนนสวนอุดม"),
  p393: road("primary", "393", "дорога Ванг Пхикун", "Wang Phikun Road", "ถนนวังพิกุล"),
  s3901: road("secondary", "3901", "дорога Лиап Тхале", "Liap Thale Road", "ถนนเลียบทะเล"),
  s3902: road("secondary", "3902", "дорога Тхунг Кланг", "Thung Klang Road", "ถนนทุ่งกลาง"),
  s3904: road("secondary", "3904", "дорога Хат Мук", "Hat Muk Road", "ถนนหาดมุก"),
  s3905: road("secondary", "3905", "дорога Пак Кхлын", "Pak Khluen Road", "ถนนปากคลื่น"),
  s3903: road("secondary", "3903", "дорога Рим Кхыан", "Rim Khuean Road", "ถนนริมเขื่อน"),
};

const MOTORWAY = "m63";
const TUNNEL_KM = 0.72;

/**
 * The order of the calls counts. maker.onRoad is asked for points beside roads laid earlier, so
 * t39 has to come before s3904 and s3905, and p391 before s3903. Lanes to villages and sites come
 * last, once the highways are down. The via points are kilometres on the plan, and the trails come
 * back in the order in which they were laid.
 */
function layCountryRoads(
  ground: Ground,
  settlements: readonly Settlement[],
  sites: readonly Site[],
): Trail[] {
  const maker = new TrailMaker(ground);
  // A settlement that a road names must exist; a misspelt key stops the whole build here instead
  // of bending the road.
  const at = (key: string): Pt => {
    const found = settlements.find((s) => s.key === key);
    if (!found) throw new Error(`no settlement ${key}`);
    return found.at;
  };
  // The far edges of the plan. Roads that end on E or N leave the map there, so a wider or higher
  // plan stretches their last leg.
  const E = PLAN.widthKm;
  const N = PLAN.heightKm;
  const city = at("rattanawari");

  maker.lay({
    road: "t39",
    via: [
      [0, 23.4],
      [9.2, 22.6],
      [21, 24.6],
      [31, 27],
      [39.8, 22.4],
      [47.2, 24.2],
      [55.6, 17],
      [E, 12.4],
    ],
    slope: 26,
    soft: 60,
    reuse: 1,
  });
  maker.lay({ road: "p391", via: [city, [29.4, 33], [28, 43], [26.6, N]], slope: 20, soft: 20, reuse: 0.6 });
  maker.lay({
    road: "p392",
    via: [city, at("suan-udom"), [56, 35.6], at("laem-insi")],
    slope: 14,
    soft: 16,
    reuse: 0.6,
  });
  maker.lay({
    road: "p393",
    via: [at("tha-samphao"), at("wang-phikun"), [9, N]],
    slope: 20,
    soft: 20,
    reuse: 0.6,
  });
  maker.lay({
    road: "s3901",
    via: [
      [0, 20.8],
      at("tha-samphao"),
      [17.6, 12.4],
      at("pak-khluen"),
      city,
      at("hat-muk"),
      [50.6, 8.2],
      at("laem-insi"),
      [E, 8],
    ],
    slope: 9,
    soft: 7,
    reuse: 1.8,
    seaside: 0.35,
  });
  // The point asked for, [39.8, 22.6], lies 0.2 km from the via point [39.8, 22.4] of t39, so the
  // two lists have to be moved together.
  maker.lay({
    road: "s3904",
    via: [at("hat-muk"), maker.onRoad([39.8, 22.6])],
    slope: 14,
    soft: 12,
    reuse: 0.6,
  });
  maker.lay({
    road: "s3905",
    via: [at("pak-khluen"), maker.onRoad([21, 24.6])],
    slope: 14,
    soft: 12,
    reuse: 0.9,
  });
  maker.lay({
    road: "s3902",
    via: [at("wang-phikun"), [28, 40], at("suan-udom")],
    slope: 14,
    soft: 12,
    reuse: 0.6,
  });
  maker.lay({
    road: "s3903",
    via: [maker.onRoad([28, 42]), [31.6, 43.6], [36.4, 43.4], [39, 39], at("suan-udom")],
    slope: 10,
    soft: 8,
    reuse: 0.6,
  });
  maker.lay({
    road: MOTORWAY,
    via: [
      [0, 33],
      [21, 28.6],
      [33, 31.4],
      [45.2, 28.8],
      [48.6, 28.6],
      [E, 21],
    ],
    slope: 5,
    soft: 120,
    reuse: 1,
    apart: true,
  });

  // Island villages stay out, because the nearest town or neighbour would lie across the water.
  // Their short lanes are laid by hand below.
  const villages = settlements.filter((s) => s.kind === "village" && s.character !== "island");
  for (const v of villages) {
    // The same key serves again in the round of neighbours below, so both lanes of a village share
    // one name and class.
    maker.lay({
      road: `x-${v.key}`,
      via: [v.at, nearest(v, settlements, (s) => s.kind !== "village").at],
      slope: 8,
      soft: 6,
      reuse: 0.35,
    });
  }
  maker.lay({
    road: "x-ko-samo",
    via: [at("ko-samo"), [11.6, 6.4], [10, 4.2]],
    slope: 7,
    soft: 5,
    reuse: 0.5,
  });
  maker.lay({ road: "x-ko-hoi", via: [at("ko-hoi"), [31.3, 10]], slope: 7, soft: 5, reuse: 0.5 });
  // Neighbours visit each other; where the way round is short the road that is there will do.
  for (const v of villages)
    maker.lay({
      road: `x-${v.key}`,
      via: [v.at, nearest(v, villages, () => true).at],
      slope: 8,
      soft: 6,
      reuse: 0.5,
    });
  for (const site of sites) {
    const road = maker.onRoad(site.at);
    // Rocks in the sea and far islets have no road to join.
    if (dist(road, site.at) < 7)
      maker.lay({
        road: `site-${site.key}`,
        via: [site.at, road],
        slope: site.steep ? 5 : 9,
        soft: 4,
        reuse: 0.3,
        toWater: true,
      });
  }
  return maker.trails;
}

/**
 * Finds the closest settlement other than v itself that passes the test. On equal distances the
 * earlier one in the list stays, so the order of the settlements can decide a road. It throws when
 * nothing fits, which also happens when a village is the only one in the list.
 */
function nearest(v: Settlement, all: readonly Settlement[], fits: (s: Settlement) => boolean): Settlement {
  let best: Settlement | null = null;
  for (const s of all) if (s !== v && fits(s) && (!best || dist(s.at, v.at) < dist(best.at, v.at))) best = s;
  if (!best) throw new Error(`${v.key} has no neighbour`);
  return best;
}

type Ferry = { key: string; from: string; to: string; bend: Pt; name: Names };
const FERRIES: Ferry[] = [
  {
    key: "ferry-samo",
    from: FERRY_PIERS.west,
    to: FERRY_PIERS.samo,
    bend: [14.2, 10.4],
    name: names("паром на Ко Само", "Ko Samo Ferry", "เรือข้ามฟากเกาะสมอ"),
  },
  {
    key: "ferry-hoi",
    from: FERRY_PIERS.east,
    to: FERRY_PIERS.hoi,
    bend: [36.4, 14.6],
    name: names("паром на Ко Хой", "Ko Hoi Ferry", "เรือข้ามฟากเกาะหอย"),
  },
];

/**
 * Gathers all ways first (country roads, streets, ferries, footbridge), joins them into one net,
 * and then changes that net in place step by step. Each road key gets its entry in info before
 * packing, since packRoads looks up every road that an edge names. The steps after joinWays build
 * on each other, so their order should be kept.
 */
export function makeRoads(
  ground: Ground,
  settlements: readonly Settlement[],
  sites: readonly Site[],
  draw: Chance,
): RoadsMade {
  const info = new Map(Object.entries(ROADS));
  const trails = layCountryRoads(ground, settlements, sites);
  const ways: Way[] = [];
  for (const trail of trails) {
    // A village can have two trails under one key; the entry is made for the first and reused for
    // the second.
    if (!info.has(trail.road)) info.set(trail.road, laneInfo(trail.road, settlements, sites));
    ways.push({
      road: trail.road,
      cls: (info.get(trail.road) as RoadInfo).cls,
      line: trail.line,
      apart: trail.road === MOTORWAY,
    });
  }
  // The streets are given the trails, so the country roads must be laid by now. The draw is forked
  // under the settlement's key.
  const streets: Street[] = settlements.flatMap((s) => layStreets(ground, s, trails, draw.fork(s.key)));
  nameStreets(streets, settlements, info);
  ways.push(...streets);
  // Ferries start and end exactly at the position of a site that is a pier, so moving the site
  // moves the line. A missing pier throws.
  const pier = (key: string): Pt => {
    const site = sites.find((s) => s.pierOf?.key === key);
    if (!site) throw new Error(`no pier at ${key}`);
    return site.at;
  };
  for (const ferry of FERRIES) {
    info.set(ferry.key, { cls: "ferry", ref: "", name: ferry.name });
    ways.push({
      road: ferry.key,
      cls: "ferry",
      line: spline([pier(ferry.from), ferry.bend, pier(ferry.to)], 10),
    });
  }

  // For walkers and bicycles only; it meets the streets on both banks.
  info.set("footbridge", {
    cls: "path",
    ref: "",
    name: names("Качающийся мост", "Swaying Footbridge", "สะพานโยก"),
  });
  ways.push({
    road: "footbridge",
    cls: "path",
    line: [
      [29.885, 24.675],
      [30.125, 24.577],
    ],
  });

  // Ways pushed after this point would not be in the net.
  const net = joinWays(ways);
  tidy(net);
  placeRoundabouts(net, settlements, info);

  // Plans are made while the motorway is still whole. divide then returns the sides, and
  // buildRamps needs both the plan and the sides. Crossings for which no plan comes back drop out.
  // The key x-khok-phra depends on a drawn village that has taken that name.
  const interchanges = ["p393", "p391", "p392", "x-khok-phra", "p392"]
    .map((crossed) => planInterchange(net, MOTORWAY, crossed))
    .filter((plan): plan is Interchange => plan !== null);
  const sides = divide(net, MOTORWAY, 0.011, 99);
  for (const plan of interchanges) buildRamps(net, MOTORWAY, plan, sides);
  // Comes after divide and buildRamps, so that it sees the motorway's final edges and can pass
  // over the ramps.
  setToll(net, interchanges);
  // One rest area for each direction at the same spot: true gives rest-east, false gives
  // rest-west. The keys differ, the name is shared.
  const restAreas = [true, false].map((forward) => {
    const key = `rest-${forward ? "east" : "west"}`;
    info.set(key, {
      cls: "service",
      ref: "",
      name: names("зона отдыха Кхлонг Суан", "Khlong Suan Rest Area", "จุดพักรถคลองสวน"),
    });
    return { key, at: addRestArea(net, MOTORWAY, [43, 29.6], forward, key) };
  });
  divide(net, "t39", 0.0085, 2.4);
  markStructures(net, ground, MOTORWAY, TUNNEL_KM);
  renumber(net);
  // This may swap the ends of an edge and sets firstHouse. packRoads writes both, so it has to run
  // afterwards.
  numberHouses(net, settlements);
  return { net, info, restAreas, rows: packRoads(net, info, settlements) };
}

/**
 * Undoes the key prefixes that layCountryRoads gives: x- leads to a village and makes a tertiary
 * road named after it, site- leads to a site and makes a nameless track or service road. Any other
 * key throws, so a new highway needs an entry in ROADS.
 */
function laneInfo(key: string, settlements: readonly Settlement[], sites: readonly Site[]): RoadInfo {
  const village = settlements.find((s) => `x-${s.key}` === key);
  if (village)
    return {
      cls: "tertiary",
      ref: "",
      name: { ru: `дорога ${village.name.ru}`, en: `${village.name.en} Road`, th: `ถนน${village.name.th}` },
    };
  const site = sites.find((s) => `site-${s.key}` === key);
  if (!site) throw new Error(`nobody knows the road ${key}`);
  return { cls: site.steep ? "track" : "service", ref: "", name: NONE, unpaved: site.steep };
}

/** The middle of the motorway costs money; its ends are free. */
function setToll(net: Network, interchanges: readonly Interchange[]): void {
  // Sorted from west to east, the toll runs from the second interchange to the last. With
  // interchanges at x = 9, 14, 27 and 42 it covers the edges whose middle point lies strictly
  // between 14 and 42.
  const xs = interchanges.map((i) => i.at[0]).sort((a, b) => a - b);
  const from = xs[1];
  const to = xs[xs.length - 1];
  if (from === undefined || to === undefined) throw new Error("a toll needs three interchanges");
  for (const e of net.edges) {
    if (e.cls !== "motorway" || e.ramp) continue;
    const mid = e.line[Math.floor(e.line.length / 2)] as Pt;
    if (mid[0] > from && mid[0] < to) e.toll = true;
  }
}

function placeRoundabouts(
  net: Network,
  settlements: readonly Settlement[],
  info: Map<string, RoadInfo>,
): void {
  const important = new Set<RoadClass>(["primary", "secondary", "tertiary"]);
  const wishes: [town: string, count: number, radiusKm: number][] = [
    ["rattanawari", 2, 0.021],
    ["hat-muk", 1, 0.018],
    ["wang-phikun", 1, 0.017],
    ["tha-samphao", 1, 0.016],
    ["suan-udom", 1, 0.018],
    ["laem-insi", 1, 0.016],
  ];
  for (const [town, count, radiusKm] of wishes) {
    const s = settlements.find((t) => t.key === town);
    if (!s) continue;
    // Taken afresh for each town, because a roundabout built for the town before may have changed
    // the nodes and edges.
    const at = net.incident();
    // A node qualifies with three to five arms, at least two of them of an important class, and no
    // trunk road among them. Two arms of the same road are enough, so a circle may sit where a
    // lane meets a through road.
    const fits = (n: number) => {
      const arms = at[n] ?? [];
      const roads = new Set(arms.filter((e) => important.has(e.cls)).map((e) => e.road));
      return (
        arms.length >= 3 &&
        arms.length <= 5 &&
        arms.filter((e) => important.has(e.cls)).length >= 2 &&
        roads.size >= 1 &&
        arms.every((e) => e.cls !== "trunk")
      );
    };
    const found = net.nodes
      .map((_, n) => n)
      .filter((n) => dist(net.nodes[n] as Pt, s.at) < s.radiusKm * 1.3 && fits(n));
    // Nearest to the centre first, so the wishes are met as close to it as the junctions allow.
    found.sort((a, b) => dist(net.nodes[a] as Pt, s.at) - dist(net.nodes[b] as Pt, s.at));
    const built: Pt[] = [];
    for (const n of found) {
      const p = net.nodes[n] as Pt;
      if (built.length >= count) break;
      // Keeps two circles of one town at least 0.7 km apart.
      if (built.some((q) => dist(p, q) < 0.7)) continue;
      const key = `circle-${town}-${built.length}`;
      info.set(key, {
        cls: "secondary",
        ref: "",
        name: { ru: `кольцо ${s.name.ru}`, en: `${s.name.en} Circle`, th: `วงเวียน${s.name.th}` },
      });
      // The key counts circles built, not nodes tried. When this attempt fails, the next node
      // takes the same key and overwrites the same entry, so the numbers have no gaps. An entry
      // left without a circle does no harm, as packRoads starts from the edges.
      if (makeRoundabout(net, n, radiusKm, key)) built.push(p);
    }
  }
}

const OPEN_KMH: Record<RoadClass, number> = {
  motorway: 120,
  trunk: 90,
  primary: 80,
  secondary: 60,
  tertiary: 60,
  residential: 40,
  service: 30,
  track: 30,
  path: 10,
  ferry: 30,
};
/**
 * The spread comes first so that the lines below it win; classes not listed again keep their
 * open-road limit in town.
 */
const TOWN_KMH: Record<RoadClass, number> = {
  ...OPEN_KMH,
  trunk: 80,
  primary: 60,
  secondary: 50,
  tertiary: 40,
  residential: 30,
};
const LANES: Record<RoadClass, number> = {
  motorway: 2,
  trunk: 2,
  primary: 2,
  secondary: 2,
  tertiary: 2,
  residential: 2,
  service: 1,
  track: 1,
  path: 1,
  ferry: 1,
};

/**
 * Ramps and roundabouts are settled before the class is looked at. Otherwise the middle point
 * decides: a village of radius 0.4 km slows traffic out to 0.52 km, a town only out to its radius.
 */
function limitOf(e: Edge, settlements: readonly Settlement[]): number {
  if (e.ramp) return 60;
  if (e.roundabout) return 40;
  const mid = e.line[Math.floor(e.line.length / 2)] as Pt;
  const inTown = settlements.some((s) => dist(s.at, mid) < s.radiusKm * (s.kind === "village" ? 1.3 : 1));
  return (inTown ? TOWN_KMH : OPEN_KMH)[e.cls];
}

/** Lets house numbers run on from one stretch of a street to the next; each settlement starts anew. */
function numberHouses(net: Network, settlements: readonly Settlement[]): void {
  // Measures to the rim of a settlement, not to its centre. An edge 3 km from a city of radius 2.7
  // is 0.3 km out, and 0.6 km from a village of radius 0.2 it is 0.4 km out, so the city gets it.
  // The list must not be empty, since reduce has no starting value.
  const homeOf = (e: Edge) => {
    const mid = e.line[Math.floor(e.line.length / 2)] as Pt;
    return settlements.reduce((best, s) =>
      dist(s.at, mid) - s.radiusKm < dist(best.at, mid) - best.radiusKm ? s : best,
    ).key;
  };
  const streets = new Map<string, Edge[]>();
  for (const e of net.edges) {
    const key = `${e.road} ${homeOf(e)}`;
    streets.set(key, [...(streets.get(key) ?? []), e]);
  }
  for (const edges of streets.values()) {
    const left = new Set(edges);
    // Stands outside the loop below, so a street that falls into separate pieces within one
    // settlement goes on counting and repeats no number.
    let next = 0;
    // Counts over all edges of the street, not just those left, so an end remains an end while the
    // walk uses edges up.
    const endOf = (n: number) => edges.filter((e) => e.a === n || e.b === n).length === 1;
    while (left.size > 0) {
      // Begins at a loose end where there is one, so the numbers run along the street instead of
      // starting in its middle. A ring has no end, and then any remaining edge will do.
      const first = [...left].find((e) => endOf(e.a) || endOf(e.b)) ?? ([...left][0] as Edge);
      let node = endOf(first.b) && !endOf(first.a) ? first.b : first.a;
      // Follows the street from node to node. The search for the next edge reads node after the
      // body has moved it on; at a fork the first remaining edge is taken, and the other branch
      // waits for a later round.
      for (let e: Edge | undefined = first; e; e = [...left].find((o) => o.a === node || o.b === node)) {
        left.delete(e);
        // An edge met from its far end is turned round, so that its line runs the way the numbers
        // do. The ends and the line must turn together. One-way edges stay as they are, because
        // their order of ends carries the direction of travel.
        if (e.b === node && !e.oneway) {
          [e.a, e.b] = [e.b, e.a];
          e.line = e.line.slice().reverse();
        }
        node = e.a === node ? e.b : e.a;
        e.firstHouse = next;
        // Part of a plot counts as a whole one: a stretch two and a half plots long uses three
        // numbers.
        next += Math.ceil((lengthKm(e.line) * 1000) / PLOT_M);
      }
    }
  }
}

/** First row: the names. Then one row per road: nodes, name, class, flags, limit, lanes, course. */
function packRoads(net: Network, info: Map<string, RoadInfo>, settlements: readonly Settlement[]): unknown[] {
  // Numbers the roads from 0 in the order in which edges first mention them. The names row lists
  // the keys in that same order, so a road's number is its index there.
  const numbers = new Map<string, number>();
  for (const e of net.edges) if (!numbers.has(e.road)) numbers.set(e.road, numbers.size);
  const of = (key: string): RoadInfo => {
    const found = info.get(key);
    if (!found) throw new Error(`nobody named the road ${key}`);
    return found;
  };
  // One bit for each property, so they add up without clashing: a one-way toll bridge is 1 + 16 +
  // 64 = 81. The unpaved bit comes from the road's entry, the others from the edge.
  const flags = (e: Edge) =>
    (e.oneway ? 1 : 0) |
    (e.roundabout ? 2 : 0) |
    (e.ramp ? 4 : 0) |
    (e.uturn ? 8 : 0) |
    (e.toll ? 16 : 0) |
    (of(e.road).unpaved ? 32 : 0) |
    (e.structure === "bridge" ? 64 : 0) |
    (e.structure === "tunnel" ? 128 : 0);
  // Edges without length are left out of the rows. Each course is thinned by simplify and then
  // flattened to longitude before latitude, point after point. Readers depend on the order of
  // these fields.
  return [
    [...numbers.keys()].map((key) => [of(key).name, of(key).ref]),
    ...net.edges
      .filter((e) => lengthKm(e.line) > 0)
      .map((e) => [
        e.a,
        e.b,
        numbers.get(e.road),
        e.cls,
        flags(e),
        limitOf(e, settlements),
        LANES[e.cls],
        e.firstHouse ?? 0,
        packLine(
          simplify(e.line, 0.0004).flatMap((p) => [toLon(p[0]), toLat(p[1])]),
          FINE,
        ),
      ]),
  ];
}
