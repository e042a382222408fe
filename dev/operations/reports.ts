// What drivers tell each other of the road, with speed bumps and the like from the map and notices of
// the police and the road service.
import type { RoadReport, reportSend, reports as reportsAround, reportVote } from "../../src/nav/api.ts";
import { badRequest, type Operations, type Reply, type ReplyOf } from "../operation.ts";
import { identified, once } from "../people/accounts.ts";
import { positionIn } from "../query.ts";
import type { LatLon } from "../region/geo.ts";
import * as region from "../region/region.ts";
import { Spots } from "../region/spots.ts";
import { inWorld } from "../world.ts";

/**
 * Keeps the reports of a region and lets people list, add and vote on them. The collection starts
 * from map features, a fixed list and official notices, each wrapped with two sets of voters and a
 * count of earlier confirmations. A new report joins a near one of the same kind or becomes its
 * own. Votes move an account between the sets, and enough denials remove a report that has no src.
 * Before a report leaves, the sets are replaced by a count and the caller's own vote.
 */
type Known = RoadReport & { id: string; yes: Set<string>; no: Set<string>; othersConfirmed: number };

/** Found by somebody else already when it lies so near. */
const SAME_WITHIN_M = 60;
const RADIUS_MAX_M = 50_000;
/**
 * The kinds that people may send. Others, such as police and hazard, come in through the notices.
 */
const KINDS = ["camera", "water", "animal", "roadwork", "jam", "pit", "accident", "closed"];

/**
 * The place in this list becomes the id, as in report:0 for the first camera, so reordering it
 * changes the ids.
 */
const FIRST: readonly (readonly [kind: string, lat: number, lon: number, confirms: number])[] = [
  ["camera", 12.5801, 101.9033, 14],
  ["camera", 12.4619, 101.7866, 9],
  ["camera", 12.626, 102.0186, 21],
  ["camera", 12.5551, 101.9846, 6],
  ["jam", 12.5722, 101.899, 5],
  ["roadwork", 12.5993, 101.9217, 8],
  ["pit", 12.4583, 101.8078, 3],
  ["animal", 12.4874, 101.8219, 1],
  ["accident", 12.5169, 101.995, 2],
  ["water", 12.5122, 102.0161, 4],
  ["closed", 12.6874, 102.0082, 1],
];

/** The road's own points on the way between two positions. */
const stretch = (from: LatLon, to: LatLon): [number, number][] => region.route({ from, to })?.points ?? [];

const HOUR_MS = 3600_000;

/**
 * The flood is drawn as a line with its marker at the middle point: of 5 points the one at index
 * 2. If no route is found the line is empty, and the marker falls back to fixed coordinates.
 */
function notices(nowMs: number): RoadReport[] {
  const flooded = stretch({ lat: 12.7021, lon: 101.9898 }, { lat: 12.6962, lon: 101.9965 });
  const [lat, lon] = flooded[Math.floor(flooded.length / 2)] ?? [12.7, 101.99];
  return [
    {
      id: "gov:checkpoint",
      kind: "police",
      ...onRoad(12.5705, 101.9737),
      confirms: 1,
      org: "Highway Police",
      org_local: "ตำรวจทางหลวง",
      street: "39",
    },
    {
      id: "gov:flood",
      kind: "hazard",
      lat,
      lon,
      confirms: 1,
      line: flooded,
      org: "Department of Highways",
      org_local: "กรมทางหลวง",
      street: "3903",
      descr: "น้ำท่วมขัง / water on the road",
      ends_at: nowMs + 20 * HOUR_MS,
    },
  ].map((notice) => ({ ...notice, src: "gov" }));
}

/**
 * Moves a position onto the road found near it, or keeps it as given when there is none.
 */
const onRoad = (lat: number, lon: number): LatLon => {
  const on = region.roadAt(lat, lon, 150);
  return on ? { lat: on.lat, lon: on.lon } : { lat, lon };
};

