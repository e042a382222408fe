// The user's standing choices, each kept by its own feature: whatever is stored, something valid comes out.
import { expect, test, vi } from "vitest";
import { webStorage } from "../platform/browser/webStorage";
import { emptyPhone } from "../platform/testing/emptyPhone";

/**
 * Writes straight to the browser's storage under the `kv:` prefix, so the text lands exactly as
 * given, broken JSON included.
 */
const store = (values: Record<string, string>) => {
  for (const [key, value] of Object.entries(values)) webStorage().setItem(`kv:${key}`, value);
};

/** As a fresh script context reads it. */
async function everything() {
  // Drops the modules an earlier case has loaded, so that nothing they keep in memory hides what
  // is stored now. The imports below are dynamic for that reason and have to come after this call;
  // a static import at the top would keep its first instance.
  vi.resetModules();
  const { getMode } = await import("../guide/guideMode");
  const { getWorkflow } = await import("../guide/workflow");
  const { catPrefs } = await import("../drive/categoryPrefs");
  const { getCamMode, getSpdWarn } = await import("../nav/warningChoices");
  const { getVoice } = await import("../drive/voice/voicePref");
  const { getVehicle, mainDrivingVehicle } = await import("../drive/vehicle");
  const look = await import("../ui/theme/look");
  const { getTier } = await import("../account/tier");
  const { sugHidden, sugOff } = await import("../social/suggestions");
  const { storedFlag } = await import("../core/kept/stored");
  return {
    mode: await getMode(),
    workflow: (await getWorkflow()).map(({ k, on }) => (on ? k : `-${k}`)).join(" "),
    cats: await catPrefs.read(),
    cam: await getCamMode(),
    speed: await getSpdWarn(),
    voice: await getVoice(),
    vehicle: await getVehicle(),
    drives: await mainDrivingVehicle(),
    look: [await look.getTheme(), await look.getPalette(), await look.getSurface()],
    custom: await look.getCustom(),
    tier: await getTier(),
    people: [await sugOff(), await sugHidden()],
    flag: await Promise.all([false, true].map((def) => storedFlag("qv_splash", def).read())),
  };
}

emptyPhone();

/**
 * What each feature gives when it can use nothing of what is stored. `flag` reads one key twice,
 * with the fallbacks false and true: `[false, true]` means that the fallback itself comes back.
 */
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
 * The keys that are damaged together. `qv_splash` is not among them, so `flag` stays unset in
 * every damaged case.
 */
const ALL = [
  ..."mode workflow cats cam_mode spd_warn voice vehicle vehicle_picks theme surface".split(" "),
  ..."palette_custom tier sug_off sug_hidden".split(" "),
].map((name) => `qv_${name}`);

// Every row puts one and the same text under all keys of `ALL`, so each reader meets both broken
// JSON and sound JSON of a wrong shape. The last row uses real field names with wrong values,
// which a mere check for the field would let through.
test.each([
  ["nothing", undefined],
  ["no JSON", "{["],
  ["null", "null"],
  ["a number", "7"],
  ["a list of the wrong things", '[null, 5, {}, ["x"]]'],
  ["a record of the wrong things", '{"e": 5, "g": "x", "fuel": 7}'],
])("with %s stored every choice has its default", async (_, value) => {
  // `undefined` leaves the storage untouched, which is another case than the stored text "null" of
  // the third row.
  if (value !== undefined) store(Object.fromEntries(ALL.map((key) => [key, value])));
  expect(await everything()).toEqual(DEFAULTS);
});

test("what was stored is read back, the sound parts of a damaged record included", async () => {
  // The workflow shows how a list is mended: "objects" keeps its first place and stays off, its
  // second entry, the unknown "x" and the null are dropped, "place" without `on` counts as on, and
  // the absent "district" and "province" follow in their default order. Of the picks, "walk" is no
  // driving vehicle and "tank" is unknown, so `drives` becomes "moto".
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
  // The palette's name comes back as it was written, while the custom colour read from `FDD835` is
  // put in lower case with a `#`, and its unusable second part `zzz` becomes null. A stored "yes"
  // is no true flag: it gives false even where the fallback is true.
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
