// Cleans a freshly joined road graph: crumbs, near misses and islands that no road leads to.

import { type Edge, type Network, RANK } from "./network.ts";
import { lengthKm, type Pt } from "./plane.ts";

/**
 * Works on the network in place. Dropping a stub can turn a crossing into a mere pass, and joining
 * or merging changes lengths, so the steps are repeated. Islands go last, when the junctions are
 * settled.
 */
export function tidy(net: Network): void {
  for (let round = 0; round < 4; round++) {
    mergeShort(net, 0.022);
    dropStubs(net, 0.045);
  }
  keepLargest(net);
}

/** Two junctions a few steps apart are one junction; it lies where the bigger road has it. */
function mergeShort(net: Network, leastKm: number): void {
  // Each node points to the one it was merged into, and a root points to itself. No edge is
  // renumbered until all merges are known.
  const into = net.nodes.map((_, i) => i);
  const root = (n: number): number => {
    while (into[n] !== n) n = into[n] as number;
    return n;
  };
  // The highest rank of road at each node. The heavier root wins a merge, so a root's weight
  // already is the highest of its group and needs no update.
  const weight = net.nodes.map(() => 0);
  for (const e of net.edges)
    for (const n of [e.a, e.b]) weight[n] = Math.max(weight[n] as number, RANK[e.cls]);
  for (const e of net.edges) {
    if (lengthKm(e.line) >= leastKm || e.a === e.b) continue;
    const a = root(e.a);
    const b = root(e.b);
    // The short edge goes even if its ends were already merged by way of others, or it would stay
    // behind as a tiny loop.
    e.dead = true;
    if (a === b) continue;
    if ((weight[a] as number) >= (weight[b] as number)) into[b] = a;
    else into[a] = b;
  }
  net.sweep();
  // Only the end points move to the surviving junction; the rest of the line stays as it was.
  for (const e of net.edges) {
    e.a = root(e.a);
    e.b = root(e.b);
    e.line[0] = net.nodes[e.a] as Pt;
    e.line[e.line.length - 1] = net.nodes[e.b] as Pt;
    if (e.a === e.b && lengthKm(e.line) < 0.15) e.dead = true;
  }
  net.sweep();
  const seen = new Map<string, Edge>();
  for (const e of net.edges) {
    // The smaller number comes first, so 7 to 3 and 3 to 7 both give "3,7". Of two such edges
    // within 50 m of each other in length the lower rank goes, and on a tie the later one.
    const key = e.a < e.b ? `${e.a},${e.b}` : `${e.b},${e.a}`;
    const twin = seen.get(key);
    if (twin && Math.abs(lengthKm(twin.line) - lengthKm(e.line)) < 0.05)
      (RANK[twin.cls] >= RANK[e.cls] ? e : twin).dead = true;
    else seen.set(key, e);
  }
  net.sweep();
}

function dropStubs(net: Network, leastKm: number): void {
  // Counted before anything is dropped, so a chain of crumbs loses just its loose end in one call.
  const at = net.incident();
  for (const e of net.edges) {
    const loose = (at[e.a]?.length ?? 0) === 1 || (at[e.b]?.length ?? 0) === 1;
    if (loose && lengthKm(e.line) < leastKm && RANK[e.cls] < 6) e.dead = true;
  }
  net.sweep();
  joinPasses(net);
}

/** A node where one road merely goes on is no junction: its two edges become one. */
function joinPasses(net: Network): void {
  const at = net.incident();
  // Joined edges are entered at their far nodes at once, so a long chain of passes shrinks to one
  // edge in a single walk. Dead edges stay in these lists and must be filtered out.
  at.forEach((edges, n) => {
    const [one, two] = edges.filter((e) => !e.dead);
    if (edges.filter((e) => !e.dead).length !== 2 || !one || !two || one === two) return;
    if (
      one.road !== two.road ||
      one.cls !== two.cls ||
      one.oneway ||
      two.oneway ||
      one.a === one.b ||
      two.a === two.b
    )
      return;
    // Both lines are turned to run a, n, b. The second then drops its first point, which is n
    // again. One-way roads are left alone above, as turning them would reverse their direction.
    const first = one.b === n ? one.line : one.line.slice().reverse();
    const second = two.a === n ? two.line : two.line.slice().reverse();
    const a = one.b === n ? one.a : one.b;
    const b = two.a === n ? two.b : two.a;
    // Joining these would make a loop out of two separate roads between the same nodes.
    if (a === b) return;
    const joined: Edge = { ...one, a, b, line: [...first, ...second.slice(1)] };
    one.dead = true;
    two.dead = true;
    net.edges.push(joined);
    at[a]?.push(joined);
    at[b]?.push(joined);
  });
  net.sweep();
}

/**
 * Size is counted in nodes, not in kilometres.
 */
function keepLargest(net: Network): void {
  const at = net.incident();
  const part = net.nodes.map(() => -1);
  const sizes: number[] = [];
  net.nodes.forEach((_, start) => {
    if (part[start] !== -1 || (at[start]?.length ?? 0) === 0) return;
    const id = sizes.length;
    let size = 0;
    const stack = [start];
    part[start] = id;
    // Compares with undefined because node 0 is a valid entry.
    for (let n = stack.pop(); n !== undefined; n = stack.pop()) {
      size++;
      for (const e of at[n] ?? []) {
        const m = e.a === n ? e.b : e.a;
        if (part[m] === -1) {
          // Marked when pushed, so no node enters the stack twice.
          part[m] = id;
          stack.push(m);
        }
      }
    }
    sizes.push(size);
  });
  // On a tie the part found first wins. Both ends of an edge are in the same part, so looking at
  // e.a is enough.
  const largest = sizes.indexOf(Math.max(...sizes));
  // Motorways are tied in later, by their ramps.
  for (const e of net.edges) if (part[e.a] !== largest && e.cls !== "motorway") e.dead = true;
  net.sweep();
}

/** Numbers the nodes that are still in use from 0. */
export function renumber(net: Network): void {
  // Numbers are given in the order in which the edges first mention a node. Node numbers kept
  // elsewhere no longer fit afterwards.
  const next = new Map<number, number>();
  const nodes: Pt[] = [];
  const number = (n: number) => {
    const known = next.get(n);
    if (known !== undefined) return known;
    nodes.push(net.nodes[n] as Pt);
    next.set(n, nodes.length - 1);
    return nodes.length - 1;
  };
  for (const e of net.edges) {
    e.a = number(e.a);
    e.b = number(e.b);
  }
  net.nodes = nodes;
}
