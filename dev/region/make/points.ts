// Puts the shops, temples, schools and all the rest on their streets.

import { PLOT_M } from "../buildings.ts";
import type { Point } from "../types.ts";
import { tri } from "../wordings.ts";
import type { Chance } from "./chance.ts";
import type { Ground } from "./ground.ts";
import type { Names } from "./names.ts";
import type { Edge } from "./network.ts";
import { CORE, PLAN } from "./plan.ts";
import { clamp, dist, lengthKm, mix, type Pt, toLat, toLon } from "./plane.ts";
import type { RoadsMade } from "./roads.ts";
import type { Settlement } from "./settlements.ts";
import { TRADES, type Trade } from "./trades.ts";
import { NICKNAMES, OWN_NAMES, POETIC } from "./wordings.ts";

/** A plot beside a road that one point can take. */
type Plot = { at: Pt; edge: Edge; number: number; centreKm: number; shoreKm: number; taken: boolean };

/**
 * Plots are measured in metres, the map in kilometres.
 */
const PLOT_KM = PLOT_M / 1000;
/**
 * How far a plot lies from the middle line of its road, on either side: 11 m on a residential
 * street. It is an offset, not the full width of the road.
 */
const WIDTH_KM: Record<Edge["cls"], number> = {
  motorway: 0.05,
  trunk: 0.035,
  primary: 0.02,
  secondary: 0.016,
  tertiary: 0.014,
  residential: 0.011,
  service: 0.01,
  track: 0.01,
  path: 0.008,
  ferry: 0,
};
const MAIN = new Set(["trunk", "primary", "secondary"]);

/**
 * Each run of other characters becomes one hyphen, so at most one is left to cut at either end:
 * "Nok's Shop" gives nok-s-shop. A text without Latin letters or digits gives an empty slug.
 */
export const slug = (text: string) =>
  text
    .toLowerCase()
    .normalize("NFD")
    .replace(/[^a-z0-9]+/g, "-")
    .replace(/^-|-$/g, "");

/**
 * Collects the points in the order they are added. Sights belong before the fill calls, because
 * addSight reserves its name without checking it, and shops then avoid it. Plots are marked taken
 * only within the list of one call, so filling the same settlement twice would give it a second
 * set of shops.
 */
export class PointMaker {
  readonly points: Point[] = [];
  private readonly ids = new Set<string>();
  private readonly names = new Set<string>();
  private readonly own = new Map<string, Names[]>();
  private readonly ground: Ground;
  private readonly roads: RoadsMade;
  private readonly settlements: readonly Settlement[];
  /**
   * Replaced by a fork of seed at the start of each fill, so the private helpers must run after
   * that switch to draw from the right sequence.
   */
  private draw: Chance;
  private readonly seed: Chance;

  constructor(ground: Ground, settlements: readonly Settlement[], roads: RoadsMade, draw: Chance) {
    this.ground = ground;
    this.settlements = settlements;
    this.roads = roads;
    this.draw = draw;
    this.seed = draw;
    for (const [cat, texts] of Object.entries(OWN_NAMES)) this.own.set(cat, draw.shuffled(texts.map(tri)));
  }

  /**
   * A second point wishing for the same id gets -2, the next -3. The computed id is written after
   * the spread, so it wins over the one passed in. Five decimals of a degree are about a metre.
   */
  add(point: Omit<Point, "id" | "lat" | "lon"> & { id?: string }, at: Pt): Point {
    const wish = point.id ?? `${point.cat}-${slug(point.name.en)}`;
    let id = wish;
    for (let n = 2; this.ids.has(id); n++) id = `${wish}-${n}`;
    this.ids.add(id);
    const round = (v: number) => Math.round(v * 1e5) / 1e5;
    const made = { ...point, id, lat: round(toLat(at[1])), lon: round(toLon(at[0])) };
    this.points.push(made);
    return made;
  }

