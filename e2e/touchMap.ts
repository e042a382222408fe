// Fingers on the map: what it shows where, and touches there.
import type { Page } from "playwright-core";
import { expect } from "vitest";

export interface At {
  lat: number;
  lon: number;
}
interface Spot {
  x: number;
  y: number;
}
/** Where on the screen a place of the map is. */
export const spotOf = (page: Page, { lat, lon }: At): Promise<Spot> =>
  page.evaluate(`(({ x, y }) => ({ x, y }))(phone.map.view.project([${lon}, ${lat}]))`);

const features = (layer: string, label?: string): string =>
  `phone.map.view.queryRenderedFeatures(${label ? "" : CLEAR}{ layers: ["${layer}"] })
    .map(({ properties: { name, label }, geometry: { coordinates: [lon, lat] } }) => ({ name: name ?? label, lat, lon }))
    .filter(({ name }) => ${label ? `name === "${label}"` : "name"})`;
/** Nothing lies over this part of the map. */
const CLEAR = "[[60, 180], [300, 420]], ";

/** Waits for something in one of the map's layers: with this label, or any that a finger can reach. */
export async function drawn(page: Page, layer: string, label?: string): Promise<At & { name: string }> {
  const find = `${features(layer, label)}[0]`;
  await expect.poll(() => page.evaluate(find)).toBeTruthy();
  return page.evaluate(find);
}
export const gone = (page: Page, layer: string, label?: string) =>
  expect.poll(() => page.evaluate(`${features(layer, label)}.length`)).toBe(0);

export async function tapMap(page: Page, at: At): Promise<void> {
  // Who just set off is still being brought into view.
  await expect.poll(() => page.evaluate("phone.map.view.isMoving()")).toBe(false);
  const { x, y } = await spotOf(page, at);
  await page.touchscreen.tap(x, y);
}

export async function hold(page: Page, { x, y }: Spot): Promise<void> {
  const session = await page.context().newCDPSession(page);
  await session.send("Input.dispatchTouchEvent", { type: "touchStart", touchPoints: [{ x, y }] });
  await page.waitForTimeout(700);
  // On a busy machine the page hears late of the finger.
  await page.getByTestId("point-panel").waitFor();
  await session.send("Input.dispatchTouchEvent", { type: "touchEnd", touchPoints: [] });
}
