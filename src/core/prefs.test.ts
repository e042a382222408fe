/*
 * Checks what the preferences give when the stored values are absent, damaged or sound, and what
 * their setters leave behind. Tests either plant raw text in the browser's storage before the
 * module is loaded, or call the setters of a freshly loaded one. `everything` gathers the choices
 * into one record, so that a single comparison covers them.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { webStorage } from "../platform/browser/webStorage";

/** A fresh script context over the same phone. */
async function context() {
  // Without this the import would return the module already loaded, with whatever it holds in
  // memory from an earlier test.
  vi.resetModules();
  return import("./prefs");
}
/**
 * Bypasses the setters, so that damaged text can be stored as well.
 */
const store = (values: Record<string, string>) => {
  for (const [key, value] of Object.entries(values)) webStorage().setItem(`kv:${key}`, value);
};
async function everything() {
  const p = await context();
  return {
    mode: await p.getMode(),
    workflow: (await p.getWorkflow()).map(({ k, on }) => (on ? k : `-${k}`)).join(" "),
    cats: await p.getCatPrefs(),
    cam: await p.getCamMode(),
    speed: await p.getSpdWarn(),
    voice: await p.getVoice(),
    vehicle: await p.getVehicle(),
    drives: await p.mainDrivingVehicle(),
    look: [await p.getTheme(), await p.getPalette(), await p.getSurface()],
    custom: await p.getCustom(),
    tier: await p.getTier(),
    people: [await p.sugOff(), await p.sugHidden()],
    flag: [await p.getFlag("qv_splash"), await p.getFlag("qv_splash", true)],
  };
}

beforeEach(() => webStorage().clear());

const DEFAULTS = {
  mode: "guide",
  workflow: "place district province objects",
  cats: {},
  cam: "over",
  speed: "on",
  voice: { e: "phone", g: "m" },
  vehicle: "car",
  drives: "car",
  look: ["auto", "indigo", "white"],
  custom: { a: "#6b7bff", r: null },
  tier: "free",
  people: [false, []],
  flag: [false, true],
};
/**
 * `qv_splash` and `qv_palette` are not in this list and stay absent in every row, so the flag
 * still shows its fallback.
 */
const ALL = [
  ..."mode workflow cats cam_mode spd_warn voice vehicle vehicle_picks theme surface".split(" "),
  ..."palette_custom tier sug_off sug_hidden".split(" "),
].map((name) => `qv_${name}`);

test.each([
  ["nothing", undefined],
  ["no JSON", "{["],
  ["null", "null"],
  ["a number", "7"],
  ["a list of the wrong things", '[null, 5, {}, ["x"]]'],
  ["a record of the wrong things", '{"e": 5, "g": "x", "fuel": 7}'],
])("with %s stored every choice has its default", async (_, value) => {
  if (value !== undefined) store(Object.fromEntries(ALL.map((key) => [key, value])));
  expect(await everything()).toEqual(DEFAULTS);
});

// In the workflow the first "objects" wins and stays off, "x" and null are dropped, and the two
// missing steps follow, switched on. "tank" is no vehicle and walking is not driving, which leaves
// "moto". A stored flag beats the fallback: "yes" reads as false even where true is the fallback.
test("what was stored is read back, the sound parts of a damaged record included", async () => {
  store({
    qv_mode: "companion",
    qv_workflow: '[{"k":"objects","on":false},{"k":"place"},{"k":"objects"},{"k":"x"},null]',
    qv_cats: '{"fuel":{"v":true},"bank":null}',
    qv_cam_mode: "all",
    qv_spd_warn: "off",
    qv_voice: '{"e":"","g":"f"}',
    qv_vehicle: "walk",
    qv_vehicle_picks: '["walk","moto","tank"]',
    qv_theme: "dark",
    qv_palette: "custom:FDD835",
    qv_surface: "classic",
    qv_palette_custom: "custom:FDD835:zzz",
    qv_tier: "pro",
    qv_sug_off: "1",
    qv_sug_hidden: '["a","",3]',
    qv_splash: "yes",
  });
  expect(await everything()).toEqual({
    mode: "companion",
    workflow: "-objects place district province",
    cats: { fuel: { v: true } },
    cam: "all",
    speed: "off",
    voice: { e: "phone", g: "f" },
    vehicle: "walk",
    drives: "moto",
    look: ["dark", "custom:FDD835", "classic"],
    custom: { a: "#fdd835", r: null },
    tier: "pro",
    people: [true, ["a"]],
    flag: [false, false],
  });
});

// One pick each leaves the car in place; at two each, or three each, the vehicle picked last wins.
test.each([
  ["car moto", "car"],
  ["car moto moto", "moto"],
  ["car moto car moto", "moto"],
  ["walk walk walk bike bike bike", "bike"],
] as const)("after the picks %s the user drives: %s", async (picks, vehicle) => {
  const { getVehicle, mainDrivingVehicle, pickVehicleInSettings, pickVehicleOnRoute } = await context();
  const codes = picks.split(" ") as ("car" | "moto" | "walk" | "bike")[];
  // The picks start together, so each must wait for the one before: two that read the same stored
  // state would lose a pick.
  await Promise.all(codes.map(pickVehicleOnRoute));
  expect(await getVehicle()).toBe(vehicle);
  // One choice in the settings is enough. The driving vehicle is then the car even after two picks
  // of "moto", so earlier picks no longer count.
  await pickVehicleInSettings("bike");
  expect([await getVehicle(), await mainDrivingVehicle()]).toEqual(["bike", "car"]);
});

test("hides the latest 200 people, each once", async () => {
  const { clearSugHidden, hideSugPerson, sugHidden } = await context();
  await Promise.all(Array.from({ length: 201 }, (_, i) => hideSugPerson(`p${i}`)));
  // 201 people are one too many, so p0 has gone. Hiding p5 again neither adds an entry nor moves
  // it: p200 stays last.
  await hideSugPerson("p5");
  const hidden = await sugHidden();
  expect([hidden.length, hidden[0], hidden.at(-1)]).toEqual([200, "p1", "p200"]);
  await clearSugHidden();
  expect(await sugHidden()).toEqual([]);
});

test("a custom palette survives its stored form", async () => {
  const { getCustom, setCustom } = await context();
  await setCustom({ a: "#FDD835", r: "#4c9bff" });
  expect(await getCustom()).toEqual({ a: "#fdd835", r: "#4c9bff" });
  // The stored form has no "#" and is in lower case; reading puts the "#" back.
  expect(webStorage().getItem("kv:qv_palette_custom")).toBe("custom:fdd835:4c9bff");
});
