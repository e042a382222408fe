// Finds what lies near a position without looking at everything: items are sorted into squares of
// about a kilometre.

import type { Box } from "./geo.ts";

const SQUARES_PER_DEGREE = 110;

export class Grid<T> {
  private readonly squares = new Map<number, T[]>();

  add(item: T, box: Box): void {
    for (const key of keysOf(box)) {
      const list = this.squares.get(key);
      if (list) list.push(item);
      else this.squares.set(key, [item]);
    }
  }

  delete(item: T, box: Box): void {
    for (const key of keysOf(box)) {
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
    const count = (box.e - box.w) * (box.n - box.s) * SQUARES_PER_DEGREE ** 2;
    const keys = count > this.squares.size * 4 ? this.squares.keys() : keysOf(box);
    for (const key of keys) for (const item of this.squares.get(key) ?? []) out.add(item);
    return [...out];
  }
}

function* keysOf(box: Box): Generator<number> {
  const x1 = Math.floor(box.e * SQUARES_PER_DEGREE);
  const y1 = Math.floor(box.n * SQUARES_PER_DEGREE);
  for (let x = Math.floor(box.w * SQUARES_PER_DEGREE); x <= x1; x++) {
    for (let y = Math.floor(box.s * SQUARES_PER_DEGREE); y <= y1; y++) yield x * 65536 + y;
  }
}
