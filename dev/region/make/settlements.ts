// The city, its towns and villages, and the districts and provinces they belong to.

import type { PlaceKind } from "../types.ts";
import type { Chance } from "./chance.ts";
import { noise } from "./chance.ts";
import type { Ground } from "./ground.ts";
import { type Names, names, thai } from "./names.ts";
import { CORE, PLAN } from "./plan.ts";
import { dist, type Pt } from "./plane.ts";

/**
 * The key is used again in road keys such as x-khok-phra and to look up towns by name in the road
 * code, so changing one breaks roads elsewhere. Positions and radii are kilometres on the plan.
 */
export type Settlement = {
  key: string;
  kind: PlaceKind;
  name: Names;
  at: Pt;
  population: number;
  district: District;
  /** How far its built-up area reaches, about. */
  radiusKm: number;
  character: "river" | "beach" | "fishing" | "market" | "orchard" | "farming" | "island" | "hill";
};

/**
 * The pull counts in kilometres. Between a pull of 1 and one of -1.5 the border lies where the
 * first seat is 2.5 km farther away, so on the straight line between the seats it moves 1.25 km
 * from the middle. province holds a key from PROVINCES.
 */
export type District = { key: string; name: Names; province: string; seat: Pt; pull: number };
export type Province = { key: string; name: Names };

export const PROVINCES: Province[] = [
  { key: "rattanawari", name: names("Раттанавари", "Rattanawari", "รัตนวารี") },
  { key: "phanomsin", name: thai("phanom sin") },
];

/** The pull moves a border away from the seat of a large district. */
export const DISTRICTS: District[] = [
  {
    key: "mueang",
    name: names("Мыанг Раттанавари", "Mueang Rattanawari", "เมืองรัตนวารี"),
    province: "rattanawari",
    seat: [30, 25],
    pull: 1,
  },
  { key: "tha-samphao", name: thai("tha samphao"), province: "rattanawari", seat: [8.6, 21.6], pull: 0 },
  { key: "wang-phikun", name: thai("wang phikun"), province: "rattanawari", seat: [14.4, 37], pull: 0.5 },
  { key: "hat-muk", name: thai("hat muk"), province: "rattanawari", seat: [39.6, 20], pull: -1.5 },
  { key: "suan-udom", name: thai("suan udom"), province: "rattanawari", seat: [41.6, 36], pull: 0 },
  { key: "pa-mok", name: thai("pa mok"), province: "rattanawari", seat: [29, 47.5], pull: -2 },
  { key: "laem-insi", name: thai("laem insi"), province: "phanomsin", seat: [55.4, 16.4], pull: 0 },
  { key: "khao-phloi", name: thai("khao phloi"), province: "phanomsin", seat: [56.6, 35], pull: 0.5 },
];

/**
 * Kind and district are filled in by makeSettlements, the district from the position.
 */
const TOWNS: Omit<Settlement, "kind" | "district">[] = [
  {
    key: "rattanawari",
    name: names("Раттанавари", "Rattanawari", "รัตนวารี"),
    at: [30.6, 24.2],
    population: 78400,
    radiusKm: 2.7,
    character: "river",
  },
  {
    key: "tha-samphao",
    name: thai("tha samphao"),
    at: [8.9, 21.3],
    population: 16200,
    radiusKm: 1.2,
    character: "market",
  },
  {
    key: "hat-muk",
    name: thai("hat muk"),
    at: [39.4, 20.9],
    population: 19800,
    radiusKm: 1.45,
    character: "beach",
  },
  {
    key: "pak-khluen",
    name: thai("pak khluen"),
    at: [22.4, 16.2],
    population: 8700,
    radiusKm: 0.85,
    character: "fishing",
  },
  {
    key: "wang-phikun",
    name: thai("wang phikun"),
    at: [14.2, 36.9],
    population: 12300,
    radiusKm: 1.05,
    character: "farming",
  },
  {
    key: "suan-udom",
    name: thai("suan udom"),
    at: [42, 36.4],
    population: 9400,
    radiusKm: 0.95,
    character: "orchard",
  },
  {
    key: "laem-insi",
    name: thai("laem insi"),
    at: [55.9, 15.6],
    population: 14100,
    radiusKm: 1.15,
    character: "market",
  },
];

