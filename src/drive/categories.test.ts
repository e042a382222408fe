/*
 * Runs the category list and its switches against a faked server and the browser's storage.
 * `context` loads the modules anew, so each call stands for a start of the app: what was in memory
 * is gone, what was stored remains. A test therefore prepares storage before it calls `context`,
 * and can replace the server at any point to show whether an answer came from memory, storage or
 * network.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { type Answer, fakeServer } from "../core/testing/fakeServer";
import { webStorage } from "../platform/browser/webStorage";
import { emptyPhone } from "../platform/testing/emptyPhone";

/**
 * The gaps are deliberate cases: `pharmacy` has no section, `unknown` no group, and `pier` not
 * even a label.
 */
const LISTS: Readonly<Record<string, unknown>> = {
  ru: [
    { key: "cave", label: "Пещеры", emoji: "🦇", group: "stream", sect: "Природа", extra: 1 },
    { key: "fuel", label: "Заправки", emoji: "⛽", group: "service", sect: "В дороге" },
    { key: "pharmacy", label: "Аптеки", group: "service" },
    { key: "unknown", label: "Новое" },
  ],
  en: [{ key: "cave", label: "Caves", group: "stream" }, { key: "pier" }],
};
/**
 * The path ends in the language asked for; one without a list here gets an empty answer, which is
 * neither adopted nor kept.
 */
const answers = ({ path }: { path: string }): Answer => ({ json: LISTS[path.slice(-2)] ?? [] });

async function context() {
  // Without this the imports below would give the same modules again, with the list still in
  // memory.
  vi.resetModules();
  const language = await import("../core/language");
  // Has to be over before anything loads, since the list is asked for in the language that is set
  // by then.
  await language.initLang();
  return { language, categories: await import("./categories") };
}

emptyPhone();
beforeEach(() => {
  webStorage().setItem("kv:qv_lang", "ru");
});

test("the switches follow the kind of category until the user sets them, and survive a restart", async () => {
  fakeServer(answers);
  const { categories } = await context();
  // `cave` is told along the way, so it is spoken of; `fuel` is a service that is spoken of as
  // well; `pharmacy` is only listed nearby.
  expect(await categories.prefsFor()).toEqual({
    cave: { v: true, n: false, m: true },
    fuel: { v: true, n: true, m: true },
    pharmacy: { v: false, n: true, m: true },
    unknown: { v: false, n: false, m: true },
  });
  const told = vi.fn();
  categories.onChange(told);
  // Once an entry is stored, a missing `v` or `n` counts as off and a missing `m` as the standard:
  // `fuel` loses its place nearby but stays on the map. `gone` is not in the list and never shows
  // up.
  await categories.save({ cave: { v: false, n: true, m: false }, fuel: { v: true }, gone: { v: true } });
  expect(told).toHaveBeenCalledOnce();
  const later = (await context()).categories;
  expect([await later.voiceCats(), await later.nearCats(), await later.mapCats()]).toEqual([
    ["fuel"],
    ["cave", "pharmacy"],
    ["fuel", "pharmacy", "unknown"],
  ]);
});

test("two switches pressed at the same instant both count, and without categories none is lost", async () => {
  fakeServer(answers);
  const { categories } = await context();
  const press = (key: string, to: object) =>
    categories.changeSwitches((now) => ({ ...now, [key]: { v: false, n: false, m: false, ...to } }));
  // Both start before either is stored; each change is applied to what is stored at its turn, so
  // the second keeps what the first wrote.
  await Promise.all([press("cave", { n: true }), press("fuel", { v: true })]);
  expect(await categories.prefsFor()).toMatchObject({
    cave: { v: false, n: true },
    fuel: { v: true, n: false },
  });
  expect(categories.switches.read()).toEqual(await categories.prefsFor());

  fakeServer(() => "down");
  webStorage().removeItem("kv:qv_cats_reg_ru");
  // With no list at hand the change is not even called; otherwise its empty result would replace
  // the stored choice.
  await (await context()).categories.changeSwitches(() => ({}));
  expect(webStorage().getItem("kv:qv_cats")).toContain("cave");
});

