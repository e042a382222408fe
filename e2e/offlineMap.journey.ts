/*
 * Downloads a map area, interrupts that by a reload, and then proves that the area alone can draw
 * the map offline. To make the proof hold, it removes whatever else could supply tiles: the pack
 * kept for the route and the browser cache named "map". The app is then started again without a
 * network, and the map is checked zoom by zoom and once more while driving.
 */
import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import { journey } from "./app.ts";

const app = journey({ ground: true });
const press = (page: Page, id: string) => page.getByTestId(id).click();
const packs = (page: Page): Promise<{ state: string; percent: number }[]> =>
  page.evaluate("phone.mapStore.packs()");
const stateOf = async (page: Page) => (await packs(page)).map(({ state }) => state);

const HERE = { drive: "towers", speed: "0", location: "granted", locale: "en_GB" };

/** What the map shows of the ground: the zooms of its tiles, or of those alone that give it names. */
const drawnZooms = (page: Page, kind = ""): Promise<number[]> =>
  page.evaluate(`[...new Set(phone.map.view.queryRenderedFeatures()
    .filter(({ source, layer }) => source.startsWith("openmaptiles") && layer.type.startsWith("${kind}"))
    .map(({ _z }) => _z))]`);

test("an area that was downloaded in two goes shows its streets and names in any look, and leads to a place in it, without a network", async () => {
  const page = await app.open({ ...HERE, screen: "offline" });
  // Slow tiles keep the download going long enough for the reload to fall in the middle of it.
  app.server.faults.set("/tiles/", { delayMs: 20 });
  await press(page, "download-rattanawari");
  await expect.poll(async () => (await packs(page))[0]?.percent).toBeGreaterThan(15);
  await page.reload();
  app.server.faults.clear();
  // Nobody presses download again: the pack has to complete by itself after the reload.
  await expect.poll(() => stateOf(page)).toEqual(["complete"]);
  await page.getByTestId("area-rattanawari").getByText("Already on this phone").waitFor();
  await page.keyboard.press("Escape");

  await press(page, "map-layers");
  await press(page, "style-mt_hybrid");
  const look = () => page.evaluate("phone.map.view.getStyle().name");
  // The streets have one look by day and another by night.
  for (const [network, name] of [
    ["online", /hybrid/],
    ["offline", /liberty|dark/],
    ["online", /hybrid/],
  ] as const) {
    // The chosen hybrid look gives way to a street look offline and must return by itself with the
    // network.
    await page.evaluate(`phone.network.${network}()`);
    await expect.poll(look).toMatch(name);
  }

  await page.getByTestId("dest-input").fill("Wat Thian Loi");
  await press(page, "dest-hit-0");
  // The way is kept, too; here only what the area holds shall count.
  await expect.poll(() => stateOf(page)).toEqual(["complete", "complete"]);
  // Taken while the route is open, so that loading this address again brings the trip back.
  const url = new URL(page.url());
  await page.goto(`${url}`);
  await press(page, "drop-route");
  await page.getByRole("dialog", { name: "Along your route" }).getByText("Delete", { exact: true }).click();
  const packsOnDisk = () =>
    page.evaluate(async () => (await caches.keys()).filter((name) => name.startsWith("mapPack")).length);
  // Two packs were complete; with the route's gone, the area's is the one left.
  await expect.poll(packsOnDisk).toBe(1);
  // Tiles seen earlier while online would otherwise fill gaps in the pack unnoticed.
  await page.evaluate(() => caches.delete("map"));

  url.searchParams.delete("screen");
  // Set in the address, so that the app is offline from its first moment and cannot fetch anything
  // while starting.
  url.searchParams.set("network", "offline");
  await page.goto(`${url}`);
  await page.getByTestId("trip-toggle").waitFor();
  // At 5.1, for instance, tiles of zoom 5 themselves must be drawn; coarser ones stretched to fit
  // would report a lower zoom.
  for (let zoom = 5; zoom <= 14; zoom++) {
    const drawnAt = async (kind?: string) => {
      // As a finger would do it; only when the app has just begun to follow the car, it takes a second try.
      await page.evaluate(`phone.map.view.getZoom() === ${zoom + 0.1} ||
        void phone.map.view.jumpTo({ zoom: ${zoom + 0.1} }, { originalEvent: {} })`);
      // The jump is repeated with each poll, as the app may have moved the camera in between.
      // Without a kind, every layer type matches.
      return drawnZooms(page, kind);
    };
    await expect.poll(() => drawnAt()).toContain(zoom);
    await expect.poll(() => drawnAt("symbol")).not.toEqual([]);
  }

  await press(page, "trip-toggle");
  await page.evaluate('phone.drive.play("towers", { speed: 30 })');
  const toTurn = page.getByTestId("turn-distance");
  const first = await toTurn.innerText();
  // A changing distance shows that the car moves, so the names checked next are those along the
  // way.
  await expect.poll(() => toTurn.innerText()).not.toBe(first);
  await expect.poll(() => drawnZooms(page, "symbol")).not.toEqual([]);
});
