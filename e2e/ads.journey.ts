/*
 * Covers two ways in which a driver meets an ad: one that an owner tries out for a place of their
 * own, and one on the road that brings a coupon. The first test uses two phones, since what
 * matters is what the second one sees and may do. The other drives, and reads from the server's
 * requests that the coupon was asked for once and the press reported. In both the car stands still
 * at first, so that the steps before driving have time.
 */
import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import { journey } from "./app.ts";

const app = journey();
/**
 * Touches instead of clicking, as on a phone.
 */
const press = (page: Page, id: string) => page.getByTestId(id).tap();

const ownerBeforeTheCoast = (as: string) =>
  app.open({
    as,
    drive: "coast",
    speed: "0",
    location: "granted",
    notifications: "granted",
    locale: "en_GB",
  });

test("the owner of a business tries an ad, which others near it see until it is removed", async () => {
  const page = await ownerBeforeTheCoast("owner");
  await press(page, "dest-input");
  await page
    .getByTestId("dest-input")
    .fill("https://www.google.com/maps/place/Sea+House/@12.4835,101.7703,17z");
  await press(page, "dest-demo");
  await expect.poll(() => page.getByTestId("addemo-title").innerText()).toBe("Sea House");
  const other = await ownerBeforeTheCoast("owner2");
  // A phone looks for ads from the next start on after it has learnt whose it is.
  await expect.poll(() => other.evaluate("localStorage.getItem('kv:qv_owner')")).toBe("1");
  await other.reload();
  // Only the beginning of the id is known here, so it is matched by its prefix.
  const mark = other.locator('[data-testid^="demo-demo:"]');
  await mark.waitFor();
  // Beside the car it may lie beneath the button that starts a trip.
  await other.evaluate("void phone.map.view.jumpTo({ center: [101.7703, 12.4835] }, { originalEvent: {} })");
  await mark.tap();
  await other.getByTestId("addemo-title").waitFor();
  // Somebody else's try cannot be removed: the second phone is refused, and then the owner's own
  // press works.
  await press(other, "addemo-off");
  await expect.poll(() => other.getByTestId("addemo-said").innerText()).toBe("Did not work");
  await press(page, "addemo-off");
  await page.getByTestId("addemo-title").waitFor({ state: "hidden" });
  // The second phone still shows the ad. Its clock is moved on and the app brought back to the
  // front before it is expected to say that the ad is gone.
  await other.evaluate("phone.clock.jump(2); phone.app.background(); phone.app.foreground()");
  await other.getByTestId("addemo-gone").waitFor();
});

test("the coupon of an ad on the road is taken once", async () => {
  const page = await ownerBeforeTheCoast("owner");
  await press(page, "trip-toggle");
  await page.getByTestId("hud-speed").waitFor();
  await page.evaluate("phone.drive.pace(4)");
  await press(page, "ad-accept");
  await page.getByTestId("coupon-digits").waitFor();
  const taken = app.server.requests.filter(({ path }) => path === "/svc/coupon-accept");
  // The list must hold exactly one entry, so a second request for the coupon would fail the test.
  expect(taken.map(({ body }) => body["campaign_id"])).toEqual([expect.stringMatching(/^ad:/)]);
  // Polled, as the event may reach the server later than the coupon's request.
  await expect
    .poll(() =>
      app.server.requests
        .filter(({ path }) => path === "/svc/ad-events")
        .flatMap(({ body }) => body["events"]),
    )
    .toContainEqual(expect.objectContaining({ t: "click", meta: { a: "accept" } }));
});
