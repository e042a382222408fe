/*
 * Checks the sets of settings by what ends up in storage and in the sources that screens read. A
 * test writes the stored texts through `phone`, calls `start` to load the store on them, switches
 * sets and then compares both sides. `start` loads the modules afresh, so a test imports other app
 * modules only after it; otherwise it would hold another instance than the store does.
 * `fakeServer` answers where categories or ready-made sets are asked for.
 */
import { expect, test, vi } from "vitest";
import { fakeServer } from "../../core/testing/fakeServer";
import { webStorage } from "../../platform/browser/webStorage";
import { emptyPhone } from "../../platform/testing/emptyPhone";
import type { BuiltinPreset } from "../api";

/**
 * `BEACH` wants the first one spoken, the second one near, and does not name the third.
 */
const CATS = ["cave", "fuel", "bars"].map((key) => ({ key, label: key.toUpperCase(), group: "service" }));

/**
 * Goes to the raw storage, past the store: `mode` is the record `kv:qv_mode`.
 */
const phone = {
  put: (values: Record<string, string>) => {
    for (const [key, value] of Object.entries(values)) webStorage().setItem(`kv:qv_${key}`, value);
  },
  get: (key: string) => webStorage().getItem(`kv:qv_${key}`),
  presets: () => JSON.parse(phone.get("presets") ?? "{}"),
};

/** The app as it starts on what is stored. */
async function start() {
  // Without this the import below would give the modules of the test before, with the state they
  // hold in memory.
  vi.resetModules();
  const store = await import("./presetStore");
  // What a screen does that shows them.
  store.activePreset.onChange(() => {});
  // The stored state may arrive after the import, so a test goes on only when the active id agrees
  // with it.
  await vi.waitFor(() => expect(store.activePreset.read().id).toBe(phone.get("preset") ?? ""));
  // Ids of saved sets are made from the clock, so tests find them by name.
  const idOf = (name: string) => store.presetList.read().find((preset) => preset.name === name)?.id ?? "";
  return { ...store, idOf, names: () => store.presetList.read().map(({ name }) => name) };
}

emptyPhone();

test("what was in force before a set can always be had back", async () => {
  phone.put({ mode: "companion", vehicle: "moto" });
  const { savePreset, applyPreset, deletePreset, activePreset, idOf, names } = await start();
  await savePreset("Roads");
  expect([names(), activePreset.read().name]).toEqual([["Roads"], ""]);
  const { set } = await import("../../core/kept/storage");
  await set("qv_mode", "guide");
  await set("qv_spd_warn", "off");

  const roads = idOf("Roads");
  expect(await applyPreset(roads)).toBe(true);
  expect(activePreset.read()).toEqual({ id: roads, name: "Roads" });
  // The set had nothing to say of the speed warning.
  expect([phone.get("mode"), phone.get("vehicle"), phone.get("spd_warn")]).toEqual([
    "companion",
    "moto",
    "off",
  ]);
  // `prev` holds what was in force just before the switch, with the later `guide` and not the
  // `companion` that was saved.
  expect(phone.presets().prev.v).toEqual({ qv_mode: "guide", qv_vehicle: "moto", qv_spd_warn: "off" });

  // Changed while "Roads" is active, so leaving that set keeps `bike` in it, while `prev` still
  // brings back `moto`.
  await set("qv_vehicle", "bike");
  await applyPreset("prev");
  expect([phone.get("mode"), phone.get("vehicle")]).toEqual(["guide", "moto"]);
  expect(phone.presets()[roads].v).toMatchObject({ qv_mode: "companion", qv_vehicle: "bike" });

  await deletePreset("prev");
  expect([activePreset.read().id, names()]).toEqual(["", ["Roads"]]);
  expect(await applyPreset("gone")).toBe(false);
  // No set is active after the deletion, so the settings in force are kept in a new `prev`: two
  // names again.
  await applyPreset(roads);
  expect(names()).toHaveLength(2);
});

// The second switch must wait for the first. If they overlapped, one could take a half-written
// mixture of both sets as the settings in force and keep it in the wrong set.
test("two sets switched on at the same instant leave each its own settings", async () => {
  const snapshot = (mode: string, vehicle: string) => ({ qv_mode: mode, qv_vehicle: vehicle });
  const a = { id: "pa", name: "A", at: 1, v: snapshot("guide", "car") };
  const b = { id: "pb", name: "B", at: 1, v: snapshot("companion", "moto") };
  phone.put({
    presets: JSON.stringify({ pa: a, pb: b }),
    preset: "pa",
    ...{ mode: "guide", vehicle: "car" },
  });
  const { applyPreset, activePreset } = await start();
  await Promise.all([applyPreset("pb"), applyPreset("pa")]);
  expect(activePreset.read().name).toBe("A");
  expect(phone.presets()).toMatchObject({ pa: { v: a.v }, pb: { v: b.v } });
  expect([phone.get("mode"), phone.get("vehicle")]).toEqual(["guide", "car"]);
});

