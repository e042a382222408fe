// Clips: a place for one, the file itself, how far the work on it is, and where it plays from.
import type { videoCan, videoPlay, videoState, videoUp } from "../../src/social/feed/api.ts";
import { signedIn } from "../accounts.ts";
import { type Clip, clipsOf, SECONDS_MAX, WORK_MS } from "../clips.ts";
import { type Operations, Reply, type ReplyOf } from "../operation.ts";
import { fileIn, view } from "../pictures.ts";

export const clips = {
  "POST /svc/social-video-can": signedIn(
    (): ReplyOf<typeof videoCan> => ({ on: true, max: { post: SECONDS_MAX } }),
  ),
  "POST /svc/social-video-up": signedIn(({ world, headers }, { id: by }): ReplyOf<typeof videoUp> => {
    const clip: Clip = { id: crypto.randomUUID(), by, w: 0, h: 0, bytes: null, readyMs: 0 };
    clipsOf(world).set(clip.id, clip);
    return { id: clip.id, uploadUrl: `http://${headers.host}/clip-up/${clip.id}`, maxDur: SECONDS_MAX };
  }),
  "POST /clip-up/": async (call) => {
    const clip = clipsOf(call.world).get(call.rest);
    const bytes = await fileIn(call, "file");
    if (!clip || !bytes?.length) return new Reply(400, { error: "bad_clip" });
    Object.assign(clip, { bytes, readyMs: call.world.nowMs() + WORK_MS });
    return {};
  },
  "POST /svc/social-video-state": signedIn(({ world, body }, { id: me }): ReplyOf<typeof videoState> => {
    const clip = clipsOf(world).get(String(body["id"]));
    if (clip?.by !== me) return { error: "not_found" };
    return { state: clip.bytes && clip.readyMs <= world.nowMs() ? "ready" : "working" };
  }),
  "GET /svc/svid/": signedIn(({ world, rest, headers }): ReplyOf<typeof videoPlay> => {
    const clip = clipsOf(world).get(rest);
    if (!clip) return { error: "not_found" };
    if (!clip.bytes || clip.readyMs > world.nowMs()) return { error: "not_ready" };
    const base = `http://${headers.host}`;
    return { hls: `${base}/clip/${clip.id}`, poster: `${base}/ph/${view(7, 720, 1280)}` };
  }),
  "GET /clip/": ({ world, rest }) => {
    const bytes = clipsOf(world).get(rest)?.bytes;
    return bytes ? new Reply(200, bytes, "video/mp4") : new Reply(404, { error: "not_found" });
  },
} satisfies Operations;
