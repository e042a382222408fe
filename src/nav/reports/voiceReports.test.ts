import { expect, test, vi } from "vitest";
import { webStorage } from "../../platform/browser/webStorage";
import { emptyPhone } from "../../platform/testing/emptyPhone";

async function newPhone(lang = "en") {
  webStorage().clear();
  webStorage().setItem("kv:qv_lang", lang);
  vi.resetModules();
  const { permissions } = await import("../../platform/browser/permissions");
  const { recogniserControls: phone } = await import("../../platform/recogniser.web");
  const { phoneLog } = await import("../../platform/browser/phone");
  await (await import("../../core/language")).initLang();
  const voice = await import("./voiceReports");
  const told: string[] = [];
  const start = () => voice.start((kind) => told.push(kind), told.push.bind(told));
  return { permissions, phone, phoneLog, voice, told, start };
}

emptyPhone();

test.each([
  ["ru", "ru-RU", "тут большая пробка впереди", "jam"],
  ["ru", "ru-RU", "осторожно авария", "accident"],
  ["ru", "ru-RU", "прямо впереди авария", "accident"],
  ["ru", "ru-RU", "яма прямо на дороге", "pit"],
  ["en", "en-US", "there is a camera here", "camera"],
  ["en", "en-US", "the road is flooded", "water"],
  ["th", "th-TH", "ข้างหน้า รถติด มาก", "jam"],
  ["th", "th-TH", "มี อุบัติเหตุ", "accident"],
])("a report by voice in %s", async (lang, locale, words, kind) => {
  const { start, phone, phoneLog, voice, told } = await newPhone(lang);
  expect(await start()).toBe(true);
  phone.hear(words);
  expect(told).toEqual([kind]);
  expect(phoneLog("listened")).toMatchObject([{ language: locale }]);
  expect([voice.isRunning(), phone.isListening()]).toEqual([false, false]);
});

test("the phone's own warning is no report", async () => {
  const { start, phone, told } = await newPhone();
  const { say } = await import("../../drive/voice/voiceQueue");
  await start();
  say("Speed camera ahead, In 300 meters");
  await vi.advanceTimersByTimeAsync(500);
  phone.hear("speed camera ahead");
  expect(told).toEqual([]);
  await vi.advanceTimersByTimeAsync(10_000);
  phone.hear("there is a camera");
  expect(told).toEqual(["camera"]);
});

test("what is not understood may be said again, and after a long silence nobody listens", async () => {
  const { start, phone, voice, told, phoneLog } = await newPhone();
  await start();
  phone.hear("hello there");
  expect(told).toEqual(["Didn't catch that - say it again or tap a button"]);
  await vi.advanceTimersByTimeAsync(60_000);
  expect(phoneLog("listened")).toHaveLength(7);
  expect([told.length, voice.isRunning()]).toEqual([1, false]);
});

test.each([
  ["network", "Voice needs a connection - tap a button"],
  ["language-not-supported", "This phone has no speech recognition - tap a button"],
  ["busy", "Voice input unavailable - tap a button"],
])("the driver learns why nobody listens: %s", async (code, message) => {
  const { start, phone, voice, told } = await newPhone();
  await start();
  phone.fail(code);
  await vi.advanceTimersByTimeAsync(20_000);
  expect([told, voice.isRunning(), phone.isListening()]).toEqual([[message], false, false]);
});

test("nobody listens without being allowed to, or after the choice was closed", async () => {
  const refused = await newPhone();
  refused.permissions.set("microphone", "blocked");
  expect(await refused.start()).toBe(false);
  expect(refused.told).toEqual(["Microphone is blocked - allow it in the app settings"]);

  const closed = await newPhone();
  const starting = closed.start();
  closed.voice.stop();
  expect(await starting).toBe(false);
  expect([closed.phone.isListening(), closed.told]).toEqual([false, []]);
});
