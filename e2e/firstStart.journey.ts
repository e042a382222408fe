/*
 * Starts the app as somebody new would, and follows the greeting to the map under different
 * languages, answers about the location, card lists and screen sizes. The server's request list
 * and the phone's log tell what happened behind the screen: which codes were sent and what was
 * asked. Tests set their faults before opening the app, since the cards are wanted at the start.
 */
import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import { journey } from "./app.ts";

const app = journey();
const press = (page: Page, id: string) => page.getByTestId(id).click();
/** What the person was asked or shown outside the app. */
const outside = (page: Page): Promise<{ permission?: string; granted?: boolean; url?: string }[]> =>
  page.evaluate(`phone.log.filter(({ what }) => what === "asked" || what === "opened")`);
/**
 * The empty `welcome` comes first, so a test's own parameters could replace it.
 */
const openNew = (parameters: Record<string, string>) => app.open({ welcome: "", ...parameters });

test.each([
  ["ru_RU", "ask", "Дорога, которая рассказывает", "Разрешить и поехать", { granted: true }],
  ["en_GB", "refuse", "A road that tells stories", "Allow and go", { granted: false }],
  ["th_TH", "blocked", "ถนนที่เล่าเรื่องได้", "อนุญาตแล้วไปกันเลย", { url: "app settings" }],
])(
  "somebody new (%s, location: %s) sees pictures, is asked once and comes to the map",
  async (locale, location, greeting, button, answer) => {
    // What was copied from a friend's message counts once the map can tell of it, and so does a link.
    const clipboard = `Join me: ${app.server.url}/g/NOK-123`;
    // Two codes are on their way, NOK-123 in the clipboard and NOK-124 in the link opened below,
    // so the count goes from 0 before the map to 2 on it.
    const codes = () => app.server.requests.filter(({ path }) => path === "/svc/share-open").length;
    const page = await openNew({ locale, location, clipboard });
    await page.getByText(greeting).waitFor();
    await page.evaluate(`phone.open("${app.server.url}/g/NOK-124")`);
    await press(page, "story-on");
    await press(page, "story-skip");
    await page.getByText(button).waitFor();
    expect(codes()).toBe(0);
    await page.getByText(button).click();
    await page.getByTestId("trip-toggle").waitFor();
    await expect.poll(codes).toBe(2);
    // The list must have exactly one entry: a question with its answer or, where the location is
    // blocked, the opened settings. Asking twice would fail here.
    expect(await outside(page)).toEqual([expect.objectContaining(answer)]);

    await page.reload();
    await page.getByTestId("trip-toggle").waitFor();
    expect(await page.getByTestId("story").count()).toBe(0);
    // After a reload the greeting stays away and neither code is sent again.
    expect(codes()).toBe(2);
  },
);

test("without the server's cards the app greets with its own, and a half wrong list costs only what is wrong", async () => {
  app.server.faults.set("/svc/stories", { delayMs: 60_000 });
  const page = await openNew({ locale: "en_GB", location: "granted" });
  await page.getByText("The road tells you itself").waitFor();
  await press(page, "story-on");
  await page.getByText("Kilometres turn into points").waitFor();
  // Escape goes back one card; on the first card, further down, it leaves the greeting for the
  // map.
  await page.keyboard.press("Escape");
  await page.getByText("The road tells you itself").waitFor();
  // The location is allowed already: nothing is asked.
  await page.keyboard.press("Escape");
  await page.getByTestId("trip-toggle").waitFor();

  // One item has no id, one is no object, one names a picture that does not exist, and the last is
  // whole. The time beside them is a word instead of a number. The whole card must still show, and
  // the map must come without a press.
  const items = [
    { h: "Nameless" },
    7,
    { id: "lost", h: "Lost", img: "/no/such.webp" },
    { id: "ok", h: "Fine" },
  ];
  app.server.faults.set("/svc/stories", { text: JSON.stringify({ items, splashMs: "soon" }) });
  const other = await openNew({ locale: "en_GB", location: "granted" });
  await other.getByText("Fine").waitFor();
  await other.getByTestId("trip-toggle").waitFor();
});

test("on a small phone that writes large, nothing covers the reason why the app asks for the location", async () => {
  app.server.faults.set("/svc/stories", { text: '{"items":[]}' });
  const small = { viewport: { width: 360, height: 640 } };
  // Letters 1.6 times as large on 360 by 640 pixels leave the text the least room.
  const page = await app.open({ welcome: "", locale: "ru_RU", fontScale: "1.6" }, undefined, small);
  const reason = await page.getByText("Без неё рассказывать не о чем").boundingBox();
  const button = await page.getByTestId("geo-allow").boundingBox();
  // The text's lower edge must lie above the button's upper one: a text at 400 with a height of 60
  // ends at 460, so the button has to begin below that. A button without a box counts as 0 and
  // fails.
  expect((reason?.y ?? 0) + (reason?.height ?? 0)).toBeLessThan(button?.y ?? 0);
});
