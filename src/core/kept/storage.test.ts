/*
 * Runs the storage module in several script contexts over one phone whose store can be made to
 * fail. `context` gives each its own memory and its own failure switches, while `webStorage` holds
 * what they share, with "kv:" before the key. Tests write there directly for what others left, and
 * open a new context to see what really reached the phone.
 */
import { expect, test, vi } from "vitest";
import { webStorage } from "../../platform/browser/webStorage";
import { emptyPhone } from "../../platform/testing/emptyPhone";

/** A fresh script context over the same phone. */
async function context() {
  // Otherwise the import would give the same module again, and two contexts would share one map of
  // texts.
  vi.resetModules();
  const { keyValueControls } = await import("../../platform/keyValue.web");
  return { storage: await import("./storage"), broken: keyValueControls.broken };
}

emptyPhone();

test("a context remembers what it read, but asks anew for what the other context changes", async () => {
  const ui = (await context()).storage;
  const task = (await context()).storage;
  expect(await ui.get("qv_theme")).toBeNull();
  expect(await ui.get("qv_trip_km")).toBeNull();
  await task.set("qv_theme", "dark");
  await task.set("qv_trip_km", "12.5");
  expect(ui.peek("qv_trip_km")).toBeNull();
  // This key is not shared, so the null read at first still counts and the store is not asked.
  expect(await ui.get("qv_theme")).toBeNull();
  expect(await ui.get("qv_trip_km")).toBe("12.5");
  expect(ui.peek("qv_trip_km")).toBe("12.5");
  await ui.remove("qv_theme");
  // A removal leaves the context unsure, so this reads the store: null shows that the "dark" it
  // never saw is gone.
  expect(await ui.get("qv_theme")).toBeNull();
});

test("a write that overtakes a read wins", async () => {
  const { storage } = await context();
  webStorage().setItem("kv:qv_theme", "dark");
  const reading = storage.get("qv_theme");
  // Counts up `replaced` after the read was asked for, so the read gives the new value instead of
  // the "dark" it finds.
  void storage.set("qv_theme", "light");
  expect(await reading).toBe("light");
  expect(storage.peek("qv_theme")).toBe("light");
});

test("a broken store loses nothing within the run", async () => {
  const { storage, broken } = await context();
  broken.read = true;
  broken.write = true;
  await storage.set("qv_theme", "dark");
  expect(await storage.get("qv_theme")).toBe("dark");
  webStorage().setItem("kv:qv_mode", "companion");
  expect(await storage.get("qv_mode")).toBeNull();
  broken.read = false;
  expect(await storage.get("qv_mode")).toBe("companion");
});

test("the device id outlives restarts, and a failed read does not replace it", async () => {
  const first = await context();
  await first.storage.warmUp();
  const id = first.storage.peek("qv_did");
  expect(id).toMatch(/^[a-z0-9]{16,32}$/);

  const unlucky = await context();
  unlucky.broken.read = true;
  // The held change is `old || fresh`: once the store can be read again, an id found there stays
  // and the stopgap gives way.
  const stopgap = await unlucky.storage.deviceId();
  expect(stopgap).not.toBe(id);
  expect(await unlucky.storage.deviceId()).toBe(stopgap);

  const later = await context();
  const both = await Promise.all([later.storage.deviceId(), later.storage.deviceId()]);
  expect(both).toEqual([id, id]);
});

test("the sign-in ticket is stored encrypted and read in both contexts", async () => {
  const ui = (await context()).storage;
  await ui.set("qv_ticket", "секрет-42");
  expect(webStorage().getItem("kv:qv_ticket")).not.toContain("секрет");
  // As on a phone whose script engine has none.
  vi.stubGlobal("TextDecoder", undefined);
  const task = (await context()).storage;
  expect(await task.get("qv_ticket")).toBe("секрет-42");

  // Two hex digits less are one byte less of the authentication tag, so decryption fails and gives
  // null.
  webStorage().setItem("kv:qv_ticket", `${webStorage().getItem("kv:qv_ticket")?.slice(0, -2)}`);
  expect(await (await context()).storage.get("qv_ticket")).toBeNull();
});

test("an encrypted value is read and removed in the order of its changes", async () => {
  const ui = (await context()).storage;
  void ui.set("qv_cpn_mine", "one coupon");
  expect(await ui.get("qv_cpn_mine")).toBe("one coupon");
  // The removal needs no key and could overtake the encryption; waiting in line keeps it last.
  await Promise.all([ui.set("qv_ticket", "42"), ui.remove("qv_ticket")]);
  expect(await (await context()).storage.get("qv_ticket")).toBeNull();
});

test("what the store did not take is brought in later, but never over what the other context wrote since", async () => {
  const ui = await context();
  const task = await context();
  for (const { storage } of [ui, task]) await storage.set("qv_trip_km", "5");
  await ui.storage.set("qv_theme", "dark");
  // Nobody has read it yet in this run.
  webStorage().setItem("kv:qv_vehicle", "car");
  ui.broken.write = true;
  await ui.storage.set("qv_vehicle", "moto");
  await ui.storage.set("qv_trip_km", "5.5");
  await ui.storage.set("qv_trip_km", "6");
  await ui.storage.remove("qv_theme");
  await ui.storage.set("qv_mode", "companion");
  expect([await ui.storage.get("qv_trip_km"), await ui.storage.get("qv_theme")]).toEqual(["6", null]);
  // The change held by `ui` replaces only the "5" it last saw in the store; it will find "7" and
  // leave it.
  await task.storage.set("qv_trip_km", "7");
  ui.broken.write = false;
  await vi.advanceTimersByTimeAsync(60_000);
  const { storage } = await context();
  const keys = ["qv_trip_km", "qv_theme", "qv_mode", "qv_vehicle"];
  expect(await Promise.all(keys.map(storage.get))).toEqual(["7", null, "companion", "moto"]);
  expect(await ui.storage.get("qv_trip_km")).toBe("7");
});

test("on a full phone a change is made once, not again with each one after it", async () => {
  const { storage, broken } = await context();
  broken.write = true;
  const change = vi.fn((old: string | null) => `${old ?? ""}x`);
  // Each change builds on the value in memory. Replaying the held ones each time would make 1 + 2
  // + 3 + 4 + 5 = 15 calls.
  for (let i = 0; i < 5; i++) await storage.change("qv_rp_buf", change);
  expect([await storage.get("qv_rp_buf"), change.mock.calls.length]).toEqual(["xxxxx", 5]);
});
