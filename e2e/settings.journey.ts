/*
 * Changes settings and then looks for the effect where a user would see it: in computed colours,
 * in `aria-checked`, in headings of the new language, and after a reload. The later tests follow
 * single pages, such as location access, update check, feedback, release notes and usage. There a
 * fault on the server stands for an outage or supplies a ready-made reply. Faults are set before
 * the press or page opening that sends the request, since the reply is decided by what is set at
 * that moment.
 */
import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import { journey } from "./app.ts";

const app = journey();
const press = (page: Page, id: string) => page.getByTestId(id).click();
/**
 * The attribute is a text, so it is compared with "true" and "false"; it is null where an element
 * has none.
 */
const isOn = (page: Page, id: string) => page.getByTestId(id).getAttribute("aria-checked");
/**
 * Browsers give computed colours in decimal, whatever the style sheet says: #4f5fef reads as
 * rgb(79, 95, 239).
 */
const colourOf = (page: Page, id: string) =>
  page.getByTestId(id).evaluate((its) => getComputedStyle(its).backgroundColor);
/**
 * Without `exact`, "App" would match any heading that merely contains it.
 */
const heading = (page: Page, name: string) => page.getByRole("heading", { name, exact: true });

test("what is chosen shows at once and outlasts a restart", async () => {
  const page = await app.open({ screen: "config", locale: "en_GB", location: "granted" });
  await heading(page, "App").waitFor();
  await press(page, "theme-light");
  await expect.poll(() => colourOf(page, "theme-light")).toBe("rgb(79, 95, 239)");
  await press(page, "theme-dark");
  await expect.poll(() => colourOf(page, "theme-dark")).toBe("rgb(107, 123, 255)");
  await press(page, "vehicle-moto");
  // Two switches in the same instant.
  await page.evaluate(() => {
    for (const id of ["suggest", "autostart"])
      document.querySelector<HTMLElement>(`[data-testid=${id}]`)?.click();
  });
  await press(page, "lang-th");
  await heading(page, "แอป").waitFor();

  await press(page, "open-appearance");
  await press(page, "theme-coral");
  await expect.poll(() => colourOf(page, "surface-white")).toBe("rgb(255, 107, 74)");
  // The two paints are chosen in turn: green 43a047 for `paint-r`, then 19c7b0 for `paint-a`. The
  // surface follows the latter, as 19, c7 and b0 in hexadecimal are 25, 199 and 176.
  await press(page, "custom-two");
  await press(page, "paint-r");
  await press(page, "swatch-43a047");
  expect(await isOn(page, "swatch-43a047")).toBe("true");
  await press(page, "paint-a");
  await press(page, "swatch-19c7b0");
  await expect.poll(() => colourOf(page, "surface-white")).toBe("rgb(25, 199, 176)");
  await page.keyboard.press("Escape");
  await page.getByTestId("open-appearance").getByText("สีของฉัน").waitFor();

  await page.reload();
  await heading(page, "แอป").waitFor();
  // The dark theme's button, blue before, now takes the chosen colour, so both the theme and the
  // palette were kept.
  await expect.poll(() => colourOf(page, "theme-dark")).toBe("rgb(25, 199, 176)");
  expect(await isOn(page, "vehicle-moto")).toBe("true");
  for (const id of ["suggest", "autostart"]) expect(await isOn(page, id)).toBe("false");
  // The stored order is not that of choosing: the colour of `paint-a` stands first, that of
  // `paint-r` second.
  expect(await page.evaluate(() => localStorage.getItem("kv:qv_palette"))).toBe("custom:19c7b0:43a047");
});

test("a switch that stands on two screens shows the same on both", async () => {
  const page = await app.open({ screen: "config,settings", locale: "en_GB" });
  // One of the two screens lies beneath the other, so hidden dialogs have to be searched, too.
  const on = (title: string) =>
    page.getByRole("dialog", { name: title, includeHidden: true }).getByTestId("autostart");
  await on("What to talk about").click();
  expect(await on("App").getAttribute("aria-checked")).toBe("false");
});

test("splash and stories greet at each start for who wants that, and can be seen again at any time", async () => {
  const page = await app.open({ screen: "config", locale: "en_GB", location: "granted" });
  for (const id of ["splash", "stories"]) await press(page, id);
  await press(page, "view-stories");
  await page.getByText("A road that tells stories").waitFor();
  await press(page, "story-skip");
  await heading(page, "App").waitFor();

  // Two starts, because the first shows that the choice was kept, and the second that greeting
  // once does not use it up.
  for (let start = 1; start <= 2; start++) {
    await page.goto(`${app.server.url}/?screen=config&location=granted&locale=en_GB`);
    await page.getByTestId("splash").waitFor();
    // No map may exist yet behind the splash. The count does not wait, so it speaks of this very
    // moment.
    expect(await page.locator("canvas.maplibregl-canvas").count()).toBe(0);
    await press(page, "splash");
    await press(page, "story-skip");
    await heading(page, "App").waitFor();
    for (const id of ["splash", "stories"]) expect(await isOn(page, id)).toBe("true");
  }
});

