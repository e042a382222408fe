/*
 * Runs the real voice queue on a simulated phone, whose speech engine, player, network and server
 * can be made to fail. `start` stores the preferences, loads the modules anew and returns the
 * queue together with the controls for those faults. A test then asks for items, moves the fake
 * clock on with `pass`, and compares `heard()`, which turns the phone's log into lines such as
 * "phone ru: Направо [stopped]". Times come from the same log, so the tests can also check gaps,
 * waits and overlaps.
 */
import { expect, test, vi } from "vitest";
import { type Answer, fakeServer } from "../../core/testing/fakeServer";
import { webStorage } from "../../platform/browser/webStorage";
import { emptyPhone } from "../../platform/testing/emptyPhone";

/**
 * As long as `LOGIN_PAGE`, so the two replies differ in what they hold and not in their length.
 */
const CLIP: Answer = { text: "ID3".padEnd(400, ".") };
/** What a hotel's Wi-Fi answers instead of the server. */
const LOGIN_PAGE: Answer = { text: "<html>".padEnd(400, " ") };

/** A fresh start of the app over the same phone; `server` answers requests for clips. */
async function start({ ui = "ru", engine = "phone", server = (): Answer => CLIP } = {}) {
  // The preferences must be in storage before the modules below are loaded and warmed up.
  webStorage().setItem("kv:qv_lang", ui);
  webStorage().setItem("kv:qv_voice", JSON.stringify({ e: engine, g: "m" }));
  const asked = fakeServer(server);
  // The queue keeps its items, sound level and `generation` in module variables, so only a reset
  // gives a fresh start. Whatever shares state with the queue has to be imported after this; an
  // instance loaded earlier would not be the one that the queue uses.
  vi.resetModules();
  const { speechControls } = await import("../../platform/speech.web");
  const { audioControls } = await import("../../platform/audio.web");
  const { networkControls } = await import("../../platform/network.web");
  const { phoneLog } = await import("../../platform/browser/phone");
  const { keyOf } = await import("./clipCache");
  const voice = await import("./voiceQueue");
  await (await import("../../core/kept/storage")).warmUp();
  await (await import("../../core/language")).initLang();

  /** Each sound that was begun: who gave it in which language, the text, when and how it ended. */
  function sounds() {
    // The log knows a downloaded clip only by its file, whose name holds the cache key. Computing
    // the same key from every requested address leads back to the engine, language and text.
    const clips = new Map(
      asked.map(({ path }) => {
        // A request that names no engine, as for an extra language, is shown as "server".
        const query = new URL(path, "http://trovik.test").searchParams;
        const by = [query.get("engine") ?? "server", query.get("lang")].join(" ");
        return [keyOf(`http://trovik.test${path}`), `${by}: ${query.get("text")}`];
      }),
    );
    // A clip played straight from its address has no cache key, so the address itself stands for
    // what was said.
    return phoneLog().flatMap(({ what, how, language, text, source, startMs, endMs }) => {
      if (what !== "spoke" && what !== "played") return [];
      const key = /trovik-tts\/(\w+)/.exec(String(source))?.[1] ?? "";
      const said = what === "spoke" ? `phone ${language}: ${text}` : String(clips.get(key) ?? source);
      return { said, how, startMs: Number(startMs), endMs: Number(endMs) };
    });
  }
  // What ended normally is shown bare; any other ending follows in brackets, so a cut or failed
  // attempt cannot pass for a finished one.
  const heard = () => sounds().map(({ said, how }) => (how === "done" ? said : `${said} [${how}]`));
  return { voice, sounds, heard, asked, speechControls, audioControls, networkControls, phoneLog };
}

/**
 * The async variant also lets promises settle between timers, which the queue needs to get from
 * one item to the next.
 */
const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms);

emptyPhone();

