/*
 * Sends clips through `upload` against a fake server and compares the outcome, the phases reported
 * and the seconds it took. `send` plays one case: it answers each path the upload asks for, moves
 * the clock on and gathers what was seen. The table holds the cases that run to an end; the last
 * test cancels early.
 */
import { expect, test, vi } from "vitest";
import { type Answer, fakeServer } from "../../core/testing/fakeServer";
import { emptyPhone } from "../../platform/testing/emptyPhone";
import { upload } from "./socialVideo";

emptyPhone();

const SLOT = { id: "v1", uploadUrl: "https://clips.example/up/v1", maxDur: 60 };

interface Case {
  durationMs?: number;
  file?: Answer;
  /** What the server says of its work, one look after another; the last word stays. */
  states?: string[];
}

async function send({ durationMs = 0, file = { json: {} }, states = ["ready"] }: Case) {
  const asked = fakeServer(({ path }) => {
    if (path === "/svc/social-video-up") return { json: SLOT };
    if (path === "/up/v1") return file;
    if (path !== "/svc/social-video-state") return { json: {} };
    return { json: { state: states.length > 1 ? states.shift() : states[0] } };
  });
  const phases: string[] = [];
  const startedMs = Date.now();
  const { result } = upload({ uri: "blob:clip", durationMs }, ({ phase }) => phases.push(phase));
  let tookMs = 0;
  // Noted when the result arrives, because the clock is moved on by five minutes in every case.
  void result.then(() => {
    tookMs = Date.now() - startedMs;
  });
  // Longer than the 60 s of silence and the 90 s of waiting together, so each case has ended by
  // then.
  await vi.advanceTimersByTimeAsync(5 * 60_000);
  return {
    result: await result,
    phases: [...new Set(phases)].join(),
    tookS: Math.round(tookMs / 1000),
    asked,
  };
}

// With `maxDur` 60 and half a second of tolerance, 60.4 s passes and 60.6 s does not. States are
// asked for every 2 s, so "error" as the second answer comes after 4 s.
test.each<[string, Case, object]>([
  ["a minute and a bit", { durationMs: 60_400 }, { result: { id: "v1", isReady: true }, phases: "up,wait" }],
  ["too long", { durationMs: 60_600 }, { result: { error: "video_long" }, phases: "" }],
  ["refused", { file: { status: 413, json: {} } }, { result: { error: "upload_failed" }, phases: "up" }],
  ["a line that falls silent", { file: "silent" }, { result: { error: "upload_failed" }, tookS: 60 }],
  ["no clip at all", { states: ["working", "error"] }, { result: { error: "video_bad" }, tookS: 4 }],
  ["long work on it", { states: ["working"] }, { result: { id: "v1", isReady: false }, tookS: 90 }],
])("%s", async (_, its, expected) => expect(await send(its)).toMatchObject(expected));

test("a clip that was taken back before its turn is not sent", async () => {
  const asked = fakeServer(() => ({ json: SLOT }));
  const { result, cancel } = upload({ uri: "blob:clip", durationMs: 0 });
  // Cancelled while the slot is still being asked for: that request is out, but no file follows.
  cancel();
  expect(await result).toEqual({ error: "cancelled" });
  expect(asked.map(({ path }) => path)).toEqual(["/svc/social-video-up"]);
});
