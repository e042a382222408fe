// One place as a screen shows it: what it was opened with, completed by what the server knows of it.

import { failed, type Refusal } from "../../core/asking/server";
import { isSomewhere, type LatLon, metresBetween } from "../../core/here/position";
import { lang } from "../../core/language";
import { createLoader, type Loader } from "../../core/screens/loaded";
import { derive } from "../../core/state/derive";
import type { Source } from "../../core/state/state";
import type { PlaceOpen } from "../../navigation/handoff";
import { type PlaceCard, type PlaceRef, place } from "../api";
import { cachedPlace, type Known } from "./placeCache";
import { fetchPoiWebcam } from "./webcams";

export interface ShownPlace extends LatLon {
  /** The point of the map with which it was opened. */
  poiId: string | null;
  /** Of its card. */
  placeId: string | null;
  name: string | null;
  cat: string | null;
  /** By which home and work know it. */
  pid: string | null;
}

export interface OpenPlace {
  opened: PlaceOpen;
  known: Loader<Known>;
  /** For what needs no more than where it is and what it is called. */
  shown: Source<ShownPlace>;
}

const positionOf = ({ lat, lon }: PlaceOpen, card?: PlaceCard | null): LatLon => {
  const own = card?.place;
  const { lat: itsLat = 0, lon: itsLon = 0 } = own ?? {};
  return isSomewhere(itsLat, itsLon) ? { lat: itsLat, lon: itsLon } : { lat, lon };
};

export function placeOf(opened: PlaceOpen, card?: PlaceCard | null): ShownPlace {
  const { place: own, suggest } = card ?? {};
  const poiId = opened.poiId || null;
  return {
    ...positionOf(opened, card),
    poiId,
    placeId: own?.id || null,
    // A link may name nothing but a position, at which the server knows a bank.
    name: own?.name || opened.name || suggest?.name || null,
    cat: own?.cat || opened.cat || suggest?.cat || null,
    pid: poiId ?? (own?.id || null),
  };
}

/** For writing about it, also where it has no card yet. */
export function refOf(opened: PlaceOpen, card: PlaceCard): PlaceRef {
  const { place: own, suggest } = card;
  return {
    placeId: own?.id || null,
    poiId: opened.poiId || own?.poiId || suggest?.poiId || null,
    ...positionOf(opened, card),
    name: suggest?.name || opened.name || null,
    cat: suggest?.cat || opened.cat || null,
    lang: lang(),
  };
}

/** It stands in the middle of the card, which would jump if it came a moment later. */
const WEBCAM_WAITS_MS = 300;
const pause = (ms: number) => new Promise<void>((resolve) => setTimeout(resolve, ms));

export function openPlace(opened: PlaceOpen): OpenPlace {
  const { poiId, lat, lon, name, cat } = opened;

  async function ask(): Promise<Known | Refusal> {
    const looking = fetchPoiWebcam(poiId, lat, lon, cat);
    // Without a name of its own the request would carry the user's.
    const card = await place({ poiId, lat, lon, name: name ?? "", cat, lang: lang() });
    if (failed(card)) return card;
    const at = positionOf(opened, card);
    const found = metresBetween(at, opened) < 1 ? looking : fetchPoiWebcam(poiId, at.lat, at.lon, cat);
    void found.then((webcam) => known.add((its) => ({ ...its, webcam })));
    const before = () => known.read().value?.webcam ?? null;
    return { card, webcam: await Promise.race([found, pause(WEBCAM_WAITS_MS).then(before)]) };
  }
  const known = createLoader<Known>({
    ask,
    copy: cachedPlace(opened),
    join: (shown, its) => ({ ...its, isWaiting: its.card.exists === false && shown?.isWaiting === true }),
  });

  return { opened, known, shown: derive([known], ({ value }) => placeOf(opened, value?.card)) };
}
