// The way of a clip to the server: a place for it there, the file itself, and the wait until people can see it.

import { failed } from "../../core/asking/server";
import { isWithin } from "../../core/elapsed";
import { caught } from "../../core/navlog/record";
import { sendFile } from "../../platform/sendFile";
import type { FileOnItsWay } from "../../platform/sendFile.types";
import { videoState, videoUp } from "../feed/api";

export interface Clip {
  uri: string;
  /** 0 when unknown. */
  durationMs: number;
}

export interface ClipProgress {
  /** The file goes up, or lies there and is prepared. */
  phase: "up" | "wait";
  /** Of the file, 0 to 1. */
  share: number;
}

/** `isReady`: people can see it. */
type SentClip = { id: string; isReady: boolean; error?: undefined } | { error: string };

export interface ClipOnItsWay {
  /** Never rejects. Besides the server's refusals: "video_long", "upload_failed", "video_bad" and "cancelled". */
  result: Promise<SentClip>;
  cancel(): void;
}

const TOLERANCE_S = 0.5;
const FIELD = "file";
const SILENT_MS = 60_000;
const LOOK_MS = 5000;
const ASK_AGAIN_MS = 2000;
const PREPARED_MS = 90_000;

const pause = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms));

/**
 * Gives up on a line that has become silent. It counts its own looks, not the clock: while the app is not in front
 * they stand still, but the file may go on.
 */
function watchSilence(onSilent: () => void) {
  let silentMs = 0;
  const timer = setInterval(() => {
    silentMs += LOOK_MS;
    if (silentMs >= SILENT_MS) onSilent();
  }, LOOK_MS);
  return {
    heard() {
      silentMs = 0;
    },
    end: () => clearInterval(timer),
  };
}

export function upload(
  { uri, durationMs }: Clip,
  onProgress: (progress: ClipProgress) => void = () => {},
): ClipOnItsWay {
  let isCancelled = false;
  let file: FileOnItsWay | undefined;

  async function isTransferred(url: string): Promise<boolean> {
    let sentBytes = 0;
    const silence = watchSilence(() => file?.cancel());
    try {
      file = sendFile({
        url,
        fileUri: uri,
        field: FIELD,
        onProgress(sent, expected) {
          if (sent > sentBytes) silence.heard();
          sentBytes = sent;
          if (expected > 0 && !isCancelled)
            onProgress({ phase: "up", share: Math.min(1, Math.max(0, sent / expected)) });
        },
      });
      return (await file.reply).status < 400;
    } catch (error) {
      if (!isCancelled) caught("socialVideo.upload")(error);
      return false;
    } finally {
      silence.end();
    }
  }

  /** A clip that takes longer lies there all the same, and whoever shows it asks again. */
  async function whenPrepared(id: string): Promise<SentClip> {
    const sinceMs = Date.now();
    do {
      await pause(ASK_AGAIN_MS);
      if (isCancelled) break;
      const reply = await videoState(id);
      if (failed(reply)) continue;
      if (reply.state === "ready") return { id, isReady: true };
      if (reply.state === "error") return { error: "video_bad" };
    } while (isWithin(PREPARED_MS, sinceMs));
    return { id, isReady: false };
  }

  async function send(): Promise<SentClip> {
    const slot = await videoUp();
    if (failed(slot)) return { error: slot.error };
    const { id, uploadUrl, maxDur } = slot;
    if (maxDur && durationMs / 1000 > maxDur + TOLERANCE_S) return { error: "video_long" };
    if (isCancelled) return { error: "cancelled" };
    onProgress({ phase: "up", share: 0 });
    if (!(await isTransferred(uploadUrl))) return { error: "upload_failed" };
    if (isCancelled) return { error: "cancelled" };
    onProgress({ phase: "wait", share: 1 });
    return whenPrepared(id);
  }

  return {
    result: send().then((result) => (isCancelled ? { error: "cancelled" } : result)),
    cancel() {
      isCancelled = true;
      file?.cancel();
    },
  };
}
