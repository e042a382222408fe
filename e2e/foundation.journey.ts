/*
 * Drives the app in a browser against a server that the test itself can read and steer, then
 * compares both ends: what the page shows under its test ids, and what arrived in
 * `app.server.requests` or the telemetry. Most steps press a button by its visible name and then
 * wait for a text, since the page answers some time later. Reloads play the part of a restart, so
 * whatever must survive one has to come from the browser's storage or from the server.
 */
import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import { telemetryOf } from "../dev/operations/telemetry.ts";
import { journey } from "./app.ts";

const app = journey();

const press = (page: Page, name: string) => page.getByRole("button", { name, exact: true }).click();
/**
 * Waits for the text and fails by timeout, so each call is also an assertion. A string must match
 * the whole text: "0" does not accept "10".
 */
const shows = (page: Page, id: string, text: string | RegExp) =>
  page.getByTestId(id).getByText(text, { exact: true }).waitFor();
/**
 * Filters afresh at every call, so a poll sees requests that came in since the last look.
 */
const sentTo = (path: string) => app.server.requests.filter((request) => request.path === path);

test("the server knows a guest by the device and a user by the ticket, after a restart too", async () => {
  const page = await app.open({ page: "diagnostics" });
  await shows(page, "account", "guest, 0 km, 0 points");
  const device = await page.getByTestId("device-id").innerText();
  await press(page, "Sign in as Nok");
  await shows(page, "account", "Нок Сришай, 1284.6 km, 340 points");
  // Puts a shorter name into storage before the restart. The full name must still be shown
  // afterwards, so the server's answer wins over what the phone had kept.
  await page.evaluate(() => localStorage.setItem("kv:qv_name_ru", "Нок"));
  await page.reload();
  await shows(page, "account", "Нок Сришай, 1284.6 km, 340 points");
  expect(await page.getByTestId("device-id").innerText()).toBe(device);
  await press(page, "Sign out");
  await shows(page, "account", "guest, 0 km, 0 points");
  // Signing out must also change the device id, or the server could tie the new guest to the user
  // who has just left.
  expect(sentTo("/svc/identify").at(-1)?.body["deviceId"]).not.toBe(device);

  // Reduces each request to the names of its fields, in order. The set keeps first appearances
  // only: guest, signing in, restart with a ticket. The guest request after signing out repeats
  // the first and adds nothing.
  const fields = sentTo("/svc/identify").map(({ body }) => Object.keys(body).join(" "));
  expect([...new Set(fields)]).toEqual([
    "deviceId day client",
    "deviceId day client sessionToken linkWith",
    "deviceId day client sessionToken name",
  ]);
});

test("events reach the server once, whatever it and the network do meanwhile", async () => {
  const page = await app.open({ page: "diagnostics" });
  const { events } = telemetryOf(app.server.world);
  // The app reports events of its own at the start. They have to be at the server, with none
  // waiting, before `atStart` is read, or the final total would be off.
  await expect.poll(() => events.size).toBeGreaterThan(0);
  await shows(page, "events-waiting", "0");
  const atStart = events.size;
  await page.clock.install();
  // Where this test's own requests begin; `batches` leaves out those sent during the start.
  const first = sentTo("/svc/navlog").length;
  /** The ids of each batch. By itself a browser asks again when a connection breaks: that is one batch. */
  const batches = () =>
    sentTo("/svc/navlog")
      .slice(first)
      .map(({ body }) => (body["events"] as { i: string }[]).map(({ i }) => i))
      .filter((ids, index, all) => ids.join() !== all[index - 1]?.join());
  /** Until nothing waits; each next batch follows after a second. */
  const allGone = () =>
    expect
      .poll(async () => {
        // Skips a little more than the second between batches. The pattern below wants a non-digit
        // before the last 0, so "10" or "500" still waiting does not pass for none.
        await page.clock.fastForward(1100);
        return page.getByTestId("events-waiting").innerText();
      })
      .toMatch(/\D0$/);

  // Returns only once the behaviour is marked as selected, so that no event is sent while the
  // former one still holds.
  const serverIs = async (behaviour: string) => {
    await press(page, behaviour);
    await page.locator("[aria-selected=true]").getByText(behaviour, { exact: true }).waitFor();
  };

  // Doubles with each failing round: 16, 32, 64, 128 and 256 seconds. A shorter skip could leave
  // the app still resting when the next event is pressed.
  let restMs = 16_000;
  for (const behaviour of ["away", "slow", "status 500", "nonsense", "takes two"]) {
    await serverIs(behaviour);
    // Read before the clock moves, so that the poll at the end of the round waits for a batch that
    // is new in this round.
    const count = batches().length;
    // The app gives up on the last answer, and then leaves the server alone, each time for longer.
    for (const ms of [16_000, restMs]) await page.clock.fastForward(ms);
    restMs *= 2;
    await press(page, "One event");
    await page.clock.fastForward(2000);
    await expect.poll(() => batches().length).toBeGreaterThan(count);
  }
  await allGone();
  // The fifth batch holds all five events. The first four failed with 1, 2, 3 and 4 events, each
  // carrying the unsent ones along in their old order. Then "takes two" accepts two at a time:
  // five are sent, then three, then one, which makes seven batches.
  const all = batches()[4] ?? [];
  expect(batches()).toEqual(
    [1, 2, 3, 4].map((n) => all.slice(0, n)).concat([all, all.slice(2), all.slice(4)]),
  );

  await serverIs("answers");
  await page.getByRole("radio", { name: "None" }).click();
  await press(page, "500 events");
  // Half a minute without a connection must not send anything: all 500 still wait.
  await page.clock.fastForward(31_000);
  await shows(page, "events-waiting", "500");
  await page.getByRole("radio", { name: "Wi-Fi" }).click();
  await allGone();
  // The first seven batches belong to the rounds above. The 500 events then go in portions of at
  // most 200.
  expect(
    batches()
      .slice(7)
      .map(({ length }) => length),
  ).toEqual([200, 200, 100]);
  // Five single events and 500 at once, each counted once although some were sent up to five
  // times.
  await shows(page, "events-taken", String(atStart + 505));
  expect(sentTo("/svc/navlog").every(({ headers }) => headers["content-encoding"] === "gzip")).toBe(true);
});

