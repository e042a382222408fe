/*
 * Saves names as the profile gives them and reads back the form for each voice language. Modules
 * are loaded anew before each step, so the forms must come from storage.
 */
import { expect, test, vi } from "vitest";
import { webStorage } from "../../platform/browser/webStorage";
import { emptyPhone } from "../../platform/testing/emptyPhone";

async function context() {
  vi.resetModules();
  return import("./spokenName");
}
const forms = async () => {
  const { nameFor } = await context();
  return [await nameFor("ru"), await nameFor("en"), await nameFor("th")];
};

emptyPhone();

// The limit of 30 characters holds before and after transliteration: 40 x become 30, then 60
// Russian letters, cut to 15 pairs. An emoji counts as one.
test.each([
  ["  Мир ", ["Мир", "Mir", "Mir"]],
  ["Jet", ["Джет", "Jet", "Jet"]],
  ["นก", ["", "", "นก"]],
  ["นก Аня", ["นก Аня", "นก Ania", "นก Ania"]],
  ["x".repeat(40), ["кс".repeat(15), "x".repeat(30), "x".repeat(30)]],
  [`${"о".repeat(29)}🌸!`, [`${"о".repeat(29)}🌸`, `${"o".repeat(29)}🌸`, `${"o".repeat(29)}🌸`]],
])("the name %s is said in Russian, English and Thai as %j, also after a restart", async (name, expected) => {
  // Leaves forms in all three languages, which the next name must replace or remove: a purely Thai
  // one empties Russian and English.
  await (await context()).syncFromProfile("Petr");
  await (await context()).syncFromProfile(name);
  await (await context()).syncFromProfile(" ");
  await (await context()).syncFromProfile(undefined);
  expect(await forms()).toEqual(expected);
});

test("a missing form is made from another one and then stays", async () => {
  webStorage().setItem("kv:qv_name_ru", "Аня");
  expect(await forms()).toEqual(["Аня", "Ania", "Ania"]);
  webStorage().setItem("kv:qv_name_ru", "Юра");
  expect(await forms()).toEqual(["Юра", "Ania", "Ania"]);
});
