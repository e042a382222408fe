/*
 * Changes the look of the map through its menus and reads the result from the map itself, not from
 * the buttons. `look` tells the ground and the lean, `names` the order of the layers. Since a new
 * ground is loaded after the choice, the checks poll or wait a little. Choices are also tested
 * across a reload, and in the order of what lies on the ground.
 */
import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import { journey } from "./app.ts";

const app = journey({ ground: true });
const press = (page: Page, id: string) => page.getByTestId(id).click();
/**
 * The layer ids in drawing order, the lowest first.
 */
const names = (page: Page): Promise<string[]> => page.evaluate("phone.map.view.getLayersOrder()");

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
  // Goes through the menu each time and closes it with Escape, so what is checked afterwards is
  // the map as it is left.
  const choose = async (...ids: string[]) => {
    await press(page, "map-layers");
    await press(page, "map-settings");
    for (const id of ids) await press(page, id);
    await page.keyboard.press("Escape");
  };
  await choose("pair-light-day");
  // Two styles share the ground "liberty" and differ only in the lean: "city3d" gives 55, "street"
  // 0. That is why both values are compared.
  for (const [style, ground, pitch] of [
    ["city3d", "liberty", 55],
    ["topo", "topo", 0],
    ["mt_streets", "streets-v2", 0],
    ["mt_outdoor", "outdoor-v2", 0],
    ["sat", "satellite", 0],
    ["mt_hybrid", "hybrid", 0],
    ["street", "liberty", 0],
  ] as const) {
    // A style is offered only within its group, which is chosen first: "sat" and names beginning
    // with "mt" lead to "maptiler", "topo" to "free".
    await choose(`map-group-${/^mt|^sat/.test(style) ? "maptiler" : "free"}`, `map-style-${style}`);
    await expect.poll(() => look(page)).toEqual([ground, pitch]);
  }
  // The language of the latest request for labels, looked up anew at each poll.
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
  // The second press turns the automatic choice off again, and the dark pair that was in use must
  // now be the one marked for the day.
  await press(page, "auto-both");
  await expect.poll(() => isOn("pair-dark-day")).toBe("true");
});

test("the map leans also for who lets nobody know the place", async () => {
  const page = await app.open({ location: "refuse" });
  await press(page, "map-layers");
  await press(page, "pitch-3d");
  // With no place to go to, the lean must come from the button alone.
  await expect.poll(async () => (await look(page))[1]).toBe(55);
});

test("whatever the ground, all that lies on it keeps its order", async () => {
  const page = await app.open({ drive: "town", speed: "0", location: "granted" });
  await page.getByTestId("map-layers").click();
  // The markers come after the ground; without waiting, the order noted next would lack them.
  await expect.poll(() => names(page)).toContain("poi-icon");
  // From the lowest route layer to the top: everything that lies on the ground, without the
  // ground's own layers, which differ from style to style.
  const order = (await names(page)).slice((await names(page)).indexOf("route-alt-line-under"));
  expect(order.at(-1)).toBe("qv-me-heading");
  for (const choice of ["scheme-night", "style-sat", "style-street", "scheme-day"]) {
    await page.getByTestId(choice).click();
    await page.waitForTimeout(500);
    // Compares as many layers from the top as were noted, so a ground with more or fewer layers of
    // its own makes no difference, but one that slips in between does.
    expect((await names(page)).slice(-order.length)).toEqual(order);
  }
  // The old ground goes once the new one is there.
  await expect.poll(async () => (await names(page)).filter((name) => /^water~?$/.test(name))).toHaveLength(1);
});
