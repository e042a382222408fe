/*
 * Raises errors on a simulated phone and reads the crash queue back from web storage, while a fake
 * server refuses, stays silent or accepts. Each call of `context` loads the modules anew but
 * leaves the storage alone, so two calls act as two script contexts that share one file. The tests
 * move the clock themselves, so the times in the records can be compared exactly.
 */
import { expect, test, vi } from "vitest";
import { webStorage } from "../../platform/browser/webStorage";
import { emptyPhone } from "../../platform/testing/emptyPhone";
import { type Answer, fakeServer } from "../testing/fakeServer";

interface Crash {
  [field: string]: unknown;
  type: string;
  message: string;
  count: number;
}

const START = Date.parse("2024-03-05T12:00:00Z");

emptyPhone(START);

/**
 * The JSON begins after the first line break. Without one `indexOf` gives -1 and the slice starts
 * at 0; without a file the list is empty.
 */
const stored = (): Crash[] => {
  const file = webStorage().getItem("file:file:///document/crash_queue.json");
  return JSON.parse(file?.slice(file.indexOf("\n") + 1) ?? "[]");
};

/** A fresh script context over the same phone, with the reporter installed. */
async function context({ buildCode = 1, earlier = () => {} } = {}) {
  // Each context gets its own `isInstalled`, `isSending` and `build`, so a build code set here
  // does not reach the earlier ones.
  vi.resetModules();
  const { build } = await import("../../platform/build");
  Object.assign(build, { buildCode });
  const { uncaughtErrorControls, uncaughtErrors } = await import("../../platform/uncaughtErrors.web");
  uncaughtErrors.setHandler(earlier);
  const { fileControls } = await import("../../platform/files.web");
  const { appStateControls } = await import("../../platform/appState.web");
  const reporter = await import("./crashReporter");
  reporter.install();
  // If this call installed again, the handler would wrap itself and count each error twice.
  reporter.install();
  await vi.advanceTimersByTimeAsync(0);
  return { ...reporter, raise: uncaughtErrorControls.raise, fileControls, appStateControls };
}

const failure = (message: string, ...stack: string[]) =>
  Object.assign(new TypeError(message), { stack: stack.join("\n") });

test("an uncaught error is on disk before the earlier handler runs, whatever was thrown", async () => {
  fakeServer(() => "down");
  const seenByEarlier: number[] = [];
  const { raise, fileControls } = await context({ earlier: () => seenByEarlier.push(stored().length) });
  raise(failure("m".repeat(500), "at a", "at b", "at c", "at d".repeat(1000)));
  raise("a bare text", false);
  raise(undefined);
  // From here on nothing new reaches the disk: the count stays at 3, yet the earlier handler hears
  // of both errors.
  fileControls.full = true;
  raise(failure("No space left"));
  // `String` throws on an object without a prototype; `errorText` makes an empty message of that.
  raise(Object.create(null));
  expect(seenByEarlier).toEqual([1, 2, 3, 3, 3]);
  expect(stored()[0]).toEqual({
    sig: expect.stringMatching(/^[0-9a-z]+$/),
    fatal: true,
    type: "TypeError",
    message: "m".repeat(400),
    stack: `at a\nat b\nat c\n${"at d".repeat(1000)}`.slice(0, 2000),
    device: {
      os: "android",
      osVersion: "browser",
      model: "browser",
      width: 412,
      height: 915,
      density: 1,
      fontScale: 1,
      lang: "ru",
    },
    appVersion: "0.1.0",
    buildCode: 1,
    buildRev: "00000000",
    firstAt: START,
    lastAt: START,
    count: 1,
  });
  const others = stored().slice(1);
  expect(others.map(({ fatal, message, type }) => [type, message, fatal])).toEqual([
    ["Error", "a bare text", false],
    ["Error", "undefined", true],
  ]);
});

test("an error that repeats in a build is one record, in whichever context it happens", async () => {
  fakeServer(() => "down");
  const ui = await context();
  const task = await context();
  // Three stack lines are signed, so a different fourth one still matches: the count goes 1, 2, 3,
  // and `fatal` stays true after the one fatal repeat.
  ui.raise(failure("x", "1", "2", "3", "4"), false);
  vi.setSystemTime(START + 5000);
  task.raise(failure("x", "1", "2", "3", "other"));
  ui.raise(failure("x", "1", "2", "3", "4"), false);
  ui.raise(failure("x", "1", "2", "other"));
  (await context({ buildCode: 2 })).raise(failure("x", "1", "2", "3"));
  expect(
    stored().map(({ buildCode, count, fatal, firstAt, lastAt }) => [
      buildCode,
      count,
      fatal,
      firstAt,
      lastAt,
    ]),
  ).toEqual([
    [1, 3, true, START, START + 5000],
    [1, 1, true, START + 5000, START + 5000],
    [2, 1, true, START + 5000, START + 5000],
  ]);
  // With the 3 records from above these make 53. The newest 50 stay, so "0" is now the first.
  for (let n = 0; n < 50; n++) ui.raise(failure(`${n}`));
  expect([stored().length, stored()[0]?.message]).toEqual([50, "0"]);
});

test("crashes stay until the server takes them", async () => {
  const { crashDevKey } = await import("../whatLeaves");
  let answer: Answer = "silent";
  const asked = fakeServer(() => answer);
  const { appStateControls, flush, raise } = await context();
  const left = async (next: Answer) => {
    answer = next;
    // The return to the foreground starts a `flush`. The 15 s below are the default timeout of
    // `send`: a silent attempt has to end, or `isSending` would hold back the next one.
    appStateControls.background();
    appStateControls.foreground();
    await vi.advanceTimersByTimeAsync(15_000);
    return stored()
      .map(({ message }) => message)
      .join(" ");
  };
  for (const message of ["a", "b", "c"]) raise(failure(message));
  const sig = stored()[1]?.["sig"];
  expect(await left("silent")).toBe("a b c");
  expect(await left({ status: 500, json: { ok: true } })).toBe("a b c");
  expect(await left({ text: "<html>" })).toBe("a b c");
  expect(await left({ json: { ok: false, acceptedSig: [sig] } })).toBe("a b c");
  expect(await left({ json: { ok: true, acceptedSig: [sig] } })).toBe("a c");
  // No device id was stored until now, so the five requests so far carried an empty `dev`.
  const { deviceId } = await import("../kept/storage");
  const id = await deviceId();
  // An accepting reply that names no signature takes all that was sent.
  expect(await left({ json: { ok: true, acceptedSig: [] } })).toBe("");
  await flush();
  expect(asked.map(({ body, path }) => [path, body.dev, body.crashes.length])).toEqual([
    ...Array(5).fill(["/crash", "", 3]),
    ["/crash", crashDevKey(id, "2024-03-05"), 2],
  ]);
});
