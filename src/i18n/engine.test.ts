/*
 * Checks how the stored language and the phone's locale settle the interface and content
 * languages, and what the engine then shows, speaks and picks. Tests go through `context`, which
 * starts the language and engine modules anew, so that neither the chosen language nor the cache
 * of found rows passes from one test to the next.
 */
import { expect, test, vi } from "vitest";
import { webStorage } from "../platform/browser/webStorage";
import { emptyPhone } from "../platform/testing/emptyPhone";
import type { TextParams } from "./engine";

/**
 * The store and the locale must be set before `initLang` runs. A `stored` of null leaves the key
 * out, as on a first start.
 */
async function context(stored: string | null, locale = "pt_BR") {
  vi.resetModules();
  webStorage().clear();
  if (stored !== null) webStorage().setItem("kv:qv_lang", stored);
  const { deviceControls } = await import("../platform/device.web");
  deviceControls.locale = locale;
  const language = await import("../core/language");
  await language.initLang();
  return { ...language, ...(await import("./engine")) };
}

emptyPhone();

// An unknown stored code ends at Russian, whereas with nothing stored the phone's locale decides,
// in either case and with either separator. Spanish and Armenian are interface languages only, so
// their content comes in English and Russian.
test.each([
  ["th", "pt_BR", "th", "th"],
  ["xx", "pt_BR", "ru", "ru"],
  [null, "es_ES", "es", "en"],
  [null, "EN-us", "en", "en"],
  ["hy", "en_US", "hy", "ru"],
])("stored %s on a %s phone: interface %s, content %s", async (stored, locale, ui, content) => {
  const { uiLang, lang } = await context(stored, locale);
  expect([uiLang(), lang()]).toEqual([ui, content]);
});

// No reset comes between, so the second `initLang` runs on the same module state and must keep
// what the first one read.
test("a language that was read at the start stays, though the phone's store fails a moment later", async () => {
  const { initLang, uiLang } = await context("th");
  const { keyValueControls } = await import("../platform/keyValue.web");
  keyValueControls.broken.read = true;
  await initLang();
  expect(uiLang()).toBe("th");
});

test("an extra language labels the screens, but speech stays in its content language", async () => {
  const { t, inSpeech, gram } = await context("hy");
  expect(t("man_turn_left")).toMatch(/[ա-և]/);
  expect(inSpeech(() => t("man_turn_left"))).toMatch(/^[А-Яа-я ]+$/);
  // `inSpeech` puts its flag back in a `finally`. Without that, the next lookup on the screen
  // would still give the Russian text.
  const failing = () => {
    throw new Error("no text");
  };
  expect(() => inSpeech(failing)).toThrow("no text");
  expect(t("man_turn_left")).toMatch(/[ա-և]/);
  // This key has no Armenian text, so the screen falls back to Russian, the content language.
  expect(t("hw_home")).toMatch(/[А-Яа-я]/);
  expect([gram().km(2), inSpeech(() => gram().km(2))]).toEqual(["կիլոմետր", "километра"]);
});

// The spaces before a picture go with it and those after it stay, which leaves exactly one space
// before 300. Digits must survive, though Unicode counts them as emoji characters.
test("no voice reads out the pictures in a name", async () => {
  const { speak } = await context("ru");
  const spoken = (["ru", "en", "th"] as const).map((code) => speak("Bar 7 🍹👍🏽, ☀️ 🇹🇭 300", code));
  expect(spoken).toEqual(["Бар 7, 300", "Bar 7, 300", "Bar 7, 300"]);
});

// These keys are in no table, so `t` returns the key itself and it serves as the template. Zero is
// written, null becomes empty, and `$&` stays literal because the replacement is a function. A
// placeholder inside a value is filled if its name comes later: `{n}` brings in `{m}`, which then
// becomes 2.5.
test("placeholders are filled literally, one after the other", async () => {
  const t: (key: string, params?: TextParams) => string = (await context("en")).t;
  expect(t("{n} {w}", { n: 0 })).toBe("0 {w}");
  expect(t("{n} {w}", { n: null })).toBe(" {w}");
  expect(t("{n}", { n: "$& {m}", m: 2.5 })).toBe("$& 2.5");
  expect(t("no_such_key", { n: 1 })).toBe("no_such_key");
  expect(t("constructor")).toBe("constructor");
});

// Setting the current language again tells nobody, and a listener that throws must not keep the
// next one from hearing.
test("changing the language tells everybody once, and the next start remembers it", async () => {
  const { setLang, onLangChange, uiLang } = await context("ru");
  const heard: string[] = [];
  onLangChange(() => {
    throw new Error("a broken screen");
  });
  onLangChange(() => heard.push(uiLang()));
  await setLang("ru");
  await setLang("az");
  expect(heard).toEqual(["az"]);
  expect(webStorage().getItem("kv:qv_lang")).toBe("az");
});

// Only null or undefined moves on to the next language: an empty Thai text counts as found.
test("a server object's text comes in the content language, else in English, else in Russian", async () => {
  const { pickLang } = await context("th");
  expect(pickLang({ ru: "р", en: "e" })).toBe("e");
  expect(pickLang({ en: "e", th: "" })).toBe("");
  expect(pickLang({ ru: "р" })).toBe("р");
  expect(pickLang(null)).toBeNull();
});