test("an error that nobody caught is at the server after the next start, merged with its repeats", async () => {
  const page = await app.open({ page: "diagnostics" });
  await press(page, "Fail three times");
  await shows(page, "crashes-waiting", "one error, 3 times");
  await page.reload();
  await shows(page, "crashes-taken", "one error, 3 times");
  await shows(page, "crashes-waiting", "none");
});

test("with damaged texts in a full store the app starts with its defaults, in every language", async () => {
  // Keeps the events on the phone, so that the store holds waiting ones when its texts are cut.
  app.server.faults.set("/svc/navlog", { status: 500 });
  const page = await app.open({ page: "diagnostics" });
  await press(page, "Sign in as Nok");
  await shows(page, "account", /^Нок/);
  await press(page, "ไทย");
  await press(page, "Note");
  await shows(page, "events-waiting", /[1-9]/);
  await page.evaluate(() => {
    for (const [key, text] of Object.entries(localStorage)) {
      // Cuts each of the app's own texts in half, which leaves broken contents under keys that
      // still exist.
      if (/^(kv|file):/.test(key)) localStorage.setItem(key, text.slice(0, text.length / 2));
    }
    // Fills the store down to the last character. The inner loop ends only when `setItem` throws;
    // then half the size is tried in the gap that is left, from 4,000,000 down to a single
    // character.
    for (let size = 4_000_000; size >= 1; size /= 2) {
      try {
        for (let n = 0; ; n++) localStorage.setItem(`rest ${size} ${n}`, "x".repeat(size));
      } catch {
        // No room of this size is left.
      }
    }
  });
  app.server.faults.clear();
  const errors: string[] = [];
  // Listens before the reload, since errors during the start are the ones that matter here.
  page.on("pageerror", ({ message }) => errors.push(message));
  await page.reload();
  await shows(page, "account", "guest, 0 km, 0 points");
  // Thai had been chosen, but that choice was cut too, so the app is back at its default.
  await shows(page, "content-language", "Русский");
  await press(page, "20 marks");
  await shows(page, "marks-taken", "20");

  // A written word and a spoken phrase for each language. Some borrow: Armenian and Azerbaijani
  // speak Russian here, and Spanish both writes and speaks English.
  const languages = {
    Русский: ["Настройки", "на Сухумвит"],
    English: ["Settings", "onto Sukhumvit"],
    ไทย: ["การตั้งค่า", "เข้าถนน Sukhumvit"],
    Հայերեն: ["Կարգավորումներ", "на Сухумвит"],
    Azərbaycan: ["Ayarlar", "на Сухумвит"],
    Español: ["Settings", "onto Sukhumvit"],
  };
  for (const [name, [written = "", spoken = ""]] of Object.entries(languages)) {
    await press(page, name);
    expect(await page.getByTestId("interface-text").innerText()).toContain(written);
    expect(await page.getByTestId("spoken-text").innerText()).toContain(spoken);
  }
  // The journal needs no disk to reach the server.
  await expect.poll(() => telemetryOf(app.server.world).events.size).toBeGreaterThan(0);
  expect(errors).toEqual([]);
});

test("every text can be found by its key or by words of any language", async () => {
  const page = await app.open({ page: "texts" });
  const search = page.getByTestId("search");
  // A key, an English text in other capitals and a Thai fragment must each leave one single match,
  // the same text every time.
  for (const wanted of ["man_onto_name", "ONTO {name}", "เข้าถนน"]) {
    await search.fill(wanted);
    await page
      .getByTestId("found")
      .getByText(/^1 of 2/)
      .waitFor();
    await page.getByText("man_onto_name").waitFor();
  }
  // Written "Trovik", and spoken by a Russian voice.
  await search.fill("Тровик");
  await page.getByText("ru ♪").first().waitFor();
});

test("on a desktop the app keeps the width of a phone, and a reload the page that was open", async () => {
  const page = await app.open({ page: "" });
  await page.setViewportSize({ width: 1280, height: 800 });
  // Starts the page again at the new width; the phone then sits in a frame, and everything below
  // is looked up inside that.
  await page.reload();
  const phone = page.frameLocator("iframe");
  await phone.getByText("Diagnostics", { exact: true }).click();
  await page.reload();
  await phone.getByTestId("account").waitFor();
  // Measured inside the frame, so it is the phone's width and not the 1280 of the window.
  expect(await phone.locator("body").evaluate(() => innerWidth)).toBe(412);
});
