/*
 * Opens sheets on top of each other in the gallery page and checks which one lies in front, what
 * closes first, and what each keeps. `inFront` judges by what a finger would touch, while `sheet`
 * also finds those that are covered. The motion tests take over the page's clock, so a slide stops
 * wherever the test wants to measure it. They first wait until the page or sheet is there, because
 * after that no time passes in the page until the test lets it. Drags go through raw touch events.
 */
import type { BrowserContextOptions, Page } from "playwright-core";
import { expect, test } from "vitest";
import { journey } from "./app.ts";

const app = journey();
/**
 * The options are for the browser context, such as `reducedMotion`, and not for the page's address
 * as the other parameters are.
 */
const gallery = (part: string, options?: BrowserContextOptions) =>
  app.open({ page: "gallery", part, lang: "en" }, undefined, options);
const press = (page: Page, id: string) => page.getByTestId(id).click();
/**
 * Escape plays the phone's back key; with no sheet left, it leaves the app.
 */
const back = (page: Page) => page.keyboard.press("Escape");

/** Its title is too long for its line. */
const PERSON =
  "A downloaded area keeps drawing where there is no signal at all: in the mountains, on a ferry, far from town.";

/** The title of the sheet that a finger would touch in the middle of the screen. */
const inFront = (page: Page): Promise<string | null> =>
  page.evaluate(() => {
    // Null when the middle of the screen belongs to no dialog, which is how the tests tell that
    // all sheets are closed.
    const touched = document.elementFromPoint(innerWidth / 2, innerHeight / 2);
    return touched?.closest("[role=dialog]")?.querySelector("[role=heading]")?.textContent ?? null;
  });

/**
 * A covered sheet is hidden from the accessibility tree, hence `includeHidden`. On the ancestor
 * axis, [1] is the nearest dialog around the heading and not the outermost.
 */
const sheet = (page: Page, title: string) =>
  page
    .getByRole("heading", { name: title, includeHidden: true })
    .locator("xpath=ancestor::*[@role='dialog'][1]");

/**
 * 0 means that the sheet has come in fully. Without a box it is -1, so waiting for 0 cannot
 * succeed too early.
 */
const leftEdge = async (page: Page, title: string): Promise<number> =>
  (await sheet(page, title).boundingBox())?.x ?? -1;

test("the back key closes one sheet after another, and each keeps what was typed and how far it was scrolled", async () => {
  const page = await gallery("sheets");
  await press(page, "open-one");
  await page.getByTestId("text-feed").fill("noodles");
  await press(page, "open-socialperson");
  // Right where the last touch was, the app would take it for a second one that nobody means.
  await page.getByTestId("open-socialfollows").click({ position: { x: 5, y: 5 } });
  for (const title of ["socialfollows", PERSON, "Feed"]) {
    await expect.poll(() => inFront(page)).toBe(title);
    await back(page);
  }
  await expect.poll(() => inFront(page)).toBe(null);
  // With all three closed, one more press has to leave the app instead of being swallowed.
  await back(page);
  expect(await page.evaluate("phone.log.at(-1).what")).toBe("leftApp");

  await press(page, "open-one");
  expect(await page.getByTestId("text-feed").inputValue()).toBe("noodles");
  // A sheet that content opens from far below covers the whole screen, too, and is the first to close.
  await press(page, "pick-feed-last");
  await expect.poll(() => inFront(page)).toBe("All categories");
  await back(page);
  await expect.poll(() => inFront(page)).toBe("Feed");
  await back(page);
  await expect.poll(() => inFront(page)).toBe(null);
  await press(page, "open-one");
  await expect.poll(() => inFront(page)).toBe("Feed");
  // This button was reached only by scrolling. If it is above 915 right after reopening, the sheet
  // has kept its scroll position.
  const y = (await page.getByTestId("pick-feed-last").boundingBox())?.y;
  expect(y).toBeLessThan(915);
});

