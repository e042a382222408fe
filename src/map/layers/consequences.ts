// What follows from what the map shows: highlighted points are counted as seen, and saved spots take the names
// of their places.

import { mark } from "../../ads/data/highlightStats";
import { highlights, isHighlighted } from "../../ads/data/highlights";
import { healLabel } from "../../places/data/savedSpots";
import { allPois, matched } from "./features";

function countSeen(): void {
  for (const { id } of allPois.read()) if (isHighlighted(id)) mark(id, "show");
}

function healLabels(): void {
  for (const { spot, healed } of matched.read().spots) if (healed) healLabel(spot, healed);
}

/** While the map is on the screen; gives the function that ends it. */
export function start(): () => void {
  const ends = [allPois.onChange(countSeen), highlights.onChange(countSeen), matched.onChange(healLabels)];
  return () => {
    for (const end of ends) end();
  };
}
