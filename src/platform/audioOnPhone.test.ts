// The phone's own file, on a stand-in that keeps a sound back during a call until that has ended, as the library does.
import { expect, test, vi } from "vitest";

interface Status {
  playbackState: string;
  playing: boolean;
}
const READ: Status = { playbackState: "ready", playing: false };

const phone = vi.hoisted(() => ({ isInCall: false, isReleased: false }));
vi.mock("expo-audio", () => ({
  createAudioPlayer() {
    let report = (_status: Status): void => {};
    return {
      currentStatus: READ,
      addListener(_name: string, listener: typeof report) {
        report = listener;
      },
      play() {
        this.currentStatus = { ...READ, playing: !phone.isInCall };
        // The sound had been read before it was told to play.
        for (const status of [READ, this.currentStatus]) queueMicrotask(() => report(status));
      },
      pause() {},
      release() {
        phone.isReleased = true;
      },
    };
  },
}));

const { audio } = await import("./audio.ts");

test("a sound that a call keeps from beginning is given up at once, and no other", async () => {
  const heard: string[] = [];
  const play = async () => {
    audio.play(1, { onStart: () => heard.push("start"), onEnd: (how) => heard.push(how) });
    await new Promise((resolve) => setImmediate(resolve));
  };
  await play();
  expect([heard, phone.isReleased]).toEqual([["start"], false]);
  phone.isInCall = true;
  await play();
  expect([heard, phone.isReleased]).toEqual([["start", "refused"], true]);
});
