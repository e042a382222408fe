// Turns road lines into a graph: lines are cut where they meet, loose crumbs are swept up, and what
// remains are nodes (junctions and ends) and edges (the road between two of them).

import type { RoadClass } from "../types.ts";
import { dist, lengthKm, mix, type Pt } from "./plane.ts";

/** The bigger road has the higher rank. */
export const RANK: Record<RoadClass, number> = {
  motorway: 9,
  trunk: 8,
  primary: 7,
  secondary: 6,
  tertiary: 5,
  residential: 4,
  service: 3,
  track: 2,
  path: 1,
  ferry: 1,
};

/**
 * A way marked apart is not cut where it crosses others, as for a road passing over them; it joins
 * the network at its two ends.
 */
export type Way = {
  road: string;
  cls: RoadClass;
  line: Pt[];
  oneway?: boolean;
  roundabout?: boolean;
  ramp?: boolean;
  apart?: boolean;
  uturn?: boolean;
};

/**
 * The numbers a and b are indexes into Network.nodes, and the line runs from a to b. Code that
 * swaps one has to turn the other too.
 */
export type Edge = Omit<Way, "apart"> & {
  a: number;
  b: number;
  dead?: boolean;
  structure?: "bridge" | "tunnel";
  toll?: boolean;
  firstHouse?: number;
};

export class Network {
  nodes: Pt[] = [];
  edges: Edge[] = [];

  /** Edges at a node, ends of one-way roads included. */
  incident(): Edge[][] {
    const at: Edge[][] = this.nodes.map(() => []);
    for (const e of this.edges) {
      if (e.dead) continue;
      at[e.a]?.push(e);
      // An edge that returns to its own node is listed once, not twice.
      if (e.b !== e.a) at[e.b]?.push(e);
    }
    return at;
  }

  addNode(p: Pt): number {
    this.nodes.push(p);
    // Nodes are only ever appended, so a number handed out here stays valid through later splits
    // and sweeps.
    return this.nodes.length - 1;
  }

  sweep(): void {
    // Makes a new array, so a list taken from edges earlier still holds the dead ones.
    this.edges = this.edges.filter((e) => !e.dead);
  }
}

const CELL = 0.25;

