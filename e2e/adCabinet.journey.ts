/*
 * Follows one coupon campaign through all hands, from the wizard to the point where its views are
 * used up. Nui's page creates it and reads the report, a second page is the driver's, and `team`
 * calls the server directly for the approval, the till and further views. Each part needs the one
 * before: without approval no driver gets the ad, and without a taken coupon there is no code to
 * scan. The cap set in the wizard decides the end of the test.
 */
import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import { journey } from "./app.ts";

const app = journey();
/**
 * Several elements may carry the same id; the last visible one is meant.
 */
const seen = (page: Page, id: string) => page.getByTestId(id).filter({ visible: true }).last();
const press = (page: Page, id: string) => seen(page, id).click();
const onCoast = { drive: "coast", location: "granted", notifications: "granted", locale: "en_GB" };

test("a guest house offers a coupon; a person approves it, a driver hears of it and takes it, and it is redeemed", async () => {
  const nui = await app.open({ ...onCoast, as: "nui", screen: "adcab", speed: "0" });
  await press(nui, "adcab-new");
  await seen(nui, "wizard-name").fill("Quiet season");
  await press(nui, "wizard-kind-coupon");
  await seen(nui, "wizard-vn").fill("10");
  await press(nui, "wizard-next");
  // This second press is meant to fail: no location has been chosen yet, and the wizard has to say
  // so.
  await press(nui, "wizard-next");
  await expect.poll(() => seen(nui, "wizard-said").innerText()).toBe("Choose a location on the map.");
  await press(nui, "wizard-point-map");
  await press(nui, "picker-confirm");
  await press(nui, "wizard-radius-5000");
  await press(nui, "wizard-next");
  await press(nui, "wizard-next");
  await seen(nui, "wizard-title").fill("A room with a view");
  await press(nui, "wizard-voice-on");
  await seen(nui, "wizard-voice-text").fill("A room with a view is waiting for you.");
  await press(nui, "wizard-next");
  // Six views in all: the driver's one and the five sent at the end.
  await seen(nui, "wizard-capTotal").fill("6");
  await press(nui, "wizard-send");
  await press(nui, "wizard-close");
  await expect.poll(() => seen(nui, "campaign-status").innerText()).toBe("In review");

  const team = app.server.as("nui");
  await team.post("/dev/approvals", { approve: true });
  await expect.poll(() => nui.evaluate("phone.notifications.shown().length")).toBe(1);
  await nui.evaluate("phone.notifications.tap(phone.notifications.shown()[0].id)");
  await expect.poll(() => seen(nui, "campaign-status").innerText()).toBe("Live");

  const driver = await app.open({ ...onCoast, as: "owner", speed: "5" });
  await press(driver, "trip-toggle");
  await driver.getByTestId("ad-title").getByText("A room with a view").waitFor();
  await press(driver, "ad-accept");
  const till = (await team.get("/svc/cashier-me")) as { outlets: { id: string }[] };
  // Time passed faster on the driver's phone than at the till: the codes agree once its coupons were loaded again.
  await driver.evaluate("phone.drive.pace(1)");
  let scan: unknown;
  // The digits are read anew at each try, since those of a moment ago may no longer hold. `scan`
  // keeps the last answer, whose `scan_id` the redemption passes on.
  const scanned = async () => {
    const code = (await seen(driver, "coupon-digits").innerText()).replace(/\D/g, "");
    scan = await team.post("/svc/cashier-scan", { code, outlet_id: till.outlets[0]?.id });
    return scan;
  };
  await expect.poll(scanned, { interval: 2000 }).toHaveProperty("scan_id");
  await team.post("/svc/cashier-redeem", { ...(scan as object), check_amount: 1000 });

  // Opens the report anew each time to get fresh figures, and closes it so that the next try can
  // press the button again. Line breaks become spaces, as `.` in the pattern does not match them.
  const figures = async (): Promise<string> => {
    await press(nui, "campaign-report");
    const text = await seen(nui, "report-totals").innerText();
    await nui.keyboard.press("Escape");
    return text.replaceAll("\n", " ");
  };
  // One of each is shown as "<5", and the sum of bills is held back as well.
  await expect.poll(figures).toMatch(/Views <5 .*Got a coupon <5 .*Redeemed <5 .*fewer than 5 redemptions/);
  const { campaigns } = (await team.post("/svc/adcab-me")) as { campaigns: { id: string }[] };
  // Asks for the ads near a point as a phone would, and looks whether this campaign is among them.
  const offered = async () =>
    ((await team.get("/ads/bundle", { lat: "12.49", lon: "101.77" })) as { ads: { c?: string }[] }).ads.some(
      ({ c }) => c === campaigns[0]?.id,
    );
  expect(await offered()).toBe(true);
  // Five views from five devices make 6 with the driver's. From 5 on the report tells the number,
  // so the next poll can wait until they have been counted.
  for (const deviceId of ["a", "b", "c", "d", "e"]) {
    const events = [{ t: "view", c: campaigns[0]?.id, cr: "1", ts: Date.now() }];
    await team.post("/svc/ad-events", { deviceId, events });
  }
  await expect.poll(figures).toContain("Views 6 ");
  // As many as were ordered.
  expect(await offered()).toBe(false);
});
