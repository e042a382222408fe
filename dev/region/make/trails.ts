// Lays country roads the way they came about: each takes the cheapest way over the ground, keeps to
// roads that are there already, and leaves them where its own goal lies. The result is a set of
// softly bending lines that share points where they meet.

import { Heap } from "../heap.ts";
import { type Noise, noise } from "./chance.ts";
import { CELL_KM, type Ground } from "./ground.ts";
import { PLAN } from "./plan.ts";
import { clamp, dist, type Pt, soften, spline } from "./plane.ts";

export type Trail = { road: string; line: Pt[] };

export type TrailWish = {
  /** Key of the road in the road table. */
  road: string;
  via: Pt[];
  /** How much it dislikes slopes: highways go round hills that lanes climb. */
  slope: number;
  /** Rounds of softening: more gives wider curves. */
  soft: number;
  /** Price of a kilometre on a road that exists already, 1 when it may not use any. */
  reuse: number;
  /** Likes to run this close to the sea. */
  seaside?: number;
  /** Crosses other roads over bridges and never joins them. */
  apart?: boolean;
  /** Starts or ends at the water, where no other road may run. */
  toWater?: boolean;
};

const STEPS: [number, number][] = [
  [1, 0],
  [0, 1],
  [-1, 0],
  [0, -1],
  [1, 1],
  [-1, 1],
  [-1, -1],
  [1, -1],
  [2, 1],
  [1, 2],
  [-1, 2],
  [-2, 1],
  [-2, -1],
  [-1, -2],
  [1, -2],
  [2, -1],
];

export class TrailMaker {
  readonly trails: Trail[] = [];
  private readonly ground: Ground;
  /** Where a later road may join: the point of an existing line in each cell. */
  private readonly joints = new Map<number, Pt>();
  /** Where roads were asked to begin and end: a pier is not in the middle of its cell. */
  private readonly exact = new Map<number, Pt>();
  private readonly closed = new Set<number>();
  private readonly mood: Noise = noise(`${PLAN.seed}/mood`, 3);
  private readonly price: Float32Array;

  constructor(ground: Ground) {
    this.ground = ground;
    this.price = new Float32Array(ground.cols * ground.rows);
    for (let j = 0; j < ground.rows; j++) {
      for (let i = 0; i < ground.cols; i++) {
        const x = i * CELL_KM;
        const y = j * CELL_KM;
        const shore = ground.shoreKm(x, y);
        const lake = ground.lakeKm(x, y);
        let price = 1 + 0.5 * this.mood(x / 1.7, y / 1.7);
        if (shore < 0.16 || lake < 0.12) price = Number.POSITIVE_INFINITY;
        else if (ground.riverKm(x, y) < 0.12) price += 5;
        this.price[j * ground.cols + i] = price;
      }
    }
  }

  private cellAt(p: Pt): number {
    const i = clamp(Math.round(p[0] / CELL_KM), 0, this.ground.cols - 1);
    const j = clamp(Math.round(p[1] / CELL_KM), 0, this.ground.rows - 1);
    return j * this.ground.cols + i;
  }

  private pointOf(cell: number): Pt {
    return [(cell % this.ground.cols) * CELL_KM, Math.floor(cell / this.ground.cols) * CELL_KM];
  }

  lay(wish: TrailWish): void {
    // The whole way is found before anything is built: built leg by leg, a road would bend sharply at
    // every point it has to pass.
    const whole: number[] = [];
    for (const p of wish.via) if (!this.exact.has(this.cellAt(p))) this.exact.set(this.cellAt(p), p);
    for (let k = 1; k < wish.via.length; k++) {
      const path = this.search(this.cellAt(wish.via[k - 1] as Pt), this.cellAt(wish.via[k] as Pt), wish);
      if (!path) throw new Error(`no way for ${wish.road} to ${(wish.via[k] as Pt).join(", ")}`);
      whole.push(...(k === 1 ? path : path.slice(1)));
    }
    this.build(whole, wish);
  }

  /** The nearest point of a road that is there already, to branch off from. */
  onRoad(near: Pt): Pt {
    let best: Pt | null = null;
    for (const p of this.joints.values()) if (!best || dist(p, near) < dist(best, near)) best = p;
    if (!best) throw new Error("no road to branch off from yet");
    return best;
  }

