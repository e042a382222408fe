/*
 * Two phones stand on the same simulated coast road, one further along than the other. The first
 * makes a spoken report while offline, which must stay on the phone until its network returns; the
 * second then drives on and has to be warned aloud. The server's request list and each phone's log
 * of spoken words are the evidence.
 */
import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import { journey } from "./app.ts";

const app = journey();
const press = (page: Page, id: string) => page.getByTestId(id).click();
const spoken = (page: Page): Promise<string[]> =>
  page.evaluate(`phone.log.filter(({ what }) => what === "spoke").map(({ text }) => text)`);

test("what one driver reports from a dead spot warns the next one on that road once it gets through", async () => {
  const onCoast = { drive: "coast", speed: "0", location: "granted", locale: "en_GB" };
  const nok = await app.open({ ...onCoast, as: "nok", fromMin: "6" });
  await press(nok, "trip-toggle");
  await nok.getByTestId("hud-speed").waitFor();
  await nok.evaluate("phone.network.offline()");
  await press(nok, "map-report");
  await nok.evaluate('phone.recogniser.hear("there is a crash here")');
  // The thanks mark the moment when the phone has taken the report in, so the empty request list
  // below means something.
  await expect.poll(() => spoken(nok)).toContainEqual(expect.stringMatching(/thank/i));
  const reports = () => app.server.requests.filter(({ path }) => path === "/svc/report");
  expect(reports()).toEqual([]);

  // Minute 3 lies behind minute 6 of the same drive, so the crash is still ahead of this phone.
  const anton = await app.open({ ...onCoast, as: "anton", fromMin: "3" });
  await press(anton, "trip-toggle");
  await anton.getByTestId("hud-speed").waitFor();
  await nok.evaluate("phone.network.online()");
  await expect.poll(() => reports().map(({ body }) => body["sessionToken"])).toEqual(["ticket-nok"]);
  await anton.evaluate("phone.drive.pace(20)");
  await expect.poll(() => spoken(anton)).toContainEqual(expect.stringMatching(/^Crash ahead/));
});
