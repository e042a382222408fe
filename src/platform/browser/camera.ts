// The camera of the simulated phone: that of the computer where the browser gives it, else a made-up one with a
// moving picture and a quiet tone. What somebody holds before it is always seen by the made-up one.
import { create } from "qrcode";
import { controls, happened } from "./phone";

const WIDTH = 720;
const HEIGHT = 1280;
const FRAMES_A_SECOND = 15;
const QUIET_ZONE = 4;

let held: string | null = null;

export const cameraControls = controls("camera", {
  /** Holds a QR code with this text before the camera; null takes it away. */
  show(text: string | null): void {
    held = text;
  },
});

function drawCode(context: CanvasRenderingContext2D, text: string): void {
  const { size, data } = create(text).modules;
  const all = size + 2 * QUIET_ZONE;
  const side = Math.floor((0.8 * WIDTH) / all);
  // Between squares that begin in the middle of a pixel there are light lines, and nobody can read the code.
  const [left, top] = [WIDTH, HEIGHT].map((room) => Math.floor((room - side * all) / 2)) as [number, number];
  context.fillStyle = "#fff";
  context.fillRect(left, top, side * all, side * all);
  context.fillStyle = "#000";
  data.forEach((isDark, index) => {
    if (!isDark) return;
    const [x, y] = [(index % size) + QUIET_ZONE, Math.floor(index / size) + QUIET_ZONE];
    context.fillRect(left + x * side, top + y * side, side, side);
  });
}

function drawFrame(context: CanvasRenderingContext2D, facing: string, atMs: number): void {
  const hue = (atMs / 50) % 360;
  context.fillStyle = `hsl(${facing === "back" ? hue : 360 - hue} 40% 45%)`;
  context.fillRect(0, 0, WIDTH, HEIGHT);
  context.fillStyle = "#fff8";
  context.beginPath();
  context.arc(WIDTH / 2 + 200 * Math.sin(atMs / 700), HEIGHT / 2 + 300 * Math.cos(atMs / 900), 90, 0, 7);
  context.fill();
  if (held !== null) drawCode(context, held);
}

function madeUp(facing: "back" | "front", withSound: boolean) {
  const canvas = document.createElement("canvas");
  canvas.width = WIDTH;
  canvas.height = HEIGHT;
  const context = canvas.getContext("2d");
  const timer = setInterval(() => {
    if (context) drawFrame(context, facing, performance.now());
  }, 1000 / FRAMES_A_SECOND);
  const stream = canvas.captureStream(FRAMES_A_SECOND);
  const sound = withSound ? new AudioContext() : null;
  if (sound) {
    const tone = sound.createOscillator();
    const volume = sound.createGain();
    volume.gain.value = 0.05;
    const out = sound.createMediaStreamDestination();
    tone.connect(volume).connect(out);
    tone.start();
    for (const track of out.stream.getAudioTracks()) stream.addTrack(track);
  }
  return {
    stream,
    close() {
      clearInterval(timer);
      void sound?.close();
    },
  };
}

export interface OpenCamera {
  stream: Promise<MediaStream>;
  close(): void;
}

export function openCamera(facing: "back" | "front", withSound: boolean): OpenCamera {
  happened("camera", { facing });
  let ended = false;
  const opened = (async () => {
    try {
      if (held !== null) throw new Error("A code is held before the made-up camera");
      const facingMode = facing === "back" ? "environment" : "user";
      const stream = await navigator.mediaDevices.getUserMedia({ video: { facingMode }, audio: withSound });
      return { stream, close() {} };
    } catch {
      return madeUp(facing, withSound);
    }
  })();
  const stop = async () => {
    const { stream, close } = await opened;
    for (const track of stream.getTracks()) track.stop();
    close();
  };
  return {
    stream: opened.then(({ stream }) => stream),
    close() {
      if (!ended) void stop();
      ended = true;
    },
  };
}
