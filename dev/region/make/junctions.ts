// Gives junctions their real shape: roundabouts as circles, highways with two separate sides, gaps to
// turn in, motorways with ramps. Traffic keeps left, so circles run clockwise and the side that leads
// "forward" along a line lies to its left.

import { type Edge, type Network, RANK } from "./network.ts";
import { dist, lengthKm, mix, type Pt, resample, smoothstep } from "./plane.ts";

/**
 * The slice matters: reverse() works in place and would otherwise turn the caller's line as well.
 */
const turned = (line: readonly Pt[]) => line.slice().reverse();

/** Cuts a line at a distance from its start. */
export function cutLine(line: readonly Pt[], atKm: number): [Pt[], Pt[]] {
  let done = 0;
  for (let i = 1; i < line.length; i++) {
    const a = line[i - 1] as Pt;
    const b = line[i] as Pt;
    const len = dist(a, b);
    // The cut falls in the first segment that reaches atKm, and the cut point belongs to both
    // parts, so they still touch.
    if (done + len >= atKm) {
      // A segment of no length would divide by zero, so its start is taken.
      const p = mix(a, b, len === 0 ? 0 : (atKm - done) / len);
      return [
        [...line.slice(0, i), p],
        [p, ...line.slice(i)],
      ];
    }
    done += len;
  }
  // A distance past the end leaves the line whole and gives a second part of no length.
  const end = line[line.length - 1] as Pt;
  return [line.slice(), [end, end]];
}

/** Splits an edge and gives the node between the parts. */
function splitEdge(net: Network, e: Edge, atKm: number): { node: number; first: Edge; second: Edge } {
  // Both parts copy the road's flags from the old edge, which is only marked dead and stays in
  // net.edges until the next sweep. Callers must go on with the returned parts, not with the edge
  // they passed in.
  const [one, two] = cutLine(e.line, atKm);
  const node = net.addNode(one[one.length - 1] as Pt);
  const first: Edge = { ...e, b: node, line: one };
  const second: Edge = { ...e, a: node, line: two };
  e.dead = true;
  net.edges.push(first, second);
  return { node, first, second };
}

// ---- roundabouts

export function makeRoundabout(net: Network, node: number, radiusKm: number, road: string): boolean {
  const centre = net.nodes[node] as Pt;
  const arms: { edge: Edge; outward: Pt[]; angle: number }[] = [];
  for (const edge of net.edges) {
    if (edge.dead || (edge.a !== node && edge.b !== node)) continue;
    // Refusals, here and after the arms are sorted, come before the network is touched, so a false
    // result leaves it as it was.
    if (edge.a === edge.b || lengthKm(edge.line) < radiusKm + 0.02) return false;
    const line = edge.a === node ? edge.line : turned(edge.line);
    let i = 1;
    while (i < line.length - 1 && dist(line[i] as Pt, centre) < radiusKm) i++;
    let [inner, outer] = [line[i - 1] as Pt, line[i] as Pt];
    // Halves the stretch between a point inside the circle and one outside it; twenty rounds
    // narrow it to about a millionth of the segment, so the arm starts on the circle.
    for (let k = 0; k < 20; k++) {
      const mid = mix(inner, outer, 0.5);
      if (dist(mid, centre) < radiusKm) inner = mid;
      else outer = mid;
    }
    arms.push({
      edge,
      outward: [outer, ...line.slice(i)],
      angle: Math.atan2(outer[1] - centre[1], outer[0] - centre[0]),
    });
  }
  // Falling angles put the arms in clockwise order, the way traffic runs round the circle.
  arms.sort((x, y) => y.angle - x.angle);
  const gap = (k: number) => {
    const next = arms[(k + 1) % arms.length] as (typeof arms)[number];
    // Adding 4π keeps the remainder positive where the order wraps: from -3 to 3 the sum is -6 +
    // 12.57 = 6.57, which leaves a gap of 0.28.
    return ((arms[k] as (typeof arms)[number]).angle - next.angle + 4 * Math.PI) % (2 * Math.PI);
  };
  // Arms closer than 0.6 radians, about 34 degrees, would leave too short a piece of circle
  // between them.
  if (arms.length < 3 || arms.some((_, k) => gap(k) < 0.6)) return false;
  const ring = arms.map((arm) => {
    const at = arm.outward[0] as Pt;
    const n = net.addNode(at);
    // The arm keeps its direction; just the end that lay at the centre moves to the circle. The
    // centre node stays in net.nodes without these edges, so other node numbers do not shift.
    if (arm.edge.a === node) {
      arm.edge.a = n;
      arm.edge.line = arm.outward;
    } else {
      arm.edge.b = n;
      arm.edge.line = turned(arm.outward);
    }
    return n;
  });
  arms.forEach((arm, k) => {
    const sweep = gap(k);
    // Steps turn by at most 0.22 radians: a quarter circle of 1.57 gets 8 of them, and a short
    // piece still gets 3.
    const steps = Math.max(3, Math.ceil(sweep / 0.22));
    const line: Pt[] = [];
    for (let s = 0; s <= steps; s++) {
      const angle = arm.angle - (sweep * s) / steps;
      line.push([centre[0] + radiusKm * Math.cos(angle), centre[1] + radiusKm * Math.sin(angle)]);
    }
    const to = ring[(k + 1) % ring.length] as number;
    // The computed ends are replaced by the nodes' own points, so that ring and arms meet exactly
    // and not just nearly.
    line[0] = net.nodes[ring[k] as number] as Pt;
    line[line.length - 1] = net.nodes[to] as Pt;
    net.edges.push({
      road,
      cls: "secondary",
      line,
      a: ring[k] as number,
      b: to,
      oneway: true,
      roundabout: true,
    });
  });
  return true;
}