test("items are said in the order asked for, each after the one before has ended", async () => {
  const { voice, heard, phoneLog } = await start();
  const done: string[] = [];
  // `complete` calls this before `playNext` takes the next item, so the second one still counts as
  // waiting.
  voice.say("Первое", { onDone: () => done.push(`1, ${voice.pending()} wait`) });
  voice.say("Второе, 5 км", { kind: "poi", rate: 1.25, onDone: () => done.push("2") });
  // An empty text is refused before it is queued, so `queueLen` below is 1, not 2.
  voice.say("");
  // On an idle queue `say` begins the item within the same call, so the state is right before any
  // time has passed.
  expect(voice.state()).toMatchObject({ speaking: true, text: "Первое", kind: "system" });
  expect(voice.getQueueDiagnostics()).toMatchObject({ queueLen: 1, speakingKind: "system", silenceMs: 0 });
  await pass(5000);
  expect(heard()).toEqual(["phone ru: Первое", "phone ru: Второе, 5 километра"]);
  expect(done).toEqual(["1, 1 wait", "2"]);
  const [first, second] = phoneLog("spoke");
  expect(Number(second?.["startMs"])).toBeGreaterThanOrEqual(Number(first?.["endMs"]));
  // The item's rate multiplies the voice's own: 0.98 × 1.25 = 1.225.
  expect(second).toMatchObject({ voice: "ru-RU-male", pitch: 0.97, rate: 0.98 * 1.25 });
  expect(voice.state()).toMatchObject({ speaking: false, text: "", kind: null, engine: "phone" });
});

test("a maneuver pushes the guide aside and waits behind everything else", async () => {
  const { voice, heard } = await start();
  const done: string[] = [];
  voice.say("Кафе справа", { kind: "poi", onDone: () => done.push("poi") });
  voice.say("Вы в Раттане", { kind: "guide" });
  voice.say("Впереди камера");
  voice.say("Здесь жил король", { kind: "guide" });
  await pass(100);
  // Both guide items and the café are stories and give way. The camera is a "system" item that was
  // asked for earlier, so it keeps its place before the turn.
  voice.say("Направо", { kind: "maneuver" });
  await pass(9000);
  expect(heard()).toEqual([
    "phone ru: Кафе справа [stopped]",
    "phone ru: Впереди камера",
    "phone ru: Направо",
  ]);
  // A cut raises `generation`, and a dropped item never begins; neither gets as far as `complete`,
  // which calls `onDone`.
  expect(done).toEqual([]);
});

test("the journal tells what was heard and where the driver then was, not what was cut", async () => {
  const { voice, speechControls } = await start();
  // At the voice's rate of 0.98 this makes 100 ms a character, so the seven letters of "Направо"
  // take the 700 ms expected below, and "Камера" waits just as long.
  speechControls.msPerCharacter = 98;
  voice.say("Кафе справа", { kind: "poi" });
  await pass(100);
  voice.say("Направо", { kind: "maneuver", probe: () => ({ play_m: 40 }) });
  // `playNext` catches what a probe throws: the item is still said and recorded, only without
  // extra fields.
  voice.say("Камера", {
    probe() {
      throw new Error("No position");
    },
  });
  await pass(9000);
  // Imported after `start`, so this is the journal that the fresh modules write to.
  const { queue } = await import("../../core/navlog/queue");
  const said = queue.read().filter(({ kind }) => kind === "voice_done");
  expect(said.map(({ p }) => p)).toMatchObject([
    { kind: "maneuver", text: "Направо", chars: 7, waitMs: 0, durMs: 700, play_m: 40 },
    { kind: "system", text: "Камера", waitMs: 700 },
  ]);
});

test("a chatter item that is cut before it sounds never sounds", async () => {
  const { voice, heard, speechControls } = await start();
  speechControls.startDelayMs = 500;
  voice.say("Кафе", { kind: "poi" });
  // Asked for before any time has passed. The café's `isCurrent` is false from here on, so it may
  // not sound any more, however late the engine would have begun.
  voice.say("Налево", { kind: "maneuver" });
  await pass(5000);
  expect(heard()).toEqual(["phone ru: Налево"]);
});

test("the sound level decides what is said", async () => {
  const { voice, heard } = await start();
  voice.say("Рассказ", { kind: "guide" });
  voice.playUrl("http://trovik.test/ad.mp3");
  voice.say("Камера");
  await pass(100);
  // Cuts the story under way and drops the waiting clip, but leaves the camera, which then begins.
  voice.setSoundLevel("alerts");
  voice.say("Кафе", { kind: "poi" });
  // Under "alerts" a clip is refused outright, and a refused clip never reports an end.
  voice.playUrl("http://trovik.test/ad.mp3", () => expect.unreachable());
  voice.say("Направо", { kind: "maneuver" });
  await pass(5000);
  expect(heard()).toEqual(["phone ru: Рассказ [stopped]", "phone ru: Камера", "phone ru: Направо"]);
  voice.say("Налево", { kind: "maneuver" });
  await pass(100);
  // Unlike "alerts", "off" silences even a turn in the middle, and the one asked for next is not
  // queued at all.
  voice.setSoundLevel("off");
  voice.say("Прямо", { kind: "maneuver" });
  await pass(5000);
  expect(heard().slice(3)).toEqual(["phone ru: Налево [stopped]"]);
  expect([voice.isMuted(), voice.chatterOff(), voice.pending()]).toEqual([true, true, 0]);
});

