// Draws the region, or a part of it, as a picture to check it by:
//
//   npx node dev/region/draw.ts out.png [south,west,north,east] [width in pixels] [drive.json]
//
// Without a box it draws everything. Close up, roads get their width, one-way arrows and points.

import { readFileSync, writeFileSync } from "node:fs";
import { Resvg } from "@resvg/resvg-js";
import type { Box } from "./geo.ts";
import { type Look, newSheet, paintGround, paintRoads, type Sheet } from "./paint.ts";
import * as region from "./region.ts";

const LOOK: Look = {
  sea: "#bcd9e6",
  water: "#9fc9de",
  ground: {
    land: "#f4f0e6",
    field: "#f0ecc8",
    orchard: "#dfe9bf",
    forest: "#c3dbb0",
    mangrove: "#b5d2b4",
    park: "#cfe8b9",
    beach: "#f7e3a8",
    built: "#e6dfd6",
  },
  roads: {
    motorway: ["#d9534f", 11, 2],
    trunk: ["#e8963c", 10, 1.8],
    primary: ["#f2c14e", 11, 2],
    secondary: ["#f5e08a", 9, 1.5],
    tertiary: ["#ffffff", 8, 1.1],
    residential: ["#ffffff", 6, 0.7],
    service: ["#ffffff", 4.5, 0.5],
    track: ["#c8ab7c", 3.5, 0.6],
    path: ["#b5896a", 2, 0.5],
    ferry: ["#5b8fb9", 2, 1],
  },
  // The first match wins: a roundabout on a toll road has the toll colour. White roads of at most
  // 1.2 pixels turn grey, or they would be lost on the pale ground; the rest get null.
  roadColour({ cls, toll, roundabout, median }, widthPx) {
    if (toll) return "#b04fd9";
    if (roundabout) return "#58b368";
    if (median) return "#4f9bd9";
    return widthPx <= 1.2 && LOOK.roads[cls][0] === "#ffffff" ? "#b3aa9c" : null;
  },
  roadEdge: "#998f80",
  bridgeEdge: "#333",
};

/**
 * Like the other drawing functions, appends to the sheet's `out`, where what comes later lies on
 * top.
 */
function drawContours({ out, box, path }: Sheet): void {
  for (const { kind, rings } of region.surfacesIn(box)) {
    if (kind !== "contour") continue;
    out.push(
      `<path d="${rings.map((r) => path(r, true)).join("")}" fill="none" stroke="#a98" stroke-opacity="0.35" stroke-width="0.6"/>`,
    );
  }
}

function drawBorders({ out, path }: Sheet): void {
  for (const area of region.adminAreas()) {
    const dash = area.level === "province" ? "8 4" : "3 4";
    out.push(
      `<path d="${area.shapes
        .flat()
        .map((r) => path(r, true))
        .join("")}" fill="none" stroke="#86a" stroke-opacity="0.55" stroke-dasharray="${dash}"/>`,
    );
  }
}

function drawHouses({ out, box, pxPerM, x, y, path }: Sheet): void {
  // Houses need more than 0.12 pixels per metre, their numbers more than 1. At a width of 1400
  // pixels that means a box less than about 11.7 km wide for the houses and less than 1.4 km for
  // the numbers.
  if (pxPerM <= 0.12) return;
  const houses = region.buildingsIn(box);
  out.push(
    `<path d="${houses.map((b) => path(b.ring, true)).join("")}" fill="#cfc5b8" stroke="#b3a695" stroke-width="0.5"/>`,
  );
  if (pxPerM <= 1) return;
  for (const b of houses)
    out.push(
      `<text x="${x(b.lon)}" y="${y(b.lat)}" font-size="7" text-anchor="middle" fill="#776">${b.number}</text>`,
    );
}

function drawArrows({ out, pxPerM, x, y }: Sheet, roads: readonly region.Road[]): void {
  if (pxPerM <= 0.25) return;
  for (const { line, oneway } of roads) {
    if (!oneway) continue;
    // The even index at which the middle point's longitude stands. Four points are eight numbers,
    // so i is 4, the third point, and the arrow sits there and points away from the second. It
    // follows the order of the line's points.
    const i = Math.floor(line.length / 4) * 2;
    const [lon0, lat0, lon1, lat1] = [
      line[i - 2] ?? line[0],
      line[i - 1] ?? line[1],
      line[i],
      line[i + 1],
    ] as [number, number, number, number];
    // Measured on the picture, where y grows downwards, as SVG's rotate expects: a road going
    // straight up gives -90. The arrow itself is drawn pointing right, which is angle 0.
    const a =
      (Math.atan2(Number(y(lat1)) - Number(y(lat0)), Number(x(lon1)) - Number(x(lon0))) * 180) / Math.PI;
    out.push(
      `<path d="M-4-3L3 0L-4 3Z" fill="#555" transform="translate(${x(lon1)} ${y(lat1)}) rotate(${a.toFixed(0)})"/>`,
    );
  }
}