// ---- divided roads

type Chain = { nodes: number[]; edges: Edge[] };

/** The edges of one road from end to end, all turned the same way. */
function chainOf(net: Network, road: string): Chain {
  // Works on the live edges and turns them in place, so a and b of an edge may be swapped after
  // this call. The result has one node more than it has edges.
  const own = net.edges.filter((e) => !e.dead && e.road === road);
  const at = new Map<number, Edge[]>();
  for (const e of own) for (const n of [e.a, e.b]) at.set(n, [...(at.get(n) ?? []), e]);
  const ends = [...at].filter(([, list]) => list.length === 1).map(([n]) => n);
  // Starting from the end with the smallest x makes the direction repeatable, and with it what
  // counts as forward, left and right. A closed ring has no such end and throws.
  ends.sort((m, n) => (net.nodes[m] as Pt)[0] - (net.nodes[n] as Pt)[0]);
  const start = ends[0];
  if (start === undefined) throw new Error(`${road} has no end`);
  const nodes = [start];
  const edges: Edge[] = [];
  const used = new Set<Edge>();
  for (let n = start; ; ) {
    const next = at.get(n)?.find((e) => !used.has(e));
    if (!next) break;
    used.add(next);
    // The line is reversed together with a and b, since line[0] has to stay at node a.
    if (next.b === n) {
      [next.a, next.b] = [next.b, next.a];
      next.line = turned(next.line);
    }
    edges.push(next);
    n = next.b;
    nodes.push(n);
  }
  return { nodes, edges };
}

/**
 * A positive distance moves the line to its left, a negative one to its right: heading along +x,
 * the shift is towards +y. Inner points use the direction between their two neighbours, end points
 * that of their one segment.
 */
function offsetLine(line: readonly Pt[], km: number): Pt[] {
  return line.map((p, i) => {
    const a = line[Math.max(0, i - 1)] as Pt;
    const b = line[Math.min(line.length - 1, i + 1)] as Pt;
    const len = dist(a, b) || 1;
    return [p[0] - ((b[1] - a[1]) / len) * km, p[1] + ((b[0] - a[0]) / len) * km];
  });
}

/**
 * Keyed by the node number on the undivided road, which stays valid because nodes are not removed.
 */
export type Sides = Map<number, { forward: number; back: number }>;

/**
 * Makes two one-way sides of a road. Side roads end at the side they come from; where they are
 * important, or where there has been no gap for a while, the sides are joined for turning.
 */
