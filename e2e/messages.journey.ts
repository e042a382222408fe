/*
 * Follows messages between a page and people who have no page: these read and write by calling the
 * server directly, through app.server.as. The first journey writes offline, goes online again and
 * has the answer come as a notification. The second signs one person out with a message still
 * waiting and a draft unsent, then signs in another and looks for traces of either.
 */
import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import type { Message, ThreadRow } from "../src/social/messages/api.ts";
import { journey } from "./app.ts";

const app = journey();
/**
 * Without first or last, Playwright refuses to click when two visible elements match, so an id
 * must be unique on the screen in front.
 */
const press = (page: Page, id: string) => page.getByTestId(id).filter({ visible: true }).click();
const sees = (page: Page, text: string) => page.getByText(text).filter({ visible: true }).first().waitFor();
const announced = (page: Page): Promise<string[]> =>
  page.evaluate("phone.notifications.shown().map(({ body }) => body)");

async function write(page: Page, text: string): Promise<void> {
  await page.getByTestId("dm-input").fill(text);
  await press(page, "dm-send");
}

/** What somebody finds in their newest conversation. */
async function newestOf(handle: string) {
  // Asks the server itself, so it tells what has arrived and not what a page shows. The first
  // thread is taken as the newest. With no thread the id falls back to an empty text, and a reply
  // without messages counts as nothing said.
  const person = app.server.as(handle);
  const { threads } = (await person.get("/svc/inq-threads")) as { threads: ThreadRow[] };
  const thread_id = threads[0]?.id ?? "";
  const { messages = [] } = (await person.get("/svc/inq-messages", { thread_id })) as {
    messages?: Message[];
  };
  return { thread_id, said: messages.map(({ body }) => body) };
}

test("what is written from a place without a network arrives with it, and the answer is announced and read", async () => {
  const nok = await app.open({ as: "nok", link: "geo:12.54256,101.93654", notifications: "granted" });
  await press(nok, "place-write");
  await nok.getByTestId("dm-input").waitFor();
  await nok.evaluate("phone.network.offline()");
  await write(nok, "Is the beach open?");
  await write(nok, "At night, I mean");
  await expect.poll(() => nok.getByTestId("dm-waiting").count()).toBe(2);
  // Two messages wait on nok's side, yet the server must hold none; toMatchObject leaves thread_id
  // out of the comparison.
  expect(await newestOf("kai_coffee")).toMatchObject({ said: [] });
  await nok.evaluate("phone.network.online()");
  await expect.poll(() => nok.getByTestId("dm-waiting").count()).toBe(0);
  const { thread_id, said } = await newestOf("kai_coffee");
  // They arrive once each and in the order they were written.
  expect(said).toEqual(["Is the beach open?", "At night, I mean"]);

  // The app goes to the background first, so that the answer has to be announced instead of just
  // appearing in the open conversation.
  await nok.evaluate("phone.app.background()");
  await app.server.as("kai_coffee").post("/svc/inq-send", { thread_id, body: "It never closes" });
  await expect.poll(() => announced(nok)).toEqual(["It never closes"]);
  await nok.evaluate("phone.notifications.tap(phone.notifications.shown()[0].id)");
  await sees(nok, "It never closes");
});

test("who signs out in the middle of a conversation leaves nothing of it for the next person on the phone", async () => {
  const page = await app.open({ as: "nok", screen: "dm", notifications: "granted" });
  await page.getByText("Попугаю отдельный номер").click();
  // The request itself is lost, so the message stays in the phone's queue and never reaches the
  // server.
  app.server.faults.set("/svc/inq-send", { drop: "request" });
  await write(page, "This never went out");
  await page.getByTestId("dm-waiting").waitFor();
  await page.getByTestId("dm-input").fill("This was never sent");
  await page.evaluate("phone.back()");
  // The second step back waits until the conversation has closed, or both could fall on the same
  // screen.
  await page.getByTestId("dm-input").waitFor({ state: "hidden" });
  await page.evaluate("phone.back()");
  await press(page, "menu");
  await press(page, "drawer-sign-out");
  await page.getByText("Выйти", { exact: true }).last().click();
  await press(page, "menu");
  await press(page, "drawer-guest-hint");
  app.server.faults.clear();
  // Emptied while nobody is signed in, so that the sends counted at the end all belong to the time
  // after nok.
  app.server.requests.length = 0;

  await app.signIn(page, "emma");
  // Until emma's phone is registered for notifications, an empty list of them would prove nothing.
  await expect.poll(() => app.server.requests.some(({ path }) => path === "/svc/push-register")).toBe(true);
  const { thread_id } = await newestOf("nui");
  await app.server.as("nui").post("/svc/inq-send", { thread_id, body: "Nok, are you there?" });
  await page.evaluate("phone.back()");
  await press(page, "drawer-tile-dm");
  await page.getByTestId("dm-empty").waitFor();
  expect(await announced(page)).toEqual([]);
  const sent = app.server.requests.filter(({ path }) => path === "/svc/inq-send");
  // This one send was made by the test for nui. The waiting message or the draft, had it survived,
  // would stand beside it.
  expect(sent.map(({ body }) => body["body"])).toEqual(["Nok, are you there?"]);
});
