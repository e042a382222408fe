// How much the phone keeps of the map that the user has looked at.
import { caught } from "../../core/navlog/record";
import { note } from "../../core/trouble/traceLog";
import { mapStore } from "../../platform/mapStore";

const MB = 2 ** 20;
const AMBIENT_CACHE_BYTES = 512 * MB;

let isSet = false;

/** Once for each run of the program; a failed try counts as none. */
export async function setup(): Promise<void> {
  if (isSet) return;
  isSet = true;
  try {
    await mapStore.setSeenMax(AMBIENT_CACHE_BYTES);
    note(`кэш карты: потолок ${AMBIENT_CACHE_BYTES / MB} МБ`);
  } catch (error) {
    isSet = false;
    caught("mapcache.setup")(error);
  }
}