export function divide(net: Network, road: string, halfKm: number, gapEveryKm: number): Sides {
  let chain = chainOf(net, road);
  // Long stretches without a junction get a gap of their own.
  for (const e of chain.edges) {
    const parts = Math.floor(lengthKm(e.line) / gapEveryKm);
    let rest = e;
    for (let k = parts; k > 0 && gapEveryKm < 50; k--) {
      // Cuts off 1/(k + 1) of what remains, which makes equal pieces: 7 km with a gap every 3 km
      // gives k = 2, a cut at 2.33 km, then half of the remaining 4.67 km.
      const at = lengthKm(rest.line) * (1 - k / (k + 1));
      rest = splitEdge(net, rest, at).second;
    }
  }
  net.sweep();
  // The first chain may hold edges that were split and swept away, so it is gathered again before
  // nodes and edges are matched by index.
  chain = chainOf(net, road);
  const { nodes, edges } = chain;
  const at = net.incident();
  const sides: Sides = new Map();
  // At a bend the direction runs from the point before the node to the point after it, so both
  // sides are set off squarely to the middle of the turn.
  const tangents = nodes.map((_, i) => {
    const before = edges[i - 1]?.line;
    const after = edges[i]?.line;
    const a = before ? (before[before.length - 2] as Pt) : (net.nodes[nodes[i] as number] as Pt);
    const b = after ? (after[1] as Pt) : (net.nodes[nodes[i] as number] as Pt);
    const len = dist(a, b) || 1;
    return [(b[0] - a[0]) / len, (b[1] - a[1]) / len] as Pt;
  });
  let sinceGapKm = gapEveryKm;
  nodes.forEach((n, i) => {
    const p = net.nodes[n] as Pt;
    const t = tangents[i] as Pt;
    const forward = net.addNode([p[0] - t[1] * halfKm, p[1] + t[0] * halfKm]);
    const back = net.addNode([p[0] + t[1] * halfKm, p[1] - t[0] * halfKm]);
    sides.set(n, { forward, back });
    sinceGapKm += i > 0 ? lengthKm((edges[i - 1] as Edge).line) : 0;

    const others = (at[n] ?? []).filter((e) => e.road !== road && !e.dead);
    let left = 0;
    let right = 0;
    let highest = 0;
    for (const e of others) {
      const outward = e.a === n ? e.line : turned(e.line);
      let k = 1;
      // Looks at least 30 m out where the line is long enough, so that a small kink at the
      // junction does not decide which side the road is on.
      while (k < outward.length - 1 && dist(outward[k] as Pt, p) < 0.03) k++;
      const q = outward[k] as Pt;
      const isLeft = t[0] * (q[1] - p[1]) - t[1] * (q[0] - p[0]) > 0;
      if (isLeft) left++;
      else right++;
      highest = Math.max(highest, RANK[e.cls]);
      const to = isLeft ? forward : back;
      let first = 1;
      // Drops the points that lie between the centre and the new side, or the side road would run
      // past its end and double back. The last point is kept in any case.
      while (first < outward.length - 1 && dist(outward[first] as Pt, p) < halfKm + 0.008) first++;
      const line = [net.nodes[to] as Pt, ...outward.slice(first)];
      if (e.a === n) {
        e.a = to;
        e.line = line;
      } else {
        e.b = to;
        e.line = turned(line);
      }
    }
    const end = i === 0 || i === nodes.length - 1;
    // Roads on both sides need a way across, and a road of secondary rank or higher gets one even
    // when it comes from one side.
    const crossing = (left > 0 && right > 0) || highest >= RANK.secondary;
    // Both ends are joined whatever the spacing. In between, a gapEveryKm of 50 or more means no
    // gaps at all; with 2 km, a minor junction gets one once more than 1.5 km have passed.
    if (end || (gapEveryKm < 50 && (crossing || sinceGapKm > gapEveryKm * 0.75))) {
      const cls = edges[0]?.cls ?? "trunk";
      net.edges.push({
        road,
        cls,
        line: [net.nodes[forward] as Pt, net.nodes[back] as Pt],
        a: forward,
        b: back,
        uturn: true,
      });
      sinceGapKm = 0;
    }
  });
  for (const e of edges) {
    const from = sides.get(e.a) as { forward: number; back: number };
    const to = sides.get(e.b) as { forward: number; back: number };
    const fix = (line: Pt[], a: number, b: number) => {
      line[0] = net.nodes[a] as Pt;
      line[line.length - 1] = net.nodes[b] as Pt;
      return line;
    };
    const forward = fix(offsetLine(e.line, halfKm), from.forward, to.forward);
    // The right side is offset first and turned afterwards, because its traffic runs from b to a;
    // its end nodes swap in the same way.
    const back = fix(turned(offsetLine(e.line, -halfKm)), to.back, from.back);
    e.dead = true;
    // The copy has to reset dead, which was set on the old edge just before.
    net.edges.push({ ...e, dead: false, oneway: true, a: from.forward, b: to.forward, line: forward });
    net.edges.push({ ...e, dead: false, oneway: true, a: to.back, b: from.back, line: back });
  }
  net.sweep();
  return sides;
}

// ---- interchanges

const RAMP_KM = 0.44;
/**
 * How far from the bridge, along the crossed road, the ramps end.
 */
