/*
 * The voice settings are changed by hand on the screen and then checked where they take effect: in
 * the queries that reach the server, after a reload, and on a second screen. Sets of settings are
 * saved, switched, renamed and deleted along the way. Each test prepares the server's failures
 * before the step that meets them, and `asked` filters the shared list of requests by path.
 */
import type { Page } from "playwright-core";
import { beforeAll, expect, test } from "vitest";
import { speak } from "../dev/media/speech.ts";
import { journey } from "./app.ts";

const app = journey();
const press = (page: Page, id: string) => page.getByTestId(id).click();
/**
 * The attribute comes back as text, with "mixed" as a third state besides "true" and "false".
 */
const isChecked = (page: Page, id: string) => page.getByTestId(id).getAttribute("aria-checked");
const asked = (path: string) => app.server.requests.filter((request) => request.path === path);

// The server's voice needs seconds to load on a busy machine, and the app does not wait so long for a clip.
beforeAll(async () => {
  // The first test asks the same engine for a female voice, so that is the one loaded beforehand.
  await speak({ text: "Район", lang: "ru", gender: "f", engine: "google" });
});

test("the next words follow the settings: whose voice, of what and in which order; a restart keeps them", async () => {
  const page = await app.open({ drive: "highway", speed: "0", location: "granted", screen: "voice" });
  await press(page, "voice-gender-f");
  await press(page, "voice-engine-google");
  await press(page, "voice-part-what");
  // Some, then all, then none.
  expect(await isChecked(page, "all-v")).toBe("mixed");
  await press(page, "all-v");
  await press(page, "all-v");
  // With everything switched off before, this leaves caves as the single category, which the query
  // to `/nearby` has to show.
  await press(page, "cat-cave-v");
  await press(page, "voice-part-order");
  await press(page, "up-province");
  await page.keyboard.press("Escape");

  await page.getByTestId("trip-toggle").tap();
  // The drive starts at its sixth minute and runs 16 times as fast, so the place whose
  // announcement is awaited comes up soon.
  await page.evaluate('phone.drive.play("highway", { speed: 16, fromMin: 6 })');
  // The province stands first because it was moved up in the order. The same request must carry
  // the female voice.
  await expect
    .poll(() => asked("/say").map(({ query }) => query))
    .toContainEqual(expect.objectContaining({ text: "провинции Паном Син, Као Плой", gender: "f" }));
  expect(asked("/nearby").at(-1)?.query).toMatchObject({ cats: "cave" });

  // Nothing is set again after this, so the checks below read what was kept.
  await page.reload();
  await press(page, "voice-part-what");
  expect(await isChecked(page, "voice-engine-google")).toBe("true");
  expect(await isChecked(page, "all-v")).toBe("mixed");
  expect(await isChecked(page, "cat-cave-v")).toBe("true");
  // A second category that is off tells the kept choice apart from one where everything came back
  // switched on.
  expect(await isChecked(page, "cat-temple-v")).toBe("false");

  // Back to the defaults, with what was chosen kept as a set.
  await press(page, "cats-reset");
  const reset = page.getByRole("button", { name: "Сбросить рубрики" });
  // The question has come, and its button is touched beside the last touch: a second one there is not meant for it.
  await expect.poll(() => reset.count()).toBe(2);
  // The later of the two buttons with this name is the one in the question. It is touched near its
  // corner, away from the last touch.
  await reset.last().click({ position: { x: 8, y: 8 } });
  await expect.poll(() => isChecked(page, "cat-temple-v")).toBe("true");
  await page.getByText("Мои прежние настройки", { exact: true }).waitFor();
});

test("a set is saved and switched on, a ready-made one taken, renamed and given back", async () => {
  // One failure is enough: the screen has to open without the ready-made sets and ask for them
  // again later.
  app.server.faults.set("/presets", { status: 503, times: 1 });
  const page = await app.open({ location: "granted", screen: "voice" });
  const text = (content: string) => page.getByText(content, { exact: true });
  await page.getByText(/^Своих режимов пока нет/).waitFor();
  await press(page, "voice-gender-f");
  await page.getByTestId("preset-name").fill("  Выходные  ");
  await press(page, "preset-new");
  await text("Выходные").waitFor();

  // The voice is changed away from what the set holds, otherwise switching the set on would show
  // no difference.
  await press(page, "voice-gender-m");
  await text("Включить").click();
  // Switching on a set keeps the settings it replaces as a set of their own.
  await text("Мои прежние настройки").waitFor();
  expect(await isChecked(page, "voice-gender-f")).toBe("true");
  await page.keyboard.press("Escape");
  await page.getByTestId("preset-chip").getByText("Выходные").waitFor();

  // What the network swallowed before is asked for again.
  await press(page, "preset-chip");
  // Taking a ready-made set turns it into an own one under the id `b_beach`, and only then can it
  // be renamed or deleted.
  await press(page, "ready-beach-apply");
  await press(page, "preset-b_beach-rename");
  await page.getByTestId("preset-rename").fill("Море");
  await press(page, "preset-rename-ok");
  await page.reload();
  await page.getByTestId("preset-b_beach").getByText("Море").waitFor();
  // A ready-made set is not offered while it is taken. Deleting the own copy brings it back to the
  // list.
  expect(await page.getByTestId("ready-beach").count()).toBe(0);
  await press(page, "preset-b_beach-delete");
  await page.getByTestId("ready-beach").waitFor();
  await page.keyboard.press("Escape");
  // The deleted set was the one in use, so there is no name left for the chip, even though other
  // sets remain.
  await expect.poll(() => page.getByTestId("preset-chip").count()).toBe(0);
});

test("the categories come as soon as there is a network, and a switch is the same on two screens", async () => {
  // Without `times` the failure lasts until it is deleted, so the page has time to show its
  // message about the network.
  app.server.faults.set("/cats", { status: 503 });
  const page = await app.open({ location: "granted", screen: "config,settings" });
  await page.getByText("Сеть барахлит, пробую ещё раз...").waitFor();
  app.server.faults.delete("/cats");
  // Time passes faster with it.
  await page.evaluate('phone.drive.play("town", { speed: 16 })');
  await page.getByTestId("cat-cave-v").waitFor();
  await page.evaluate("phone.drive.stop()");

  // Both screens have a switch with this id. The title picks the screen, and an inert one, covered
  // by another, is not matched.
  const autostart = (title: string) =>
    page.locator("[role=dialog]:not([inert])", { hasText: title }).getByTestId("autostart");
  await autostart("О чём рассказывать").click();
  await page.keyboard.press("Escape");
  // The one click was made on the other screen; this one has to show the switch off without being
  // touched.
  expect(await autostart("Тема и цвета").getAttribute("aria-checked")).toBe("false");
});
