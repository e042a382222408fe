// What the app does once when its screens first appear. Each step's module absorbs its own failures,
// so the sequence always reaches its end.
import { identify, type UserProfile } from "../core/api/identity";
import * as featureMarks from "../core/featureMarks";
import { initLang } from "../core/language";
import * as netState from "../core/netState";
import * as netusage from "../core/netusage";
import { setTier } from "../core/prefs";
import { warmUp } from "../core/storage";
import * as traceLog from "../core/traceLog";
import * as categories from "../drive/categories";

/** Gives the signed-in user's profile, or nothing while the server does not answer. */
export async function startUp(): Promise<UserProfile | null> {
  await warmUp();
  netState.start();
  featureMarks.start();
  await initLang();
  categories.start();
  await traceLog.load();
  await netusage.load();
  const profile = (await identify())?.profile ?? null;
  if (profile?.plan) await setTier(profile.plan === "pro" ? "pro" : "free");
  return profile;
}
