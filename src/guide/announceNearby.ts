// Tells the points of interest along the way, one at a time.
import { isWithin } from "../core/elapsed";
import { bearingTo, haversine, isBehind, relKey } from "../core/here/geo";
import { here as hereNow } from "../core/here/here";
import type { LatLon } from "../core/here/position";
import { caught, type Payload, record } from "../core/navlog/record";
import { tally } from "../core/navlog/tally";
import { isSpokenOf } from "../drive/categories";
import { chatterOff, getQueueDiagnostics, pending, state as voiceState } from "../drive/voice/voiceQueue";
import { headingNow, memory } from "./memory";
import { isParked } from "./motion";
import * as passDots from "./passDots";
import * as poiBuffer from "./poiBuffer";
import { isHeardInTime, isSight, nameOf, refusalOf, sentenceOf, sightKeys } from "./points";
import { whyQuiet } from "./quiet";
import { claimStory } from "./saidStories";
import { reportTold, tell } from "./tell";
import { setToldPoints } from "./toldPoints";
import { distanceText, noteOf } from "./wording";

const POI_GAP_MS = 15_000;
const POI_RATE = 1.25;
const HERE_MS = 60_000;

/** An ad about a point takes its place: how it did, or null when it does not. */
export type TakePoint = (
  point: LatLon & { name: string; cat: string | undefined },
) => Promise<"speaks" | "shows" | null>;
let adTakes: TakePoint = async () => null;
export function letAdsTakePoints(take: TakePoint): void {
  adTakes = take;
}

function headingFacts(): Payload {
  const { heading } = memory.motion;
  return {
    heading_age_ms: heading ? Date.now() - heading.atMs : null,
    heading_src: heading?.src ?? null,
    heading_fresh: headingNow() !== null,
  };
}

/** Where the point lies once its sentence begins. */
function whenHeard({ lat, lon, distM }: poiBuffer.Candidate): Payload {
  const decided_m = Math.round(distM);
  const here = hereNow(HERE_MS);
  if (!here) return { decided_m };
  const bearing = bearingTo(here.lat, here.lon, lat, lon);
  const heading = headingNow();
  return {
    decided_m,
    play_m: Math.round(haversine(here.lat, here.lon, lat, lon)),
    play_side: relKey(bearing, heading),
    play_behind: isBehind(bearing, heading),
    ...headingFacts(),
  };
}

const silent = (reason: string, details: Payload): void =>
  record("narr_silent", { reason, ...details }, memory.here);

/** Gives false when the next point may be told in its place. */
async function tellPoint(point: poiBuffer.Candidate, heading: number | null): Promise<boolean> {
  const { id, cat, lat, lon, distM, what } = point;
  const name = nameOf(point);
  const reason = refusalOf(point, memory.dest);
  setToldPoints([...memory.toldPoints, id]);
  if (reason === "is_dest") memory.destPoints = new Set([...memory.destPoints, id]);
  if (reason) {
    if (reason !== "said_before") silent(reason, reason === "junk_name" ? { id, name } : { id });
    return false;
  }
  if (isSight(point) && !(await claimStory(sightKeys(point)))) return false;
  if (!memory.isRunning) return true;
  // Also when an ad takes it: then that speaks of it.
  reportTold(id, cat);
  const ad = await adTakes({ lat, lon, name, cat });
  if (ad) silent("ad_sold", { id });
  // Behind the ad's clip the next point would be told when the car has passed it.
  if (ad || !memory.isRunning) return ad !== "shows";
  const side = relKey(point.bearing, heading);
  const card = {
    id,
    title: name,
    note: noteOf(what, distanceText(distM)),
    cat,
    lat,
    lon,
    kind: "poi",
  } as const;
  tell(card, sentenceOf(point, side), { kind: "poi", rate: POI_RATE, probe: () => whenHeard(point) });
  passDots.add(lat, lon, name);
  memory.pointToldMs = Date.now();
  const { silenceMs, queueLen, speakingKind } = getQueueDiagnostics();
  record(
    "narr_said",
    {
      id,
      cat,
      m: Math.round(distM),
      silence_before_ms: silenceMs >= 0 ? silenceMs : null,
      queue_len: queueLen,
      speaking_kind: speakingKind,
      from_buffer: true,
      buffer_size: poiBuffer.size(),
      side,
      ...headingFacts(),
    },
    memory.here,
  );
  return true;
}

/** One of them is being told. */
let isTelling = false;

async function tellFirst(due: readonly poiBuffer.Candidate[], heading: number | null): Promise<void> {
  isTelling = true;
  try {
    for (const point of due) {
      // Asked for no category, the server offers them all; and one may have been switched off since.
      if (!isSpokenOf(point.cat)) continue;
      if (isHeardInTime(point, heading, memory.motion.speedMs) && (await tellPoint(point, heading))) return;
    }
  } finally {
    isTelling = false;
  }
}

/** Tells the next point, if one is due now. Never fails. */
export async function announceNearby(): Promise<void> {
  const { isRunning, optedIn, here, motion, toldPoints, pointToldMs } = memory;
  if (!isRunning || !optedIn || !here || isTelling || isParked(motion, Date.now())) return;
  try {
    const quiet = whyQuiet();
    if (chatterOff()) tally("narr_silent", "muted");
    else if (quiet) record("narr_silent", quiet);
    // Behind other speech it would be heard when the point is long past.
    else if (!isWithin(POI_GAP_MS, pointToldMs) && !voiceState().speaking && !pending()) {
      const heading = headingNow();
      const due = poiBuffer.getCandidates(here.lat, here.lon, heading, motion.speedMs, toldPoints);
      if (due.length) await tellFirst(due, heading);
      else tally("narr_silent", "no_items");
    }
  } catch (error) {
    caught("narrator.announceNearby")(error);
  }
}
