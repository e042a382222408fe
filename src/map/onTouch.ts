// What a finger on the map finds: an ad, else the first of road report, stop, saved spot, place, official line and
// other way that lies under it. Nothing waits for the server: what that knows of a point comes into the open panel.
import type { DemoAd } from "../ads/api";
import { near as nearAds } from "../ads/data/demoAds";
import { openDemo } from "../ads/data/ownerDemo";
import { isSomewhere } from "../core/here/position";
import { caught } from "../core/navlog/record";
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

/** A finger means what lies right under it, and only where nothing does, what is nearest. */
const REACHES = [1, 6, 12, 18] as const;
/** The box of an ad, around the point on which it stands. */
const [AD_HALF_WIDTH, AD_ABOVE, AD_BELOW] = [86, 72, 10];
const NAMED_WITHIN_M = 60;
/** So near to a saved spot a place is the one that was saved. */
const SAVED_WITHIN_M = 25;

let newest = 0;
/** The map answers late under load: gives whether the touch is still the last one. */
function begin(): () => boolean {
  newest++;
  const its = newest;
  return () => its === newest;
}

function openSpot({ id }: FeatureProperties): boolean {
  const match = matched.read().spots.find(({ spot }) => spot.id === id);
  if (!match) return false;
  const { spot, label } = match;
  const { lat, lon } = spot;
  const tap = openPointPanel({ name: label, cat: "", lat, lon, poiId: null, favId: spot.id });
  void nearestName(lat, lon, SAVED_WITHIN_M).then(
    (place) => place.id && complete(tap, { poiId: place.id, cat: place.cat ?? "" }),
  );
  return true;
}

function openPlace({ id }: FeatureProperties): boolean {
  const place = allPois.read().find((one) => one.id === id);
  if (!place) return false;
  const { name, cat, lat, lon, badges = [] } = place;
  openPointPanel({ name, cat, lat, lon, poiId: place.id, favId: null, badges });
  return true;
}

function openReport({ idx, gov, osm }: FeatureProperties): boolean {
  if (typeof idx !== "number") return false;
  closePointPanel();
  // What open map data tells of the road, nobody can confirm.
  showReport(osm === 1 && gov !== 1 ? null : reportAt(idx));
  return true;
}

function openStop(): boolean {
  closeReport();
  closePointPanel();
  askToRemoveStop();
  return true;
}

function takeWay({ tag }: FeatureProperties): boolean {
  if (!tag) return false;
  closeReport();
  closePointPanel();
  void selectVariant(tag as Parameters<typeof selectVariant>[0]);
  return true;
}

interface Kind {
  /** Names it in the journal. */
  name: string;
  layers: readonly string[];
  /** Easily touched elsewhere: beside the finger, any point within reach comes first. */
  isLine?: boolean;
  /** Gives whether the touch was for it. */
  open(hit: FeatureProperties): boolean;
}

const SPOT: Kind = { name: "favDot", layers: ["fav-dot"], open: openSpot };
const PLACE: Kind = { name: "poiIcon", layers: ["poi-icon"], open: openPlace };
const KINDS: readonly Kind[] = [
  { name: "repIcon", layers: ["rep-icon"], open: openReport },
  { name: "stopDot", layers: ["stop-dot"], open: openStop },
  SPOT,
  PLACE,
  { name: "govLine", layers: ["gov-line"], isLine: true, open: openReport },
  // Where the chosen way runs along with another one it lies above, and is what was touched.
  {
    name: "altLine",
    layers: ["route-line", "route-alt-line", "route-alt-run-line"],
    isLine: true,
    open: takeWay,
  },
];

async function drawn({ x, y }: MapTap, reach: number, layers: readonly string[], where: string) {
  try {
    return await mapView().queryFeatures([x - reach, y - reach, x + reach, y + reach], layers);
  } catch (error) {
    caught(where)(error);
    return [];
  }
}

/** Opens what a touch is for, and gives whether there was anything, or another touch meanwhile. */
async function openUnder(touch: MapTap, kinds: readonly Kind[], where: string): Promise<boolean> {
  const isNewest = begin();
  for (const reach of REACHES) {
    const isBetween = reach !== REACHES[0] && reach !== REACHES.at(-1);
    const sought = isBetween ? kinds.filter(({ isLine }) => !isLine) : kinds;
    const hits = await Promise.all(
      sought.map(({ name, layers }) => drawn(touch, reach, layers, `MapScreen.${where}.${name}`)),
    );
    if (!isNewest()) return true;
    const isOpened = sought.some(({ open }, n) => {
      // Signs of the road answer nothing: beside them, a touch is for something else.
      const hit = hits[n]?.find(({ osm }) => osm !== 1 || reach === REACHES[0]);
      return hit !== undefined && open(hit);
    });
    if (isOpened) return true;
  }
  return false;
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
  const ad = await adUnder(touch);
  if (!isNewest()) return;
  if (ad) {
    countTap();
    return openDemo(ad);
  }
  if (await openUnder(touch, KINDS, "onMapPress")) return;
  if (hud.isRaised) {
    countTap();
    hud.collapse();
  } else if (tappedPoint.read()) closePointPanel();
}

export async function heldDown(touch: MapTap, hud: Hud): Promise<void> {
  keyboard.dismiss();
  fold();
  if (hud.isRaised) {
    begin();
    countTap();
    return hud.collapse();
  }
  if (await openUnder(touch, [SPOT, PLACE], "onMapLongPress")) return;
  const { lat, lon } = touch;
  const tap = openPointPanel({ name: "", cat: "", lat, lon, poiId: null, favId: null });
  const found = await nearestName(lat, lon, NAMED_WITHIN_M);
  const { name, cat = "", id = null, lat: itsLat = 0, lon: itsLon = 0 } = found;
  if (name && isSomewhere(itsLat, itsLon)) complete(tap, { name, cat, lat: itsLat, lon: itsLon, poiId: id });
}
