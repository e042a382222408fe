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
  vi.resetModules();
  const stored = { qv_ticket: "t", qv_ticket_kind: "mail", qv_social_vis: "1" };
  for (const [key, value] of Object.entries(stored)) webStorage().setItem(`kv:${key}`, value);
  await (await import("../../core/storage")).warmUp();
  const { compositionOf } = await import("./composition");
  return compositionOf("user");
}

beforeEach(() => {
  answers = {};
  asked = fakeServer(({ path }) => answers[path.split("?")[0] ?? ""] ?? OK);
});

test("what was not sent is there again, and a repeat is known to the server however it changed its readers", async () => {
  const post = await composing();
  post.edit({ text: "Elephants!" });
  answers["/svc/social-post"] = "down";
  await post.publish();
  post.begin();
  expect(post.read()).toMatchObject({ text: "Elephants!", vis: 1, problem: { error: "net", isKept: true } });
  post.edit({ vis: 0 });
  await post.publish();
  const [first, again] = sent();
  expect([again.client_id, again.vis]).toEqual([first.client_id, 0]);
  answers["/svc/social-post"] = OK;
  await post.publish();
  expect(post.read()).toMatchObject({ text: "", attachment: null, problem: null });
});

test("what may be out though its reply was lost is taken back before something else is sent, and when it is given up", async () => {
  const post = await composing();
  post.edit({ text: "Room 12", vis: 3 });
  answers["/svc/social-post"] = "down";
  await post.publish();
  post.edit({ text: "Elephants!" });
  await post.publish();
  answers["/svc/social-post"] = OK;
  answers["/svc/social-feed"] = { json: { posts: [{ id: "p1", body: "Room 12", vis: 0, mine: true }] } };
  answers["/svc/social-post-delete"] = "down";
  await post.publish();
  expect(post.read()).toMatchObject({ text: "Elephants!", problem: { error: "net" } });
  answers["/svc/social-post-delete"] = OK;
  await post.publish();
  expect(sent().map(({ body, vis }) => `${body} ${vis}`)).toEqual([
    "Room 12 3",
    ...Array(3).fill("Room 12 0"),
    "Elephants! 3",
  ]);
  expect(new Set(sent().map(({ client_id }) => client_id)).size).toBe(2);
  const deleted = () =>
    asked.flatMap(({ path, body }) => (path === "/svc/social-post-delete" ? body.id : []));
  expect(deleted()).toEqual(["p1", "p1"]);

  post.edit({ text: "Room 12" });
  answers["/svc/social-post"] = "down";
  await post.publish();
  answers["/svc/social-post"] = OK;
  post.edit({ text: "" });
  await vi.waitFor(() => expect(deleted()).toHaveLength(3));
  expect(post.read()).toMatchObject({ text: "", problem: null });
});

test("a photo takes the place of a clip, whose upload no longer counts", async () => {
  const post = await composing();
  const { pictureEncoder } = await import("../../platform/pictureEncoder");
  const jpeg = { bytes: new Uint8Array(1), width: 8, height: 6 };
  vi.spyOn(pictureEncoder, "toJpeg").mockResolvedValue(jpeg);
  answers["/svc/social-video-up"] = { json: { id: "v1", uploadUrl: "https://clips.example/up" } };
  answers["/up"] = "silent";
  answers["/svc/social-photo-up"] = { json: { id: "p1" } };
  post.attachClip({ uri: "blob:clip", durationMs: 0 });
  await vi.advanceTimersByTimeAsync(1000);
  expect(post.read().attachment).toMatchObject({ kind: "clip", phase: "up" });
  await post.publish();
  expect(post.read().problem).toEqual({ error: "empty" });
  post.attachPhoto({ uri: "blob:photo", width: 8, height: 6 });
  await vi.advanceTimersByTimeAsync(100_000);
  expect(post.read()).toMatchObject({ attachment: { kind: "photo", id: "p1" }, problem: null });
  await post.publish();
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
  expect([signedInBy.read(), post.read().text, post.read().problem]).toEqual([null, "Elephants!", null]);
  const { compositionOf } = await import("./composition");
  expect(compositionOf("user").read().text).toBe("Elephants!");
  (await import("../../core/account")).changed();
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