function drawPoints({ out, box, pxPerM, x, y, text }: Sheet): void {
  const isFar = pxPerM <= 0.03;
  for (const p of region.pointsIn(box)) {
    // From afar only notable points remain, small and without names. Closer up these get their
    // names first, and the others follow above 0.45 pixels per metre.
    if (isFar && !p.notable) continue;
    const radius = isFar || !p.notable ? 2 : 4;
    out.push(
      `<circle cx="${x(p.lon)}" cy="${y(p.lat)}" r="${radius}" fill="${p.notable ? "#c2185b" : "#3366cc"}"/>`,
    );
    if (pxPerM > 0.45 || (p.notable && !isFar))
      text(p.lat, p.lon, 9, p.name.en, p.notable ? "#a0134a" : "#27406e", 4);
  }
}

function drawNames({ box, pxPerM, text }: Sheet, roads: readonly region.Road[]): void {
  if (pxPerM > 0.35) {
    for (const r of roads) {
      // Streets under 90 m have little room for a name.
      if (r.name.en === "" || r.lengthM < 90 || r.roundabout) continue;
      const i = Math.floor(r.line.length / 4) * 2;
      text(r.line[i + 1] as number, r.line[i] as number, 8, `${r.ref} ${r.name.en}`, "#666");
    }
  }
  for (const p of region.placesIn(box)) {
    if (p.kind === "village" && pxPerM < 0.012) continue;
    text(p.lat, p.lon, { city: 17, town: 13, village: 10 }[p.kind], p.name.en, "#222");
  }
}

function drawTrack({ out, x, y, path }: Sheet, track: readonly [lat: number, lon: number][]): void {
  if (track.length < 2) return;
  // The track has latitude first, but lines are flat lists with longitude first.
  const line = track.flatMap(([lat, lon]) => [lon, lat]);
  out.push(
    `<path d="${path(line, false)}" fill="none" stroke="#1e50e6" stroke-width="2.5" stroke-opacity="0.75"/>`,
  );
  for (const [lat, lon] of track) out.push(`<circle cx="${x(lon)}" cy="${y(lat)}" r="1.6" fill="#0b2a8a"/>`);
}

/**
 * The order of the calls is the order of the layers, from the ground up to the drive. `paintRoads`
 * also returns the roads, which the arrows and names need, so it has to run before both.
 */
function picture(box: Box, widthPx: number, track: readonly [lat: number, lon: number][]): string {
  const sheet = newSheet(box, widthPx);
  paintGround(sheet, LOOK);
  drawContours(sheet);
  drawBorders(sheet);
  drawHouses(sheet);
  const roads = paintRoads(sheet, LOOK);
  drawArrows(sheet, roads);
  drawPoints(sheet);
  drawNames(sheet, roads);
  drawTrack(sheet, track);
  return sheet.svg();
}

const [file = "region.png", boxText, widthText, drive] = process.argv.slice(2);
/**
 * The box around all land, used when none is given. It starts inside out, so that the first point
 * already moves all four sides.
 */
const whole = region
  .surfaces()
  .filter((s) => s.kind === "land")
  .reduce(
    (b, s) => {
      for (const ring of s.rings) {
        for (let i = 0; i < ring.length; i += 2) {
          b.w = Math.min(b.w, ring[i] as number);
          b.e = Math.max(b.e, ring[i] as number);
          b.s = Math.min(b.s, ring[i + 1] as number);
          b.n = Math.max(b.n, ring[i + 1] as number);
        }
      }
      return b;
    },
    { s: 90, w: 180, n: -90, e: -180 },
  );
/**
 * The word "all" stands for the whole region, so that a width or a drive can be given without a
 * box.
 */
const [s, w, n, e] = (
  boxText && boxText !== "all" ? boxText.split(",").map(Number) : [whole.s, whole.w, whole.n, whole.e]
) as [number, number, number, number];
/**
 * Of each row only the second and third values are used, as latitude and longitude.
 */
const track = drive
  ? (JSON.parse(readFileSync(drive, "utf8")) as { rows: number[][] }).rows.map(
      (f) => [f[1], f[2]] as [number, number],
    )
  : [];
const svg = picture({ s, w, n, e }, Number(widthText ?? 1400), track);
// A name ending in .svg keeps the drawing as text; any other gets a PNG, whatever its ending. The
// labels need the system's fonts to be rendered.
writeFileSync(
  file,
  file.endsWith(".svg") ? svg : new Resvg(svg, { font: { loadSystemFonts: true } }).render().asPng(),
);
