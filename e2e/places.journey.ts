/*
 * Plays a driver who touches the map: saving a place, finding fuel and a meal stop, setting home,
 * and picking a place for another screen. Screen positions come from the drawn map features that
 * `drawn` hands back, so a test taps what the map shows rather than fixed pixels. What the app
 * asked for is read from the server's request log, where `lastWay` takes the latest `/routes`
 * entry. Faults set on that same server slow down or drop replies, and they have to be in place
 * before the touch that sends the request.
 */
import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import { journey } from "./app.ts";
import { type At, drawn, gone, hold, spotOf, tapMap } from "./touchMap.ts";

const app = journey({ ground: true });
const press = (page: Page, id: string) => page.getByTestId(id).tap();
const read = (page: Page, id: string) => page.getByTestId(id).innerText();

/** Where the way that was asked for last leads to, or by. */
const lastWay = (field: "to" | "via"): string =>
  app.server.requests.findLast(({ path }) => path === "/routes")?.query[field] ?? "";
/**
 * Compares in degrees: "12.5,101.9" splits into 12.5 and 101.9, and 0.0001 of latitude is about 11
 * metres. An empty text becomes 0,0, far from the places used here, so a way that was not asked
 * for does not match.
 */
const near = (text: string, { lat, lon }: At): boolean => {
  const [itsLat = 0, itsLon = 0] = text.split(",").map(Number);
  return Math.hypot(itsLat - lat, itsLon - lon) < 0.0001;
};

test("a place tells what it is before any server answers, and can be saved and dropped again", async () => {
  const page = await app.open({ location: "granted" });
  const place = await drawn(page, "poi-icon");
  // The reply is held for a minute, so the name read below can only come from what the map already
  // knows.
  app.server.faults.set("/nearest-name", { delayMs: 60_000 });
  await tapMap(page, place);
  expect(await read(page, "point-name")).toBe(place.name);
  await press(page, "point-save");
  const pin = await drawn(page, "fav-dot");
  expect(pin.name).toBe(place.name);
  await hold(page, await spotOf(page, pin));
  expect(await read(page, "point-name")).toBe(place.name);

  // A lost delete must leave the place saved. Once the fault is lifted, the same pin is tapped and
  // has to offer `point-unsave` a second time.
  app.server.faults.set("/svc/favorite-delete", { drop: "request" });
  await press(page, "point-unsave");
  await page.getByText("Нет связи с сервером").waitFor();
  app.server.faults.delete("/svc/favorite-delete");
  await tapMap(page, pin);
  await press(page, "point-unsave");
  await page.getByText("Убрано из избранного.").waitFor();
  await gone(page, "fav-dot");

  // An open wood: nobody knows a name for it, however long one waits.
  await hold(page, { x: 130, y: 300 });
  expect(await read(page, "point-name")).toBe("Точка на карте");
  const closed = () => page.getByTestId("point-panel").waitFor({ state: "hidden" });
  await page.touchscreen.tap(130, 350);
  await closed();
  // It was hidden beneath its pin.
  await tapMap(page, await drawn(page, "poi-icon", place.name));
  await page.getByTestId("point-panel").waitFor();
  await page.keyboard.press("Escape");
  await closed();
});

