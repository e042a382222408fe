/*
 * Drives the ads through whole trips with a fake server, browser storage and a clock moved by
 * hand, and checks what was heard and which card is up. Each test first sets the server's answers,
 * then calls context for a fresh set of modules, then feeds positions. The first position only
 * sets off the request for the bundle, so an ad can come with the second at the earliest. Other
 * modules are imported after context, so that they share their state with the ads under test.
 */
import { expect, test, vi } from "vitest";
import { type Answer, fakeServer } from "../../core/testing/fakeServer";
import { webStorage } from "../../platform/browser/webStorage";
import { emptyPhone } from "../../platform/testing/emptyPhone";

emptyPhone(Date.parse("2026-03-20T05:00:00Z"));

const HERE = { lat: 12, lon: 100 };
const FIX = { ...HERE, km: 1, tier: "free" as const };
/**
 * By default an ad for this very place, both heard and seen. Keep c to one letter: heard cuts the
 * last five characters of the source, which makes "a.mp3" of it.
 */
const adOf = (c: string, fields: object = {}) => ({
  c,
  id: `${c}1`,
  trig: "place",
  ...HERE,
  surface: ["voice", "card"],
  audio: `/${c}.mp3`,
  ...fields,
});

/** One run of the program on an owner's phone, or one of its two script contexts. */
async function context() {
  webStorage().setItem("kv:qv_owner", "1");
  // Gives this run its own module state, such as the held bundle and the time of the last look.
  // Browser storage is not reset here, so two contexts in one test share what was stored, as on a
  // phone.
  vi.resetModules();
  const storage = await import("../../core/kept/storage");
  await storage.warmUp();
  (await import("../../core/testing/setHere")).setHere(HERE.lat, HERE.lon);
  const ads = await import("./driveAds");
  const { networkControls } = await import("../../platform/network.web");
  const { phoneLog } = await import("../../platform/browser/phone");
  (await import("../../core/asking/netState")).start();
  await ads.loadBundle();
  ads.onTripStart();
  // onTripStart does not wait for its change to the counts; this lets it finish before the test
  // goes on.
  await pass(0);
  return {
    ...ads,
    networkControls,
    /** Clips that were heard. */
    heard: () =>
      phoneLog("played").flatMap(({ source, startMs }) => (startMs ? [String(source).slice(-5)] : [])),
    card: () => ads.shownAd.read()?.ad.c,
  };
}

const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms);
/**
 * With gap 0 no pause is kept between ads, and with tick 0 each position may look for one.
 * Requests other than the bundle are simply answered with ok.
 */
const serve = (ads: readonly object[]) =>
  fakeServer(
    ({ path }): Answer => ({
      json: path.startsWith("/ads/bundle") ? { ads, gap: 0, tick: 0 } : { ok: true },
    }),
  );

test.each<[string, Answer]>([
  ["hangs", "silent" as Answer],
  ["is empty", { json: { ads: [] } }],
  ["is nonsense", { json: { ads: "many" } }],
  ["holds nonsense", { json: { ads: [null, 7, { c: 5, surface: "card", lat: "north" }] } }],
])("no position waits for a bundle that %s, and the guide speaks as without ads", async (_, answer) => {
  fakeServer(() => answer);
  const { onFix, onPoi, card } = await context();
  // Rounds of 15 s match the default time between looks, which holds while no bundle has come.
  // Each onFix must be done without any time passing, so it cannot be waiting for the server.
  for (let n = 0; n < 3; n++) {
    const done = vi.fn();
    void onFix(FIX).then(done);
    await pass(0);
    expect(done).toHaveBeenCalled();
    await pass(15_000);
  }
  // Null from onPoi means that the guide tells the point itself.
  expect([await onPoi({ ...HERE, name: "Café" }), card()]).toEqual([null, undefined]);
});

test("an ad that is only seen waits until the driver has closed what is open over the map", async () => {
  serve([adOf("a", { surface: ["card"] })]);
  const { onFix, card } = await context();
  const { unfold, fold } = await import("../../map/unfolded");
  const { isClear } = await import("../../map/inSight");
  unfold({ what: "reports", at: null });
  await onFix(FIX);
  await pass(0);
  expect(card()).toBeUndefined();
  fold();
  // The other half of canSee: nothing is unfolded any more, but the map is not in sight. The
  // bundle has come by now, so the ad is held back by this alone.
  isClear.set(false);
  await onFix(FIX);
  await pass(0);
  expect(card()).toBeUndefined();
  isClear.set(true);
  await onFix(FIX);
  await pass(0);
  expect(card()).toBe("a");
});

