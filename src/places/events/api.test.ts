/*
 * Checks how the calls of ./api write their queries and what they make of untidy replies, along
 * with two helpers that use the results: the calendar entry and the line about friends. A fake
 * server takes the place of the real one, recording what is asked or giving a set answer, so the
 * schemas run as they do in the app.
 */
import { expect, test, vi } from "vitest";
import { type Answer, fakeServer } from "../../core/testing/fakeServer";
import { calendar } from "../../platform/calendar";
import { links } from "../../platform/links";
import { card, eventsBox, eventsNear, near, rsvp, rsvpFailText, talk } from "./api";
import { friendsLine } from "./data/kinds";
import { toCalendar } from "./data/toCalendar";

test("events are asked for by rounded positions, and without one by time alone", async () => {
  const asked = fakeServer();
  // Edges keep three decimals, so 13.70001 is sent as 13.700; positions keep four.
  await eventsBox({ s: 13.70001, w: 100.5, n: 13.8, e: 100.6 });
  await eventsNear(13.7, 100.5, 1);
  await near({ lat: 13.7, lon: 100.5 }, 300, "country", null);
  // Without a position, radius and scope are left out as well, though both are passed. The times
  // become whole numbers: 1.5 is sent as 2.
  await near(null, 300, "country", { from: 1.5, to: 3 });
  expect(asked.map(({ path }) => path)).toEqual([
    "/events-box?bbox=13.700%2C100.500%2C13.800%2C100.600",
    "/events-near?lat=13.7000&lon=100.5000&r=1",
    "/events-near?lang=ru&lat=13.7000&lon=100.5000&r=300&scope=country",
    "/events-near?lang=ru&from=2&to=3",
  ]);
});

const EVENT = { id: "a", lat: 12.5, lon: 101.9, kind: "rave", title: "A", startsAt: 1000 };
/**
 * Two flaws on purpose: the end at 900 comes before the start at 1000, and the person has no
 * handle, which EventPerson requires.
 */
const CARD = { event: { ...EVENT, endsAt: 900, tz: "Mars/Olympus" }, me: null, people: [{ name: "nobody" }] };

test("an end before the start is none, and whoever has marked too many events is told how many", async () => {
  // The fake server reads this variable at each request, so assigning to it changes the next
  // reply.
  let answer: Answer = { json: CARD };
  fakeServer(() => answer);
  const shown = await card("a");
  expect(shown).toMatchObject({ event: { title: "A", endsAt: undefined }, people: [] });
  answer = { json: { error: "rsvp_cap", cap: 30 } };
  expect(rsvpFailText(await rsvp("a", "going", false))).toContain("30");
  // Valid JSON, but neither a card nor a refusal with a cap, so it must not pass for an accepted
  // answer.
  answer = { json: { ok: true } };
  expect(await rsvp("a", "going", false)).toEqual({ error: "bad_json" });
});

test("a discussion reads from its beginning, in whatever way its times are written", async () => {
  // Three ways to write a moment, in neither order of time nor of id: 3 s as ISO text, 1000 as a
  // number, 2000 as digits in a string.
  const times = { c: "1970-01-01T00:00:03Z", a: 1000, b: "2000" };
  const items = Object.entries(times).map(([id, at]) => ({ id, at, author: { handle: "nui" } }));
  fakeServer(() => ({ json: { items } }));
  expect((await talk("a")).items?.map(({ at }) => at)).toEqual([1000, 2000, 3000]);
});

test("a phone without a calendar gets a file for one", async () => {
  // Both ways fail, so the test also shows that toCalendar does not throw when no app takes the
  // file.
  const insert = vi.spyOn(calendar, "insert").mockRejectedValue(new Error("There is no calendar"));
  const open = vi.spyOn(links, "open").mockRejectedValue(new Error("No app takes it"));
  fakeServer(() => ({ json: CARD }));
  const { event } = await card("a");
  if (event) await toCalendar({ ...event, id: "a&b" });
  // The end at 900 was dropped, so the entry lasts two hours from the start: 1000 + 7,200,000 ms.
  const entry = { startMs: 1000, endMs: 1000 + 2 * 3600_000, place: "12.50000, 101.90000" };
  expect(insert).toHaveBeenCalledWith(expect.objectContaining(entry));
  // The "&" in the id has to arrive encoded, or it would begin another parameter.
  expect(open).toHaveBeenCalledWith(expect.stringMatching(/event-ics\?id=a%26b$/));
});

test("friends are named, and the others counted", () => {
  // `friendsN` includes those named: 2 of 2 leave nobody to count, 5 less the 2 named leave 3.
  const friends = [{ handle: "nui" }, { handle: "anton" }];
  expect(friendsLine({ friends, friendsN: 2 })).toBe("@nui, @anton");
  expect(friendsLine({ friends, friendsN: 5 })).toBe("@nui, @anton и ещё 3");
});
