/*
 * Stores a custom palette and reads it back: capitals come out lower-case, and the stored text has
 * no "#".
 */
import { expect, test } from "vitest";
import { webStorage } from "../../platform/browser/webStorage";
import { getCustom, setCustom } from "./look";

test("a custom palette survives its stored form", async () => {
  await setCustom({ a: "#FDD835", r: "#4c9bff" });
  expect(await getCustom()).toEqual({ a: "#fdd835", r: "#4c9bff" });
  expect(webStorage().getItem("kv:qv_palette_custom")).toBe("custom:fdd835:4c9bff");
});