const reportsOf = inWorld((world) => {
  // The starting count is set apart from the votes, so that a vote changes the total by one and
  // can be taken back.
  const known = (report: RoadReport & { id: string }): Known => ({
    ...report,
    yes: new Set(),
    no: new Set(),
    othersConfirmed: report.confirms ?? 1,
  });
  // Traffic signals are left out. Cameras get no src, unlike the other features, so people can
  // confirm them by a report of their own and vote them away.
  const fixed = region
    .roadFeatures()
    .filter(({ kind }) => kind !== "signals")
    .map(({ id, kind, lat, lon }) =>
      known({ id, kind, lat, lon, confirms: 1, ...(kind !== "camera" && { src: "osm" }) }),
    );
  const told = FIRST.map(([kind, lat, lon, confirms], i) =>
    known({ id: `report:${i}`, kind, ...onRoad(lat, lon), confirms }),
  );
  return new Spots([
    ...fixed,
    ...told,
    ...notices(world.nowMs()).map((notice) => known({ ...notice, id: String(notice.id) })),
  ]);
});

/**
 * A report with 14 earlier confirmations and one yes gives 15.
 */
const confirmsOf = ({ yes, othersConfirmed }: Known): number => othersConfirmed + yes.size;

/**
 * The sets hold other people's account ids and must not go out. The count has to come after the
 * spread, or the stored starting value would win.
 */
const seenBy = (report: Known, accountId: string): RoadReport => {
  const { yes, no, othersConfirmed: _, ...rest } = report;
  const myVote = yes.has(accountId) ? "yes" : no.has(accountId) ? "no" : undefined;
  return { ...rest, confirms: confirmsOf(report), ...(myVote && { myVote }) };
};

export const reports = {
  "POST /svc/reports": identified(({ world, body }, { id }): ReplyOf<typeof reportsAround> | Reply => {
    const at = positionIn(body);
    const radiusM = Math.min(RADIUS_MAX_M, Number(body["r"]));
    // Written as a negation to catch NaN too, which is what a missing radius turns into.
    if (!at || !(radiusM > 0)) return badRequest("bad_position");
    return {
      items: reportsOf(world)
        .near(at.lat, at.lon, radiusM)
        .map(({ distanceM: _, bearingDeg: __, ...report }) => seenBy(report, id)),
    };
  }),
  "POST /svc/report": identified(
    once(({ world, body }, account): ReplyOf<typeof reportSend> | Reply => {
      const kind = String(body["kind"]);
      const at = positionIn(body);
      if (!KINDS.includes(kind) || !at) return badRequest("bad_report");
      const all = reportsOf(world);
      // Only a report without src can be joined, so a driver's find never merges into a notice or
      // a map feature.
      const [same] = all.near(at.lat, at.lon, SAME_WITHIN_M, (report) => report.kind === kind && !report.src);
      // The stored report is fetched by id, since the search result also carries distance and
      // bearing. A new one starts at 0, and the sender's own yes makes it 1.
      const report: Known = (same && all.get(same.id)) ?? {
        id: `report:${crypto.randomUUID()}`,
        kind,
        ...at,
        yes: new Set(),
        no: new Set(),
        othersConfirmed: 0,
      };
      // An account stands in one set at most, and sending the same find twice counts once.
      report.yes.add(account.id);
      report.no.delete(account.id);
      all.put(report);
      return { report: { id: report.id, confirms: confirmsOf(report) } };
    }),
  ),
  "POST /svc/report-vote": identified(({ world, body }, account): ReplyOf<typeof reportVote> => {
    const all = reportsOf(world);
    const report = all.get(String(body["id"]));
    // An unknown id gets the same answer as a report that has just been voted away.
    if (!report) return { alive: false };
    const isYes = body["vote"] === "yes";
    report[isYes ? "yes" : "no"].add(account.id);
    report[isYes ? "no" : "yes"].delete(account.id);
    // Denials must reach the confirmations left after this vote. The animal, confirmed once, goes
    // with the first no, while the jam with 5 needs five. Reports with src stay whatever the
    // votes.
    const isGone = !report.src && report.no.size >= confirmsOf(report);
    if (isGone) all.remove(report.id);
    return { alive: !isGone };
  }),
} satisfies Operations;
