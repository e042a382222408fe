// The areas that the server has prepared for downloading.
import { isWithin } from "../../core/elapsed";
import { type OfflineArea, offlineAreas } from "../api";

export type { OfflineArea };

const FRESH_MS = 3_600_000;

interface Catalogue {
  atMs: number;
  lang: string;
  country: string;
  areas: readonly OfflineArea[];
}

let known: Catalogue | null = null;

/** Null when the server cannot be asked and never was for this country. */
export async function areas(
  lang: string,
  country = "TH",
  force = false,
): Promise<readonly OfflineArea[] | null> {
  const ofCountry = () => (known?.country === country ? known : null);
  const its = ofCountry();
  if (!force && its?.lang === lang && isWithin(FRESH_MS, its.atMs)) return its.areas;
  const reply = await offlineAreas(lang, country);
  // Names in another language are better than none. A later question may have been answered first.
  if (!reply.ok || !reply.areas) return ofCountry()?.areas ?? null;
  known = { atMs: Date.now(), lang, country, areas: reply.areas };
  return reply.areas;
}
