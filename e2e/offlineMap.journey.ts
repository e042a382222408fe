import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import { journey } from "./app.ts";

const app = journey();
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

test("an area that was downloaded in two goes shows its streets and names, and leads to a place in it, without a network", async () => {
  const page = await app.open({ ...HERE, screen: "offline" });
  app.server.faults.set("/tiles/", { delayMs: 20 });
  await press(page, "download-rattanawari");
  await expect.poll(async () => (await packs(page))[0]?.percent).toBeGreaterThan(15);
  await page.reload();
  app.server.faults.clear();
  await expect.poll(() => stateOf(page)).toEqual(["complete"]);
  await page.getByTestId("area-rattanawari").getByText("Already on this phone").waitFor();
  await page.keyboard.press("Escape");

  await page.getByTestId("dest-input").fill("Wat Thian Loi");
  await press(page, "dest-hit-0");
  // The way is kept, too; here only what the area holds shall count.
  await expect.poll(() => stateOf(page)).toEqual(["complete", "complete"]);
  const url = new URL(page.url());
  await page.goto(`${url}`);
  await press(page, "drop-route");
  await page.getByRole("dialog", { name: "Along your route" }).getByText("Delete", { exact: true }).click();
  const packsOnDisk = () =>
    page.evaluate(async () => (await caches.keys()).filter((name) => name.startsWith("mapPack")).length);
  await expect.poll(packsOnDisk).toBe(1);
  await page.evaluate(() => caches.delete("map"));

  url.searchParams.delete("screen");
  url.searchParams.set("network", "offline");
  await page.goto(`${url}`);
  await page.getByTestId("trip-toggle").waitFor();
  for (let zoom = 5; zoom <= 14; zoom++) {
    const drawnAt = async (kind?: string) => {
      // As a finger would do it; only when the app has just begun to follow the car, it takes a second try.
      await page.evaluate(`phone.map.view.getZoom() === ${zoom + 0.1} ||
        void phone.map.view.jumpTo({ zoom: ${zoom + 0.1} }, { originalEvent: {} })`);
      return drawnZooms(page, kind);
    };
    await expect.poll(() => drawnAt()).toContain(zoom);
    await expect.poll(() => drawnAt("symbol")).not.toEqual([]);
  }

  await press(page, "trip-toggle");
  await page.evaluate('phone.drive.play("towers", { speed: 30 })');
  const toTurn = page.getByTestId("turn-distance");
  const first = await toTurn.innerText();
  await expect.poll(() => toTurn.innerText()).not.toBe(first);
  await expect.poll(() => drawnZooms(page, "symbol")).not.toEqual([]);
});

/** What lies beneath everything, and how far the map leans. */
const look = (page: Page): Promise<[ground: string, pitch: number]> =>
  page.evaluate(`(() => {
    const { view } = phone.map;
    const { name, sources } = view.getStyle();
    const picture = Object.values(sources).find(({ type }) => type === "raster");
    return [name ?? /\\w+/.exec(new URL(picture.tiles[0]).pathname.replace("/mtile/tiles", ""))[0], Math.round(view.getPitch())];
  })()`);

test("every look of the map is there once the settings close, and after a restart", async () => {
  const page = await app.open({ location: "granted", drive: "towers", speed: "0" });
  const choose = async (...ids: string[]) => {
    await press(page, "map-layers");
    await press(page, "map-settings");
    for (const id of ids) await press(page, id);
    await page.keyboard.press("Escape");
  };
  await choose("pair-light-day");
  for (const [style, ground, pitch] of [
    ["city3d", "liberty", 55],
    ["topo", "topo", 0],
    ["mt_streets", "streets-v2", 0],
    ["mt_outdoor", "outdoor-v2", 0],
    ["sat", "satellite", 0],
    ["mt_hybrid", "hybrid", 0],
    ["street", "liberty", 0],
  ] as const) {
    await choose(`map-group-${/^mt|^sat/.test(style) ? "maptiler" : "free"}`, `map-style-${style}`);
    await expect.poll(() => look(page)).toEqual([ground, pitch]);
  }
  const language = () => app.server.requests.findLast(({ path }) => path === "/geo-labels")?.query["lang"];
  for (const lang of ["th", "en"]) {
    await choose(`map-names-${lang}`);
    await expect.poll(language).toBe(lang);
  }
  await choose("tilt", "pair-dark-night");
  await expect.poll(() => look(page)).toEqual(["dark", 55]);
  await page.reload();
  await expect.poll(() => look(page)).toEqual(["dark", 55]);
  // The one that was opened before there was a screen for it.
  expect(await page.locator("canvas.maplibregl-canvas").count()).toBe(1);
  await expect.poll(language).toBe("en");

  const isOn = (id: string) => page.getByTestId(id).getAttribute("aria-checked");
  await press(page, "map-layers");
  await press(page, "map-settings");
  await press(page, "auto-both");
  await expect.poll(() => isOn("map-scheme-auto")).toBe("true");
  await press(page, "auto-both");
  await expect.poll(() => isOn("pair-dark-day")).toBe("true");
});
