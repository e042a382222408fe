// Traffic lights, speed bumps, toll booths, cameras and gates, each where such things stand.

import type { RoadFeature } from "../types.ts";
import type { Edge } from "./network.ts";
import { dist, lengthKm, type Pt, toLat, toLon } from "./plane.ts";
import type { RoadsMade } from "./roads.ts";
import type { Settlement } from "./settlements.ts";
import type { Site } from "./sites.ts";

const MAIN = new Set(["trunk", "primary", "secondary"]);

export function placeRoadFeatures(
  { net }: RoadsMade,
  settlements: readonly Settlement[],
  sites: readonly Site[],
): RoadFeature[] {
  const out: RoadFeature[] = [];
  const placed: { kind: string; at: Pt }[] = [];
  const round = (v: number) => Math.round(v * 1e6) / 1e6;
  // Drops a feature that lies nearer than apartKm to an earlier one of the same kind, so the first
  // caller wins; other kinds do not count. The entry joins placed before the id is built, so ids
  // start at 1, as in signals:1. The road field is the edge's index in net.edges, so that array
  // must keep its order afterwards.
  const add = (kind: RoadFeature["kind"], at: Pt, e: Edge, apartKm: number) => {
    if (placed.some((p) => p.kind === kind && dist(p.at, at) < apartKm)) return;
    placed.push({ kind, at });
    out.push({
      id: `${kind}:${placed.filter((p) => p.kind === kind).length}`,
      kind,
      lat: round(toLat(at[1])),
      lon: round(toLon(at[0])),
      road: net.edges.indexOf(e),
    });
  };
  // The middle by count of points, not by length: a line of two points gives index 1, its far end.
  const middle = (e: Edge) => e.line[Math.floor(e.line.length / 2)] as Pt;
  const incident = net.incident();
  incident.forEach((edges, n) => {
    const at = net.nodes[n] as Pt;
    // Counted by road and not by arm, so a main road that merely passes through counts once.
    const mains = new Set(edges.filter((e) => MAIN.has(e.cls)).map((e) => e.road));
    const town = settlements.find((s) => s.kind !== "village" && dist(s.at, at) < s.radiusKm * 1.5);
    if (!town || edges.length < 3 || edges.some((e) => e.roundabout || e.cls === "motorway")) return;
    const busy = edges.filter((e) => MAIN.has(e.cls)).length >= 2 && edges.some((e) => e.cls === "tertiary");
    if (mains.size >= 2 || (town.kind === "city" && busy)) add("signals", at, edges[0] as Edge, 0.3);
  });
  const tolls = net.edges.filter((e) => e.toll && lengthKm(e.line) > 1);
  // The sort works on the filtered copy, so the indexes that add takes from net.edges stay as they
  // are.
  const byX = tolls.sort((a, b) => middle(a)[0] - middle(b)[0]);
  // The outermost two at either end. With three tolls the indexes are 0, 1, 1 and 2, and add drops
  // the second 1 because it lies at distance 0.
  for (const e of [byX[0], byX[1], byX[byX.length - 2], byX[byX.length - 1]])
    if (e) add("toll", middle(e), e, 0.01);
  for (const e of net.edges) {
    const at = middle(e);
    if (
      e.cls === "tertiary" &&
      settlements.some((s) => s.kind === "village" && dist(s.at, at) < s.radiusKm * 0.7)
    )
      add("bump", at, e, 1.2);
    if (e.cls === "trunk" && !e.uturn && lengthKm(e.line) > 0.6) add("camera", at, e, 9);
  }
  for (const site of sites) {
    if (site.tale?.cat !== "national_park") continue;
    const gate = net.edges
      .filter((e) => e.road === `site-${site.key}`)
      .sort((a, b) => dist(middle(a), site.at) - dist(middle(b), site.at))[0];
    if (gate) add("gate", middle(gate), gate, 0.5);
  }
  return out;
}
