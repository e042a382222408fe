/*
 * Follows one place card through several people's hands: nok reviews it on a page, anton votes and
 * proposes a phone number through the server, and the owner approves that. The card is then opened
 * again offline, where it must show what was last seen along with its age.
 */
import type { BrowserContext, Page } from "playwright-core";
import { expect, test } from "vitest";
import { journey } from "./app.ts";

const app = journey();
const press = (page: Page, id: string) => page.getByTestId(id).tap();
const read = (page: Page, id: string) => page.getByTestId(id).innerText();
const sees = (page: Page, text: string) => page.getByText(text).waitFor();

const asNok = (context: BrowserContext) =>
  context.addInitScript(() => {
    localStorage.setItem("kv:qv_ticket", "ticket-nok");
    localStorage.setItem("kv:qv_ticket_kind", "mail");
  });

test("two people tell each other of a place, and who has seen it finds it again in a tunnel", async () => {
  const anton = app.server.as("anton");
  const beach = "geo:12.54256,101.93654";
  const page = await app.open({ link: beach }, asNok);
  await press(page, "review-add");
  await press(page, "review-star-4");
  await page.getByTestId("review-text").fill("Песок и правда поёт");
  await press(page, "review-send");
  await expect.poll(() => read(page, "review-said")).toBe("Спасибо, ваш отзыв сохранён. Баллы за отзыв: +3");

  const placeId = "pl-singing-sand";
  const card = (await anton.post("/svc/place", { lat: 12.54256, lon: 101.93654 })) as {
    reviews: { id: string; text: string }[];
  };
  // The review is looked up by its text, since the server gave it its id.
  const review = card.reviews.find(({ text }) => text === "Песок и правда поёт");
  expect(await anton.post("/svc/review-vote", { placeId, reviewId: review?.id, vote: "up" })).toMatchObject({
    ups: 1,
  });
  await anton.post("/svc/place-edit", { placeId, phone: "+66 39 111 222" });
  await page.evaluate(`phone.open("${beach}")`);
  await sees(page, "Правка на проверке: Антон");
  await app.server.as("owner").post("/dev/approvals", { approve: true });
  // The same place again begins afresh.
  await page.evaluate(`phone.open("${beach}")`);
  await sees(page, "+66 39 111 222");

  await page.evaluate("phone.network.offline()");
  // 95 minutes are 1 h 35. The check below leaves the last digit open, so it still holds if a
  // minute passes meanwhile.
  await page.evaluate("phone.clock.jump(95)");
  await page.evaluate(`phone.open("${beach}")`);
  await expect.poll(() => read(page, "place-age")).toContain("1 ч 3");
  await sees(page, "+66 39 111 222");
  await page.evaluate("phone.open('geo:12.49805,101.76053')");
  // This place was never opened, so nothing is kept of it and the card has to wait.
  await expect.poll(() => read(page, "place-waits")).toContain("Нет связи с сервером");
  await page.evaluate("phone.network.online()");
  // The waiting card fills in by itself once the network is back; nobody opens it again.
  await expect.poll(() => read(page, "place-name")).toBe("Бухта крабьих парадов");
});