test("closing an ad stops clips alone", async () => {
  const { voice, heard } = await start();
  const address = "http://trovik.test/ad.mp3";
  voice.playUrl(address);
  voice.playUrl(address);
  voice.say("Рассказ", { kind: "guide" });
  await pass(100);
  // In the state `isAd` means that the item has an address, so it is true for `playUrl` too. Only
  // `playAd` marks the item itself as one that ends for urgent words.
  expect(voice.state()).toMatchObject({ isAd: true, kind: "ad", text: "" });
  voice.stopAdVoice();
  await pass(100);
  // The story is being told by now. Without a clip under way or waiting, the call must change
  // nothing.
  voice.stopAdVoice();
  await pass(5000);
  expect(heard()).toEqual([`${address} [removed]`, "phone ru: Рассказ"]);
});

test("silence after stopAll, and the next request is heard", async () => {
  const { voice, heard } = await start();
  voice.say("Два");
  voice.say("Три");
  await pass(10);
  // Leaves the queue idle at once, so "Пять" begins in the very next call. The late end of "Два"
  // belongs to an older `generation` and is ignored; otherwise it would move the queue on a second
  // time.
  voice.stopAll();
  voice.say("Пять");
  await pass(2000);
  expect(heard()).toEqual(["phone ru: Два [stopped]", "phone ru: Пять"]);
});

test("who starts over at the end of an item still hears one voice at a time", async () => {
  const { voice, phoneLog } = await start();
  // Runs inside `complete`, where `say` begins "Сначала" at once. The step after it would call
  // `playNext`, but finds its `generation` outdated. Without that check it would see nothing
  // waiting and declare the queue idle, and "Потом" would then start on top of "Сначала".
  const startOver = () => {
    voice.stopAll();
    voice.say("Сначала");
  };
  voice.say("Один", { onDone: startOver });
  voice.say("Два");
  await pass(300);
  voice.say("Потом");
  await pass(2000);
  const [, first, second] = phoneLog("spoke");
  expect([first, second]).toMatchObject([{ text: "Сначала" }, { text: "Потом", how: "done" }]);
  expect(Number(second?.atMs)).toBeGreaterThanOrEqual(Number(first?.["endMs"]));
});

test.each([
  ["ru", ["phone ru: Поверните направо, километров", "phone ru: Поехали!"]],
  ["en", ["phone en: Turn right, kilometers", "phone en: Let's go!"]],
  ["th", ["phone th: เลี้ยวขวา, กิโลเมตร", "phone th: ออกเดินทางกันเลย"]],
  // Where Armenian has no text of its own, an Armenian voice would spell out the Russian letters.
  ["hy", ["server hy: Թեքվեք աջ, կիլոմետր", "phone ru: Поехали!"]],
  // Spanish screens show English texts.
  ["es", ["phone en: Turn right, kilometers", "phone en: Let's go!"]],
])("with the interface in %s texts of the app are heard as %j", async (ui, expected) => {
  const { voice, heard } = await start({ ui });
  const { gram, t } = await import("../../i18n/engine");
  // In Armenian this differs from the Russian text, so it is queued for the Armenian voice with
  // the Russian one as `alt`. The next text comes out the same in both and is queued as plain
  // Russian.
  voice.sayApp(() => `${t("man_turn_right")}, ${gram().km(5)}`, { kind: "maneuver" });
  voice.sayApp(() => t("say_go"));
  await pass(6000);
  expect(heard()).toEqual(expected);
});

test("a foreign voice gets the Russian name of a place in letters that it can read", async () => {
  const { voice, heard } = await start({ ui: "az" });
  const { t } = await import("../../i18n/engine");
  // A text for an extra language goes through `translitCyr` instead of `speak`, which changes only
  // the Cyrillic name inside it here.
  voice.sayApp(() => t("dest_almost", { name: "Бухта двух лун" }));
  await pass(6000);
  expect(heard()).toEqual([expect.stringMatching(/^server az: .*Bukhta dvukh lun/)]);
});

