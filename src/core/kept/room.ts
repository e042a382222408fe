// Room for what must outlast this run. A full phone takes nothing new, not even that somebody signed out, and the next
// start finds everything as it was before: so whoever says that something is done asks here first.
import { keyValue } from "../../platform/keyValue";
import { dropDays } from "../navlog/dayFiles";
import { emptyCaches } from "./fileCache";

const TRIAL = "qv_trial";
/** As much as a sign-in takes up. */
const TRIAL_TEXT = "-".repeat(2000);

async function takesSome(): Promise<boolean> {
  try {
    await keyValue.setItem(TRIAL, TRIAL_TEXT);
    await keyValue.removeItem(TRIAL);
    return true;
  } catch {
    return false;
  }
}

/** Whether the phone still stores anything. What came from the net and the log of the last days make room for it. */
export async function hasRoom(): Promise<boolean> {
  if (await takesSome()) return true;
  emptyCaches();
  dropDays();
  return takesSome();
}