test("fuel is found by its chip, a stop for a meal on the way there, and dropped again", async () => {
  const page = await app.open({ location: "granted", locale: "en_GB" });
  await press(page, "chip-more");
  await press(page, "cat-temple");
  // Without a box the value is undefined, which fails the comparison, so the poll goes on until
  // the chosen category has its own chip in the row.
  await expect.poll(async () => (await page.getByTestId("chip-temple").boundingBox())?.x).toBeGreaterThan(0);
  await press(page, "chip-fuel");
  await expect.poll(() => read(page, "found")).toContain("Fuel stations within 15 min");
  await press(page, "found-farther");
  // The text has to change from 15 to 30 minutes first. Otherwise `found-11` could be pressed in
  // the shorter list that is about to be replaced.
  await expect.poll(() => read(page, "found")).toContain("Fuel stations within 30 min");
  await press(page, "found-11");
  const station = await read(page, "point-name");
  await press(page, "point-lead");
  await expect.poll(() => read(page, "dest-open")).toContain(station);

  await press(page, "map-stops");
  await press(page, "stop-cat-fuel");
  await press(page, "stop-cat-food");
  await page
    .getByText(/^about \d+ min detour$/)
    .first()
    .waitFor();
  await press(page, "stop-0");
  await page.getByText(/^adds \d+ min/).waitFor();
  await press(page, "stop-go");
  const stop = await drawn(page, "stop-label");
  // The stop's drawn position and the `via` in the request must agree, so label and route cannot
  // speak of different places.
  expect(near(lastWay("via"), stop)).toBe(true);

  await tapMap(page, stop);
  await press(page, "stop-remove");
  await gone(page, "stop-dot");
  // A way without a stop has no `via`, which `lastWay` turns into an empty text. It is polled
  // because the new request follows the removal.
  await expect.poll(() => lastWay("via")).toBe("");
});

test("on a small phone the map shows what was found above its list", async () => {
  const small = { viewport: { width: 360, height: 740 } };
  const page = await app.open({ location: "granted", insets: "32,24" }, undefined, small);
  await press(page, "chip-food");
  // Attached is enough: the row may lie below the part of the list that can be seen.
  await page.getByTestId("found-7").waitFor({ state: "attached" });
  const inSight = async () => {
    const [chips, list] = await Promise.all(
      ["map-chips", "found"].map((id) => page.getByTestId(id).boundingBox()),
    );
    // The strip of map left free, from the lower edge of the chips to the upper edge of the list,
    // across all 360 pixels. Chips at y 100 with a height of 40 would start it at 140.
    const box = [
      [0, (chips?.y ?? 0) + (chips?.height ?? 0)],
      [360, list?.y],
    ];
    return page.evaluate(
      `phone.map.view.queryRenderedFeatures(${JSON.stringify(box)}, { layers: ["poi-icon"] }).length`,
    );
  };
  await expect.poll(inSight).toBeGreaterThan(3);
});

test("home is where the cross-hair stands, and from then on one touch away", async () => {
  const page = await app.open({ location: "granted", locale: "th_TH" });
  await drawn(page, "poi-icon");
  await press(page, "chip-home");
  // 206 and 457.5 are the halves of 412 and 915. The map gives longitude first, the other way
  // round from the "lat,lon" texts that `near` reads.
  const [lon, lat] = await page.evaluate<[number, number]>(
    "phone.map.view.unproject([206, 457.5]).toArray()",
  );
  await press(page, "pick-centre");
  await page.getByText("บันทึกบ้านแล้ว").first().waitFor();
  // The same chip that asked for home before must now ask for a way there at once.
  await press(page, "chip-home");
  await expect.poll(() => near(lastWay("to"), { lat, lon })).toBe(true);
});

test("a place for another screen is chosen on a map, by its coordinates alone without a network", async () => {
  const page = await app.open({ page: "map", location: "granted" });
  await drawn(page, "poi-icon");
  // Who goes back while the address is looked up has chosen nothing.
  app.server.faults.set("/dev-geo/reverse", { delayMs: 500, times: 1 });
  // Listening starts before the press that sends the request, or a quick reply could be missed.
  const late = page.waitForResponse(/dev-geo/);
  await press(page, "pick-place");
  await press(page, "picker-confirm");
  await page.keyboard.press("Escape");
  // Only after the late reply has arrived does a count of zero mean that it was ignored.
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
  // Offline there is no address to put in front, so the text begins with the latitude, to four
  // decimals.
  await expect.poll(() => read(page, "picked-place")).toMatch(/^12\.\d{4} · 101\.\d{4}$/);
});
