// The map's small pictures, by the names under which its layers ask for them.
import type { ImageURISource } from "react-native";
import { PICTURES } from "../../assets/map-icons/pictures";
import type { MapPicture } from "../platform/MapView.types";

type Pictures = Readonly<Record<string, MapPicture>>;

// As dense as it can be while no layer draws one larger than size 1: denser ones take less memory.
const dense = (source: ImageURISource): MapPicture => ({ source, scale: 3 });
const large = (source: ImageURISource): MapPicture => ({ source, scale: 2 });

const { "heading-arrow": headingArrow, "fav-pin": favPin, ...rest } = PICTURES;
const REPORT = "rep-";
const named = Object.entries<ImageURISource>(rest);

/** One for each category of points, and one more with "-grey" behind the key for those shown faded. */
export const MAP_ICONS: Pictures = Object.fromEntries(
  named.filter(([name]) => !name.startsWith(REPORT)).map(([name, icon]) => [name, dense(icon)]),
);
/** One for each kind of road report. */
export const REPORT_ICONS: Pictures = Object.fromEntries(
  named
    .filter(([name]) => name.startsWith(REPORT))
    .map(([name, icon]) => [name.slice(REPORT.length), large(icon)]),
);
/** Points north. */
export const HEADING_ICON = large(headingArrow);
export const FAV_PIN = dense(favPin);