test("location access is mended where it can be: by the phone's question, or in its settings", async () => {
  // Two things are wrong at once. The card names the permission first, and the disabled service
  // only when the permission is there.
  const page = await app.open({ screen: "config", locale: "en_GB", location: "blocked", services: "off" });
  const card = page.getByTestId("location-access");
  await card.getByText("✕ Location permission denied").waitFor();
  await press(page, "location-mend");
  expect(await page.evaluate("phone.log.at(-1).url")).toBe("app settings");
  // Plays the way through the phone's settings: access is granted while the app is out of sight,
  // and it has to notice that on coming back.
  await page.evaluate(
    "phone.permissions.set('location', 'granted'); phone.app.background(); phone.app.foreground()",
  );
  await card.getByText("✕ Location service disabled").waitFor();
  await press(page, "location-mend");
  await card.getByText("✓ Access granted (GPS active)").waitFor();
});

test("a newer version is found when somebody asks for it, and a silent server is no good news", async () => {
  const page = await app.open({ screen: "config", locale: "en_GB" });
  // The three expected texts differ, so the message of an earlier check cannot pass for the new
  // one.
  const says = async (text: string) => {
    await press(page, "check-update");
    await expect.poll(() => page.getByTestId("update-message").innerText()).toBe(text);
  };
  await says("You have the latest version");
  // A failed check must not be taken for "no newer version".
  app.server.faults.set("/app/latest", { status: 500 });
  await says("Could not check - no connection to the server");
  app.server.faults.set("/app/latest", {
    text: JSON.stringify({ code: 2, url: "/a.apk", version: "0.2.0" }),
  });
  await says("Update 0.2.0 is available - see the banner on the main screen");
});

test("praise and wishes arrive as they were chosen, and a lost connection costs none of them", async () => {
  const page = await app.open({ screen: "feedback", locale: "th_TH" });
  await press(page, "feedback-send");
  await page.getByText("เลือกสักข้อหรือเขียนสักสองสามคำ").waitFor();
  // Each press turns a choice on or off. 5 is pressed twice and ends off, 2 three times and ends
  // on, 9 once and stays on, which leaves the two entries expected below.
  for (const number of [5, 2, 9, 2, 2, 5]) await press(page, `liked-${number}`);
  await page.getByTestId("feedback-text").fill("  ขอบคุณ ");
  app.server.faults.set("/feedback", { status: 503 });
  await press(page, "feedback-send");
  await page.getByText("เน็ตสะดุด ลองอีกครั้ง").waitFor();
  app.server.faults.clear();
  await press(page, "feedback-send");
  await page.getByTestId("feedback-thanks").waitFor();
  // The last request is the one that got through after the 503. It carries the choices in English
  // although the screen is Thai, and the text without the spaces around it.
  expect(app.server.requests.filter(({ path }) => path === "/feedback").at(-1)?.body).toEqual({
    liked: ["Town name and population as you enter", "Live voice (male / female)"],
    text: "ขอบคุณ",
  });
});

test("what could not be loaded is asked for again when its page opens again, and only then", async () => {
  const page = await app.open({ locale: "en_GB" });
  const asked = () => app.server.requests.filter(({ path }) => path === "/version").length;
  /** Back to the menu that it was opened from, and there once more. */
  const reopen = async () => {
    await page.keyboard.press("Escape");
    await press(page, "drawer-tile-whatsnew");
  };
  app.server.faults.set("/version", { status: 500 });
  await press(page, "menu");
  await press(page, "drawer-group-help");
  await press(page, "drawer-tile-whatsnew");
  await page.getByText("Failed to load").waitFor();

  // Entries of every shape: the text and the object with all its parts are shown, and so is a bare
  // version. The one with only a date and the number 7 are left out.
  const log = ["Plain", { v: "1.2", d: "today", text: "Both" }, { d: "only a date" }, 7, { v: "1.1" }];
  app.server.faults.set("/version", { text: JSON.stringify({ log }) });
  await reopen();
  await page.getByText("Plain").waitFor();
  const notes = await page.getByTestId("release-note").allInnerTexts();
  expect(notes.map((note) => note.split(/\n+/))).toEqual([["Plain"], ["1.2  today", "Both"], ["1.1"]]);
  await reopen();
  await page.getByText("Plain").waitFor();
  // The failed opening asked once and the next one again. The third found the notes already
  // loaded, so the count stays at 2.
  expect(asked()).toBe(2);
});

test("usage that the server leaves out counts as none, of the usual allowance", async () => {
  // The 3600 comes without a limit of its own and is shown against 4000. "many" is no number and
  // must not reach the screen.
  app.server.faults.set("/usage", {
    text: JSON.stringify({ say_g: 3600, route_u: "many", mbx_cap: 0, mbx_m: 1 }),
  });
  const page = await app.open({ screen: "analytics", locale: "en_GB" });
  const row = (label: string) => page.getByRole("progressbar", { name: label }).getAttribute("aria-valuenow");
  await page.getByText("3600 / 4000 req").waitFor();
  await page.getByText("0 / 50 req").waitFor();
  // With a limit of 0 and 1 used, a plain division would give infinity; the bar has to stand at
  // 100.
  expect(await row("Mapbox Directions - month ")).toBe("100");
});
