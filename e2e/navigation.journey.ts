/*
 * Drives a route with a detour at high speed and checks, from the phone's log of spoken texts,
 * that leaving the way, the new way and its next turn are announced in that order.
 */
import { expect, test } from "vitest";
import { journey } from "./app.ts";

const app = journey();

test("a driver who takes a wrong turn hears of it, and of the turns of a new way", async () => {
  const page = await app.open({ drive: "detour", speed: "0", location: "granted" });
  await page.getByTestId("dest-input").fill("Бухта двух лун");
  await page.getByTestId("dest-hit-0").click();
  await page
    .getByText(/\d+ мин/)
    .first()
    .waitFor();
  await page.getByTestId("trip-toggle").click();
  await page.evaluate('phone.drive.play("detour", { speed: 1000 })');
  await page.getByTestId("turn-distance").waitFor();
  const heard = (): Promise<string[]> =>
    page.evaluate('phone.log.filter(({ what }) => what === "spoke").map(({ text }) => text)');
  // The turn comes last of the three, so once it is heard the others must be in the log.
  await expect.poll(heard).toContain("Поверните направо");
  const order = ["Вы сошли с маршрута", "Маршрут перестроен", "Поверните направо"];
  // More turns follow, and the car is quick.
  const first = (await heard()).filter((text) => order.includes(text)).slice(0, order.length);
  expect(first).toEqual(order);
});
