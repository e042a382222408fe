import { afterEach, expect, test, vi } from "vitest";
import { fakeServer } from "../core/testing/fakeServer";
import { webStorage } from "../platform/browser/webStorage";
import { emptyPhone } from "../platform/testing/emptyPhone";
import type { NearbyPlace, NearbyPoint, NearbyReply } from "./api";

const METRE = 1 / 111_195;
const SPEED_MS = 20;
const FIX_EVERY_S = 3;

/** So many metres north of where the drive begins, beside the road. */
const point = (northM: number, name: string, more: Partial<NearbyPoint> = {}): Partial<NearbyPoint> => ({
  id: name,
  lat: northM * METRE,
  lon: 20 * METRE,
  cat: "coffee",
  name,
  ...more,
});
const place = (name: string, more: Partial<NearbyPlace> = {}): Partial<NearbyPlace> => ({
  id: name,
  name,
  kind: "village",
  ...more,
});

type Reply = Partial<{ [K in keyof NearbyReply]: unknown }>;

interface Wishes {
  lang?: string;
  mode?: string;
  /** What the server says, by the metres driven when it was asked. */
  around?: (northM: number) => Reply;
}

/** A phone that drives north, and the guide of its first script context. */
async function phone({ lang = "en", mode = "companion", around = () => ({}) }: Wishes) {
  webStorage().setItem("kv:qv_lang", lang);
  webStorage().setItem("kv:qv_mode", mode);
  const its = {
    net: "up" as "up" | "down",
    delayMs: 100,
    route: { dest: null as object | null, manDist: 0 } as {
      dest: object | null;
      manDist: number;
      maneuvers?: object[];
    },
  };
  fakeServer(({ path }) => {
    const query = new URL(path, "http://trovik.test").searchParams;
    const northM = Math.round(Number(query.get("lat")) / METRE);
    return its.net === "down"
      ? "down"
      : { json: path.startsWith("/cats") ? [{ key: "temple", group: "stream" }] : around(northM) };
  });
  const answer = globalThis.fetch;
  vi.stubGlobal("fetch", async (...request: Parameters<typeof fetch>) => {
    await new Promise((resolve) => setTimeout(resolve, its.delayMs));
    return answer(...request);
  });
  vi.doMock("../nav/routeState", async (original) => {
    const real = await original<typeof import("../nav/routeState")>();
    const turn = { type: "turn", lat: 0, lon: 0 };
    return { ...real, getState: () => ({ ...real.getState(), maneuvers: [turn], ...its.route }) };
  });

  async function context() {
    vi.resetModules();
    const guide = await import("./narrator");
    const voice = await import("../drive/voice/voiceQueue");
    const { phoneLog } = await import("../platform/browser/phone");
    await (await import("../core/kept/storage")).warmUp();
    await (await import("../core/language")).initLang();
    guide.followVoice();
    return { guide, voice, heard: () => phoneLog("spoke").map(({ text }) => text) };
  }
  const first = await context();
  let northM = 0;
  async function go(metres: number, contexts: readonly { guide: typeof first.guide }[] = [first]) {
    for (const endM = northM + metres; northM < endM; northM += SPEED_MS * FIX_EVERY_S) {
      const fix = {
        lat: northM * METRE,
        lon: 0,
        speed: SPEED_MS,
        heading: 0,
        headingSrc: "gps",
        acc: 5,
      } as const;
      for (const { guide } of contexts) void guide.resume().then(() => guide.onFix(fix));
      await vi.advanceTimersByTimeAsync(FIX_EVERY_S * 1000);
    }
  }
  return { ...first, first, context, go, its };
}

emptyPhone(Date.UTC(2026, 2, 7, 9));
afterEach(() => {
  vi.doUnmock("../../nav/routeState");
});

