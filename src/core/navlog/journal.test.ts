/*
 * Takes the journal through whole runs of the app on a simulated phone: events are recorded,
 * written to a day file and an upload queue, sent in batches and dropped once the server has them.
 * Each context() call is a new run or a second script context, with empty memory over the same
 * files and stored keys. Time is faked, so delayed work waits until pass() moves the clock, while
 * flushNow() writes at once. Results are read from journal(), the queue or the requests that
 * fakeServer receives.
 */
import { expect, test, vi } from "vitest";
import { files } from "../../platform/files";
import { emptyPhone } from "../../platform/testing/emptyPhone";
import { type Answer, fakeServer } from "../testing/fakeServer";
import type { NavlogEvent } from "./queue";

const MINUTE_MS = 60_000;
/**
 * Months count from zero, so this is noon on 5 March. Tests that set the clock back an hour stay
 * on that day, and journal() still finds its file.
 */
const START = new Date(2024, 2, 5, 12).getTime();

emptyPhone(START);

/** A fresh script context over the same phone. */
async function context() {
  vi.resetModules();
  const { record, caught, setContext } = await import("./record");
  const { queue } = await import("./queue");
  const { files } = await import("../../platform/files");
  const { fileControls } = await import("../../platform/files.web");
  const { networkControls } = await import("../../platform/network.web");
  const { appStateControls } = await import("../../platform/appState.web");
  return {
    ...{ record, caught, setContext, queue, files, fileControls, networkControls, appStateControls },
    ...(await import("./upload")),
    ...(await import("./tally")),
    ...(await import("./install")),
    storage: await import("../kept/storage"),
  };
}

const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms);
const kinds = (events: readonly NavlogEvent[]): string[] => events.map(({ kind }) => kind);

/** Everything that was ever written, as a person reads it off the device. */
function journal(): NavlogEvent[] {
  const path = "file:///document/navlog/d_2024-03-05.jsonl";
  return (files.info(path) ? files.readText(path) : "")
    .split("\n")
    .slice(0, -1)
    .map((line) => JSON.parse(line));
}

test("an event carries its context and a rounded position, borrowed where its kind allows", async () => {
  const { record, setContext, storage } = await context();
  await storage.set("qv_last_fix", '{"lat":13.123456,"lon":100.5}');
  await storage.set("qv_trip_id", "trip-1");
  record("");
  record("fix", { m: "x" });
  record("man_dist");
  setContext("bg");
  // What the event itself brings wins: ctx stays "ui" after setContext("bg"), and its position
  // replaces the stored fix. The empty screen is filled in, and -0.00004 rounds to 0.
  record("poi", { ctx: "ui", screen: "" }, { lat: 0, lon: -0.00004 });
  const cyclic: Record<string, unknown> = {};
  record("cyclic", { cyclic: Object.assign(cyclic, { cyclic }) });
  await pass(1500);
  const common = { i: expect.any(String), ts: START, trip: "trip-1", v: "0.1.0 (1)" };
  expect(journal()).toEqual([
    { ...common, kind: "fix", p: { m: "x", ctx: "ui", screen: "active" }, lat: 13.1235, lon: 100.5 },
    { ...common, kind: "man_dist", p: { ctx: "ui", screen: "active" } },
    { ...common, kind: "poi", p: { ctx: "ui", screen: "active" }, lat: 0, lon: 0 },
  ]);
});

test("an error that repeats is noted once a minute, also after the clock was set back", async () => {
  const { caught } = await context();
  const failed = caught("map.load");
  // The first error is noted, cut to 200 characters; the next two are only counted, and the note
  // after 61 seconds carries that 2. map.save is counted apart, so it is noted at once.
  for (const error of [new Error("e".repeat(300)), "again", "again"]) failed(error);
  caught("map.save")();
  await pass(61_000);
  failed("text");
  vi.setSystemTime(START - 60 * MINUTE_MS);
  // The last note now lies about an hour in the future, and waiting for a minute to pass since
  // then would silence errors until the clock caught up. An object without a prototype cannot
  // become text, hence the empty message.
  failed(Object.create(null));
  await pass(1500);
  expect(journal().map(({ p }) => [p["where"], p["msg"], p["suppressed"]])).toEqual([
    ["map.load", "e".repeat(200), undefined],
    ["map.save", "", undefined],
    ["map.load", "text", 2],
    ["map.load", "", undefined],
  ]);
});

