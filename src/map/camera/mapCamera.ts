// The map screen's camera from the screen's opening to its end, and what the screen and the map view tell it.

import { lastPlace } from "../../core/here/here";
import type { CameraView, Region } from "../../platform/MapView.types";
import * as autoZoom from "./autoZoom";
import * as following from "./following";
import * as framing from "./framing";
import { changeScene, forgetScene, nowShows, type Scene, START_ZOOM } from "./mapScene";

const PHUKET: CameraView["center"] = [98.3923, 7.8804];

/** Where the map opens. */
export function initialView(): Pick<CameraView, "center" | "zoom"> {
  const known = lastPlace.read();
  return { center: known ? [known.lon, known.lat] : PHUKET, zoom: START_ZOOM };
}

/** The camera's part in a finished move of the map. */
export function regionChanged(region: Region): void {
  nowShows(region);
  framing.traceFit(region);
}

export function setScene(next: Scene): void {
  const before = changeScene(next);
  if (before) following.sceneChanged(before, next);
}

/** Gives the function that ends it. */
export function start(): () => void {
  forgetScene();
  const ends = [autoZoom.start(), following.start(), framing.start()];
  return () => {
    for (const end of ends) end();
    forgetScene();
  };
}
