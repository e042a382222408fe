// Keeps the points of interest and the events of what the map shows: one request at a time, and none while
// the last one still covers the screen.
import { createLatest } from "../../core/asking/latest";
import { createPatience } from "../../core/asking/patience";
import { record } from "../../core/navlog/record";
import { flushNow } from "../../core/navlog/upload";
import { createState, type Source } from "../../core/state/state";
import { note } from "../../core/trouble/traceLog";
import { eventsBox } from "../../places/events/api";
import { appState } from "../../platform/appState";
import type { Bounds } from "../../platform/MapView.types";
import { type Box, boxCovers } from "./mapBox";
import { fetchPois, MIN_ZOOM, type PoiItem, roundBox } from "./mapPois";
import { type Wanted, wanted } from "./wanted";

export interface EventPoint {
  id: string;
  lat: number;
  lon: number;
}

const pois = createState<readonly PoiItem[]>([]);
const events = createState<readonly EventPoint[]>([]);
export const framePois: Source<readonly PoiItem[]> = pois;
export const frameEvents: Source<readonly EventPoint[]> = events;

interface Frame {
  bounds: Bounds;
  zoom: number;
}

/** After a failure the points are asked for again: a car that stands moves no map. */
const patience = createPatience(10_000);

/**
 * Null means that no frame counts as covered. It is set after a successful answer, so a failed
 * request leaves the former box in force.
 */
let loaded: { box: Box; key: string; zoom: number } | null = null;
let isAsking = false;
/**
 * The frame to load once the running request has ended. Later calls replace its bounds, but a wish
 * to force stays, and `byItself` holds only while each waiting call had it: the user's own move
 * followed by one of the car still counts as the user's.
 */
let queued: (Frame & { force: boolean; byItself: boolean }) | null = null;
let stopWaiting = () => {};
let newest: Frame | null = null;

const keyOf = ({ cats, lang, readable }: Wanted): string => `${cats.join(",")}|${lang}|${readable ? 1 : 0}`;

/** `byItself`: the map only follows the car. It need not ask a server that has just failed. */
export async function loadPoiFrame(
  bounds: Bounds,
  zoom: number,
  force: boolean,
  byItself = false,
): Promise<void> {
  // Kept before the early returns, because the retry after a failure takes this frame and not the
  // one that failed.
  newest = { bounds, zoom };
  if (appState.current() !== "active" || (byItself && patience.isResting())) return;
  if (isAsking) {
    queued = {
      bounds,
      zoom,
      byItself: byItself && (queued?.byItself ?? true),
      force: force || (queued?.force ?? false),
    };
    return;
  }
  // This call takes the place of a retry that still waits; otherwise both could ask.
  stopWaiting();
  const asked = wanted.read();
  if (asked.cats.length === 0 || zoom < MIN_ZOOM) {
    // An empty list is not replaced by a new empty one at every move of the map.
    if (pois.read().length) pois.set([]);
    loaded = null;
    return;
  }
  const key = keyOf(asked);
  // Zoom counts in whole steps: 13.6 and 14.4 both round to 14 and can share an answer, while 14.6
  // rounds to 15 and asks again.
  const isCovered =
    loaded !== null &&
    loaded.zoom === Math.round(zoom) &&
    loaded.key === key &&
    boxCovers(loaded.box, bounds);
  if (isCovered && !force) return;

  isAsking = true;
  const box = roundBox(bounds);
  const found = await fetchPois(box, { ...asked, zoom });
  isAsking = false;
  patience.note(!found.failed);
  const next = queued;
  queued = null;
  const goOn = () => next && void loadPoiFrame(next.bounds, next.zoom, next.force);

  // The choice of categories or the language may have changed during the wait. Such an answer is
  // dropped before it is shown, and the queued frame, or else the same one, is asked for with
  // force.
  if (key !== keyOf(wanted.read())) {
    note(`метки: ответ ${asked.lang} устарел, перезапрос`);
    return loadPoiFrame(next?.bounds ?? bounds, next?.zoom ?? zoom, true);
  }
  if (found.failed) {
    note(`метки: ${asked.lang}, сеть не ответила`);
    stopWaiting = patience.again(() => newest && void loadPoiFrame(newest.bounds, newest.zoom, true));
    // A queued frame that merely follows the car is left to the retry; one that the user moved to
    // is asked for at once.
    if (next && !next.byItself) goOn();
    return;
  }
  loaded = { box, key, zoom: Math.round(zoom) };
  pois.set(found.items);
  void loadEvents(box);
  note(`метки: ${asked.lang}, ${found.items.length}${next ? ", догоняю новый кадр" : ""}`);
  tell(box, zoom, asked, found.items, found.more);
  goOn();
}

function tell(box: Box, zoom: number, asked: Wanted, items: readonly PoiItem[], more: boolean): void {
  const counts = new Map<string, number>();
  for (const { cat } of items) counts.set(cat, (counts.get(cat) ?? 0) + 1);
  record("map_pois_frame", {
    zoom: Number(zoom.toFixed(2)),
    box: [box.w, box.s, box.e, box.n].map((edge) => Number(edge.toFixed(4))),
    total: items.length,
    more,
    lang: asked.lang,
    cats_requested: asked.cats,
    by_cat: Object.fromEntries(counts),
  });
  flushNow(true);
}

let eventBox: Box | null = null;
const latest = createLatest();

/**
 * `otherwise` stands in when the answer brings no items: nothing for a new box, the events already
 * shown for a reload. An answer that a later request has overtaken is dropped.
 */
async function loadEvents(box: Box, otherwise: readonly EventPoint[] = []): Promise<void> {
  eventBox = box;
  const isNewest = latest.begin();
  const { items = otherwise } = await eventsBox(box);
  if (isNewest() && (items.length || events.read().length)) events.set(items);
}

/** After one was announced, cancelled or deleted on this phone. */
export function reloadEvents(): void {
  if (eventBox) void loadEvents(eventBox, events.read());
}

export function emptyFrame(): void {
  stopWaiting();
  loaded = null;
  eventBox = null;
  latest.end();
  pois.set([]);
  events.set([]);
}
