/*
 * One page is led through the list of past trips and then through the summary with its share and
 * feedback buttons. What the server answers is set through `faults`, and what reached it is read
 * from `requests`; what the page handed to the phone comes from `phone.log`. The feedback part
 * runs from a refused empty text through a failed send to a successful one.
 */
import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import { journey } from "./app.ts";

const app = journey();
const press = (page: Page, id: string) => page.getByTestId(id).click();

/** What the simulated phone did. */
const phoneLog = (page: Page, kind: string): Promise<{ text: string }[]> =>
  page.evaluate(`phone.log.filter(({ what }) => what === "${kind}")`);

test("the list of trips rounds the server's sums; the summary shares a trip once, and keeps feedback until it got through", async () => {
  // Sums of floating-point numbers look like this. They have to appear as 12.3 and 6.2.
  const trip = { id: "a", km: 12.299999999999999, city: "Rayong", points: 6.199999999999999 };
  app.server.faults.set("/svc/trips", { text: JSON.stringify({ trips: [trip] }) });
  const page = await app.open({ page: "trips", lang: "en" });
  await press(page, "open-trips");
  await expect
    .poll(() => page.getByTestId("trip-a").innerText())
    .toMatch(/^\s*12\.3 km {2}· {2}Rayong\n+\+6\.2 pts$/);
  await page.keyboard.press("Escape");

  await press(page, "open-summary");
  // Two quick clicks must leave a single entry in the phone's log.
  await page.getByTestId("share-trip").dblclick();
  const shared = async () => (await phoneLog(page, "shared")).map(({ text }) => text);
  await expect.poll(shared).toHaveLength(1);
  expect((await shared())[0]).toMatch(
    /^My trip with Trovik: 48\.3 km, 1 h 23 min on the road\. Join me: http:\/\/localhost:\d+\/\w{6}$/,
  );

  await press(page, "send-feedback");
  await page.getByText("Write a few words about the trip before sending").waitFor();
  await page.getByTestId("trip-feedback").fill("Smooth ");
  app.server.faults.set("/feedback", { status: 503, times: 1 });
  await press(page, "send-feedback");
  await page.getByText("Network hiccup, try again.").waitFor();
  // The failed send must leave the field as it was typed, down to the space at the end.
  expect(await page.getByTestId("trip-feedback").inputValue()).toBe("Smooth ");
  await press(page, "send-feedback");
  await page.getByText("Thank you! Feedback sent.").waitFor();
  const sent = app.server.requests.filter(({ path }) => path === "/feedback").at(-1);
  // The space is trimmed only in what is sent, and the trip's figures are put in front.
  expect(sent?.body).toEqual({ liked: [], text: "[Поездка: 48.3 км, 1 h 23 min]\nSmooth" });
  await page.keyboard.press("Escape");
  await page.getByTestId("trip-summary").waitFor({ state: "hidden" });
});
