/*
 * Works the map by finger: saving places, reporting a crash, finding fuel and stops, setting home
 * and picking a point. What is drawn on the map has no elements to query, so the helpers ask the
 * map inside the page which features a layer has rendered, turn their coordinates into a spot on
 * the screen and touch there. Where a route leads is read from the server's list of requests
 * instead. Journeys with two drivers use two pages on one server.
 */
import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import { journey } from "./app.ts";

const app = journey();
const press = (page: Page, id: string) => page.getByTestId(id).tap();
const read = (page: Page, id: string) => page.getByTestId(id).innerText();

interface At {
  lat: number;
  lon: number;
}
interface Spot {
  x: number;
  y: number;
}
/** Where on the screen a place of the map is. */
const spotOf = (page: Page, { lat, lon }: At): Promise<Spot> =>
  page.evaluate(`(({ x, y }) => ({ x, y }))(phone.map.view.project([${lon}, ${lat}]))`);

/**
 * Builds source text that the page evaluates, not a result. With a label the whole view is
 * searched, even beneath panels; without one, just the clear box, and features lacking a name are
 * left out. CLEAR is declared further down, which works because this function is first called
 * after the module has loaded.
 */
const features = (layer: string, label?: string): string =>
  `phone.map.view.queryRenderedFeatures(${label ? "" : CLEAR}{ layers: ["${layer}"] })
    .map(({ properties: { name, label }, geometry: { coordinates: [lon, lat] } }) => ({ name: name ?? label, lat, lon }))
    .filter(({ name }) => ${label ? `name === "${label}"` : "name"})`;
/** Nothing lies over this part of the map. */
const CLEAR = "[[60, 180], [300, 420]], ";

/** Waits for something in one of the map's layers: with this label, or any that a finger can reach. */
async function drawn(page: Page, layer: string, label?: string): Promise<At & { name: string }> {
  // The map draws in its own time, so this is undefined at first and is polled until a feature
  // turns up. It is then evaluated a second time to hand over name and coordinates.
  const find = `${features(layer, label)}[0]`;
  await expect.poll(() => page.evaluate(find)).toBeTruthy();
  return page.evaluate(find);
}
/**
 * Without a label this counts what is named within the clear box, not on the whole map.
 */
const gone = (page: Page, layer: string, label?: string) =>
  expect.poll(() => page.evaluate(`${features(layer, label)}.length`)).toBe(0);

/** Where the way that was asked for last leads to, or by. */
const lastWay = (field: "to" | "via"): string =>
  app.server.requests.findLast(({ path }) => path === "/routes")?.query[field] ?? "";
const near = (text: string, { lat, lon }: At): boolean => {
  // "12.5,101.9" becomes two numbers. An empty text, as lastWay gives when nothing was asked for,
  // ends up at 0, 0, which is near none of the places here.
  const [itsLat = 0, itsLon = 0] = text.split(",").map(Number);
  // Measured in degrees: 0.0001 is about 11 metres from north to south, enough to forgive rounding
  // on the way to the server.
  return Math.hypot(itsLat - lat, itsLon - lon) < 0.0001;
};

/** A trip of somebody who has not left yet. */
async function driving(locale: string): Promise<Page> {
  const page = await app.open({ drive: "town", speed: "0", location: "granted", locale });
  await press(page, "trip-toggle");
  await page.getByTestId("hud-speed").waitFor();
  return page;
}

async function tapMap(page: Page, at: At): Promise<void> {
  // Who just set off is still being brought into view.
  await expect.poll(() => page.evaluate("phone.map.view.isMoving()")).toBe(false);
  // Worked out only once the map rests, since a spot taken while it moves would point elsewhere by
  // the time of the tap.
  const { x, y } = await spotOf(page, at);
  await page.touchscreen.tap(x, y);
}

async function hold(page: Page, { x, y }: Spot): Promise<void> {
  // Playwright's tap lifts the finger at once, so a long press is sent as raw touch events, with
  // start and end apart.
  const session = await page.context().newCDPSession(page);
  await session.send("Input.dispatchTouchEvent", { type: "touchStart", touchPoints: [{ x, y }] });
  await page.waitForTimeout(700);
  // On a busy machine the page hears late of the finger.
  await page.getByTestId("point-panel").waitFor();
  // The finger is lifted only when the panel is there; lifting it earlier could turn the press
  // into a mere tap.
  await session.send("Input.dispatchTouchEvent", { type: "touchEnd", touchPoints: [] });
}

