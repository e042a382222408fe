// Points of interest on the map: asked for by box, and turned into what the map draws.

import type { FeatureCollection, Point } from "geojson";
import { failed } from "../../core/asking/server";
import { caught } from "../../core/navlog/record";
import { createListeners } from "../../core/state/listeners";
import type { Bounds } from "../../platform/MapView.types";
import { type PoiItem, poisBox } from "../api";
import { MAP_ICONS } from "../mapIcons";
import { drawnAs } from "./categoryLooks";
import { type Box, boxText, widened } from "./mapBox";

export { catColor } from "./categoryLooks";
export type { PoiItem };

/** Farther out the map shows no points. */
export const MIN_ZOOM = 7;
const MARGIN = 0.35;
const FAR_ZOOM = 11;

export const roundBox = (bounds: Bounds): Box => widened(bounds, MARGIN);

export interface PoisFound {
  items: readonly PoiItem[];
  more: boolean;
  failed?: true;
}

export interface PoisWanted {
  cats: readonly string[];
  lang: string;
  limit?: number;
  /** Leaves out places whose names are written in Thai alone. */
  readable?: boolean;
  zoom?: number;
}

export async function fetchPois(
  box: Box,
  { cats, lang, limit = 400, readable = false, zoom }: PoisWanted,
): Promise<PoisFound> {
  if (cats.length === 0) return { items: [], more: false };
  const reply = await poisBox({
    bbox: boxText(box, zoom !== undefined && zoom < FAR_ZOOM ? 1.5 : 0.5),
    cats: cats.join(","),
    lang,
    limit,
    z: zoom === undefined ? undefined : Math.round(zoom),
    readable: readable ? 1 : undefined,
  });
  if (failed(reply)) return { items: [], more: false, failed: true };
  // More than was asked for would keep the map busy with each of its frames.
  return { items: (reply.items ?? []).slice(0, limit), more: reply.more ?? false };
}

export interface PoiProperties {
  id: string;
  cat: string;
  name: string;
  icon: string;
  hl: 0 | 1;
  dim: 0 | 1;
  sort: number;
  badges: readonly string[];
  avatarUrl: string | null;
}

function iconOf({ cat, dim }: PoiItem): string {
  const keys = [drawnAs(cat), cat, "other"].map((key) => (dim ? `${key}-grey` : key));
  return keys.find((key) => Object.hasOwn(MAP_ICONS, key)) ?? "other";
}

/** The badges for which somebody may come. */
export const WORTH_A_LOOK = ["open_vacancies", "job_search", "discounts"];

/** Where labels compete for room, the lowest number wins. */
function sortOf({ id, name, badges = [], dim, batch }: PoiItem, isHighlighted: boolean): number {
  const later = dim ? 4 : batch === 2 ? 2 : 0;
  if (isHighlighted) return later - 10;
  if (id.startsWith("own:")) return later - 5;
  if (badges.some((badge) => WORTH_A_LOOK.includes(badge))) return later - 1;
  return later + (name ? 0 : 1);
}

/** `highlightOf` knows better than the server's own flag, where it answers at all. */
export const toGeoJson = (
  items: readonly PoiItem[],
  highlightOf?: (id: string) => boolean | undefined,
): FeatureCollection<Point, PoiProperties> => ({
  type: "FeatureCollection",
  features: items.map((item) => {
    const isHighlighted = highlightOf?.(item.id) ?? item.hl ?? false;
    return {
      type: "Feature",
      id: item.id,
      geometry: { type: "Point", coordinates: [item.lon, item.lat] },
      properties: {
        id: item.id,
        cat: item.cat,
        name: item.name,
        icon: iconOf(item),
        hl: isHighlighted ? 1 : 0,
        dim: item.dim ? 1 : 0,
        sort: sortOf(item, isHighlighted),
        badges: item.badges ?? [],
        avatarUrl: item.avatarUrl ?? null,
      },
    };
  }),
});

const listeners = createListeners(caught("mapPois.invalidate"));
/** Told when a point was changed or removed elsewhere: what the map shows is out of date. */
export const onInvalidate = (listener: () => void): (() => void) => listeners.add(listener);
export const invalidate = (): void => listeners.tell();
