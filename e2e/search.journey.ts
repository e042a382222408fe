/*
 * Takes the search field, incoming links, the side menu and the app's own update through a
 * driver's steps, with location granted unless a test says otherwise. Texts are typed on the
 * keyboard into whatever has the focus, so a press on the field or on a shortcut has to come
 * first. `post` speaks to the server from outside the page, to make a shared link or to set a
 * scene before the page opens. The page's `phone` object plays the device: its network, the links
 * it is given, and a log of what it was asked to do.
 */
import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import { journey } from "./app.ts";

const app = journey();
/**
 * The parameters come last, so a test can replace the granted location as well as add a link.
 */
const onPhone = (parameters: Record<string, string> = {}) => app.open({ location: "granted", ...parameters });
const press = (page: Page, id: string) => page.getByTestId(id).click();
const read = (page: Page, id: string) => page.getByTestId(id).innerText();
/** The first hit may still be one for the first letters. */
const pressHit = (page: Page, name: string) =>
  page.getByTestId("dest-hits").getByText(name, { exact: true }).click();
const post = (path: string, body: object) =>
  fetch(app.server.url + path, {
    method: "POST",
    headers: { "content-type": "application/json" },
    body: JSON.stringify(body),
  }).then((reply) => reply.json());

test("half a name with a slip finds the place, which is at hand from then on, without a network, too", async () => {
  const page = await onPhone();
  await press(page, "dest-input");
  await page.getByTestId("dest-near-0").waitFor();
  await page.keyboard.type("Бухта дву лу");
  await pressHit(page, "Бухта двух лун");
  await expect.poll(() => read(page, "dest-open")).toMatch(/^Бухта двух лун\n\d+ км · \d+ мин$/);

  // Its way comes with the network.
  await press(page, "dest-clear");
  await page.evaluate("phone.network.offline()");
  const unheard = ["/geocode", "/routes", "/route", "/route-steps"];
  // The phone says it is offline, and in addition the requests for searching and routing are
  // dropped on their way.
  for (const path of unheard) app.server.faults.set(path, { drop: "request" });
  await press(page, "dest-input");
  await page.keyboard.type("пляж");
  await expect.poll(() => read(page, "dest-missed")).toBe("Нет связи с сервером, попробуйте ещё раз");
  await press(page, "dest-clear-text");
  await press(page, "dest-recent-0");
  // The whole text is only the name: the place comes from the recent ones, while distance and time
  // need the server.
  await expect.poll(() => read(page, "dest-open")).toBe("Бухта двух лун");
  // Cleared before the network returns, or the requests sent on its return would be dropped as
  // well.
  app.server.faults.clear();
  await page.evaluate("phone.network.online('cellular')");
  await expect.poll(() => read(page, "dest-open")).toMatch(/^Бухта двух лун\n\d+ км · \d+ мин$/);
});

test("a touch beside the lists puts them away and nothing else; home is asked for once", async () => {
  const page = await onPhone();
  await press(page, "dest-input");
  await page.getByTestId("dest-shortcuts").waitFor();
  await page.mouse.click(200, 600);
  // Detached means gone from the page, not merely covered.
  await page.getByTestId("dest-shortcuts").waitFor({ state: "detached" });
  await press(page, "dest-input");
  // With no home yet, this press makes the next chosen place the home. The second press, further
  // down, must lead there without asking.
  await press(page, "dest-home");
  await page.keyboard.type("бухта двух лун");
  await pressHit(page, "Бухта двух лун");
  await expect.poll(() => read(page, "dest-hint")).toBe("Адрес дома сохранён");
  await press(page, "dest-input");
  await press(page, "dest-home");
  await expect.poll(() => read(page, "dest-open")).toContain("Бухта двух лун");
});

