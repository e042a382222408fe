import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import { journey } from "./app.ts";

const app = journey();
const press = (page: Page, id: string) => page.getByTestId(id).click();
const heard = (page: Page): Promise<string[]> =>
  page.evaluate(`phone.log.filter(({ what }) => what === "spoke").map(({ text }) => text)`);

async function pullUpPanel(page: Page): Promise<void> {
  const { x = 0, y = 0 } = (await page.getByTestId("hud-speed").boundingBox()) ?? {};
  await page.mouse.move(x, y);
  await page.mouse.down();
  await page.mouse.move(x, y - 300, { steps: 10 });
  await page.mouse.up();
}

test("the guide answers who asks what lies around, also when it finds nothing", async () => {
  const page = await app.open({ drive: "town", speed: "0", location: "granted" });
  await press(page, "trip-toggle");
  const hears = (said: RegExp) => expect.poll(() => heard(page)).toContainEqual(expect.stringMatching(said));
  await pullUpPanel(page);
  await press(page, "hud-tell");
  await hears(/^Рядом: .+ метров$/);
  app.server.faults.set("/services", { drop: true });
  await press(page, "hud-tell");
  await hears(/^Пока рассказывать нечего\.$/);
});

test("another language leaves the speed in sight, also where the panel had been pulled up", async () => {
  const page = await app.open({ drive: "town", speed: "0", location: "granted" });
  await press(page, "trip-toggle");
  const speed = page.getByTestId("hud-speed");
  await speed.waitFor();
  const pulled = async () => {
    if (await speed.isVisible()) await pullUpPanel(page);
    return speed.count();
  };
  await expect.poll(pulled).toBe(0);
  // The menu is still out of sight.
  await page.getByTestId("drawer-tile-config").dispatchEvent("click");
  await page.getByRole("radio", { name: "English" }).click();
  await expect.poll(() => speed.count()).toBe(1);
});
