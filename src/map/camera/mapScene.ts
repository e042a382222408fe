// What the camera's parts share: how much of the map the screen leaves free, what the map shows now, and the one
// way to move it.
import { caught, record } from "../../core/navlog/record";
import { flushNow } from "../../core/navlog/upload";
import type { CameraMove, Region } from "../../platform/MapView.types";
import { mapView } from "../theMap";

/** What the camera has to know of the screen. */
export interface Scene {
  running: boolean;
  width: number;
  height: number;
  /** What the overlays at the top and at the foot cover. */
  padT: number;
  stackH: number;
  inset: { top?: number; bottom?: number };
  /** How far the map leans in the chosen style. */
  pitch: number;
  autoZoom: boolean;
}

const NO_SCENE: Scene = {
  running: false,
  width: 0,
  height: 0,
  padT: 0,
  stackH: 0,
  inset: {},
  pitch: 0,
  autoZoom: true,
};
export const START_ZOOM = 14;
const FIRST_SIGHT = { zoom: START_ZOOM, bearing: 0 };

let scene = NO_SCENE;
let shown: Pick<Region, "zoom" | "bearing"> = FIRST_SIGHT;

export const sceneNow = (): Readonly<Scene> => scene;
/** Gives what it was; null for the screen's first. */
export function changeScene(next: Scene): Scene | null {
  const before = scene;
  scene = next;
  return before === NO_SCENE ? null : before;
}

/** How near the map is and which direction is up. */
export const shownNow = (): Readonly<typeof shown> => shown;
export function nowShows({ zoom, bearing }: typeof shown): void {
  shown = { zoom, bearing };
}

export function forgetScene(): void {
  scene = NO_SCENE;
  shown = FIRST_SIGHT;
}

/** Gives whether there is a map to move; it may still refuse. */
export function move(to: CameraMove, where: string): boolean {
  try {
    mapView()
      .setCamera(to)
      .catch(() => {});
    return true;
  } catch (error) {
    caught(`MapScreen.${where}`)(error);
    return false;
  }
}

/** Writes into the journal why the map was moved. */
export function told(payload: Record<string, unknown>): void {
  record("map_auto_zoom", payload);
  flushNow(true);
}
export const two = (n: number): number => Number(n.toFixed(2));
export const rounded = (center: readonly number[]): number[] =>
  center.map((degrees) => Number(degrees.toFixed(4)));

export const wait = (ms: number) => new Promise<void>((resolve) => setTimeout(resolve, ms));
