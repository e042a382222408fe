import { derive } from "../core/state/derive";
import type { Readable } from "../core/state/state";
import { pickMode } from "../nav/saved/homework";
import { chipCategory } from "./points/wanted";
import { closeReport, openReport } from "./reports/openReport";
import { dismissOffer, stopOffer } from "./stops/stopOffer";
import { stopSearch } from "./stops/stopSearch";
import { tappedPoint } from "./tappedPoint";
import { unfolded } from "./unfolded";

const isThere = (source: Readable<unknown>) => derive([source], (what) => what !== null);
const opened = [
  isThere(tappedPoint),
  isThere(chipCategory),
  derive([stopSearch], ({ isOpen }) => isOpen),
  isThere(unfolded),
  isThere(pickMode),
];

/** Something that the user opened over the map needs the room. */
export const isOccupied = derive(opened, (...are) => are.includes(true));

/** The same, or a question that waits for an answer above the map's foot. */
export const isFootTaken = derive([isOccupied, isThere(openReport), isThere(stopOffer)], (...are) =>
  are.includes(true),
);

/**
 * A question about a report or a stop gives way to it: a button under its card could not be touched. While the
 * map is on the screen; gives the function that ends it.
 */
export function start(): () => void {
  const giveWay = (isOpen: boolean) => {
    if (!isOpen) return;
    closeReport();
    if (stopOffer.read()) dismissOffer();
  };
  const ends = opened.map((each) => each.onChange(giveWay));
  return () => {
    for (const end of ends) end();
  };
}