/**
 * The same turn from the two sources; the table below tells which of them is heard, and after
 * what.
 */
const clip = "google ru: Поверните направо";
const phone = "phone ru: Поверните направо";

/**
 * What goes wrong in one row; whatever is missing works. `phoneVoices` leaves the phone a voice
 * for that language alone.
 */
interface Trouble {
  engine?: string;
  ui?: string;
  reply?: Answer;
  offline?: boolean;
  phoneVoices?: string;
  fault?: "refuses" | "fails" | "breaks off" | "hangs";
}

// The phone and the server stand in for each other, whichever was chosen. A refusal leaves no line
// in the log, while a failed or hung attempt does. After a voice that breaks off nobody takes
// over, since a second voice would repeat the part already said.
test.each<[string, Trouble, string[]]>([
  ["a server's voice", { engine: "google" }, [clip]],
  ["a server that fails", { engine: "google", reply: { status: 500, text: CLIP.text } }, [phone]],
  ["no network", { engine: "google", offline: true }, [phone]],
  ["a clip that does not play", { engine: "google", reply: LOGIN_PAGE }, [`${clip} [failed]`, phone]],
  ["no phone voice for the language", { phoneVoices: "en" }, [clip]],
  ["a phone voice that refuses", { fault: "refuses" }, [clip]],
  ["a phone voice that fails", { fault: "fails" }, [`${phone} [failed]`, clip]],
  ["a phone voice that hangs", { fault: "hangs" }, [`${phone} [stopped]`, clip]],
  ["a phone voice that breaks off", { fault: "breaks off" }, [`${phone} [failed]`]],
  ["an extra language without network", { ui: "hy", offline: true }, [phone]],
])("%s: the turn is heard, and no part of it twice", async (_, trouble, expected) => {
  // `start` takes only `engine` and `ui` from the row. The phone's faults are set once the app is
  // up, so they hit the turn and not the start.
  const its = await start({ ...trouble, server: () => trouble.reply ?? CLIP });
  if (trouble.offline) its.networkControls.offline();
  if (trouble.phoneVoices)
    its.speechControls.voices = its.speechControls.standInVoices([trouble.phoneVoices]);
  its.speechControls.fault = trouble.fault ?? null;
  const done = vi.fn();
  const { t } = await import("../../i18n/engine");
  its.voice.sayApp(() => t("man_turn_right"), { onDone: done });
  await pass(9000);
  expect(its.heard()).toEqual(expected);
  // One item gives one `onDone`, however many voices were tried, and also when the only one broke
  // off.
  expect(done).toHaveBeenCalledOnce();
});

test("a slow server is not waited for a second time, until it answers in time again", async () => {
  let delayMs = 6000;
  const { voice, heard, asked } = await start({ engine: "google" });
  // `fakeServer` has already put its own `fetch` in place; the delay goes in front of that one.
  const answer = globalThis.fetch;
  vi.stubGlobal("fetch", async (...request: Parameters<typeof fetch>) => {
    await new Promise((resolve) => setTimeout(resolve, delayMs));
    return answer(...request);
  });
  const heardWithin = async (ms: number, text: string) => {
    voice.say(text);
    await pass(ms);
    return heard().at(-1);
  };
  // The phone could speak, but the first sentence still waits for its clip after 3.9 s.
  expect(await heardWithin(3900, "Раз")).toBeUndefined();
  await pass(6000);
  expect(await heardWithin(1000, "Два")).toBe("phone ru: Два");
  await pass(6000);
  delayMs = 100;
  // The server is quick again, but only this request can show it: the phone still speaks here, and
  // the next sentence gets its clip.
  expect(await heardWithin(2000, "Три")).toBe("phone ru: Три");
  expect(await heardWithin(2000, "Четыре")).toBe("google ru: Четыре");
  expect(await heardWithin(2000, "Раз")).toBe("google ru: Раз");
  // Five sentences but four requests: the clip of the first "Раз" came too late to be played then,
  // yet was kept for the second.
  expect(asked).toHaveLength(4);
});

