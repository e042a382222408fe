import { prewarm, setWorkerUrl } from "maplibre-gl";
import { openAhead } from "./browser/openMap";
import type { FirstSight } from "./MapView.types";

/** The browser's map loads while the app starts: its worker, and what it shows first if that is known. */
export function prepareMap(firstSight: () => Promise<FirstSight | null>): void {
  if (typeof document === "undefined") return;
  setWorkerUrl("/maplibre-gl-worker.mjs");
  prewarm();
  void firstSight().then((sight) => sight && openAhead(sight));
}
