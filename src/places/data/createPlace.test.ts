/*
 * Takes one creator through a lost reply, a change of account and a moderator's approval, against
 * a simulated server that drops messages on request. The steps build on each other, so their order
 * matters.
 */
import { expect, test } from "vitest";
import { waitingOf } from "../../../dev/people/approvals";
import { createServer } from "../../../dev/testing/phone";
import { KEYS } from "../../core/config";
import * as storage from "../../core/kept/storage";
import * as account from "../../core/who/account";
import { emptyPhone } from "../../platform/testing/emptyPhone";
import { place } from "../api";
import { createCreator } from "./createPlace";

emptyPhone();

test("a place whose reply was lost is there once, as it was worded last", async () => {
  const { faults, world } = createServer();
  await storage.set(KEYS.ticket, "ticket-nok");
  const create = createCreator();
  const pier = { lat: 12.3, lon: 101.7, cat: "beach", lang: "en", name: "Old peer", descr: "Fish" };
  faults.set("/svc/place-create", { drop: "reply", times: 1 });
  expect(await create(pier)).toMatchObject({ error: "net" });
  // Name and `descr` differ from the first try, so they follow as a correction. The null `descr`
  // is sent as an empty string, which is what the last line finds.
  expect(await create({ ...pier, name: "Old pier", descr: null })).toMatchObject({ pending: true });

  // To somebody else it is another's, while it waits and afterwards, though it reads the same.
  const same = { ...pier, name: "Old pier", descr: null };
  const another = async () => {
    await storage.set(KEYS.ticket, "ticket-nui");
    account.changed();
    faults.set("/svc/place-create", { drop: "request", times: 1 });
    // The first call fails and leaves its words among the tries. Without it the second would
    // return `exists` at once, and the look at whose card it is would go untested.
    return [await create(same), await create(same)].map(({ error }) => error);
  };
  expect(await another()).toEqual(["net", "exists"]);
  for (const { decide } of waitingOf(world).values()) decide(true, "");
  expect(await another()).toEqual(["net", "exists"]);
  // Not every server says so at once, but its card does.
  faults.set("/svc/place-create", { text: '{"error":"exists","placeId":"pier"}', times: 1 });
  // This reply has no `mine`, so the creator must fetch the card to see that it belongs to
  // another.
  expect(await create(same)).toMatchObject({ error: "exists" });
  const { place: its } = await place({ lat: 12.3, lon: 101.7, name: "", lang: "en" });
  expect(its).toMatchObject({ name: "Old pier", descr: "", cat: "beach" });
});