test("an engine without sound holds up one sentence a minute, not each of them", async () => {
  const { voice, heard, speechControls } = await start();
  voice.say("Раз");
  await pass(1000);
  speechControls.fault = "hangs";
  voice.say("Два");
  await pass(6000);
  // The engine has just hung, so this goes straight to a clip, which is already playing after 100
  // ms.
  voice.say("Три");
  await pass(100);
  expect(heard()).toEqual([
    "phone ru: Раз",
    "phone ru: Два [stopped]",
    "google ru: Два",
    "google ru: Три [playing]",
  ]);
  speechControls.fault = null;
  // After a minute the phone gets another chance. The server still works, so only a new attempt
  // explains the phone's voice below.
  await pass(60_000);
  voice.say("Четыре");
  await pass(2000);
  expect(heard().at(-1)).toBe("phone ru: Четыре");
});

test("an engine that does not wake up holds up one sentence, and speaks once it is awake", async () => {
  const { voice, heard } = await start();
  const { speech } = await import("../../platform/speech");
  // Taken before the spy replaces `voices`, so the engine can wake up later with a real list.
  const voices = await speech.voices();
  let wakeUp = (_: typeof voices): void => {};
  vi.spyOn(speech, "voices").mockReturnValue(
    new Promise((resolve) => {
      wakeUp = resolve;
    }),
  );
  voice.say("Раз");
  await pass(6000);
  // The question to the engine is still open, but is not waited for again: the clip plays within
  // 100 ms.
  voice.say("Два");
  await pass(100);
  expect(heard()).toEqual(["google ru: Раз", "google ru: Два [playing]"]);
  wakeUp(voices);
  voice.say("Три");
  await pass(2000);
  expect(heard().at(-1)).toBe("phone ru: Три");
});

test("an engine that could not start together with the app is asked again for the first sentence", async () => {
  const { voice, heard } = await start();
  const { speech } = await import("../../platform/speech");
  vi.spyOn(speech, "voices").mockResolvedValueOnce([]);
  // Uses up the one empty list, as a start of the app might. Were that remembered as "no voice",
  // the sentence below would go to the server.
  await voice.hasPhoneVoice();
  voice.say("Раз");
  await pass(1000);
  expect(heard()).toEqual(["phone ru: Раз"]);
});

test("what waits while the language changes is read by a voice that knows it", async () => {
  const { voice, heard } = await start();
  const { setLang } = await import("../../core/language");
  voice.say("Раз");
  voice.say("Два");
  // An item takes its language when it is queued, so "Два" stays Russian although its turn comes
  // later.
  await setLang("en");
  voice.say("Three");
  await pass(3000);
  expect(heard()).toEqual(["phone ru: Раз", "phone ru: Два", "phone en: Three"]);
});

test.each(["phone", "google"])("a call silences one sentence (%s), not the turn after it", async (engine) => {
  const { voice, heard, speechControls, audioControls } = await start({ engine });
  const goOn = vi.fn();
  voice.say("Впереди камера", { onDone: goOn });
  voice.say("Направо", { kind: "maneuver" });
  await pass(300);
  // Only one of the two has something to silence; calling both lets the test serve either engine.
  speechControls.interrupt();
  audioControls.interrupt();
  await pass(3000);
  const by = `${engine} ru`;
  expect(heard()).toEqual([`${by}: Впереди камера [stopped]`, `${by}: Направо`]);
  // For an item stopped from outside `complete` is skipped, so there is neither `onDone` nor a
  // journal event, but `playNext` still goes on to the turn.
  expect(goOn).not.toHaveBeenCalled();
});

test("a story whose network goes in the middle holds up the next turn for seconds only", async () => {
  const { voice, heard, audioControls, networkControls } = await start();
  audioControls.clipMs = 60_000;
  const address = "http://trovik.test/svc/story-audio";
  const done = vi.fn();
  voice.playUrl(address, done);
  await pass(2000);
  networkControls.offline();
  // A clip has the kind "ad" and is no story, so a turn does not cut it in `add`. It has to wait
  // until the player gives the clip up, long before its 60 s are over.
  voice.say("Направо", { kind: "maneuver" });
  await pass(9000);
  expect(heard()).toEqual([`${address} [removed]`, "phone ru: Направо"]);
  // Giving up counts as an end and not as a cut, so the caller is told and can go on.
  expect(done).toHaveBeenCalledOnce();
});

