/*
 * Checks which lines the trace shows after notes and repeats, and what reaches the store that the
 * contexts share. Each `context` has its own list in memory and saves it a second after a change,
 * so the tests let time pass between writing and comparing. The last test follows a note into the
 * journal's queue file.
 */
import { expect, test, vi } from "vitest";
import { webStorage } from "../../platform/browser/webStorage";
import { emptyPhone } from "../../platform/testing/emptyPhone";

/**
 * Built from local parts because `clock` prints local hours: the expected lines hold in any time
 * zone.
 */
const START = new Date(2024, 2, 5, 8, 5, 0).getTime();

emptyPhone(START);

async function context() {
  vi.resetModules();
  const trace = await import("./traceLog");
  return { ...trace, lines: () => trace.read().map(trace.line) };
}

const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms);

test("what repeats within a minute is one entry with its span and count", async () => {
  const { beat, lines, note } = await context();
  // Beats come at 0 to 70 s. The one at 60 s opens a new entry, which leaves six in the first and
  // two in the second.
  for (let n = 0; n <= 7; n++) {
    beat("fix:watch", `fix ${n}`);
    if (n === 1) beat("track", "points sent");
    await pass(10_000);
  }
  note("");
  vi.setSystemTime(START - 3_600_000);
  // Stays on top despite its earlier time, since entries keep the order in which they came.
  beat("fix:watch", "the clock was set back");
  await pass(5000);
  beat("fix:watch", "the clock was set back");
  expect(lines()).toEqual([
    "07:05:00-07:05:05  the clock was set back (x2)",
    "08:06:00-08:06:10  fix 7 (x2)",
    "08:05:00-08:05:50  fix 5 (x6)",
    "08:05:10  points sent",
  ]);
});

test("both contexts write one trace, and neither sets the other's entries back", async () => {
  const ui = await context();
  const task = await context();
  ui.note("поездка начата");
  await pass(10);
  task.beat("fix:task", "fix");
  await pass(1000);
  expect(ui.lines()).toEqual(["08:05:00  поездка начата"]);
  task.beat("fix:task", "fix");
  await pass(1000);
  const late = await context();
  late.note("before the stored ones were read");
  expect(await late.load()).toHaveLength(3);
  // Makes this context save 1 ms after `late`, so its note lands above the other.
  await pass(1);
  ui.note("поездка окончена");
  await pass(1000);
  expect(ui.lines()).toEqual([
    "08:05:02  поездка окончена",
    "08:05:02  before the stored ones were read",
    "08:05:00-08:05:01  fix (x2)",
    "08:05:00  поездка начата",
  ]);
  await ui.clear();
  expect(await (await context()).load()).toEqual([]);
});

test("the oldest of more than 60 notes goes; a broken store reads as an empty one", async () => {
  webStorage().setItem("kv:qv_trace", '[{"t":');
  const { lines, load, note } = await context();
  for (let n = 0; n <= 60; n++) note(`${n}`);
  expect(await load()).toHaveLength(60);
  await pass(1000);
  expect([lines().length, lines()[0], lines()[59]]).toEqual([60, "08:05:00  60", "08:05:00  1"]);
  expect(JSON.parse(webStorage().getItem("kv:qv_trace") ?? "")).toHaveLength(60);
});

// Without a colon the first word counts. A text that starts with one yields ":", which is stripped
// to nothing and becomes "note".
test.each([
  ["поездка начата", "поездка"],
  ["демо-реклама: снята", "демо-реклама"],
  ["знак на дороге: 60", "знакнадороге"],
  [": one two", "note"],
  ["??? !", "note"],
])("the journal files the note %j under %j", async (text, kind) => {
  const { note } = await context();
  note(text);
  await pass(1500);
  expect(webStorage().getItem("file:file:///document/navlog/queue.json")).toContain(`"kind":"${kind}"`);
});
