/*
 * Runs `identify` against a fake server and reads the outcome from what was sent and what storage
 * holds afterwards. `context` resets the modules before importing, so each test has a storage
 * module of its own, the same one that `identify` writes to. A test sets the ticket and its kind
 * by hand, then looks at the `linkWith` of the last request or at the marks read with `peek`.
 */
import { expect, test, vi } from "vitest";
import { fakeServer } from "../core/testing/fakeServer";
import { emptyPhone } from "../platform/testing/emptyPhone";

async function context() {
  vi.resetModules();
  const storage = await import("../core/kept/storage");
  await storage.warmUp();
  return { storage, ...(await import("./identify")) };
}

emptyPhone();

test("a guest's data is offered to the account once for each kind of sign-in", async () => {
  const { storage, identify } = await context();
  const linkWith = `dev:${storage.peek("qv_did")}`;
  let online = false;
  const asked = fakeServer(() => (online ? { status: 403, json: { error: "account_deleted" } } : "down"));
  const offered = async () => {
    await identify();
    return asked.at(-1)?.body.linkWith;
  };
  // Without a ticket there is no account to join, so the device is not offered.
  expect(await offered()).toBeUndefined();
  await storage.set("qv_ticket", "t1");
  expect(await offered()).toBe(linkWith);
  online = true;
  // While the server was down no mark was written, so the offer is repeated; the 403 now settles
  // it, refusal though it is, and the next call offers nothing.
  expect(await offered()).toBe(linkWith);
  expect(await offered()).toBeUndefined();
  expect(await storage.get("qv_linked_mail")).toBe("1");
  await storage.set("qv_ticket_kind", "line");
  // Each kind has a mark of its own: "mail" stands in for a missing kind, and "line" is still
  // unmarked. A "sub" ticket has no mark and never offers.
  expect(await offered()).toBe(linkWith);
  await storage.set("qv_ticket_kind", "sub");
  expect(await offered()).toBeUndefined();
});

test("a reply that comes after the account changed leaves no trace", async () => {
  const { storage, identify } = await context();
  await storage.set("qv_ticket", "t1");
  fakeServer(() => {
    // The ticket goes while the request is under way, so `isSame` fails and the good reply is
    // dropped before anything is stored.
    void storage.remove("qv_ticket");
    return { json: { owner: true, profile: { plan: "pro" } } };
  });
  expect(await identify()).toEqual({ error: "net" });
  expect(["qv_owner", "qv_linked_mail"].map(storage.peek)).toEqual([null, null]);
});

test("the account's marks follow every reply but a refusal", async () => {
  const { storage, identify } = await context();
  const marks = () => ["qv_owner", "qv_creator_mode", "qv_sub_account"].map(storage.peek);
  fakeServer(() => ({
    json: { owner: true, creator_mode: 1, sub_account: "yes", profile: { plan: "pro", km_total: "12" } },
  }));
  // Fields are checked one by one: "12" is no number and becomes undefined, "yes" is no flag and
  // leaves its mark empty, and the rest of the reply stays usable.
  expect(await identify()).toMatchObject({ owner: true, profile: { plan: "pro", km_total: undefined } });
  expect(marks()).toEqual(["1", "1", ""]);
  fakeServer(() => ({ status: 403, json: { error: "account_deleted", until: 1 } }));
  expect(await identify()).toMatchObject({ error: "account_deleted", until: 1 });
  expect(marks()).toEqual(["1", "1", ""]);
  fakeServer(() => ({ json: { sub_account: true } }));
  await identify();
  // An answer that omits a flag clears its mark, unlike the refusal above, which left all three
  // alone.
  expect(marks()).toEqual(["", "", "1"]);
});
