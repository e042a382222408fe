// What the guide remembers while the program runs, one memory for each script context. The files that tell
// something change their own part of it.
import type { LatLon } from "../../core/position";
import type { Destination } from "../../nav/routeState";
import type { NearbyReply } from "./api";
import { type Admin, type AreaMemory, NOWHERE } from "./areas";
import { AT_REST, freshHeading, type Motion } from "./motion";

interface GuideMemory {
  isRunning: boolean;
  /** The user wants to hear of all that lies along the way. */
  optedIn: boolean;
  motion: Motion;
  here: LatLon | null;
  /** Where the guide began to follow the trip. */
  origin: LatLon | null;
  /** Of the route, also once the driver is there. */
  dest: Destination | null;
  areas: AreaMemory;
  /** The user's name was said, or need not be. */
  isNameSaid: boolean;
  toldPlaces: ReadonlySet<string>;
  /** The server's latest story, as seen from `at`. It waits until there is quiet. */
  offered: { story: NonNullable<NearbyReply["story"]>; admin: Admin; at: LatLon } | null;
  /** Ids and name keys of the points that were told or refused since the trip began. */
  toldPoints: ReadonlySet<string>;
  pointToldMs: number;
  /** When a point of each category was told last. */
  kindToldMs: Readonly<Record<string, number>>;
}

export const memory: GuideMemory = {
  isRunning: false,
  optedIn: false,
  motion: AT_REST,
  here: null,
  origin: null,
  dest: null,
  areas: NOWHERE,
  isNameSaid: false,
  toldPlaces: new Set(),
  offered: null,
  toldPoints: new Set(),
  pointToldMs: 0,
  kindToldMs: {},
};

/** Where the driver is heading, as long as that is surely known. */
export const headingNow = (): number | null => freshHeading(memory.motion, Date.now());
