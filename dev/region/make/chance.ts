// Seeded chance: the same seed draws the same region, to the last soi.

export type Chance = {
  next(): number;
  between(lo: number, hi: number): number;
  int(lo: number, hi: number): number;
  pick<T>(list: readonly T[]): T;
  shuffled<T>(list: readonly T[]): T[];
  /** A chance of its own for one topic, so that more of one thing does not change all the others. */
  fork(topic: string): Chance;
};

export function chance(seed: string): Chance {
  let h = 2166136261;
  // Folds the seed into 32 bits one character at a time; Math.imul keeps the low 32 bits that a
  // plain product would lose to rounding.
  for (let i = 0; i < seed.length; i++) h = Math.imul(h ^ seed.charCodeAt(i), 16777619);
  let a = h >>> 0;
  const next = () => {
    a = (a + 0x6d2b79f5) >>> 0;
    let t = Math.imul(a ^ (a >>> 15), a | 1);
    t ^= t + Math.imul(t ^ (t >>> 7), t | 61);
    // Dividing the unsigned 32-bit value by 2^32 means a draw can be 0 but stays below 1.
    return ((t ^ (t >>> 14)) >>> 0) / 4294967296;
  };
  for (let i = 0; i < 4; i++) next();
  // Both ends are included: for int(0, 3) a draw of 0.8 gives floor(0.8 * 4) = 3.
  const int = (lo: number, hi: number) => lo + Math.floor(next() * (hi - lo + 1));
  return {
    next,
    between: (lo, hi) => lo + next() * (hi - lo),
    int,
    pick: (list) => {
      if (list.length === 0) throw new Error(`nothing to pick from (${seed})`);
      return list[int(0, list.length - 1)] as (typeof list)[number];
    },
    shuffled: (list) => {
      const out = list.slice();
      // Walks back from the end and swaps each place with one at or before it, in a copy, so the
      // caller's list keeps its order.
      for (let i = out.length - 1; i > 0; i--) {
        const j = int(0, i);
        [out[i], out[j]] = [out[j] as (typeof out)[number], out[i] as (typeof out)[number]];
      }
      return out;
    },
    // Built from the seed text and not from the current state, so a fork comes out the same
    // however many draws went before, and the parent does not advance.
    fork: (topic) => chance(`${seed}/${topic}`),
  };
}

export type Noise = (x: number, y: number) => number;

/** Smooth noise from -1 to 1 with features about one unit wide, finer ones added per octave. */
export function noise(seed: string, octaves = 4): Noise {
  const draw = chance(seed);
  const perm = new Uint8Array(512);
  const order = draw.shuffled(Array.from({ length: 256 }, (_, i) => i));
  // The order is stored twice in a row because slope() adds two values of up to 255, so its index
  // can reach 510.
  for (let i = 0; i < 512; i++) perm[i] = order[i & 255] as number;
  const gx = Float64Array.from({ length: 256 }, (_, i) => Math.cos((i / 128) * Math.PI));
  const gy = Float64Array.from({ length: 256 }, (_, i) => Math.sin((i / 128) * Math.PI));
  const slope = (ix: number, iy: number, dx: number, dy: number) => {
    const h = perm[(perm[ix & 255] as number) + (iy & 255)] as number;
    return (gx[h] as number) * dx + (gy[h] as number) * dy;
  };
  const ease = (t: number) => t * t * t * (t * (t * 6 - 15) + 10);
  const one = (x: number, y: number) => {
    const ix = Math.floor(x);
    const iy = Math.floor(y);
    const fx = x - ix;
    const fy = y - iy;
    const u = ease(fx);
    const v = ease(fy);
    const top = slope(ix, iy, fx, fy) * (1 - u) + slope(ix + 1, iy, fx - 1, fy) * u;
    const low = slope(ix, iy + 1, fx, fy - 1) * (1 - u) + slope(ix + 1, iy + 1, fx - 1, fy - 1) * u;
    return 1.5 * (top * (1 - v) + low * v);
  };
  return (x, y) => {
    let sum = 0;
    let amp = 1;
    let all = 0;
    let f = 1;
    // Each octave doubles the frequency and halves the weight; dividing by the sum of weights,
    // 1.875 for four octaves, keeps the range of a single one.
    for (let o = 0; o < octaves; o++) {
      sum += amp * one(x * f + o * 17.3, y * f - o * 9.1);
      all += amp;
      amp *= 0.5;
      f *= 2;
    }
    return sum / all;
  };
}
