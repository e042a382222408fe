// Loads what belongs to the part of the world that the map shows, as the map moves.

import { createPatience } from "../../core/asking/patience";
import { caught, record } from "../../core/navlog/record";
import { flushNow } from "../../core/navlog/upload";
import * as categories from "../../drive/categories";
import { eventChanges } from "../../places/events/data/changes";
import { appState } from "../../platform/appState";
import type { Bounds, Region } from "../../platform/MapView.types";
import { shownNow } from "../camera/mapScene";
import { mapView } from "../theMap";
import { emptyLabels, loadGeoLabels } from "./labelFrame";
import { onInvalidate } from "./mapPois";
import { emptyFrame, framePois, loadPoiFrame, reloadEvents } from "./poiFrame";
import { loadCats, mapCategories, wanted } from "./wanted";

const DEBOUNCE_MS = 350;
/** A map that never rests shows new points all the same. */
const LONGEST_WAIT_MS = 1500;
const ZOOMED = 0.2;
/** After a failure the categories are asked for again: without them the map shows no points. */
const patience = createPatience(10_000);

let region: Region | null = null;
let waiting: ReturnType<typeof setTimeout> | undefined;
let waitingSinceMs = 0;
let gestureZoom = 14;
let wasGesture = false;

const rounded = (numbers: readonly number[], digits: number) => numbers.map((n) => Number(n.toFixed(digits)));

function tellGesture({ bounds, zoom, bearing }: Region): void {
  const [west, south, east, north] = bounds;
  const change = zoom - gestureZoom;
  const [zoomNow, zoomBefore, delta] = rounded([zoom, gestureZoom, change], 2);
  record("map_gesture", {
    action: change > ZOOMED ? "pinch_zoom_in" : change < -ZOOMED ? "pinch_zoom_out" : "pan",
    zoom: zoomNow,
    prev_zoom: zoomBefore,
    delta_z: delta,
    bounds: rounded(bounds, 4),
    center: rounded([(west + east) / 2, (south + north) / 2], 4),
    cats: wanted.read().cats,
    pois_on_screen: framePois.read().length,
    bearing: Math.round(bearing),
  });
  gestureZoom = zoom;
  wasGesture = false;
  flushNow(true);
}

function load(byItself = !wasGesture): void {
  waitingSinceMs = 0;
  if (!region || appState.current() !== "active") return;
  if (wasGesture) tellGesture(region);
  void loadPoiFrame(region.bounds, region.zoom, false, byItself);
  void loadGeoLabels(region.bounds, region.zoom, byItself);
}

/** After a finished move of the map. */
export function frameMoved(next: Region): void {
  region = next;
  wasGesture ||= next.byUser;
  const now = Date.now();
  waitingSinceMs ||= now;
  clearTimeout(waiting);
  waiting = setTimeout(load, Math.max(0, Math.min(DEBOUNCE_MS, waitingSinceMs + LONGEST_WAIT_MS - now)));
}

/** Asks anew for the points of what the map shows. */
async function refreshHere(): Promise<void> {
  let bounds: Bounds | undefined = region?.bounds;
  try {
    bounds = await mapView().getBounds();
  } catch (error) {
    if (!bounds) return caught("MapScreen.refreshHere")(error);
  }
  await loadPoiFrame(bounds, shownNow().zoom, true);
}

/** While there is a map to draw on; gives the function that ends it. */
export function start(): () => void {
  let isWanted = true;
  let stopWaiting = () => {};
  const reloadCats = async () => {
    stopWaiting();
    await loadCats();
    const { isReady } = mapCategories.read();
    patience.note(isReady);
    if (isWanted && !isReady) stopWaiting = patience.again(() => void reloadCats());
  };
  const ends = [
    categories.onChange(() => void reloadCats()),
    wanted.onChange(() => {
      void refreshHere();
      if (region) void loadGeoLabels(region.bounds, region.zoom);
    }),
    onInvalidate(() => region && void loadPoiFrame(region.bounds, region.zoom, true)),
    eventChanges.onChange(reloadEvents),
    // Behind another app the map asks for nothing, however far the car takes it.
    appState.onChange((state) => state === "active" && load(false)),
  ];
  void reloadCats();
  void refreshHere();
  return () => {
    isWanted = false;
    for (const end of ends) end();
    clearTimeout(waiting);
    stopWaiting();
    region = null;
    emptyFrame();
    emptyLabels();
  };
}
