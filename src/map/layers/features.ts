// What the map draws from the state of the features around it, as map data. Each is made anew only when
// something that it shows has changed.

import type { Feature, FeatureCollection, Geometry } from "geojson";
import { highlights, knownHighlight } from "../../ads/data/highlights";
import { chosenLang } from "../../core/language";
import { derive } from "../../core/state/derive";
import type { Source } from "../../core/state/state";
import { labelOf, list, onChange as onCategories } from "../../drive/categories";
import { isOnTrip } from "../../drive/trip/running";
import { passDots } from "../../guide/passDots";
import { t } from "../../i18n/engine";
import { fmtDur } from "../../i18n/numberTexts";
import type { LinePoint } from "../../nav/api";
import { govLines, toGeoJson as reportFeatures } from "../../nav/reports/reportFeatures";
import { roadReports, shown } from "../../nav/reports/roadReports";
import { type RouteState, routeState } from "../../nav/routeState";
import { savedSpots } from "../../places/data/savedSpots";
import { foundPlaces } from "../chips/chipSearch";
import { pastTrip } from "../pastTrip";
import { addedToilets } from "../points/addedToilets";
import { frameLabels } from "../points/labelFrame";
import { catColor, type PoiItem, toGeoJson } from "../points/mapPois";
import { frameEvents, framePois } from "../points/poiFrame";
import { wanted } from "../points/wanted";
import { branchesAhead, branchesOf } from "../route/divergences";
import { type RouteSplit, splitRoute } from "../route/routeSplit";
import { matchPlaces } from "../saved/matchPlaces";
import { tappedPoint } from "../tappedPoint";
import { blink } from "./blink";

type Properties = Readonly<Record<string, unknown>>;

const collection = (features: readonly Feature[]): FeatureCollection => ({
  type: "FeatureCollection",
  features: [...features],
});
const feature = (geometry: Geometry, properties: Properties = {}): Feature => ({
  type: "Feature",
  geometry,
  properties,
});
const point = ({ lat, lon }: { lat: number; lon: number }, properties?: Properties): Feature =>
  feature({ type: "Point", coordinates: [lon, lat] }, properties);

/**
 * Takes points with the latitude first and writes them with the longitude first, as GeoJSON wants.
 * Points that are not finite drop out. If fewer than two are left there is no line to draw, and
 * the empty array vanishes where callers spread or flatten it.
 */
function line(points: readonly LinePoint[], properties?: Properties): Feature[] {
  const coordinates = points
    .filter(([lat, lon]) => Number.isFinite(lat) && Number.isFinite(lon))
    .map(([lat, lon]) => [lon, lat]);
  return coordinates.length > 1 ? [feature({ type: "LineString", coordinates }, properties)] : [];
}

/** One part of the route's state: whoever reads it hears nothing of the others. */
const route = <K extends keyof RouteState>(key: K): Source<RouteState[K]> =>
  derive([routeState], (state) => state[key]);

// The route

let split: RouteSplit | null = null;
/**
 * The last split goes back into `splitRoute` together with the new line and progress, so the
 * result may rest on earlier runs and not on the two sources alone.
 */
const routeSplit = derive([route("line"), route("prog")], (its, prog) => {
  split = splitRoute(split, its, prog, Date.now());
  return split;
});

/**
 * The driven part and the rest are separate features, told apart by `driven`, from which the
 * layers choose colour and opacity. At the very start or end one part may have fewer than two
 * points; `line` then leaves it out.
 */
export const routeLine = derive([routeSplit], (its) =>
  collection(its ? [...line(its.driven, { driven: true }), ...line(its.remain, { driven: false })] : []),
);

/** The other ways, before the trip begins. */
export const otherRoutes = derive([isOnTrip, route("line"), route("variants")], (running, its, variants) =>
  collection(
    running || variants.length < 2
      ? []
      : variants.filter(({ tag }) => tag !== its?.tag).flatMap(({ points, tag }) => line(points, { tag })),
  ),
);

/**
 * The position is left out of the sources on purpose of cost: the branches change with the ways or
 * the trip, while `turnOffs` picks from them at each new fix.
 */
const branches = derive([isOnTrip, route("line"), route("variants")], (running, its, variants) =>
  running ? branchesOf(its, variants) : [],
);
let aheadBefore: ReturnType<typeof branchesAhead> = [];
/** Where other ways turn off ahead of the driver. */
export const turnOffs = derive([branches, route("line"), route("lastFix")], (all, its, fix) => {
  // Compared one by one by identity. While the same branches lie ahead in the same order, the
  // earlier array is given back, so a new fix alone does not hand `turnOffLines` a different
  // value.
  const ahead = branchesAhead(all, its, fix);
  const isSame = ahead.length === aheadBefore.length && ahead.every((one, n) => one === aheadBefore[n]);
  if (!isSame) aheadBefore = ahead;
  return aheadBefore;
});
export const turnOffLines = derive([turnOffs], (all) =>
  collection(all.flatMap(({ seg, tag }) => line(seg, { tag }))),
);

