/*
 * Three journeys through the feed: the way back through stacked sheets, a clip that gives way to
 * the voice, and a block seen from both sides. Sheets lie on one another and may repeat an id, so
 * elements are sought on the sheet in front. The clip's journey steers drive, speech and sound
 * through the page's `phone` object, and the last one keeps two pages open on one server.
 */
import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import { journey } from "./app.ts";

const app = journey();
/** On the sheet in front. */
const at = (page: Page, id: string) =>
  page.locator(`[data-testid="${id}"]:not([inert] *)`).filter({ visible: true }).first();
const press = (page: Page, id: string) => at(page, id).click();
test("who follows the ways from person to person comes back the same way", async () => {
  const nok = await app.open({ as: "nok", screen: "feed" });
  await press(nok, "feed-mine");
  await at(nok, "person").getByText("Подписчики").click();
  await press(nok, "person-anton");
  await press(nok, "post-comments");
  await at(nok, "comments").getByText("Emma Holloway").click();
  // From the sheet opened last down to the feed. The heading is awaited before each Escape, so
  // that the key closes the sheet meant and not the one before it.
  for (const title of ["@emma", "Обсуждение", "@anton", "Подписчики", "@nok", "Лента"]) {
    await nok.getByRole("heading", { name: title, exact: true }).waitFor();
    await nok.keyboard.press("Escape");
  }
});

test("a clip plays once it is pressed, is silent while the driver hears the voice, and stops with its sheet", async () => {
  const nui = await app.open({ as: "nui", screen: "feed", location: "granted" });
  await nui.evaluate('phone.drive.play("coast", { speed: 100 })');
  // `phone.speech` is used further down, so the drive runs until it exists and then pauses, to let
  // the clip start in silence.
  await expect.poll(() => nui.evaluate("'speech' in phone")).toBe(true);
  await nui.evaluate("phone.drive.pause()");
  await press(nui, "feed-mine");
  await press(nui, "clip");
  // One answer for each video on the page: [true] is one that plays, [false] one that stands
  // still, and [] means that none is left.
  const isPlaying = () =>
    nui.evaluate(() =>
      [...document.querySelectorAll("video")].map((its) => !its.paused && its.currentTime > 0),
    );
  await expect.poll(isPlaying).toEqual([true]);
  // On a busy machine it would reach its end.
  await nui.locator("video").evaluate((its: HTMLVideoElement) => {
    its.loop = true;
  });
  // Ten seconds for a character: a word of five letters takes 50 seconds, so the voice cannot end
  // by itself while the clip is checked.
  await nui.evaluate("phone.speech.msPerCharacter = 10_000");
  await nui.evaluate("phone.drive.resume()");
  await expect.poll(isPlaying).toEqual([false]);
  // A finger on the controls cannot start it now.
  await nui.locator("video").evaluate((its: HTMLVideoElement) => its.play().catch(() => {}));
  await expect.poll(isPlaying).toEqual([false]);
  const fallSilent = () =>
    expect
      .poll(async () => {
        // Repeated at each try, because more may be said after an interruption; the drive is
        // paused first so that it gives no new cause. The clip has to go on without being pressed.
        await nui.evaluate("phone.drive.pause(), phone.speech.interrupt(), phone.audio.interrupt()");
        return isPlaying();
      })
      .toEqual([true]);
  await fallSilent();
  // Also while it fills the screen.
  await nui.locator("video").evaluate((its: HTMLVideoElement) => its.requestFullscreen());
  await nui.evaluate("phone.drive.resume()");
  await expect.poll(isPlaying).toEqual([false]);
  await fallSilent();
  await nui.evaluate(() => document.exitFullscreen());
  await nui.keyboard.press("Escape");
  // An empty list, not [false]: the video has left the page with its sheet.
  await expect.poll(isPlaying).toEqual([]);
});

test("whom somebody blocks is gone at once, and is told nothing but that the post is", async () => {
  const anton = await app.open({ as: "anton", screen: "feed" });
  // Spaces, the sign and the capital letter must not keep nok from being found.
  await at(anton, "feed-find").fill(" @Nok ");
  await press(anton, "feed-find-go");
  await press(anton, "post-comments");
  await at(anton, "comment-text").fill("Чай остыл?");

  const nok = await app.open({ as: "nok", screen: "feed" });
  const ofAnton = () => nok.getByText("@anton").count();
  await at(nok, "post-post-0").getByTestId("post-more").click();
  await press(nok, "post-block");
  // The new list takes its time.
  app.server.faults.set("/svc/social-feed", { delayMs: 60_000 });
  await nok.getByRole("button", { name: "Заблокировать", exact: true }).click();
  // The new list is held back for a minute, so the posts have to go without waiting for it.
  await expect.poll(ofAnton).toBe(0);
  app.server.faults.clear();
  await nok.reload();
  // Waits for a post first, as a page still empty would also count no anton.
  await at(nok, "post-post-1").waitFor();
  expect(await ofAnton()).toBe(0);

  // This sheet was opened before the block, so the refusal comes only now; the words typed have to
  // stay in the field.
  await press(anton, "comment-send");
  await expect.poll(() => at(anton, "comment-said").textContent()).toBe("Пост недоступен или скрыт.");
  expect(await at(anton, "comment-text").inputValue()).toBe("Чай остыл?");
});
