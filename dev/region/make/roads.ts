// Which roads there are: highways between the towns first, then the coast road, then the lanes that
// tie every village in.

import { FINE, packLine } from "../pack.ts";
import type { Chance } from "./chance.ts";
import type { Ground } from "./ground.ts";
import { type Names, names } from "./names.ts";
import { type Edge, joinWays, type Network, type RoadClass, type Way } from "./network.ts";
import { PLAN } from "./plan.ts";
import { dist, type Pt, toLat, toLon } from "./plane.ts";
import type { Settlement } from "./settlements.ts";
import { type Trail, TrailMaker } from "./trails.ts";

export function layCountryRoads(ground: Ground, settlements: Settlement[]): Trail[] {
  const maker = new TrailMaker(ground);
  const at = (key: string): Pt => {
    const found = settlements.find((s) => s.key === key);
    if (!found) throw new Error(`no settlement ${key}`);
    return found.at;
  };
  const E = PLAN.widthKm;
  const N = PLAN.heightKm;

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
    soft: 50,
    reuse: 1,
  });
  maker.lay({
    road: "p391",
    via: [at("rattanawari"), [29.4, 33], [28, 43], [26.6, N]],
    slope: 20,
    soft: 20,
    reuse: 0.6,
  });
  maker.lay({
    road: "p392",
    via: [[31.4, 27], at("suan-udom"), [56, 35.6], [55.9, 17]],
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
      at("rattanawari"),
      at("hat-muk"),
      [50.6, 8.2],
      at("laem-insi"),
      [E, 8],
    ],
    slope: 9,
    soft: 7,
    reuse: 0.9,
    seaside: 0.35,
  });
  maker.lay({
    road: "s3902",
    via: [at("wang-phikun"), [28, 40], at("suan-udom")],
    slope: 14,
    soft: 12,
    reuse: 0.6,
  });

  // Every village gets its lane, the nearest to what exists first, so that lanes grow like branches.
  const villages = settlements.filter((s) => s.kind === "village" && s.character !== "island");
  for (const v of villages)
    maker.lay({
      road: `x-${v.key}`,
      via: [v.at, nearestTown(v, settlements).at],
      slope: 8,
      soft: 6,
      reuse: 0.35,
    });
  return maker.trails;
}

function nearestTown(v: Settlement, all: Settlement[]): Settlement {
  let best: Settlement | null = null;
  for (const s of all)
    if (s.kind !== "village" && (!best || dist(s.at, v.at) < dist(best.at, v.at))) best = s;
  if (!best) throw new Error("a region without towns");
  return best;
}

export type RoadInfo = { cls: RoadClass; name: Names; ref: string };
export type RoadsMade = { net: Network; info: Map<string, RoadInfo>; rows: unknown[] };

const HIGHWAYS: Record<string, RoadInfo> = {
  t39: {
    cls: "trunk",
    ref: "39",
    name: { ru: "шоссе Тхале Тхонг", en: "Thale Thong Highway", th: "ถนนทะเลทอง" },
  },
  p391: { cls: "primary", ref: "391", name: { ru: "дорога Па Мок", en: "Pa Mok Road", th: "ถนนป่าหมอก" } },
  p392: {
    cls: "primary",
    ref: "392",
    name: { ru: "дорога Суан Удом", en: "Suan Udom Road", th: "ถนนสวนอุดม" },
  },
  p393: {
    cls: "primary",
    ref: "393",
    name: { ru: "дорога Ванг Пхикун", en: "Wang Phikun Road", th: "ถนนวังพิกุล" },
  },
  s3901: {
    cls: "secondary",
    ref: "3901",
    name: { ru: "дорога Лиап Тхале", en: "Liap Thale Road", th: "ถนนเลียบทะเล" },
  },
  s3902: {
    cls: "secondary",
    ref: "3902",
    name: { ru: "дорога Тхунг Кланг", en: "Thung Klang Road", th: "ถนนทุ่งกลาง" },
  },
};

const LIMIT_KMH: Record<RoadClass, number> = {
  motorway: 120,
  trunk: 90,
  primary: 80,
  secondary: 60,
  tertiary: 60,
  residential: 30,
  service: 20,
  track: 30,
  path: 10,
  ferry: 30,
};

export function makeRoads(ground: Ground, settlements: Settlement[], _draw: Chance): RoadsMade {
  const info = new Map(Object.entries(HIGHWAYS));
  const ways: Way[] = layCountryRoads(ground, settlements).map((trail) => {
    if (!info.has(trail.road)) {
      const village = settlements.find((s) => `x-${s.key}` === trail.road);
      info.set(trail.road, {
        cls: "tertiary",
        ref: "",
        name: village ? laneName(village.name) : names("", "", ""),
      });
    }
    return { road: trail.road, cls: (info.get(trail.road) as RoadInfo).cls, line: trail.line };
  });
  const net = joinWays(ways);
  return { net, info, rows: packRoads(net, info) };
}

const laneName = (village: Names): Names => ({
  ru: `дорога ${village.ru}`,
  en: `${village.en} Road`,
  th: `ถนน${village.th}`,
});

/** First row: the names. Then one row per road: nodes, name, class, flags, limit, lanes, course. */
function packRoads(net: Network, info: Map<string, RoadInfo>): unknown[] {
  const keys = [...new Set(net.edges.map((e) => e.road))];
  const flags = (e: Edge) =>
    (e.oneway ? 1 : 0) | (e.roundabout ? 2 : 0) | (e.ramp ? 4 : 0) | (e.uturn ? 8 : 0);
  return [
    keys.map((k) => {
      const road = info.get(k) as RoadInfo;
      return [road.name, road.ref];
    }),
    ...net.edges.map((e) => [
      e.a,
      e.b,
      keys.indexOf(e.road),
      e.cls,
      flags(e),
      LIMIT_KMH[e.cls],
      2,
      packLine(
        e.line.flatMap((p) => [toLon(p[0]), toLat(p[1])]),
        FINE,
      ),
    ]),
  ];
}
