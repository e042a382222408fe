/*
 * Watches a recorded drive on the map and checks that the car keeps to the recorded way. `car`
 * turns the car's place on the screen back into coordinates and then into an index along the way,
 * so progress is compared as plain growing numbers. Map requests are collected alongside, to show
 * that pictures are not fetched over and over.
 */
import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import coast from "../dev/drives/coast.json" with { type: "json" };
import { nearestOnLine } from "../dev/region/geo.ts";
import { journey } from "./app.ts";

const app = journey();
const press = (page: Page, id: string) => page.getByTestId(id).click();
/**
 * A flat list with longitude before latitude, the reverse of their order in the rows.
 */
const line = coast.rows.flatMap(([, lat, lon]) => [Number(lon), Number(lat)]);

/** How many positions of the recorded way lie behind the car on the picture; -1 while it is shown beside the way. */
async function car(page: Page): Promise<number> {
  const { path, x, y } = await page.evaluate(() => {
    // The car glides from position to position.
    for (const glide of document.getAnimations()) glide.finish();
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
  // The first three numbers in the picture's path are taken as zoom, column and row.
  const [zoom = 0, column = 0, row = 0] = (path.match(/\d+/g) ?? []).map(Number);
  // The share of the world's width or height, with tiles 256 pixels wide: at zoom 1, column 1 and
  // 128 pixels give (1 + 0.5) / 2 = 0.75, which is 0.75 * 360 - 180 = 90 degrees east.
  const share = (tile: number, px: number) => (tile + px / 256) / 2 ** zoom;
  // Undoes the Mercator projection: a share of 0.5 gives sinh(0) = 0, the equator.
  const lat = (Math.atan(Math.sinh(Math.PI * (1 - 2 * share(row, y)))) * 180) / Math.PI;
  const { offM, segment } = nearestOnLine(line, lat, share(column, x) * 360 - 180);
  // The -1 is below any awaited position, so a poll simply tries again.
  return offM < 10 ? segment : -1;
}

test("a recorded drive can be watched, paused, driven through a tunnel and changed for another", async () => {
  const page = await app.open({ page: "drive", drive: "coast", speed: "16" });
  const pictures: string[] = [];
  page.on("request", (request) => {
    if (request.url().includes("/dev-map/")) pictures.push(request.url());
  });
  const read = (id: string) => page.getByTestId(id).innerText();

  await page.getByTestId("car").waitFor();
  for (const position of [20, 40, 60]) await expect.poll(() => car(page)).toBeGreaterThan(position);
  await expect.poll(() => read("speed")).toMatch(/^\d\d$/);
  await page.getByText("ТХА САМПХАО").waitFor();

  await press(page, "pace-0");
  await expect.poll(() => read("speed")).toBe("—");
  await press(page, "tunnel");
  await press(page, "pace-16");
  await page.getByTestId("signal").waitFor();
  // Taken while the lost signal is shown; with the tunnel switched off the car has to get beyond
  // it.
  const stop = await car(page);
  await press(page, "tunnel");
  await page.getByTestId("signal").waitFor({ state: "hidden" });
  await expect.poll(() => car(page)).toBeGreaterThan(stop);

  await press(page, "drive-town");
  // The distance begins anew: 0.3 matches, while 0.0, a car that has not moved, does not.
  await expect.poll(() => read("distance")).toMatch(/^0\.[1-9]/);
  await page.getByText("РАТТАНАВАРИ").waitFor();

  // A busy machine breaks some requests off, and the browser asks for those pictures again.
  expect(pictures.length).toBeLessThan(2 * new Set(pictures).size);
});
