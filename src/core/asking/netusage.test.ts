/*
 * Checks how counted bytes get from memory into the stored totals, and the helpers that sort,
 * measure and print them. Each simulated script context has its own module state over shared
 * storage, so the tests can let two of them save in turn or start one anew. Saves run on a timer,
 * which the tests push forward by its 900 ms.
 */
import { expect, test, vi } from "vitest";
import { webStorage } from "../../platform/browser/webStorage";
import { emptyPhone } from "../../platform/testing/emptyPhone";
import { catOf, fmtBytes, sizeOf } from "./netusage";

/** A fresh script context over the same phone. */
async function context() {
  // Without this the import would return the module already loaded, with its counters.
  vi.resetModules();
  return import("./netusage");
}
const stored = (key: string): unknown => JSON.parse(webStorage().getItem(`kv:${key}`) ?? "null");
const saved = () => vi.advanceTimersByTimeAsync(900);

emptyPhone();

test("bytes of both contexts add up, whoever starts first and whenever the interface loads", async () => {
  const ui = await context();
  ui.add("poi", 5);
  await ui.load();
  await saved();

  const task = await context();
  task.add("route", 100);
  await saved();
  task.add("route", 10);
  await saved();
  expect(stored("qv_netusage")).toMatchObject({ poi: 5, route: 110 });

  // This context last saw route 0. Its load adds the 1 to the stored 5 and brings in the other's
  // 110.
  ui.add("poi", 1);
  await ui.load();
  expect(ui.read()).toMatchObject({ poi: 6, route: 110 });

  task.add("route", 1);
  await saved();
  const restarted = await context();
  restarted.add("poi", 1);
  await saved();
  restarted.add("poi", 1);
  expect(await restarted.load()).toMatchObject({ poi: 8, route: 111 });
  await saved();
  expect(await (await context()).load()).toMatchObject({ poi: 8, route: 111 });
});

test("saves once for many replies, and tells listeners then and after a reset", async () => {
  const { add, load, onChange, read, reset, total } = await context();
  webStorage().setItem("kv:qv_netusage", '{"map": 7, "voice": "x", "ad": null}');
  await load();
  const told = vi.fn();
  onChange(told);
  // `add` returns at once for these three, so no save is due and nobody is told.
  add("voice", 0);
  add("voice", -3);
  add("voice", undefined);
  await saved();
  expect(told).not.toHaveBeenCalled();
  // The first sets the timer, and the other nine find a save due.
  for (let i = 0; i < 10; i++) add("voice", 1);
  await saved();
  expect(told).toHaveBeenCalledTimes(1);
  expect(stored("qv_netusage")).toEqual({ map: 7, voice: 10, ad: 0, poi: 0, route: 0, other: 0 });
  await reset();
  expect([told.mock.calls.length, total(), Object.values(read())]).toEqual([2, 0, [0, 0, 0, 0, 0, 0]]);
  expect(stored("qv_netusage")).toEqual(read());
});

test("a damaged record of totals is replaced", async () => {
  webStorage().setItem("kv:qv_netusage", "{");
  const { add, load } = await context();
  add("ad", 3);
  expect(await load()).toMatchObject({ ad: 3, map: 0 });
  await saved();
  expect(stored("qv_netusage")).toMatchObject({ ad: 3 });
});

test.each([
  ["/say?text=x", "voice"],
  ["/ad", "ad"],
  ["/ads/bundle", "other"],
  ["/svc/navlog", "other"],
  ["/route-steps?from=1", "route"],
  ["/geo-labels", "poi"],
  ["/mtile/1/2/3", "map"],
  [undefined, "other"],
])("%s counts as %s", (path, category) => expect(catOf(path)).toBe(category));

// A negative length is not believed, so the text itself is measured: 3 bytes.
test.each([
  ["1234", "abc", 1234],
  ["-1", "abc", 3],
  [null, "é", 2],
  [null, "ก", 3],
  [null, "🚗", 4],
  [null, undefined, 0],
])("a reply with length %s and text %s has %i bytes", (announced, text, bytes) =>
  expect(sizeOf({ get: () => announced }, text)).toBe(bytes),
);

// 1048575 is one byte short of a megabyte, so it stays in KB and rounds up to 1024.
test.each([
  [1023, "1023 B"],
  [1536, "2 KB"],
  [1048575, "1024 KB"],
  [1048576, "1.0 MB"],
  [5.1 * 1048576, "5.1 MB"],
])("%i bytes read %s", (bytes, text) => expect(fmtBytes(bytes)).toBe(text));
