/*
 * Runs ownerAction against a test server that loses a reply or has no network, then asks for the
 * listing itself to see what the server holds. The listing is read before each action, because
 * ownerAction judges a renewal by whether the expiry is later than the one passed in.
 */
import { beforeEach, expect, test } from "vitest";
import { createServer } from "../../../dev/testing/phone";
import { KEYS } from "../../core/config";
import * as storage from "../../core/kept/storage";
import { emptyPhone } from "../../platform/testing/emptyPhone";
import { card } from "../api";
import { type OwnerAction, ownerAction } from "./ownerAction";

emptyPhone();
let server: ReturnType<typeof createServer>;
beforeEach(async () => {
  server = createServer();
  await storage.set(KEYS.ticket, "ticket-nok");
});

/** A listing of Nok's. */
const ID = "offer-0";
const now = async () => (await card(ID, true)).item;
const act = async (action: OwnerAction) => {
  const { status, expires_at } = (await now()) ?? {};
  return (await ownerAction(action, { id: ID, status, expires_at }))?.error;
};

test.each<[OwnerAction, string | undefined]>([
  ["reserve", "reserved"],
  ["sold", "sold"],
  ["renew", "live"],
  ["remove", undefined],
])("%s is done once, and known to be, though the reply was lost", async (action, status) => {
  // A renewal goes out by another call than a status change, so the fault has to be set on the
  // path this action will take.
  server.faults.set(action === "renew" ? "/svc/mk-renew" : "/svc/mk-status", { breakAt: 0, times: 1 });
  expect(await act(action)).toBeUndefined();
  expect((await now())?.status).toBe(status);
});

test("what another phone did meanwhile counts, and what it made impossible is refused", async () => {
  const seen = await now();
  await act("sold");
  // Status and expiry date from before the sale, as a phone that has not loaded again would still
  // hold them.
  const its = { id: ID, status: seen?.status, expires_at: seen?.expires_at };
  expect(await ownerAction("sold", its)).toBeNull();
  // On bad_state ownerAction looks at the listing, finds it sold and not reserved, and so lets the
  // refusal stand.
  expect(await ownerAction("reserve", its)).toMatchObject({ error: "bad_state" });
  server.net = "down";
  expect(await ownerAction("remove", its)).toMatchObject({ error: "net" });
});
