// Where the user is, for something asked of the map; null when the phone cannot tell. `where` names the asker.
import { ANY_AGE_MS, findHere, type Sighting } from "../core/here/here";
import { isOnTrip } from "../drive/trip/running";

const FRESH_MS = 30_000;

export const positionNow = (where: string): Promise<Sighting | null> => findHere(where, FRESH_MS, "high");

/** The same for what is asked on the road: in a tunnel it is the place before that, and no phone has to look. */
export const hereFor = (where: string): Promise<Sighting | null> =>
  findHere(where, isOnTrip.read() ? ANY_AGE_MS : FRESH_MS, "high");

/** For a new destination. Nobody waits for a position there: without one, the next one brings the way. */
export const startFor = (where: string): Promise<Sighting | null> => findHere(where, FRESH_MS);
