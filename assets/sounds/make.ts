// Makes the app's own sounds: npx node assets/sounds/make.ts
//
// They tell a driver that a trip began or ended and that a medal was earned. All are short, begin
// and end in silence, and stay well below the level of speech. A phone's speaker gives nothing below
// about 200 Hz, so an engine is heard by how fast it fires, not by a deep tone.
import { writeFileSync } from "node:fs";
import { dirname, join } from "node:path";
import { fileURLToPath } from "node:url";
import { mp3 } from "../../dev/media/mp3.ts";

const RATE = 22_050;
const folder = dirname(fileURLToPath(import.meta.url));

type Sound = Float64Array;
/** A value that changes over a sound's time, given in seconds. */
type Curve = (second: number) => number;

const silence = (seconds: number): Sound => new Float64Array(Math.round(seconds * RATE));

/** Runs through points of [second, value], in straight lines. */
const through =
  (...points: readonly (readonly [second: number, value: number])[]): Curve =>
  (second) => {
    const next = points.findIndex(([at]) => at > second);
    const [toAt, to] = points[next] ?? points.at(-1) ?? [0, 0];
    const [fromAt, from] = points[next - 1] ?? [toAt, to];
    return next <= 0 ? to : from + ((to - from) * (second - fromAt)) / (toAt - fromAt);
  };

/** Noise that is the same at each run. */
function noise(): () => number {
  let seed = 7;
  return () => {
    seed = (seed * 1_103_515_245 + 12_345) % 2 ** 31;
    return seed / 2 ** 30 - 1;
  };
}

interface Engine {
  /** Explosions a second. */
  firing: Curve;
  loudness: Curve;
  /** The tones that each explosion makes the body ring with, the loudest first. */
  bodyHz: readonly number[];
  /** How fast an explosion dies away. */
  decaySeconds: number;
  /** 0: all explosions are alike. */
  unevenness: number;
}

function engine(seconds: number, { firing, loudness, bodyHz, decaySeconds, unevenness }: Engine): Sound {
  const sound = silence(seconds);
  const random = noise();
  let second = 0;
  while (second < seconds) {
    const strength = loudness(second) * (1 + unevenness * random());
    const first = Math.round(second * RATE);
    const length = Math.min(Math.round(decaySeconds * 6 * RATE), sound.length - first);
    const detune = 1 + 0.03 * random();
    for (let at = 0; at < length; at++) {
      const t = at / RATE;
      // A soft beginning of 2 ms: an explosion that starts at full strength would click.
      const swell = Math.min(1, t / 0.002) * Math.exp(-t / decaySeconds);
      let value = 0.12 * random();
      for (const [index, hz] of bodyHz.entries()) {
        value += Math.sin(2 * Math.PI * hz * detune * t) / (index + 1);
      }
      sound[first + at] = (sound[first + at] ?? 0) + strength * swell * value;
    }
    second += 1 / firing(second);
  }
  return sound;
}

interface Strike {
  second: number;
  hz: number;
  loudness: number;
}

/** A small struck bar, like a glockenspiel's: a clear tone with two short, higher ones above it. */
function chimes(seconds: number, strikes: readonly Strike[]): Sound {
  const sound = silence(seconds);
  for (const { second, hz, loudness } of strikes) {
    const first = Math.round(second * RATE);
    for (let at = first; at < sound.length; at++) {
      const t = (at - first) / RATE;
      const tone = (times: number, decaySeconds: number): number =>
        Math.sin(2 * Math.PI * hz * times * t) * Math.exp(-t / decaySeconds);
      const value = tone(1, 0.32) + 0.22 * tone(2.76, 0.09) + 0.08 * tone(5.4, 0.03);
      sound[at] = (sound[at] ?? 0) + loudness * Math.min(1, t / 0.004) * value;
    }
  }
  return sound;
}

/** A knob that snaps down and stops: two knocks on something small and hard. */
function click(seconds: number, knocks: readonly Strike[]): Sound {
  const sound = silence(seconds);
  const random = noise();
  for (const { second, hz, loudness } of knocks) {
    const first = Math.round(second * RATE);
    for (let at = first; at < sound.length; at++) {
      const t = (at - first) / RATE;
      const body = Math.sin(2 * Math.PI * hz * t) + 0.5 * Math.sin(2 * Math.PI * hz * 2.3 * t);
      const value = body * Math.exp(-t / 0.004) + 0.8 * random() * Math.exp(-t / 0.0012);
      sound[at] = (sound[at] ?? 0) + loudness * value;
    }
  }
  return sound;
}

/** Takes the edge off: what lies above `hz` gets quieter the higher it is. */
function soften(sound: Sound, hz: number): Sound {
  const share = 1 - Math.exp((-2 * Math.PI * hz) / RATE);
  let level = 0;
  return sound.map((value) => {
    level += share * (value - level);
    return level;
  });
}

