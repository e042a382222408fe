// Finds places for the destination field.
import { lang } from "../../core/language";
import type { LatLon } from "../../core/position";
import { type FoundPlace, geocode, resolveLink } from "../api";

const SUGGEST_CHARS = 2;

/** What the text may become while it is being typed. */
export async function suggest(text: string, near?: LatLon | null): Promise<readonly FoundPlace[]> {
  const typed = text.trim();
  if (typed.length < SUGGEST_CHARS) return [];
  return (await geocode(typed, lang(), near, true))?.results ?? [];
}

/** The place behind a pasted link, else the best match for a text. */
export async function findPlace(text: string, near?: LatLon | null): Promise<FoundPlace | null> {
  const typed = text.trim();
  if (!typed) return null;
  const linked = /^https?:\/\//i.test(typed) ? (await resolveLink(typed))?.resolved : null;
  return linked ?? (await geocode(typed, lang(), near))?.results?.[0] ?? null;
}
