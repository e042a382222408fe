// Begins a trip by itself when the phone moves like a car. Runs while the app is open and no trip does.

import { createLatest } from "../../core/asking/latest";
import { here } from "../../core/here/here";
import { switches } from "../../core/kept/switches";
import { caught } from "../../core/navlog/record";
import { watchHere } from "../../drive/trip/sources";
import { isStopLocked } from "../../drive/trip/trip";
import { onState as onRoute, getState as route } from "../../nav/routeState";
import { location } from "../../platform/location";
import { isTyping } from "../search/search";
import * as drive from "./drive";
import { motionRule, motionStreak } from "./motionStreak";

const SAMPLE_MS = 5000;
const RETRY_MS = 60_000;

const { read: isWanted } = switches.autostart;

async function begin(): Promise<void> {
  // A trip would take the field away from a passenger who writes where to go. When that is done the car may stand:
  // if it still drives, the next few positions tell.
  if (isTyping()) return;
  // It may have been switched off since.
  if (await isWanted()) void drive.startDrive("auto_motion");
}

/** Never asks for the permission. Gives the function that ends it. */
async function watchMotion(hasDest: boolean): Promise<(() => void) | null> {
  if (!(await isWanted()) || !(await location.foreground.get()).granted) return null;
  const hasBegun = motionStreak(motionRule(hasDest));
  return watchHere({ accuracy: hasDest ? "high" : "balanced", intervalMs: SAMPLE_MS }, () => {
    const now = here(SAMPLE_MS);
    if (!now || drive.read().running || isStopLocked() || !hasBegun(now)) return;
    void begin();
  });
}

/** Gives the function that ends it. */
export function startByMotion(): () => void {
  let watched = "";
  const latest = createLatest();
  let stop: (() => void) | null = null;

  const set = async (isAgain = false): Promise<void> => {
    const { dest } = route();
    const wanted = drive.read().running ? "" : `${dest ? `${dest.lat},${dest.lon}` : "idle"}`;
    if (wanted === watched && !isAgain) return;
    watched = wanted;
    const isNewest = latest.begin();
    stop?.();
    stop = null;
    if (!wanted) return;
    const end = await watchMotion(dest !== null).catch(caught("root.autoStart"));
    if (isNewest()) stop = end ?? null;
    else end?.();
  };
  void set();
  const ends = [drive.onChange(() => void set()), onRoute(() => void set())];
  // The permission or the switch may have come since.
  const timer = setInterval(() => {
    if (!stop && watched) void set(true);
  }, RETRY_MS);
  return () => {
    clearInterval(timer);
    for (const end of ends) end();
    latest.end();
    stop?.();
  };
}
