/*
 * Checks the camera's arithmetic without a map. Frames are tested backwards: frameFor turns points
 * into a centre and a zoom, and shownAt projects the points onto the screen with these, where
 * their room to the margins is measured. The steps by speed are compared with fixed numbers.
 */
import { expect, test } from "vitest";
import {
  autoZoomLevel,
  frameFor,
  type LatLonPair,
  type Margins,
  maneuverZoomThreshold,
  mercY,
} from "./cameraMath";

const SCREEN = { width: 400, height: 800 };
const MARGINS: Margins = { top: 150, right: 64, bottom: 200, left: 40 };
const COAST: readonly LatLonPair[] = [
  [12.5, 101.8],
  [12.7, 102.1],
  [12.65, 101.85],
];

/** Where a point is drawn when the camera looks there. */
function shownAt([lat, lon]: LatLonPair, frame: ReturnType<typeof frameFor>, bearing: number, top: number) {
  if (!frame) throw new Error("No frame");
  const scale = 512 * 2 ** frame.zoom;
  const x = ((lon - frame.center[0]) / 360) * scale;
  const y = (mercY(lat) - mercY(frame.center[1])) * scale;
  const turn = (bearing * Math.PI) / 180;
  // A top inset moves the camera's centre down by half of it: 300 puts it at 550 instead of 400.
  return {
    x: SCREEN.width / 2 + x * Math.cos(turn) + y * Math.sin(turn),
    y: SCREEN.height / 2 + top / 2 + y * Math.cos(turn) - x * Math.sin(turn),
  };
}

test.each([
  [0, 0],
  [0, 300],
  [57, 300],
])("a frame fits between the margins and touches two of them (bearing %i, inset %i)", (bearing, top) => {
  const frame = frameFor(COAST, SCREEN.width, SCREEN.height, MARGINS, { top }, bearing);
  const shown = COAST.map((point) => shownAt(point, frame, bearing, top));
  const room = [
    Math.min(...shown.map(({ x }) => x)) - MARGINS.left,
    SCREEN.width - MARGINS.right - Math.max(...shown.map(({ x }) => x)),
    Math.min(...shown.map(({ y }) => y)) - MARGINS.top,
    SCREEN.height - MARGINS.bottom - Math.max(...shown.map(({ y }) => y)),
  ].map((points) => Math.round(points) + 0);
  // The tighter pair of sides is touched. Adding 0 above turns a rounded -0 into 0, which toBe
  // would tell apart.
  expect(Math.min(...room)).toBe(0);
  expect(room[0]).toBe(room[1]);
  expect(room[2]).toBe(room[3]);
});

test("one point is not looked at too closely, and no point not at all", () => {
  const one = COAST.slice(0, 1);
  // The margin exceeds the height, so the box falls back to 40 points; a single point would then
  // fit at about zoom 35, and the cap holds it at 16.5.
  expect(frameFor(one, 400, 800, { top: 900, right: 0, bottom: 0, left: 0 }, {}, 0)?.zoom).toBe(16.5);
  expect(frameFor([], 400, 800, MARGINS, {}, 0)).toBeNull();
  expect(frameFor(one, 0, 800, MARGINS, {}, 0)).toBeNull();
});

test("the faster, the farther out and the earlier before a maneuver", () => {
  const speeds = [0, 19, 20, 40, 60, 80, 99, 100];
  expect(speeds.map(autoZoomLevel)).toEqual([16.8, 16.8, 16.4, 16, 15.5, 15, 15, 14.6]);
  expect(speeds.map(maneuverZoomThreshold)).toEqual([300, 300, 400, 500, 650, 800, 800, 800]);
});
