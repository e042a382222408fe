// The trace of a trip's route: points at some distance from one another, which wait on the phone until the
// server has them.
import * as v from "valibot";
import { entriesOf } from "../../core/checked";
import { KEYS } from "../../core/config";
import { isWithin } from "../../core/elapsed";
import type { Fix } from "../../core/here/fix";
import { haversine } from "../../core/here/geo";
import * as storage from "../../core/kept/storage";
import { stored } from "../../core/kept/stored";
import { createLine } from "../../core/line";
import { caught } from "../../core/navlog/record";
import { beat } from "../../core/trouble/traceLog";
import { routePoints } from "./api";
import { readNum, writeNum } from "./values";

const SPACING_M = 120;
const BUFFER_MAX = 600;
const BATCH_MAX = 200;
/** So many points or so much time are worth a request. */
const SEND_AT = 25;
const SEND_AFTER_MS = 60_000;
const REFUSED_MAX_MS = 24 * 3600_000;

const Waiting = v.object({
  trip: v.string(),
  seq: v.number(),
  lat: v.number(),
  lon: v.number(),
  ts: v.number(),
  /** When the server first named a reason not to take the trip's points. */
  refusedAt: v.optional(v.number()),
});
type Waiting = v.InferOutput<typeof Waiting>;

const buffer = stored<readonly Waiting[]>(KEYS.routeBuffer, entriesOf(Waiting), []);
const lastPoint = stored(KEYS.routeLast, v.nullable(v.object({ lat: v.number(), lon: v.number() })), null);

/** The trips that have points waiting; undefined while the phone's store fails. */
export const tracedTrips = async (): Promise<string[] | undefined> =>
  (await buffer.lookUp())?.map(({ trip }) => trip);

const idOf = ({ trip, seq }: Pick<Waiting, "trip" | "seq">): string => `${trip}:${seq}`;

function merged(old: readonly Waiting[], news: readonly Waiting[]): readonly Waiting[] {
  const byId = new Map(old.map((point) => [idOf(point), point]));
  for (const point of news) byId.set(idOf(point), point);
  // In the order they came, not by their times: the clock may have been set back.
  return [...byId.values()].slice(-BUFFER_MAX);
}

const rounded = (degrees: number): number => Math.round(degrees * 1e5) / 1e5;

/** Adds the points that new positions of a trip give. */
export async function trace(trip: string, fixes: readonly Fix[]): Promise<void> {
  if (fixes.length === 0) return;
  const [known, seqText] = await Promise.all([lastPoint.lookUp(), storage.lookUp(KEYS.routeSeq)]);
  // What cannot be read now must not begin anew.
  if (known === undefined || seqText === undefined) return;
  let last = known;
  let seq = Number(seqText) || 0;
  const news: Waiting[] = [];
  for (const { lat, lon, ts } of fixes) {
    if (last && haversine(last.lat, last.lon, lat, lon) < SPACING_M) continue;
    last = { lat, lon };
    news.push({ trip, seq: seq++, lat: rounded(lat), lon: rounded(lon), ts: ts || Date.now() });
  }
  if (news.length === 0) return;
  // In this order: if the program ends in between, a point is made anew in place of one that is missing.
  await buffer.change((old) => merged(old, news));
  await writeNum(KEYS.routeSeq, seq);
  await lastPoint.write(last);
}

/** Takes back what the server does not have yet. */
export const dropPoints = (isOf: (trip: string) => boolean): Promise<unknown> =>
  buffer.change((all) => all.filter(({ trip }) => !isOf(trip)));

/** Trips of which the server refused points, such as those of a driver whose sign-in has expired. */
const refused = new Set<string>();

/** Gives whether points left the phone. */
async function sendBatch(isForced: boolean): Promise<boolean> {
  const all = await buffer.read();
  // What was refused lets the others go first.
  const others = all.filter(({ trip }) => !refused.has(trip));
  const waiting = others.length > 0 ? others : all;
  const [first] = waiting;
  if (!first) return false;
  const isDue = waiting.length >= SEND_AT || !isWithin(SEND_AFTER_MS, await readNum(KEYS.routeAt));
  if (!isForced && !isDue) return false;
  const batch = waiting.filter(({ trip }) => trip === first.trip).slice(0, BATCH_MAX);
  const points = batch.map(({ seq, lat, lon, ts }) => ({ seq, lat, lon, ts }));
  const delivery = await routePoints(first.trip, points);
  if (delivery === "refused" || delivery === "unknown") refused.add(first.trip);
  const { refusedAt = Date.now() } = first;
  const isHopeless = delivery === "refused" && Date.now() - refusedAt > REFUSED_MAX_MS;
  if (delivery === "refused" && first.refusedAt === undefined)
    await buffer.change((old) => old.map((one) => (one.trip === first.trip ? { ...one, refusedAt } : one)));
  if (delivery !== "taken" && !isHopeless) return false;
  await writeNum(KEYS.routeAt, Date.now());
  const gone = new Set(batch.map(idOf));
  await buffer.change((old) => old.filter((point) => !gone.has(idOf(point))));
  if (!isHopeless) beat("track", `трек ушёл на сервер, точек ${batch.length}`);
  return true;
}

const oneByOne = createLine();
let sends = 0;

/** Sends a batch when it is time to, or at once when forced. */
export async function flushRoute(isForced = false): Promise<boolean> {
  if (sends > 0 && !isForced) return false;
  sends++;
  try {
    return await oneByOne(() => sendBatch(isForced));
  } catch (error) {
    caught("tracking.flushRoute")(error);
    return false;
  } finally {
    sends--;
  }
}