test("what a screen had opened comes back with it, and is the first to close", async () => {
  const page = await gallery("sheets");
  await press(page, "open-one");
  await press(page, "pick-feed");
  await expect.poll(() => inFront(page)).toBe("All categories");
  // From beneath, as a message from outside would.
  await page.getByText("Close all").first().dispatchEvent("click");
  await expect.poll(() => inFront(page)).toBe(null);
  await press(page, "open-one");
  // Only the lower sheet was asked for, yet the one opened from it has to return above it.
  for (const title of ["All categories", "Feed"]) {
    await expect.poll(() => inFront(page)).toBe(title);
    await back(page);
  }
  await expect.poll(() => inFront(page)).toBe(null);
});

test("a screen that cannot be drawn says so, and costs nothing but itself", async () => {
  const page = await gallery("sheets");
  await press(page, "open-one");
  await press(page, "open-socialperson");
  await press(page, "break-socialperson");
  await page.getByText("Something went wrong").waitFor();
  // The same sheet is broken twice. After the first time Retry must give back a working input,
  // after the second the back key must still close it and uncover the one beneath.
  await page.getByText("Retry").click();
  await page.getByTestId("text-socialperson").fill("noodles");
  await press(page, "break-socialperson");
  await back(page);
  await expect.poll(() => inFront(page)).toBe("Feed");
});

test("of the sheets that a screen opens, the latest lies above the others", async () => {
  const page = await gallery("sheets");
  await press(page, "open-one");
  // Opened and closed once before `pick-feed`, so that its place above the categories can only
  // come from the latest opening, not from the first.
  await press(page, "invite-feed");
  await expect.poll(() => inFront(page)).toBe("Invite a friend");
  await back(page);
  await press(page, "pick-feed");
  await press(page, "invite-from-pick");
  await expect.poll(() => inFront(page)).toBe("Invite a friend");
  // What lies beneath takes no touches, so that only the level tells which of them is seen.
  const level = (title: string) =>
    sheet(page, title).evaluate((panel) => Number(getComputedStyle(panel).zIndex));
  // Both levels must be real numbers: "auto" would become NaN, and the comparison would fail.
  expect(await level("Invite a friend")).toBeGreaterThan(await level("All categories"));
});

test("touches pass through a sheet that slides out, and one that is opened again comes back and stays", async () => {
  // Motion is asked for explicitly, as this test is about a sheet caught halfway through its
  // slide.
  const page = await gallery("sheets", { reducedMotion: "no-preference" });
  await page.getByTestId("open-one").waitFor();
  await page.clock.install();
  // From here on the page's time moves only by `runFor`: 400 ms to bring the sheet in, then 60 ms
  // to catch it on its way out.
  await page.clock.pauseAt(Date.now() + 60_000);
  await press(page, "open-one");
  await page.clock.runFor(400);
  expect(await leftEdge(page, "Feed")).toBe(0);

  await back(page);
  await page.clock.runFor(60);
  const halfOut = await leftEdge(page, "Feed");
  expect(halfOut).toBeGreaterThan(50);
  expect(halfOut).toBeLessThan(400);
  // The sheet still covers most of the button.
  await press(page, "open-one");
  await page.clock.runFor(60);
  // After another 60 ms the edge has to be further left than before: the sheet turned round where
  // it was.
  expect(await leftEdge(page, "Feed")).toBeLessThan(halfOut);
  // Long enough for a timer left over from the closing to fire. The sheet must still be there
  // afterwards.
  await page.clock.runFor(2000);
  expect(await leftEdge(page, "Feed")).toBe(0);
  expect(await inFront(page)).toBe("Feed");
});