const ASIDE_KM = 0.15;

/**
 * The numbers are nodes: before and after follow the direction of the motorway's chain, and left
 * and right are seen looking that way. Before and after are later looked up in the Sides that
 * divide() returns, so the plan has to be made first.
 */
export type Interchange = {
  crossedRoad: string;
  before: number;
  after: number;
  left: number;
  right: number;
  at: Pt;
};

/**
 * Prepares a diamond where the motorway passes over a road: nodes on the motorway before and after,
 * and on the road to either side. The ramps follow once the motorway has its two sides.
 */
export function planInterchange(net: Network, motorway: string, crossedRoad: string): Interchange | null {
  const { edges } = chainOf(net, motorway);
  for (const m of edges) {
    for (const x of net.edges.filter((e) => !e.dead && e.road === crossedRoad)) {
      // Compares the drawn lines and not the nodes, so it finds roads that cross without being
      // joined.
      const hit = meeting(m.line, x.line);
      if (!hit) continue;
      const mLen = lengthKm(m.line);
      const xLen = lengthKm(x.line);
      // Needs 0.54 km of the same motorway edge on both sides of the bridge, and 70 m of the
      // crossed edge, or it tries the next pair.
      if (hit.a < RAMP_KM + 0.1 || hit.a > mLen - RAMP_KM - 0.1 || hit.b < 0.07 || hit.b > xLen - 0.07)
        continue;
      // Where a junction is close to the bridge already, the ramps end there.
      let rest = x;
      let near = x.a;
      let cutKm = 0;
      if (hit.b > ASIDE_KM + 0.04) {
        const cut = splitEdge(net, x, hit.b - ASIDE_KM);
        near = cut.node;
        rest = cut.second;
        cutKm = hit.b - ASIDE_KM;
      }
      const beyondKm = hit.b + ASIDE_KM < xLen - 0.04 ? hit.b + ASIDE_KM : xLen;
      // The rest is measured from its own start: with the bridge at 0.5 km the first cut is at
      // 0.35, and the far one at 0.65 becomes 0.3 along the rest.
      const far = beyondKm === xLen ? x.b : splitEdge(net, rest, beyondKm - cutKm).node;
      const first = splitEdge(net, m, hit.a - RAMP_KM);
      // Twice the ramp length, because this part already begins one ramp length before the bridge.
      const second = splitEdge(net, first.second, 2 * RAMP_KM);
      net.sweep();
      const d = hit.dir;
      const q = net.nodes[near] as Pt;
      const nearIsLeft = d[0] * (q[1] - hit.at[1]) - d[1] * (q[0] - hit.at[0]) > 0;
      return {
        crossedRoad,
        before: first.node,
        after: second.node,
        left: nearIsLeft ? near : far,
        right: nearIsLeft ? far : near,
        at: hit.at,
      };
    }
  }
  return null;
}

export function buildRamps(net: Network, motorway: string, plan: Interchange, sides: Sides): void {
  const before = sides.get(plan.before);
  const after = sides.get(plan.after);
  if (!before || !after) throw new Error(`no sides at the interchange with ${plan.crossedRoad}`);
  const ramp = (from: number, to: number, leavesMotorway: boolean) => {
    const a = net.nodes[from] as Pt;
    const b = net.nodes[to] as Pt;
    // The end on the motorway runs along it, the other end meets the road squarely.
    const road = leavesMotorway ? b : a;
    const way = leavesMotorway ? a : b;
    const along = mix(way, plan.at, 0.62);
    // The middle control point of the curve: most of the way along the motorway towards the
    // bridge, then moved out towards the node on the crossed road.
    const bend: Pt = [along[0] + (road[0] - plan.at[0]) * 0.45, along[1] + (road[1] - plan.at[1]) * 0.45];
    const line: Pt[] = [];
    for (let k = 0; k <= 12; k++) {
      const t = k / 12;
      // Weights of a quadratic Bézier curve; at k = 0 and k = 12 they leave just a and b, so the
      // ramp ends exactly on its nodes.
      const [u, v, w] = [(1 - t) * (1 - t), 2 * t * (1 - t), t * t];
      line.push([u * a[0] + v * bend[0] + w * b[0], u * a[1] + v * bend[1] + w * b[1]]);
    }
    net.edges.push({ road: motorway, cls: "motorway", line, a: from, b: to, oneway: true, ramp: true });
  };
  // Forward traffic leaves at before and rejoins at after, on the left; back traffic meets after
  // first, so its two ramps run the other way round.
  ramp(before.forward, plan.left, true);
  ramp(plan.left, after.forward, false);
  ramp(after.back, plan.right, true);
  ramp(plan.right, before.back, false);
}

