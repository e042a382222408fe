/*
 * Two people use the app at once on one server: nok announces a weekly event and anton answers,
 * asks and is told that it is off. Replies are dropped along the way, so what the screens say has
 * to come true without them. Later steps build on the event made at the start, and it is found by
 * its title.
 */
import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import { journey } from "./app.ts";

const app = journey();
const press = (page: Page, id: string) => page.getByTestId(id).tap();
const reads = (page: Page, id: string, text: string | RegExp) =>
  expect.poll(() => page.getByTestId(id).innerText()).toMatch(text);
/** A list has only the rows in sight. */
const TALL = { viewport: { width: 412, height: 4000 } };

test("people announce an event, go there and hear that a date is off, on a line that loses each answer", async () => {
  const { faults } = app.server;
  // The fault has no `times`, so repeated requests lose their replies too, until the path is
  // deleted.
  const lose = (path: string) => faults.set(path, { drop: "reply" });
  const nok = await app.open({ link: "geo:12.54256,101.93654", locale: "en_GB" });
  await press(nok, "event-add");
  await press(nok, "event-form-day-2");
  await press(nok, "event-form-repeat-week");
  await nok.getByTestId("event-form-title").fill("Night market");
  await press(nok, "event-form-send");
  // What a guest wrote waits while they sign in.
  await press(nok, "sign-in-first");
  await app.signIn(nok, "nok");
  // No such hour exists, so the form has to refuse it; 7.30 below, with a dot and one digit, is
  // accepted.
  await nok.getByTestId("event-form-time").fill("25:00");
  await press(nok, "event-form-send");
  await reads(nok, "event-form-said", "Time like 19:30");
  await nok.getByTestId("event-form-time").fill("7.30");
  lose("/svc/event-create");
  await press(nok, "event-form-send");
  await reads(nok, "event-added", "The event is published");
  // More than one entry may carry the title, so later steps take the first.
  const here = nok.getByTestId("event-here").filter({ hasText: "Night market" });
  await expect.poll(() => here.count()).toBeGreaterThan(0);

  const anton = await app.open({ as: "anton", screen: "events", locale: "en_GB" }, undefined, TALL);
  const card = anton.getByTestId("event-card").filter({ hasText: "Night market" }).first();
  lose("/svc/event-rsvp");
  await card.getByTestId("event-going").tap();
  // The space at the end keeps "Going: 10" from passing for 1.
  await expect.poll(() => card.innerText()).toContain("Going: 1 ");
  faults.delete("/svc/event-rsvp");
  // Nobody else learns who comes, unless they say so on the event's page.
  await card.getByTestId("event-maybe").tap();
  await card.getByTestId("event-going").tap();
  await card.getByTestId("event-card-open").tap();
  await anton.getByTestId("event-talk-text").fill("Is there parking?");
  lose("/svc/event-talk-post");
  await press(anton, "event-talk-send");
  await reads(anton, "event-talk", "Discussion · 1");

  await here.first().getByTestId("event-open").tap();
  // A dot does not match a line break, so exactly one line stands between the name and the
  // question.
  await reads(nok, "event-talk", /anton\n.*\nIs there parking/);
  // The name belongs to the question; a second one would mean that the page also tells nok who is
  // coming.
  expect(await nok.getByText("@anton").count()).toBe(1);
  const { items } = (await app.server.as("nok").post("/svc/events-mine")) as {
    items: { id: string; title: string }[];
  };
  const [first] = items.filter(({ title }) => title === "Night market");
  // Goes straight to the server and past both pages, so anton can learn of it only from what the
  // server sends.
  await app.server.as("nok").post("/svc/event-cancel", { id: first?.id });
  const shown = () => anton.evaluate<{ id: string; body: string }[]>("phone.notifications.shown()");
  await expect.poll(shown).toContainEqual(expect.objectContaining({ body: "The event was cancelled" }));
  // The notification's id is made of `ev_` and the event's id, so this also checks which event it
  // speaks of.
  await anton.evaluate(`phone.notifications.tap("ev_${first?.id}")`);
  await reads(anton, "event-status", "cancelled");
  // Looks only inside the event's own page, since cards elsewhere have a button with the same id.
  expect(await anton.getByTestId("event-page-answers").getByTestId("event-going").count()).toBe(0);
});