test("whatever the server does, it takes every event, and none twice", async () => {
  const taken: string[] = [];
  const askedInMinute: number[] = [];
  const take = (ids: string[]) => taken.push(...ids);
  // One answer for each request, in this order; after them the server takes everything. The first
  // seven take nothing, so their events must be sent again.
  const answers: ((ids: string[]) => Answer)[] = [
    () => "down",
    () => "silent",
    () => ({ status: 500, json: { ok: true } }),
    () => ({ text: "<html>" }),
    () => ({ json: null }),
    () => ({ json: { ok: false, accepted: ["a"] } }),
    () => ({ json: { ok: true, accepted: ["no event of ours"] } }),
    (ids) => {
      // Takes the second and third event but not the first, so the queue has to drop by id, not by
      // count from the front.
      take(ids.slice(1, 3));
      return { json: { ok: true, accepted: ids.slice(1, 3) } };
    },
  ];
  const asked = fakeServer(({ body }) => {
    const ids = body.events.map(({ i }: NavlogEvent) => i);
    askedInMinute.push(Math.floor((Date.now() - START) / MINUTE_MS));
    const answer = answers.shift();
    if (!answer) take(ids);
    return answer ? answer(ids) : { json: { ok: true } };
  });
  const { install, record, queue, storage } = await context();
  install();
  while (answers.length > 0) {
    record("said");
    await pass(MINUTE_MS);
  }
  await pass(MINUTE_MS);
  // The journal holds every event, also those that install() records. Sorted lists, unlike sets,
  // show an id taken twice as well as a missing one.
  expect(taken.toSorted()).toEqual(
    journal()
      .map(({ i }) => i)
      .toSorted(),
  );
  expect(queue.read()).toEqual([]);
  // After failures the waits grow to five minutes, as from 9 to 14 to 19. The answer in minute 19
  // says ok, which ends the long wait although it names no known event; the next request comes in
  // minute 20, and what that one leaves follows within the same minute.
  expect(askedInMinute).toEqual([0, 1, 3, 5, 9, 14, 19, 20, 20]);
  expect(asked.map(({ body }) => body.deviceId)).toEqual(Array(9).fill(storage.peek("qv_did")));
});

test("a long queue goes out in batches, and mobile data is spared unless it is forced", async () => {
  const sent: [number, number][] = [];
  fakeServer(({ body }) => {
    sent.push([(Date.now() - START) / 1000, body.events.length]);
    return { json: { ok: true } };
  });
  const { record, trySend, flushNow, networkControls } = await context();
  for (let n = 0; n < 450; n++) record("said");
  flushNow();
  await trySend();
  await pass(10_000);
  networkControls.online("cellular");
  // The rounds begin at 10, 250, 490 and 730 seconds. The first event is held back and leaves at
  // 250 with the second; the third is forced out at 490; the fourth is not sent.
  for (const force of [false, false, true, false]) {
    record("said");
    flushNow();
    await trySend(force);
    await pass(4 * MINUTE_MS);
  }
  networkControls.offline();
  record("said");
  flushNow(true);
  await pass(MINUTE_MS);
  expect(sent).toEqual([
    [0, 200],
    [1, 200],
    [2, 50],
    [250, 2],
    [490, 1],
  ]);
});

test("a trip's last events go out at its end, with the app away and its timers standing still", async () => {
  const asked = fakeServer(() => ({ json: { ok: true } }));
  const { onTripEnd, record } = await context();
  record("trip_stop");
  onTripEnd();
  // Moves the clock by nothing and only lets pending promises go on, so onTripEnd must write and
  // send without waiting for a timer.
  await pass(0);
  expect(asked.map(({ body }) => kinds(body.events))).toEqual([["trip_stop"]]);
});

test("two contexts share the queue: neither loses nor revives the other's events", async () => {
  // Here all happens in one millisecond, where two contexts could by chance give the same id.
  let chance = 0;
  vi.spyOn(Math, "random").mockImplementation(() => ++chance / 1000);
  const sent: string[][] = [];
  const ui = await context();
  const task = await context();
  fakeServer(({ body }) => {
    sent.push(kinds(body.events));
    // The other context writes while the batch is on its way.
    if (sent.length === 1) {
      // The batch was put together before this event, so the answer may remove only the two ids
      // that were sent; emptying the queue would lose "task 2".
      task.record("task 2");
      task.flushNow();
    }
    return { json: { ok: true } };
  });
  ui.record("ui 1");
  task.record("task 1");
  await pass(1500);
  await ui.trySend();
  expect(kinds(ui.queue.read())).toEqual(["task 2"]);
  // This context wrote "task 1" itself and did not see it leave; its next write must not put it
  // back.
  task.record("task 3");
  task.flushNow();
  await task.trySend();
  expect(sent).toEqual([
    ["ui 1", "task 1"],
    ["task 2", "task 3"],
  ]);
  expect((await context()).queue.read()).toEqual([]);
});

