/*
 * A test page with voice buttons is driven through server voices, the phone's own voice,
 * interruptions and medals. Two records are compared with what is expected: the page's own list of
 * utterances, newest first, and the log of what the browser played or spoke. Most steps wait for
 * the newest entry to reach a certain state before the next button is pressed, because a new
 * utterance can cut off or push out an earlier one.
 */
import type { Page } from "playwright-core";
import { beforeAll, expect, test } from "vitest";
import { speak } from "../dev/media/speech.ts";
import { journey } from "./app.ts";

const app = journey();

// The server's voice needs seconds to load on a busy machine, and the app does not wait so long for a clip.
beforeAll(async () => {
  // The result is thrown away. The call only has to be finished before the first test starts, so
  // that the voice is loaded by then.
  await speak({ text: "Направо", lang: "ru", gender: "m", engine: "google" });
});

/** The newest lines of the page's list: kind, engine and what became of it, then the text. */
const said = async (page: Page): Promise<string[]> =>
  (await page.getByTestId("said").allInnerTexts()).map((line) =>
    line.replace(/^[\d:]+\s+/, "").replace(/\s+/g, " "),
  );
const press = (page: Page, id: string) => page.getByTestId(id).click();
/**
 * The list begins with the newest entry, so only the first line is looked at. The space in front
 * keeps the word apart from the one before it.
 */
const newestIs = (page: Page, fate: string) =>
  page.getByTestId("said").first().getByText(` ${fate}`).waitFor();

/** What the browser really played or spoke, with how long it took. */
const heard = (page: Page) =>
  page.evaluate(() => {
    const { log } = (window as unknown as { phone: { log: Record<string, unknown>[] } }).phone;
    // Times are logged in milliseconds: a clip from 1200 to 1900 comes out as 0.7 seconds.
    return log
      .filter(({ what }) => what === "spoke" || what === "played")
      .map(({ what, how, startMs, endMs }) => ({
        what,
        how,
        seconds: (Number(endMs) - Number(startMs)) / 1000,
      }));
  });

test("server voices speak each language, and without a network the phone knows what it said before", async () => {
  const page = await app.open({ page: "voice" });
  await press(page, "engine-google");
  for (const code of ["ru", "en", "th", "hy"]) {
    await press(page, `lang-${code}`);
    await press(page, "say-system");
    // Without this wait the next language could interrupt the one still sounding, and its entry
    // would not end as done.
    await newestIs(page, "done");
  }
  expect(app.server.requests.filter(({ path }) => path === "/say").map(({ query }) => query["lang"])).toEqual(
    ["ru", "en", "th", "hy"],
  );
  for (const sound of await heard(page)) {
    expect(sound).toMatchObject({ what: "played", how: "done" });
    // A clip that was started but hardly sounded would be logged too; the length shows that it was
    // really heard.
    expect(sound.seconds).toBeGreaterThan(0.4);
  }

  await page.context().setOffline(true);
  // Russian was played at the start of this test, so its clip is at hand without a network. The
  // maneuver below has not been said yet and falls back to the phone's own voice.
  await press(page, "lang-ru");
  await press(page, "say-system");
  await newestIs(page, "done");
  await press(page, "say-maneuver");
  await newestIs(page, "done");
  // The first four entries belong to the four languages above and are skipped.
  expect((await heard(page)).slice(4)).toMatchObject([
    { what: "played", how: "done" },
    { what: "spoke", how: "done" },
  ]);
});

test("a turn cuts the guide's story short, and a clip that has begun outlives the network", async () => {
  const page = await app.open({ page: "voice" });
  await press(page, "engine-yandex");
  await press(page, "say-guide");
  // The guide must already be speaking: a story that has not begun could not be cut short.
  await page.getByText("guide yandex speaks").waitFor();
  await press(page, "say-poi");
  await press(page, "say-maneuver");
  // It is so short that a busy machine may miss its beginning.
  await page.getByText(/maneuver\s+yandex\s+(speaks|done)/).waitFor();
  await page.context().setOffline(true);
  await newestIs(page, "done");
  // Read from the bottom up, this is the order of the presses: the guide was cut, the place
  // waiting behind it was dropped, and the turn was spoken to its end.
  expect(await said(page)).toEqual([
    expect.stringMatching(/^maneuver yandex done Поверните направо/),
    expect.stringMatching(/^poi dropped Trovik Coffee/),
    expect.stringMatching(/^guide yandex cut /),
  ]);
});

test("medals ring once at their thresholds, and the name and the guide's categories outlast a restart", async () => {
  const page = await app.open({ page: "voice" });
  const value = (id: string) => page.getByTestId(id).innerText();
  const isOn = (key: string) => page.getByTestId(`speaks-of-${key}`).getAttribute("aria-selected");
  const rung = () =>
    page.evaluate(() => {
      const { log } = (window as unknown as { phone: { log: Record<string, unknown>[] } }).phone;
      return log.filter(({ what, source }) => what === "played" && /medal/.test(String(source))).length;
    });
  // Each click adds 5 km, and the wait for the new total keeps clicks from running ahead of the
  // page.
  const drive = async (km: number) => {
    await page.getByText("5 km more").click();
    await expect.poll(() => value("driven")).toContain(`${km} km`);
  };

  // The medal belongs to 10 km. Going on to 15 shows that it does not ring again after its
  // threshold.
  for (const km of [5, 10, 15]) await drive(km);
  await expect.poll(rung).toBe(1);
  await newestIs(page, "done");
  expect((await said(page))[0]).toContain("10 километров");

  await page.getByTestId("name").fill("Юла");
  await page.getByText("Take it over").click();
  await expect.poll(() => value("name-en")).toContain("Iula");
  expect(await isOn("temple")).toBe("true");
  await press(page, "speaks-of-temple");
  await expect.poll(() => isOn("temple")).toBe("false");

  // The page's log and the distance start over here, while the name and the categories have to
  // come back from what was saved.
  await page.reload();
  await expect.poll(() => value("name-th")).toContain("Iula");
  await expect.poll(() => isOn("temple")).toBe("false");
  expect(await isOn("beach")).toBe("true");
  for (const km of [5, 10]) await drive(km);
  // The distance has passed 10 km a second time, yet no medal is shown and none has rung since the
  // restart.
  expect(await value("medal")).toContain("none");
  expect(await rung()).toBe(0);
});
