import type { Permission } from "./permission.types";

export interface Position {
  lat: number;
  lon: number;
  /** May be negative where the phone cannot tell. */
  speedMs: number | null;
  /** Direction of travel, clockwise from north. */
  headingDeg: number | null;
  accuracyM: number | null;
  /** When the position was true, not when it arrived. */
  atMs: number;
  /** Made up by another app. */
  mocked: boolean;
}

/** "balanced" is about a street's length and spares the battery. */
export type Accuracy = "high" | "balanced";

export interface LocationPermission {
  /** Asks nothing. */
  get(): Promise<Permission>;
  /** Shows the system's question where it may still be asked. */
  request(): Promise<Permission>;
}

/** Positions that came while the screens may be closed; several at once, oldest first. */
export interface Delivery {
  positions: readonly Position[];
  error: unknown;
}

/** What the phone knows of an address; each part may be missing. */
export interface Address {
  name: string | null;
  street: string | null;
  streetNumber: string | null;
  city: string | null;
  subregion: string | null;
  region: string | null;
  /** Two capital letters. */
  isoCountryCode: string | null;
}

/** Everything that returns a promise may reject: without the permission, without a position. */
export interface Location {
  readonly foreground: LocationPermission;
  readonly background: LocationPermission;
  /** Whether the phone finds positions at all, for any app. */
  servicesOn(): Promise<boolean>;
  /** Shows the system's dialog that switches them on; rejects when the user declines. */
  askServicesOn(): Promise<void>;
  /** The newest position that any app was given, however old; null when there is none. */
  lastKnown(): Promise<Position | null>;
  /** One that is found after the asking. */
  current(accuracy: Accuracy): Promise<Position>;
  /** Tells positions while the app is in front; gives the function that ends it. */
  watch(
    options: { accuracy: Accuracy; intervalMs: number },
    listener: (position: Position) => void,
  ): Promise<() => void>;
  /** An empty list where nothing is known. */
  reverseGeocode(lat: number, lon: number): Promise<Address[]>;

  /**
   * Says who takes the positions of `startUpdates`. To be called while the program loads, in every
   * script context: the system may start one for the task alone.
   */
  defineTask(task: string, handler: (delivery: Delivery) => void): void;
  /**
   * Positions of high accuracy, also when the app is closed, for as long as the notification stands
   * in the shade; script timers, too, go on so long. Starts only while the app is in front, and needs
   * no more than the foreground permission.
   */
  startUpdates(
    task: string,
    options: { intervalMs: number; notification: { title: string; body: string; color: string } },
  ): Promise<void>;
  stopUpdates(task: string): Promise<void>;
  updatesStarted(task: string): Promise<boolean>;
}
