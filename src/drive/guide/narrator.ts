// The voice guide: it hears every position of a trip and tells what lies around, at the right moment. Each
// script context has one of its own.
import { KEYS } from "../../core/config";
import { onLangChange } from "../../core/language";
import { setFix } from "../../core/position";
import { get, remove } from "../../core/storage";
import { setFix as setMapFix } from "../../map/style/knownPosition";
import { getState as getRoute } from "../../nav/routeState";
import type { GuideFix } from "../trip/receivers";
import { onVoiceState, stopAll } from "../voice/voiceQueue";
import { announceNearby } from "./announceNearby";
import { emit } from "./guideState";
import { headingNow, memory } from "./memory";
import { moved } from "./motion";
import * as passDots from "./passDots";
import { clearAdmin } from "./placeNames";
import * as poiBuffer from "./poiBuffer";
import { followOtherContext, scanAnew, scanIfDue } from "./scan";

export { letAdsTakePoints } from "./announceNearby";
export { getState, onState } from "./guideState";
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
  memory.pointToldMs = 0;
  memory.toldPoints = new Set();
  forgetSurroundings();
  void get(KEYS.poiBuffer).then((text) => {
    if (memory.isRunning) poiBuffer.restore(text);
  });
  scanAnew();
  memory.motion = { ...memory.motion, speedMs: 0, speedFrom: null };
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

/** After the user chose another mode. */
export function setOptedIn(on: boolean): void {
  memory.optedIn = on;
}

/** Costs little and waits for nothing: every position comes here, with or without a trip. */
export function onFixLight(fix: GuideFix): void {
  const { lat, lon, acc } = fix;
  setFix(lat, lon);
  setMapFix(lat, lon);
  if (!memory.isRunning) {
    emit({ acc });
    return;
  }
  memory.here = { lat, lon };
  memory.motion = moved(memory.motion, fix, Date.now());
  const { speedMs, heading } = memory.motion;
  emit({ acc, speedKmh: Math.round(speedMs * 3.6), heading: heading?.deg ?? null });
  memory.dest = getRoute().dest ?? memory.dest;
  void announceNearby();
  passDots.update(lat, lon, headingNow());
}

export async function onFix(fix: GuideFix): Promise<void> {
  onFixLight(fix);
  if (memory.isRunning) scanIfDue({ lat: fix.lat, lon: fix.lon });
}
