// What follows from what the map shows: highlighted points are counted as seen, and saved spots take the names
// of their places.

import { mark } from "../../ads/data/highlightStats";
import { highlights, isHighlighted } from "../../ads/data/highlights";
import { rename } from "../../places/data/savedSpots";
import { appState } from "../../platform/appState";
import { isClear, isInSight } from "../inSight";
import { allPois, matched } from "./features";

function countSeen(): void {
  if (!isInSight()) return;
  for (const { id } of allPois.read()) if (isHighlighted(id)) mark(id, "show");
}

const renameSpots = (): Promise<void> =>
  rename(matched.read().spots.flatMap(({ spot, healed }) => (healed ? [{ spot, label: healed }] : [])));

/** While the map is on the screen; gives the function that ends it. */
export function start(): () => void {
  const ends = [
    ...[allPois, highlights, isClear, appState].map((each) => each.onChange(countSeen)),
    matched.onChange(() => void renameSpots()),
  ];
  return () => {
    for (const end of ends) end();
  };
}
