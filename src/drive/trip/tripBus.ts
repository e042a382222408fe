// Shows a past trip on the map: the list of trips asks for it, the map listens. Nothing is kept for later.

import { caught } from "../../core/navlog/record";
import { createListeners } from "../../core/state/listeners";

const listeners = createListeners<string>(caught("tripBus.show"));

/** Takes a trip's id. */
export const show = listeners.tell;
export const onShow = listeners.add;
