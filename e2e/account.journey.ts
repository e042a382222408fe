/*
 * Plays three stories in a browser in which the network, the sign-in or the camera misbehaves: a
 * phone passed to somebody else, a drive begun as a guest, and a code scanned over and over. The
 * steps work the page by test ids and steer the simulated phone through the page's `phone` object,
 * while faults on the server or a caught request spoil the answers. What counts is then checked on
 * both sides, on the screen and in the requests or accounts of the server. The server is new for
 * each test, so `app.server` can be read only inside one, and within a test the steps build on one
 * another.
 */
import type { Page, Route } from "playwright-core";
import { expect, test } from "vitest";
import { accountsOf } from "../dev/people/accounts.ts";
import { journey } from "./app.ts";

const app = journey();
const press = (page: Page, id: string) => page.getByTestId(id).click();

/**
 * Capitals and spaces are typed around the address on purpose. The letter is looked up by the
 * plain handle, so it is found only if the address arrived trimmed and in small letters.
 */
async function enterCode(page: Page, handle: string): Promise<void> {
  await press(page, "login-mail");
  await page.getByTestId("mail-address").fill(` ${handle.toUpperCase()}@trovik.example `);
  await press(page, "mail-send");
  // insertText writes to whatever has the focus, so the field needs it first.
  await page.getByTestId("mail-code").focus();
  const letters = (await (await fetch(`${app.server.url}/dev/mail`)).json()) as {
    to: string;
    code: string;
  }[];
  const { code = "" } = letters.find(({ to }) => to.startsWith(handle)) ?? {};
  // As mail programs write it.
  await page.keyboard.insertText(`${code.slice(0, 3)} ${code.slice(3)}`);
  await press(page, "mail-confirm");
}
const isIn = (page: Page) => page.getByText("Done, you are signed in.").waitFor();

test("a phone that is handed on shows and sends nothing of who had it", async () => {
  const page = await app.open({ screen: "invite,login", locale: "en_GB" });
  const phone = (action: string) => page.evaluate(`phone.${action}`);
  await enterCode(page, "nok");
  await isIn(page);
  await phone("back()");
  await page.getByText(/^NOK-\d+$/).waitFor();
  // Text typed but never sent is a trace as well, and must be gone after signing out.
  await page.getByTestId("invite-typed").fill("What Nok typed");
  await phone("back()");

  // Signing out has to clear the phone although the server cannot be reached.
  await phone("network.offline()");
  app.server.faults.set("/svc/push-unregister", { drop: "request" });
  await press(page, "menu");
  await press(page, "drawer-sign-out");
  await page.getByRole("button", { name: "Sign out" }).last().click();
  await page.getByTestId("drawer-sign-out").waitFor({ state: "detached" });
  const traces = () =>
    page.evaluate(() => {
      // What is typed into a field is not part of `textContent`, so the values are collected
      // separately.
      const fields = [...document.querySelectorAll("input, textarea")] as HTMLInputElement[];
      const all = [
        ...fields.map(({ value }) => value),
        document.body.textContent,
        ...Object.values(localStorage),
      ];
      // Whole words in either case: "NOK-12" and "What Nok typed" are found, "knock" is not.
      return all.filter((text) => /\bnok\b/i.test(String(text)));
    });
  await expect.poll(traces).toEqual([]);

  await phone("network.online('wifi')");
  const asked = app.server.requests.length;
  await press(page, "menu");
  await press(page, "drawer-guest-hint");
  await enterCode(page, "anton");
  await isIn(page);
  await phone("back()");
  await press(page, "drawer-tile-invite");
  await page.getByText(/^ANTON-\d+$/).waitFor();
  expect(await traces()).toEqual([]);
  const senders = app.server.requests.slice(asked).map(({ body }) => body["sessionToken"]);
  // Requests without a token are left out. If one still carried Nok's token beside Anton's, there
  // would be two.
  expect(new Set(senders.filter(Boolean)).size).toBe(1);
});

