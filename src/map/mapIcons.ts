// The map's small pictures, by the names under which its layers ask for them.
import type { ImageURISource } from "react-native";
import { PICTURES } from "../../assets/map-icons/pictures";

type Pictures = Readonly<Record<string, ImageURISource>>;

const { "heading-arrow": headingArrow, "fav-pin": favPin, ...rest } = PICTURES;
const REPORT = "rep-";
const named = Object.entries(rest);

/** One for each category of points, and one more with "-grey" behind the key for those shown faded. */
export const MAP_ICONS: Pictures = Object.fromEntries(named.filter(([name]) => !name.startsWith(REPORT)));
/** One for each kind of road report. */
export const REPORT_ICONS: Pictures = Object.fromEntries(
  named.filter(([name]) => name.startsWith(REPORT)).map(([name, icon]) => [name.slice(REPORT.length), icon]),
);
/** Points north. */
export const HEADING_ICON = headingArrow;
export const FAV_PIN = favPin;
