// Paints parts of the region as SVG. What it looks like, and what stands on it besides the ground and
// the roads, is up to the caller.

import { farThings } from "./far.ts";
import { type Box, clipRing, type Line } from "./geo.ts";
import * as region from "./region.ts";

export interface Look {
  sea: string;
  /** For lakes and rivers. */
  water: string;
  /**
   * Kinds left out here are painted in the colour of `water`; that is how lakes and rivers get
   * theirs.
   */
  ground: Partial<Record<region.SurfaceKind, string>>;
  /**
   * A road is as wide as its metres at the current scale, but never thinner than `leastPx`.
   */
  roads: Readonly<Record<region.RoadClass, readonly [colour: string, metres: number, leastPx: number]>>;
  /** For roads that stand out from their class. */
  roadColour?(road: region.Road, widthPx: number): string | null;
  roadEdge: string;
  bridgeEdge: string;
}

/**
 * Later kinds cover earlier ones. Kinds that are not listed, such as contours, are not painted
 * with the ground.
 */
const ORDER: region.SurfaceKind[] = [
  "land",
  "field",
  "orchard",
  "forest",
  "mangrove",
  "built",
  "park",
  "beach",
  "lake",
  "river",
];
/**
 * The position is the rank: larger roads are painted later and cover smaller ones at crossings.
 */
const RANK: region.RoadClass[] = [
  "ferry",
  "path",
  "track",
  "service",
  "residential",
  "tertiary",
  "secondary",
  "primary",
  "trunk",
  "motorway",
];

const MARGIN_PX = 16;

export interface Sheet {
  /** The elements so far, the lowest first. */
  out: string[];
  /** What it shows, and a little around: a wide road beside the picture reaches into it. */
  box: Box;
  pxPerM: number;
  x(lon: number): string;
  y(lat: number): string;
  path(line: Line, close: boolean): string;
  /** In the middle above the position, or below it. */
  text(lat: number, lon: number, sizePx: number, label: string, colour: string, belowPx?: number): void;
  svg(): string;
}

/**
 * The scale follows from the width alone, and the height from the box.
 */
export function newSheet(box: Box, widthPx: number): Sheet {
  const kx = widthPx / (box.e - box.w);
  // A degree of longitude shrinks with the cosine of the latitude, so a degree of latitude needs
  // more pixels: twice as many at 60 degrees. One factor, taken at the middle of the box, serves
  // the whole sheet.
  const ky = kx / Math.cos((((box.n + box.s) / 2) * Math.PI) / 180);
  const heightPx = Math.round((box.n - box.s) * ky);
  // Positions count from the box that was asked for, not from the wider one returned below. The
  // margin therefore gets coordinates outside the picture and is cut off by its edge.
  const x = (lon: number) => ((lon - box.w) * kx).toFixed(1);
  const y = (lat: number) => ((box.n - lat) * ky).toFixed(1);
  const out: string[] = [];
  return {
    out,
    box: {
      s: box.s - MARGIN_PX / ky,
      w: box.w - MARGIN_PX / kx,
      n: box.n + MARGIN_PX / ky,
      e: box.e + MARGIN_PX / kx,
    },
    pxPerM: kx / (111195 * Math.cos((box.n * Math.PI) / 180)),
    x,
    y,
    path(line, close) {
      let d = "";
      for (let i = 0; i < line.length; i += 2)
        d += `${i === 0 ? "M" : "L"}${x(line[i] as number)} ${y(line[i + 1] as number)}`;
      // An empty line gives an empty string without the closing `Z`, so callers can test the
      // result to skip the element.
      return close && d ? `${d}Z` : d;
    },
    text(lat, lon, sizePx, label, colour, belowPx = 0) {
      out.push(
        `<text x="${x(lon)}" y="${Number(y(lat)) + belowPx}" font-size="${sizePx}" font-family="sans-serif" fill="${colour}" stroke="#fff" stroke-width="2.5" paint-order="stroke" text-anchor="middle">${label.replaceAll("&", "&amp;")}</text>`,
      );
    },
    svg: () =>
      `<svg xmlns="http://www.w3.org/2000/svg" width="${widthPx}" height="${heightPx}">${out.join("")}</svg>`,
  };
}

export function paintGround({ out, box, pxPerM, path }: Sheet, look: Look): void {
  out.push(`<rect width="100%" height="100%" fill="${look.sea}"/>`);
  // Far land lies under the region's own surfaces. Its rings can reach far beyond the picture, so
  // they are clipped first, and whatever has nothing left in the box is skipped.
  for (const { kind, rings } of farThings()) {
    const colour = kind === "land" || kind === "forest" || kind === "field" ? look.ground[kind] : null;
    const d = colour ? rings.map((ring) => path(clipRing(ring, box), true)).join("") : "";
    if (d) out.push(`<path d="${d}" fill="${colour}" fill-rule="evenodd"/>`);
  }
  const surfaces = region.surfacesIn(box);
  for (const kind of ORDER) {
    for (const { rings } of surfaces.filter((s) => s.kind === kind)) {
      const ring = rings[0] ?? [];
      // A river comes either as an area, whose ring ends where it began, or as an open line.
      // Filling an open line would paint the ground between its bends, so it is stroked 10 m wide
      // instead.
      const isStream =
        kind === "river" && (ring[0] !== ring[ring.length - 2] || ring[1] !== ring[ring.length - 1]);
      if (isStream)
        out.push(
          `<path d="${path(ring, false)}" fill="none" stroke="${look.water}" stroke-width="${Math.max(0.8, 10 * pxPerM)}"/>`,
        );
      else
        out.push(
          `<path d="${rings.map((r) => path(r, r.length > 4)).join("")}" fill="${look.ground[kind] ?? look.water}" fill-rule="evenodd"/>`,
        );
    }
  }
}

/** Gives the roads that it painted. */
export function paintRoads({ out, box, pxPerM, path }: Sheet, look: Look): region.Road[] {
  // Tunnels rank below every class, so all roads on the surface cross over them.
  const rank = (road: region.Road) => (road.structure === "tunnel" ? -1 : RANK.indexOf(road.cls));
  const width = ({ cls }: region.Road) => Math.max(look.roads[cls][2], look.roads[cls][1] * pxPerM);
  const roads = region.roadsIn(box).sort((a, b) => rank(a) - rank(b));
  // All edges are painted before the first road surface. In a single pass the edge of a later road
  // would cut across the one it joins.
  for (const road of roads) {
    const isBridge = road.structure === "bridge";
    // Thin roads go without an edge, which would be wider than they are; bridges have one at any
    // width. The extra width splits between the two sides: 0.7 pixels each, or 1.5 on bridges.
    if (width(road) > 1.2 || isBridge)
      out.push(
        `<path d="${path(road.line, false)}" fill="none" stroke="${isBridge ? look.bridgeEdge : look.roadEdge}" stroke-width="${(width(road) + (isBridge ? 3 : 1.4)).toFixed(1)}"/>`,
      );
  }
  for (const road of roads) {
    const dash =
      road.structure === "tunnel"
        ? ` stroke-dasharray="6 5" stroke-opacity="0.6"`
        : road.cls === "ferry"
          ? ` stroke-dasharray="5 4"`
          : "";
    // The class colour is used when the look has no `roadColour` and also when that function gives
    // null for a road.
    const colour = look.roadColour?.(road, width(road)) ?? look.roads[road.cls][0];
    out.push(
      `<path d="${path(road.line, false)}" fill="none" stroke="${colour}" stroke-width="${width(road).toFixed(1)}" stroke-linecap="round"${dash}/>`,
    );
  }
  return roads;
}
