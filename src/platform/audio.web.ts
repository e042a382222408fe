import type { Audio, SoundEnd } from "./audio.types";
import { outside, pace } from "./browser/clock";
import { begun, controls, happened } from "./browser/phone";
import { downloadedBytes } from "./files.web";
import { network } from "./network.web";

/** What is used of the browser's audio element. */
type Player = EventTarget & Pick<HTMLAudioElement, "src" | "volume" | "ended" | "play" | "pause">;

const PROGRESS_EVERY_MS = 250;

const inBrowser = typeof document !== "undefined";

function lengthMs(source: string): Promise<number> {
  if (!inBrowser) return Promise.resolve(audioControls.clipMs);
  const element = document.createElement("audio");
  return new Promise((resolve, reject) => {
    // At first the length of what streams in may be endless.
    element.ondurationchange = () => {
      if (Number.isFinite(element.duration)) resolve(element.duration * 1000);
    };
    element.onerror = () => reject(new Error(`Not a sound: ${source}`));
    element.src = source;
  });
}

/**
 * Takes the element's place in Node and while time passes faster than real sounds do. It is silent, and as long
 * as the sound.
 */
class ClockPlayer extends EventTarget implements Player {
  src = "";
  volume = 1;
  ended = false;
  private timer: ReturnType<typeof setInterval> | undefined;
  private leftMs = 0;
  private isPaused = false;

  async play(): Promise<void> {
    this.leftMs = await outside(() => lengthMs(this.src));
    if (this.isPaused) return;
    this.dispatchEvent(new Event("playing"));
    this.timer = setInterval(() => {
      this.leftMs -= PROGRESS_EVERY_MS;
      this.dispatchEvent(new Event("timeupdate"));
      if (this.leftMs > 0) return;
      this.ended = true;
      clearInterval(this.timer);
      this.dispatchEvent(new Event("ended"));
    }, PROGRESS_EVERY_MS);
  }
  pause(): void {
    this.isPaused = true;
    clearInterval(this.timer);
    this.dispatchEvent(new Event("pause"));
  }
}

const playing = new Set<(how: SoundEnd) => void>();

export const audioControls = controls("audio", {
  /** How long a sound takes where nothing can really play it. */
  clipMs: 1000,
  /** No sound begins meanwhile; the speech engine speaks all the same. */
  isInCall: false,
  /** Another app or a call takes the speaker. */
  interrupt() {
    for (const end of [...playing]) end("stopped");
  },
});

const isDownloaded = (source: string): boolean => source.startsWith("file:");
/** Sounds of the app itself have an address without a host. */
const isOnline = (source: string): boolean => source.startsWith("http");
/** An error page that was taken for a clip does not play, in Node either. */
const isSound = async (bytes: Blob): Promise<boolean> => !(await bytes.slice(0, 1).text()).startsWith("<");

async function addressOf(source: string): Promise<string> {
  if (isDownloaded(source)) {
    const bytes = await downloadedBytes(source);
    if (!(await isSound(bytes))) throw new Error(`Not a sound: ${source}`);
    return URL.createObjectURL(bytes);
  }
  if (isOnline(source) && (await network.fetch()).isConnected === false)
    throw new Error("Network request failed");
  return source;
}

export const audio: Audio = {
  async setMode(mode) {
    happened("audio mode", { ...mode });
  },
  play(source, { volume = 1, onStart, onProgress, onEnd } = {}) {
    const address = String(source);
    const event = begun("played", { source: address, volume, how: "loading" });
    const player: Player = inBrowser && pace() === 1 ? document.createElement("audio") : new ClockPlayer();
    player.volume = volume;

    let isOver = false;
    let isStalled = false;
    function finish(how: SoundEnd | "removed"): void {
      isOver = true;
      playing.delete(end);
      unwatch();
      player.pause();
      if (player.src.startsWith("blob:")) URL.revokeObjectURL(player.src);
      Object.assign(event, { how, endMs: Date.now() });
    }
    function end(how: SoundEnd): void {
      if (isOver) return;
      finish(how);
      onEnd?.(how);
    }
    playing.add(end);

    player.addEventListener("playing", () => {
      if (event["startMs"]) return;
      Object.assign(event, { how: "playing", startMs: Date.now() });
      onStart?.();
    });
    player.addEventListener("timeupdate", () => isOver || onProgress?.());
    // It also comes right before the end.
    player.addEventListener("pause", () => player.ended || isStalled || end("stopped"));
    player.addEventListener("ended", () => end("done"));
    player.addEventListener("error", () => end("failed"));
    // What streams in stands still when the network goes.
    const unwatch = network.onChange(({ isConnected }) => {
      if (isConnected !== false || !isOnline(address)) return;
      isStalled = true;
      player.pause();
    });

    addressOf(address)
      .then((found) => {
        if (isOver) return;
        if (audioControls.isInCall) return end("refused");
        player.src = found;
        return player.play();
      })
      .catch(() => end("failed"));
    return {
      remove() {
        if (!isOver) finish("removed");
      },
    };
  },
};
