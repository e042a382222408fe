// What the phone keeps of the running trip. There is a trip exactly as long as its id is stored.
import * as v from "valibot";
import { KEYS } from "../../core/config";
import * as storage from "../../core/kept/storage";
import { stored } from "../../core/kept/stored";
import { createLine } from "../../core/line";
import { GpsQuality, NO_QUALITY } from "./gpsQuality";
import { Mark } from "./odometer";

/** What is missing or no number counts as 0. */
export async function readNum(key: string): Promise<number> {
  const number = Number(await storage.getKnown(key));
  return Number.isFinite(number) ? number : 0;
}

export const writeNum = (key: string, value: number): Promise<void> => storage.set(key, String(value));

export const lastMark = stored<Mark | null>(KEYS.lastFix, v.nullable(Mark), null);
export const gpsQuality = stored<GpsQuality>(KEYS.gpsQuality, GpsQuality, NO_QUALITY);

/** Empty without a trip. */
export const tripId = (): Promise<string> => storage.getKnown(KEYS.tripId).then((id) => id ?? "");

/** For every change of these values: a run that is under way must not write into the next trip. */
export const inTurn = createLine();
