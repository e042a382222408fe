// A saved spot stands for the point of interest at its place, and takes that point's name.
import { metresBetween } from "../../core/here/position";
import type { Favorite } from "../../places/api";
import type { PoiItem } from "../points/mapPois";

const NEAR_DEG = 0.0005;
const NEAR_M = 30;
/** Only this near is it surely the same place: a name in Thai is a good name where it is right. */
const SAME_M = 5;
const THAI = /[\u0e00-\u0e7f]/;

export interface Match {
  spot: Favorite;
  label: string;
  /** The label that the spot should have on the server, when that is another one. */
  healed: string | null;
}

export interface Matched {
  spots: readonly Match[];
  /** The points that the spots stand for. */
  hidden: ReadonlySet<string>;
}

function nearest(spot: Favorite, pois: readonly PoiItem[]): { poi: PoiItem; apartM: number } | null {
  let best: { poi: PoiItem; apartM: number } | null = null;
  for (const poi of pois) {
    if (Math.abs(poi.lat - spot.lat) > NEAR_DEG || Math.abs(poi.lon - spot.lon) > NEAR_DEG) continue;
    const apartM = metresBetween(spot, poi);
    if (apartM <= NEAR_M && apartM <= (best?.apartM ?? NEAR_M)) best = { poi, apartM };
  }
  return best;
}

/** `unnamed`: the label of spots that were saved without a name. */
export function matchPlaces(spots: readonly Favorite[], pois: readonly PoiItem[], unnamed: string): Matched {
  const hidden = new Set<string>();
  const matches = spots.map((spot): Match => {
    const found = nearest(spot, pois);
    const own = spot.label ?? "";
    const isUnnamed = own === "" || own === unnamed;
    if (found) hidden.add(found.poi.id);
    const name = found?.poi.name;
    if (!name) return { spot, label: isUnnamed ? "" : own, healed: null };
    const isWorse = isUnnamed || (THAI.test(own) && found.apartM <= SAME_M);
    return { spot, label: name, healed: isWorse && name !== own ? name : null };
  });
  return { spots: matches, hidden };
}