test("a place tells what it is before any server answers, and can be saved and dropped again", async () => {
  const page = await app.open({ location: "granted" });
  const place = await drawn(page, "poi-icon");
  // The name service answers after a minute, so the name read right after the tap can come only
  // from the map itself.
  app.server.faults.set("/nearest-name", { delayMs: 60_000 });
  await tapMap(page, place);
  expect(await read(page, "point-name")).toBe(place.name);
  await press(page, "point-save");
  const pin = await drawn(page, "fav-dot");
  expect(pin.name).toBe(place.name);
  // Holding a finger on the saved pin must find the saved place again, not an unnamed point.
  await hold(page, await spotOf(page, pin));
  expect(await read(page, "point-name")).toBe(place.name);

  app.server.faults.set("/svc/favorite-delete", { drop: true });
  await press(page, "point-unsave");
  await page.getByText("Нет связи с сервером").waitFor();
  app.server.faults.delete("/svc/favorite-delete");
  // The failed removal must have left the pin in place, so it can be tapped again and removed for
  // good.
  await tapMap(page, pin);
  await press(page, "point-unsave");
  await page.getByText("Убрано из избранного.").waitFor();
  await gone(page, "fav-dot");

  // An open wood: nobody knows a name for it, however long one waits.
  await hold(page, { x: 130, y: 300 });
  expect(await read(page, "point-name")).toBe("Точка на карте");
  const closed = () => page.getByTestId("point-panel").waitFor({ state: "hidden" });
  // A tap on bare map closes the panel.
  await page.touchscreen.tap(130, 350);
  await closed();
  // It was hidden beneath its pin.
  await tapMap(page, await drawn(page, "poi-icon", place.name));
  await page.getByTestId("point-panel").waitFor();
  await page.keyboard.press("Escape");
  await closed();
});

test("a crash is reported by voice, confirmed by another driver, and gone for both once it is denied", async () => {
  // Both stand in the same town with speed 0, so the spot of the crash stays in view for each of
  // them.
  const [first, second] = [await driving("en_GB"), await driving("en_GB")];
  await press(first, "map-report");
  expect(await read(first, "report-hint")).toBe("Say what is on the road");
  // Feeds the recogniser the words directly; no sound is involved.
  await first.evaluate('phone.recogniser.hear("there is a crash here")');
  await first.getByTestId("report-fan").waitFor({ state: "hidden" });
  const crash = await drawn(first, "rep-icon", "Crash");
  await tapMap(first, crash);
  await first.getByTestId("report-box").waitFor();
  await first.keyboard.press("Escape");
  await first.getByTestId("report-box").waitFor({ state: "hidden" });

  // The others hear of it with the next look at the road.
  await second.evaluate("phone.clock.jump(3)");
  await drawn(second, "rep-icon", "Crash");
  await tapMap(second, crash);
  // The one yes is the reporter's own, so the second driver's vote makes it two.
  expect(await read(second, "report-title")).toBe("Crash · 1 SAY YES");
  await press(second, "report-yes");
  // Each page learns of the new count with its own next look, so the clock is moved on in both.
  for (const page of [first, second]) {
    await page.evaluate("phone.clock.jump(3)");
    await drawn(page, "rep-icon", "Crash (2)");
  }

  await tapMap(second, crash);
  await second.getByText("YOU CONFIRMED IT").waitFor();
  await press(second, "report-no");
  await gone(second, "rep-icon");
  // Who still sees it may vote on what the server has forgotten.
  await tapMap(first, crash);
  await press(first, "report-yes");
  await gone(first, "rep-icon");
});

test("fuel is found by its chip, a stop for a meal on the way there, and dropped again", async () => {
  const page = await app.open({ location: "granted", locale: "en_GB" });
  await press(page, "chip-more");
  await press(page, "cat-temple");
  // The category chosen under "more" must get a chip that is scrolled into sight. While the chip
  // is missing, x is undefined, and the poll goes on.
  await expect.poll(async () => (await page.getByTestId("chip-temple").boundingBox())?.x).toBeGreaterThan(0);
  await press(page, "chip-fuel");
  await expect.poll(() => read(page, "found")).toContain("Fuel stations within 15 min");
  await press(page, "found-farther");
  // "Farther" widens the same search from 15 to 30 minutes.
  await expect.poll(() => read(page, "found")).toContain("Fuel stations within 30 min");
  await press(page, "found-11");
  const station = await read(page, "point-name");
  await press(page, "point-lead");
  // The name on the panel must turn up as the destination, which shows that the route goes to the
  // station that was picked.
  await expect.poll(() => read(page, "dest-open")).toContain(station);

  await press(page, "map-stops");
  await press(page, "stop-cat-fuel");
  // Changing from fuel to food must replace the first list, as the stop chosen below is the first
  // one shown.
  await press(page, "stop-cat-food");
  await page
    .getByText(/^about \d+ min detour$/)
    .first()
    .waitFor();
  await press(page, "stop-0");
  await page.getByText(/^adds \d+ min/).waitFor();
  await press(page, "stop-go");
  const stop = await drawn(page, "stop-label");
  // The label on the map and the latest request for a route must agree on where the stop is.
  expect(near(lastWay("via"), stop)).toBe(true);

  await tapMap(page, stop);
  await press(page, "stop-remove");
  await gone(page, "stop-dot");
  // The latest route was asked for without a stop; lastWay gives a missing via as an empty text.
  expect(lastWay("via")).toBe("");
});

