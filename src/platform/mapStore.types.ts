import type { Bounds } from "./MapView.types";

/** A region to be kept, with all that its style needs. */
export interface PackRequest {
  /** The address of the style's document. */
  styleUrl: string;
  bounds: Bounds;
  minZoom: number;
  maxZoom: number;
  /** Comes back with the pack. */
  metadata: Readonly<Record<string, unknown>>;
}

export interface PackStatus {
  /** "inactive": paused, or the program has ended meanwhile. Only `resume` brings it on. */
  state: "inactive" | "active" | "complete";
  percent: number;
  /** What its tiles take so far. */
  tileBytes: number;
}

/** Told while a pack downloads. */
export interface PackListener {
  onProgress(id: string, status: PackStatus): void;
  /** Something could not be had or kept. The pack stays active and tries again by itself. */
  onError(id: string, message: string): void;
}

/** What the phone keeps of maps. Everything may reject. */
export interface MapStore {
  /** Gives the new pack's id as soon as the download has begun. */
  create(request: PackRequest, listener: PackListener): Promise<string>;
  list(): Promise<readonly { id: string; metadata: unknown }[]>;
  status(id: string): Promise<PackStatus>;
  /** Goes on with what is missing; the listener takes the place of an earlier one. */
  resume(id: string, listener: PackListener): Promise<void>;
  pause(id: string): Promise<void>;
  remove(id: string): Promise<void>;
  /** How much is kept, beside the packs, of what the user has looked at. */
  setSeenMax(bytes: number): Promise<void>;
}
