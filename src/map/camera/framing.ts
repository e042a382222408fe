// Shows something whole: the route, a past trip, what was found around; or one place above its panel.

import { isWithin } from "../../core/elapsed";
import { findHere } from "../../core/here/here";
import type { LatLon } from "../../core/here/position";
import { caught } from "../../core/navlog/record";
import { derive } from "../../core/state/derive";
import { note } from "../../core/trouble/traceLog";
import { getState as routeNow, routeState } from "../../nav/routeState";
import { keyboard } from "../../platform/keyboard";
import type { Region } from "../../platform/MapView.types";
import { CHIPS_ROOM } from "../mapLayout";
import { mapView } from "../theMap";
import { boundsOf, fmtBox, frameFor, type LatLonPair, type Margins } from "./cameraMath";
import { layFlat, leaveFollow, SETTLE_MS } from "./following";
import { move, rounded, sceneNow, shownNow, told, two, wait } from "./mapScene";

const FIT_MS = 600;
const FLY_MS = 400;
const KEYBOARD_MAX_MS = 1500;
const TOLD_AFTER_FIT_MS = 5000;

/** What is shown whole stays clear of the buttons along the right edge. */
export const ASIDE = { left: 40, right: 88 } as const;

/** So far above the foot's overlays it stands, clear of the lowest buttons with the names under its ends. */
export const OVER_BUTTONS = 96;

/** About as high as the panel of a point stands. */
const PANEL = 300;

/** The trace tells what the map showed after the last fit, so many times. */
let lastFit: { atMs: number; want: string; left: number } | null = null;

/** `why` is for the journal and the trace, in the words that those know. */
export type FitReason = "маршрут" | "поездка" | "рубрика";
const JOURNAL_REASONS: Readonly<Record<FitReason, string>> = {
  маршрут: "route_fit",
  поездка: "fit",
  рубрика: "rubric_fit",
};

export function fitFrame(
  why: FitReason,
  points: readonly LatLonPair[],
  margins: Margins,
  keepBearing = false,
  durationMs = FIT_MS,
): void {
  const { width, height, inset } = sceneNow();
  const before = shownNow();
  const bearing = keepBearing ? before.bearing : 0;
  const frame = frameFor(points, width, height, margins, inset, bearing);
  if (!frame) return;
  const { center, zoom } = frame;
  const want = `${why} ${fmtBox(boundsOf(points))} z${zoom.toFixed(2)}`;
  const { top, right, bottom, left } = margins;
  const shift = inset.top ? `верх ${inset.top}` : inset.bottom ? `низ ${inset.bottom}` : "0";
  note(
    `подгонка ${want}, экран ${width}x${height}, поля ${[top, right, bottom, left].join("/")}, сдвиг ${shift}, поворот ${Math.round(bearing)}`,
  );
  lastFit = { atMs: Date.now(), want, left: 2 };
  layFlat();
  if (!move({ center, zoom, bearing, pitch: 0, durationMs }, "fitFrame.easeTo")) return;
  told({
    reason: JOURNAL_REASONS[why],
    zoom: two(zoom),
    prev_zoom: two(before.zoom),
    center: rounded(center),
    why,
  });
}

export function traceFit({ bounds, zoom, byUser }: Region): void {
  if (!lastFit || byUser || !isWithin(TOLD_AFTER_FIT_MS, lastFit.atMs)) return;
  note(`кадр после подгонки (${lastFit.want}): видно ${fmtBox(bounds)} z${zoom.toFixed(2)}`);
  lastFit.left -= 1;
  if (lastFit.left === 0) lastFit = null;
}

/** Shows a place that was chosen from a list above its panel; `about` is for the journal. */
export async function flyTo({ lat, lon }: LatLon, about: Readonly<Record<string, unknown>>): Promise<void> {
  const place = [lon, lat] as const;
  await leaveFollow();
  const { running, height, padT, stackH, inset } = sceneNow();
  const top = running ? padT : padT + CHIPS_ROOM;
  try {
    const at = await mapView().project(place);
    const middle = (height + (inset.top ?? 0) - (inset.bottom ?? 0)) / 2;
    const wanted = (top + height - stackH - PANEL) / 2;
    const center = await mapView().unproject({ x: at.x, y: middle + at.y - wanted });
    mapView()
      .setCamera({ center, durationMs: FLY_MS })
      .catch(() => {});
    told({ reason: "poi_select", ...about, center: rounded(place), zoom: two(shownNow().zoom) });
  } catch (error) {
    caught("MapScreen.chipItem.flyTo")(error);
  }
}

// The route

async function whenKeyboardIsGone(): Promise<void> {
  if (!keyboard.read()) return;
  let end = () => {};
  const hidden = new Promise<void>((resolve) => {
    end = keyboard.onChange((height) => {
      if (height === 0) resolve();
    });
  });
  await Promise.race([hidden.then(() => wait(SETTLE_MS)), wait(KEYBOARD_MAX_MS)]);
  end();
}

async function routePoints(): Promise<readonly LatLonPair[]> {
  const { line, dest } = routeNow();
  const end = dest ? [[dest.lat, dest.lon] as const] : [];
  // A place may lie far from the road that leads there.
  if (line && line.points.length > 1) return [...line.points, ...end];
  if (!dest) return [];
  const here = await findHere("MapScreen.fitRoute.pos", 60_000);
  return [...end, ...(here ? [[here.lat, here.lon] as const] : [])];
}

/** What a chosen destination has to show: the way there, or itself once it is known that no way comes. */
const toShow = derive([routeState], ({ line, dest, planning }) => line ?? (planning ? null : dest));

/** Shows the route from here to the destination, as far as both are known. */
async function fitRoute(): Promise<void> {
  const points = await routePoints();
  // A way may be asked for since.
  if (!toShow.read()) return;
  await whenKeyboardIsGone();
  // Who has set off meanwhile looks at the road.
  if (sceneNow().running) return;
  await leaveFollow();
  const { running, height, padT, stackH } = sceneNow();
  if (running) return;
  const bottom = stackH + OVER_BUTTONS;
  // Nearer to the chips rather than smaller than a third of the screen: on a low one it would be a speck.
  const top = Math.max(padT + CHIPS_ROOM, Math.min(padT + 104, Math.round((2 / 3) * height) - bottom));
  fitFrame("маршрут", points, { ...ASIDE, top, bottom });
}

/** A new way to the destination is shown whole, but not to somebody who drives. */
export function showRoute(): void {
  if (toShow.read() && !sceneNow().running) void fitRoute();
}

/** While there is a map; gives the function that ends it. */
export function start(): () => void {
  lastFit = null;
  return toShow.onChange(showRoute);
}
