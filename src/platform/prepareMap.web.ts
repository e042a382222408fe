import { prewarm, setWorkerUrl } from "maplibre-gl";

/** The browser loads the map's worker while the app starts. */
export function prepareMap(): void {
  if (typeof document === "undefined") return;
  setWorkerUrl("/maplibre-gl-worker.mjs");
  prewarm();
}
