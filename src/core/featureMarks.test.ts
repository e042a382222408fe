/*
 * Runs the feature marks against a fake server and fake timers, to show when they are sent and
 * what outlives a failure or a restart. `run` plays a start of the app: it loads the modules anew,
 * while the store keeps what an earlier run in the same test left. `server` notes the requests
 * that got through, and its answer can be changed midway.
 */
import { expect, test, vi } from "vitest";
import { webStorage } from "../platform/browser/webStorage";
import { emptyPhone } from "../platform/testing/emptyPhone";
import { type Answer, fakeServer } from "./testing/fakeServer";

emptyPhone();

async function run() {
  vi.resetModules();
  // Imported after the reset, so that `background` and `foreground` act on the same app state that
  // the marks listen to.
  const { appStateControls } = await import("../platform/appState.web");
  const marks = await import("./featureMarks");
  marks.start();
  await vi.advanceTimersByTimeAsync(0);
  return { ...marks, ...appStateControls };
}

/** What the server took, a text for each request. */
function server(): { taken: string[]; set(next: Answer): void } {
  const taken: string[] = [];
  let answer: Answer = { json: {} };
  fakeServer(({ body }) => {
    // While the answer is "down" or "silent" nothing counts as taken. A request without a device
    // id would show up as "unknown: " and fail the comparison.
    if (typeof answer !== "string")
      taken.push(`${body.deviceId ? "" : "unknown: "}${body.features.join(" ")}`);
    return answer;
  });
  return {
    taken,
    set(next) {
      answer = next;
    },
  };
}

test("marks go together: after a minute, or at once when there are twenty or the app is away", async () => {
  const { taken } = server();
  const { background, mark } = await run();
  mark("");
  mark("a");
  await vi.advanceTimersByTimeAsync(30_000);
  mark("b");
  // The minute runs from "a", not from "b": 30,000 + 29,999 ms is one short of it.
  await vi.advanceTimersByTimeAsync(29_999);
  expect(taken).toEqual([]);
  await vi.advanceTimersByTimeAsync(1);
  for (let n = 1; n <= 20; n++) mark(`${n}`);
  await vi.advanceTimersByTimeAsync(0);
  background();
  mark("c");
  await vi.advanceTimersByTimeAsync(0);
  expect(taken).toEqual(["a b", "1 2 3 4 5 6 7 8 9 10 11 12 13 14 15 16 17 18 19 20", "c"]);
});

test("marks outlive an absent server and a restart, and arrive once", async () => {
  const { set, taken } = server();
  set("down");
  const first = await run();
  for (const name of ["a", "b", "c"]) first.mark(name);
  first.background();
  await vi.advanceTimersByTimeAsync(0);

  const second = await run();
  second.mark("d");
  second.background();
  await vi.advanceTimersByTimeAsync(0);
  second.foreground();
  set({ json: {} });
  second.mark("e");
  await second.flush();
  expect(taken).toEqual(["a b c d e"]);

  // A third start has nothing left to send, since the store was emptied once the marks were taken.
  await run();
  expect(taken).toHaveLength(1);
  expect(webStorage().getItem("kv:qv_features")).toBe("");
});

test("marks outlive an app that is ended on a silent network", async () => {
  const { set, taken } = server();
  set("silent");
  const first = await run();
  for (const name of ["a", "b"]) first.mark(name);
  first.background();
  first.mark("c");
  // Away from the foreground the phone runs no timers, so no time-out ends the request.
  await vi.advanceTimersByTimeAsync(0);
  // Without its timers the first request stays open for good, so the next run can know "c" from
  // the store alone.
  vi.clearAllTimers();
  set({ json: {} });
  await run();
  expect(taken).toEqual(["a b c"]);
});

test("the screens may open where a background task noted something alone", async () => {
  const { set, taken } = server();
  set("down");
  vi.resetModules();
  const { appStateControls } = await import("../platform/appState.web");
  appStateControls.background();
  // Here `mark` comes before `start` within one load of the modules, and the mark must still
  // arrive exactly once.
  const { mark, start, flush } = await import("./featureMarks");
  mark("a");
  await vi.advanceTimersByTimeAsync(0);
  set({ json: {} });
  start();
  appStateControls.foreground();
  await flush();
  expect(taken).toEqual(["a"]);
});

test("of more than 300 waiting marks the newest stay", async () => {
  const { set, taken } = server();
  set("down");
  const { flush, mark } = await run();
  // With room for 300, the ten oldest of 310 go, so the rest begin with "11".
  for (let n = 1; n <= 310; n++) {
    mark(`${n}`);
    await vi.advanceTimersByTimeAsync(0);
  }
  set({ json: {} });
  await flush();
  const names = taken[0]?.split(" ");
  expect([names?.length, names?.[0], names?.at(-1)]).toEqual([300, "11", "310"]);
});
