/*
 * Several browser pages work against one simulated server whose `world` the test can also read and
 * change directly. A guest's page shows a coupon code without a network, a cashier's page turns it
 * into a redemption, and a third page accepts an invitation and tries to void it. The steps depend
 * on each other: the code is copied from one page to the next, and the void needs the redemption
 * made before. Screens are polled for their wording, while `world` settles how often something
 * really happened.
 */
import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import { outletsOf } from "../dev/trade/coupons.ts";
import { jobsOf, redemptionsOf } from "../dev/trade/tills.ts";
import { shiftDate } from "../tools/shiftDate.mjs";
import { journey } from "./app.ts";

const app = journey();
const english = { locale: "en_GB" };
const press = (page: Page, id: string) => page.getByTestId(id).click();
/**
 * Line breaks become spaces because a dot in a pattern does not match them, and the receipt's sums
 * stand on separate lines.
 */
const says = (page: Page, id: string, text: RegExp) =>
  expect.poll(async () => (await page.getByTestId(id).innerText()).replaceAll("\n", " ")).toMatch(text);

test("a guest without a signal reads out a code, the till redeems it once, and a manager of yesterday voids nothing", async () => {
  const { server } = app;
  const { faults, world } = server;
  // The guest's clock is an hour late, and the code goes by the server's.
  const guest = await app.open({ ...english, as: "nok", screen: "coupons" }, (context) =>
    context.addInitScript(shiftDate, -3600_000),
  );
  // The coupon has to be loaded while there is a network; the next line opens the same page again
  // without one.
  await guest.getByTestId("coupon-1207").waitFor();
  await guest.goto(`${guest.url()}&network=offline`);
  await press(guest, "coupon-1207");
  const digits = guest.getByTestId("coupon-digits");
  await digits.waitFor();

  const till = await app.open({ ...english, as: "anton", screen: "cashier" });
  const code = till.getByTestId("till-code");
  // Anything but digits is dropped while typing, and five digits are too few for the check button
  // to wake up.
  await code.fill("12 34-5");
  expect(await code.inputValue()).toBe("12345");
  expect(await till.getByTestId("till-check").isEnabled()).toBe(false);
  await code.fill(await digits.innerText());
  // The cashier was moved while the till lay open.
  for (const job of jobsOf(world)) job.outlets = [outletsOf(world, job.owner)[1]?.id ?? ""];
  await press(till, "till-check");
  const bill = till.getByTestId("deal-bill");
  for (const wrong of ["1,500.00", "-5"]) {
    await bill.fill(wrong);
    await press(till, "deal-redeem");
    await says(till, "deal-said", /^Enter the bill amount/);
  }
  // The comma is accepted as a thousands separator here. The receipt has to work out as 1,200 -
  // 300 for the coupon - 10 for the 100 points = 890.
  await bill.fill("1,200");
  await till.getByTestId("deal-points").fill("100");
  // Two answers in a row are broken off, enough for the till to report no connection although the
  // redemption is made.
  faults.set("/svc/cashier-redeem", { breakAt: 0.5, times: 2 });
  await press(till, "deal-redeem");
  await says(till, "deal-said", /^No connection/);
  // Whoever gives up is told that it went through.
  await press(till, "deal-cancel");
  await says(till, "receipt", /1,200 ฿ .*- 300 ฿ .*- 10 ฿ .*890 ฿$/);
  expect(redemptionsOf(world)).toHaveLength(1);
  await guest.evaluate("phone.network.online()");
  await says(guest, "coupon-outcome", /^Redeemed .*300 ฿ .*100 /);

  const invitation = (await server.as("nui").post("/svc/cashier-invite", { role: "admin" })) as {
    url: string;
  };
  const manager = await app.open({ ...english, as: "emma" });
  await manager.getByTestId("trip-toggle").waitFor();
  // Only the query of the invitation's address is carried over into the app's own link.
  await manager.evaluate(`phone.open("trovik://join-cashier${new URL(invitation.url).search}")`);
  faults.set("/svc/cashier-invite-accept", { breakAt: 0.5, times: 1 });
  await press(manager, "cashinv-accept");
  await press(manager, "till-history");
  // It may have been before midnight.
  await press(manager, "history-period-week");
  await press(manager, "history-void");
  await manager.getByTestId("history-reason").fill("Wrong guest");
  // The role is taken away while the void form is already open, so the refusal has to come from
  // the confirming step.
  for (const job of jobsOf(world)) job.role = "cashier";
  await press(manager, "history-void-yes");
  await says(manager, "history-said", /^Only a manager/);
  expect(redemptionsOf(world).map(({ isVoid }) => isVoid)).toEqual([false]);
});
