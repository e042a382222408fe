/*
 * Tests the search together with the saved places and the route against a fake server, and
 * `markedName` by itself. The three modules keep their state at module level, so they are loaded
 * afresh before each test. A test sets `found` to choose the server's answer, lets time pass with
 * `wait`, and reads from `asked` what was requested.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { type Answer, type Asked, fakeServer } from "../../core/testing/fakeServer";
import { webStorage } from "../../platform/browser/webStorage";
import { emptyPhone } from "../../platform/testing/emptyPhone";
import { markedName } from "./markedName";

// Months count from zero here, so 2 is March.
emptyPhone(Date.UTC(2026, 2, 7, 9));

const pier = { lat: 12.6, lon: 101.9, name: "Blue Pier" };
/**
 * These are types alone and load nothing; the modules come in `beforeEach`.
 */
let search: typeof import("./search");
let homework: typeof import("../../nav/saved/homework");
let route: typeof import("../../nav/routeState");
/** What the server says to a search. */
let found: Answer;
let asked: Asked[];
/**
 * The search words in the order they were sent, still in their URL form.
 */
const searches = () =>
  asked.filter(({ path }) => path.startsWith("/geocode")).map(({ path }) => /q=([^&]*)/.exec(path)?.[1]);
/**
 * The async form also lets promises settle between timers, so `wait(0)` is enough for work that is
 * already due.
 */
const wait = (ms: number) => vi.advanceTimersByTimeAsync(ms);

beforeEach(async () => {
  // Without this the imports below would return the modules of the previous test, with their
  // state.
  vi.resetModules();
  webStorage().setItem("permission:location", "granted");
  found = { json: { results: [pier] } };
  // `found` is read at each request, so a test can change the answer halfway. Paths other than the
  // search get an empty object.
  asked = fakeServer(({ path }) => (path.startsWith("/geocode") ? found : { json: {} }));
  [search, homework, route] = await Promise.all([
    import("./search"),
    import("../../nav/saved/homework"),
    import("../../nav/routeState"),
  ]);
  // `start` returns its own ending, and Vitest runs a function returned from `beforeEach` after
  // the test.
  return search.start();
});

test("a pause in typing asks once, for what is in the field then", async () => {
  search.open();
  for (const text of ["b", "bl", "blu", "blue "]) {
    search.type(text);
    await wait(300);
  }
  // 300 ms after the last letter nothing has been asked; at 400 ms one request has gone out,
  // without the trailing space.
  expect(searches()).toEqual([]);
  await wait(100);
  expect(searches()).toEqual(["blue"]);
  expect(search.read()).toMatchObject({ rows: [pier], missed: null, isBusy: false });
  found = { json: { results: [] } };
  search.type("blue x");
  await wait(400);
  expect(search.read()).toMatchObject({ rows: [], missed: "none" });
});

test("whoever writes is left in peace until half a minute after the last letter", async () => {
  search.open();
  await wait(20_000);
  search.type("blue");
  // 49 seconds after opening but 29 after the letter: the count starts again with the typing.
  await wait(29_000);
  expect(search.isTyping()).toBe(true);
  await wait(2000);
  expect(search.isTyping()).toBe(false);
  search.type("blue p");
  search.close();
  expect(search.isTyping()).toBe(false);
});

test("the return key comes before the pause in typing ends, and finds nothing", async () => {
  found = { json: { results: [] } };
  search.open();
  search.type("xyz");
  await search.submit();
  // Long enough for a timer left over from typing to fire, which must not change the result.
  await wait(400);
  expect(search.read()).toMatchObject({ missed: "none", isBusy: false });
});

test("without a network the field says so, and looks again once there is one", async () => {
  const { networkControls } = await import("../../platform/network.web");
  const netState = await import("../../core/asking/netState");
  // Started before the network goes, so that it can notice both changes.
  netState.start();
  await wait(0);
  networkControls.offline();
  found = "down";
  search.open();
  search.type("blue");
  await wait(400);
  expect(search.read()).toMatchObject({ rows: [], missed: "net" });
  found = { json: { results: [pier] } };
  // Nothing is typed after this; the return of the network alone has to bring the hits.
  networkControls.online("wifi");
  await wait(400);
  expect(search.read().rows).toEqual([pier]);
});