test("a story may take its time to begin", async () => {
  const { voice, heard } = await start();
  const { network } = await import("../../platform/network");
  const report = await network.fetch();
  // The report is the usual one, only 6 s late. No turn is waiting, so nothing hurries the clip.
  vi.spyOn(network, "fetch").mockImplementation(
    () => new Promise((resolve) => setTimeout(() => resolve(report), 6000)),
  );
  const address = "http://trovik.test/svc/story-audio";
  voice.playUrl(address);
  await pass(9000);
  expect(heard()).toEqual([address]);
});

test("an ad without an end is cut for the warnings behind it", async () => {
  const { voice, heard, audioControls } = await start();
  audioControls.clipMs = Number.POSITIVE_INFINITY;
  const address = "http://trovik.test/radio";
  void voice.playAd(address, () => true);
  voice.say("Камера");
  // A plain warning does not cut an ad, so it waits for the limit of 30 s that `playAd` sets; the
  // other 5 s are for the words.
  await pass(35_000);
  expect(heard()).toEqual([`${address} [removed]`, "phone ru: Камера"]);
});

test("a warning comes before what waits to be told, and after the sentence under way", async () => {
  const { voice, heard } = await start();
  for (const text of ["Раз", "Два"]) voice.say(text, { kind: "guide" });
  // `isUrgent` puts the item before waiting stories but cuts nothing except ads, so "Раз" is
  // finished first and "Два" is kept.
  voice.say("Яма", { isUrgent: true });
  await pass(9000);
  expect(heard()).toEqual(["phone ru: Раз", "phone ru: Яма", "phone ru: Два"]);
});

// The turn needs no flag of its own: `isUrgent` is true by default for a maneuver.
test.each([
  ["a warning", { isUrgent: true }, true],
  ["a turn", { kind: "maneuver" }, true],
  ["how far it still is", {}, false],
] as const)("%s in the middle of an ad", async (_, options, cuts) => {
  const { voice, heard } = await start();
  const address = "http://trovik.test/ad.mp3";
  const isHeard = voice.playAd(address, () => true);
  await pass(500);
  voice.say("Слушай", options);
  await pass(20_000);
  expect(heard()).toEqual([cuts ? `${address} [removed]` : address, "phone ru: Слушай"]);
  // The promise settles when the ad begins to sound. The `wasHeard(false)` that follows each end
  // comes too late to change it.
  expect(await isHeard).toBe(true);
});

test("an ad that had to wait never comes between the parts of a story", async () => {
  const { voice, heard } = await start();
  const address = "http://trovik.test/ad.mp3";
  const offerBehind = async (onDone: () => void) => {
    voice.say("Раз", { kind: "guide", onDone });
    const wasHeard = voice.playAd(address, () => true);
    await pass(5000);
    return wasHeard;
  };
  // `onDone` queues "Два" behind the ad before the next item is chosen. The ad then finds words
  // among what waits and may not begin, and the queue drops it on passing to "Два".
  expect(await offerBehind(() => voice.say("Два", { kind: "guide" }))).toBe(false);
  expect(await offerBehind(() => {})).toBe(true);
  expect(heard()).toEqual(["phone ru: Раз", "phone ru: Два", "phone ru: Раз", address]);
});

test("a turn does not wait for a clip that keeps silent, or is long", async () => {
  const { voice, phoneLog, audioControls, networkControls } = await start();
  audioControls.clipMs = 60_000;
  // Gives the seconds, to a tenth, from asking for the turn to its first sound.
  const waitedFor = async (ms: number) => {
    voice.playUrl("http://trovik.test/svc/story-audio");
    await pass(ms);
    const askedMs = Date.now();
    voice.say("Направо", { kind: "maneuver" });
    await pass(20_000);
    return Math.round((Number(phoneLog("spoke").at(-1)?.["startMs"]) - askedMs) / 100) / 10;
  };
  // A clip that has played for 5 s holds the turn up for 10 more; one that has played for 30 s is
  // cut at once.
  expect(await waitedFor(5000)).toBe(10);
  expect(await waitedFor(30_000)).toBe(0);
  // Falls within the 1500 ms below, so the clip has been without network for half a second when
  // the turn is asked for.
  setTimeout(networkControls.offline, 1000);
  expect(await waitedFor(1500)).toBeLessThan(2);
});

