/*
 * A guest, a seller and a host go through posts, bookmarks, a listing, a coupon and a job request
 * on one simulated server. Again and again an answer is lost after the server has acted, or the
 * app is reopened in the middle of a request, and each deed must still count once. Screens are
 * opened as a stack and left with `back`, so the order of the steps follows the order of the
 * screens. The counts at the end are taken from the server's `world`, not from what the pages say.
 */
import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import { requestsOf } from "../dev/operations/contactRequests.ts";
import { accountBy } from "../dev/people/accounts.ts";
import { postsOf } from "../dev/people/posts.ts";
import { couponsOf } from "../dev/trade/coupons.ts";
import { redemptionsOf } from "../dev/trade/tills.ts";
import { journey } from "./app.ts";

const app = journey();
const onCoast = { drive: "coast", speed: "0", locale: "en_GB" };
/**
 * Covered screens stay in the document as inert, and the same test id may exist on several of
 * them. Only a visible element outside the inert ones counts, and the first of those is taken.
 */
const seen = (page: Page, id: string) =>
  page.locator(`[data-testid="${id}"]:not([inert] *)`).filter({ visible: true }).first();
const press = (page: Page, id: string) => seen(page, id).click();
const reads = (page: Page, id: string, text: string | RegExp) =>
  expect.poll(() => seen(page, id).innerText()).toMatch(text);
/**
 * The steps go one by one, each waiting for the call before it, so `back(page, 2)` leaves two
 * screens.
 */
const back = async (page: Page, times = 1): Promise<void> => {
  for (let i = 0; i < times; i++) await page.evaluate("phone.back()");
};
const answer = (page: Page, name: string) => seen(page, "dialog").getByRole("button", { name }).click();

/** The server does the next thing that is asked there, and nobody hears of it. */
const lose = (path: string) => app.server.faults.set(`/svc/${path}`, { breakAt: 0.5, times: 1 });

/** The app has ended, whatever it was doing. These screens lie one upon another when it is opened again. */
const openAnew = (page: Page, screen: string) =>
  page.goto(`${app.server.url}/?${new URLSearchParams({ ...onCoast, welcome: "no", screen })}`);

async function signIn(page: Page, handle: string): Promise<void> {
  await press(page, "login-mail");
  await seen(page, "mail-address").fill(`${handle}@trovik.example`);
  await press(page, "mail-send");
  // The code field shows up once the letter has been asked for; fetching the mail earlier could
  // find none.
  await seen(page, "mail-code").waitFor();
  // The first letter of the list is used. Two people sign in during this test, so the newest
  // letter has to come first.
  const [letter] = (await (await fetch(`${app.server.url}/dev/mail`)).json()) as { code: string }[];
  await seen(page, "mail-code").fill(letter?.code ?? "");
  await press(page, "mail-confirm");
  await seen(page, "login-sign-out").waitFor();
}