// Road reports

const reports = derive([roadReports], shown);
export const officialLines = derive([reports], govLines);
/**
 * A change of language makes these anew too, though the callback takes only the reports.
 */
export const reportPoints = derive([reports, chosenLang], (items) => reportFeatures(items));

// Points of interest and saved spots

/** As far as they are there: what has no name of its own is called by its category. */
const categories = { read: list, onChange: onCategories };

/**
 * `categories` is among the sources because nameless points borrow the label of their category,
 * and must follow when the categories change.
 */
export const allPois = derive(
  [framePois, addedToilets, foundPlaces, wanted, categories],
  (pois, added, found, { cats }): readonly PoiItem[] => {
    // What the frame already holds wins over a found place or an added toilet with the same id.
    // With a and b in the frame and b and c found, the result is a, b, c. Added toilets join only
    // while their category is wanted.
    const ids = new Set(pois.map(({ id }) => id));
    const own = [...found, ...(cats.includes("toilets") ? added : [])].filter(({ id }) => !ids.has(id));
    // A point without a name is copied before it gets one, so the object that belongs to another
    // source stays unchanged.
    return [...pois, ...own].map((poi) => (poi.name ? poi : { ...poi, name: labelOf(poi.cat) }));
  },
);
export const matched = derive([savedSpots, allPois], (spots, pois) =>
  matchPlaces(spots, pois, t("fav_default_label")),
);

/**
 * `highlights` is not taken by the callback; it is listed so that a change there runs
 * `knownHighlight` over the points again. Points whose ids the match put in `hidden` are left out.
 */
export const poiPoints = derive([allPois, matched, highlights], (pois, { hidden }) =>
  toGeoJson(
    pois.filter(({ id }) => !hidden.has(id)),
    knownHighlight,
  ),
);
export const favPoints = derive([matched], ({ spots }) =>
  collection(spots.map(({ spot, label }) => ({ ...point(spot, { id: spot.id, label }), id: spot.id }))),
);

export const geoLabels = derive([frameLabels], (labels) => collection(labels));
export const eventPoints = derive([frameEvents], (events) =>
  collection(events.map((event) => point(event, { id: event.id }))),
);

// Marks

/** The halo of a dot that is still ahead blinks. */
const halo = (passed: boolean, isOn: boolean): number => (passed ? 0 : isOn ? 0.3 : 0.05);
/**
 * While a dot is ahead, `blink` switches its halo between 0.3 and 0.05; that of a passed dot stays
 * at 0. The flag is written as 1 or 0, and the halo's opacity is read straight from the property.
 */
export const passDotPoints = derive([passDots, blink], (dots, isOn) =>
  collection(
    dots.map(({ name, passed, ...at }) =>
      point(at, { name, passed: passed ? 1 : 0, halo: halo(passed, isOn) }),
    ),
  ),
);
export const destMark = derive([route("dest")], (dest) =>
  collection(dest ? [point(dest, { label: dest.name ?? "" })] : []),
);
export const stopMark = derive([route("stop")], (stop) =>
  collection(stop ? [point(stop, { label: stop.name ?? "", color: catColor(stop.cat ?? "") })] : []),
);
export const tapMark = derive([tappedPoint], (tapped) => collection(tapped ? [point(tapped)] : []));

// A past trip

export const tripLine = derive([pastTrip], (trip) =>
  collection(
    trip && trip.track.length > 1
      ? [feature({ type: "LineString", coordinates: trip.track.map(([lon, lat]) => [lon, lat]) })]
      : [],
  ),
);
/**
 * The language is a source because the labels are written here with `t`. A track needs two points,
 * as with a single one the start and the finish would be the same.
 */
export const tripDots = derive([pastTrip, chosenLang], (trip) => {
  const [first, last] = [trip?.track[0], trip?.track.at(-1)];
  if (!trip || !first || !last || trip.track.length < 2) return collection([]);
  // Track points come with the longitude first, the stops as objects with names, so only the two
  // ends have to be unpacked for `point`.
  const end = ([lon, lat]: readonly [number, number], kind: string, label: string) =>
    point({ lat, lon }, { kind, label });
  const stops = trip.stops.map((stop) => {
    const at = t("trip_stop_at", { d: fmtDur(stop.min) });
    return point(stop, { kind: "stop", label: stop.name ? `${stop.name} · ${at}` : at });
  });
  // With two stops, `sort` runs 0 for the start, -1 for the finish, then -2 and -3. A lower key is
  // placed first, so the second stop's name gets its room before the others.
  const dots = [
    end(first, "start", t("trip_stop_start")),
    end(last, "finish", t("trip_stop_finish")),
    ...stops,
  ];
  // Where several lie in one place, the last is seen; the names are placed in the opposite order.
  return collection(dots.map((dot, n) => ({ ...dot, properties: { ...dot.properties, sort: -n } })));
});
