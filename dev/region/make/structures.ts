// Finds the stretches of road that run on a bridge or through a tunnel, and cuts the road there.

import type { Ground } from "./ground.ts";
import { cutLine, meeting } from "./junctions.ts";
import type { Edge, Network } from "./network.ts";
import { dist, lengthKm, mix, type Pt } from "./plane.ts";

/**
 * Distances run along the edge's line from its first point.
 */
type Span = { fromKm: number; toKm: number; kind: "bridge" | "tunnel" };

/**
 * Bridges over water and over crossed roads are cut first, and the tunnel is bored through the
 * pieces that result. Motorways go over the roads they cross, ramps excepted.
 */
export function markStructures(net: Network, ground: Ground, tunnelRoad: string, tunnelKm: number): void {
  const crossed = net.edges.filter((e) => e.cls !== "motorway" && e.cls !== "ferry");
  // Loops over a copy, because `cutSpans` appends the new pieces to `net.edges`.
  for (const e of net.edges.slice()) {
    if (e.cls === "ferry") continue;
    const spans = waterSpans(e, ground);
    if (e.cls === "motorway" && !e.ramp)
      for (const x of crossed) {
        // Edges that share a node meet at a junction there, so they are not treated as a crossing.
        const joined = x.a === e.a || x.a === e.b || x.b === e.a || x.b === e.b;
        if (joined || !boxesNear(e.line, x.line)) continue;
        const hit = meeting(e.line, x.line);
        // Thirty metres to either side of the crossing. A start below zero does no harm, as `emit`
        // passes over it.
        if (hit) spans.push({ fromKm: hit.a - 0.03, toKm: hit.a + 0.03, kind: "bridge" });
      }
    cutSpans(net, e, spans);
  }
  net.sweep();
  bore(net, ground, tunnelRoad, tunnelKm);
  net.sweep();
}

/**
 * A cheap test that spares the exact one: lines whose bounding boxes are apart cannot cross.
 */
function boxesNear(a: readonly Pt[], b: readonly Pt[]): boolean {
  const box = (line: readonly Pt[]) =>
    [
      Math.min(...line.map((p) => p[0])),
      Math.max(...line.map((p) => p[0])),
      Math.min(...line.map((p) => p[1])),
      Math.max(...line.map((p) => p[1])),
    ] as [number, number, number, number];
  const [w, e, s, n] = box(a);
  const [w2, e2, s2, n2] = box(b);
  return w <= e2 && w2 <= e && s <= n2 && s2 <= n;
}

function waterSpans(e: Edge, ground: Ground): Span[] {
  const out: Span[] = [];
  const total = lengthKm(e.line);
  let open: Span | null = null;
  let done = 0;
  for (let i = 1; i < e.line.length; i++) {
    const a = e.line[i - 1] as Pt;
    const b = e.line[i] as Pt;
    const len = dist(a, b);
    // Far from a river one sample per segment will do; nearer, samples are at most 5 m apart, so a
    // segment of 32 m gets seven.
    const steps = ground.riverKm(a[0], a[1]) > 0.25 + len ? 1 : Math.max(1, Math.ceil(len / 0.005));
    for (let k = 0; k < steps; k++) {
      const p = mix(a, b, k / steps);
      const at = done + (len * k) / steps;
      const bank = ground.terrain.bankKm(p[0], p[1]);
      // Points up to 4 m from the bank count as water. A dry stretch of up to 20 m does not close
      // the span, so a small island does not split a bridge in two.
      if (bank < 0.004) {
        if (open) open.toKm = at;
        else {
          // The span is put in `out` at once and lengthened through `open` afterwards, so one
          // still open at the end of the line is kept.
          open = { fromKm: at, toKm: at, kind: "bridge" };
          out.push(open);
        }
      } else if (open && at > open.toKm + 0.02) open = null;
    }
    done += len;
  }
  // Pads both ends onto dry ground. The last wet sample may lie nearly 5 m short of the bank,
  // which the longer padding at the end covers.
  return out.map((s) => ({
    ...s,
    fromKm: Math.max(0, s.fromKm - 0.01),
    toKm: Math.min(total, s.toKm + 0.014),
  }));
}

/**
 * Replaces the edge by a chain of pieces. On a 1 km edge, a bridge from 0.40 to 0.46 gives a plain
 * piece, the bridge and a plain rest. Without spans the edge stays as it is.
 */
function cutSpans(net: Network, e: Edge, spans: Span[]): void {
  if (spans.length === 0) return;
  const total = lengthKm(e.line);
  const merged: Span[] = [];
  for (const s of spans.sort((x, y) => x.fromKm - y.fromKm)) {
    const last = merged[merged.length - 1];
    // Spans less than 15 m apart become one, which keeps the kind of the first.
    if (last && s.fromKm < last.toKm + 0.015) last.toKm = Math.max(last.toKm, s.toKm);
    else merged.push({ ...s });
  }
  e.dead = true;
  let rest: Edge = { ...e, dead: false };
  let done = 0;
  // Cuts off everything from `done` to `toKm`, both measured on the original edge. A piece under 6
  // m is not cut but falls to the next one, so a bridge may begin slightly early; a tail under 6 m
  // is taken in likewise.
  const emit = (toKm: number, structure?: "bridge" | "tunnel") => {
    if (toKm - done < 0.006) return;
    if (toKm > total - 0.006) {
      net.edges.push({ ...rest, structure });
      rest = { ...rest, dead: true };
      done = total;
      return;
    }
    const [one, two] = cutLine(rest.line, toKm - done);
    // The new node ends one piece and starts the next, which keeps the road connected; the outer
    // ends keep their old nodes.
    const node = net.addNode(two[0] as Pt);
    net.edges.push({ ...rest, b: node, line: one, structure });
    rest = { ...rest, a: node, line: two };
    done = toKm;
  };
  for (const s of merged) {
    emit(s.fromKm);
    if (!rest.dead) emit(s.toKm, s.kind);
  }
  if (!rest.dead) net.edges.push(rest);
}

/** The tunnel goes where the road would have to climb highest; both sides get one. */
function bore(net: Network, ground: Ground, road: string, tunnelKm: number): void {
  let top: { at: Pt; high: number } | null = null;
  for (const e of net.edges) {
    if (e.road !== road || e.ramp) continue;
    for (const p of e.line) {
      const high = ground.heightM(p[0], p[1]);
      if (!top || high > top.high) top = { at: p, high };
    }
  }
  if (!top) return;
  const centre = top.at;
  // Each carriageway that passes within 120 m of the summit gets its own tunnel, centred on its
  // nearest vertex.
  for (const e of net.edges.slice()) {
    if (e.dead || e.road !== road || e.ramp || e.uturn) continue;
    let done = 0;
    let near = { km: 0, off: Number.POSITIVE_INFINITY };
    e.line.forEach((p, i) => {
      if (i > 0) done += dist(e.line[i - 1] as Pt, p);
      if (dist(p, centre) < near.off) near = { km: done, off: dist(p, centre) };
    });
    if (near.off > 0.12) continue;
    // With a tunnel of 0.8 km and the vertex at 0.3, the span runs from 0 to 0.7. One reaching
    // past the edge's end stops there.
    cutSpans(net, e, [
      { fromKm: Math.max(0, near.km - tunnelKm / 2), toKm: near.km + tunnelKm / 2, kind: "tunnel" },
    ]);
  }
}
