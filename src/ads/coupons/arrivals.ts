// Tells the server once that somebody has come to where one of their coupons is redeemed. Nothing calls it yet.

import { failed } from "../../core/asking/server";
import { haversine } from "../../core/here/geo";
import { couponArrive } from "./api";
import { keptCoupons, liveOf } from "./wallet";

/** How far an outlet reaches where the server does not say, and how far off a position may be. */
const REACH_M = 100;
const BLUR_M = 50;

const told = new Set<string>();

/** Reads what is stored, so that it serves the script context without screens as well. */
export async function onFix(lat: number, lon: number): Promise<void> {
  const kept = await keptCoupons();
  for (const { id, arrived_at, outlets = [] } of liveOf(kept?.value ?? null)) {
    const isThere = outlets.some(
      (at) =>
        at.lat !== undefined &&
        at.lon !== undefined &&
        haversine(lat, lon, at.lat, at.lon) <= (at.r ?? REACH_M) + BLUR_M,
    );
    if (arrived_at || told.has(id) || !isThere) continue;
    told.add(id);
    if (failed(await couponArrive(id, lat, lon))) told.delete(id);
  }
}
