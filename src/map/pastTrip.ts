// A past trip on the map: where it went and where it stopped, until it is closed or gives way to another.
import { failed } from "../core/asking/server";
import { createState, type Source } from "../core/state/state";
import { trip } from "../drive/trip/api";
import { t } from "../i18n/engine";
import type { LonLat } from "../platform/MapView.types";
import { leaveFollow } from "./camera/following";
import { ASIDE, fitFrame, OVER_BUTTONS } from "./camera/framing";
import { sceneNow } from "./camera/mapScene";
import { showNotice } from "./noticeLine";

export interface PastTrip {
  track: readonly LonLat[];
  /** When it began, and how long it was. */
  trip: { from?: string | number | undefined; km?: number | undefined };
  stops: readonly { lat: number; lon: number; name: string; min: number }[];
}

const state = createState<PastTrip | null>(null);
export const pastTrip: Source<PastTrip | null> = state;

let asked = 0;

export function closePastTrip(): void {
  // One that is still to come counts as closed, too.
  asked++;
  state.set(null);
}

export async function showPastTrip(tripId: string): Promise<void> {
  const mine = ++asked;
  const { running } = sceneNow();
  const reply = await trip(tripId);
  // Who has set off meanwhile looks at the road.
  const hasSetOff = sceneNow().running && !running;
  if (mine !== asked || hasSetOff) return;
  if (failed(reply)) return showNotice(t("trips_err"));
  const { track = [], stops = [] } = reply;
  if (track.length < 2) return showNotice(t("trips_track_empty"));
  state.set({
    track,
    trip: reply.trip ?? {},
    stops: stops.map(({ lat, lon, name = "", min = 0 }) => ({ lat, lon, name, min })),
  });
  await leaveFollow();
  const { padT, stackH } = sceneNow();
  const points = track.map(([lon, lat]) => [lat, lon] as const);
  fitFrame("поездка", points, { ...ASIDE, top: padT + 124, bottom: stackH + OVER_BUTTONS });
}
