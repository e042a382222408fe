// Toilets that the user marks for everybody. The map shows them at once, before it asks for points again.

import { failed } from "../../core/asking/server";
import { mark } from "../../core/featureMarks";
import { createState, type Source } from "../../core/state/state";
import { t } from "../../i18n/engine";
import { poiAdd } from "../../places/api";
import { showNotice } from "../noticeLine";
import { positionNow } from "../positionNow";
import type { PoiItem } from "./mapPois";
import { setToiletsLayer, toiletsLayer } from "./wanted";

const CAT = "toilets";

/**
 * Grows by one for each toilet that the server takes as new. Nothing here removes an entry again.
 */
const state = createState<readonly PoiItem[]>([]);
export const addedToilets: Source<readonly PoiItem[]> = state;

export async function addToiletAt(lat: number, lon: number): Promise<void> {
  mark("toilet_add");
  const reply = await poiAdd({ cat: CAT, lat, lon });
  // The two refusals with a notice of their own come first; any other failure, and an answer
  // without an id, gets the general one.
  if (reply.error === "quota") return showNotice(t("toilet_quota", { n: reply.max }));
  if (reply.error === "out of area") return showNotice(t("toilet_out"));
  if (failed(reply) || reply.id === undefined) return showNotice(t("toilet_fail"));
  // A duplicate is not added, but the layer is still switched on below, so that the user can see
  // the toilets the notice speaks of.
  if (!reply.dup) state.set([...state.read(), { id: String(reply.id), cat: CAT, name: "", lat, lon }]);
  if (!toiletsLayer.read()) await setToiletsLayer(true);
  showNotice(t(reply.dup ? "toilet_dup" : "toilet_added"));
}

/**
 * Without a position nothing is sent to the server.
 */
export async function addToiletHere(): Promise<void> {
  const here = await positionNow("MapScreen.addToiletHere.pos");
  if (!here) return showNotice(t("toilet_no_fix"));
  await addToiletAt(here.lat, here.lon);
}
