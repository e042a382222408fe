// What a position feeds. `app/wiring.ts` hands the receivers in, for they are other features, which in
// turn know the trip. Each may fail without costing the others their turn. None may wait for the server:
// what it needs from there it asks for, and goes on with what it has.
import type { Tier } from "../../account/tier";
import type { Moving } from "../../core/here/motion";

/** The newest position of a delivery. */
export type GuideFix = Pick<Moving, "lat" | "lon" | "speed" | "heading" | "acc" | "headingSrc">;

export interface Guide {
  /** Takes up, in a script context that has not seen the trip begin, what the other one left. */
  resume(): Promise<void>;
  /** Every delivery, with or without a trip. */
  onFixLight(fix: GuideFix): void | Promise<void>;
  /** While a trip runs. */
  onFix(fix: GuideFix): Promise<void>;
}

export interface Navigation {
  resume(): Promise<void>;
  onFix(
    lat: number,
    lon: number,
    speedKmh: number,
    heading: number | null,
    accM: number | null,
    speedErrKmh: number,
  ): Promise<unknown>;
  /** The speed limit at the last position in km/h, where it is known. */
  currentLimit(): number | null;
}

export interface WarningQuery {
  lat: number;
  lon: number;
  heading: number | null;
  /** The phone itself speaks, not the server. */
  phoneVoice: boolean;
  speedKmh: number;
  limitKmh: number | null;
  /** Speed cameras are no concern of people who walk or cycle. */
  suppressCamera: boolean;
}

export interface Reports {
  /** Asks for the reports around, when it is time to. Nobody waits for it. */
  load(lat: number, lon: number): Promise<void>;
  /** Warns of what lies ahead. */
  evalAnnounce(query: WarningQuery): Promise<void>;
}

export interface Ads {
  /** Once in a script context of the background task, before its first position. */
  loadBundle(): Promise<void>;
  onTripStart(): void;
  onTripEnd(): void;
  onFix(fix: { lat: number; lon: number; km: number; tier: Tier }): Promise<void>;
}

export interface DemoAds {
  onFix(fix: { lat: number; lon: number }): Promise<void>;
}

export interface Receivers {
  guide?: Guide;
  navigation?: Navigation;
  reports?: Reports;
  ads?: Ads;
  demoAds?: DemoAds;
}

let receivers: Receivers = {};

/** Those of an earlier call stay, unless they are named again. */
export function setReceivers(next: Receivers): void {
  receivers = { ...receivers, ...next };
}

export const readReceivers = (): Readonly<Receivers> => receivers;