test.each([
  {
    lang: "ru",
    kind: "деревня",
    admin: { locality: "Ивановка", pop: 1200 },
    spoken: "Анна, Въезжаем в деревню Ивановка, 1200 жителей",
    shown: "Анна, Въезжаем в деревню Ивановка · 1\u00A0200 жителей",
  },
  {
    lang: "en",
    kind: "town",
    admin: { locality: "Patong", district: "Kathu", province: "Phuket" },
    spoken: "Entering town Patong, Kathu, Phuket province",
    shown: "Entering town Patong, Kathu, Phuket province",
  },
])("the driver hears of a new town once: $spoken", async ({ lang, kind, admin, spoken, shown }) => {
  webStorage().setItem("kv:qv_name_ru", lang === "ru" ? "Анна" : "");
  const around = (northM: number) => ({
    admin: northM < 500 ? { locality: "Before" } : admin,
    places: [place(admin.locality, { kind, m: 5000 - northM })],
    road: "39",
  });
  const { guide, go, heard } = await phone({ lang, mode: "guide", around });
  guide.start();
  const saying = new Set<string>();
  guide.onState((state) => saying.add(state.saying));
  await go(3000);
  expect(heard()).toEqual([spoken]);
  expect(saying).toContain(shown);
  const title = admin.locality;
  expect(guide.getState().cards).toEqual([{ id: `area:${title}`, title, note: "39", kind: "area" }]);
});

test("what a turn, another voice or the sound level holds back is told later", async () => {
  const story = { title: "The Cave", text: "It is deep." };
  const around = () => ({
    items: [point(900, "Cafe One"), point(1500, "Wat Two", { cat: "temple" })],
    story,
  });
  const { guide, voice, go, heard, its } = await phone({ around });
  guide.start();
  // At 440 m the turn is about to be announced.
  for (const manDist of [440, 340]) {
    its.route = { dest: { lat: 1, lon: 1 }, manDist };
    await go(250);
  }
  its.route = { dest: null, manDist: 0 };
  voice.setSoundLevel("alerts");
  await go(60);
  voice.setSoundLevel("all");
  voice.say("Message", { rate: 0.05 });
  await go(60);
  expect(heard()).toEqual(["Message"]);
  await go(1500);
  expect(heard().slice(1)).toEqual(["The Cave. It is deep.", "Wat Two, straight ahead, 480 meters"]);
});

test("nothing begins that the words about the arrival would cut off", async () => {
  const around = () => ({ items: [point(900, "Wat One", { cat: "temple" })] });
  const { guide, go, heard, its } = await phone({ around });
  guide.start();
  const arriveIn = (manDist: number) => {
    its.route = { dest: { lat: 1, lon: 1 }, manDist, maneuvers: [{ type: "arrive", mod: "left" }] };
  };
  arriveIn(500);
  await go(600);
  expect(heard()).toEqual([]);
  arriveIn(600);
  await go(60);
  expect(heard()).toEqual(["Wat One, straight ahead, 300 meters"]);
});

test("a car that is parked hears of a few places around, not of all", async () => {
  const around = () => ({ items: Array.from({ length: 30 }, (_, n) => point(100 + 8 * n, `Cafe No. ${n}`)) });
  const { guide, heard } = await phone({ around });
  guide.start();
  for (let s = 0; s < 600; s += FIX_EVERY_S) {
    const fix = {
      lat: (s % 2) * 9 * METRE,
      lon: 0,
      speed: 0,
      heading: null,
      headingSrc: "gps",
      acc: 5,
    } as const;
    void guide.resume().then(() => guide.onFix(fix));
    await vi.advanceTimersByTimeAsync(FIX_EVERY_S * 1000);
  }
  expect(heard()).toHaveLength(4);
});

test("a reply that comes late speaks of what lies ahead now", async () => {
  const wat = (northM: number, name: string) => point(northM, name, { cat: "temple" });
  const ahead = (northM: number) => ({
    items: [wat(northM + 150, "Wat Passed"), wat(northM + 600, "Wat Next")],
    places: [
      place("Passed", { m: 150, bearing: 0, dist: "150 m" }),
      place("Next", { m: 1100, bearing: 0, dist: "1.1 km" }),
    ],
  });
  const around = (northM: number) => (northM ? ahead(northM) : {});
  const { guide, go, heard, its } = await phone({ around });
  guide.start();
  await go(60);
  its.delayMs = 13_000;
  await go(480);
  expect(heard()).toEqual(["Village Next", "Wat Next, straight ahead, 300 meters"]);
  expect(guide.getState().cards.map(({ title, note }) => `${title}: ${note}`)).toEqual([
    "Wat Next: 300 m",
    "Village Next: 860 m",
  ]);
});

