// What a driver does with the point whose panel is open. Each says on the map's line how it went.

import { removeHighlight, setHighlight } from "../../ads/data/highlights";
import { createDemo } from "../../ads/data/ownerDemo";
import { caught } from "../../core/navlog/record";
import { createState, type Source } from "../../core/state/state";
import { t } from "../../i18n/engine";
import * as homework from "../../nav/saved/homework";
import * as spots from "../../places/data/savedSpots";
import { showNotice } from "../noticeLine";
import { closePointPanel, type TappedPoint, tappedPoint } from "../tappedPoint";

const nameOf = ({ name }: Pick<TappedPoint, "name">): string => name || t("dest_map_point");

/** The place becomes home or work; whoever was choosing one has chosen. */
export async function keepAs(
  kind: homework.HomeOrWork,
  place: Pick<TappedPoint, "lat" | "lon" | "name"> & Partial<TappedPoint>,
): Promise<void> {
  closePointPanel();
  const { lat, lon, poiId } = place;
  const { text } = await homework.keepAs(kind, { lat, lon, name: nameOf(place), pid: poiId });
  showNotice(text);
}

export async function forget(kind: homework.HomeOrWork): Promise<void> {
  closePointPanel();
  homework.cancelPick();
  await homework.clear(kind);
  showNotice(t(`hw_${kind}_removed`));
}

export async function removeSpot(favId: string): Promise<void> {
  closePointPanel();
  showNotice(t((await spots.removeSpot(favId)) ? "net_err" : "fav_removed"));
}

const makingAd = createState(false);
/** An ad at the point is being made. */
export const isMakingAd: Source<boolean> = makingAd;

/** The server may take a minute: by then the panel may be another point's. */
function closePanelOf(point: TappedPoint): void {
  if (tappedPoint.read() === point) closePointPanel();
}

export async function makeAd(point: TappedPoint): Promise<void> {
  if (makingAd.read()) return;
  const { lat, lon, name, cat } = point;
  makingAd.set(true);
  showNotice(t("ad_demo_busy"));
  const { ok, msg } = await createDemo({ lat, lon, name: name || null, cat: cat || null });
  makingAd.set(false);
  showNotice(msg);
  if (ok) closePanelOf(point);
}

interface Highlighting {
  /** The place for whose highlight the days are being chosen. */
  asked: { poiId: string; name: string } | null;
  isBusy: boolean;
}
const state = createState<Highlighting>({ asked: null, isBusy: false });
export const highlighting: Source<Highlighting> = state;

export function askForDays(point: TappedPoint): void {
  if (point.poiId) state.set({ ...state.read(), asked: { poiId: point.poiId, name: nameOf(point) } });
  closePointPanel();
}
export const askNoMore = (): void => state.set({ ...state.read(), asked: null });

async function change(outcome: ReturnType<typeof setHighlight>, done: string): Promise<boolean> {
  state.set({ asked: null, isBusy: true });
  const result = await outcome;
  state.set({ ...state.read(), isBusy: false });
  // Without a reply there is only this word, which tells nobody anything.
  showNotice(result.ok ? done : result.error === "failed" ? t("net_err") : result.error);
  return result.ok;
}

export function highlight(days: number): void {
  const { asked } = state.read();
  if (!asked) return;
  change(setHighlight(asked.poiId, days), t("poi_highlight_saved", { days })).catch(
    caught("MapScreen.highlight"),
  );
}

export async function makeNormal(point: TappedPoint): Promise<void> {
  if (!point.poiId) return;
  if (await change(removeHighlight(point.poiId), t("poi_highlight_removed"))) closePanelOf(point);
}
