// Finds ways over the road graph and says what the driver has to do on them. Knows roads and nothing
// else: region.ts hands it the graph.

import { bearingDeg, distanceM, nearestOnLine, turnDeg } from "./geo.ts";
import { Heap } from "./heap.ts";
import type { Maneuver, Mode, Road, Route, RouteWish } from "./types.ts";

/** Usual speeds where the road decides, not the limit. */
const CLASS_KMH: Record<Road["cls"], number> = {
  motorway: 108,
  trunk: 84,
  primary: 72,
  secondary: 58,
  tertiary: 48,
  residential: 26,
  service: 15,
  track: 18,
  path: 5,
  ferry: 17,
};
/** A straight road has points, too: its limit is looked for at the nearest one. */
const POINT_EVERY_M = 45;
/**
 * Added for each ferry road, in the search and in the reported duration alike: 15 minutes.
 */
const FERRY_WAIT_S = 900;
/**
 * Charged in the search for turning round at a dead end or setting off against the heading.
 */
const TURN_BACK_S = 90;

/**
 * The order of the checks matters: a walker on a ferry moves at the ferry's speed, and a ramp
 * ignores its class. An unpaved primary road with a limit of 60 gives min(72, 56.4) * 0.7, about
 * 39 km/h.
 */
function speedKmh(road: Road, mode: Mode): number {
  if (road.cls === "ferry") return CLASS_KMH.ferry;
  if (mode === "walk") return 4.8;
  if (mode === "bike") return road.paved ? 16 : 11;
  if (road.ramp) return 45;
  return Math.min(CLASS_KMH[road.cls], road.limitKmh * 0.94) * (road.paved ? 1 : 0.7);
}

/**
 * Whatever is neither motorway nor path is open to each mode here, ferries included. Direction is
 * checked in open().
 */
function allowedOn(road: Road, mode: Mode): boolean {
  if (road.cls === "motorway") return mode === "car";
  if (road.cls === "path") return mode === "walk" || mode === "bike";
  return true;
}

/** A directed road: its index doubled, plus 1 when driven from `to` to `from`. */
type Arc = number;
/**
 * Arc 7 is road 3 driven backwards. Flipping the lowest bit, arc ^ 1, gives the same road the
 * other way.
 */
const roadOf = (arc: Arc) => arc >> 1;
const backwards = (arc: Arc) => (arc & 1) === 1;

/**
 * A position moved onto a road: offM is how far it was moved, alongM the distance from the start
 * of the road's line, whichever way it is driven.
 */
export type Spot = { road: Road; lat: number; lon: number; offM: number; alongM: number };
/**
 * The factor from dearer multiplies the time in the search but not the reported duration. Below 1
 * it would let the estimate in leg() exceed the true rest, and the best way could be missed.
 */
export type Router = { find(wish: RouteWish, dearer?: (road: Road) => number): Route | null };

/**
 * Builds the graph once and keeps it for all later calls of find. A road's index must be its
 * position in the array, since arcs are turned back into roads by it.
 */