export function joinWays(ways: readonly Way[], snapKm = 0.012): Network {
  // For each way, the cuts by segment; segment s runs from point s - 1 to point s.
  const cuts: Map<number, [t: number, p: Pt][]>[] = ways.map(() => new Map());
  const grid = new Map<string, [way: number, seg: number][]>();
  ways.forEach((way, w) => {
    for (let s = 1; s < way.line.length; s++) {
      const a = way.line[s - 1] as Pt;
      const b = way.line[s] as Pt;
      // A segment is entered in the cells its bounding box touches, so just pairs that share a
      // cell are compared: x from 0.1 to 0.6 km covers columns 0 to 2.
      for (
        let i = Math.floor(Math.min(a[0], b[0]) / CELL);
        i <= Math.floor(Math.max(a[0], b[0]) / CELL);
        i++
      ) {
        for (
          let j = Math.floor(Math.min(a[1], b[1]) / CELL);
          j <= Math.floor(Math.max(a[1], b[1]) / CELL);
          j++
        ) {
          const key = `${i},${j}`;
          const list = grid.get(key);
          if (list) list.push([w, s]);
          else grid.set(key, [[w, s]]);
        }
      }
    }
  });
  const cut = (w: number, s: number, t: number, p: Pt) => {
    const list = cuts[w]?.get(s);
    if (list) list.push([t, p]);
    else cuts[w]?.set(s, [[t, p]]);
  };
  // Two long segments can share several cells; without this their crossing would be cut more than
  // once.
  const seen = new Set<string>();
  for (const list of grid.values()) {
    for (let m = 0; m < list.length; m++) {
      for (let n = m + 1; n < list.length; n++) {
        const [w1, s1] = list[m] as [number, number];
        const [w2, s2] = list[n] as [number, number];
        // Neighbouring segments of one way touch at their common point, which is not a crossing.
        if (w1 === w2 && Math.abs(s1 - s2) < 2) continue;
        const [one, two] = [ways[w1] as Way, ways[w2] as Way];
        if (one.apart || two.apart) continue;
        const key = `${w1}:${s1}:${w2}:${s2}`;
        if (seen.has(key)) continue;
        seen.add(key);
        const hit = crossing(
          one.line[s1 - 1] as Pt,
          one.line[s1] as Pt,
          two.line[s2 - 1] as Pt,
          two.line[s2] as Pt,
        );
        if (!hit) continue;
        // Both ways receive the very same point, so the cuts fall on one node.
        const p = mix(one.line[s1 - 1] as Pt, one.line[s1] as Pt, hit[0]);
        cut(w1, s1, hit[0], p);
        cut(w2, s2, hit[1], p);
      }
    }
  }

  // Points closer than snapKm become one node; the first comer decides where it lies.
  const net = new Network();
  const near = new Map<string, number[]>();
  const nodeAt = (p: Pt): number => {
    const i = Math.floor(p[0] / snapKm);
    const j = Math.floor(p[1] / snapKm);
    // Cells are snapKm wide, so a node within that distance lies in this cell or one of the eight
    // around it.
    for (let di = -1; di <= 1; di++) {
      for (let dj = -1; dj <= 1; dj++) {
        for (const n of near.get(`${i + di},${j + dj}`) ?? [])
          if (dist(net.nodes[n] as Pt, p) < snapKm) return n;
      }
    }
    const n = net.addNode(p);
    const key = `${i},${j}`;
    const list = near.get(key);
    if (list) list.push(n);
    else near.set(key, [n]);
    return n;
  };

  const full = ways.map((way, w) => {
    const line: Pt[] = [way.line[0] as Pt];
    const forced = new Set<number>([0]);
    for (let s = 1; s < way.line.length; s++) {
      // Cuts are sorted along the segment, or the line would run back and forth between them.
      for (const [, p] of (cuts[w]?.get(s) ?? []).sort((x, y) => x[0] - y[0])) {
        forced.add(line.length);
        line.push(p);
      }
      line.push(way.line[s] as Pt);
    }
    forced.add(line.length - 1);
    return { line, forced };
  });
  // Nodes of the joined ways are made before the edges, so that a way handled early can also find
  // the nodes of a later one. Ways kept apart come last and do not decide where a shared node
  // lies.
  full.forEach(({ line, forced }, w) => {
    if (!ways[w]?.apart) for (const i of forced) nodeAt(line[i] as Pt);
  });
  ways.forEach((way, w) => {
    const { line, forced } = full[w] as (typeof full)[number];
    const isNode = (i: number): number => {
      if (forced.has(i)) return nodeAt(line[i] as Pt);
      if (way.apart) return -1;
      const p = line[i] as Pt;
      const gi = Math.floor(p[0] / snapKm);
      const gj = Math.floor(p[1] / snapKm);
      for (let di = -1; di <= 1; di++) {
        for (let dj = -1; dj <= 1; dj++) {
          for (const n of near.get(`${gi + di},${gj + dj}`) ?? [])
            if (dist(net.nodes[n] as Pt, p) < snapKm * 0.7) return n;
        }
      }
      return -1;
    };
    let from = isNode(0);
    let piece: Pt[] = [net.nodes[from] as Pt];
    for (let i = 1; i < line.length; i++) {
      const n = isNode(i);
      if (n < 0) {
        piece.push(line[i] as Pt);
        continue;
      }
      piece.push(net.nodes[n] as Pt);
      // A piece that comes back to its own node is dropped up to 80 m as a crumb; a longer one is
      // kept as a loop.
      if (n !== from || lengthKm(piece) > 0.08) {
        const { apart: _, ...rest } = way;
        net.edges.push({ ...rest, a: from, b: n, line: piece });
      }
      from = n;
      piece = [net.nodes[n] as Pt];
    }
  });
  dropTwins(net);
  return net;
}

/** Two lines of the same two nodes and nearly the same length are one road drawn twice. */
function dropTwins(net: Network): void {
  const seen = new Map<string, Edge[]>();
  for (const e of net.edges) {
    // The smaller number goes first, so direction makes no difference to the comparison.
    const key = e.a < e.b ? `${e.a},${e.b}` : `${e.b},${e.a}`;
    const list = seen.get(key) ?? [];
    const len = lengthKm(e.line);
    // For a 1 km edge the lengths may differ by less than 0.14 km. The first one drawn stays, and
    // one-way edges are not dropped, since two of them may be the two directions of a road.
    if (!e.oneway && list.some((o) => Math.abs(lengthKm(o.line) - len) < 0.04 + 0.1 * len)) e.dead = true;
    else seen.set(key, [...list, e]);
  }
  net.sweep();
}

/**
 * Gives the crossing as fractions along a to b and along c to d, ends included, so lines that
 * merely touch are joined too; parallel segments give null.
 */
function crossing(a: Pt, b: Pt, c: Pt, d: Pt): [number, number] | null {
  const rx = b[0] - a[0];
  const ry = b[1] - a[1];
  const sx = d[0] - c[0];
  const sy = d[1] - c[1];
  const det = rx * sy - ry * sx;
  if (Math.abs(det) < 1e-12) return null;
  const t = ((c[0] - a[0]) * sy - (c[1] - a[1]) * sx) / det;
  const u = ((c[0] - a[0]) * ry - (c[1] - a[1]) * rx) / det;
  return t >= 0 && t <= 1 && u >= 0 && u <= 1 ? [t, u] : null;
}