/** Village names in the order in which villages take them, by the kind of ground they stand on. */
const VILLAGE_NAMES: Record<"coast" | "river" | "hill" | "plain", string[]> = {
  coast: [
    "ban hat samo",
    "ban ao krachao",
    "ban laem samae",
    "ban hin nok yung",
    "ban pak uan",
    "ban ao pu khaow",
    "ban hat toei",
    "ban laem hoi ngoen",
    "ban tha kung",
    "ban ao ngiap",
    "ban khlong muek",
    "ban hat saiz rung",
    "ban bang kluea",
    "ban ao tao thong",
    "ban hin insi",
    "ban pak khlong samo",
    "ban hat phloi daeng",
    "ban laem thian",
    "ban ao uan khaow",
    "ban tha hoi",
    "ban rim thale nuea",
    "ban hat ngoen",
    "ban laem ling",
  ],
  river: [
    "ban tha lamphu",
    "ban wang pla kaeo",
    "ban khlong takhian khot",
    "ban pak huai yen",
    "ban bang kongkang",
    "ban tha khwai lek",
    "ban khlong hin dam",
    "ban wang ngu lueang",
    "ban sapphan phai",
    "ban bueng bua khiao",
    "ban tha phikun",
    "ban huai maeo",
  ],
  hill: [
    "ban khao krarok",
    "ban huai phueng",
    "ban chong lom",
    "ban phu mok",
    "ban pa wai",
    "ban khao hin klom",
    "ban noen chang noi",
    "ban huai kwang thong",
    "ban tham nam sai",
    "ban khao duean",
  ],
  plain: [
    "ban nong krathin",
    "ban don mamuang",
    "ban thung phan tan",
    "ban nong nok khiao",
    "ban khok champa",
    "ban map yang",
    "ban rai thurian",
    "ban nong ta suk",
    "ban don it",
    "ban thung kratai",
    "ban khok rakhang",
    "ban nong sam bua",
    "ban suan yai phloi",
    "ban map makham",
    "ban rai kluai khaow",
    "ban sa roi bua",
    "ban thung dao",
    "ban nong ling",
    "ban don pradu",
    "ban khok phra",
    "ban noen saba",
    "ban nong ron",
    "ban suan maphrao",
    "ban thung fon",
  ],
};

const ISLAND_VILLAGES: Omit<Settlement, "kind" | "district">[] = [
  {
    key: "ko-samo",
    name: thai("ban ao samo"),
    at: [11.3, 8.2],
    population: 940,
    radiusKm: 0.4,
    character: "island",
  },
  {
    key: "ko-hoi",
    name: thai("ban hat hoi"),
    at: [32.6, 10.9],
    population: 310,
    radiusKm: 0.28,
    character: "island",
  },
];

/**
 * Seeded from the plan, so the same seed bends the borders the same way.
 */
const bend = noise(`${PLAN.seed}/border`, 3);

/** The district a position belongs to: nearest seat on a bent plane, so that no border is a straight line. */
export function districtPulls(x: number, y: number): number[] {
  const bx = x + 2.6 * bend(x / 6, y / 6);
  // The offset of 31 reads another part of the same noise, so that x and y are not shifted alike.
  const by = y + 2.6 * bend(x / 6 + 31, y / 6);
  return DISTRICTS.map((d) => {
    // The range between the provinces parts them wherever the seats lie.
    const ridge = 47.2 + 0.9 * bend(y / 5, 77);
    // Positive when the position lies on the wrong side of the ridge for this district. Each
    // kilometre costs 9: with the ridge at 47.2, a position at x = 45.2 takes 18 off every
    // phanomsin district, while the others lose nothing.
    const across = d.province === "phanomsin" ? ridge - x : x - ridge;
    return -dist([bx, by], d.seat) + d.pull - Math.max(0, across) * 9;
  });
}

/**
 * The pulls stand in the order of DISTRICTS, so the index of the largest picks the district; on a
 * tie the earlier one wins.
 */
function districtAt(x: number, y: number): District {
  const pulls = districtPulls(x, y);
  return DISTRICTS[pulls.indexOf(Math.max(...pulls))] as District;
}

/**
 * Towns and island villages go in first, because settle keeps its distance from whatever is
 * already in the list and counts it too.
 */
export function makeSettlements(ground: Ground, draw: Chance): Settlement[] {
  const out: Settlement[] = [];
  const add = (s: Omit<Settlement, "district">) => out.push({ ...s, district: districtAt(s.at[0], s.at[1]) });
  for (const town of TOWNS) add({ ...town, kind: town.key === "rattanawari" ? "city" : "town" });
  for (const village of ISLAND_VILLAGES) add({ ...village, kind: "village" });

  // Copies, because settle takes names off the front of these lists; the constants stay whole for
  // another run. The second call to settle goes on with what the first one left.
  const names = {
    coast: [...VILLAGE_NAMES.coast],
    river: [...VILLAGE_NAMES.river],
    hill: [...VILLAGE_NAMES.hill],
    plain: [...VILLAGE_NAMES.plain],
  };
  // The island villages are already in the list, so they count towards the villages: with
  // CORE.villages at 40 the target is 47, the list starts at 9, and 38 are drawn here.
  settle(out, CORE, CORE.villages + TOWNS.length, names, ground, draw);
  // A bigger plan adds villages around the first ones and leaves those as they are.
  if (PLAN.villages > CORE.villages)
    settle(out, PLAN, PLAN.villages + TOWNS.length, names, ground, draw.fork("beyond"));
  return out;
}

type Names4 = Record<keyof typeof VILLAGE_NAMES, string[]>;

/**
 * Throws positions at random and keeps those that pass every test. It gives up after 60000 tries,
 * so the list may end up shorter than wanted. Some draws happen only after earlier tests have
 * passed, so adding, removing or moving a test changes the villages that follow.
 */