test("the list is there without a network once it was loaded", async () => {
  const asked = fakeServer(answers);
  const first = (await context()).categories;
  // Three readers at once share the one request under way, and the later `load` finds the list in
  // memory.
  await Promise.all([first.load(), first.voiceCats(), first.mapCats()]);
  await first.load();
  expect(asked).toHaveLength(1);
  fakeServer(() => "down");
  const offline = (await context()).categories;
  expect(offline.list()).toEqual([]);
  // The very same array, not just an equal one: a screen would take a new one for a change each
  // time.
  expect(offline.list()).toBe(offline.list());
  expect(await offline.load()).toEqual(first.list());
  // A kept list that cannot be parsed counts as none, and with the server down the result is
  // empty, not an error.
  webStorage().setItem("kv:qv_cats_reg_ru", "{");
  expect(await (await context()).categories.voiceCats()).toEqual([]);
});

test("labels follow the interface language, the list the content language", async () => {
  const asked = fakeServer(answers);
  const { language, categories } = await context();
  categories.start();
  await categories.load();
  await language.setLang("hy");
  await categories.load();
  expect([categories.labelOf("cave"), categories.labelOf("unknown")]).toEqual(["Քարանձավներ", "Новое"]);
  expect(categories.list()[0]).toMatchObject({ sect: "Բնություն", extra: 1 });
  // Only the labels changed to the extra language; they were put over the list at hand, without a
  // second request.
  expect(asked).toHaveLength(1);
  const { networkControls } = await import("../platform/network.web");
  networkControls.offline();
  (await import("../core/asking/netState")).start();
  fakeServer(() => "down");
  await language.setLang("en");
  await categories.load();
  expect(categories.labelOf("cave")).not.toBe("Caves");
  fakeServer(answers);
  networkControls.online();
  await vi.waitFor(() => expect(categories.labelOf("cave")).toBe("Caves"));
  // `webcams` has a fixed text; `fuel` is missing from the English list and `pier` has an empty
  // label there, so both fall back to their keys.
  expect(["webcams", "fuel", "pier"].map(categories.labelOf)).toEqual(["Live Cameras", "fuel", "pier"]);
  expect([categories.emojiOf("webcams"), categories.emojiOf("fuel")]).toEqual(["📹", ""]);
});

test("a list that arrives after the language has changed is kept for later", async () => {
  const { language, categories } = await context();
  const arrive: (() => void)[] = [];
  vi.stubGlobal("fetch", async (address: string) => {
    // Holds back the Russian answer until the test lets it go, after the English list is in use.
    if (address.endsWith("ru")) await new Promise<void>((resolve) => arrive.push(resolve));
    return new Response(JSON.stringify(LISTS[address.slice(-2)]));
  });
  const late = categories.load();
  await vi.waitFor(() => expect(arrive).toHaveLength(1));
  await language.setLang("en");
  await categories.load();
  arrive[0]?.();
  await late;
  expect(categories.labelOf("cave")).toBe("Caves");
  expect(webStorage().getItem("kv:qv_cats_reg_ru")).toContain("Пещеры");
});

test("back in a language, its kept list shows while the server is still being asked", async () => {
  webStorage().setItem("kv:qv_cats_reg_ru", JSON.stringify(LISTS["ru"]));
  const { language, categories } = await context();
  // The Russian request never ends, so `load` must not be awaited for it; the label can only come
  // from the kept list.
  vi.stubGlobal("fetch", (address: string) =>
    address.endsWith("ru")
      ? new Promise(() => {})
      : Promise.resolve(new Response(JSON.stringify(LISTS["en"]))),
  );
  void categories.load();
  await language.setLang("en");
  await categories.load();
  await language.setLang("ru");
  void categories.load();
  await vi.waitFor(() => expect(categories.labelOf("cave")).toBe("Пещеры"));
});

test("who reads Thai sees every name on the map", async () => {
  const { language, categories } = await context();
  // Imported after `context`, so that it is the same instance that the categories read.
  await (await import("../core/kept/switches")).switches.readable.write(true);
  expect(await categories.readableOnly()).toBe(true);
  await language.setLang("th");
  expect(await categories.readableOnly()).toBe(false);
});
