import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import { journey } from "./app.ts";

const app = journey({ ground: true });

const center = (page: Page): Promise<[number, number]> =>
  page.evaluate("phone.map.view.getCenter().toArray()");
/** How many things of the ground are drawn in the middle of the screen. */
const drawn = (page: Page): Promise<number> =>
  page.evaluate(`phone.map.view.queryRenderedFeatures([[100, 300], [300, 600]])
    .filter(({ source }) => source.startsWith("openmaptiles")).length`);
const lookAt = (page: Page, lon: number, lat: number, zoom: number): Promise<void> =>
  page.evaluate(
    `void phone.map.view.jumpTo({ center: [${lon}, ${lat}], zoom: ${zoom} }, { originalEvent: {} })`,
  );

test("the map goes with the car until a finger takes it over, and again when it is asked to", async () => {
  const page = await app.open({ drive: "coast", fromMin: "2", speed: "0", location: "granted" });
  // While the car stands: a moving one would begin its trip by itself some time, and take the map back to it.
  await page.getByTestId("trip-toggle").click();
  await page.evaluate('phone.drive.play("coast", { speed: 4, fromMin: 2 })');
  const start = await center(page);
  await expect.poll(() => center(page)).not.toEqual(start);
  const isAtCar = (): Promise<number> =>
    page.evaluate(`(() => {
      const { view } = phone.map;
      const { x, y } = view.project(view.getCenter());
      const around = [[x - 4, y - 4], [x + 4, y + 4]];
      return view.queryRenderedFeatures(around, { layers: ["qv-me-core"] }).length;
    })()`);
  await expect.poll(isAtCar).toBeGreaterThan(0);

  // After a while the map comes back by itself; the finger shall be quicker, however busy the machine is.
  await page.evaluate("phone.drive.pace(1)");
  await page.mouse.move(200, 400);
  await page.mouse.down();
  await page.mouse.move(260, 250, { steps: 6 });
  await page.mouse.up();
  const recenter = page.getByTestId("map-recenter");
  await recenter.waitFor();
  // From the finger's push it slides on for a moment.
  await page.waitForFunction("!phone.map.view.isMoving()");
  const left = await center(page);
  await page.waitForTimeout(1500);
  expect(await center(page)).toEqual(left);
  await recenter.press("Enter");
  await expect.poll(isAtCar).toBeGreaterThan(0);
  const followed = await center(page);
  await expect.poll(() => center(page)).not.toEqual(followed);
});

test("without a network the map keeps what it had, by night too, and goes on when there is one", async () => {
  const page = await app.open({ drive: "town", speed: "0", location: "granted" });
  await expect.poll(() => drawn(page)).toBeGreaterThan(0);
  const [lon, lat] = await center(page);
  await page.evaluate("phone.network.offline()");
  await lookAt(page, 102, 12.55, 14);
  await expect.poll(() => drawn(page)).toBe(0);
  await lookAt(page, lon, lat, 14);
  await expect.poll(() => drawn(page)).toBeGreaterThan(0);
  await page.getByTestId("map-layers").click();
  await page.getByTestId("scheme-night").click();
  await expect
    .poll(() => page.evaluate('phone.map.view.getPaintProperty("background", "background-color")'))
    .toBe("#1e2734");
  expect(await drawn(page)).toBeGreaterThan(0);
  await lookAt(page, 102, 12.55, 14);
  await page.evaluate("phone.network.online()");
  await expect.poll(() => drawn(page)).toBeGreaterThan(0);
});

test("a server that fails for a while costs the map nothing in the end", async () => {
  app.server.faults.set("/tiles/", { status: 500, times: 6 });
  app.server.faults.set("/ostyle/liberty.json", { text: "<html>", times: 2 });
  app.server.faults.set("/pois-box", { drop: "request", times: 1 });
  app.server.faults.set("/cats", { status: 500, times: 3 });
  // The map draws no names of its own, then: nothing but its first ground ever lies beneath the car.
  app.server.faults.set("/geo-labels", { status: 500 });
  const page = await app.open({ drive: "town", speed: "0", location: "granted" });
  await expect.poll(() => drawn(page)).toBeGreaterThan(0);
  for (const layer of ["qv-me-core", "poi-icon"]) {
    const seen = `phone.map.view.queryRenderedFeatures({ layers: ["${layer}"] }).length`;
    await expect.poll(() => page.evaluate(seen)).toBeGreaterThan(0);
  }
});
