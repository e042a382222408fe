// How the stand-in server reads what the addresses of requests say.
import type { Box, LatLon } from "./region/geo.ts";
import type { Lang } from "./region/types.ts";

/** English for what has no texts here. */
export const langOf = (text: string | null | undefined): Lang =>
  text === "ru" || text === "th" ? text : "en";

const numbersOf = (text: string | null): number[] | null => {
  const numbers = (text ?? "").split(",").map((part) => (part.trim() ? Number(part) : Number.NaN));
  return numbers.every(Number.isFinite) ? numbers : null;
};

/** "12.57,101.9": latitude and longitude. */
export function latLonOf(text: string | null): LatLon | null {
  const [lat, lon] = numbersOf(text) ?? [];
  return lat !== undefined && lon !== undefined && Math.abs(lat) <= 90 ? { lat, lon } : null;
}

/** From the fields `lat` and `lon`. */
export const positionOf = (query: URLSearchParams): LatLon | null =>
  latLonOf(`${query.get("lat") ?? ""},${query.get("lon") ?? ""}`);

/** From `bbox`: south, west, north and east. */
export function boxOf(query: URLSearchParams): Box | null {
  const [s, w, n, e] = numbersOf(query.get("bbox")) ?? [];
  if (s === undefined || w === undefined || n === undefined || e === undefined) return null;
  return s <= n && w <= e ? { s, w, n, e } : null;
}

/** A whole number of the query, at most so large. */
export function countOf(query: URLSearchParams, key: string, otherwise: number, most: number): number {
  const wanted = Math.floor(Number(query.get(key) ?? otherwise));
  return wanted > 0 ? Math.min(wanted, most) : otherwise;
}

export const listOf = (text: string | null): string[] => (text ?? "").split(",").filter(Boolean);

/** `lat` and `lon` among the fields of a body. */
export function positionIn({ lat, lon }: Readonly<Record<string, unknown>>): LatLon | null {
  const isPosition =
    typeof lat === "number" && typeof lon === "number" && Math.abs(lat) <= 90 && Math.abs(lon) <= 180;
  return isPosition ? { lat, lon } : null;
}