test.each([
  ["to who waits for it", null, 1],
  ["not over what the driver has opened on the map meanwhile", { what: "reports", at: null }, 0],
] as const)("a coupon opens %s", async (_, opened, times) => {
  serve([adOf("a")]);
  const { onFix, shownAd } = await context();
  const { act } = await import("./cardActions");
  const { unfold } = await import("../../map/unfolded");
  // The first position brings the ads, the next one shows them.
  for (let n = 0; n < 2; n++) {
    await onFix(FIX);
    await pass(100);
  }
  const shown = shownAd.read();
  if (!shown) throw new Error("No ad");
  // Set only once the card is up, since from here on every request gets the claim as its answer.
  fakeServer(() => ({ json: { claim: { id: 7, k: "its-key" } } }));
  const open = vi.fn();
  // The stack always says that it has not moved, so what is open on the map decides whether the
  // coupon's screen opens.
  const taken = act(shown, { a: "accept" }, { open, unmoved: () => () => true });
  // act has not been awaited yet, so this happens while the coupon is still being asked for.
  if (opened) unfold(opened);
  await taken;
  expect([shownAd.read(), open.mock.calls.length]).toEqual([null, times]);
});

test("what one script context showed, the other one does not show again; hidden stays hidden", async () => {
  serve([adOf("a", { capUser: 1, gap: 1 })]);
  const screens = await context();
  const task = await context();
  for (const one of [screens, task]) {
    await one.onFix(FIX);
    await pass(0);
  }
  await screens.onFix(FIX);
  await pass(5000);
  expect(screens.card()).toBe("a");
  // This context has its own bundle with the same ad; the counts that the first one stored are
  // what stops it.
  await task.onFix(FIX);
  expect(task.card()).toBeUndefined();

  await screens.hide(adOf("a"));
  // A day is well past the 1800 s for which a bundle without a ttl is fresh, so the next run asks
  // anew and is sent the ad again. The stored list of hidden campaigns must keep it away.
  await pass(24 * 3600_000);
  const next = await context();
  await next.onFix(FIX);
  await pass(5000);
  await next.onFix(FIX);
  expect([screens.card(), next.card()]).toEqual([undefined, undefined]);
});

test("without a network an ad has no voice, and what nobody heard may come again", async () => {
  serve([adOf("a", { surface: ["voice"], capUser: 1 })]);
  const { onFix, networkControls, heard } = await context();
  await onFix(FIX);
  await pass(100);
  // The bundle is here already, so only the voice is missing. Were the ad counted as shown now,
  // capUser 1 would keep it silent later.
  networkControls.offline();
  await onFix(FIX);
  await pass(20_000);
  expect(heard()).toEqual([]);
  networkControls.online();
  await onFix(FIX);
  await pass(20_000);
  // One more chance after it was heard: now the cap counts, and the list below must hold a single
  // clip.
  await onFix(FIX);
  await pass(20_000);
  expect(heard()).toEqual(["a.mp3"]);
});

test("a clip whose turn comes when the way needs the voice is left out, and counts as not heard", async () => {
  // onFix tries only the place and timer occasions, so with "arrive" the test itself decides when
  // the ad is tried.
  serve([adOf("a", { surface: ["voice"], trig: "arrive", capUser: 1 })]);
  const { onFix, tryShow, heard } = await context();
  const { say } = await import("../../drive/voice/voiceQueue");
  const { emit } = await import("../../nav/routeState");
  await onFix(FIX);
  await pass(100);
  say("Something that takes a while to say");
  expect(await tryShow("arrive")).toBe("speaks");
  // The clip is still waiting behind the sentence. 0.3 km is under the 0.8 km of arriving, so
  // isWayClear refuses it when its turn comes, and the counts go back to what they were before.
  emit({ dest: HERE, remainKm: 0.3 });
  await pass(20_000);
  expect(heard()).toEqual([]);
  emit({ dest: null, remainKm: null });
  await tryShow("arrive");
  await pass(20_000);
  expect(heard()).toEqual(["a.mp3"]);
});

