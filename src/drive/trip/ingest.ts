// Takes a delivery of positions into the running trip: its kilometres, and the points of its route.
import { KEYS } from "../../core/config";
import type { Fix } from "../../core/here/fix";
import { createNews } from "../../core/here/news";
import * as storage from "../../core/kept/storage";
import { beat } from "../../core/trouble/traceLog";
import { isResting } from "./api";
import { tellMileage } from "./mileage";
import { count } from "./odometer";
import { flushRoute, trace } from "./route";
import { inTurn, lastMark, readNum, tripId, writeNum } from "./values";

/** About half an hour of positions. */
const HELD_MAX = 600;
/** They came while the phone's store could not be read: the next ones bring them in. */
let held: readonly Fix[] = [];

/** A new trip takes nothing over. */
export function forgetHeld(): void {
  held = [];
}

/**
 * A receiver beside the phone tells its positions as made-up ones. They add no way, but the car drives: its trip must
 * not end for want of motion.
 */
const isMadeUpDrive = ({ mock, speed }: Fix): boolean => mock && (speed ?? 0) > 1;

const newsIn = createNews();

async function take(batch: readonly Fix[]): Promise<number> {
  const all = [...held, ...batch];
  const [trip, before] = await Promise.all([storage.lookUp(KEYS.tripId), lastMark.lookUp()]);
  if (trip === undefined || before === undefined) {
    held = all.slice(-HELD_MAX);
    return Number(storage.peek(KEYS.tripKm));
  }
  held = [];
  const storedKm = await readNum(KEYS.tripKm);
  if (!trip || all.length === 0) return storedKm;

  const beforeTs = before?.trip === trip ? before.ts : 0;
  const { mark, news, mocked } = count(before, newsIn(all, beforeTs), trip, storedKm);
  // The other script context may have begun the next trip meanwhile.
  if ((await tripId()) !== trip) return storedKm;
  if (mark && mark !== before) await lastMark.write(mark);
  const km = mark?.km ?? storedKm;
  if (km !== storedKm) await writeNum(KEYS.tripKm, km);
  if (km > storedKm || all.some(isMadeUpDrive)) await writeNum(KEYS.idleSince, Date.now());
  await trace(trip, news);
  if (mocked > 0) {
    const total = await storage.change(KEYS.tripMock, (old) => String((Number(old) || 0) + mocked));
    beat("mock", `подставленные координаты, всего ${total} - в пробег не идут`);
  }
  return km;
}

/** Brings in what could not be stored so far. */
export const takeHeld = (): Promise<number> => inTurn(() => take([]));

/**
 * Gives the trip's kilometres up to the last position of `batch`, which is oldest first. What the server is to
 * know of it goes out without anybody waiting.
 */
export async function ingest(batch: readonly Fix[]): Promise<number> {
  const km = await inTurn(() => take(batch));
  if (isResting()) return km;
  void flushRoute();
  void tellMileage();
  return km;
}
