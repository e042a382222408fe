// The map view that is on the screen, for everything that moves it or asks it something.
import type { MapHandle } from "../platform/MapView.types";

let view: MapHandle | null = null;

/** Called by the screen as the view comes and goes. */
export function setMapView(next: MapHandle | null): void {
  view = next;
}

/** Throws where there is none: callers treat that like a view that refuses. */
export function mapView(): MapHandle {
  if (!view) throw new Error("There is no map on the screen");
  return view;
}