test("links, codes and shared texts open what they stand for, and the latest lies on top", async () => {
  const friend = { did: "a-friend", deviceId: "a-friend" };
  const { url } = await post("/svc/share-make", {
    ...friend,
    kind: "place",
    payload: { lat: 12.5, lon: 101.9, name: "Причал" },
  });
  const page = await onPhone({ link: url });
  await expect.poll(() => read(page, "place-name")).toBe("Причал");
  await page.evaluate("phone.open('geo:12.2,101.5?q=12.2,101.5(В море)')");
  await expect.poll(() => read(page, "place-name")).toBe("В море");
  // "слово " has 6 characters, so 120,000 of them stand before the link. The dot at the end
  // belongs to the sentence and must not become part of the address.
  await page.evaluate("phone.share('слово '.repeat(20_000) + 'https://maps.app.goo.gl/two-moons-bay.')");
  await expect.poll(() => read(page, "place-name")).toBe("Бухта двух лун");
  await press(page, "place-lead");
  await expect.poll(() => read(page, "dest-open")).toMatch(/^Бухта двух лун\n\d/);
  await page.evaluate("phone.open('trovik://join-cashier?t=abc')");
  await page.getByRole("heading", { name: "Приглашение кассира" }).waitFor();
  await page.keyboard.press("Escape");
  // What is said of the first link's invitation may come now, and take the place of this.
  await expect
    .poll(async () => {
      await page.evaluate(`phone.open("${app.server.url}/Zz9Zz9")`);
      return read(page, "note");
    })
    .toBe("Ссылка не найдена или устарела");
});

test("a place above another one leaves the lower one as it was", async () => {
  const page = await onPhone({ link: "geo:12.5,101.9?q=12.5,101.9(Причал)" });
  // Asks what a finger would touch in the middle of the screen. A dialog that is still in the page
  // but covered does not count, and without any dialog the text is empty.
  const inFront = () =>
    page.evaluate(() => {
      const touched = document.elementFromPoint(innerWidth / 2, innerHeight / 2);
      return touched?.closest("[role=dialog]")?.textContent ?? "";
    });
  await expect.poll(inFront).toContain("Причал");
  for (const [link, text] of [
    ["trovik://join-cashier?t=abc", "Приглашение кассира"],
    ["geo:12.2,101.5?q=12.2,101.5(В море)", "В море"],
  ] as const) {
    await page.evaluate(`phone.open("${link}")`);
    await expect.poll(inFront).toContain(text);
  }
  // "В море" is closed first, which uncovers the invitation, and then "Причал". That one must
  // still have its own name, although another place was shown above it.
  for (const text of ["Приглашение кассира", "Причал"]) {
    await page.keyboard.press("Escape");
    await expect.poll(inFront).toContain(text);
  }
});

test("the menu comes out from the edge, leads to its screens, and comes back after them", async () => {
  const page = await onPhone();
  await page.getByTestId("menu").waitFor();
  // 0 is fully open; less than -300 is put away to the left.
  const left = async () => (await page.getByTestId("drawer").boundingBox())?.x;
  // Playwright's own touchscreen can only tap, so a drag has to be sent as raw touch events.
  const touch = await page.context().newCDPSession(page);
  const drag = async (from: number, to: number) => {
    const send = (type: "touchStart" | "touchMove" | "touchEnd", ...xs: number[]) =>
      touch.send("Input.dispatchTouchEvent", { type, touchPoints: xs.map((x) => ({ x, y: 500 })) });
    // `touchEnd` is sent without positions, because by then no finger is left on the screen.
    await send("touchStart", from);
    // Ten even steps: from 10 to 200 the finger passes 29, 48 and so on, 19 pixels at a time, and
    // ends exactly on the target.
    for (let step = 1; step <= 10; step++) await send("touchMove", from + ((to - from) * step) / 10);
    await send("touchEnd");
  };
  await drag(10, 200);
  await expect.poll(left).toBe(0);
  await press(page, "drawer-tile-config");
  await expect.poll(left).toBeLessThan(-300);
  await page.keyboard.press("Escape");
  // Closing the screen must bring back the menu it was opened from, with no further touch.
  await expect.poll(left).toBe(0);
  await drag(300, 100);
  await expect.poll(left).toBeLessThan(-300);
  await press(page, "menu");
  await page.mouse.click(400, 500);
  await expect.poll(left).toBeLessThan(-300);
});

test("a newer version is downloaded before the driver's eyes and handed to the installer", async () => {
  // The scene is set before the page opens, so that the page finds the newer version when it
  // starts.
  await post("/dev/scene", { name: "update" });
  const page = await onPhone();
  await press(page, "upd-go");
  await expect.poll(() => read(page, "upd-progress")).toMatch(/^Скачано \d+%$/);
  // The installer is outside the page, so the phone's log tells whether the download was handed
  // over.
  await expect
    .poll(() => page.evaluate("phone.log.filter(({ what }) => what === 'installing').length"))
    .toBe(1);
  await press(page, "upd-later");
  await page.getByTestId("upd-card").waitFor({ state: "detached" });
});
