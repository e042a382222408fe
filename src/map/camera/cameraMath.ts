// Where the camera has to stand to show something, and how far in it goes at which speed.
import type { Bounds, LonLat } from "../../platform/MapView.types";

export interface Margins {
  top: number;
  right: number;
  bottom: number;
  left: number;
}

export type LatLonPair = readonly [lat: number, lon: number];

/** The width of the whole world at zoom 0, in points. */
const WORLD = 512;
const MAX_FIT_ZOOM = 16.5;
const MIN_FIT_ZOOM = 1;
const LEAST_BOX = 40;
const MAX_LAT = 85;

/** How far down the world's picture a latitude lies, from 0 to 1. */
export function mercY(lat: number): number {
  const sin = Math.sin((Math.min(MAX_LAT, Math.max(-MAX_LAT, lat)) * Math.PI) / 180);
  return 0.5 - Math.log((1 + sin) / (1 - sin)) / (4 * Math.PI);
}

export const unMercY = (y: number): number =>
  (Math.atan(Math.sinh(Math.PI - 2 * Math.PI * y)) * 180) / Math.PI;

interface Span {
  least: number;
  largest: number;
}
const spanOf = (numbers: readonly number[]): Span => ({
  least: numbers.reduce((a, b) => Math.min(a, b)),
  largest: numbers.reduce((a, b) => Math.max(a, b)),
});
const widthOf = ({ least, largest }: Span): number => Math.max(largest - least, 1e-9);

export interface Frame {
  center: LonLat;
  zoom: number;
}

/**
 * The view that shows all the points in the part of the screen that the margins leave. `inset`: where on the
 * screen the camera's centre is moved to.
 */
export function frameFor(
  points: readonly LatLonPair[],
  width: number,
  height: number,
  margins: Margins,
  inset: Partial<Margins>,
  bearing: number,
  maxZoom = MAX_FIT_ZOOM,
): Frame | null {
  if (points.length === 0 || width <= 0 || height <= 0) return null;
  const [cos, sin] = [Math.cos((bearing * Math.PI) / 180), Math.sin((bearing * Math.PI) / 180)];
  const world = points.map(([lat, lon]) => [((lon + 180) / 360) * WORLD, mercY(lat) * WORLD] as const);
  const across = spanOf(world.map(([x, y]) => x * cos + y * sin));
  const down = spanOf(world.map(([x, y]) => y * cos - x * sin));

  const boxWidth = Math.max(LEAST_BOX, width - margins.left - margins.right);
  const boxHeight = Math.max(LEAST_BOX, height - margins.top - margins.bottom);
  const fitting = Math.log2(Math.min(boxWidth / widthOf(across), boxHeight / widthOf(down)));
  const zoom = Math.min(maxZoom, Math.max(MIN_FIT_ZOOM, fitting));
  const scale = 2 ** zoom;

  const { top = 0, right = 0, bottom = 0, left = 0 } = inset;
  const besideBox = width / 2 + (left - right) / 2 - (margins.left + boxWidth / 2);
  const belowBox = height / 2 + (top - bottom) / 2 - (margins.top + boxHeight / 2);
  const x = (across.least + across.largest) / 2 + besideBox / scale;
  const y = (down.least + down.largest) / 2 + belowBox / scale;
  const [worldX, worldY] = [x * cos - y * sin, x * sin + y * cos];
  return { center: [(worldX / WORLD) * 360 - 180, unMercY(worldY / WORLD)], zoom };
}

export const boundsOf = (points: readonly LatLonPair[]): Bounds => {
  const lat = spanOf(points.map((point) => point[0]));
  const lon = spanOf(points.map((point) => point[1]));
  return [lon.least, lat.least, lon.largest, lat.largest];
};

export const fmtBox = (numbers: readonly number[]): string => numbers.map((n) => n.toFixed(2)).join(",");

/** From each speed on, in km/h: how near the map is, and how far ahead of a maneuver it comes nearer still. */
const BY_SPEED: readonly (readonly [fromKmh: number, zoom: number, maneuverM: number])[] = [
  [100, 14.6, 800],
  [80, 15, 800],
  [60, 15.5, 650],
  [40, 16, 500],
  [20, 16.4, 400],
  [0, 16.8, 300],
];

const atSpeed = (kmh: number) => BY_SPEED.find(([fromKmh]) => kmh >= fromKmh) ?? ([0, 16.8, 300] as const);
export const autoZoomLevel = (kmh: number): number => atSpeed(kmh)[1];
export const maneuverZoomThreshold = (kmh: number): number => atSpeed(kmh)[2];