test("where the way leaves a clip no time the guide tells the point itself, and after the trip nobody speaks", async () => {
  serve([adOf("a", { trig: "poi" }), adOf("b", { trig: "arrive" })]);
  const { onFix, onPoi, onTripEnd, tryShow, heard, card } = await context();
  const { emit } = await import("../../nav/routeState");
  await onFix(FIX);
  await pass(100);
  emit({ dest: HERE, remainKm: 0.3 });
  expect([await onPoi({ ...HERE, name: "Café" }), card()]).toEqual([null, undefined]);
  emit({ dest: null, remainKm: null });
  expect(await onPoi({ ...HERE, name: "Café" })).toBe("speaks");
  await pass(1000);
  // Not awaited: it has passed its first check and waits for the counts when the trip ends, so the
  // check behind claim must stop it. The second call is refused at once.
  const arriving = tryShow("arrive");
  onTripEnd();
  expect([await arriving, await tryShow("arrive")]).toEqual([null, null]);
  await pass(20_000);
  expect([heard(), card()]).toEqual([["a.mp3"], undefined]);
});

test("no clip begins when a warning falls due within it, nor while the driver tells the phone of something", async () => {
  serve([adOf("a", { surface: ["voice"] })]);
  const { onFix, heard } = await context();
  const reports = await import("../../nav/reports/roadReports");
  const { evalAnnounce } = await import("../../nav/reports/warnings");
  const { start, stop } = await import("../../nav/reports/voiceReports");
  // A level crossing is told from 400 m on: here in 6 s.
  void reports.send("pit", HERE.lat + 420 / 111_195, HERE.lon);
  // Metres north become degrees of latitude: 200 m is about 0.0018. The warnings are worked out
  // before onFix, for the same position.
  const driveAt = async (northM: number) => {
    const at = { lat: HERE.lat + northM / 111_195, lon: HERE.lon };
    const about = { heading: 0, phoneVoice: true, speedKmh: 72, limitKmh: null, suppressCamera: false };
    await evalAnnounce({ ...at, ...about });
    await onFix(FIX);
    await pass(15_000);
    return heard();
  };
  expect(await driveAt(0)).toEqual([]);
  // The report is 220 m ahead, which is 11 s at 72 km/h and less than the 20 s that a clip may
  // take.
  expect(await driveAt(200)).toEqual([]);
  await start(
    () => {},
    () => {},
  );
  // The report now lies 80 m behind; it is the driver's own speaking that keeps the clip back.
  expect(await driveAt(500)).toEqual([]);
  stop();
  expect(await driveAt(600)).toEqual(["a.mp3"]);
});

test("a clip that gives no sound lets others go first", async () => {
  serve([adOf("a", { surface: ["voice"], prio: 1, capUser: 1 }), adOf("b", { surface: ["voice"] })]);
  const { onFix, heard } = await context();
  const { audio } = await import("../../platform/audio.web");
  const { play } = audio;
  audio.play = (source, options) => {
    if (!String(source).endsWith("a.mp3")) return play(source, options);
    // Told a moment later, once the caller has the handle that play returns.
    setTimeout(() => options?.onEnd?.("failed"));
    return { remove() {} };
  };
  for (let n = 0; n < 4; n++) {
    await onFix(FIX);
    await pass(5000);
  }
  expect(heard()).toEqual(["b.mp3"]);
  // With its sound back, a is heard ten minutes on: the failure put it off but did not use up its
  // one showing.
  audio.play = play;
  await pass(600_000);
  await onFix(FIX);
  await pass(5000);
  expect(heard()).toEqual(["b.mp3", "a.mp3"]);
});

test("who chooses another language gets the ads in it", async () => {
  const asked = serve([adOf("a")]);
  const { onFix } = await context();
  const { setLang } = await import("../../core/language");
  // The second "en" finds a fresh bundle in the same language and asks for nothing; "th" differs
  // from the held language, which is enough to ask again within seconds.
  for (const language of ["en", "en", "th"] as const) {
    await setLang(language);
    await onFix(FIX);
    await pass(5000);
  }
  const bundles = asked.filter(({ path }) => path.startsWith("/ads/bundle"));
  expect(bundles.map(({ path }) => /lang=(..)/.exec(path)?.[1])).toEqual(["en", "th"]);
});
