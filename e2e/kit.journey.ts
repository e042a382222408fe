/*
 * Tries the building blocks of the interface on the gallery page, one part of it at a time: long
 * lists, sheets, popups, touches, forms and names for screen readers. Nearly every check looks at
 * the finished page, by position, by count or by accessible name, and polls where something moves.
 * The simulated phone supplies the keyboard, whose height decides how much of the screen is left.
 */
import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import { journey } from "./app.ts";

const app = journey();
/**
 * The options given last win, so a test can replace the language or add its own, such as the
 * insets.
 */
const gallery = (part: string, phone?: Record<string, string>) =>
  app.open({ page: "gallery", part, lang: "en", ...phone });
const press = (page: Page, id: string) => page.getByTestId(id).click();

test("of 10,000 rows only those in sight are there, and none takes over what another had opened", async () => {
  const page = await gallery("lists");
  await press(page, "open-rows");
  await press(page, "more-2");
  const rows = page.getByTestId("rows");
  await page.getByTestId("menu-2").waitFor();

  // A share of the way that can be scrolled: 0 is the top and 1 the bottom, where the height of
  // the window itself is already taken off.
  const scrollTo = (share: number) =>
    rows.evaluate((list, to) => list.scrollTo(0, to * (list.scrollHeight - list.clientHeight)), share);
  // The bottom is sought twice, since the height is read before the jump and the rows drawn there
  // may change it.
  for (const share of [0.3, 0.7, 1, 1]) {
    await scrollTo(share);
    await expect.poll(() => page.getByTestId(/^more-/).count()).toBeGreaterThan(5);
  }
  await page.getByTestId("more-10000").waitFor();
  // Counts open menus other than that of row 2; the `$` keeps 20 or 200 from being left out as
  // well. A row drawn in the place of row 2 would show up here if it had taken over its open menu.
  expect(await page.getByTestId(/^menu-(?!2$)/).count()).toBe(0);
  expect(await page.getByTestId(/^more-/).count()).toBeLessThan(60);
  await press(page, "rows-top");
  await expect.poll(() => rows.evaluate((list) => list.scrollTop)).toBe(0);
  await page.getByTestId("more-1").waitFor();
});

test("a conversation opens at its newest message and keeps it above the keyboard", async () => {
  const page = await gallery("lists");
  await press(page, "open-conversation");
  // The lower edge of the text. If it is not in the page the result is NaN, which is less than
  // nothing, so the poll goes on.
  const footOf = async (text: string) => {
    const box = await page.getByText(text, { exact: true }).boundingBox();
    return box ? box.y + box.height : Number.NaN;
  };
  await expect.poll(() => footOf("199. Invite a friend")).toBeLessThan(915 - 60);
  await page.evaluate("phone.keyboard.show(300)");
  // A keyboard of 300 takes the lower edge from 915 to 615; the other 60 are room below the
  // message.
  await expect.poll(() => footOf("199. Invite a friend")).toBeLessThan(615 - 60);
  await page.getByTestId("message").fill("On my way");
  await press(page, "send");
  await expect.poll(() => footOf("On my way")).toBeLessThan(615 - 60);
});

test("a field low in a sheet comes out from behind the keyboard", async () => {
  const page = await gallery("lists", { insets: "32,48" });
  await press(page, "open-form");
  const field = page.getByTestId("form-39");
  await field.focus();
  await page.evaluate("phone.keyboard.show(400)");
  const foot = async () => {
    const box = await field.boundingBox();
    return box ? box.y + box.height : Number.NaN;
  };
  // 915 less the 400 of the keyboard. The check after it makes sure that the field was not pushed
  // out at the top instead.
  await expect.poll(foot).toBeLessThanOrEqual(515);
  expect(await foot()).toBeGreaterThan(100);
});

test("a popup steps back while another screen lies over its own", async () => {
  const page = await gallery("sheets");
  await press(page, "open-one");
  await press(page, "popup-feed");
  const popup = page.getByRole("dialog", { name: "Sign out on this phone" });
  await popup.waitFor();
  // It leaves without being closed, as soon as the other screen covers it; the first Escape
  // uncovers it again.
  await popup.waitFor({ state: "hidden" });
  await page.keyboard.press("Escape");
  await popup.waitFor();
  await page.keyboard.press("Escape");
  await popup.waitFor({ state: "hidden" });
  // The second Escape closed the popup alone: the dialog beneath it is still open.
  await page.getByRole("dialog", { name: "Feed" }).waitFor();
});

test("a touch is told by its down and up before its press, and a long one is no press", async () => {
  const page = await gallery("screens");
  const pad = page.getByTestId("hold");
  const heard = () => page.getByTestId("heard").innerText();
  // A page that has only just come up hears of the press alone.
  await pad.click();
  await expect.poll(heard).toMatch(/press$/);
  // What the first click left depends on how ready the page was, so later checks compare only what
  // is added to it.
  const before = await heard();
  await pad.click();
  await expect.poll(heard).toBe(`${before} down up press`);
  // Held for 900 ms, the touch reports "held" and its end brings no press.
  await pad.click({ delay: 900 });
  await expect.poll(heard).toBe(`${before} down up press down held up`);
});

test("whatever answers to a finger has a name for a screen reader", async () => {
  for (const part of ["pieces", "screens", "pictures"]) {
    const page = await gallery(part);
    await page.getByTestId("night").waitFor();
    // Each line of the snapshot names a role and then, in quotes, the name if there is one: a
    // control without a quote in its line has none.
    const controls = (await page.locator("body").ariaSnapshot())
      .split("\n")
      .filter((line) => /^\s*- '?(button|link|radio|checkbox|switch|textbox|progressbar)\b/.test(line));
    // Without this, a page that drew nothing would pass, having no nameless controls.
    expect(controls.length).toBeGreaterThan(20);
    expect(controls.filter((line) => !line.includes('"'))).toEqual([]);
    await page.context().close();
  }
});

test("a screen that could not load does so when it opens again, and its form loses nothing that was typed", async () => {
  const page = await gallery("server");
  // Takes the last of several equal ids, because a screen opened later comes after those beneath
  // it.
  const press = (id: string) => page.getByTestId(id).last().click();
  const value = (id: string) => page.getByTestId(id).inputValue();
  const isPublic = () => page.getByTestId("public").isChecked();
  await press("open-pages");
  await press("fault-no network");
  await page.getByTestId("row-60").waitFor();
  await page.keyboard.press("Escape");
  await press("open-form");
  await page.getByTestId("not-new").last().waitFor();
  // The server answers again while the failed screen is still open; it is the next opening that
  // must load.
  await press("fault-answers");
  await page.keyboard.press("Escape");
  await press("open-form");
  await expect.poll(() => value("name")).toBe("Noi's kitchen");

  await page.getByTestId("name").fill("Noi & sons");
  // Another field changes at the server meanwhile. Loading again must bring that change in and yet
  // keep the name being typed.
  await press("elsewhere");
  await press("reload");
  await expect.poll(() => value("about")).toContain("upstairs");
  expect([await value("name"), await isPublic()]).toEqual(["Noi & sons", true]);

  await press("fault-no network");
  // The switch cannot be saved without a network, so it goes back to true, while the typed name
  // stays.
  await press("public");
  await page.getByTestId("not-saved").waitFor();
  expect([await value("name"), await isPublic()]).toEqual(["Noi & sons", true]);
});