function settle(
  out: Settlement[],
  area: { widthKm: number; heightKm: number },
  wanted: number,
  names: Names4,
  ground: Ground,
  draw: Chance,
): void {
  let spacing = 4.4;
  for (let tries = 1; out.length < wanted && tries < 60000; tries++) {
    // Room gets tighter as the tries go on: 4.4 km, then 4.09 after 900 tries, 3.81 after 1800,
    // and the floor of 1.6 at try 12600.
    if (tries % 900 === 0) spacing = Math.max(1.6, spacing * 0.93);
    const at: Pt = [draw.between(1.2, area.widthKm - 1.2), draw.between(0.5, area.heightKm - 1.2)];
    // Compares the object itself, so the first call must pass CORE and not a copy; a copy would
    // rule out its whole own area.
    if (area !== CORE && at[0] < CORE.widthKm && at[1] < CORE.heightKm) continue;
    const shore = ground.shoreKm(at[0], at[1]);
    // Fishermen came first.
    if (out.length < wanted * 0.42 && shore > 1.1) continue;
    const height = ground.heightM(at[0], at[1]);
    if (shore < 0.35 || height > 190 || ground.lakeKm(at[0], at[1]) < 0.4) continue;
    // Only the drawn islands are lived on; their villages stand above.
    if (at[1] < 12.5 && at[0] < 48 && !(at[0] > 15 && at[0] < 24 && at[1] > 10.5)) continue;
    if (at[0] > 52 && at[1] < 5.5) continue;
    const river = ground.riverKm(at[0], at[1]);
    // The first match wins: a place 0.9 km from the shore and 0.3 km from a river is coast.
    const kind = shore < 1.1 ? "coast" : river < 0.55 ? "river" : height > 75 ? "hill" : "plain";
    // People settled where there is fish, water or flat ground.
    const wish = { coast: 1, river: 0.8, hill: 0.16, plain: 0.28 }[kind];
    // wish is the chance of being kept, so a hill position survives about one time in six.
    if (draw.next() > wish || river < 0.2) continue;
    // The radius of the neighbour adds to the spacing: the city, at 2.7 km, keeps villages 7.91 km
    // away at first and 5.11 km at the end.
    if (out.some((s) => dist(s.at, at) < spacing + s.radiusKm * 1.3)) continue;
    // Comes after all tests of the position, so a rejected place uses up no name. When its own
    // list is empty a village borrows from the plain names; after that, names are invented only
    // beyond the core, and within it the place is given up.
    const name =
      names[kind].shift() ?? names.plain.shift() ?? (area === CORE ? null : invent(kind, out, draw));
    if (!name) continue;
    // At most 1150 × 1.5 × 2 = 3450, for a coastal village that also gets the doubling.
    const population = Math.round(
      draw.between(240, 1150) * (kind === "coast" ? 1.5 : 1) * (draw.next() < 0.15 ? 2 : 1),
    );
    // The key drops the leading ban and joins the rest: "ban tha khwai lek" becomes tha-khwai-lek.
    // The radius grows with the root of the population, so 900 people give 0.2 + 30 / 130, about
    // 0.43 km.
    out.push({
      key: name.replace(/^ban /, "").replaceAll(" ", "-"),
      kind: "village",
      name: thai(name),
      at,
      district: districtAt(at[0], at[1]),
      population,
      radiusKm: 0.2 + Math.sqrt(population) / 130,
      character: {
        coast: "fishing",
        river: "river",
        hill: "hill",
        plain: ground.heightM(at[0], at[1]) > 45 ? "orchard" : "farming",
      }[kind] as Settlement["character"],
    });
  }
}

const FIRST: Names4 = {
  coast: ["ao", "laem", "hat", "tha"],
  river: ["khlong", "huai", "bang", "wang"],
  hill: ["khao", "phu", "noen", "chong"],
  plain: ["nong", "thung", "khok", "don", "map", "rai"],
};
const THEN = [
  "takhian",
  "makham",
  "pradu",
  "champa",
  "krathin",
  "lamphu",
  "phueng",
  "insi",
  "tao",
  "chang",
  "kwang",
  "nok",
  "pla",
  "hin",
  "din",
  "kaeo",
  "thong",
  "phet",
  "bua",
  "phikun",
];
const LAST = [
  "",
  "",
  " noi",
  " yai",
  " daeng",
  " khaow",
  " sung",
  " yen",
  " ngam",
  " khot",
  " nai",
  " klang",
];

/** A name for a village that the lists above do not reach. */
function invent(kind: keyof Names4, taken: readonly Settlement[], draw: Chance): string {
  // Draws again until the English form is new among all settlements so far. Different names also
  // mean different keys, which the roads rely on.
  for (;;) {
    const name = `ban ${draw.pick(FIRST[kind])} ${draw.pick(THEN)}${draw.pick(LAST)}`;
    if (taken.every((s) => s.name.en !== thai(name).en)) return name;
  }
}

export const KIND_WORDS: Record<PlaceKind, Names> = {
  city: names("город", "city", "เมือง"),
  town: names("городок", "town", "เมือง"),
  village: names("деревня", "village", "บ้าน"),
};
