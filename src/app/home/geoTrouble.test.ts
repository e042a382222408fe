/*
 * Runs the search for what blocks the location, and the mending of it, against the browser version
 * of the platform. The first test goes round find, mend and find again until nothing is in the
 * way. The second starts searches of a chosen length and compares what each was told, so its steps
 * depend on the signal and the position left by the step before.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { findTrouble } from "../../core/here/geoTrouble";
import { drive } from "../../platform/browser/drivePlayer";
import { permissions } from "../../platform/browser/permissions";
import { phoneLog } from "../../platform/browser/phone";
import { location, locationControls } from "../../platform/location.web";
import { emptyPhone } from "../../platform/testing/emptyPhone";
import { followSearch, mend } from "./geoTrouble";

emptyPhone();
beforeEach(() => {
  // The switch is shared, so a test that turns it off must not pass that on.
  locationControls.services = "on";
});

test("first the permission, then the phone's own switch; the button mends what it can", async () => {
  locationControls.services = "off";
  const denied = await findTrouble();
  expect(denied).toEqual({ trouble: "denied", canAskAgain: true });
  await mend(denied);
  const off = await findTrouble();
  expect(off.trouble).toBe("off");
  await mend(off);
  expect((await findTrouble()).trouble).toBeNull();

  permissions.set("location", "blocked");
  const blocked = await findTrouble();
  expect(blocked).toEqual({ trouble: "denied", canAskAgain: false });
  await mend(blocked);
  expect(phoneLog("opened").at(-1)).toMatchObject({ url: "app settings" });

  // A query that fails counts as no trouble, so the user is not sent to mend something unknown.
  vi.spyOn(location.foreground, "get").mockRejectedValue(new Error("No such service"));
  expect((await findTrouble()).trouble).toBeNull();
});

/** What was told after so many seconds. */
async function search(atS: number): Promise<boolean[]> {
  const told: boolean[] = [];
  const end = followSearch((isLong) => told.push(isLong));
  await vi.advanceTimersByTimeAsync(atS * 1000);
  end();
  return told;
}

test("only a long search for the first position is worth a word", async () => {
  permissions.set("location", "granted");
  await drive.play({ rows: [[0, 12.5, 101.9, 0, 0, 5]] });
  drive.signal(false);
  // What was known by then is too old.
  await vi.advanceTimersByTimeAsync(150_000);
  // Ended before the patience of 4 s, which also clears the timer.
  expect(await search(3)).toEqual([]);
  expect(await search(10)).toEqual([true]);
  // Long at 4 s, over once the signal returns at 6 s.
  setTimeout(() => drive.signal(true), 6000);
  expect(await search(15)).toEqual([true, false]);
  // Now one is known.
  drive.signal(false);
  // The remembered position is younger than 120 s, so the search is over before the timer fires.
  expect(await search(10)).toEqual([false]);
});