test("home is where the cross-hair stands, and from then on one touch away", async () => {
  const page = await app.open({ location: "granted", locale: "th_TH" });
  await press(page, "chip-home");
  // Read before the button is pressed: this is the place that must be saved as home, and the map
  // may move afterwards.
  const [lon, lat] = await page.evaluate<[number, number]>(
    "phone.map.view.unproject([206, 457.5]).toArray()",
  );
  await press(page, "pick-centre");
  await page.getByText("บันทึกบ้านแล้ว").first().waitFor();
  await press(page, "chip-home");
  // The second touch on the same chip asks for a route instead of offering the cross-hair again.
  await expect.poll(() => near(lastWay("to"), { lat, lon })).toBe(true);
});

test("a place for another screen is chosen on a map, by its coordinates alone without a network", async () => {
  const page = await app.open({ page: "map", location: "granted" });
  await drawn(page, "poi-icon");
  // Who goes back while the address is looked up has chosen nothing.
  app.server.faults.set("/dev-geo/reverse", { delayMs: 500, times: 1 });
  // Listening starts before the press, otherwise the reply could pass unseen.
  const late = page.waitForResponse(/dev-geo/);
  await press(page, "pick-place");
  await press(page, "picker-confirm");
  await page.keyboard.press("Escape");
  // Only after the late reply has come in does the count below prove that it was ignored.
  await late;
  expect(await page.getByTestId("picked-place").count()).toBe(0);
  await press(page, "pick-place");
  await press(page, "picker-confirm");
  await expect
    .poll(() => read(page, "picked-place"))
    .toMatch(/^дорога .+ · Раттанавари · 12\.\d{4} · 101\.\d{4}$/);

  await page.evaluate("phone.network.offline()");
  await press(page, "pick-place");
  await press(page, "picker-confirm");
  // The pattern is anchored at the start, so no street or town may stand before the coordinates.
  await expect.poll(() => read(page, "picked-place")).toMatch(/^12\.\d{4} · 101\.\d{4}$/);
});

test("on the road everything stays within reach, and nothing covers the next turn", async () => {
  const page = await app.open({
    drive: "coast",
    speed: "0",
    location: "granted",
    link: "geo:12.503993,101.827242",
  });
  await press(page, "place-lead");
  await press(page, "trip-toggle");
  // Measured once and used for every panel. If the turn were 90 high and began at 10, a panel
  // would have to begin below 100.
  const turn = await page.getByTestId("turn").boundingBox();
  const isClear = async (id: string) => {
    // An element that is not laid out has no box; its y is then undefined and the comparison
    // fails.
    const box = await page.getByTestId(id).boundingBox();
    expect(box?.y).toBeGreaterThan((turn?.y ?? 0) + (turn?.height ?? 0));
  };
  // Until here the car stood still; now it moves, and the view has to close in on it.
  await page.evaluate("phone.drive.pace(1)");
  await expect.poll(() => page.evaluate("phone.map.view.getZoom()")).toBeGreaterThan(17);
  // Where the car has got to by now, there may be a place near by: its panel would offer no report.
  app.server.faults.set("/nearest-name", { text: "{}" });
  await hold(page, { x: 130, y: 300 });
  await isClear("point-panel");
  await press(page, "point-report");
  await isClear("report-fan");
  await press(page, "report-pit");
  await drawn(page, "rep-icon", "Яма");
  await press(page, "map-stops");
  await press(page, "stop-cat-food");
  await press(page, "stop-0");
  await isClear("stop-card");
  await press(page, "stop-go");
  // It may lie beyond what the map shows.
  await expect
    .poll(() => page.evaluate("phone.map.view.getStyle().sources.stopmark.data.features.length"))
    .toBe(1);
});
