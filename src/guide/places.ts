// Which of the towns and villages around are told while the driver passes them.
import { isBehind } from "../core/here/geo";
import type { NearbyPlace } from "./api";
import { type AreaMemory, isKnownTown } from "./areas";

const PLACE_RADIUS_M = 1200;

export const placeKey = ({ id }: Pick<NearbyPlace, "id">): string => `place:${id}`;

export const isNearPlace = ({ m = 0 }: NearbyPlace): boolean => m <= PLACE_RADIUS_M;

interface PlaceChoice {
  /** They are known under another key: never to be told. */
  known: readonly NearbyPlace[];
  due: readonly NearbyPlace[];
}

export function choosePlaces(
  places: readonly NearbyPlace[],
  { areas, told, heading }: { areas: AreaMemory; told: ReadonlySet<string>; heading: number | null },
): PlaceChoice {
  const names = new Set<string>();
  const known: NearbyPlace[] = [];
  const due: NearbyPlace[] = [];
  for (const place of places) {
    const { name, bearing } = place;
    if (!name || told.has(placeKey(place))) continue;
    if (isKnownTown(name, areas) || names.has(name)) known.push(place);
    else if (isNearPlace(place) && !isBehind(bearing, heading)) {
      due.push(place);
      names.add(name);
    }
  }
  return { known, due };
}
