// Roads are cut at every junction, and a name needs room: this joins the stretches of each named road.
import { type Line, lineLengthM } from "../region/geo.ts";
import type { Names, Road, RoadClass } from "../region/types.ts";

export interface NamedRoad {
  name: Names;
  ref: string;
  cls: RoadClass;
  line: Line;
  lengthM: number;
}

const reversed = (line: Line): Line => {
  const out: Line = [];
  for (let i = line.length - 2; i >= 0; i -= 2) out.push(line[i] as number, line[i + 1] as number);
  return out;
};

/** Of the two sides of a divided road one carries the name: the one that leads east, or north. */
const leadsBack = (line: Line): boolean => {
  const east = (line[line.length - 2] as number) - (line[0] as number);
  const north = (line[line.length - 1] as number) - (line[1] as number);
  return Math.abs(east) > Math.abs(north) ? east < 0 : north < 0;
};

export function joinRoads(roads: readonly Road[]): NamedRoad[] {
  const byName = new Map<string, Road[]>();
  for (const road of roads) {
    if ((!road.name.en && !road.ref) || road.median || road.ramp || road.roundabout) continue;
    const key = `${road.cls}|${road.ref}|${road.name.en}|${road.oneway}`;
    byName.set(key, [...(byName.get(key) ?? []), road]);
  }
  return [...byName.values()].flatMap(joinStretches);
}

function joinStretches(stretches: readonly Road[]): NamedRoad[] {
  const left = new Set(stretches);
  const at = new Map<number, Road[]>();
  for (const road of stretches)
    for (const node of [road.from, road.to]) at.set(node, [...(at.get(node) ?? []), road]);

  /** Goes on from the node as long as the road does; the line begins there. */
  function follow(node: number, forwards: boolean): Line {
    const out: Line = [];
    for (;;) {
      const next = at
        .get(node)
        ?.find((road) => left.has(road) && (!road.oneway || isNext(road, node, forwards)));
      if (!next) return out;
      left.delete(next);
      const line = next.from === node ? next.line : reversed(next.line);
      out.push(...(out.length ? line.slice(2) : line));
      node = next.from === node ? next.to : next.from;
    }
  }

  const joined: NamedRoad[] = [];
  for (const road of stretches) {
    if (!left.delete(road)) continue;
    const before = reversed(follow(road.from, false));
    const after = follow(road.to, true);
    const line = [...before.slice(0, -2), ...road.line, ...after.slice(2)];
    if (road.oneway && leadsBack(line)) continue;
    joined.push({ name: road.name, ref: road.ref, cls: road.cls, line, lengthM: lineLengthM(line) });
  }
  return joined;
}

const isNext = (road: Road, node: number, forwards: boolean) => (forwards ? road.from : road.to) === node;
