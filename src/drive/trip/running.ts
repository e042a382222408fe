// Whether a trip runs. What is stored is true for both script contexts; each of them knows it here at once.
import { derive } from "../../core/state/derive";
import { createState, type Source } from "../../core/state/state";
import { tripId } from "./values";

const trip = createState("");
/** The trip's id; empty without one. */
export const runningTrip: Source<string> = trip;
export const isOnTrip: Source<boolean> = derive([trip], Boolean);

/** Ended here, from the first moment on: it stays stored a little longer, and nothing may take it up again. */
let isOver = false;

/** The same, after a look at what the other script context did. */
export async function findTrip(): Promise<string> {
  const before = trip.read();
  const stored = await tripId();
  if (!isOver && trip.read() === before) trip.set(stored);
  return trip.read();
}

export function beginTrip(id: string): void {
  isOver = false;
  trip.set(id);
}

export function endTrip(): void {
  isOver = true;
  trip.set("");
}