  private search(from: number, to: number, wish: TrailWish): number[] | null {
    const { cols, rows } = this.ground;
    const cost = new Float64Array(cols * rows).fill(Number.POSITIVE_INFINITY);
    const back = new Int32Array(cols * rows).fill(-1);
    const goal = this.pointOf(to);
    const least = wish.apart ? 0.5 : Math.min(0.5, wish.reuse);
    const heap = new Heap();
    cost[from] = 0;
    heap.push(0, from);
    for (let at = heap.pop(); at >= 0; at = heap.pop()) {
      if (at === to) break;
      const i = at % cols;
      const j = (at - i) / cols;
      const here = cost[at] as number;
      const high = this.ground.heightM(i * CELL_KM, j * CELL_KM);
      for (const [di, dj] of STEPS) {
        const ni = i + di;
        const nj = j + dj;
        if (ni < 0 || nj < 0 || ni >= cols || nj >= rows) continue;
        const next = nj * cols + ni;
        let price = this.price[next] as number;
        if (price === Number.POSITIVE_INFINITY) {
          const ashore = wish.toWater && this.ground.dry(ni * CELL_KM, nj * CELL_KM);
          if (next !== to && !ashore) continue;
          price = 4;
        }
        const x = ni * CELL_KM;
        const y = nj * CELL_KM;
        const len = Math.hypot(di, dj) * CELL_KM;
        const climb = Math.abs(this.ground.heightM(x, y) - high) / (len * 1000);
        if (wish.seaside) price += 3.2 * Math.min(1.2, Math.abs(this.ground.shoreKm(x, y) - wish.seaside));
        const existing = this.joints.has(next);
        if (wish.apart) price += existing ? 1.5 : 0;
        else if (existing) price = Math.min(price, wish.reuse);
        else if (this.closed.has(next)) price += 4;
        const total = here + len * (price + wish.slope * climb);
        if (total < (cost[next] as number)) {
          cost[next] = total;
          back[next] = at;
          heap.push(total + dist([x, y], goal) * least * 0.9, next);
        }
      }
    }
    if (back[to] === -1 && from !== to) return null;
    const path = [to];
    for (let at = to; at !== from; ) {
      at = back[at] as number;
      path.push(at);
    }
    return path.reverse();
  }

  private build(path: number[], wish: TrailWish): void {
    if (wish.apart) {
      const line = this.smooth(
        path.map((c) => this.pointOf(c)),
        wish.soft,
      );
      this.trails.push({ road: wish.road, line });
      for (const p of line) this.closed.add(this.cellAt(p));
      return;
    }
    let piece: number[] = [];
    const flush = (end?: number) => {
      if (end !== undefined) piece.push(end);
      if (piece.length > 1) this.addPiece(piece, wish);
      piece = [];
    };
    for (const cell of path) {
      if (this.joints.has(cell)) {
        flush(piece.length > 0 ? cell : undefined);
        piece = [cell];
      } else piece.push(cell);
    }
    flush();
  }

  private addPiece(cells: number[], wish: TrailWish): void {
    const first = cells[0] as number;
    const last = cells[cells.length - 1] as number;
    if (cells.length === 2 && this.joints.has(first) && this.joints.has(last)) return;
    const raw = cells.map((c) => this.pointOf(c));
    raw[0] = this.joints.get(first) ?? this.exact.get(first) ?? (raw[0] as Pt);
    raw[raw.length - 1] = this.joints.get(last) ?? this.exact.get(last) ?? (raw[raw.length - 1] as Pt);
    const line = this.smooth(raw, wish.soft);
    this.trails.push({ road: wish.road, line });
    // Each cell that the path went through lets later roads join at the nearest point of the final line.
    for (const cell of new Set([...cells, ...line.map((p) => this.cellAt(p))])) {
      if (this.joints.has(cell)) continue;
      const at = this.pointOf(cell);
      let best = line[0] as Pt;
      for (const p of line) if (dist(p, at) < dist(best, at)) best = p;
      this.joints.set(cell, best);
    }
  }

  private smooth(raw: Pt[], rounds: number): Pt[] {
    const offWater = (p: Pt) =>
      this.ground.shoreKm(p[0], p[1]) > 0.07 && this.ground.lakeKm(p[0], p[1]) > 0.06;
    for (let r = rounds; r > 0; r = Math.floor(r / 2)) {
      const line = soften(raw, r);
      if (line.slice(1, -1).every(offWater)) return spline(line, 3);
    }
    return spline(soften(raw, 1), 3);
  }
}
