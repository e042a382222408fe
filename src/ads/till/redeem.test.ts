/*
 * Follows a redemption whose reply was lost: `redeem` remembers the try, and `lateReceipt` repeats
 * it once the history shows that it went through.
 */
import { expect, test } from "vitest";
import { type Answer, fakeServer } from "../../core/testing/fakeServer";
import { lateReceipt, redeem } from "./redeem";

const scan = { scan_id: "s1", client: { nick: "Nok" }, coupon: { vt: "10 %", title: "Coffee" } };
const past = (id: string, its: object = {}) => ({
  ...{ id, nick: "Nok", check_amount: 500, ts: Date.now(), status: "ok" },
  ...its,
});

test("only what was redeemed though nobody heard of it is asked for again", async () => {
  let items: object[] = [
    { ...past, check_amount: 90 },
    { ...past, status: "void" },
    { ...past, ts: 1 },
  ];
  let redeemed: Answer = "down";
  const asked = fakeServer(({ path }) => (path === "/svc/cashier-redeem" ? redeemed : { json: { items } }));
  await redeem(scan, 500, 0);
  redeemed = { json: { redemption: { check_amount: 500, to_pay: 450 } } };
  // The cashier may have given it up: then nothing is redeemed.
  expect(await lateReceipt()).toBeNull();
  // This row has the nick, the amount and a recent time of the remembered try, so it counts as its
  // redemption.
  items = [...items, past("d")];
  expect(await lateReceipt()).toMatchObject({ to_pay: 450 });
  // The answered try was dropped, so nothing is left to look for.
  expect(await lateReceipt()).toBeNull();
  const tries = asked.filter(({ path }) => path === "/svc/cashier-redeem");
  // Two tries came from `redeem` while the server was down, the third from `lateReceipt`.
  expect(tries.map(({ body }) => [body.scan_id, body.check_amount])).toEqual(Array(3).fill(["s1", 500]));
});
