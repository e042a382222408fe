import * as netState from "../../core/netState";
import { userPosition } from "../../map/userPosition";
import { findMissingRoad } from "../../nav/route/destination";

const COOL_DOWN_MS = 20_000;

/**
 * Before a trip the guidance hears of no positions. A destination that was chosen before the first one, or
 * without a network, gets its way all the same. Gives the function that ends it.
 */
export const findMissingRoads = (): (() => void) =>
  userPosition.onChange((here) => {
    // Where the user was at the last start says nothing of now.
    if (here?.atMs && netState.read() !== "offline") findMissingRoad(here, COOL_DOWN_MS);
  });