test("who speaks when a story is cut comes after the turn that cut it", async () => {
  const { voice, heard } = await start();
  voice.say("Рассказ", { kind: "guide" });
  const stop = voice.onVoiceState(({ speaking }) => {
    if (speaking) return;
    // Must come first: the silence after its own sentence would otherwise make it speak again.
    stop();
    voice.say("Тихо стало");
  });
  await pass(100);
  // `add` queues the turn before it cuts the story. The cut tells the listener at once, so its
  // words line up behind the turn.
  voice.say("Направо", { kind: "maneuver" });
  await pass(5000);
  expect(heard()).toEqual(["phone ru: Рассказ [stopped]", "phone ru: Направо", "phone ru: Тихо стало"]);
});

test("what another app silences before its first sound is said again, once", async () => {
  const { voice, heard, speechControls } = await start();
  speechControls.startDelayMs = 500;
  for (const text of ["Налево", "Направо"]) {
    voice.say(text, { kind: "maneuver" });
    await pass(100);
    speechControls.interrupt();
    await pass(100);
    // Hits the repetition, which is also still silent because of the 500 ms delay. There is no
    // third attempt.
    if (text === "Направо") speechControls.interrupt();
    await pass(5000);
  }
  expect(heard()).toEqual([
    "phone ru: Налево [stopped]",
    "phone ru: Налево",
    "phone ru: Направо [stopped]",
    "phone ru: Направо [stopped]",
  ]);
});

test("during a call the phone's voice says at once what a clip cannot, and the clip is kept", async () => {
  const { voice, heard, sounds, asked, audioControls } = await start({ engine: "google" });
  audioControls.isInCall = true;
  voice.say("Направо", { kind: "maneuver" });
  await pass(2000);
  expect(heard()).toEqual(["google ru: Направо [refused]", "phone ru: Направо"]);
  const [clip, spoken] = sounds();
  // The refusal itself starts the fallback; no time limit has to run out first.
  expect(Number(spoken?.startMs) - Number(clip?.endMs)).toBeLessThan(500);
  audioControls.isInCall = false;
  voice.say("Направо", { kind: "maneuver" });
  await pass(2000);
  expect(heard().at(-1)).toBe("google ru: Направо");
  // A refused clip is not a bad one: it stays in the cache, and the second turn needs no new
  // request.
  expect(asked).toHaveLength(1);
});

test("the second half of a warning follows the first at once, though its clip comes slowly", async () => {
  const { voice, sounds, audioControls } = await start({ engine: "google" });
  audioControls.clipMs = 3000;
  const answer = globalThis.fetch;
  vi.stubGlobal("fetch", async (...request: Parameters<typeof fetch>) => {
    await new Promise((resolve) => setTimeout(resolve, 2500));
    return answer(...request);
  });
  voice.say("Впереди камера");
  // Its clip takes 2.5 s to come and the first one sounds for 3 s. There is no gap only because
  // `playNext` shows the player what waits, through `next`, so the clip can be fetched ahead.
  voice.say("Через 600 метров");
  await pass(12_000);
  const [first, second] = sounds();
  expect(second?.said).toBe("google ru: Через 600 метров");
  expect(second?.startMs).toBe(first?.endMs);
});

test("only who has another voice does not wait for a slow server", async () => {
  const { voice, heard, speechControls } = await start({ engine: "google" });
  const answer = globalThis.fetch;
  vi.stubGlobal("fetch", async (...request: Parameters<typeof fetch>) => {
    await new Promise((resolve) => setTimeout(resolve, 6000));
    return answer(...request);
  });
  voice.say("Раз");
  await pass(9000);
  speechControls.voices = speechControls.standInVoices(["en"]);
  // What is known of the phone's voices is kept, so the change above counts only after this.
  voice.forgetPhoneVoice();
  // Nobody can take over now, so the 6 s are waited out although the server has just proved slow.
  voice.say("Два");
  await pass(9000);
  expect(heard()).toEqual(["phone ru: Раз", "google ru: Два"]);
});

test("without a voice for the language a dead server holds up one turn, not those after it", async () => {
  let reply: Answer = "silent";
  const { voice, sounds, speechControls } = await start({ server: () => reply });
  speechControls.voices = speechControls.standInVoices(["en"]);
  /** The seconds until it was heard. */
  const turn = async (text: string) => {
    const askedMs = Date.now();
    voice.say(text, { kind: "maneuver" });
    await pass(10_000);
    const { said, startMs } = sounds().at(-1) ?? {};
    return `${said}, ${Math.round((Number(startMs) - askedMs) / 1000)}`;
  };
  // Lacking a Russian voice, the turn waits 8 s for the server before the phone reads it anyway.
  // The turns after it skip that wait.
  expect(await turn("Налево")).toBe("phone ru: Налево, 8");
  expect(await turn("Направо")).toBe("phone ru: Направо, 0");
  expect(await turn("Прямо")).toBe("phone ru: Прямо, 0");
  // After a minute the server is asked again.
  await pass(60_000);
  reply = CLIP;
  // Also what hung before.
  expect(await turn("Налево")).toBe("google ru: Налево, 0");
});