test("what comes after the field was closed is dropped", async () => {
  homework.startPick("home");
  expect(search.read().isOpen).toBe(true);
  search.type("blue");
  // Not awaited, so that the field closes while the answer is still on its way. As home is being
  // picked, a late answer could otherwise be saved as home.
  const submitted = search.submit();
  search.close();
  await submitted;
  await wait(1000);
  expect([homework.getState().home, route.getState().dest, search.read().rows]).toEqual([null, null, []]);
});

test("a choice becomes home while home is asked for, otherwise the destination, from where the phone is now", async () => {
  const { location } = await import("../../platform/location");
  const at = vi.spyOn(location, "lastKnown").mockResolvedValue(null);
  homework.startPick("home");
  await search.pick(pier);
  expect(homework.getState().home).toMatchObject(pier);
  expect([homework.getPickMode(), route.getState().dest, search.read().isOpen]).toEqual([null, null, false]);
  homework.startPick("work");
  homework.cancelPick();
  expect(search.read().isOpen).toBe(false);

  search.open();
  await wait(0);
  // Changed after the search was opened: the route must start from this position, not from the
  // null known before. "%2C" in the expected path is the comma.
  at.mockResolvedValue({ lat: 13, lon: 100, atMs: Date.now() } as never);
  await search.pick(pier);
  expect(route.getState().dest).toEqual(pier);
  expect(asked.find(({ path }) => path.startsWith("/routes"))?.path).toContain("from=13%2C100");
});

test("after some time without a signal, the route begins where the phone finds itself, not where it was", async () => {
  const { location } = await import("../../platform/location");
  // A minute old, and at another place than `current` reports, so the start of the route shows
  // which of the two was used.
  const old = { lat: 14, lon: 101, atMs: Date.now() - 60_000 } as never;
  vi.spyOn(location, "lastKnown").mockResolvedValue(old);
  vi.spyOn(location, "current").mockResolvedValue({ lat: 13, lon: 100, atMs: Date.now() } as never);
  search.open();
  await search.pick(pier);
  await wait(0);
  // Requests that are not for a route add nothing to the list.
  const starts = asked.flatMap(({ path }) => /^\/routes.*from=([^&]*)/.exec(path)?.[1] ?? []);
  expect(starts).toEqual(["13%2C100"]);
});

test("a trip that starts ends the choice of home, which would come up again after it", async () => {
  const end = search.start();
  homework.startPick("home");
  // Ends the search as the start of a trip would; the second `start` then must not find a pick
  // that opens the field again.
  end();
  expect(homework.getPickMode()).toBeNull();
  search.start();
  expect(search.read().isOpen).toBe(false);
});

test("the cross takes away the text, then the destination; on the road only a long press does that", async () => {
  const { beginTrip } = await import("../../drive/trip/running");
  await search.pick(pier);
  search.open();
  search.type("x");
  beginTrip("t1");
  // A function, since the destination has to be read anew after each press.
  const dest = () => route.getState().dest?.name;
  search.clearHeld();
  search.clear();
  // With text in the field, a long and a short press together cost the text but not the
  // destination.
  expect([search.read().text, dest()]).toEqual(["", "Blue Pier"]);
  search.clear();
  // The hint asks to hold the cross in order to drop the route.
  expect([search.hint.read(), dest()]).toEqual(["Удерживайте, чтобы сбросить маршрут", "Blue Pier"]);
  search.clearHeld();
  expect(dest()).toBeUndefined();
});

test.each([
  ["Wat Thian Loi", "thian ", ["Wat ", "Thian", " Loi"]],
  ["ที่ดิน", "ท", ["", "ที่", "ดิน"]],
  ["Pier", "sea", ["Pier", "", ""]],
  ["Pier", " ", ["Pier", "", ""]],
])("%s, looked for as %s", (name, query, parts) => {
  // "thian " is trimmed to five letters and found at 4, so the match ends at 9. In the Thai name
  // one letter is searched for, and the match grows to three characters by the vowel and the tone
  // above it.
  expect(markedName(name, query)).toEqual(parts);
});
