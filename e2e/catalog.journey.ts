/*
 * Walks through the catalog with an answer that comes late, a connection that breaks, a changed
 * position and a new place whose first reply is lost. The first row serves as the sign of which
 * list is shown, since it differs by tab and by position. Faults without `times` stay until they
 * are deleted, so the order of setting, pressing and deleting matters.
 */
import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import { journey } from "./app.ts";

const app = journey();
const press = (page: Page, id: string) => page.getByTestId(id).tap();
const rows = (page: Page) => page.locator("[data-testid^=row-open-]");
const startsWith = (page: Page, text: string) =>
  expect.poll(() => rows(page).first().innerText()).toContain(text);

test("the catalog follows the user and the tab, and lists a place that was put there", async () => {
  const { faults, requests } = app.server;
  const page = await app.open({ as: "owner", screen: "catalog", location: "granted", locale: "en_GB" });
  await startsWith(page, "Old Customs House");

  // The answer for one tab comes when another one is open.
  faults.set("/places-cat", { delayMs: 1500, times: 1 });
  await press(page, "catalog-tab-waterfall");
  await press(page, "catalog-tab-beach");
  // The waterfalls arrive 1.5 seconds after they were asked for and must not replace the beaches.
  await startsWith(page, "Singing Sand");
  await press(page, "catalog-tab-all");
  await startsWith(page, "Old Customs House");

  faults.set("/places-cat", { drop: "request" });
  // The wheel turns whatever lies under the mouse, so the mouse goes onto the list first.
  await rows(page).first().hover();
  const more = page.getByTestId("catalog-more");
  await expect
    .poll(async () => {
      // Scrolls again at each try, because one turn of 4000 pixels need not reach the end of the
      // list.
      await page.mouse.wheel(0, 4000);
      return more.isVisible();
    })
    .toBe(true);
  await more.tap();
  await page.getByText("No connection to the server").waitFor();
  faults.delete("/places-cat");
  await more.tap();
  // The rows that failed to come are asked for again from the same offset; in a query the number
  // is text.
  await expect
    .poll(() => requests.findLast(({ path }) => path === "/places-cat")?.query["offset"])
    .toBe("30");

  // Some 25 km on.
  await page.evaluate(
    "phone.drive.play({ rows: [[0, 12.456, 102.111, 0, 0, 5], [9e6, 12.456, 102.111, 0, 0, 5]] })",
  );
  await page.keyboard.press("Escape");
  await press(page, "menu");
  await press(page, "drawer-tile-catalog");
  await startsWith(page, "Whispering Cove");
  await press(page, "catalog-add");
  await expect.poll(() => page.getByTestId("create-at").innerText()).toContain("12.45600, 102.11100");
  await page.getByTestId("create-name").fill("Quiet Rock");
  faults.set("/svc/place-create", { drop: "reply" });
  await press(page, "create-send");
  await expect.poll(() => page.getByTestId("create-said").innerText()).toContain("Couldn't save the place");
  faults.delete("/svc/place-create");
  // Sent a second time after the phone missed the reply: the count of 1 below shows that no twin
  // was made.
  await press(page, "create-send");
  await page.getByText("OK", { exact: true }).tap();
  await expect.poll(() => page.getByText("Quiet Rock").count()).toBe(1);
});
