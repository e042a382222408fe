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
  expect(await create({ ...pier, name: "Old pier", descr: null })).toMatchObject({ pending: true });
  for (const { decide } of waitingOf(world).values()) decide(true, "");
  const { place: its } = await place({ lat: 12.3, lon: 101.7, name: "", lang: "en" });
  expect(its).toMatchObject({ name: "Old pier", descr: "", cat: "beach" });

  // To somebody else it is another's, though it reads the same.
  await storage.set(KEYS.ticket, "ticket-nui");
  account.changed();
  const same = { ...pier, name: "Old pier", descr: null };
  faults.set("/svc/place-create", { drop: "request", times: 1 });
  expect(await create(same)).toMatchObject({ error: "net" });
  expect(await create(same)).toMatchObject({ error: "exists" });
});
