import * as netState from "../../core/asking/netState";
import { userPosition } from "../../map/userPosition";
import { findMissingRoad } from "../../nav/route/destination";
import { type Destination, getState } from "../../nav/routeState";

/**
 * Before a trip the guidance hears of no positions. A destination that was chosen before the first one, or
 * without a network, gets its way all the same. Gives the function that ends it.
 */
export function findMissingRoads(): () => void {
  /** Perhaps no road leads there: with a network it is asked for once. */
  let asked: Destination | null = null;
  return userPosition.onChange((here) => {
    const isOffline = netState.read() === "offline";
    const { dest } = getState();
    if (isOffline) asked = null;
    // Where the user was at the last start says nothing of now.
    if (isOffline || !here?.atMs || dest === asked) return;
    asked = dest;
    findMissingRoad(here);
  });
}
