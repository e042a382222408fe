// The files in data/ hold one JSON value per line: easy to compare in a diff and left alone by
// formatters. Coordinates are whole numbers, each one the difference to the one before.

import { readFileSync, writeFileSync } from "node:fs";
import type { Line } from "./geo.ts";

const DATA = new URL("./data/", import.meta.url);
/** Parts per degree: about 1 m for surfaces, 10 cm for roads, whose bends are measured. */
export const COARSE = 1e5;
export const FINE = 1e6;

export function packLine(line: Line, scale: number): number[] {
  const out: number[] = [];
  let lon = 0;
  let lat = 0;
  for (let i = 0; i + 1 < line.length; i += 2) {
    const x = Math.round((line[i] as number) * scale);
    const y = Math.round((line[i + 1] as number) * scale);
    if (i > 0 && x === lon && y === lat) continue;
    out.push(x - lon, y - lat);
    lon = x;
    lat = y;
  }
  return out;
}

export function unpackLine(packed: readonly number[], scale: number): Line {
  const out: Line = new Array(packed.length);
  let lon = 0;
  let lat = 0;
  for (let i = 0; i + 1 < packed.length; i += 2) {
    lon += packed[i] as number;
    lat += packed[i + 1] as number;
    out[i] = lon / scale;
    out[i + 1] = lat / scale;
  }
  return out;
}

export function writeRows(name: string, rows: readonly unknown[]): void {
  writeFileSync(new URL(`${name}.ndjson`, DATA), `${rows.map((row) => JSON.stringify(row)).join("\n")}\n`);
}

/** The files are written by generate.ts next door, which is why their shape is taken on trust. */
export function readRows<T>(name: string): T[] {
  const text = readFileSync(new URL(`${name}.ndjson`, DATA), "utf8");
  return text
    .split("\n")
    .filter((row) => row !== "")
    .map((row) => JSON.parse(row) as T);
}