  fillSettlement(s: Settlement): void {
    // A chance per settlement: a new village changes no shop of the old ones.
    this.draw = this.seed.fork(s.key);
    const plots = this.plotsOf(s.at, s.radiusKm * 1.15, s.at);
    const kind = s.key === "hat-muk" ? "beach" : s.kind;
    // A village of 200 people would get 0.5 and is raised to 0.8, one of 1000 gets 2.5, and above
    // 1200 it stays at 3. A town of 6000 gets 0.5, without limits.
    const size =
      s.kind === "village"
        ? clamp(s.population / 400, 0.8, 3)
        : s.kind === "town" && kind === "town"
          ? s.population / 12000
          : 1;
    for (const trade of TRADES) {
      const expected = (trade.counts[kind] ?? 0) * size;
      // The fraction becomes a chance: 2.3 expected shops give two, and a third in 30 of 100
      // cases, so rare trades still turn up somewhere.
      const count = Math.floor(expected) + (this.draw.next() < expected % 1 ? 1 : 0);
      for (let k = 0; k < count; k++) this.place(trade, plots, s);
    }
  }

  fillHighways(): void {
    this.draw = this.seed.fork("highways");
    const far = (p: Pt) => this.settlements.every((s) => dist(s.at, p) > s.radiusKm * 1.1);
    // Without a from point only main roads are used and centreKm is 0 everywhere, so distance from
    // a centre plays no part in the choice.
    const plots = this.plotsOf([0, 0], Number.POSITIVE_INFINITY, null).filter((plot) => far(plot.at));
    for (const trade of TRADES) {
      // The counts are meant for the core, so a region twice as wide gets twice as many. The loop
      // rounds a fraction up: 1.5 places two.
      const count =
        ((trade.counts.highway ?? 0) * PLAN.widthKm * PLAN.heightKm) / (CORE.widthKm * CORE.heightKm);
      for (let k = 0; k < count; k++) {
        const plot = this.choose({ ...trade, where: "main" }, plots);
        if (plot) this.build(trade, plot, this.nearest(plot.at));
      }
    }
  }

  fillRestAreas(): void {
    for (const area of this.roads.restAreas) {
      this.draw = this.seed.fork(area.key);
      const plots = this.plotsOf(area.at, 0.6, area.at).filter((plot) => plot.edge.road === area.key);
      // One of each, in order of importance when plots run short. A category without a highway
      // trade is passed over.
      for (const cat of ["fuel", "shop_food", "coffee", "food", "toilets", "parking", "charging"]) {
        const trade = TRADES.find((t) => t.cat === cat && t.counts.highway);
        if (trade) this.place(trade, plots, this.nearest(area.at));
      }
    }
  }

  /** A free plot beside a street, as close as possible to where something should stand. */
  plotNear(near: Pt): Pt {
    const plots = this.plotsOf(near, 0.6, near).filter((p) => p.edge.cls !== "trunk");
    // The plot list is fresh and knows nothing of earlier points, so they are compared by
    // position. A plot is refused when a point lies within 0.00015 degrees, some 17 m, both ways.
    const free = plots.filter((p) =>
      this.points.every(
        (q) => Math.abs(q.lat - toLat(p.at[1])) > 1.5e-4 || Math.abs(q.lon - toLon(p.at[0])) > 1.5e-4,
      ),
    );
    const best = free.sort((a, b) => a.centreKm - b.centreKm)[0];
    if (!best) throw new Error(`no street near ${near.join(", ")}`);
    return best.at;
  }

  addSight(cat: string, name: Names, what: Names, at: Pt, more: Partial<Point>): Point {
    const s = this.nearest(at);
    this.names.add(name.en);
    // Forking by name keeps a sight's rating independent of the order in which sights are added.
    const draw = this.seed.fork(name.en);
    const { hours, ...rest } = more;
    return this.add(
      {
        cat,
        name,
        what,
        placeId: `place:${s.key}`,
        address: s.name,
        ...(hours && { hours }),
        ...rest,
        ...(cat !== "transport" && {
          rating: Math.round(draw.between(more.notable ? 42 : 36, 49)) / 10,
          ratingN: Math.round(Math.exp(draw.between(2.5, more.notable ? 7 : 4.5))),
        }),
      },
      at,
    );
  }

  /**
   * Measures to the edge of a settlement, not its middle: 3 km from a town of radius 2.5 beats 1
   * km from a village of radius 0.3.
   */
  nearest(p: Pt): Settlement {
    let best = this.settlements[0] as Settlement;
    for (const s of this.settlements)
      if (dist(s.at, p) - s.radiusKm < dist(best.at, p) - best.radiusKm) best = s;
    return best;
  }

