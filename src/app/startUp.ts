// What the app does once when its screens first appear. Each step's module absorbs its own failures,
// so the sequence always reaches its end.
import { identify } from "../account/identify";
import { setTier } from "../account/tier";
import * as featureMarks from "../core/featureMarks";
import { initLang } from "../core/language";
import * as netState from "../core/netState";
import * as netusage from "../core/netusage";
import { warmUp } from "../core/storage";
import * as traceLog from "../core/traceLog";
import * as categories from "../drive/categories";
import { startUpTrips } from "../drive/trip/trip";
import { nameFor } from "../drive/voice/spokenName";

/** What the first screen needs: all of it lies on the phone. */
export async function startUp(): Promise<void> {
  await warmUp();
  netState.start();
  featureMarks.start();
  // Requests carry the user's name in the content language.
  await nameFor(await initLang());
  categories.start();
  await traceLog.load();
  await netusage.load();
  await startUpTrips();
  void greetServer();
}

async function greetServer(): Promise<void> {
  const plan = (await identify())?.profile?.plan;
  if (plan) await setTier(plan === "pro" ? "pro" : "free");
}
