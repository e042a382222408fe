// Clips: a place for one, the file itself, how far the work on it is, and where it plays from.
import type { videoCan, videoPlay, videoState, videoUp } from "../../src/social/feed/api.ts";
import { playlistOf } from "../films/fragments.ts";
import { clipsOf, emptyClip, fill, SECONDS_MAX, stateOf, WAVES } from "../media/clips.ts";
import { fileIn } from "../media/pictures.ts";
import { type Operations, Reply, type ReplyOf } from "../operation.ts";
import { signedIn } from "../people/accounts.ts";

/**
 * A clip goes through these in order: a place is made for it, the file is put there, its state is
 * asked until it is ready, then its play address is fetched and the bytes are read from that.
 */
export const clips = {
  "POST /svc/social-video-can": signedIn(
    (): ReplyOf<typeof videoCan> => ({ on: true, max: { post: SECONDS_MAX } }),
  ),
  "POST /svc/social-video-up": signedIn(({ world, headers }, me): ReplyOf<typeof videoUp> => {
    const id = crypto.randomUUID();
    // The place is stored before there is a file, with its owner, since the upload finds it by id
    // and the state is told to the owner alone.
    clipsOf(world).set(id, emptyClip(id, me.id));
    return { id, uploadUrl: `http://${headers.host}/clip-up/${id}`, maxDur: SECONDS_MAX };
  }),
  /** Its address is the right to fill the place. */
  "POST /clip-up/": async (call) => {
    const clip = clipsOf(call.world).get(call.rest);
    const file = await fileIn(call, "file");
    // A place is filled once: a second file for it is refused like an unknown id or an empty file.
    if (!clip || clip.file || !file?.length) return new Reply(400, { error: "bad_clip" });
    fill(call.world, clip, file);
    return {};
  },
  "POST /svc/social-video-state": signedIn(({ world, body }, { id: me }): ReplyOf<typeof videoState> => {
    const clip = clipsOf(world).get(String(body["id"]));
    // Somebody else's clip answers the same as one that does not exist.
    return clip?.by === me ? { state: stateOf(world, clip) } : { error: "not_found" };
  }),
  "GET /svc/svid/": signedIn(({ world, rest, headers }): ReplyOf<typeof videoPlay> => {
    const clip = clipsOf(world).get(rest);
    const state = clip && stateOf(world, clip);
    // A failed clip counts as not found, so "not_ready" is left for those that may still become
    // playable.
    if (!clip || state === "error") return { error: "not_found" };
    if (state !== "ready") return { error: "not_ready" };
    const base = `http://${headers.host}`;
    // Without a decoder there is no still picture of it.
    const poster = `${base}/ph/${WAVES.still}`;
    // A clip that was cut into a film plays from its list, another from the whole file.
    return { hls: `${base}/clip/${clip.id}/${clip.film ? "list.m3u8" : "whole"}`, poster };
  }),
  "GET /clip/": ({ world, rest }) => {
    // "abc/3" gives the clip "abc" and its segment 3.
    const [id = "", part = ""] = rest.split("/");
    const clip = clipsOf(world).get(id);
    if (clip?.film && part === "list.m3u8")
      return new Reply(200, playlistOf(clip.film), "application/vnd.apple.mpegurl");
    // What is neither "whole" nor the head is read as a segment number. Text that does not begin
    // with digits gives NaN, which finds no segment and ends in the 404.
    const bytes =
      part === "whole"
        ? clip?.file
        : part === "head.mp4"
          ? clip?.film?.head
          : clip?.film?.segments[Number.parseInt(part, 10)]?.bytes;
    return bytes ? new Reply(200, bytes, "video/mp4") : new Reply(404, { error: "not_found" });
  },
} satisfies Operations;
