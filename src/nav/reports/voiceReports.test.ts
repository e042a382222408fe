/*
 * Feeds words and errors to the phone's recogniser and checks what reaches the driver and whether
 * anybody still listens. `newPhone` loads the modules afresh, because `voiceReports` keeps the
 * current listening and the last echo in module state. Kinds and messages land in one `told`
 * array, so a test also sees that nothing else was said.
 */
import { expect, test, vi } from "vitest";
import { webStorage } from "../../platform/browser/webStorage";
import { emptyPhone } from "../../platform/testing/emptyPhone";
import { matchKind } from "./reportVoiceKeywords";

async function newPhone(lang = "en") {
  webStorage().clear();
  webStorage().setItem("kv:qv_lang", lang);
  // The imports come after this, or `phone` would not be the recogniser that `voiceReports`
  // listens to.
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
  ["en", "en-US", "there is a camera here", "camera"],
  ["th", "th-TH", "ข้างหน้า รถติด มาก", "jam"],
])("a report by voice in %s", async (lang, locale, words, kind) => {
  const { start, phone, phoneLog, voice, told } = await newPhone(lang);
  expect(await start()).toBe(true);
  phone.hear(words);
  expect(told).toEqual([kind]);
  expect(phoneLog("listened")).toMatchObject([{ language: locale }]);
  expect([voice.isRunning(), phone.isListening()]).toEqual([false, false]);
});

// Order and exceptions decide many of these. "еду с работы, пробка" would be roadwork, which
// stands before jam, if "с работы" were not cut out first. "หมายืนอยู่กลางถนน" keeps its dog
// because a vowel follows the "ย", and "hospital" is no pit because a stem outside Thai must begin
// a word.
test.each([
  ["accident", "пробка из-за аварии", "traffic accident", "หมายเลข 4 รถชน", "รถติดเพราะอุบัติเหตุ", "รถชนหมา"],
  ["closed", "дорога перекрыта из-за наводнения", "the road is blocked", "เขาปิดทาง"],
  ["animal", "коровы на дороге", "watch out, dogs!", "หมายืนอยู่กลางถนน", "หมา ข้าม ถนน", "ช้างอยู่บนถนน"],
  ["water", "на дороге много воды", "the road is flooded", "ถนนหมายเลข 3 น้ำท่วม"],
  ["pit", "яма прямо на дороге", "there is a big hole in the road", "ถนนเป็นหลุม"],
  ["roadwork", "ведутся дорожные работы", "road works ahead", "กำลังทำถนน"],
  ["jam", "еду с работы, пробка", "heavy traffic", "รถติดแถวสวนสัตว์", "รถติดไปเกาะช้าง"],
  ["camera", "на перекрёстке камера", "camera at the traffic lights", "หมายเลขสี่มีกล้อง"],
  [
    null,
    "светофор не работает",
    "прямо",
    "водитель",
    "the traffic lights don't work",
    "hospital",
    "near the waterfall",
  ],
  [null, "ถนนหมายเลขสาม", "ผิดกฎหมาย", "ไม่เหมาะ", "สัญญาณไฟจราจรเสีย", ""],
])("%s: what people say", (kind, ...texts) => {
  expect(texts.map((text) => [text, matchKind(text ?? "")])).toEqual(texts.map((text) => [text, kind]));
});

test("a sentence that may still go on is understood once nothing more comes", async () => {
  const { start, phone, told } = await newPhone();
  await start();
  // Counted from here, the second text at 600 ms clears the first timer and starts its own 700 ms,
  // so nothing is told at 1200 and the accident is told at 1300. Without the fresh timer this text
  // would become a jam at 700.
  phone.hear("there is traffic", false);
  await vi.advanceTimersByTimeAsync(600);
  phone.hear("there is a traffic accident", false);
  await vi.advanceTimersByTimeAsync(600);
  expect(told).toEqual([]);
  await vi.advanceTimersByTimeAsync(100);
  expect(told).toEqual(["accident"]);
});

test("the phone's own warning is no report", async () => {
  const { start, phone, told } = await newPhone();
  const { say } = await import("../../drive/voice/voiceQueue");
  await start();
  say("Speed camera ahead, In 300 meters");
  // The warning must be under way by now, since an echo is noted from what is being spoken when
  // something is heard.
  await vi.advanceTimersByTimeAsync(500);
  phone.hear("speed camera ahead");
  expect(told).toEqual([]);
  // A camera counts again once 3 seconds have passed since the phone's own one was last noted.
  await vi.advanceTimersByTimeAsync(10_000);
  phone.hear("there is a camera");
  expect(told).toEqual(["camera"]);
});

test("what is told for pleasure ends when the phone begins to listen, what the way needs does not", async () => {
  const { start, phoneLog } = await newPhone();
  const { say } = await import("../../drive/voice/voiceQueue");
  say("A table by the water", { kind: "guide" });
  await vi.advanceTimersByTimeAsync(100);
  // Beginning to listen calls `stopChatter`, which cuts the guide short; the log has it as
  // "stopped".
  await start();
  say("Turn left", { kind: "maneuver" });
  await vi.advanceTimersByTimeAsync(100);
  await start();
  await vi.advanceTimersByTimeAsync(5000);
  expect(phoneLog("spoke").map(({ how }) => how)).toEqual(["stopped", "done"]);
});

test("what is not understood may be said again, and after a long silence nobody listens", async () => {
  const { start, phone, voice, told, phoneLog } = await newPhone();
  await start();
  phone.hear("hello there");
  expect(told).toEqual(["Didn't catch that - say it again or tap a button"]);
  await vi.advanceTimersByTimeAsync(60_000);
  // The first listening and six restarts. When the seventh ends, `stop` runs without a message.
  expect(phoneLog("listened")).toHaveLength(7);
  expect([told.length, voice.isRunning()]).toEqual([1, false]);
});

// "busy" has no entry in `MESSAGES` and so gets the general text.
test.each([
  ["network", "Voice needs a connection - tap a button"],
  ["language-not-supported", "This phone has no speech recognition - tap a button"],
  ["busy", "Voice input unavailable - tap a button"],
])("the driver learns why nobody listens: %s", async (code, message) => {
  const { start, phone, voice, told } = await newPhone();
  await start();
  phone.fail(code);
  // Leaves time for a restart that must not come: `stop` has cleared `current`, so `onEnd` does
  // nothing.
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
  // `start` is still waiting for the permission. When it goes on it finds that `current` is no
  // longer its own, and gives up without a message.
  closed.voice.stop();
  expect(await starting).toBe(false);
  expect([closed.phone.isListening(), closed.told]).toEqual([false, []]);
});
