// What a stop on the way would cost, and taking the one away that is there.
import { createState, type Source } from "../../core/state/state";
import { t } from "../../i18n/engine";
import {
  cancelStopPreview,
  confirmStop,
  previewStop,
  removeStop,
  type StopPreview,
} from "../../nav/route/stops";
import { type RouteStop, routeState } from "../../nav/routeState";
import { showNotice } from "../noticeLine";
import { hereFor } from "../positionNow";
import type { StopCandidate } from "./findStops";
import { closeStops } from "./stopSearch";

export type StopOffer =
  /** Its way is being worked out. */
  | { what: "wait" }
  | ({ what: "offer"; stop: RouteStop } & StopPreview)
  /** Whether the stop on the route shall go. */
  | { what: "remove" };

const state = createState<StopOffer | null>(null);
export const stopOffer: Source<StopOffer | null> = state;

export async function stopPick({ lat, lon, name, cat }: StopCandidate): Promise<void> {
  closeStops();
  const mine: StopOffer = { what: "wait" };
  state.set(mine);
  const here = await hereFor("MapScreen.stopPick.pos");
  const stop = { lat, lon, name: name || t("dest_generic"), cat };
  const preview = here && (await previewStop(stop, here));
  if (state.read() !== mine) return;
  state.set(preview ? { what: "offer", stop, ...preview } : null);
  if (!preview) showNotice(t("stop_preview_failed"));
}

export function takeOffer(): void {
  state.set(null);
  void confirmStop();
}

/** Leaves the route as it is. */
export function dismissOffer(): void {
  state.set(null);
  cancelStopPreview();
}

export const askToRemoveStop = (): void => state.set({ what: "remove" });

export async function removeNow(): Promise<void> {
  state.set(null);
  const here = await hereFor("MapScreen.stopRemove.pos");
  if (!here) return showNotice(t("geo_err"));
  await removeStop(here);
}

/** While the map is on the screen; gives the function that ends it. */
export function start(): () => void {
  let { dest: before } = routeState.read();
  const end = routeState.onChange(({ dest, stop }) => {
    const offer = state.read();
    // What a stop costs on the way to one place says nothing of another.
    if (offer && (dest !== before || (offer.what === "remove" && !stop))) dismissOffer();
    before = dest;
  });
  return () => {
    end();
    dismissOffer();
  };
}
