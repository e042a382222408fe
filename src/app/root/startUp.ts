// What the app does once when its screens first appear. Each step's module absorbs its own failures, so the
// sequence always reaches its end. The map waits for what lies on the phone, and never for the server.

import { refreshMe } from "../../account/me";
import { endLost } from "../../account/session";
import { setTier } from "../../account/tier";
import { coupons } from "../../ads/coupons/wallet";
import * as adStats from "../../ads/drive/adStats";
import { loadBundle } from "../../ads/drive/driveAds";
import { refresh as refreshTill } from "../../ads/till/access";
import * as netState from "../../core/asking/netState";
import * as netusage from "../../core/asking/netusage";
import * as featureMarks from "../../core/featureMarks";
import { warmUp } from "../../core/kept/storage";
import { initLang, lang } from "../../core/language";
import { localDay } from "../../core/localDay";
import { createState } from "../../core/state/state";
import * as traceLog from "../../core/trouble/traceLog";
import * as categories from "../../drive/categories";
import { startUpTrips } from "../../drive/trip/trip";
import { check } from "../../drive/voice/medals";
import { hasPhoneVoice } from "../../drive/voice/phoneVoice";
import { nameFor } from "../../drive/voice/spokenName";
import * as offlinePacks from "../../map/offline/offlinePacks";
import * as mapCache from "../../map/style/mapCache";
import * as roadReports from "../../nav/reports/roadReports";
import { restore } from "../../nav/route/storedPlan";
import { stories } from "../../settings/api";
import { storyCache } from "../../settings/welcome/storyCards";
import { loadAppearance } from "./appearance";
import { firstSight } from "./firstSight";
import { loadVoice } from "./voiceControls";
import { loadWelcome } from "./welcome";

const ready = createState(false);
/** Everything that the map and the home screen need is known. */
export const isReady = { read: ready.read, onChange: ready.onChange };

async function begin(): Promise<void> {
  await warmUp();
  await endLost();
  netState.start();
  void mapCache.setup();
  featureMarks.start();
  adStats.start();
  // By itself the map would begin to read what it shows only once there is a view for it.
  void firstSight();
  await Promise.all([talk(), traceLog.load(), loadAppearance(), loadWelcome(), loadVoice(), netusage.load()]);
  roadReports.start();
  ready.set(true);

  offlinePacks.start();
  void hasPhoneVoice();
  void refreshStories();
}

/** What asks the server waits for the user's name in the content language, which every request carries. */
async function talk(): Promise<void> {
  await nameFor(await initLang());
  categories.start();
  void greetServer();
  void coupons.load();
  void refreshTill();
  // The end of an old trip forgets where it went.
  await Promise.all([restore().then(startUpTrips), loadBundle()]);
}

let begun: Promise<void> | undefined;

/**
 * Happens once: on a phone the program outlives its screens while a trip runs, and those that open then must
 * not end it.
 */
export function startUp(): Promise<void> {
  begun ??= begin();
  return begun;
}

async function greetServer(): Promise<void> {
  const profile = await refreshMe();
  if (profile?.plan) await setTier(profile.plan === "pro" ? "pro" : "free");
  // What the account has reached before rings no bell.
  if (profile) await check(profile.km_total ?? 0);
}

/** The cards that the next start shows. */
async function refreshStories(): Promise<void> {
  const day = await stories(lang(), false, localDay());
  if (!day?.items?.length) return;
  await storyCache.write(day);
}
