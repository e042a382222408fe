import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import { tripsOf } from "../dev/operations/trips.ts";
import { journey } from "./app.ts";

const app = journey();
const press = (page: Page, id: string) => page.getByTestId(id).click();
const TOWN_KM = 3.121;

/** What the simulated phone did. */
const phoneLog = (page: Page, kind: string) =>
  page.evaluate((wanted) => {
    const { log } = (window as unknown as { phone: { log: { what: string; text?: string }[] } }).phone;
    return log.filter(({ what }) => what === wanted);
  }, kind);

test("a drive ends among my trips, with its time, distance and points, and can be shown on the map", async () => {
  const page = await app.open({ page: "drive", drive: "town", speed: "16" }, async ({ clock }) => {
    await clock.install();
    await clock.pauseAt(Date.now());
  });
  /** Looks again after each second. */
  const inTime = (look: () => Promise<unknown> | unknown) =>
    expect.poll(
      async () => {
        await page.clock.runFor(1000);
        return look();
      },
      { timeout: 100_000 },
    );
  const startedAt = await page.evaluate(() => Date.now());
  await inTime(() => phoneLog(page, "drive ended")).toHaveLength(1);
  await press(page, "close-drive");
  await inTime(() => [...tripsOf(app.server.world).values()].map(({ isOver }) => isOver)).toEqual([true]);
  const [trip] = tripsOf(app.server.world).values();
  expect(Math.abs((trip?.km ?? 0) - TOWN_KM)).toBeLessThan(TOWN_KM / 100);
  expect(Math.abs((trip?.startedAtMs ?? 0) - startedAt)).toBeLessThan(60_000);

  await page.getByText("Trips", { exact: true }).click();
  await press(page, "open-trips");
  const row = page.getByTestId(`trip-${trip?.id}`);
  await inTime(() => row.innerText()).toMatch(
    /^\d\d\.\d\d \d\d:\d\d\n+3\.1 км {2}· {2}\S.*\n+Баллы: \+1\.[56]$/,
  );
  await row.click();
  await inTime(() => page.getByTestId("note").innerText()).toBe(`Shown on the map: ${trip?.id}`);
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
