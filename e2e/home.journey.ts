import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import { tripsOf } from "../dev/operations/trips.ts";
import { journey } from "./app.ts";

const app = journey();
const press = (page: Page, id: string) => page.getByTestId(id).click();
const read = (page: Page, id: string) => page.getByTestId(id).innerText();

async function holdKnob(page: Page, meanwhile: () => Promise<unknown>): Promise<void> {
  const { x, y, width } = (await page.getByTestId("trip-toggle").boundingBox()) ?? { x: 0, y: 0, width: 0 };
  const touch = await page.context().newCDPSession(page);
  const touchPoints = [{ x: x + width / 2, y: y + width / 2 }];
  await touch.send("Input.dispatchTouchEvent", { type: "touchStart", touchPoints });
  await meanwhile();
  await touch.send("Input.dispatchTouchEvent", { type: "touchEnd", touchPoints: [] });
}

const BEACH = "geo:12.503993,101.827242?q=12.503993,101.827242(Пляж)";

test("a drive to the beach: the way and its end beforehand, each turn on the road, and what it came to", async () => {
  const page = await app.open({ drive: "coast", speed: "0", location: "granted", link: BEACH });
  await press(page, "place-lead");
  await expect.poll(() => read(page, "way-time")).toBe("15 мин");
  expect(await read(page, "way-length")).toMatch(/^13 км · в \d\d:\d\d$/);

  // The finger that started the trip leaves the knob that ends it.
  await holdKnob(page, () => expect.poll(() => read(page, "turn-distance")).toBe("110 м"));
  await page.evaluate("phone.drive.pace(16)");
  await expect.poll(() => read(page, "turn-distance")).toMatch(/^12\.\d км$/);
  expect(await read(page, "hud-road-ref")).toBe("улица Праду Нгам");
  await page.getByTestId("turn").getByRole("img", { name: "60" }).waitFor();
  await expect.poll(() => read(page, "turn-speed")).toMatch(/^5\d$/);
  await expect.poll(() => page.getByText(/^[2-9]\.\d км$/).isVisible()).toBe(true);

  await page.evaluate("phone.drive.pace(1)");
  await page.getByTestId("trip-toggle").press("Enter");
  const shownKm = await read(page, "summary-km");
  await press(page, "close-summary");
  expect(await page.getByTestId("way-time").count()).toBe(0);
  await expect
    .poll(() => [...tripsOf(app.server.world).values()].map(({ isOver }) => isOver))
    .toEqual([true]);
  const [trip] = tripsOf(app.server.world).values();
  expect(Number.parseFloat(shownKm)).toBeCloseTo(trip?.km ?? 0, 1);

  await press(page, "menu");
  await press(page, "drawer-tile-tripsbox");
  await expect.poll(() => read(page, `trip-${trip?.id}`)).toContain(shownKm);
});

test("on the road the app says calmly what the phone lacks, and the trip goes on", async () => {
  const page = await app.open({ drive: "coast", speed: "16", location: "granted" });
  const shows = (id: string) => expect.poll(() => page.getByTestId(id).isVisible());
  // A short touch, which the browser afterwards takes for a mouse on whatever lies there by then.
  await page.getByTestId("trip-toggle").tap();
  await expect.poll(() => read(page, "hud-speed")).toMatch(/^\d\d$/);
  await page.evaluate("phone.network.offline()");
  await shows("net-banner").toBe(true);
  await page.evaluate("phone.location.services = 'off'");
  await shows("geo-banner").toBe(true);
  await press(page, "geo-banner-btn");
  await shows("geo-banner").toBe(false);
  await page.evaluate("phone.app.background()");
  await page.evaluate("phone.app.foreground()");
  await page.evaluate("phone.network.online('cellular')");
  await shows("net-banner").toBe(false);
  await expect.poll(() => page.getByText(/^[1-9]\.\d км$/).isVisible()).toBe(true);
});
