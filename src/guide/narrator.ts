// The voice guide: it hears every position of a trip and tells what lies around, at the right moment. Each
// script context has one of its own.
import { KEYS } from "../core/config";
import { type LatLon, metresBetween } from "../core/here/position";
import { get, remove } from "../core/kept/storage";
import { onLangChange } from "../core/language";
import { clearAdmin } from "../drive/placeNames";
import type { GuideFix } from "../drive/trip/receivers";
import { onVoiceState, stopAll } from "../drive/voice/voiceQueue";
import { getState as getRoute } from "../nav/routeState";
import { announceNearby } from "./announceNearby";
import { emit } from "./guideState";
import { headingNow, memory } from "./memory";
import { moved } from "./motion";
import * as passDots from "./passDots";
import * as poiBuffer from "./poiBuffer";
import { followOtherContext, scanAnew, scanIfDue } from "./scan";
import { setToldPoints } from "./toldPoints";

export { letAdsTakePoints } from "./announceNearby";
export { getState, onState } from "./guideState";
export { setOptedIn } from "./tell";
export { tellNow } from "./tellNow";

function forgetSurroundings(): void {
  poiBuffer.clear();
  clearAdmin();
}

/** To be called once in every script context: shows what is being said, whoever says it, and in its language. */
export function followVoice(): void {
  onVoiceState(({ speaking, text }) => {
    if (!speaking) emit({ saying: "" });
    else if (text) emit({ saying: text });
  });
  onLangChange(() => {
    forgetSurroundings();
    scanAnew();
  });
}

/** With a trip that begins. A guide that already follows positions goes on as it is. */
export function start(): void {
  if (memory.isRunning) return;
  memory.isRunning = true;
  memory.dest = null;
  memory.destPoints = new Set();
  memory.pointToldMs = 0;
  setToldPoints([]);
  forgetSurroundings();
  void get(KEYS.poiBuffer).then((text) => {
    if (memory.isRunning) poiBuffer.restore(text);
  });
  scanAnew();
  memory.motion = { ...memory.motion, speedMs: 0, stay: null };
  void followOtherContext();
}

/** Takes up a trip that this script context has not seen begin. */
export async function resume(): Promise<void> {
  if (!memory.isRunning) {
    memory.isRunning = true;
    memory.isNameSaid = true;
  }
  await followOtherContext();
}

export function stop(): void {
  memory.isRunning = false;
  scanAnew();
  stopAll();
  passDots.clear();
  forgetSurroundings();
  void remove(KEYS.poiBuffer);
  emit({ saying: "" });
}

/** Who drops a destination this near is as good as there. */
const REACHED_M = 300;

/** A place that was reached is not told any more. One that the driver gave up is a place like any other. */
function followDest(here: LatLon): void {
  const { dest } = getRoute();
  const before = memory.dest;
  if (dest === before) return;
  const isReached = before !== null && metresBetween(here, before) <= REACHED_M;
  if (!isReached) setToldPoints([...memory.toldPoints].filter((id) => !memory.destPoints.has(id)));
  memory.destPoints = new Set();
  if (dest || !isReached) memory.dest = dest;
}

/** Costs little and waits for nothing: every position comes here, with or without a trip. */
export function onFixLight(fix: GuideFix): void {
  const { lat, lon, acc } = fix;
  if (!memory.isRunning) {
    emit({ acc });
    return;
  }
  memory.here = { lat, lon };
  memory.motion = moved(memory.motion, fix, Date.now());
  const { speedMs, heading } = memory.motion;
  emit({ acc, speedKmh: Math.round(speedMs * 3.6), heading: heading?.deg ?? null });
  followDest(memory.here);
  void announceNearby();
  passDots.update(lat, lon, headingNow());
}

export async function onFix(fix: GuideFix): Promise<void> {
  onFixLight(fix);
  if (memory.isRunning) scanIfDue({ lat: fix.lat, lon: fix.lon });
}