test("two script contexts tell a story and a sight once between them", async () => {
  const around = () => ({
    items: [point(700, "Wat Two", { cat: "temple" })],
    story: { title: "The Cave", text: "It is deep." },
  });
  const { first, context, go } = await phone({ around });
  const second = await context();
  await go(1000, [first, second]);
  expect([...first.heard(), ...second.heard()].sort()).toEqual([
    "The Cave. It is deep.",
    "Wat Two, straight ahead, 520 meters",
  ]);
});

test("a script context that starts anew does not tell again what the driver has just heard", async () => {
  const around = () => ({ items: [point(700, "Blue Cafe")] });
  const { heard, context, go } = await phone({ around });
  await go(450);
  expect(heard()).toHaveLength(1);
  const next = await context();
  await go(150, [next]);
  expect(next.heard()).toEqual([]);
});

test("what the user chooses on the screens reaches the script context that drives", async () => {
  const { first, context, go } = await phone({
    mode: "guide",
    around: () => ({ items: [point(700, "Wat One")] }),
  });
  const screens = await context();
  const { setMode } = await import("./guideMode");
  const { setLang } = await import("../core/language");
  await go(120);
  await setMode("companion");
  await setLang("th");
  await go(600);
  expect([...screens.heard(), ...first.heard()]).toEqual(["Wat One, อยู่ข้างหน้า, 520 เมตร"]);
});

test("a clock that is set back silences nobody, and brings nothing back", async () => {
  const around = () => ({
    items: [point(700, "Wat One", { cat: "temple" }), point(2200, "Cape Two", { cat: "viewpoint" })],
    story: { title: "The Cave", text: "It is deep." },
  });
  const { guide, go, heard } = await phone({ around });
  guide.start();
  await go(900);
  vi.setSystemTime(Date.now() - 60 * 60_000);
  await go(1800);
  expect(heard()).toEqual([
    "The Cave. It is deep.",
    "Wat One, straight ahead, 520 meters",
    "Cape Two, straight ahead, 520 meters",
  ]);
});

test.each([
  ["en", "ครัวคุณนาย", "restaurant", "restaurant, straight ahead, 520 meters"],
  ["en", "ครัวคุณนาย", "ร้านอาหาร", undefined],
  ["en", "Кафе Орхидея", "cafe", "cafe Kafe Orkhideia, straight ahead, 520 meters"],
  ["ru", "Wat Chalong วัดฉลอง", "храм", "храм Ват Чалонг, прямо по курсу, 520 метров"],
  ["th", "Кафе Орхидея", "", "Kafe Orkhideia, อยู่ข้างหน้า, 520 เมตร"],
  ["en", "People's Bank, Kata", "bank", "People's Bank, Kata, straight ahead, 520 meters"],
  ["th", "กาแฟฝน", "ร้านกาแฟ", "ร้านกาแฟฝน, อยู่ข้างหน้า, 520 เมตร"],
  ["th", "ชากาแฟอุ๋ย", "ร้านกาแฟ", "ชากาแฟอุ๋ย, อยู่ข้างหน้า, 520 เมตร"],
  ["th", "สวนมุก", "สวนสาธารณะ", "สวนมุก, อยู่ข้างหน้า, 520 เมตร"],
  ["th", "ร้านป้าแดง", "ร้านกาแฟ", "ร้านกาแฟ ร้านป้าแดง, อยู่ข้างหน้า, 520 เมตร"],
])("to a driver who hears %s, %s (%s) is %s", async (lang, name, what, spoken) => {
  const { guide, go, heard } = await phone({ lang, around: () => ({ items: [point(700, name, { what })] }) });
  guide.start();
  await go(900);
  expect(heard()).toEqual(spoken ? [spoken] : []);
});

const BATS = Array.from(
  { length: 9 },
  (_, n) => `Bat number ${n} sleeps in this cave all day long, and so on.`,
);
const aboutBats = () => ({ story: { title: "The Cave", text: BATS.join(" ") } });

