/*
 * Checks the identity fields sent with requests and what identify() keeps from the server's reply.
 * Each test loads fresh modules over an emptied web store, sets up storage, and then lets a fake
 * server answer. Assertions read the request bodies and the stored marks, so the sequence of calls
 * within a test matters.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { webStorage } from "../../platform/browser/webStorage";
import { fakeServer } from "../testing/fakeServer";

async function context() {
  // The modules must be imported anew after this reset, and the store warmed up before identBody
  // peeks into it.
  vi.resetModules();
  const storage = await import("../storage");
  await storage.warmUp();
  return {
    storage,
    position: await import("../position"),
    ...(await import("./identity")),
  };
}

beforeEach(() => {
  webStorage().clear();
  // Month 2 is March. Only Date is faked, so real timers keep running.
  vi.useFakeTimers({ now: new Date(2024, 2, 5, 23, 30), toFake: ["Date"] });
  return () => vi.useRealTimers();
});

test("the identity body carries what is known, in order, and lets callers replace fields in place", async () => {
  const { storage, position, identBody } = await context();
  const deviceId = storage.peek("qv_did");
  expect(identBody()).toEqual({ deviceId, day: "2024-03-05", client: "apk" });

  await storage.set("qv_ticket", "t1");
  await storage.set("qv_name_ru", "Аня");
  position.setFix(13.756331, 100.501765);
  // The null atLon keeps the rounded 100.5018, while 13.5 replaces atLat; 0, false and "" are
  // values and stay.
  const extra = { tripId: "x", mock: null, km: 0, flag: false, label: "", atLat: 13.5, atLon: null };
  // Compared as a string because toEqual would ignore the order of fields.
  expect(JSON.stringify(identBody(extra))).toBe(
    `{"deviceId":"${deviceId}","day":"2024-03-05","client":"apk","sessionToken":"t1","name":"Аня",` +
      '"atLat":13.5,"atLon":100.5018,"tripId":"x","km":0,"flag":false,"label":""}',
  );
});

test("a guest's data is offered to the account once for each kind of sign-in", async () => {
  const { storage, identify } = await context();
  const linkWith = `dev:${storage.peek("qv_did")}`;
  let online = false;
  const asked = fakeServer(() => (online ? { status: 403, json: { error: "account_deleted" } } : "down"));
  const offered = async () => {
    await identify();
    return asked.at(-1)?.body.linkWith;
  };
  expect(await offered()).toBeUndefined();
  await storage.set("qv_ticket", "t1");
  expect(await offered()).toBe(linkWith);
  // The unanswered offer left no mark, so it is repeated; a 403 counts as an answer and sets the
  // mark.
  online = true;
  expect(await offered()).toBe(linkWith);
  expect(await offered()).toBeUndefined();
  expect(await storage.get("qv_linked_mail")).toBe("1");
  // Without a kind the mark is filed under "mail"; "line" has its own, and "sub" has none, so
  // nothing is offered.
  await storage.set("qv_ticket_kind", "line");
  expect(await offered()).toBe(linkWith);
  await storage.set("qv_ticket_kind", "sub");
  expect(await offered()).toBeUndefined();
});

test("a reply that comes after the account changed leaves no trace", async () => {
  const { storage, identify } = await context();
  await storage.set("qv_ticket", "t1");
  fakeServer(() => {
    // The ticket vanishes while the request is under way, so it no longer equals the one
    // identify() noted before asking.
    void storage.remove("qv_ticket");
    return { json: { owner: true, profile: { plan: "pro" } } };
  });
  expect(await identify()).toBeNull();
  expect(["qv_owner", "qv_linked_mail"].map(storage.peek)).toEqual([null, null]);
});

test("the account's marks follow every reply but a refusal", async () => {
  const { storage, identify } = await context();
  const marks = () => ["qv_owner", "qv_creator_mode", "qv_sub_account"].map(storage.peek);
  fakeServer(() => ({
    json: { owner: true, creator_mode: 1, sub_account: "yes", profile: { plan: "pro", km_total: "12" } },
  }));
  expect(await identify()).toMatchObject({ owner: true, profile: { plan: "pro", km_total: undefined } });
  expect(marks()).toEqual(["1", "1", ""]);
  fakeServer(() => ({ status: 403, json: { error: "account_deleted", until: 1 } }));
  expect(await identify()).toMatchObject({ error: "account_deleted", until: 1 });
  expect(marks()).toEqual(["1", "1", ""]);
  // A reply without error rewrites all three marks, so the absent owner and creator_mode become
  // empty.
  fakeServer(() => ({ json: { sub_account: true } }));
  await identify();
  expect(marks()).toEqual(["", "", "1"]);
});