test("a full disk and a broken queue file cost nothing that this run still knows", async () => {
  const asked = fakeServer(() => ({ json: { ok: true } }));
  const { record, flushNow, trySend, files, fileControls, queue } = await context();
  const path = "file:///document/navlog/queue.json";
  files.writeText(path, '[{"i":"half a li');
  record("first");
  flushNow();
  // From here "second" exists only in memory, and the file cannot be updated after the upload.
  // That "third" later goes out alone shows that the outdated file does not bring back what was
  // sent.
  fileControls.full = true;
  record("second");
  flushNow();
  await trySend();
  await pass(MINUTE_MS);
  record("third");
  flushNow();
  await trySend();
  expect(asked.map(({ body }) => kinds(body.events))).toEqual([["first", "second"], ["third"]]);
  fileControls.full = false;
  record("fourth");
  flushNow();
  expect(kinds(JSON.parse(files.readText(path)))).toEqual(["fourth"]);

  // The app ended after the old file was removed and before the new one got its name.
  files.writeText(`${path}.new`, files.readText(path));
  files.remove(path);
  expect(kinds((await context()).queue.read())).toEqual(["fourth"]);
  expect(kinds(queue.read())).toEqual(["fourth"]);
});

test("a long queue is written whole now and then only, and a run that ends in between loses nothing", async () => {
  const first = await context();
  // Sees only the writes of the whole queue, at the 1st, 201st and 401st event. The flushes in
  // between must save their event another way, or the next context would lack it.
  const whole = vi.spyOn(first.files, "writeText");
  for (let n = 0; n < 450; n++) {
    first.record(`${n}`);
    first.flushNow();
  }
  expect(whole.mock.calls.map(([, text]) => JSON.parse(text).length)).toEqual([1, 201, 401]);
  const second = await context();
  second.record("450");
  second.flushNow();
  // Drops "0", so "1" to "450" stay. The first context wrote "0" itself and has to follow the
  // drop, too.
  second.queue.drop(new Set([second.queue.read()[0]?.i ?? ""]));
  const all = Array.from({ length: 450 }, (_, n) => `${n + 1}`);
  expect([first, await context()].map(({ queue }) => kinds(queue.read()))).toEqual([all, all]);
});

test("with a sign-in that has expired, events go out under nobody's name until the next one", async () => {
  const names: unknown[] = [];
  fakeServer(({ path, body: { events, sessionToken, deviceId } }) => {
    if (path === "/svc/navlog")
      names.push([kinds(events).join(" "), events[0].trip, Boolean(deviceId), sessionToken]);
    return { json: sessionToken === "old" ? { error: "login_required" } : { ok: true } };
  });
  const { record, flushNow, trySend, storage } = await context();
  await storage.set("qv_did", "phone");
  await storage.set("qv_ticket", "old");
  // The trip id contains the device id "phone". An upload under nobody's name has to cut it to
  // "7", or it would still tell the phone.
  await storage.set("qv_trip_id", "phone-7");
  for (const [kind, ticket] of [
    ["a", "old"],
    ["b", "old"],
    ["c", "new"],
  ] as const) {
    await storage.set("qv_ticket", ticket);
    record(kind);
    flushNow();
    await trySend(true);
    await pass(1000);
  }
  // Only "a" is refused and sent again without its names. "b" has the same ticket and goes
  // nameless at once; the new ticket brings the names back for "c".
  expect(names).toEqual([
    ["a", "phone-7", true, "old"],
    ["a", "7", false, undefined],
    ["b", "7", false, undefined],
    ["c", "phone-7", true, "new"],
  ]);
});

test("a queue that is too long loses frequent events first, then the oldest", async () => {
  const { trimmed } = await import("./queue");
  const queueOf = (...kinds: string[]) => kinds.map((kind, i) => ({ kind, i: `${i}` }) as NavlogEvent);
  const left = (max: number) => kinds(trimmed(queueOf("a", "fix", "b", "coords", "c", "fix"), max)).join(" ");
  // With room for 5 the first fix goes, with 4 coords too, though "a" is older than both. With 2,
  // dropping every frequent event still leaves "a b c", so the oldest, "a", goes as well.
  expect([left(6), left(5), left(4), left(2)]).toEqual([
    "a fix b coords c fix",
    "a b coords c fix",
    "a b c fix",
    "b c",
  ]);
});

test("of a full queue the newest events stay, also after the clock was set back", async () => {
  const { flushNow, queue, record } = await context();
  for (let n = 0; n < 3000; n++) record("old");
  flushNow();
  vi.setSystemTime(START - 60 * MINUTE_MS);
  for (let n = 0; n < 10; n++) record("new");
  flushNow();
  // Ten new events push out ten old ones. Their times are an hour earlier, so age must follow from
  // the order in the queue, not from ts.
  expect(queue.read()).toHaveLength(3000);
  expect(kinds(queue.read().slice(-10))).toEqual(Array(10).fill("new"));
});