test("a story has no holes while its clips come slowly, and never changes its speaker", async () => {
  webStorage().setItem("kv:qv_voice", '{"e":"google","g":"m"}');
  const { guide, go, its } = await phone({ around: aboutBats });
  const { audioControls } = await import("../platform/audio.web");
  const { phoneLog } = await import("../platform/browser/phone");
  audioControls.clipMs = 5000;
  guide.start();
  await go(60);
  its.delayMs = 3000;
  await go(360);
  const clips = phoneLog("played");
  const holesMs = clips.slice(1).map(({ startMs }, n) => Number(startMs) - Number(clips[n]?.["endMs"]));
  expect(holesMs).toEqual([0, 0, 0, 0]);
  its.net = "down";
  await go(600);
  expect([phoneLog("played").length, phoneLog("spoke").length]).toEqual([5, 0]);
});

test("a story ends with the companion, also behind a warning", async () => {
  const { guide, voice, go, heard } = await phone({ around: aboutBats });
  const { setMode } = await import("./guideMode");
  guide.start();
  await go(60);
  voice.say("Camera ahead. ".repeat(5));
  await go(120);
  await setMode("guide");
  await go(600);
  expect(heard()).toEqual([`The Cave. ${BATS[0]}`, "Camera ahead. ".repeat(5)]);
});

test("a story or town in another language is not read aloud", async () => {
  const around = (northM: number) => ({
    admin: { locality: northM ? "ป่าตอง" : "Before" },
    places: [place("กะทู้", { m: 1500 - northM })],
    story: { title: "Пещера", text: "Она глубокая, и в ней темно." },
  });
  const { guide, go, heard } = await phone({ around });
  guide.start();
  await go(900);
  expect(heard()).toEqual([]);
});

test("a story is told without names that the voice would spell letter by letter", async () => {
  const text = "It (Thai: ถ้ำ, [tʰâm]) is deep (90 m), and monks say ลึก.";
  const { guide, go, heard } = await phone({ around: () => ({ story: { title: "The Cave", text } }) });
  guide.start();
  await go(300);
  expect(heard()).toEqual(["The Cave. It is deep (90 meters), and monks say ."]);
  expect(guide.getState().cards.map(({ note }) => note)).toEqual([text]);
});

test("a new district is told although a village without a name that can be read lies behind", async () => {
  const around = (northM: number) => ({
    admin: { district: northM < 300 ? "Before" : "Kathu" },
    places: [place("กะทู้", { m: 900, bearing: 180 })],
  });
  const { guide, go, heard } = await phone({ around });
  guide.start();
  await go(900);
  expect(heard()).toEqual(["Kathu"]);
});

test("what the user switched off is not told, even if the server offers it", async () => {
  webStorage().setItem("kv:qv_cats", '{"temple":{"v":false}}');
  const around = () => ({ items: [point(700, "Wat One", { cat: "temple" }), point(800, "Cafe Two")] });
  const { guide, go, heard } = await phone({ around });
  guide.start();
  await go(1200);
  expect(heard()).toEqual(["Cafe Two, straight ahead, 500 meters"]);
});

test("three stations of one brand are three stations, and a temple told twice is one", async () => {
  const around = () => ({
    items: [1, 2, 3].flatMap((n) => [
      point(n * 1500, "PTT", { id: `station ${n}`, cat: "fuel" }),
      point(n * 1500 + 700, "Wat One", { id: `temple ${n}`, cat: "temple" }),
    ]),
  });
  const { guide, go, heard } = await phone({ around });
  guide.start();
  await go(6000);
  expect(heard().map((text) => String(text).split(",")[0])).toEqual(["PTT", "Wat One", "PTT", "PTT"]);
});

test("a destination that was reached is not told, one that the driver gave up is", async () => {
  const around = () => ({ items: [point(900, "Hotel One"), point(2900, "Hotel Two")] });
  const { guide, go, heard, its } = await phone({ around });
  const makeFor = (northM: number) => {
    its.route = { dest: { lat: northM * METRE, lon: 0 }, manDist: 9000 };
  };
  guide.start();
  makeFor(900);
  await go(840);
  its.route = { dest: null, manDist: 0 };
  await go(600);
  makeFor(2900);
  // Near enough to be told.
  await go(1080);
  expect(heard()).toEqual([]);
  its.route = { dest: null, manDist: 0 };
  await go(300);
  expect(heard()).toEqual(["Hotel Two, straight ahead, 380 meters"]);
});