test("a day of three people happens once, though their first tries go unanswered and the app keeps ending", async () => {
  // Nothing of it may depend on how this server puts things.
  app.server.speaksOtherwise = true;
  const { world } = app.server;
  const owner = accountBy(world, "handle", "owner");
  const [coupon] = couponsOf(world);
  if (!owner || !coupon) throw new Error("Nobody can come");
  // How one is taken on the road is a journey of its own.
  coupon.guest = owner.id;
  const isOwn = ({ by }: { by: string }) => by === owner.id;
  const guest = await app.open({ ...onCoast, welcome: "" });
  await press(guest, "story-skip");
  await press(guest, "geo-allow");
  await press(guest, "menu");
  await press(guest, "drawer-guest-hint");
  await signIn(guest, "owner");
  await back(guest, 2);

  await press(guest, "chip-hotel");
  // Two quick touches at one place are taken for one.
  await seen(guest, "found-0").click({ position: { x: 20, y: 20 } });
  await press(guest, "point-card");
  // The loss must be arranged before the touch that sends the request. Whether the star survived
  // is seen later, when the list of favourites shows exactly one spot.
  lose("favorite");
  await press(guest, "place-star");
  await press(guest, "review-add");
  await press(guest, "review-star-5");
  await seen(guest, "review-text").fill("Quiet rooms");
  lose("place-review");
  await press(guest, "review-send");
  await reads(guest, "review-said", "Thanks");
  await back(guest);

  await press(guest, "menu");
  await press(guest, "drawer-tile-feed");
  await press(guest, "feed-write");
  await seen(guest, "post-text").fill("First evening here");
  // Here the request hangs instead of breaking off. The app is ended once the post is in `world`,
  // so the page has not heard of its own success. The stall is lifted first, or the reopened app
  // would hang on it as well.
  app.server.faults.set("/svc/social-post", { stallAt: 0.5 });
  await press(guest, "post-publish");
  await expect.poll(() => postsOf(world).some(isOwn)).toBe(true);
  app.server.faults.delete("/svc/social-post");
  // The last name lies on top. Each `back` uncovers the one before it: feed, favlist, events,
  // market, coupons, vacancies.
  await openAnew(guest, "vacancies,coupons,market,events,favlist,feed");
  await guest.getByText("First evening here").waitFor();
  await back(guest);
  await expect.poll(() => seen(guest, "spots").locator("[data-testid^=spot-lead]").count()).toBe(1);
  await back(guest);
  // Tomorrow's: one of today may just be over.
  const run = guest.getByTestId("event-card").filter({ hasText: "Morning run" });
  // The number is read out of the card's text. Without a match it becomes NaN, which fails the
  // comparison below.
  const going = async () => Number(/Going: (\d+)/.exec(await run.innerText())?.[1]);
  // Others may be going already, so the test compares with the count before the touch and not with
  // a fixed number.
  const others = await going();
  await run.getByTestId("event-going").click();
  await expect.poll(going).toBe(others + 1);

  await back(guest);
  await press(guest, "market-radius-100");
  await guest.getByText("Чайка 125").filter({ visible: true }).first().click();
  await press(guest, "listing-write");
  await seen(guest, "dm-input").fill("Is it still there?");
  // The first message gets through but its answer is lost. Once the seller's reply has arrived,
  // the text must stand in the conversation exactly once.
  lose("inq-send");
  await press(guest, "dm-send");
  const seller = await app.open({ as: "nok", screen: "marketmine,dm", locale: "en_GB" });
  await press(seller, "dm-tab-requests");
  await seller.getByText("Mali Wongsa").click();
  await press(seller, "dm-accept");
  await seen(seller, "dm-input").fill("Not any more");
  await press(seller, "dm-send");
  await guest.getByText("Not any more").waitFor();
  expect(await guest.getByText("Is it still there?").count()).toBe(1);
  // The conversation and the list of messages are closed, which leaves the seller on the screen of
  // own listings.
  await back(seller, 2);
  lose("mk-status");
  await press(seller, "listing-sold");
  await reads(seller, "listing-owner-said", "Marked as sold");

  // Conversation, listing and market are left behind; the coupons lie below them.
  await back(guest, 3);
  await press(guest, `coupon-${coupon.id}`);
  const host = await app.open({ as: "nui", screen: "dm,cashier", locale: "en_GB" });
  // The code goes from one page straight into the other, so the guest's coupon has to stay open
  // until the host has typed it.
  await seen(host, "till-code").fill(await seen(guest, "coupon-digits").innerText());
  await press(host, "till-check");
  await seen(host, "deal-bill").fill("1,200");
  lose("cashier-redeem");
  await press(host, "deal-redeem");
  // 1,200 less the coupon's 300 makes 900, shown although the first answer was lost.
  await reads(host, "receipt", "900 ฿");
  await reads(guest, "coupon-outcome", "Redeemed");

  await back(guest, 2);
  await seen(guest, "jobs-query").fill("คนขับรถรับส่ง");
  await press(guest, "job-apply-biz:rak-thale-resort-0");
  await seen(guest, "apply-message").fill("I know the road");
  lose("handshake-request");
  await press(guest, "apply-send");
  await answer(guest, "OK");
  // The till lay on top of the messages, where the guest's request for the job is waiting.
  await back(host);
  await press(host, "dm-tab-requests");
  await press(host, "hs-accept");
  await seen(host, "dm-input").waitFor();

  await openAnew(guest, "subaccounts");
  await seen(guest, "face-new").fill("Anna Smith");
  await press(guest, "face-create");
  await answer(guest, "OK");
  await guest.getByRole("button", { name: "Enter" }).click();
  await back(guest);
  await press(guest, "menu");
  await reads(guest, "drawer-acting-as", "Anna Smith");
  await press(guest, "drawer-sign-out");
  await answer(guest, "Sign out");
  await press(guest, "menu");
  await press(guest, "drawer-guest-hint");
  await signIn(guest, "emma");
  // Another person has signed in on the same phone. Both the storage and the visible text are
  // searched, since something left in either would show the first person's words to the second.
  const left = await guest.evaluate(() => JSON.stringify(localStorage) + document.body.textContent);
  expect(left).not.toMatch(/Quiet rooms|First evening|still there|know the road|Anna Smith/);

  expect(postsOf(world).filter(isOwn)).toHaveLength(1);
  expect(redemptionsOf(world)).toHaveLength(1);
  // An array given to `toMatchObject` must also agree in length, so this demands one single
  // request as well as its status.
  expect(requestsOf(world).filter(({ asker }) => asker === owner.id)).toMatchObject([{ status: "accepted" }]);
});
