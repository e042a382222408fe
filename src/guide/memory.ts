// What the guide remembers while the program runs, one memory for each script context. The files that tell
// something change their own part of it.
import type { LatLon } from "../core/here/position";
import type { Destination } from "../nav/routeState";
import { type AreaMemory, NOWHERE } from "./areas";
import { AT_REST, freshHeading, type Motion } from "./motion";

interface GuideMemory {
  isRunning: boolean;
  /** The user wants to hear of all that lies along the way. */
  optedIn: boolean;
  motion: Motion;
  here: LatLon | null;
  /** Of the route, also once the driver is there. */
  dest: Destination | null;
  /** The told points that were not told, because the driver is on the way there. */
  destPoints: ReadonlySet<string>;
  areas: AreaMemory;
  /** The user's name was said, or need not be. */
  isNameSaid: boolean;
  toldPlaces: ReadonlySet<string>;
  /** Ids of the points that were told or refused since the trip began. */
  toldPoints: ReadonlySet<string>;
  pointToldMs: number;
}

export const memory: GuideMemory = {
  isRunning: false,
  optedIn: false,
  motion: AT_REST,
  here: null,
  dest: null,
  destPoints: new Set(),
  areas: NOWHERE,
  isNameSaid: false,
  toldPlaces: new Set(),
  toldPoints: new Set(),
  pointToldMs: 0,
};

/** Where the driver is heading, as long as that is surely known. */
export const headingNow = (): number | null => freshHeading(memory.motion, Date.now());