  private place(trade: Trade, plots: Plot[], s: Settlement): void {
    const plot = this.choose(trade, plots);
    if (plot) this.build(trade, plot, s);
  }

  private choose(trade: Trade, plots: Plot[]): Plot | null {
    let best: Plot | null = null;
    let bestScore = Number.NEGATIVE_INFINITY;
    // Up to 14 random tries, and a taken plot uses one up, so null can come back although free
    // plots remain. The random part is below 1, so the 2 for a main road usually decides.
    for (let k = 0; k < 14 && plots.length > 0; k++) {
      const plot = this.draw.pick(plots);
      if (plot.taken) continue;
      let score = this.draw.next() - 0.35 * plot.centreKm;
      if (MAIN.has(plot.edge.cls)) score += trade.where === "main" ? 2 : 0.4;
      if (trade.where === "centre") score -= 1.5 * plot.centreKm;
      if (trade.where === "edge") score += 1.2 * plot.centreKm;
      // Beyond 2 km from the shore all plots are equally bad.
      if (trade.where === "sea") score -= 3 * Math.min(2, plot.shoreKm);
      if (score > bestScore) {
        best = plot;
        bestScore = score;
      }
    }
    if (best) best.taken = true;
    return best;
  }

  private plotsOf(centre: Pt, radiusKm: number, from: Pt | null): Plot[] {
    const out: Plot[] = [];
    const dense = new Map<string, number>();
    for (const edge of this.roads.net.edges) {
      if (
        edge.cls === "motorway" ||
        edge.cls === "ferry" ||
        edge.cls === "path" ||
        edge.ramp ||
        edge.roundabout ||
        edge.uturn
      )
        continue;
      if (from === null && !MAIN.has(edge.cls)) continue;
      // A quick test on the first point only, with 3 km to spare for edges that begin outside and
      // run in. Each plot is measured exactly below.
      if (dist(edge.line[0] as Pt, centre) > radiusKm + 3 && radiusKm < 99) continue;
      const total = lengthKm(edge.line);
      let done = 0;
      // Starts in the middle of the first plot. The position carries on across the bends of the
      // line, while done holds the length of the segments already passed.
      let next = PLOT_KM / 2;
      for (let i = 1; i < edge.line.length; i++) {
        const a = edge.line[i - 1] as Pt;
        const b = edge.line[i] as Pt;
        const len = dist(a, b);
        while (next < done + len && next < total - 0.018) {
          const p = mix(a, b, (next - done) / len);
          const plot = Math.floor(next / PLOT_KM);
          next += PLOT_KM;
          if (dist(p, centre) > radiusKm) continue;
          // Side 1 is left of the line's direction, and one-way roads get plots only there.
          for (const side of edge.oneway ? [1] : [1, -1]) {
            const off = WIDTH_KM[edge.cls] * side;
            const at: Pt = [p[0] - ((b[1] - a[1]) / len) * off, p[1] + ((b[0] - a[0]) / len) * off];
            if (!this.ground.dry(at[0], at[1]) || this.ground.riverKm(at[0], at[1]) < 0.06) continue;
            // Cells of 14 m hold one plot each, so streets that meet do not stack plots on the
            // same corner.
            const key = `${Math.round(at[0] / 0.014)},${Math.round(at[1] / 0.014)}`;
            if (dense.has(key)) continue;
            dense.set(key, 1);
            // Odd numbers on the left, even on the right: plot 3 of a street starting at 0 gives 7
            // and 8.
            out.push({
              at,
              edge,
              number: ((edge.firstHouse ?? 0) + plot) * 2 + (side > 0 ? 1 : 2),
              centreKm: from ? dist(at, from) : 0,
              shoreKm: this.ground.shoreKm(at[0], at[1]),
              taken: false,
            });
          }
        }
        done += len;
      }
    }
    return out;
  }

