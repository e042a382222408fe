// Distances, bearings and the small plane geometry that the region, its routes and drives share.

export type LatLon = { lat: number; lon: number };
/** South, west, north and east edge in degrees. */
export type Box = { s: number; w: number; n: number; e: number };

const EARTH_RADIUS_M = 6371000;
const RAD = Math.PI / 180;
export const METRES_PER_DEGREE = EARTH_RADIUS_M * RAD;

export function distanceM(lat1: number, lon1: number, lat2: number, lon2: number): number {
  const dLat = Math.sin(((lat2 - lat1) * RAD) / 2);
  const dLon = Math.sin(((lon2 - lon1) * RAD) / 2);
  const h = dLat * dLat + Math.cos(lat1 * RAD) * Math.cos(lat2 * RAD) * dLon * dLon;
  return 2 * EARTH_RADIUS_M * Math.asin(Math.sqrt(h));
}

/** Degrees clockwise from north, 0 up to 360. */
export function bearingDeg(lat1: number, lon1: number, lat2: number, lon2: number): number {
  const dLon = (lon2 - lon1) * RAD;
  const y = Math.sin(dLon) * Math.cos(lat2 * RAD);
  const x =
    Math.cos(lat1 * RAD) * Math.sin(lat2 * RAD) -
    Math.sin(lat1 * RAD) * Math.cos(lat2 * RAD) * Math.cos(dLon);
  return (Math.atan2(y, x) / RAD + 360) % 360;
}

/** How far to turn from one bearing to another: -180 up to 180, positive to the right. */
export function turnDeg(fromDeg: number, toDeg: number): number {
  return ((((toDeg - fromDeg) % 360) + 540) % 360) - 180;
}

export function boxAround(lat: number, lon: number, radiusM: number): Box {
  const dLat = radiusM / METRES_PER_DEGREE;
  const dLon = dLat / Math.cos(lat * RAD);
  return { s: lat - dLat, w: lon - dLon, n: lat + dLat, e: lon + dLon };
}

export function boxesMeet(a: Box, b: Box): boolean {
  return a.s <= b.n && b.s <= a.n && a.w <= b.e && b.w <= a.e;
}

/** A line or ring as one flat list: longitude, latitude, longitude, latitude … in degrees. */
export type Line = number[];

export function lineBox(line: Line): Box {
  const box = { s: 90, w: 180, n: -90, e: -180 };
  for (let i = 0; i + 1 < line.length; i += 2) {
    const lon = line[i] as number;
    const lat = line[i + 1] as number;
    if (lat < box.s) box.s = lat;
    if (lat > box.n) box.n = lat;
    if (lon < box.w) box.w = lon;
    if (lon > box.e) box.e = lon;
  }
  return box;
}

export function lineLengthM(line: Line): number {
  let sum = 0;
  for (let i = 3; i < line.length; i += 2) {
    sum += distanceM(line[i - 2] as number, line[i - 3] as number, line[i] as number, line[i - 1] as number);
  }
  return sum;
}

/** Even-odd rule over all rings, so that the first ring is the outline and the others are holes. */
export function insideRings(rings: readonly Line[], lat: number, lon: number): boolean {
  let inside = false;
  for (const ring of rings) {
    let lon1 = ring[ring.length - 2] as number;
    let lat1 = ring[ring.length - 1] as number;
    for (let i = 0; i < ring.length; i += 2) {
      const lon2 = ring[i] as number;
      const lat2 = ring[i + 1] as number;
      if (lat2 > lat !== lat1 > lat && lon < ((lon1 - lon2) * (lat - lat2)) / (lat1 - lat2) + lon2) {
        inside = !inside;
      }
      lon1 = lon2;
      lat1 = lat2;
    }
  }
  return inside;
}

export type OnLine = {
  /** Distance from the position to the line. */
  offM: number;
  /** Index of the segment's first vertex, and how far along that segment (0 to 1). */
  segment: number;
  t: number;
  lat: number;
  lon: number;
};

export function nearestOnLine(line: Line, lat: number, lon: number): OnLine {
  const kx = Math.cos(lat * RAD) * METRES_PER_DEGREE;
  const ky = METRES_PER_DEGREE;
  let best: OnLine = { offM: Number.POSITIVE_INFINITY, segment: 0, t: 0, lat, lon };
  for (let i = 0; i + 3 < line.length; i += 2) {
    const ax = ((line[i] as number) - lon) * kx;
    const ay = ((line[i + 1] as number) - lat) * ky;
    const dx = ((line[i + 2] as number) - lon) * kx - ax;
    const dy = ((line[i + 3] as number) - lat) * ky - ay;
    const len2 = dx * dx + dy * dy;
    const t = len2 === 0 ? 0 : Math.max(0, Math.min(1, -(ax * dx + ay * dy) / len2));
    const px = ax + t * dx;
    const py = ay + t * dy;
    const offM = Math.sqrt(px * px + py * py);
    if (offM < best.offM) best = { offM, segment: i / 2, t, lat: lat + py / ky, lon: lon + px / kx };
  }
  return best;
}

/** The part of a ring that lies in the box; empty when none does. */
export function clipRing(ring: Line, { s, w, n, e }: Box): Line {
  let out = ring;
  // One edge after the other: what lies beyond it is cut off along it.
  for (const [axis, limit, sign] of [
    [0, w, 1],
    [0, e, -1],
    [1, s, 1],
    [1, n, -1],
  ] as const) {
    const before = out;
    out = [];
    let at = before.length - 2;
    for (let i = 0; i < before.length; i += 2) {
      const there = ((before[i + axis] as number) - limit) * sign;
      const here = ((before[at + axis] as number) - limit) * sign;
      if (here < 0 !== there < 0) {
        const t = here / (here - there);
        for (const part of [0, 1]) {
          const from = before[at + part] as number;
          out.push(from + ((before[i + part] as number) - from) * t);
        }
      }
      if (there >= 0) out.push(before[i] as number, before[i + 1] as number);
      at = i;
    }
  }
  return out;
}

/** A closed ring whose corners are cut twice: drawn from a coarse grid, it looks grown. */
export function roundRing(ring: Line): Line {
  let out = ring;
  for (let round = 0; round < 2; round++) {
    const before = out;
    out = [];
    for (let i = 0; i + 3 < before.length; i += 2) {
      const [lon1, lat1, lon2, lat2] = before.slice(i, i + 4) as [number, number, number, number];
      out.push(lon1 + (lon2 - lon1) / 4, lat1 + (lat2 - lat1) / 4);
      out.push(lon2 - (lon2 - lon1) / 4, lat2 - (lat2 - lat1) / 4);
    }
    out.push(out[0] as number, out[1] as number);
  }
  return out;
}
