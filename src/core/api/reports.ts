// What drivers tell each other of the road.
import * as v from "valibot";
import { as, flag, listOf, number, record, text, textOrNumber } from "../checked";
import type { LatLon } from "../position";
import { ask } from "./identity";

const RoadReport = v.object({
  id: textOrNumber,
  kind: v.string(),
  lat: v.number(),
  lon: v.number(),
  confirms: number,
  myVote: v.fallback(v.optional(v.picklist(["yes", "no"])), undefined),
  /** "osm": from open map data, "gov": an official notice; otherwise a driver's. */
  src: text,
  /** The stretch of road that an official notice is about. */
  line: listOf(v.tuple([v.number(), v.number()])),
  org: text,
  org_local: text,
  street: text,
  descr: text,
  ends_at: textOrNumber,
});
export type RoadReport = v.InferOutput<typeof RoadReport>;

/** Those at most `r` metres away. */
export const reports = (around: LatLon & { r: number }) =>
  ask("/svc/reports", around).then(as(v.object({ items: listOf(RoadReport) })));

export const reportSend = (report: LatLon & { kind: string; tripId?: string | null }) =>
  ask("/svc/report", report).then(as(v.object({ report: record({ id: textOrNumber, confirms: number }) })));

/** `alive` false: the report is gone. */
export const reportVote = (id: string | number, vote: "yes" | "no") =>
  ask("/svc/report-vote", { id, vote }).then(as(v.object({ alive: flag })));
