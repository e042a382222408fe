// Finds what lies near a position without looking at everything: items are sorted into squares, by
// themselves of about a kilometre.

import type { Box } from "./geo.ts";

const SQUARES_PER_DEGREE = 110;

export class Grid<T> {
  private readonly squares = new Map<number, T[]>();
  private readonly perDegree: number;

  constructor(perDegree = SQUARES_PER_DEGREE) {
    this.perDegree = perDegree;
  }

  add(item: T, box: Box): void {
    for (const key of this.keysOf(box)) {
      const list = this.squares.get(key);
      if (list) list.push(item);
      else this.squares.set(key, [item]);
    }
  }

  delete(item: T, box: Box): void {
    for (const key of this.keysOf(box)) {
      const list = this.squares.get(key) ?? [];
      this.squares.set(
        key,
        list.filter((other) => other !== item),
      );
    }
  }

  /** Everything whose box may touch the given one, each item once. */
  in(box: Box): T[] {
    const out = new Set<T>();
    // A very large box, such as one around a pole, has more squares than there are items.
    const count = (box.e - box.w) * (box.n - box.s) * this.perDegree ** 2;
    const keys = count > this.squares.size * 4 ? this.squares.keys() : this.keysOf(box);
    for (const key of keys) for (const item of this.squares.get(key) ?? []) out.add(item);
    return [...out];
  }

  private *keysOf(box: Box): Generator<number> {
    const x1 = Math.floor(box.e * this.perDegree);
    const y1 = Math.floor(box.n * this.perDegree);
    for (let x = Math.floor(box.w * this.perDegree); x <= x1; x++) {
      for (let y = Math.floor(box.s * this.perDegree); y <= y1; y++) yield x * 1_000_000 + y;
    }
  }
}