/** Drives on northwards, to the end of that stretch. */
async function driveOn(page: Page, fromKm: number, toKm: number): Promise<void> {
  const ended = () => page.evaluate(`phone.log.filter(({ what }) => what === "drive ended").length`);
  // Read before playing, so that the end of an earlier stretch is not taken for this one's.
  const before = Number(await ended());
  // A row for every 90 m and 3 s, which is 30 m/s; 111.195 km make a degree of latitude. From 0 to
  // 4 km that gives 44 rows, the last at 3.87 km.
  const rows = Array.from({ length: Math.floor((toKm - fromKm) / 0.09) }, (_, n) => {
    return [n * 3000, 12 + (fromKm + n * 0.09) / 111.195, 101.9, 30, 0, 5];
  });
  await page.evaluate(`phone.drive.play(${JSON.stringify({ rows })}, { speed: 1000 })`);
  await expect.poll(ended).toBe(before + 1);
}

test("whoever drove as a guest, missed an answer and lost the sign-in on the road has all kilometres, once", async () => {
  const page = await app.open({ location: "granted", locale: "en_GB" });
  const { world } = app.server;
  // Accounts made by mail that have no handle yet, which tells them from Nok or Anton.
  const newcomers = () => [...accountsOf(world)].filter(([, { handle, kind }]) => !handle && kind === "mail");
  const endTrip = async () => {
    await page.getByTestId("trip-toggle").press("Enter");
    await press(page, "close-summary");
    await press(page, "menu");
    await press(page, "drawer-guest-hint");
  };
  await press(page, "trip-toggle");
  await driveOn(page, 0, 4);
  await endTrip();
  const answerIsLost = async (route: Route) => {
    // The server does its part before the answer is thrown away, so the code has been used when
    // the button is pressed again. `times: 1` lets the second answer through.
    await route.fetch();
    await route.abort();
  };
  await page.route("**/svc/email-verify", answerIsLost, { times: 1 });
  await enterCode(page, "newcomer");
  await page.getByText("No connection to the server, please try again").waitFor();
  await press(page, "mail-confirm");
  await isIn(page);

  await page.evaluate("phone.back()");
  await page.evaluate("phone.back()");
  await press(page, "trip-toggle");
  await driveOn(page, 4, 7);
  // The second stretch is less than 3 km long, so more than 6 needs the guest's kilometres too.
  await expect.poll(() => newcomers()[0]?.[1].kmTotal).toBeGreaterThan(6);
  // Takes the sign-in away on the server while the phone still believes in it.
  for (const [ticket] of newcomers()) accountsOf(world).delete(ticket);
  // Where a stretch begins at once behind another one, the phone first makes sure that it is there.
  await driveOn(page, 7, 10.5);
  await endTrip();
  world.passTime(0.1);
  await enterCode(page, "newcomer");
  await isIn(page);
  // The last row lies at 10.33 km, which rounds to 10. The first stretch counted twice would give
  // about 14, and a second account another entry.
  await expect.poll(() => newcomers().map(([, { kmTotal }]) => Math.round(kmTotal))).toEqual([10]);
});

test("a partner scans a venue's code, which the camera sees again and again, and brings it in once", async () => {
  const page = await app.open({ locale: "en_GB" });
  await page.goto(`${app.server.url}/as/nui?screen=partnerbox&locale=en_GB`);
  // Shows the same code at each call and closes the message, so that the next scan can begin.
  const scan = async (said: string) => {
    await press(page, "partner-scan");
    await page.getByRole("heading", { name: "Scan a place’s QR code" }).waitFor();
    await page.evaluate("phone.camera.show('https://trovik.example/app?poi=mother-of-pearl-shore&x=1')");
    await page.getByText(said).waitFor();
    await page.getByRole("button", { name: "OK" }).click();
  };
  app.server.faults.set("/svc/partner-bind", { status: 502 });
  await scan("Network error");
  // Forgets the failed attempt, so that the count at the end covers the second scan alone.
  app.server.requests.length = 0;
  // The slow answer leaves the camera a second in which it sees the code again; a repeated request
  // would then show up in the count.
  app.server.faults.set("/svc/partner-bind", { delayMs: 1000 });
  await scan("The place is linked");
  await page.getByTestId("partner-poi").getByText("mother-of-pearl-shore", { exact: true }).waitFor();
  expect(app.server.requests.filter(({ path }) => path === "/svc/partner-bind")).toHaveLength(1);
});
