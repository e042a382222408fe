// Looks for the nearest places of one category that can be reached within some minutes, frames them, and leaves
// only that category on the map.

import { createLatest } from "../../core/asking/latest";
import { failed } from "../../core/asking/server";
import { mark } from "../../core/featureMarks";
import { lang } from "../../core/language";
import { record } from "../../core/navlog/record";
import { derive } from "../../core/state/derive";
import { createState, type Source } from "../../core/state/state";
import { cruiseKmh } from "../../drive/trip/trip";
import { type NearCatItem, type NearCatQuery, nearCat } from "../../places/api";
import { leaveFollow } from "../camera/following";
import { ASIDE, fitFrame, flyTo } from "../camera/framing";
import { sceneNow } from "../camera/mapScene";
import type { SearchTrouble } from "../controls/ResultsPanel";
import { aboveList, freeOf } from "../mapLayout";
import type { PoiItem } from "../points/mapPois";
import { chipCategory, wanted } from "../points/wanted";
import { positionNow } from "../positionNow";
import { closePointPanel, openPointPanel, tappedPoint } from "../tappedPoint";
import { unfolded } from "../unfolded";

const FIRST_MINS = 15;
export const MOST_MINS = 60;
const MOST = 12;
const FRAMED = 8;
const FRAMING_MS = 400;

export interface ChipSearch {
  mins: number;
  isWaiting: boolean;
  /** Null until there is an answer. */
  found: readonly NearCatItem[] | null;
  trouble: SearchTrouble | null;
}

const NONE: ChipSearch = { mins: FIRST_MINS, isWaiting: false, found: null, trouble: null };
const state = createState(NONE);
/** The category is `chipCategory`. */
export const chipSearch: Source<ChipSearch> = state;
const change = (part: Partial<ChipSearch>): void => state.set({ ...state.read(), ...part });

/** What was found, for the map: from farther away the server leaves out most of it. */
export const foundPlaces = derive([derive([state], ({ found }) => found), chipCategory], (found, chosen) =>
  (found ?? []).flatMap(({ id, name = "", cat = chosen ?? "", lat, lon }): PoiItem[] =>
    id === undefined ? [] : [{ id: String(id), name, cat, lat, lon }],
  ),
);

/** Only the newest fills the list, and none once it was closed. */
const searches = createLatest();

export function resetChips(): void {
  searches.end();
  chipCategory.set(null);
  state.set(NONE);
}

/** How high the list becomes with so many rows, if there is room for all. */
const listHeight = (rows: number): number => 52 + rows * 56 + 48;

/** The user looks at something else by now: under that the map stays where it is. */
const isElsewhere = (): boolean => tappedPoint.read() !== null || unfolded.read() !== null;

/** Shows the nearest places in the part of the map that their list leaves. */
async function frame(
  here: { lat: number; lon: number },
  items: readonly NearCatItem[],
  isWanted: () => boolean,
): Promise<void> {
  if (isElsewhere()) return;
  await leaveFollow();
  if (!isWanted() || isElsewhere()) return;
  const scene = sceneNow();
  const free = freeOf({ ...scene, hasChipsRow: !scene.running });
  const points = [here, ...items.slice(0, FRAMED)].map(({ lat, lon }) => [lat, lon] as const);
  const margins = aboveList(free, scene.height, Math.min(free.placesList, listHeight(items.length)));
  fitFrame("рубрика", points, { ...ASIDE, ...margins }, true, FRAMING_MS);
}

async function load(cat: string, mins: number): Promise<void> {
  const isWanted = searches.begin();
  change({ mins, isWaiting: true, trouble: null });
  const here = await positionNow("MapScreen.chipLoad.pos");
  if (!isWanted()) return;
  if (!here) return change({ isWaiting: false, found: null, trouble: "geo_err" });
  const kmh = Math.round(Math.max(0, here.speed ?? 0) * 3.6);
  const cruise = Math.round(await cruiseKmh());
  if (!isWanted()) return;

  const { lat, lon } = here;
  const query: NearCatQuery = { lat, lon, cat, mins, kmh, cruise, lang: lang(), limit: MOST };
  const askedMs = Date.now();
  const reply = await nearCat({ ...query, fast: true });
  tell(query, reply, Date.now() - askedMs);
  if (!isWanted()) return;
  if (failed(reply)) return change({ isWaiting: false, found: null, trouble: "net_err" });
  const found = reply.items ?? [];
  change({ isWaiting: false, found });
  if (found.length === 0) return;
  void frame(here, found, isWanted);

  // The names as the map writes them; the list keeps its order.
  const named = await nearCat({ ...query, lang: wanted.read().lang });
  if (!isWanted()) return;
  const names = new Map((named.items ?? []).flatMap(({ id, name }) => (id && name ? [[id, name]] : [])));
  if (names.size)
    change({ found: found.map((item) => ({ ...item, name: names.get(item.id ?? "") ?? item.name })) });
}

function tell(query: NearCatQuery, reply: Awaited<ReturnType<typeof nearCat>>, ms: number): void {
  const { lat, lon, cat, mins, kmh, cruise } = query;
  const payload = {
    cat,
    mins,
    kmh,
    cruise,
    radius: reply.radius ?? null,
    server_mins: reply.mins ?? null,
    found: reply.items?.length ?? null,
    more: reply.more ?? null,
    ms,
    ok: !failed(reply),
  };
  record("near_cat", payload, { lat, lon });
}

export function openChip(cat: string): void {
  closePointPanel();
  state.set(NONE);
  chipCategory.set(cat);
  mark(`chip_${cat}`);
  void load(cat, FIRST_MINS);
}

export const toggleChip = (cat: string): void => (chipCategory.read() === cat ? resetChips() : openChip(cat));

/** The search that failed, once more. */
export function lookAgain(): void {
  const cat = chipCategory.read();
  if (cat && state.read().trouble) void load(cat, state.read().mins);
}

export function lookFarther(): void {
  const cat = chipCategory.read();
  if (!cat) return;
  mark("chip_farther");
  void load(cat, Math.min(MOST_MINS, state.read().mins * 2));
}

/** The user chose one of the places that were found. */
export function chooseFound({ id, name = "", label = "", cat = "", lat, lon }: NearCatItem): void {
  const poiId = id === undefined ? null : String(id);
  resetChips();
  openPointPanel({ name: name || label, cat, lat, lon, poiId, favId: null });
  void flyTo({ lat, lon }, { poi_id: poiId, poi_name: name || label, cat });
}
