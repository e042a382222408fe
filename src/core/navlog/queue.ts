// The journal's events that the server has not taken yet.
import * as v from "valibot";
import { files } from "../../platform/files";
import { createQueueFile } from "../kept/queueFile";
import { GLUE_KINDS } from "../whatLeaves";

const QUEUE_MAX = 3000;

export const NAVLOG_DIR = `${files.documentDir}navlog/`;

const event = v.object({
  i: v.pipe(v.string(), v.nonEmpty()),
  ts: v.number(),
  trip: v.string(),
  kind: v.string(),
  /** The app's version. */
  v: v.string(),
  p: v.record(v.string(), v.unknown()),
  /** Whose it is, for the phone alone. */
  by: v.optional(v.string()),
  lat: v.optional(v.number()),
  lon: v.optional(v.number()),
});
export type NavlogEvent = v.InferOutput<typeof event>;

/** Expects the oldest first; frequent events of little value go before all others. */
export function trimmed(events: readonly NavlogEvent[], max: number = QUEUE_MAX): NavlogEvent[] {
  let excess = events.length - max;
  if (excess <= 0) return [...events];
  return events.filter(({ kind }) => !(excess > 0 && GLUE_KINDS.has(kind) && excess--)).slice(-max);
}

export const queue = createQueueFile<NavlogEvent>({
  directory: NAVLOG_DIR,
  name: "queue.json",
  record: event,
  keyOf: ({ i }) => i,
  // In the order they came: the clock may have been set back.
  tidy: (events) => trimmed(events),
  foldEvery: 200,
});
