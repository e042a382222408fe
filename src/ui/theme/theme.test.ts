/*
 * Checks what the theme hands out: palettes by stored key and by day or night, the fitting of a
 * user's own colours, and two small helpers. The day palette also depends on the surface last set,
 * which the tests share and the hook below puts back. `toMatchObject` compares only the listed
 * fields, while `toBe` demands the very same object.
 */
import { afterEach, expect, test } from "vitest";
import { clampFs, DARK, fitCustom, font, LIGHT, paletteFor, setSurface, withAlpha } from "./index";

afterEach(() => setSurface("white"));

test("own colours move until they can be read, and no further", () => {
  const onMap = { casingDark: "#00084d", casingLight: "#000d7a", mapAccent: "#6b7bff" };
  // Day and night share these; only the route differs, lightened to "#7d8bff" in the dark.
  const seed = { accent: "#6b7bff", accentInk: "#ffffff", accentPaid: "#4f5bbd", ...onMap };
  expect(paletteFor("custom:6b7bff", true)).toMatchObject({ ...seed, route: "#7d8bff" });
  expect(paletteFor("custom:6b7bff", false)).toMatchObject({ ...seed, route: "#6b7bff" });

  expect(paletteFor("custom:fdd835", true)).toMatchObject({ accent: "#fdd835", accentInk: "#332b0b" });
  expect(paletteFor("custom:fdd835", false)).toMatchObject({
    accent: "#a28a22",
    accentInk: "#ffffff",
    route: "#a28a22",
  });

  expect(fitCustom("#ffffff")).toMatchObject({ night: "#ffffff", nightShifted: false, dayShifted: true });
  expect(fitCustom("#000000")).toMatchObject({ day: "#000000", nightShifted: true, dayShifted: false });
});

test("the surface changes the day palette only", () => {
  expect(paletteFor(null, false)).toMatchObject({
    bg: "#ffffff",
    card: "#ffffff",
    accent: "#4f5fef",
    softInk: "#4c5be5",
    softLine: "transparent",
    ghostBg: "#f0f2f5",
  });
  expect(paletteFor("amber", true)).toBe(DARK);
  setSurface("classic");
  expect(paletteFor("amber", false)).toBe(LIGHT);
  expect(paletteFor("amber", true)).toBe(DARK);
});

test("the same colours are the same object, however many others are shown beside them", () => {
  const keys = ["amber", "custom:fdd835", "coral", "custom:e91e63:00bfa5"];
  const draw = () => keys.flatMap((key) => [paletteFor(key, false), paletteFor(key, true)]);
  const before = draw();
  // The second round must return the first round's eight objects, not equal copies.
  draw().forEach((palette, index) => void expect(palette).toBe(before[index]));
});

test("a key that names no colours gives the default theme", () => {
  for (const key of ["magenta", "custom:12345", "custom:", null])
    expect(paletteFor(key, true)).toBe(paletteFor("indigo", true));
  // An unreadable route is dropped without losing the accent, and the case of digits does not
  // matter.
  expect(paletteFor("custom:6b7bff:zzz", true)).toBe(paletteFor("custom:6B7BFF", true));
});

test("measures keep within their bounds", () => {
  // 5.5% of 300 is 16.5, raised to 18; of 360 it is 19.8, rounded to 20; of 600 it is 33, held at
  // 26.
  expect([300, 360, 600].map((width) => clampFs(18, 5.5, 26, width))).toEqual([18, 20, 26]);
  expect(font("900")).toEqual(font());
  expect(withAlpha("#000000", 0.6)).toBe("rgba(0,0,0,0.6)");
});