test("without a network the guide goes on with what it has, and asks again", async () => {
  const around = () => ({ items: [point(700, "Wat One", { cat: "temple" }), point(2200, "Cape Two")] });
  const { guide, go, heard, its } = await phone({ around });
  guide.start();
  await go(120);
  its.net = "down";
  await go(2400);
  expect(heard()).toEqual(["Wat One, straight ahead, 520 meters", "Cape Two, straight ahead, 520 meters"]);
});

test("after the trip nothing of it is told, and the next one begins anew", async () => {
  const around = () => ({ items: [point(700, "Cafe One"), point(2200, "Cafe Two")] });
  const { guide, voice, go, heard, its } = await phone({ around });
  guide.start();
  its.delayMs = 5000;
  await go(60);
  guide.stop();
  await vi.advanceTimersByTimeAsync(10_000);
  expect([heard(), guide.getState().saying, voice.pending()]).toEqual([[], "", 0]);
  guide.start();
  await go(900);
  expect(heard()).toEqual(["Cafe One, straight ahead, 520 meters"]);
});

test("asked what is around, the guide answers at once and in both modes", async () => {
  const services = Array.from({ length: 6 }, (_, n) =>
    point(0, `Number ${n}`, { what: n ? "shop" : "", m: 100 * n + 100 }),
  );
  let items = services;
  const { guide, voice, heard } = await phone({ mode: "guide", around: () => ({ items }) });
  voice.say("A long story. ".repeat(20), { kind: "guide" });
  void guide.tellNow(0, 0);
  void guide.tellNow(0, 0);
  await vi.advanceTimersByTimeAsync(1000);
  expect(heard().slice(1)).toEqual([
    "Around you: Number 0, 100 meters, Number 1, 200 meters, Number 2, 300 meters, Number 3, 400 meters",
  ]);
  expect(guide.getState().cards.map(({ title, note }) => `${title}: ${note}`)).toEqual([
    "Number 3: shop · 400 m",
    "Number 2: shop · 300 m",
    "Number 1: shop · 200 m",
    "Number 0: 100 m",
  ]);
  items = [point(0, "ร้านยา"), point(0, "ร้านยา", { id: "other", label: "Pharmacy", m: 700 })];
  void guide.tellNow(0, 0);
  await vi.advanceTimersByTimeAsync(1000);
  expect(heard().at(-1)).toBe("Around you: Pharmacy, 700 meters");
  items = [];
  void guide.tellNow(0, 0);
  await vi.advanceTimersByTimeAsync(1000);
  expect(heard().at(-1)).toBe("Nothing to tell here yet.");
});

test.each([
  [
    "The Cave. It is deep and dark, and nobody knows where it ends.",
    "Bats live in it. They sleep all day long.",
  ],
  [
    "The Cave. It is deep and dark, and full of bats that sleep all day long under its roof,",
    "and so old that even the monk who lived in it could not say when the river had left it.",
  ],
  ["The Cave. It was found long ago by the monks of St. Mary's, c. 1890.", "Bats live in it."],
])("a warning does not wait for the end of a story, nor of a long sentence: %s", async (first, ...rest) => {
  const text = [first.slice("The Cave. ".length), ...rest].join(" ");
  const { guide, voice, go, heard } = await phone({ around: () => ({ story: { title: "The Cave", text } }) });
  guide.start();
  await go(60);
  voice.say("Camera ahead");
  await go(300);
  expect(heard()).toEqual([first, "Camera ahead", ...rest]);
});

test("who changes the language neither comes into the town again nor hears the rest in the one before", async () => {
  const names: Record<string, string> = { en: "Patong", th: "ป่าตอง" };
  let language = "en";
  const text = "It is deep and dark, and nobody knows where it ends. Bats live in it.";
  const around = () => ({
    admin: { locality: names[language] },
    items: language === "en" ? [point(900, "Cafe One")] : [],
    story: language === "en" ? { title: "The Cave", text } : undefined,
  });
  const { guide, go, heard } = await phone({ around });
  const { setLang } = await import("../core/language");
  guide.start();
  await go(60);
  language = "th";
  await setLang("th");
  await go(1140);
  expect(heard()).toEqual(["The Cave. It is deep and dark, and nobody knows where it ends."]);
});
