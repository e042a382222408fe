// A binary heap over numbered items: the smallest cost comes out first.

export class Heap {
  private costs: number[] = [];
  private items: number[] = [];

  get size() {
    return this.items.length;
  }

  push(cost: number, item: number): void {
    const { costs, items } = this;
    let i = items.length;
    while (i > 0) {
      const up = (i - 1) >> 1;
      if ((costs[up] as number) <= cost) break;
      costs[i] = costs[up] as number;
      items[i] = items[up] as number;
      i = up;
    }
    costs[i] = cost;
    items[i] = item;
  }

  /** The item with the least cost, or -1 when the heap is empty. */
  pop(): number {
    const { costs, items } = this;
    const top = items[0];
    if (top === undefined) return -1;
    const cost = costs.pop() as number;
    const item = items.pop() as number;
    const n = items.length;
    if (n === 0) return top;
    let i = 0;
    for (;;) {
      let down = 2 * i + 1;
      if (down >= n) break;
      if (down + 1 < n && (costs[down + 1] as number) < (costs[down] as number)) down++;
      if ((costs[down] as number) >= cost) break;
      costs[i] = costs[down] as number;
      items[i] = items[down] as number;
      i = down;
    }
    costs[i] = cost;
    items[i] = item;
    return top;
  }
}
