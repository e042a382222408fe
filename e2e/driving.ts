// What a driver's finger does with the driving panel.
import type { Page } from "playwright-core";

/** The finger that starts a trip leaves the knob that ends it. */
export async function holdKnob(page: Page, meanwhile: () => Promise<unknown>): Promise<void> {
  const { x, y, width } = (await page.getByTestId("trip-toggle").boundingBox()) ?? { x: 0, y: 0, width: 0 };
  const touch = await page.context().newCDPSession(page);
  const touchPoints = [{ x: x + width / 2, y: y + width / 2 }];
  await touch.send("Input.dispatchTouchEvent", { type: "touchStart", touchPoints });
  await meanwhile();
  await touch.send("Input.dispatchTouchEvent", { type: "touchEnd", touchPoints: [] });
}

/** `id` names what shows in the panel's left half. */
export async function pullUpPanel(page: Page, id: string): Promise<void> {
  const { x = 0, y = 0 } = (await page.getByTestId(id).boundingBox()) ?? {};
  await page.mouse.move(x, y);
  await page.mouse.down();
  await page.mouse.move(x, y - 300, { steps: 10 });
  await page.mouse.up();
}
