/*
 * Takes a composition from typing to publishing against a fake server, and checks what is left in
 * the draft when a request fails, an upload is overtaken or the sign-in ends. Each test gets fresh
 * modules from composing and steers the server through answers, which it may change on the way.
 * Uploads go on in the background, so the tests advance the timers before they look at the result.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { type Answer, fakeServer } from "../../core/testing/fakeServer";
import { webStorage } from "../../platform/browser/webStorage";
import { emptyPhone } from "../../platform/testing/emptyPhone";

emptyPhone();

const OK: Answer = { json: { ok: true } };
let answers: Record<string, Answer>;
let asked: ReturnType<typeof fakeServer>;

const sent = () => asked.filter(({ path }) => path === "/svc/social-post").map(({ body }) => body);

/** Of somebody who is signed in and published for followers last time. */
async function composing() {
  // The modules hold the drafts and the account, so each test loads them anew. Whatever shares
  // that state has to be imported after this, inside the test; an import at the top would give
  // another instance.
  vi.resetModules();
  const stored = { qv_ticket: "t", qv_ticket_kind: "mail", qv_social_vis: "1" };
  for (const [key, value] of Object.entries(stored)) webStorage().setItem(`kv:${key}`, value);
  await (await import("../../core/kept/storage")).warmUp();
  const { compositionOf } = await import("./composition");
  return compositionOf("user");
}

beforeEach(() => {
  answers = {};
  // The answer is looked up at each request, without the query, so a change in the middle of a
  // test counts from the next request on. A path without an entry gets OK.
  asked = fakeServer(({ path }) => answers[path.split("?")[0] ?? ""] ?? OK);
});

test("what was not sent is there again when the screen opens", async () => {
  const post = await composing();
  post.edit({ text: "Elephants!" });
  answers["/svc/social-post"] = "down";
  await post.publish();
  // The server is still down, so begin has nothing to report and leaves the draft alone.
  expect(await post.begin()).toBe(false);
  // The first edit took vis from the stored choice. isKept is set because no answer came at all,
  // unlike a refusal.
  expect(post.read()).toMatchObject({ text: "Elephants!", vis: 1, problem: { error: "net", isKept: true } });
  answers["/svc/social-post"] = OK;
  await post.publish();
  expect(post.read()).toMatchObject({ text: "", attachment: null, problem: null });
});

test("a photo takes the place of a clip, whose upload no longer counts", async () => {
  const post = await composing();
  const { pictureEncoder } = await import("../../platform/pictureEncoder");
  const jpeg = { bytes: new Uint8Array(1), width: 8, height: 6 };
  vi.spyOn(pictureEncoder, "toJpeg").mockResolvedValue(jpeg);
  answers["/svc/social-video-up"] = { json: { id: "v1", uploadUrl: "https://clips.example/up" } };
  // The clip's upload gets no answer, which holds it in phase "up".
  answers["/up"] = "silent";
  answers["/svc/social-photo-up"] = { json: { id: "p1" } };
  post.attachClip({ uri: "blob:clip", durationMs: 0 });
  await vi.advanceTimersByTimeAsync(1000);
  expect(post.read().attachment).toMatchObject({ kind: "clip", phase: "up" });
  await post.publish();
  // A clip without an id is not content yet, and there are no words, so the reason is "empty" and
  // not clip_on_its_way.
  expect(post.read().problem).toEqual({ error: "empty" });
  post.attachPhoto({ uri: "blob:photo", width: 8, height: 6 });
  // Leaves the overtaken upload plenty of time to report; its news must not reach the photo.
  await vi.advanceTimersByTimeAsync(100_000);
  expect(post.read()).toMatchObject({ attachment: { kind: "photo", id: "p1" }, problem: null });
  await post.publish();
  // Exactly one request went out: the first publish stopped at its obstacle.
  expect(sent()).toMatchObject([{ photos: ["p1"], body: "" }]);
});

test("a clip that did not get through stays, and goes up again at a touch", async () => {
  const post = await composing();
  answers["/svc/social-video-up"] = "down";
  post.attachClip({ uri: "blob:clip", durationMs: 0 });
  post.edit({ text: "Look" });
  await vi.advanceTimersByTimeAsync(1000);
  expect(post.read()).toMatchObject({ attachment: { phase: "fail" }, problem: { error: "net" } });
  await post.publish();
  // With words there is content, so publish gets as far as the failed clip and puts its own reason
  // in place of "net".
  expect(post.read().problem).toEqual({ error: "upload_failed" });
  answers["/svc/social-video-up"] = { json: { id: "v1", uploadUrl: "https://clips.example/up" } };
  answers["/svc/social-video-state"] = { json: { state: "ready" } };
  post.retryUpload();
  await vi.advanceTimersByTimeAsync(5000);
  expect(post.read()).toMatchObject({
    text: "Look",
    attachment: { phase: "ready", id: "v1" },
    problem: null,
  });
});

test("who only has to sign in again finds everything, somebody else nothing", async () => {
  const post = await composing();
  post.edit({ text: "Elephants!" });
  answers["/svc/social-post"] = answers["/svc/identify"] = { json: { error: "login_required" } };
  await post.publish();
  const { signedInBy } = await import("../../account/me");
  // The problem is null although publishing failed, because without a sign-in the screen shows the
  // prompt instead.
  expect([signedInBy.read(), post.read().text, post.read().problem]).toEqual([null, "Elephants!", null]);
  const { compositionOf } = await import("./composition");
  expect(compositionOf("user").read().text).toBe("Elephants!");
  // Stands for a change of account, after which compositionOf gives a new, empty draft.
  (await import("../../core/who/account")).changed();
  expect(compositionOf("user").read().text).toBe("");
});

test("a place that is found when the post is out does not go into the next one", async () => {
  const post = await composing();
  const { location } = await import("../../platform/location");
  const { pickLocation } = await import("./pick");
  vi.spyOn(location.foreground, "request").mockResolvedValue({
    status: "granted",
    granted: true,
    canAskAgain: true,
  });
  vi.spyOn(location, "reverseGeocode").mockResolvedValue([]);
  // Filled in by the promise below, so that the test decides when the position is found: here only
  // after the post is out.
  let find = (_: { lat: number; lon: number }) => {};
  vi.spyOn(location, "current").mockReturnValue(
    new Promise((resolve) => {
      find = resolve as typeof find;
    }),
  );
  post.edit({ text: "Elephants!" });
  const picked = pickLocation(post);
  await post.publish();
  find({ lat: 12.5, lon: 101.9 });
  await picked;
  expect(post.read()).toMatchObject({ text: "", place: null });
});