// Each round has faults of its own, but leaves one way to be heard.
test.each([1, 2, 3, 4])(
  "whatever fails, a turn is heard once, and nothing talks over it (%i)",
  async (seed) => {
    // The same seed gives the same faults, so a failing round can be repeated. Seed 1 leads to
    // 48271 and then 182605794, which is about 0.00002 and 0.085. The result stays below 1, so
    // `pick` never reaches past its list.
    let last = seed;
    const random = () => {
      last = (last * 48_271) % 2_147_483_647;
      return last / 2_147_483_647;
    };
    const pick = <T>(...all: T[]): T => all[Math.floor(random() * all.length)] as T;
    let reply: Answer = CLIP;
    let delayMs = 0;
    const { voice, sounds, speechControls, audioControls } = await start({ server: () => reply });
    const { setVoice } = await import("./voicePref");
    const answer = globalThis.fetch;
    vi.stubGlobal("fetch", async (...request: Parameters<typeof fetch>) => {
      await new Promise((resolve) => setTimeout(resolve, delayMs));
      return answer(...request);
    });

    const turns: { text: string; askedMs: number }[] = [];
    for (let n = 0; n < 240; n++) {
      if (n % 6 === 0) {
        // Lets the last round's items and remembered failures run out before the faults change.
        await pass(300_000);
        const phoneSpeaks = random() < 0.5;
        // While the phone speaks, the server may fail or take 12 s. Otherwise its clips are good
        // and come within 6 s, or a turn could have no voice at all.
        speechControls.fault = phoneSpeaks ? null : pick("refuses", "fails", "hangs");
        speechControls.startDelayMs = pick(0, 100, 1500, 3000);
        reply = phoneSpeaks ? pick<Answer>(CLIP, "down", LOGIN_PAGE, { status: 500, text: CLIP.text }) : CLIP;
        delayMs = pick(50, 500, 3000, phoneSpeaks ? 12_000 : 6000);
        audioControls.clipMs = pick(500, 3000, 30_000);
        await setVoice({ e: pick("phone", "google"), g: "m" });
        setTimeout(pick(speechControls.interrupt, audioControls.interrupt), random() * 10_000);
      }
      const kind = pick("maneuver", "system", "guide", "poi", "ad");
      // The number makes each text unique, and the word before it keeps "Поворот 1" from matching
      // the end of "Поворот 11".
      const text = `${kind === "maneuver" ? "Поворот" : kind === "system" ? "Камера" : "Рассказ"} ${n}`;
      if (kind === "maneuver") turns.push({ text, askedMs: Date.now() });
      if (kind === "ad") voice.playUrl(`http://trovik.test/${n}.mp3`);
      else voice.say(text, { kind });
      // The product leans towards short gaps, 1.5 s on average and less than 6 s, so items often
      // pile up.
      await pass(random() * random() * 6000);
    }
    await pass(300_000);

    expect(voice.state().speaking).toBe(false);
    // An attempt that never sounded has no usable start and is left out; otherwise a fallback
    // would look like a second hearing.
    const heard = sounds()
      .filter(({ startMs }) => startMs)
      .sort((a, b) => a.startMs - b.startMs);
    // Sorted by start, each sound is compared with the one before it. Beginning exactly at its end
    // is fine.
    const overlapping = heard.filter(({ startMs }, i) => i > 0 && startMs < Number(heard[i - 1]?.endMs));
    expect(overlapping).toEqual([]);
    const wrong = turns.flatMap(({ text, askedMs }) => {
      const its = heard.filter(({ said }) => said.endsWith(text));
      // What began between the request and the turn's first sound. Warnings and clips may be among
      // it, but no story.
      const before = heard.filter(({ startMs }) => startMs > askedMs && startMs < Number(its[0]?.startMs));
      const isFine = its.length === 1 && before.every(({ said }) => !said.includes("Рассказ"));
      return isFine ? [] : { text, its, before };
    });
    expect(wrong).toEqual([]);
  },
);
