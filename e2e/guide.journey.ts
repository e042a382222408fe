/*
 * Checks what the guide says aloud and what the panel shows during a trip in town. The car stands
 * still (speed 0), so the trip begins by the knob. Speech is read from the log of the simulated
 * phone, and the panel by whether its elements are in the page.
 */
import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import { journey } from "./app.ts";
import { pullUpPanel } from "./driving.ts";

const app = journey();
const press = (page: Page, id: string) => page.getByTestId(id).click();
const heard = (page: Page): Promise<string[]> =>
  page.evaluate(`phone.log.filter(({ what }) => what === "spoke").map(({ text }) => text)`);

test("the guide answers who asks what lies around, also when it finds nothing", async () => {
  const page = await app.open({ drive: "town", speed: "0", location: "granted" });
  await press(page, "trip-toggle");
  // Looks through everything said so far, as the answer comes later and other sentences may lie
  // around it.
  const hears = (said: RegExp) => expect.poll(() => heard(page)).toContainEqual(expect.stringMatching(said));
  await pullUpPanel(page, "hud-speed");
  await press(page, "hud-tell");
  await hears(/^Рядом: .+ метров$/);
  app.server.faults.set("/services", { drop: "request" });
  await press(page, "hud-tell");
  await hears(/^Пока рассказывать нечего\.$/);
});

test("another language leaves the speed in sight, also where the panel had been pulled up", async () => {
  const page = await app.open({ drive: "town", speed: "0", location: "granted" });
  await press(page, "trip-toggle");
  const speed = page.getByTestId("hud-speed");
  await speed.waitFor();
  // Pulls again at every poll while the speed is visible, so one pull that falls short does no
  // harm. It counts elements, so being merely hidden is not enough.
  const pulled = async () => {
    if (await speed.isVisible()) await pullUpPanel(page, "hud-speed");
    return speed.count();
  };
  await expect.poll(pulled).toBe(0);
  // The menu is still out of sight.
  await page.getByTestId("drawer-tile-config").dispatchEvent("click");
  await page.getByRole("radio", { name: "English" }).click();
  // The panel must be back in the state that shows the speed, though it was pulled up before the
  // language changed.
  await expect.poll(() => speed.count()).toBe(1);
});