/** A lay-by with room for a fuel station, beside the one-way road that passes nearest to a point. */
export function addRestArea(net: Network, motorway: string, near: Pt, forward: boolean, key: string): Pt {
  const lengthBesideKm = 0.5;
  // Candidates have to be one-way, so the motorway must be divided first. Forward here means that
  // x grows from the first point to the last, and the edge must be longer than 1.5 km.
  const fits = (e: Edge) => {
    const heading = (e.line[e.line.length - 1] as Pt)[0] > (e.line[0] as Pt)[0];
    return (
      e.road === motorway &&
      !e.ramp &&
      e.oneway &&
      heading === forward &&
      lengthKm(e.line) > 3 * lengthBesideKm
    );
  };
  let best: { e: Edge; atKm: number; off: number } | null = null;
  for (const e of net.edges) {
    if (!fits(e)) continue;
    let done = 0;
    e.line.forEach((p, i) => {
      if (i > 0) done += dist(e.line[i - 1] as Pt, p);
      const off = dist(p, near);
      // Without an earlier find the limit is 2 km, so points farther from the wanted place do not
      // count.
      if (off < (best?.off ?? 2)) best = { e, atKm: done, off };
    });
  }
  // The cast is needed because TypeScript does not follow the assignment inside the forEach
  // callback and would still take best for null.
  const found = best as { e: Edge; atKm: number } | null;
  if (!found) throw new Error(`no room for ${key}`);
  // Leaves 0.3 km of road before and after the lay-by: on a 2 km edge the start is held between
  // 0.3 and 1.2 km.
  const startKm = Math.min(Math.max(0.3, found.atKm), lengthKm(found.e.line) - lengthBesideKm - 0.3);
  const start = splitEdge(net, found.e, startKm);
  const end = splitEdge(net, start.second, lengthBesideKm);
  const along = end.first.line;
  const away = resample(along, 0.02);
  // An offset of 1 serves as a unit vector to the left, which is then scaled point by point.
  const line = offsetLine(away, 1).map((q, i): Pt => {
    const p = away[i] as Pt;
    const t = i / (away.length - 1);
    // The distance is zero at both ends, where the lay-by meets the road's nodes, and reaches 55 m
    // over the middle half.
    const km = 0.055 * smoothstep(0, 0.25, t) * smoothstep(0, 0.25, 1 - t);
    return [p[0] + (q[0] - p[0]) * km, p[1] + (q[1] - p[1]) * km];
  });
  net.edges.push({ road: key, cls: "service", line, a: start.node, b: end.node, oneway: true });
  net.sweep();
  return line[Math.floor(line.length / 2)] as Pt;
}

/** Where two lines cross: distances along each, the point, and the first line's direction there. */
export function meeting(
  one: readonly Pt[],
  two: readonly Pt[],
): { a: number; b: number; at: Pt; dir: Pt } | null {
  let done = 0;
  // Goes along the first line in order, so of several crossings the one in its earliest crossed
  // segment is returned.
  for (let i = 1; i < one.length; i++) {
    const p = one[i - 1] as Pt;
    const q = one[i] as Pt;
    const len = dist(p, q);
    let other = 0;
    for (let j = 1; j < two.length; j++) {
      const r = two[j - 1] as Pt;
      const s = two[j] as Pt;
      const gap = dist(r, s);
      const det = (q[0] - p[0]) * (s[1] - r[1]) - (q[1] - p[1]) * (s[0] - r[0]);
      // Parallel segments are passed over, even where they overlap. A segment of no length also
      // gives zero here, so the division by len below cannot fail.
      if (Math.abs(det) > 1e-12) {
        const t = ((r[0] - p[0]) * (s[1] - r[1]) - (r[1] - p[1]) * (s[0] - r[0])) / det;
        const u = ((r[0] - p[0]) * (q[1] - p[1]) - (r[1] - p[1]) * (q[0] - p[0])) / det;
        if (t >= 0 && t <= 1 && u >= 0 && u <= 1) {
          return {
            a: done + t * len,
            b: other + u * gap,
            at: mix(p, q, t),
            dir: [(q[0] - p[0]) / len, (q[1] - p[1]) / len],
          };
        }
      }
      other += gap;
    }
    done += len;
  }
  return null;
}
