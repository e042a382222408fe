import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import { tripsOf } from "../dev/operations/trips.ts";
import { journey } from "./app.ts";

const app = journey();
const press = (page: Page, id: string) => page.getByTestId(id).click();
const TOWN_KM = 3.121;

/** What the simulated phone did. */
const phoneLog = (page: Page, kind: string): Promise<{ text: string }[]> =>
  page.evaluate(`phone.log.filter(({ what }) => what === "${kind}")`);

test("a drive begins and ends with the knob, comes to a summary and stands among my trips", async () => {
  const page = await app.open({ drive: "town", speed: "0", location: "granted" });
  await press(page, "trip-toggle");
  const startedAt = await page.evaluate(() => Date.now());
  await page.evaluate('phone.drive.play("town", { speed: 100 })');
  await expect.poll(() => phoneLog(page, "drive ended"), { timeout: 100_000 }).toHaveLength(1);
  await press(page, "trip-toggle");
  await expect
    .poll(() => page.getByTestId("trip-summary").innerText())
    .toMatch(/3\.1 км\n+[67] мин в пути\n+\+1\.[56] в кошелёк/);

  const [trip] = tripsOf(app.server.world).values();
  expect(Math.abs((trip?.km ?? 0) - TOWN_KM)).toBeLessThan(TOWN_KM / 100);
  expect(Math.abs((trip?.startedAtMs ?? 0) - startedAt)).toBeLessThan(60_000);
  expect(trip?.isOver).toBe(true);

  await page.goto(`${app.server.url}/?page=trips`);
  await press(page, "open-trips");
  const row = page.getByTestId(`trip-${trip?.id}`);
  await expect
    .poll(() => row.innerText())
    .toMatch(/^\d\d\.\d\d \d\d:\d\d\n+3\.1 км {2}· {2}\S.*\n+Баллы: \+1\.[56]$/);
  await row.click();
  await expect.poll(() => page.getByTestId("note").innerText()).toBe(`Shown on the map: ${trip?.id}`);
});

test("the summary shares a trip once, and keeps feedback until it got through", async () => {
  const page = await app.open({ page: "trips", lang: "en" });
  await press(page, "open-summary");
  await page.getByTestId("share-trip").dblclick();
  const shared = async () => (await phoneLog(page, "shared")).map(({ text }) => text);
  await expect.poll(shared).toHaveLength(1);
  expect((await shared())[0]).toMatch(
    /^My trip with Trovik: 48\.3 km, 1 h 23 min on the road\. Join me: http:\/\/localhost:\d+\/\w{6}$/,
  );

  await press(page, "send-feedback");
  await page.getByText("Write a few words about the trip before sending").waitFor();
  await page.getByTestId("trip-feedback").fill("Smooth ");
  app.server.faults.set("/feedback", { status: 503, times: 1 });
  await press(page, "send-feedback");
  await page.getByText("Network hiccup, try again.").waitFor();
  expect(await page.getByTestId("trip-feedback").inputValue()).toBe("Smooth ");
  await press(page, "send-feedback");
  await page.getByText("Thank you! Feedback sent.").waitFor();
  const sent = app.server.requests.filter(({ path }) => path === "/feedback").at(-1);
  expect(sent?.body).toEqual({ liked: [], text: "[Поездка: 48.3 км, 1 h 23 min]\nSmooth" });
  await page.keyboard.press("Escape");
  await page.getByTestId("trip-summary").waitFor({ state: "hidden" });
});