test("small events are counted into one summary for each trip, five minutes or run", async () => {
  const run = async (trip: string) => {
    const journal = await context();
    await journal.storage.set("qv_trip_id", trip);
    return { ...journal, count: (key = "muted") => journal.tally("silent", key) };
  };
  const first = await run("A");
  first.count();
  first.count("no_items");
  await pass(5 * MINUTE_MS);
  // Comes after five minutes and still joins the sum that it closes: muted 2 and no_items 1 make
  // 3. The next count opens a new sum, which the change to trip B closes under A.
  first.count();
  first.count();
  await first.storage.set("qv_trip_id", "B");
  first.count();
  await pass(15_000);

  const second = await run("B");
  // The trip is still B, so this joins the count that the first run left, 2 in all. The second
  // flushSums below finds nothing open and must add no event.
  second.count();
  await pass(0);
  second.flushSums("trip_stop");
  second.flushSums();
  second.count();
  await pass(15_000);

  const third = await run("C");
  // The stored sum belongs to B, so it is told as "restore". The new sum of C must replace it in
  // the store within the 1.5 seconds that this run lasts.
  third.count();
  await pass(1500);
  // The app ends here: the next run must not tell again what this one told.
  (await run("D")).count();
  await pass(1500);
  expect(journal().map(({ kind, p, trip }) => [kind, trip, p["why"], p["n"], p["by"]])).toEqual([
    ["silent_sum", "A", "timer", 3, { muted: 2, no_items: 1 }],
    ["silent_sum", "A", "trip_change", 1, { muted: 1 }],
    ["silent_sum", "B", "trip_stop", 2, { muted: 2 }],
    ["silent_sum", "B", "restore", 1, { muted: 1 }],
    ["silent_sum", "C", "restore", 1, { muted: 1 }],
  ]);
});

test("a run that ended in the foreground is told of at the next start", async () => {
  fakeServer(() => "down");
  const first = await context();
  first.install();
  first.install();
  await pass(1500);
  const second = await context();
  second.install();
  await pass(1500);
  second.appStateControls.background();
  expect(kinds(journal()).at(-1)).toBe("app_state");
  // Lets the note of an orderly exit reach the store, so the third start reports no dirty exit.
  // The second did, as the first run never left the foreground.
  await pass(0);
  (await context()).install();
  await pass(1500);
  expect(kinds(journal())).toEqual([
    "session_start",
    "session_dirty_exit",
    "session_start",
    "app_state",
    "session_start",
  ]);
});

test("old day files go, and the oldest while all together are too large", async () => {
  const { files } = await context();
  const { gc } = await import("./dayFiles");
  const day = (name: string, ageDays: number, share: number) => ({
    name,
    isFile: true,
    sizeBytes: files.maxLogBytes * share,
    modifiedMs: START - ageDays * 24 * 60 * MINUTE_MS,
  });
  // d_1 goes for its age, although empty. The other days make 1.2 of the limit; without d_2, the
  // oldest, 0.8 remains and d_3 stays. queue.json lacks the d_ prefix, so it is neither counted
  // nor removed.
  vi.spyOn(files, "list").mockReturnValue([
    day("d_4", 1, 0.4),
    day("d_1", 15, 0),
    day("queue.json", 20, 9),
    day("d_2", 3, 0.4),
    day("d_3", 2, 0.4),
  ]);
  const removed = vi.spyOn(files, "remove").mockImplementation(() => {});
  gc();
  const names = removed.mock.calls.map(([path]) => path.slice(path.lastIndexOf("/") + 1));
  expect(names).toEqual(["d_1", "d_2"]);
});

test("where a cable reaches a folder of the app, the day's file lies there, too, until it is erased", async () => {
  const { record, flushNow, files } = await context();
  Object.assign(files, { sharedDir: "file:///shared/" });
  const paths = ["file:///document/navlog/", "file:///shared/navlog/"].map(
    (dir) => `${dir}d_2024-03-05.jsonl`,
  );
  record("first");
  flushNow();
  const [own = "", copy] = paths.map((path) => files.readText(path));
  expect([JSON.parse(own).kind, copy]).toEqual(["first", own]);
  (await import("./record")).eraseJournal();
  expect(paths.map((path) => files.info(path))).toEqual([null, null]);
});

test("a log that has filled the disk makes room for what the server still lacks", async () => {
  const { record, flushNow, files } = await context();
  // Leaves too little room for the line of "last". append then runs gc, which removes this very
  // file as too large, so "last" is missing from the journal but the queue has room to keep it.
  files.writeText("file:///document/navlog/d_2024-03-05.jsonl", ".".repeat(2_999_990));
  record("last");
  flushNow();
  expect(kinds((await context()).queue.read())).toEqual(["last"]);
  record("next");
  flushNow();
  expect(kinds(journal())).toEqual(["next"]);
});
