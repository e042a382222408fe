/*
 * Runs a trip's permission questions on a simulated phone and presses dialog buttons by their
 * text. Answers stored in one run decide what the next run of the same test still asks.
 */
import { expect, test, vi } from "vitest";
import { setLang } from "../../core/language";
import { permissions } from "../../platform/browser/permissions";
import { phoneLog } from "../../platform/browser/phone";
import { device } from "../../platform/device";
import { emptyPhone } from "../../platform/testing/emptyPhone";
import { dialogs } from "../../ui/kit/showDialog";

emptyPhone();

/** A further run of the program. */
async function ensure(askBackground?: boolean, press?: string) {
  // The result is awaited only at the end, since it may hang on the dialog's button: advancing the
  // timers by 0 lets the call get that far.
  const { ensurePermissions } = await import("./permissions");
  const result = ensurePermissions(askBackground);
  await vi.advanceTimersByTimeAsync(0);
  const [dialog] = dialogs.read();
  dialogs.set([]);
  dialog?.buttons.find(({ text }) => text === press)?.onPress?.();
  return { ...(await result), wasTold: dialog !== undefined };
}
const asked = () => phoneLog("asked").map(({ permission }) => permission);

// "Not now" is stored as "no", which keeps the third run silent. Removing that key brings the
// explanation back, and only "Continue" leads on to the system's question.
test("positions in the background are asked for after they were explained, and explained once", async () => {
  await setLang("en");
  expect(await ensure()).toEqual({ foreground: true, background: false, problem: "", wasTold: false });
  expect(await ensure(true, "Not now")).toMatchObject({ background: false, wasTold: true });
  expect(await ensure(true)).toMatchObject({ background: false, wasTold: false });
  expect(asked()).toEqual(["location"]);
  const { remove } = await import("../../core/kept/storage");
  await remove("qv_bg_disclosed");
  expect(await ensure(true, "Continue")).toMatchObject({ background: true, wasTold: true });
  expect(asked()).toEqual(["location", "backgroundLocation"]);
});

// The refusal leaves the permission ungranted, so it is the stored mark that keeps the last run
// from asking again.
test("notifications are asked for once, where the system wants it", async () => {
  permissions.set("notifications", "refuse");
  await ensure();
  const before = asked().length;
  vi.spyOn(device, "apiLevel").mockReturnValue(33);
  await ensure();
  await ensure();
  expect(asked().slice(before)).toEqual(["notifications"]);
});
