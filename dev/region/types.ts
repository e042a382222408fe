// What the region is made of, as its readers see it. Distances are metres, angles degrees clockwise
// from north, speeds km/h; every name comes in Russian, English and Thai.

import type { Box, Line } from "./geo.ts";

export type Lang = "ru" | "en" | "th";
export type Names = Record<Lang, string>;

export type RoadClass =
  | "motorway"
  | "trunk"
  | "primary"
  | "secondary"
  | "tertiary"
  | "residential"
  | "service"
  | "track"
  | "path"
  | "ferry";

/** A stretch of road between two junctions. Coordinates run from node `from` to node `to`. */
export type Road = {
  index: number;
  from: number;
  to: number;
  line: Line;
  lengthM: number;
  cls: RoadClass;
  /** Empty texts for a lane without a name. */
  name: Names;
  /** Road number, such as "39"; empty for most. */
  ref: string;
  limitKmh: number;
  lanes: number;
  /** Only from `from` to `to`. */
  oneway: boolean;
  roundabout: boolean;
  /** Leads onto or off a motorway. */
  ramp: boolean;
  /** The few metres between the two sides of a divided road, for turning and crossing. */
  median: boolean;
  toll: boolean;
  paved: boolean;
  structure: "bridge" | "tunnel" | null;
  /** House numbers go on from one stretch of a street to the next: how many plots came before. */
  firstHouse: number;
};

export type PlaceKind = "city" | "town" | "village";

export type Place = {
  id: string;
  kind: PlaceKind;
  /** The kind as a word to put before the name. */
  kindWord: Names;
  name: Names;
  lat: number;
  lon: number;
  population: number;
  districtId: string;
  provinceId: string;
  /** Its built-up area reaches about this far. */
  radiusM: number;
};

export type AdminLevel = "province" | "district";

export type AdminArea = {
  id: string;
  level: AdminLevel;
  name: Names;
  /** The province of a district. */
  parentId: string | null;
  population: number;
  /** Each shape is an outline followed by its holes. */
  shapes: Line[][];
};

/** Surfaces and lines for the map that are neither roads nor districts. */
export type SurfaceKind =
  | "land"
  | "lake"
  | "river"
  | "beach"
  | "forest"
  | "mangrove"
  | "orchard"
  | "field"
  | "built"
  | "park"
  | "national_park"
  | "contour";

export type Surface = {
  kind: SurfaceKind;
  name: Names | null;
  /** Metres above the sea, for contours. */
  heightM: number | null;
  /** Outline and holes; a contour or a stream is a single open line. */
  rings: Line[];
};

/** How one travels; "moto" may not use motorways. */
export type Mode = "car" | "moto" | "bike" | "walk";
export type Avoid = "motorway" | "toll";

export type RouteWish = {
  from: { lat: number; lon: number };
  to: { lat: number; lon: number };
  via?: { lat: number; lon: number };
  mode?: Mode;
  avoid?: readonly Avoid[];
  /** Which way the traveller is facing: the route starts that way where the road allows it. */
  headingDeg?: number;
};

/** Types and modifiers are words of the OSRM step vocabulary. */
export type Maneuver = {
  type:
    | "depart"
    | "arrive"
    | "turn"
    | "continue"
    | "new name"
    | "fork"
    | "merge"
    | "on ramp"
    | "off ramp"
    | "roundabout"
    | "notification";
  mod:
    | ""
    | "straight"
    | "left"
    | "right"
    | "slight left"
    | "slight right"
    | "sharp left"
    | "sharp right"
    | "uturn";
  /** Which exit of the roundabout to take, counted from 1; null elsewhere. */
  exit: number | null;
  /** The road that follows. */
  name: Names;
  ref: string;
  lat: number;
  lon: number;
  /** Metres from the start of the route. */
  atM: number;
};

export type Route = {
  lengthM: number;
  durationS: number;
  points: [lat: number, lon: number][];
  /** Limit at each point; null where none is known. */
  limitsKmh: (number | null)[];
  /** Index of the road that leads to each point. */
  roads: number[];
  maneuvers: Maneuver[];
  toll: boolean;
  motorway: boolean;
};

/** A point of interest. `cat` is a category key, `what` the kind of place in words ("bakery"). */
export type Point = {
  id: string;
  cat: string;
  name: Names;
  what: Names;
  lat: number;
  lon: number;
  /** The settlement it belongs to. */
  placeId: string;
  address: Names;
  /** In the notation of opening_hours, such as "Mo-Sa 08:00-17:00; Su off". */
  hours?: string;
  phone?: string;
  site?: string;
  email?: string;
  /** A chain it belongs to. */
  brand?: string;
  descr?: Names;
  /** Mean of 1 to 5, and of how many ratings. */
  rating?: number;
  ratingN?: number;
  /** Baht for one person. */
  price?: { lo: number; hi: number };
  cuisine?: string;
  /** Amenities: "wifi", "parking", "cards" … */
  props?: string[];
  /** Worth a detour: shown first, has a description, often a story. */
  notable?: boolean;
};

export type Story = {
  id: string;
  /** The point it is about, when it is about one. */
  pointId: string | null;
  title: Names;
  text: Names;
  lat: number;
  lon: number;
};

export type Webcam = {
  id: string;
  pointId: string | null;
  cat: string;
  name: Names;
  lat: number;
  lon: number;
  active: boolean;
};

export type Person = {
  id: string;
  handle: string;
  firstName: Names;
  lastName: Names;
  gender: "f" | "m";
  /** What they write in; the first is their own. */
  langs: Lang[];
  about: Names;
  placeId: string;
  /** Ids of the people they follow. */
  follows: string[];
};

export type Business = {
  id: string;
  slug: string;
  ownerId: string;
  pointId: string;
  name: Names;
  /** What kind of business, in words. */
  trade: Names;
  cat: string;
  about: Names;
};

/** A house: its outline (closed), height and number in the street. */
export type Building = {
  ring: Line;
  box: Box;
  heightM: number;
  number: string;
  lat: number;
  lon: number;
  road: number;
};

/** What nature made and people named: for labels on the map and for the search. */
export type Landform = {
  id: string;
  kind: "island" | "cape" | "bay" | "peak" | "river" | "lake" | "sea";
  name: Names;
  lat: number;
  lon: number;
  /** Only for peaks. */
  heightM: number | null;
};

/** Things on the road that drivers are warned of or stop at. */
export type RoadFeature = {
  id: string;
  kind: "signals" | "bump" | "toll" | "camera" | "gate";
  lat: number;
  lon: number;
  road: number;
};