export function createRouter(
  roads: readonly Road[],
  nearest: (lat: number, lon: number, fits: (road: Road) => boolean) => Road | null,
): Router {
  const nodeCount = roads.reduce((n, r) => Math.max(n, r.from, r.to), 0) + 1;
  // Each road is entered at both its ends, one-way or not. open() sorts out the direction later,
  // because that depends on the mode.
  const leaving: Arc[][] = Array.from({ length: nodeCount }, () => []);
  for (const road of roads) {
    leaving[road.from]?.push(road.index * 2);
    leaving[road.to]?.push(road.index * 2 + 1);
  }
  const at = (index: number): Road => {
    const road = roads[index];
    if (!road) throw new Error(`no road ${index}`);
    return road;
  };
  // A rest area has no other way in than the motorway.
  const restAreas = new Set<number>();
  // leaving holds the roads that touch a node in either direction, so one lookup tells whether a
  // motorway passes where the service road begins.
  for (const road of roads) {
    const beside = leaving[road.from]?.some((arc) => at(roadOf(arc)).cls === "motorway");
    if (road.cls === "service" && road.oneway && beside) restAreas.add(road.index);
  }
  const allowed = (road: Road, mode: Mode) =>
    allowedOn(road, mode) && (mode === "car" || !restAreas.has(road.index));
  const startOf = (arc: Arc) => (backwards(arc) ? at(roadOf(arc)).to : at(roadOf(arc)).from);
  const endOf = (arc: Arc) => (backwards(arc) ? at(roadOf(arc)).from : at(roadOf(arc)).to);
  // One-way rules bind everybody except walkers.
  const open = (arc: Arc, mode: Mode) => {
    const road = at(roadOf(arc));
    return allowed(road, mode) && (!backwards(arc) || !road.oneway || mode === "walk");
  };

  // Bearings over the first and last 18 m: single vertices next to a junction say little.
  const outward = new Float32Array(roads.length * 2).fill(-1);
  // Bearing at which an arc leaves its start, computed once per arc. -1 marks a gap in the cache,
  // which works because bearings run from 0 to 360.
  const bearingOut = (arc: Arc): number => {
    const known = outward[arc] as number;
    if (known >= 0) return known;
    const line = at(roadOf(arc)).line;
    const n = line.length / 2;
    // Array position of the i-th vertex counted from the arc's own start: with 3 vertices driven
    // backwards, i = 0 gives 4.
    const k = (i: number) => (backwards(arc) ? n - 1 - i : i) * 2;
    const lon = line[k(0)] as number;
    const lat = line[k(0) + 1] as number;
    let i = 1;
    // A road shorter than 18 m ends the loop at its last vertex.
    while (i < n - 1 && distanceM(lat, lon, line[k(i) + 1] as number, line[k(i)] as number) < 18) i++;
    const out = bearingDeg(lat, lon, line[k(i) + 1] as number, line[k(i)] as number);
    outward[arc] = out;
    return out;
  };
  // Arriving is leaving by the opposite arc, turned round: if that one sets off at 90, the arrival
  // is at 270.
  const bearingIn = (arc: Arc) => (bearingOut(arc ^ 1) + 180) % 360;

  /** Seconds that a junction costs; traffic keeps left, so right turns wait for the oncoming. */
  const turnCostS = (from: Arc, to: Arc, mode: Mode): number => {
    if (mode === "walk") return 0;
    const turn = turnDeg(bearingIn(from), bearingOut(to));
    const a = Math.abs(turn);
    if (a < 25) return 0;
    // A right angle costs 9 s to the right and 4 s to the left; a right turn of 120 degrees costs
    // 13.
    return (turn > 0 ? 9 : 4) + (a > 100 ? 4 : 0);
  };

  // Keeps starts, stops and goals off medians, roundabouts, ferries and ramps. Null means that no
  // fitting road was found.
  function spot(p: { lat: number; lon: number }, mode: Mode): Spot | null {
    const road = nearest(
      p.lat,
      p.lon,
      (r) => allowed(r, mode) && !r.median && !r.roundabout && r.cls !== "ferry" && !r.ramp,
    );
    if (!road) return null;
    const hit = nearestOnLine(road.line, p.lat, p.lon);
    let alongM = 0;
    // Whole segments before the hit, then the part of the one that was hit: 30 m and 40 m, then
    // half of 20 m, make 80 m.
    for (let i = 0; i < hit.segment; i++) alongM += segmentM(road, i);
    alongM += segmentM(road, hit.segment) * hit.t;
    return { road, lat: hit.lat, lon: hit.lon, offM: hit.offM, alongM };
  }

  // A* search over directed roads instead of junctions, since the price of a turn depends on the
  // road one comes from. The result runs from the start's road to the goal's, both included, or is
  // null when the goal cannot be reached.
  function leg(
    from: Spot,
    to: Spot,
    wish: RouteWish,
    headingDeg: number | undefined,
    dearer: (road: Road) => number,
  ): Arc[] | null {
    const mode = wish.mode ?? "car";
    // 1000 m at 72 km/h cost 50 s before the factor. A stretch of length 0 pays no ferry wait.
    const costS = (road: Road, lengthM: number) =>
      ((lengthM * 3.6) / speedKmh(road, mode)) * dearer(road) +
      (road.cls === "ferry" && lengthM > 0 ? FERRY_WAIT_S : 0);
    const best = new Float64Array(roads.length * 2).fill(Number.POSITIVE_INFINITY);
    const back = new Int32Array(roads.length * 2).fill(-1);
    const closed = new Uint8Array(roads.length * 2);
    const heap = new Heap();
    // For cars this has to stay at least as high as the top speed in speedKmh; otherwise the
    // estimate in restS grows too large and a quicker way may be dropped.
    const fastest = mode === "walk" ? 4.8 : mode === "bike" ? 16 : 108;
    const restS = (arc: Arc) => {
      const line = at(roadOf(arc)).line;
      const i = backwards(arc) ? 0 : line.length - 2;
      return (distanceM(line[i + 1] as number, line[i] as number, to.lat, to.lon) * 3.6) / fastest;
    };
    const goals = [to.road.index * 2, to.road.index * 2 + 1].filter((arc) => open(arc, mode));
    // On a road of 100 m with the goal at 30 m, one drives 30 m forwards or 70 m backwards to it.
    const toGoalM = (arc: Arc) => (backwards(arc) ? to.road.lengthM - to.alongM : to.alongM);
    // The goal's cost is kept apart from best, because the goal lies somewhere along a road that
    // may also be driven to its end.
    let goalCost = Number.POSITIVE_INFINITY;
    let goalArc = -1;
    /** The arc before the goal's; -1 when the route never leaves the road it starts on. */
    let goalAfter = -1;
    for (const arc of [from.road.index * 2, from.road.index * 2 + 1]) {
      if (!open(arc, mode)) continue;
      const aheadM = backwards(arc) ? from.alongM : from.road.lengthM - from.alongM;
      const start = isWrongWay(headingDeg, from, arc) ? TURN_BACK_S : 0;
      // A negative gap means that the goal lies behind. Even when it lies ahead the search goes
      // on, since a way round may cost less than turning at the start.
      if (from.road === to.road) {
        const gapM = backwards(arc) ? from.alongM - to.alongM : to.alongM - from.alongM;
        if (gapM >= 0 && start + costS(from.road, gapM) < goalCost) {
          goalCost = start + costS(from.road, gapM);
          goalArc = arc;
        }
      }
      best[arc] = start + costS(from.road, aheadM);
      heap.push((best[arc] as number) + restS(arc), arc);
    }
    for (let arc = heap.pop(); arc >= 0; arc = heap.pop()) {
      // A cheaper cost is pushed anew and the old entry stays in the heap, so an arc can come out
      // more than once. The first time counts.
      if (closed[arc]) continue;
      closed[arc] = 1;
      const here = best[arc] as number;
      if (here >= goalCost) break;
      const node = endOf(arc);
      const exits = leaving[node] ?? [];
      for (const next of exits) {
        if (!open(next, mode)) continue;
        const turnsBack = next === (arc ^ 1);
        // Turning back is left for dead ends, where the road one came by is the sole exit.
        if (turnsBack && exits.length > 1) continue;
        const road = at(roadOf(next));
        const enter = here + (turnsBack ? TURN_BACK_S : turnCostS(arc, next, mode));
        // Reaching the goal costs just the part of the road up to it. The same arc is then also
        // priced in full below, as a road to pass through.
        if (goals.includes(next)) {
          const total = enter + costS(road, toGoalM(next));
          if (total < goalCost) {
            goalCost = total;
            goalArc = next;
            goalAfter = arc;
          }
        }
        const total = enter + costS(road, road.lengthM);
        if (total < (best[next] as number)) {
          best[next] = total;
          back[next] = arc;
          heap.push(total + restS(next), next);
        }
      }
    }
    if (goalArc < 0) return null;
    const path = [goalArc];
    // Follows the predecessors from the goal to a starting arc, which has -1, so the path has to
    // be reversed.
    for (let arc = goalAfter; arc >= 0; arc = back[arc] as number) path.push(arc);
    return path.reverse();
  }

  /** Whether somebody facing that way would have to turn round to take the road. */
  const isWrongWay = (headingDeg: number | undefined, start: Spot, arc: Arc): boolean =>
    headingDeg !== undefined && Math.abs(turnDeg(headingDeg, bearingAt(start, backwards(arc)))) > 100;

  // Uses the very segment the spot lies on, because the 18 m bearings describe the ends of a road
  // and not its middle.
  function bearingAt(s: Spot, reverse: boolean): number {
    const hit = nearestOnLine(s.road.line, s.lat, s.lon);
    const i = hit.segment * 2;
    const l = s.road.line;
    const b = bearingDeg(l[i + 1] as number, l[i] as number, l[i + 3] as number, l[i + 2] as number);
    return reverse ? (b + 180) % 360 : b;
  }

  function find(wish: RouteWish, dearer: (road: Road) => number = () => 1): Route | null {
    const mode = wish.mode ?? "car";
    const from = spot(wish.from, mode);
    const to = spot(wish.to, mode);
    if (!from || !to) return null;
    // A factor of 40 and not a closure: 60 s of toll road weigh as 2400 s. If nothing else leads
    // to the goal, the avoided road is still taken, and the route's toll and motorway flags show
    // it.
    const banned = (road: Road) =>
      (wish.avoid?.includes("toll") && road.toll) ||
      (wish.avoid?.includes("motorway") && road.cls === "motorway")
        ? 40
        : 1;
    const price = (road: Road) => dearer(road) * banned(road);
    const via = wish.via ? spot(wish.via, mode) : null;
    // A stop without a road fails the whole wish, so nobody gets a route that silently leaves it
    // out.
    if (wish.via && !via) return null;
    const stops = via ? [from, via, to] : [from, to];
    const route: Route = {
      lengthM: 0,
      durationS: 0,
      points: [],
      limitsKmh: [],
      roads: [],
      maneuvers: [],
      toll: false,
      motorway: false,
    };
    let heading = wish.headingDeg;
    for (let k = 1; k < stops.length; k++) {
      const a = stops[k - 1] as Spot;
      const b = stops[k] as Spot;
      const arcs = leg(a, b, wish, heading, price);
      if (!arcs) return null;
      const turnsRound = k === 1 && isWrongWay(wish.headingDeg, a, arcs[0] as Arc);
      append(route, arcs, a, b, mode, turnsRound, k === stops.length - 1 ? wish.to : null);
      // The next leg starts in the direction of arrival, so going back the way one came costs the
      // turning penalty there too.
      heading = bearingAt(b, backwards(arcs[arcs.length - 1] as Arc));
    }
    return route;
  }

  // Adds one leg to the route in place; lengths, times and manoeuvres carry on from the leg
  // before. Without a goal, as at a stop on the way, no arrival is announced.
  function append(
    route: Route,
    arcs: Arc[],
    from: Spot,
    to: Spot,
    mode: Mode,
    turnsRound: boolean,
    goal: { lat: number; lon: number } | null,
  ): void {
    // The three lists grow together, so index i means the same point in each.
    const add = (lat: number, lon: number, road: Road) => {
      route.points.push([lat, lon]);
      route.limitsKmh.push(road.cls === "ferry" ? null : road.limitKmh);
      route.roads.push(road.index);
    };
    const push = (lat: number, lon: number, road: Road) => {
      const last = route.points[route.points.length - 1];
      if (last) {
        const stepM = distanceM(last[0], last[1], lat, lon);
        // Drops near duplicates where roads join. The second point is kept regardless, so a route
        // has two points even from a place to itself.
        if (stepM < 0.5 && route.points.length > 1) return;
        route.lengthM += stepM;
        route.durationS += (stepM * 3.6) / speedKmh(road, mode);
        // A step of 100 m becomes 3 parts, with extra points at a third and two thirds.
        const parts = Math.ceil(stepM / POINT_EVERY_M);
        for (let i = 1; i < parts; i++)
          add(last[0] + ((lat - last[0]) * i) / parts, last[1] + ((lon - last[1]) * i) / parts, road);
      }
      add(lat, lon, road);
    };
    const first = at(roadOf(arcs[0] as Arc));
    push(from.lat, from.lon, first);
    if (route.maneuvers.length === 0) route.maneuvers.push(step("depart", "", first, from.lat, from.lon, 0));
    if (turnsRound) route.maneuvers.push(step("continue", "uturn", first, from.lat, from.lon, 0));
    arcs.forEach((arc, i) => {
      const road = at(roadOf(arc));
      if (i > 0) {
        const lonLat = nodeOf(arc);
        // The road before has been added up to its last vertex, so lengthM is now the distance to
        // this junction.
        const done = instruct(arcs, i, lonLat.lat, lonLat.lon, route.lengthM, mode);
        // Starting right at a junction, one is already in the turn.
        if (done && route.lengthM > 5) route.maneuvers.push(done);
        route.durationS += turnCostS(arcs[i - 1] as Arc, arc, mode);
      }
      if (road.cls === "ferry") route.durationS += FERRY_WAIT_S;
      if (road.toll) route.toll = true;
      if (road.cls === "motorway") route.motorway = true;
      const start = i === 0 ? from : null;
      const end = i === arcs.length - 1 ? to : null;
      // Just the first and last roads are cut short. low is the cut nearer the start of the line,
      // so the two swap when driving backwards.
      const [low, high] = backwards(arc) ? [end, start] : [start, end];
      const lowest = low ? nearestOnLine(road.line, low.lat, low.lon).segment + 1 : 0;
      // Vertices strictly between the cuts. With both in segment 2, lowest is 3 and highest 2, and
      // the loop adds nothing.
      const highest = high ? nearestOnLine(road.line, high.lat, high.lon).segment : road.line.length / 2 - 1;
      for (let k = 0; k <= highest - lowest; k++) {
        const v = 2 * (backwards(arc) ? highest - k : lowest + k);
        push(road.line[v + 1] as number, road.line[v] as number, road);
      }
    });
    const lastArc = arcs[arcs.length - 1] as Arc;
    const last = at(roadOf(lastArc));
    push(to.lat, to.lon, last);
    if (goal) {
      const side = turnDeg(bearingAt(to, backwards(lastArc)), bearingDeg(to.lat, to.lon, goal.lat, goal.lon));
      // Within 8 m of the road no side is named.
      const mod = to.offM < 8 ? "" : side < 0 ? "left" : "right";
      route.maneuvers.push(step("arrive", mod, last, to.lat, to.lon, route.lengthM));
    }
  }

  function nodeOf(arc: Arc): { lat: number; lon: number } {
    const line = at(roadOf(arc)).line;
    const i = backwards(arc) ? line.length - 2 : 0;
    return { lat: line[i + 1] as number, lon: line[i] as number };
  }

  /** What to tell the driver on the way from arcs[i - 1] to arcs[i], if anything. */
  function instruct(
    arcs: Arc[],
    i: number,
    lat: number,
    lon: number,
    atM: number,
    mode: Mode,
  ): Maneuver | null {
    const from = arcs[i - 1] as Arc;
    let to = arcs[i] as Arc;
    const before = at(roadOf(from));
    let after = at(roadOf(to));
    // Whatever follows a median or a roundabout was already told on entering it.
    if (before.median || before.roundabout) return null;
    if (after.median) {
      // Crossing the middle of a divided road is one manoeuvre with what follows it.
      let j = i;
      while (j < arcs.length - 1 && at(roadOf(arcs[j] as Arc)).median) j++;
      to = arcs[j] as Arc;
      after = at(roadOf(to));
    }
    if (after.roundabout) {
      let j = i;
      let exit = 0;
      while (j < arcs.length && at(roadOf(arcs[j] as Arc)).roundabout) {
        const node = endOf(arcs[j] as Arc);
        // Counts the nodes where one could leave, the one actually used included. Passing one side
        // road and leaving at the next gives exit 2; roads that only lead in do not count.
        if ((leaving[node] ?? []).some((a) => !at(roadOf(a)).roundabout && open(a, mode))) exit++;
        j++;
      }
      const out = arcs[j];
      if (out === undefined) return step("roundabout", "", after, lat, lon, atM);
      return {
        ...step(
          "roundabout",
          modOf(turnDeg(bearingIn(from), bearingOut(out))),
          at(roadOf(out)),
          lat,
          lon,
          atM,
        ),
        exit: Math.max(1, exit),
      };
    }
    const turn = turnDeg(bearingIn(from), bearingOut(to));
    const mod = modOf(turn);
    if (after.cls === "ferry" || before.cls === "ferry")
      return step("notification", "straight", after, lat, lon, atM);
    if (after.ramp && !before.ramp)
      return step(
        before.cls === "motorway" || before.cls === "trunk" ? "off ramp" : "on ramp",
        mod === "straight" ? "slight left" : mod,
        // The driver wants to know where the ramp leads.
        arcs
          .slice(i)
          .map((arc) => at(roadOf(arc)))
          .find((road) => !road.ramp) ?? after,
        lat,
        lon,
        atM,
      );
    if (before.ramp && (after.cls === "motorway" || after.cls === "trunk") && Math.abs(turn) < 40)
      return step("merge", mod === "straight" ? "slight right" : mod, after, lat, lon, atM);

    if (before.cls === "motorway" && after.cls === "service")
      return step("off ramp", "slight left", after, lat, lon, atM);
    if (before.cls === "service" && after.cls === "motorway" && !after.ramp)
      return step("merge", "slight right", after, lat, lon, atM);

    // Looks at the junction itself, so it takes arcs[i] and not the arc beyond a median.
    const all = leaving[startOf(arcs[i] as Arc)] ?? [];
    // A bend at which nothing else begins.
    if (all.length < 3 && to !== (from ^ 1)) return null;
    const others = all.filter(
      (a) => a !== (from ^ 1) && a !== arcs[i] && open(a, mode) && !at(roadOf(a)).median,
    );
    // A road number decides when there is one; the name counts only without it, and a road with
    // neither continues as nothing.
    const goesOn = (road: Road) =>
      before.ref !== "" ? before.ref === road.ref : before.name.en !== "" && before.name.en === road.name.en;
    const sameRoad = goesOn(after);
    // Has to come before the tests for the same road, or turning round on it would go untold.
    if (Math.abs(turn) > 165) return step("continue", "uturn", after, lat, lon, atM);
    if (others.length === 0 && Math.abs(turn) < 60) return null;
    // Another road that also leads roughly ahead and is at most one rank lower: beside a secondary
    // road a tertiary one can mislead, a residential one cannot.
    const rival = others.find(
      (a) => Math.abs(turnDeg(bearingIn(from), bearingOut(a))) < 38 && rank(at(roadOf(a))) >= rank(after) - 1,
    );
    if (Math.abs(turn) < 38) {
      if (sameRoad) return null;
      if (rival !== undefined)
        return step(
          "fork",
          turnDeg(bearingOut(rival), bearingOut(to)) < 0 ? "slight left" : "slight right",
          after,
          lat,
          lon,
          atM,
        );
      // The road that one was on turns off here.
      return others.some((a) => goesOn(at(roadOf(a))))
        ? step("new name", "straight", after, lat, lon, atM)
        : null;
    }
    // A moderate bend of the same road, from 38 up to 55 degrees, needs no words unless a rival
    // leads ahead.
    if (sameRoad && Math.abs(turn) < 55 && rival === undefined) return null;
    return step("turn", mod, after, lat, lon, atM);
  }

  return { find };
}

