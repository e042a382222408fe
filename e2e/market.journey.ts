/*
 * Plays one sale from both sides: a buyer and a seller each have a page of their own, and what one
 * does must reach the other through the server they share. The buyer's page stays open while the
 * seller changes price and state, and is looked at again at the end.
 */
import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import { journey } from "./app.ts";

const app = journey();
/** Screens that lie below stay built. */
const seen = (page: Page, id: string) => page.getByTestId(id).filter({ visible: true }).last();
const press = (page: Page, id: string) => seen(page, id).click();
const scooter = (page: Page) =>
  page
    .getByTestId(/^listing-/)
    .filter({ hasText: "Чайка 125", visible: true })
    .last();
const onCoast = { drive: "coast", speed: "0", location: "granted", locale: "en_GB" };

test("somebody finds a scooter nearby, saves it and asks; its seller lowers the price and reserves it", async () => {
  const buyer = await app.open({ ...onCoast, as: "anton", screen: "market" });
  await press(buyer, "market-radius-10");
  await seen(buyer, "market-q").fill("чайка");
  await press(buyer, "market-find");
  // Within 10 the search must come up empty; the scooter shows once the radius is widened to 100.
  await seen(buyer, "market-empty").waitFor();
  await press(buyer, "market-radius-100");
  await scooter(buyer).click();
  // The fault strikes one request, and "Saved" has to appear all the same.
  app.server.faults.set("/svc/mk-fav", { breakAt: 0.5, times: 1 });
  await press(buyer, "listing-fav");
  await buyer.getByText("Saved", { exact: true }).filter({ visible: true }).last().waitFor();
  await press(buyer, "listing-write");
  await seen(buyer, "dm-input").fill("Does the goat come with it?");
  await press(buyer, "dm-send");

  const seller = await app.open({ ...onCoast, as: "nok", screen: "marketmine" });
  await seller.getByTestId("listing-edit").first().click();
  await seen(seller, "sell-price").fill("22 000");
  await press(seller, "sell-send");
  await seller.getByText("22,000 ฿").first().waitFor();
  await seller.getByTestId("listing-reserve").first().click();
  await seen(seller, "listing-owner-said").waitFor();

  // The conversation lies over the listing by now, so it takes one Escape for each to get back to
  // the market.
  for (let sheets = 0; sheets < 2; sheets++) await buyer.keyboard.press("Escape");
  await press(buyer, "market-favs");
  // The new price must stand first; [\s\S] also crosses the line breaks of innerText, where a dot
  // would stop.
  await expect.poll(() => scooter(buyer).innerText()).toMatch(/^22,000 ฿[\s\S]*Reserved/);
  expect(await seen(buyer, "listing-price-was").innerText()).toContain("24,500 ฿");
  await seller.keyboard.press("Escape");
  await press(seller, "menu");
  await press(seller, "drawer-tile-dm");
  await seller.getByText("Does the goat come with it?").waitFor();
});