/** Brings the loudest moment to `peak` of full scale and lets the ends rise from and sink to nothing. */
function finish(sound: Sound, peak: number, fadeOutSeconds: number, fadeInSeconds = 0.005): Int16Array {
  const loudest = sound.reduce((most, value) => Math.max(most, Math.abs(value)), 0);
  const fadeIn = fadeInSeconds * RATE;
  const fadeOut = fadeOutSeconds * RATE;
  return Int16Array.from(sound, (value, at) => {
    const edge = Math.min(1, at / fadeIn, (sound.length - 1 - at) / fadeOut);
    return Math.round((value / loudest) * peak * edge * 32_767);
  });
}

function wav(samples: Int16Array, rate = RATE): Buffer {
  const header = Buffer.alloc(44);
  header.write("RIFF", 0);
  header.writeUInt32LE(36 + samples.byteLength, 4);
  header.write("WAVEfmt ", 8);
  header.writeUInt32LE(16, 16);
  header.writeUInt16LE(1, 20);
  header.writeUInt16LE(1, 22);
  header.writeUInt32LE(rate, 24);
  header.writeUInt32LE(rate * 2, 28);
  header.writeUInt16LE(2, 32);
  header.writeUInt16LE(16, 34);
  header.write("data", 36);
  header.writeUInt32LE(samples.byteLength, 40);
  return Buffer.concat([header, Buffer.from(samples.buffer, samples.byteOffset, samples.byteLength)]);
}

const save = (name: string, bytes: Buffer): void => {
  writeFileSync(join(folder, name), bytes);
  console.log(`${name}: ${(bytes.length / 1024).toFixed(1)} KB`);
};
const saveEngine = (name: string, seconds: number, its: Engine, softenHz: number, fadeOut: number): void =>
  save(`${name}.mp3`, mp3(finish(soften(engine(seconds, its), softenHz), 0.24, fadeOut), RATE, 48));

const CAR = { bodyHz: [240, 415, 610], decaySeconds: 0.018, unevenness: 0.12 };
const MOTO = { bodyHz: [310, 520, 930], decaySeconds: 0.014, unevenness: 0.2 };

// The starter turns, the engine catches, revs up a little and comes down to an even purr.
saveEngine(
  "engine-car",
  1.7,
  {
    ...CAR,
    firing: through([0, 14], [0.4, 17], [0.55, 62], [0.75, 58], [1.3, 34], [1.7, 32]),
    loudness: through([0, 0.25], [0.4, 0.3], [0.6, 1], [0.85, 0.8], [1.3, 0.5], [1.7, 0.4]),
  },
  1100,
  0.5,
);
saveEngine(
  "engine-moto",
  1.6,
  {
    ...MOTO,
    firing: through([0, 9], [0.25, 12], [0.4, 40], [0.6, 44], [1.1, 22], [1.6, 19]),
    loudness: through([0, 0.3], [0.25, 0.4], [0.45, 1], [0.7, 0.9], [1.1, 0.6], [1.6, 0.5]),
  },
  1500,
  0.45,
);
// From an even purr down to standstill.
saveEngine(
  "stop-car",
  1.2,
  {
    ...CAR,
    firing: through([0, 36], [0.5, 33], [1, 12], [1.2, 9]),
    loudness: through([0, 0.15], [0.15, 0.8], [0.5, 0.75], [1, 0.3], [1.2, 0.1]),
  },
  1000,
  0.35,
);
// A motorbike rolls up, and after a moment its engine is switched off.
saveEngine(
  "stop-moto-arrive",
  1.7,
  {
    ...MOTO,
    firing: through([0, 38], [0.7, 30], [1.2, 19], [1.7, 17]),
    loudness: through([0, 0.2], [0.4, 0.7], [0.9, 0.9], [1.7, 0.6]),
  },
  1400,
  0.25,
);
saveEngine(
  "stop-moto-off",
  0.9,
  {
    ...MOTO,
    firing: through([0, 17], [0.3, 15], [0.8, 6], [0.9, 5]),
    loudness: through([0, 0.3], [0.15, 0.8], [0.3, 0.8], [0.8, 0.3], [0.9, 0.1]),
  },
  1200,
  0.2,
);

// G, C and E: the beginning of a fanfare, played on something small. Speech follows after 0.9 s.
save(
  "medal.wav",
  wav(
    finish(
      chimes(1.3, [
        { second: 0, hz: 783.99, loudness: 0.75 },
        { second: 0.13, hz: 1046.5, loudness: 0.85 },
        { second: 0.26, hz: 1318.5, loudness: 1 },
      ]),
      0.26,
      0.3,
    ),
  ),
);

// What the knob that starts a trip sounds like.
save(
  "../sfx/tick.wav",
  wav(
    finish(
      click(0.06, [
        { second: 0.001, hz: 1150, loudness: 0.6 },
        { second: 0.016, hz: 1700, loudness: 1 },
      ]),
      0.5,
      0.02,
      0.0005,
    ),
  ),
);

// Played without end beside the phone's speech engine, see src/platform/speech.ts.
save("silence.wav", wav(new Int16Array(4000), 8000));
