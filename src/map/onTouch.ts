// What a finger on the map finds: the first of ad, road report, other way, stop, saved spot and place that lies
// under it. Nothing waits for the server: what that knows of a point comes into the open panel.
import type { DemoAd } from "../ads/api";
import { near as nearAds } from "../ads/data/demoAds";
import { openDemo } from "../ads/data/ownerDemo";
import { caught } from "../core/navlog/record";
import { isSomewhere } from "../core/position";
import { at as reportAt } from "../nav/reports/roadReports";
import { selectVariant } from "../nav/route/planning";
import { nearestName } from "../places/api";
import { keyboard } from "../platform/keyboard";
import type { FeatureProperties, MapTap } from "../platform/MapView.types";
import { isSecondTouch } from "../ui/kit/secondTouch";
import { allPois, matched } from "./layers/features";
import { closeReport, showReport } from "./reports/openReport";
import { askToRemoveStop } from "./stops/stopOffer";
import { closePointPanel, complete, countTap, openPointPanel, tappedPoint } from "./tappedPoint";
import { mapView } from "./theMap";
import { fold, unfolded } from "./unfolded";

/** The driving panel: pulled up, it is what a touch on the map puts away. */
export interface Hud {
  isRaised: boolean;
  collapse: () => void;
}

/** A finger means what lies right under it, and only where nothing does, what is near. */
const REACHES = [1, 18] as const;
/** The box of an ad, around the point on which it stands. */
const [AD_HALF_WIDTH, AD_ABOVE, AD_BELOW] = [86, 72, 10];
const NAMED_WITHIN_M = 60;
/** So near to a saved spot a place is the one that was saved. */
const SAVED_WITHIN_M = 25;

type Hit = FeatureProperties | undefined;

async function under({ x, y }: MapTap, where: string, ...layers: string[]): Promise<Hit> {
  try {
    for (const reach of REACHES) {
      const hits = await mapView().queryFeatures([x - reach, y - reach, x + reach, y + reach], layers);
      // Signs of the road answer nothing: beside them, a touch is for something else.
      const hit = hits.find(({ osm }) => osm !== 1 || reach === REACHES[0]);
      if (hit) return hit;
    }
  } catch (error) {
    caught(`MapScreen.${where}`)(error);
  }
  return undefined;
}

let newest = 0;
/** The map answers late under load: gives whether the touch is still the last one. */
function begin(): () => boolean {
  newest++;
  const its = newest;
  return () => its === newest;
}

function openSpot(hit: Hit): boolean {
  const match = matched.read().spots.find(({ spot }) => spot.id === hit?.["id"]);
  if (!match) return false;
  const { spot, label } = match;
  const { lat, lon } = spot;
  const tap = openPointPanel({ name: label, cat: "", lat, lon, poiId: null, favId: spot.id });
  void nearestName(lat, lon, SAVED_WITHIN_M).then(
    (place) => place.id && complete(tap, { poiId: place.id, cat: place.cat ?? "" }),
  );
  return true;
}

function openPlace(hit: Hit): boolean {
  const place = allPois.read().find(({ id }) => id === hit?.["id"]);
  if (!place) return false;
  const { id, name, cat, lat, lon, badges = [] } = place;
  openPointPanel({ name, cat, lat, lon, poiId: id, favId: null, badges });
  return true;
}

function openReport({ idx, gov, osm }: FeatureProperties): void {
  countTap();
  closePointPanel();
  const report = reportAt(Number(idx));
  // What open map data tells of the road, nobody can confirm.
  showReport(osm === 1 && gov !== 1 ? null : report);
}

/** An ad stands above its place. It answers there, too, when it is not drawn. */
async function adUnder({ x, y }: MapTap): Promise<DemoAd | undefined> {
  for (const ad of nearAds()) {
    try {
      const at = await mapView().project([ad.lon, ad.lat]);
      const isInside = Math.abs(x - at.x) <= AD_HALF_WIDTH && y >= at.y - AD_ABOVE && y <= at.y + AD_BELOW;
      if (isInside) return ad;
    } catch (error) {
      caught("MapScreen.onMapPress.demoBox")(error);
    }
  }
  return undefined;
}

export async function tapped(touch: MapTap, hud: Hud): Promise<void> {
  if (isSecondTouch(touch)) return;
  keyboard.dismiss();
  if (unfolded.read()) return fold();
  const isNewest = begin();
  const [ad, report, way, stop, spot, place] = await Promise.all([
    adUnder(touch),
    under(touch, "onMapPress.repIcon", "rep-icon", "gov-line"),
    under(touch, "onMapPress.altLine", "route-alt-line", "route-alt-run-line"),
    under(touch, "onMapPress.stopDot", "stop-dot"),
    under(touch, "onMapPress.favDot", "fav-dot"),
    under(touch, "onMapPress.poiIcon", "poi-icon"),
  ]);
  if (!isNewest()) return;
  if (ad) {
    countTap();
    return openDemo(ad);
  }
  if (typeof report?.["idx"] === "number") return openReport(report);
  if (way?.["tag"] || stop) {
    closeReport();
    closePointPanel();
    if (way?.["tag"]) void selectVariant(way["tag"] as Parameters<typeof selectVariant>[0]);
    else askToRemoveStop();
    return;
  }
  if (openSpot(spot) || openPlace(place)) return;
  if (hud.isRaised) {
    countTap();
    hud.collapse();
  } else if (tappedPoint.read()) closePointPanel();
}

export async function heldDown(touch: MapTap, hud: Hud): Promise<void> {
  keyboard.dismiss();
  fold();
  const isNewest = begin();
  if (hud.isRaised) {
    countTap();
    return hud.collapse();
  }
  const [spot, place] = await Promise.all([
    under(touch, "onMapLongPress.favDot", "fav-dot"),
    under(touch, "onMapLongPress.poiIcon", "poi-icon"),
  ]);
  if (!isNewest() || openSpot(spot) || openPlace(place)) return;
  const { lat, lon } = touch;
  const tap = openPointPanel({ name: "", cat: "", lat, lon, poiId: null, favId: null });
  const found = await nearestName(lat, lon, NAMED_WITHIN_M);
  const { name, cat = "", id = null, lat: itsLat = 0, lon: itsLon = 0 } = found;
  if (name && isSomewhere(itsLat, itsLon)) complete(tap, { name, cat, lat: itsLat, lon: itsLon, poiId: id });
}
