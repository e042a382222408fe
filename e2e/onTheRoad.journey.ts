/*
 * Tests reporting and stopping during a trip, with the map touched through shared helpers. In the
 * first journey two drivers share one server: one reports a crash offline, and the other learns of
 * it after the network is back and the clock has moved on. In the second, a single driver opens
 * one panel after another, and each is measured against the box that shows the next turn.
 */
import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import { journey } from "./app.ts";
import { drawn, gone, hold, tapMap } from "./touchMap.ts";

const app = journey({ ground: true });
const press = (page: Page, id: string) => page.getByTestId(id).tap();
const read = (page: Page, id: string) => page.getByTestId(id).innerText();

/** A trip of somebody who has not left yet. */
async function driving(locale: string): Promise<Page> {
  const page = await app.open({ drive: "town", speed: "0", location: "granted", locale });
  await press(page, "trip-toggle");
  await page.getByTestId("hud-speed").waitFor();
  return page;
}

test("a crash is reported by voice where there is no network, confirmed by another driver, and gone for both once it is denied", async () => {
  // Each driver has a page of their own, so neither sees the other's report before asking the
  // server.
  const [first, second] = [await driving("en_GB"), await driving("en_GB")];
  // What is said while something else is in front is no report.
  for (const [cover, goBack] of [
    ["phone.app.background()", "phone.app.foreground()"],
    ['phone.open("geo:12.54256,101.93654")', "phone.back()"],
  ] as const) {
    await press(first, "map-report");
    // Covering the app before it listens would prove nothing, so listening is awaited first.
    await expect.poll(() => first.evaluate("phone.recogniser.isListening()")).toBe(true);
    await first.evaluate(cover);
    // Whatever covers the app, the background or another screen, must stop the listening, and the
    // report fan must be gone on return.
    await expect.poll(() => first.evaluate("phone.recogniser.isListening()")).toBe(false);
    await first.evaluate(goBack);
    await first.getByTestId("report-fan").waitFor({ state: "hidden" });
  }
  await press(first, "map-report");
  expect(await read(first, "report-hint")).toBe("Say what is on the road");
  // Offline before a word is said, so the crash drawn next can come only from the phone itself.
  await first.evaluate("phone.network.offline()");
  await first.evaluate('phone.recogniser.hear("there is a crash here")');
  await first.getByTestId("report-fan").waitFor({ state: "hidden" });
  const crash = await drawn(first, "rep-icon", "Crash");
  await tapMap(first, crash);
  await first.getByTestId("report-box").waitFor();
  await first.keyboard.press("Escape");
  await first.getByTestId("report-box").waitFor({ state: "hidden" });

  await first.evaluate("phone.network.online()");
  // Exactly one: the report kept on the phone is sent once, and the two interrupted attempts have
  // sent none.
  await expect.poll(() => app.server.requests.filter(({ path }) => path === "/svc/report")).toHaveLength(1);
  // The others hear of it with the next look at the road.
  await second.evaluate("phone.clock.jump(3)");
  await drawn(second, "rep-icon", "Crash");
  await tapMap(second, crash);
  // The reporter counts as the first yes, so the vote that follows brings the label to "Crash
  // (2)".
  expect(await read(second, "report-title")).toBe("Crash · 1 SAY YES");
  await press(second, "report-yes");
  for (const page of [first, second]) {
    // Both clocks are moved on, as each page fetches the count for itself.
    await page.evaluate("phone.clock.jump(3)");
    await drawn(page, "rep-icon", "Crash (2)");
  }

  await tapMap(second, crash);
  await second.getByText("YOU CONFIRMED IT").waitFor();
  await press(second, "report-no");
  // One denial hides the crash for this driver at once, while the first still has it on the map.
  await gone(second, "rep-icon");
  // Who still sees it may vote on what the server has forgotten.
  await tapMap(first, crash);
  await press(first, "report-yes");
  await gone(first, "rep-icon");
});

test("on the road everything stays within reach, and nothing covers the next turn", async () => {
  // Wherever the car gets to, the finger shall meet no place: its panel would offer no report.
  for (const path of ["/pois-box", "/nearest-name"]) app.server.faults.set(path, { text: "{}" });
  const page = await app.open({
    drive: "coast",
    speed: "0",
    location: "granted",
    link: "geo:12.503993,101.827242",
  });
  await press(page, "place-lead");
  await press(page, "trip-toggle");
  // Taken before any panel opens, and reused for all of them.
  const turn = await page.getByTestId("turn").boundingBox();
  const isClear = async (id: string) => {
    // A panel must begin below the lower edge of the turn: with y 10 and height 90, anything above
    // 100 passes. A missing box fails.
    const box = await page.getByTestId(id).boundingBox();
    expect(box?.y).toBeGreaterThan((turn?.y ?? 0) + (turn?.height ?? 0));
  };
  await page.evaluate("phone.drive.pace(1)");
  // The zoom shows that the map has begun to follow the moving car.
  await expect.poll(() => page.evaluate("phone.map.view.getZoom()")).toBeGreaterThan(17);
  await hold(page, { x: 130, y: 300 });
  await isClear("point-panel");
  // The panel is open and has found no place, so the real answers may return before stops are
  // looked for.
  app.server.faults.clear();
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
