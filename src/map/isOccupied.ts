import { derive } from "../core/derive";
import { pickMode } from "../nav/saved/homework";
import { chipCategory } from "./points/wanted";
import { stopSearch } from "./stops/stopSearch";
import { tappedPoint } from "./tappedPoint";
import { unfolded } from "./unfolded";

/** Something that the user opened over the map needs the room. */
export const isOccupied = derive(
  [tappedPoint, chipCategory, stopSearch, unfolded, pickMode],
  (point, category, stops, what, mode) =>
    point !== null || category !== null || stops.isOpen || what !== null || mode !== null,
);
