import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import coast from "../dev/drives/coast.json" with { type: "json" };
import { nearestOnLine } from "../dev/region/geo.ts";
import { journey } from "./app.ts";

const app = journey();
const press = (page: Page, id: string) => page.getByTestId(id).click();
const line = coast.rows.flatMap(([, lat, lon]) => [Number(lon), Number(lat)]);

/** The place on the picture that lies under the middle of the car: its way from the recorded one, and how far along. */
async function car(page: Page): Promise<{ offM: number; segment: number }> {
  const { path, x, y } = await page.evaluate(() => {
    const middle = document.querySelector("[data-testid=car]")?.getBoundingClientRect();
    const tile = document.querySelector<HTMLImageElement>("img[src*='/dev-map/']");
    const corner = tile?.getBoundingClientRect();
    if (!middle || !tile || !corner) throw new Error("There is no car on a picture");
    return {
      path: new URL(tile.src).pathname,
      x: (middle.left + middle.right) / 2 - corner.left,
      y: (middle.top + middle.bottom) / 2 - corner.top,
    };
  });
  const [zoom = 0, column = 0, row = 0] = (path.match(/\d+/g) ?? []).map(Number);
  const share = (tile: number, px: number) => (tile + px / 256) / 2 ** zoom;
  const lat = (Math.atan(Math.sinh(Math.PI * (1 - 2 * share(row, y)))) * 180) / Math.PI;
  return nearestOnLine(line, lat, share(column, x) * 360 - 180);
}

test("a recorded drive can be watched, paused, driven through a tunnel and changed for another", async () => {
  const page = await app.open({ page: "drive", drive: "coast", speed: "16" });
  const speed = page.getByTestId("speed");
  const signal = page.getByTestId("signal");
  await expect.poll(() => speed.innerText()).toMatch(/^\d\d$/);
  let last = await car(page);
  for (let n = 0; n < 3; n++) {
    await expect.poll(async () => (await car(page)).segment).toBeGreaterThan(last.segment + 15);
    last = await car(page);
    // Positions that come faster than a busy machine draws let the car cut corners.
    expect(last.offM).toBeLessThan(60);
  }
  await page.getByText("БАН ХИН НОК ЮНГ").waitFor();

  await press(page, "pace-0");
  await expect.poll(() => speed.innerText()).toBe("—");
  await expect.poll(async () => (await car(page)).offM).toBeLessThan(10);
  const stop = await car(page);
  await press(page, "tunnel");
  await signal.waitFor();
  expect((await car(page)).segment).toBeLessThan(stop.segment + 3);
  await press(page, "pace-16");
  await press(page, "tunnel");
  await signal.waitFor({ state: "hidden" });
  await expect.poll(async () => (await car(page)).segment).toBeGreaterThan(stop.segment + 15);

  await press(page, "drive-town");
  await page.getByText("РАТТАНАВАРИ").waitFor();
  await expect.poll(() => page.getByTestId("distance").innerText()).toMatch(/^0\.[1-9]/);

  const pictures = app.server.requests.map(({ path }) => path).filter((path) => path.startsWith("/dev-map/"));
  expect(pictures.length).toBe(new Set(pictures).size);
});
