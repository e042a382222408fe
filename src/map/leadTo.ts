import { caught } from "../core/navlog/record";
import { isOnTrip } from "../drive/trip/running";
import { type DestSource, findMissingRoad, setDest } from "../nav/route/destination";
import type { Destination } from "../nav/routeState";
import { positionNow, startFor } from "./positionNow";

/** Guides to a place from where the driver is now. `where` names the asker. */
export async function leadTo(place: Destination, source: DestSource, where: string): Promise<void> {
  const from = await startFor(where);
  const setting = setDest(place, from, source);
  if (!from && !isOnTrip.read()) {
    // No trip brings the next position, so the phone has to look.
    positionNow(where)
      .then((here) => here && findMissingRoad(here))
      .catch(caught(where));
  }
  await setting;
}
