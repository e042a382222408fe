// Finds places for the destination field.

import { failed } from "../../core/asking/server";
import type { LatLon } from "../../core/here/position";
import { lang } from "../../core/language";
import { type FoundPlace, geocode, type PlaceSought, resolveLink } from "../api";

const SUGGEST_CHARS = 2;
/** Nobody reads further, and drawing thousands would hold up the typing. */
const MOST = 50;

/** What the text may become while it is being typed; null when nobody answered. */
export async function suggest(text: string, near?: LatLon | null): Promise<readonly FoundPlace[] | null> {
  const typed = text.trim();
  if (typed.length < SUGGEST_CHARS) return [];
  const reply = await geocode(typed, lang(), near, true);
  return failed(reply) ? null : (reply.results ?? []).slice(0, MOST);
}

/** The place behind a pasted link, else the best match for a text. */
export async function findPlace(text: string, near?: LatLon | null): Promise<PlaceSought> {
  const typed = text.trim();
  if (!typed) return { err: "none" };
  const linked = /^https?:\/\//i.test(typed) ? (await resolveLink(typed)).resolved : null;
  if (linked) return { hit: linked };
  const found = await geocode(typed, lang(), near);
  const hit = found.results?.[0];
  return hit ? { hit } : { err: failed(found) ? "net" : "none" };
}
