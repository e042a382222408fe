// Draws the region, or a part of it, as a picture to look at:
//
//   node dev/region/draw.ts out.png [south,west,north,east] [width in pixels] [drive.json]
//
// Without a box it draws everything. Close up, roads get their width, one-way arrows and points.

import { readFileSync, writeFileSync } from "node:fs";
import { Resvg } from "@resvg/resvg-js";
import type { Box, Line } from "./geo.ts";
import * as region from "./region.ts";

const FILL: Partial<Record<region.SurfaceKind, string>> = {
  land: "#f4f0e6",
  field: "#f0ecc8",
  orchard: "#dfe9bf",
  forest: "#c3dbb0",
  mangrove: "#b5d2b4",
  park: "#cfe8b9",
  beach: "#f7e3a8",
  built: "#e6dfd6",
  lake: "#9fc9de",
};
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
const ROADS: Record<region.RoadClass, [colour: string, metres: number, leastPx: number]> = {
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
};

export function picture(box: Box, widthPx: number, track: [lat: number, lon: number][] = []): string {
  const kx = widthPx / (box.e - box.w);
  const ky = kx / Math.cos((((box.n + box.s) / 2) * Math.PI) / 180);
  const heightPx = Math.round((box.n - box.s) * ky);
  const pxPerM = kx / (111195 * Math.cos((box.n * Math.PI) / 180));
  const x = (lon: number) => ((lon - box.w) * kx).toFixed(1);
  const y = (lat: number) => ((box.n - lat) * ky).toFixed(1);
  const path = (line: Line, close: boolean) => {
    let d = "";
    for (let i = 0; i < line.length; i += 2)
      d += `${i === 0 ? "M" : "L"}${x(line[i] as number)} ${y(line[i + 1] as number)}`;
    return close ? `${d}Z` : d;
  };
  const out = [`<rect width="100%" height="100%" fill="#bcd9e6"/>`];
  const surfaces = region.surfacesIn(box);
  for (const kind of ORDER) {
    for (const s of surfaces.filter((s) => s.kind === kind)) {
      const d = s.rings.map((ring) => path(ring, ring.length > 4)).join("");
      const ring = s.rings[0] ?? [];
      const open =
        kind === "river" && (ring[0] !== ring[ring.length - 2] || ring[1] !== ring[ring.length - 1]);
      if (open)
        out.push(
          `<path d="${path(ring, false)}" fill="none" stroke="#9fc9de" stroke-width="${Math.max(0.8, 10 * pxPerM)}"/>`,
        );
      else out.push(`<path d="${d}" fill="${FILL[kind] ?? "#9fc9de"}" fill-rule="evenodd"/>`);
    }
  }
  for (const s of surfaces.filter((s) => s.kind === "contour")) {
    out.push(
      `<path d="${s.rings.map((r) => path(r, true)).join("")}" fill="none" stroke="#a98" stroke-opacity="0.35" stroke-width="0.6"/>`,
    );
  }
  for (const area of region.adminAreas()) {
    const dash = area.level === "province" ? "8 4" : "3 4";
    out.push(
      `<path d="${area.shapes
        .flat()
        .map((r) => path(r, true))
        .join("")}" fill="none" stroke="#86a" stroke-opacity="0.55" stroke-dasharray="${dash}"/>`,
    );
  }
  if (pxPerM > 0.12) {
    const houses = region.buildingsIn(box);
    out.push(
      `<path d="${houses.map((b) => path(b.ring, true)).join("")}" fill="#cfc5b8" stroke="#b3a695" stroke-width="0.5"/>`,
    );
    if (pxPerM > 1)
      for (const b of houses)
        out.push(
          `<text x="${x(b.lon)}" y="${y(b.lat)}" font-size="7" text-anchor="middle" fill="#776">${b.number}</text>`,
        );
  }
  const roads = region.roadsIn(box);
  const rank = Object.keys(ROADS).reverse();
  roads.sort(
    (a, b) =>
      (a.structure === "tunnel" ? -99 : rank.indexOf(a.cls)) -
      (b.structure === "tunnel" ? -99 : rank.indexOf(b.cls)),
  );
  const width = (r: region.Road) => Math.max(ROADS[r.cls][2], ROADS[r.cls][1] * pxPerM);
  for (const r of roads) {
    const casing = r.structure === "bridge" ? "#333" : "#998f80";
    if (width(r) > 1.2 || r.structure === "bridge")
      out.push(
        `<path d="${path(r.line, false)}" fill="none" stroke="${casing}" stroke-width="${(width(r) + (r.structure === "bridge" ? 3 : 1.4)).toFixed(1)}"/>`,
      );
  }
  for (const r of roads) {
    const dash =
      r.structure === "tunnel"
        ? ` stroke-dasharray="6 5" stroke-opacity="0.6"`
        : r.cls === "ferry"
          ? ` stroke-dasharray="5 4"`
          : "";
    const colour = r.toll ? "#b04fd9" : r.roundabout ? "#58b368" : r.median ? "#4f9bd9" : ROADS[r.cls][0];
    const thin = width(r) <= 1.2 && ROADS[r.cls][0] === "#ffffff" ? "#b3aa9c" : colour;
    out.push(
      `<path d="${path(r.line, false)}" fill="none" stroke="${thin}" stroke-width="${width(r).toFixed(1)}" stroke-linecap="round"${dash}/>`,
    );
    if (r.oneway && pxPerM > 0.25) {
      const i = Math.floor(r.line.length / 4) * 2;
      const [lon0, lat0, lon1, lat1] = [
        r.line[i - 2] ?? r.line[0],
        r.line[i - 1] ?? r.line[1],
        r.line[i],
        r.line[i + 1],
      ] as [number, number, number, number];
      const a =
        (Math.atan2(Number(y(lat1)) - Number(y(lat0)), Number(x(lon1)) - Number(x(lon0))) * 180) / Math.PI;
      out.push(
        `<path d="M-4-3L3 0L-4 3Z" fill="#555" transform="translate(${x(lon1)} ${y(lat1)}) rotate(${a.toFixed(0)})"/>`,
      );
    }
  }
  const text = (lat: number, lon: number, size: number, label: string, colour: string) =>
    out.push(
      `<text x="${x(lon)}" y="${y(lat)}" font-size="${size}" font-family="sans-serif" fill="${colour}" stroke="#fff" stroke-width="2.5" paint-order="stroke" text-anchor="middle">${label.replaceAll("&", "&amp;")}</text>`,
    );
  if (pxPerM > 0.03) {
    for (const p of region.pointsIn(box)) {
      out.push(
        `<circle cx="${x(p.lon)}" cy="${y(p.lat)}" r="${p.notable ? 4 : 2}" fill="${p.notable ? "#c2185b" : "#3366cc"}"/>`,
      );
      if (pxPerM > 0.45 || (p.notable && pxPerM > 0.03))
        text(p.lat - 4 / ky, p.lon, 9, p.name.en, p.notable ? "#a0134a" : "#27406e");
    }
  } else
    for (const p of region.pointsIn(box))
      if (p.notable) out.push(`<circle cx="${x(p.lon)}" cy="${y(p.lat)}" r="2" fill="#c2185b"/>`);
  if (pxPerM > 0.35) {
    for (const r of roads) {
      if (r.name.en === "" || r.lengthM < 90 || r.roundabout) continue;
      const i = Math.floor(r.line.length / 4) * 2;
      text(r.line[i + 1] as number, r.line[i] as number, 8, `${r.ref} ${r.name.en}`, "#666");
    }
  }
  for (const p of region.placesIn(box)) {
    if (p.kind === "village" && pxPerM < 0.012) continue;
    text(p.lat, p.lon, { city: 17, town: 13, village: 10 }[p.kind], p.name.en, "#222");
  }
  if (track.length > 1) {
    out.push(
      `<path d="${path(
        track.flatMap(([lat, lon]) => [lon, lat]),
        false,
      )}" fill="none" stroke="#1e50e6" stroke-width="2.5" stroke-opacity="0.75"/>`,
    );
    for (const [lat, lon] of track)
      out.push(`<circle cx="${x(lon)}" cy="${y(lat)}" r="1.6" fill="#0b2a8a"/>`);
  }
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${widthPx}" height="${heightPx}">${out.join("")}</svg>`;
}

if (import.meta.main) {
  const [file = "region.png", boxText, widthText, drive] = process.argv.slice(2);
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
  const [s, w, n, e] = (
    boxText && boxText !== "all" ? boxText.split(",").map(Number) : [whole.s, whole.w, whole.n, whole.e]
  ) as [number, number, number, number];
  const track = drive
    ? (JSON.parse(readFileSync(drive, "utf8")) as { rows: number[][] }).rows.map(
        (f) => [f[1], f[2]] as [number, number],
      )
    : [];
  const svg = picture({ s, w, n, e }, Number(widthText ?? 1400), track);
  writeFileSync(
    file,
    file.endsWith(".svg") ? svg : new Resvg(svg, { font: { loadSystemFonts: true } }).render().asPng(),
  );
}
