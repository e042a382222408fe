// Films the short clip that stands in the feed from the start: npx node dev/films/make.ts
import { writeFileSync } from "node:fs";
import { join } from "node:path";
import { openBrowser } from "../../e2e/browser.ts";
import { WAVES } from "../media/clips.ts";
import { startServer } from "../server.ts";

/** A boat passes before a drawn coast, to the sound of the sea. Runs in the page. */
async function film({ still, w, h, seconds }: { still: string; w: number; h: number; seconds: number }) {
  // The page receives this function as source text, so nothing from the module's scope can be used
  // here: what it needs must come in the argument, and its result must survive serialising.
  const coast = new Image();
  coast.src = still;
  await coast.decode();
  const canvas = Object.assign(document.createElement("canvas"), { width: w, height: h });
  const pen = canvas.getContext("2d");
  if (!pen) throw new Error("Nothing to draw with");
  const draw = (second: number) => {
    const sea = h * 0.66;
    pen.drawImage(coast, 0, 0, w, h);
    pen.fillStyle = "#ffffff66";
    // Streaks wrap around at w + 60 and are shifted left by 60. The topmost starts at -60 and
    // touches the left edge after 5 seconds (0 + 5 * 12 - 60 = 0). The widest is 58, so it enters
    // from out of sight.
    for (let n = 0; n < 9; n++)
      pen.fillRect(((n * 97 + second * 12) % (w + 60)) - 60, sea + n * 11, 34 + n * 3, 2);
    pen.save();
    // Runs from -60 to w + 60, and the hull reaches 34 to either side, so the boat is out of the
    // picture at both ends of the clip.
    pen.translate((second / seconds) * (w + 120) - 60, sea + 14 + Math.sin(second * 2) * 3);
    pen.rotate(Math.sin(second * 2 + 1) * 0.04);
    pen.fillStyle = "#7a3b2e";
    pen.fill(new Path2D("M-34 0h68l-12 14h-44z"));
    pen.fillStyle = "#fff8ea";
    pen.fill(new Path2D("M2 -4v-58l30 58z"));
    pen.restore();
  };

  const sound = new AudioContext();
  const noise = sound.createBuffer(1, sound.sampleRate * seconds, sound.sampleRate);
  const samples = noise.getChannelData(0);
  let low = 0;
  for (let n = 0; n < samples.length; n++) {
    const swell = 0.5 + 0.5 * Math.sin((n / sound.sampleRate) * 1.6);
    // Moves 3% of the way towards a new random value, which smooths white noise into a low rumble
    // and keeps low between -1 and 1.
    low += 0.03 * (Math.random() * 2 - 1 - low);
    samples[n] = low * swell * 1.5;
  }
  const source = Object.assign(sound.createBufferSource(), { buffer: noise });
  const ear = sound.createMediaStreamDestination();
  source.connect(ear);

  const stream = new MediaStream([...canvas.captureStream(20).getTracks(), ...ear.stream.getTracks()]);
  const recorder = new MediaRecorder(stream, {
    mimeType: "video/mp4;codecs=vp9,opus",
    videoBitsPerSecond: 250_000,
    audioBitsPerSecond: 32_000,
  });
  const parts: Blob[] = [];
  // Started without a time slice, the recorder hands over its data when it stops, before onstop
  // fires, so parts is filled once isOver resolves.
  recorder.ondataavailable = ({ data }) => parts.push(data);
  const isOver = new Promise((resolve) => {
    recorder.onstop = resolve;
  });
  draw(0);
  recorder.start();
  source.start();
  const beganMs = performance.now();
  // Time comes from the clock, not from counting ticks, so a late tick does not slow the boat.
  const timer = setInterval(() => draw((performance.now() - beganMs) / 1000), 50);
  setTimeout(() => recorder.stop(), seconds * 1000);
  await isOver;
  clearInterval(timer);
  return [...new Uint8Array(await new Blob(parts).arrayBuffer())];
}

const server = await startServer();
const browser = await openBrowser();
const page = await browser.newPage();
// Opening the picture's own address gives the page the server's origin. A picture from another
// origin would taint the canvas, and its stream could not be captured.
await page.goto(`${server.url}/ph/${WAVES.still}`);
const { w, h } = WAVES;
const bytes = await page.evaluate(film, { still: `/ph/${WAVES.still}`, w, h, seconds: 8 });
writeFileSync(join(import.meta.dirname, "waves.mp4"), Buffer.from(bytes));
await browser.close();
await server.close();
