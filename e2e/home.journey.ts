/*
 * Plays trips and touches on the home screen and checks that the app neither loses a touch nor
 * takes one twice. The simulated phone, reached as `phone` inside the page, moves the car, cuts
 * the network and logs what the app asks of it. Where timing matters, touches go straight through
 * the browser's debugging protocol, because an ordinary click would wait until the page is ready
 * for it.
 */
import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import { journey } from "./app.ts";
import { holdKnob } from "./driving.ts";

const app = journey();
const press = (page: Page, id: string) => page.getByTestId(id).click();
const read = (page: Page, id: string) => page.getByTestId(id).innerText();

test("on the road the app says calmly what the phone lacks, and the trip goes on", async () => {
  const page = await app.open({ drive: "coast", speed: "0", location: "granted" });
  // Gives back a poll, so the caller states whether the banner must appear or go, and waits for
  // either.
  const shows = (id: string) => expect.poll(() => page.getByTestId(id).isVisible());
  // A short touch, which the browser afterwards takes for a mouse on whatever lies there by then.
  await page.getByTestId("trip-toggle").tap();
  // Not before: a moving car begins its trip by itself, and the touch would end it.
  await page.evaluate('phone.drive.play("coast", { speed: 16 })');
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
  // At least 1.0 km must have been counted, so the trip ran on through the lost network, the
  // missing location and the time in the background.
  await expect.poll(() => page.getByText(/^[1-9]\.\d км$/).isVisible()).toBe(true);

  // The finger rests on it, and leaves the knob that would begin the next trip.
  await holdKnob(page, () => page.waitForTimeout(1200));
  await page.getByTestId("close-summary").waitFor();
  // Gives a trip begun by mistake the time to show its speed, as the check after it looks only
  // once.
  await page.waitForTimeout(500);
  expect(await page.getByTestId("hud-speed").count()).toBe(0);
});

test("what is said of a link is seen over an open screen, too", async () => {
  const page = await app.open({ screen: "whatsnew" });
  await page.getByRole("heading", { name: "Что нового" }).waitFor();
  // It goes soon: each look opens the link once more.
  const isSeen = (): boolean => {
    (window as unknown as { phone: { open(url: string): void } }).phone.open("NOBODY-123");
    const note = [...document.querySelectorAll("[data-testid=note]")].at(-1);
    const { x = 0, y = 0 } = note?.getBoundingClientRect() ?? {};
    // Asks which element is topmost just inside the note's corner. Only the note or something
    // within it counts; a screen lying over it, or no note at all, gives false.
    return note?.contains(document.elementFromPoint(x + 9, y + 9)) ?? false;
  };
  await expect.poll(() => page.evaluate(isSeen)).toBe(true);
});

test("two quick touches both count, also while the page is too busy to hear them", async () => {
  const page = await app.open({ location: "granted" });
  const finger = await page.context().newCDPSession(page);
  const placeOf = async (id: string) => {
    const { x = 0, y = 0 } = (await page.getByTestId(id).boundingBox()) ?? {};
    return { x: x + 20, y: y + 20 };
  };
  // Measured before the page is made busy, because a busy page could not answer.
  const places = [await placeOf("map-follow"), await placeOf("map-layers")];
  // Not awaited: the page is blocked for a second while the test goes on, and 200 ms later the
  // touches fall into that time.
  const busy = page.evaluate("for (const ms = performance.now(); performance.now() - ms < 1000; );");
  await new Promise((resolve) => setTimeout(resolve, 200));
  // All four messages are sent at once, without waiting for replies that the blocked page would
  // delay. Their order still makes two separate touches.
  const heard = places.flatMap((place) => [
    finger.send("Input.dispatchTouchEvent", { type: "touchStart", touchPoints: [place] }),
    finger.send("Input.dispatchTouchEvent", { type: "touchEnd", touchPoints: [] }),
  ]);
  await Promise.all([busy, ...heard]);
  await page.locator("[data-testid=map-layers][aria-expanded=true]").waitFor();
  expect(await page.getByTestId("map-follow").getAttribute("aria-pressed")).toBe("false");
});

test("the knob takes no touch for what it has just become: two quick ones end a trip, and begin no other", async () => {
  const page = await app.open({ drive: "coast", speed: "0", location: "granted" });
  const finger = await page.context().newCDPSession(page);
  // The place is read once for both touches, so the second one lands where the knob was, 150 ms
  // later, whatever is there by then.
  const touchTwice = async () => {
    const { x = 0, y = 0 } = (await page.getByTestId("trip-toggle").boundingBox()) ?? {};
    for (const waitMs of [150, 0]) {
      await Promise.all([
        finger.send("Input.dispatchTouchEvent", {
          type: "touchStart",
          touchPoints: [{ x: x + 58, y: y + 58 }],
        }),
        finger.send("Input.dispatchTouchEvent", { type: "touchEnd", touchPoints: [] }),
      ]);
      await page.waitForTimeout(waitMs);
    }
  };
  // One entry for each time the app switched location updates: true for on, false for off. [true]
  // is a trip begun and still running, [true, false] one that also ended.
  const begunAndEnded = () =>
    page.evaluate(`phone.log.flatMap(({ what, started }) => (what === "location updates" ? [started] : []))`);
  await touchTwice();
  await page.getByTestId("hud-speed").waitFor();
  // Leaves time for a late effect of the second touch, which would add another entry to the log.
  await page.waitForTimeout(1500);
  expect(await begunAndEnded()).toEqual([true]);
  await touchTwice();
  await page.getByTestId("dest-input").waitFor();
  await page.waitForTimeout(1500);
  expect(await begunAndEnded()).toEqual([true, false]);
});