  /**
   * The name is settled first, and without one nothing is built, though the plot stays taken.
   * Every optional field draws from the same sequence, so reordering them changes the results.
   */
  private build(trade: Trade, plot: Plot, s: Settlement): void {
    const { draw } = this;
    const street = this.roads.info.get(plot.edge.road)?.name ?? { ru: "", en: "", th: "" };
    const brand = trade.brands ? draw.pick(trade.brands) : null;
    const name = this.nameFor(trade, brand, s, street);
    if (!name) return;
    const site = draw.next() < (trade.cat === "hotel" ? 0.7 : 0.22) ? slug(name.en) : null;
    const rated = !["toilets", "parking", "transport", "money", "other", "industry", "residence"].includes(
      trade.cat,
    );
    const busy = Math.exp(draw.between(0.7, s.kind === "village" ? 3.6 : 5.6));
    const lo = trade.price ? Math.round((trade.price[0] * draw.between(0.8, 1.4)) / 10) * 10 : 0;
    this.add(
      {
        cat: trade.cat,
        name,
        what: trade.what,
        placeId: `place:${s.key}`,
        address: {
          ru: street.ru === "" ? s.name.ru : `${street.ru}, ${plot.number}, ${s.name.ru}`,
          en: street.en === "" ? s.name.en : `${plot.number} ${street.en}, ${s.name.en}`,
          th: street.th === "" ? s.name.th : `${plot.number} ${street.th} ${s.name.th}`,
        },
        ...(trade.hours.length > 0 && { hours: draw.pick(trade.hours) }),
        ...(draw.next() < 0.55 && rated && { phone: phone(draw) }),
        ...(site && { site: `https://${site}.example` }),
        ...(site && draw.next() < 0.5 && { email: `hello@${site}.example` }),
        ...(brand && { brand: brand.en }),
        ...(rated &&
          draw.next() < 0.9 && {
            rating: Math.round(clamp(4.3 + 0.5 * (draw.next() + draw.next() - 1.1), 2.9, 5) * 10) / 10,
            ratingN: Math.round(busy),
          }),
        ...(trade.price && {
          price: {
            lo,
            hi: Math.max(lo + 20, Math.round((trade.price[1] * draw.between(0.6, 1.2)) / 10) * 10),
          },
        }),
        ...(trade.cuisine && { cuisine: trade.cuisine }),
        ...(trade.props && { props: trade.props.filter(() => draw.next() < 0.8) }),
      },
      plot.at,
    );
  }

  private nameFor(trade: Trade, brand: Names | null, s: Settlement, street: Names): Names | null {
    const { draw } = this;
    const own = this.own.get(trade.cat);
    // Popping uses up an own name, so each is given once.
    if (own && own.length > 0 && !trade.brands && s.kind !== "village" && draw.next() < 0.4)
      return own.pop() ?? null;
    const settlement = {
      ru: s.name.ru.replace(/^Бан /, ""),
      en: s.name.en.replace(/^Ban /, ""),
      th: s.name.th.replace(/^บ้าน/, ""),
    };
    for (let k = 0; k < 30; k++) {
      const pattern = draw.pick(trade.patterns);
      const nick = draw.pick(NICKNAMES);
      const word = draw.pick(POETIC);
      // Replacements are functions so that a dollar sign in a name is not read as a pattern. The
      // same nickname and word serve all three languages.
      const said = (lang: keyof Names) =>
        pattern[lang]
          .replace("{n}", () => nick[lang])
          .replace("{w}", () => word[lang])
          .replace("{p}", () => settlement[lang])
          .replace("{s}", () => street[lang])
          .replace("{b}", () => brand?.[lang] ?? "");
      if (pattern.en.includes("{s}") && street.en === "") continue;
      const name = { ru: capital(said("ru")), en: said("en"), th: said("th") };
      // A branded trade with a single pattern may repeat its name, since it would otherwise run
      // out of tries. Its points are then told apart by the number add puts on the id.
      const cash = trade.patterns.length === 1 && trade.brands;
      if (this.names.has(name.en) && !cash) continue;
      this.names.add(name.en);
      return name;
    }
    return null;
  }
}

const capital = (text: string) => text.charAt(0).toUpperCase() + text.slice(1);

/** Exchanges that were never given out, so that nobody's telephone rings. */
const phone = (draw: Chance) =>
  draw.next() < 0.6
    ? `+66 80 000 ${String(draw.int(1000, 9999))}`
    : `+66 39 000 ${String(draw.int(100, 999))}`;