test("a pull past the top refreshes, and a footer stands on the keyboard", async () => {
  const page = await gallery("sheets");
  await press(page, "open-one");
  await expect.poll(() => leftEdge(page, "Feed")).toBe(0);
  await page.clock.install();
  await page.clock.pauseAt(Date.now() + 60_000);
  const spinnerTop = async () => (await page.getByRole("progressbar").boundingBox())?.y ?? -1;
  // The resting place is measured first, since the pull is judged by how far the spinner has moved
  // from it.
  const hiddenAt = await spinnerTop();

  const touch = await page.context().newCDPSession(page);
  const send = (type: "touchStart" | "touchMove" | "touchEnd", ...touchPoints: { x: number; y: number }[]) =>
    touch.send("Input.dispatchTouchEvent", { type, touchPoints });
  // Sideways it scrolls the row under the finger, however crooked.
  const chip = page.getByTestId("chip-voice-feed");
  const { x: start = 0, y: row = 0 } = (await chip.boundingBox()) ?? {};
  await send("touchStart", { x: 350, y: row + 10 });
  // From 350 to 80 the finger also sinks by a tenth of the way, 27 pixels in all. That slant must
  // still scroll the row.
  for (let x = 320; x >= 80; x -= 30) await send("touchMove", { x, y: row + 10 + (350 - x) / 10 });
  await send("touchEnd");
  await expect.poll(async () => (await chip.boundingBox())?.x).toBeLessThan(start - 100);

  await send("touchStart", { x: 200, y: 300 });
  for (let y = 320; y <= 640; y += 40) await send("touchMove", { x: 200, y });
  await send("touchEnd");
  // The clock stands still apart from these 100 ms, which keeps the spinner out long enough to be
  // measured. Only `resume` lets the refresh come to its end.
  await page.clock.runFor(100);
  await expect.poll(spinnerTop).toBeGreaterThan(hiddenAt + 40);
  await page.clock.resume();
  await expect.poll(spinnerTop).toBeLessThan(hiddenAt + 20);

  await press(page, "open-socialperson");
  const message = page.getByRole("button", { name: "Messages" });
  await expect.poll(() => leftEdge(page, PERSON)).toBe(0);
  const foot = async () => {
    const box = await message.boundingBox();
    return box ? box.y + box.height : 0;
  };
  // Taken when the sheet has stopped moving. A keyboard of 300 must lift the button by exactly
  // that much, for example from 900 to 600.
  const usual = await foot();
  await page.evaluate("phone.keyboard.show(300)");
  expect(await foot()).toBe(usual - 300);
});

test("a question with any number of answers takes the keyboard, and the back key is its way out", async () => {
  const page = await gallery("pieces");
  const answer = page.getByTestId("answer");
  await press(page, "choose");
  const question = page.getByRole("dialog");
  // `allInnerTexts` does not wait for anything, so the last answer has to be there before the list
  // is read.
  await question.getByText("Cancel").waitFor();
  expect(await question.getByRole("button").allInnerTexts()).toEqual([
    "Events",
    "Interesting places",
    "Live Cameras",
    "Cancel",
  ]);
  // Where there is little room one can still scroll to what is asked.
  const { width = 0, height = 0 } = page.viewportSize() ?? {};
  await page.setViewportSize({ width, height: 240 });
  // A trial click scrolls to the heading and checks that it could be touched, but does not press
  // it.
  await question.getByRole("heading").click({ trial: true });
  await page.setViewportSize({ width, height });
  // One Tab from the opened question must land on an answer, and not on something behind the
  // dialog.
  await page.keyboard.press("Tab");
  await page.keyboard.press("Enter");
  await expect.poll(() => answer.innerText()).toBe("catalog_title");
  await press(page, "choose");
  await back(page);
  await expect.poll(() => answer.innerText()).toBe("cancel");

  await press(page, "foot");
  // The whole of it fits into what the keyboard leaves.
  await page.evaluate("phone.keyboard.show(640)");
  const topOf = async (text: string) => (await question.getByText(text).boundingBox())?.y;
  await expect.poll(() => topOf("OK")).toBeLessThan(275);
  expect(await topOf("Invite a friend")).toBeGreaterThan(0);
  // The back key was used only to cancel a question, so it must not have closed the app at the
  // same time.
  expect(await page.evaluate("phone.log.filter(({ what }) => what === 'leftApp').length")).toBe(0);
});
