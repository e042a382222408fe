/*
 * Records a clip, attaches it to a post and publishes it, with something going wrong at each
 * stage, and then counts the post in the feeds of two people. The page does the writing, while
 * `seenBy` asks the server directly, so the counts do not depend on what the screen shows.
 */
import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import { journey } from "./app.ts";

const app = journey();
const press = (page: Page, id: string) => page.getByTestId(id).tap();

test("a post with a clip survives refused rights, a broken upload and a lost reply, and is there once", async () => {
  const { faults, world, as } = app.server;
  const page = await app.open({ as: "nok", screen: "feed", locale: "en_GB", camera: "blocked" });
  const phone = (what: string) => page.evaluate(`phone.${what}`);
  const seenBy = async (handle: string) => {
    const { posts } = (await as(handle).post("/svc/social-feed")) as { posts: { body: string }[] };
    return posts.filter(({ body }) => body === "Elephants!");
  };

  await press(page, "feed-write");
  await page.getByTestId("post-text").fill("Elephants!");
  await press(page, "post-video");
  await page.getByText("Record", { exact: true }).tap();
  await press(page, "camera-allow");
  await expect
    .poll(() => phone("log.some(({ what, url }) => what === 'opened' && url === 'app settings')"))
    .toBe(true);
  // Plays the way to the settings and back: the right is given while the app still waits, then the
  // app leaves and returns.
  await phone("permissions.set('camera', 'granted')");
  await phone("app.background()");
  await phone("app.foreground()");
  await press(page, "camera-shutter");
  // The counter starts at 60, so a smaller number shows that recording runs; the next press of the
  // shutter ends it, and the upload has to meet the fault set before.
  await expect.poll(async () => Number(await page.getByTestId("camera-left").innerText())).toBeLessThan(60);
  faults.set("/clip-up/", { status: 500 });
  await press(page, "camera-shutter");

  await page.getByTestId("post-retry").waitFor();
  faults.delete("/clip-up/");
  await press(page, "post-retry");
  await page.getByText("Preparing the video...").waitFor();
  world.passTime(1);
  await page.getByTestId("post-clip-state").waitFor({ state: "detached" });

  faults.set("/svc/social-post", { drop: "reply", delayMs: 1000 });
  faults.set("/svc/social-posts", { drop: "reply" });
  await press(page, "post-publish");
  // The post is stored and visible to others, although its author's phone heard no reply and keeps
  // a draft.
  await expect.poll(() => seenBy("anton")).toHaveLength(1);
  await page.getByText("Your draft is saved").waitFor();
  faults.clear();
  await press(page, "post-vis");
  await press(page, "post-vis-0");
  await press(page, "post-publish");
  // The second try carries another visibility. The lists must be equally long to match, so a
  // second post would fail here, and anton must lose sight of the first.
  await expect.poll(() => seenBy("nok")).toMatchObject([{ vis: 0, videos: [{}] }]);
  expect(await seenBy("anton")).toHaveLength(0);
});