/**
 * Just the order and the distance between ranks matter; instruct() compares them to find a rival.
 */
const RANK: Record<Road["cls"], number> = {
  motorway: 7,
  trunk: 6,
  primary: 5,
  secondary: 4,
  tertiary: 3,
  residential: 2,
  service: 1,
  track: 1,
  path: 0,
  ferry: 0,
};
const rank = (road: Road) => RANK[road.cls];

/**
 * Negative is left: -30 gives slight left, 90 right, 150 sharp right and 170 uturn.
 */
function modOf(turn: number): Maneuver["mod"] {
  const a = Math.abs(turn);
  const side = turn < 0 ? "left" : "right";
  if (a < 20) return "straight";
  if (a < 45) return `slight ${side}`;
  if (a < 130) return side;
  if (a < 165) return `sharp ${side}`;
  return "uturn";
}

function step(
  type: Maneuver["type"],
  mod: Maneuver["mod"],
  road: Road,
  lat: number,
  lon: number,
  atM: number,
): Maneuver {
  return { type, mod, exit: null, name: road.name, ref: road.ref, lat, lon, atM };
}

/**
 * Length from vertex i to i + 1, so i must stay below the last vertex. The line stores longitude
 * first, while distanceM takes latitude first.
 */
function segmentM(road: Road, i: number): number {
  const l = road.line;
  return distanceM(
    l[i * 2 + 1] as number,
    l[i * 2] as number,
    l[i * 2 + 3] as number,
    l[i * 2 + 2] as number,
  );
}