test("who keeps a copy of a setting hears of the set, and map looks of older versions still count", async () => {
  const old = {
    id: "pa",
    name: "A",
    at: 1,
    v: { qv_mapstyle: "night", qv_mode: "companion", qv_cats: "{}" },
  };
  // Only "A" can be read: `broken` is no object and `half` has no name. Neither may spoil the rest
  // of the list.
  phone.put({ presets: JSON.stringify({ pa: old, broken: "x", half: { id: "half" } }) });
  const { applyPreset, names } = await start();
  await vi.waitFor(() => expect(names()).toEqual(["A"]));
  const told = vi.fn();
  (await import("../../drive/categories")).onChange(() => told("categories"));
  (await import("../../map/style/mapStyles")).onChange(() => told("map"));
  phone.put({ vehicle: "moto" });
  await applyPreset("pa");
  // The set is older than the setting.
  expect(phone.get("vehicle")).toBe("moto");
  // It matters who was told, not how often or in which order, hence the sets.
  expect(new Set(told.mock.calls.flat())).toEqual(new Set(["categories", "map"]));
  // The old style `night` is split in two: the type `street` and the scheme `night`.
  expect([phone.get("mapstyle"), phone.get("mapscheme")]).toEqual(["street", "night"]);
  const { memory } = await import("../../guide/memory");
  // Follows from the mode `companion` in the set, which `takeEffect` passes on.
  expect(memory.optedIn).toBe(true);
});

/**
 * `unheard` is not among `CATS`, so it must not turn up in the stored switches. What is undefined
 * here has to stay as the user has it.
 */
const BEACH: BuiltinPreset = {
  ...{ id: "beach", name: "Пляж", hint: undefined, emoji: undefined },
  ...{ voice: ["cave", "unheard"], near: ["fuel"], map: [] },
  ...{ mode: undefined, cam: "all", vehicle: undefined, mapStyle: "light" },
};

test("a ready-made set changes what it speaks of, and becomes a set of one's own", async () => {
  fakeServer(({ path }) => (path.startsWith("/cats") ? { json: CATS } : "down"));
  phone.put({ mode: "companion", workflow: "[]", cats: '{"bars":{"v":true}}' });
  const { applyBuiltin, activePreset } = await start();
  await applyBuiltin(BEACH);
  // Every listed category is written anew: `bars` was spoken before, but the set does not name it,
  // so all its switches go off.
  expect(JSON.parse(phone.get("cats") ?? "")).toEqual({
    cave: { v: true, n: false, m: false },
    fuel: { v: false, n: true, m: false },
    bars: { v: false, n: false, m: false },
  });
  // The mode is not named by the set and stays. The old style `light` becomes `street` with the
  // scheme `day`.
  expect(["mode", "cam_mode", "workflow", "mapstyle", "mapscheme"].map(phone.get)).toEqual([
    ...["companion", "all", "[]", "street", "day"],
  ]);
  expect(activePreset.read()).toEqual({ id: "b_beach", name: "Пляж" });
  expect(phone.presets().b_beach.v.qv_cats).toBe(phone.get("cats"));
  expect(phone.presets().prev.v.qv_cats).toBe('{"bars":{"v":true}}');
});

test("who never chose anything has the defaults back after a ready-made set", async () => {
  fakeServer(({ path }) => (path.startsWith("/cats") ? { json: CATS } : "down"));
  const { applyBuiltin, applyPreset, savePreset, idOf } = await start();
  const { prefsFor } = await import("../../drive/categories");
  // Saved while nothing is stored, so the set is empty at first. `applyBuiltin` then has to add
  // the defaults to it, or switching back to it would leave those of `BEACH` in force.
  await savePreset("Mine");
  await applyBuiltin(BEACH);
  for (const id of ["prev", idOf("Mine")]) {
    await applyPreset("b_beach");
    expect((await prefsFor())["fuel"]).toEqual({ v: false, n: true, m: false });
    await applyPreset(id);
    expect((await prefsFor())["fuel"]).toEqual({ v: true, n: true, m: true });
    // The mode is still null, as `BEACH` names none and so no default was written down for it.
    expect(["mode", "cam_mode", "mapstyle", "mapscheme"].map(phone.get)).toEqual([
      ...[null, "over", "street", "auto"],
    ]);
  }
});

// With an empty list the switches would be saved as an empty record, and the user's choice for
// `bars` would be lost.
test("without a list of categories a ready-made set leaves their switches alone", async () => {
  fakeServer(() => "down");
  phone.put({ cats: '{"bars":{"v":true}}' });
  const { applyBuiltin } = await start();
  await applyBuiltin(BEACH);
  expect(phone.get("cats")).toBe('{"bars":{"v":true}}');
});

test("ready-made sets: odd ones are left out, and an extra language has its own names", async () => {
  // The number 7 becomes the text "7", and a `voice` that is no list becomes an empty one. The
  // entries added below lack an id or a usable name and are dropped.
  const items = [
    { id: "city", name: "Город", hint: "Улицы" },
    { id: 7, name: "Новый", voice: "cave" },
  ];
  fakeServer(() => ({
    json: { items: [...items, { id: "x" }, { name: "y" }, null, { id: "z", name: " " }] },
  }));
  // The sets are asked for in Russian, yet `city` gets its name and hint from the app's own
  // Armenian texts. "7" has none there and keeps the server's name.
  phone.put({ lang: "hy" });
  const { fetchBuiltin } = await start();
  await (await import("../../core/language")).initLang();
  const found = (await fetchBuiltin("ru")) as readonly BuiltinPreset[];
  expect(found.map(({ id, name, hint, voice }) => [id, name, hint, voice])).toEqual([
    ["city", "Քաղաքում", expect.stringMatching(/[ա-և]/), []],
    ["7", "Новый", undefined, []],
  ]);
  // A reply without `items` is a refusal, which `fetchBuiltin` hands on as it is.
  fakeServer(() => ({ json: [] }));
  expect(await fetchBuiltin("ru")).toEqual({ error: "bad_json" });
});
