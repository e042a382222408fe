import { expect, test } from "vitest";
import type { EventCard, OwnEvent } from "../../src/places/events/api.ts";
import { mailFor } from "../people/push.ts";
import { createStandIn } from "../standIn.ts";

const DAY_MS = 24 * 3600_000;

test("a weekly event keeps its hour when clocks change, and reminds those who come, seen or not", async () => {
  const server = createStandIn();
  const [nok, anton] = [server.as("nok"), server.as("anton")];
  // Its clocks change on the last Sundays of March and October.
  const tz = "Europe/Berlin";
  const startsAt = server.world.nowMs() + 3 * DAY_MS;
  // Eight dates two weeks apart span 7 × 14 = 98 days from first to last.
  await nok.post("/svc/event-create", {
    ...{ lat: 12.5, lon: 101.9, kind: "fair", title: "Night market", tz },
    ...{ startsAt, endsAt: startsAt + 3600_000, repeat: { every: "2week", count: 8 } },
  });
  // The same announcement again, as a retry would send it: eight dates are expected below, not
  // sixteen.
  await nok.post("/svc/event-create", {
    ...{ lat: 12.5, lon: 101.9, kind: "fair", title: "Night market", tz },
    ...{ startsAt, endsAt: startsAt + 3600_000, repeat: { every: "2week", count: 8 } },
  });
  const own = async () =>
    ((await nok.post("/svc/events-mine")) as { items: OwnEvent[] }).items.filter(
      ({ title }) => title === "Night market",
    );
  const dates = await own();
  expect(dates).toHaveLength(8);
  const hour = new Intl.DateTimeFormat("en", { timeStyle: "short", timeZone: tz });
  // One distinct local hour over all dates means that none of them moved with the clocks.
  expect(new Set(dates.map((event) => hour.format(event.startsAt))).size).toBe(1);

  const { id } = dates[0] as OwnEvent;
  await anton.post("/svc/push-register", { token: "antons" });
  await anton.post("/svc/event-rsvp", { id, state: "going", showMe: false });
  // Anton keeps himself hidden, so he counts in the total but appears in neither list.
  const card = (await nok.post("/svc/event-card", { id })) as EventCard;
  expect(card).toMatchObject({ event: { going: 1 }, people: [], friends: [] });
  // 2.25 days of the three pass, which leaves 18 hours to the first date. The second call must not
  // repeat the reminder.
  server.world.passTime(2.25 * 24);
  server.world.passTime();
  await nok.post("/svc/event-cancel", { id, series: false });
  // Index 6 with the series flag ends the seventh and eighth dates; the five between stay live.
  await nok.post("/svc/event-cancel", { id: dates[6]?.id, series: true });
  expect((await own()).map(({ status }) => status === "live")).toEqual([
    false,
    ...Array(5).fill(true),
    false,
    false,
  ]);
  // Three dates were cancelled, but Anton had answered for the first alone, so one notice reaches
  // him.
  expect(mailFor(server.world, "antons").messages.map(({ data }) => data["kind"])).toEqual([
    "ev_day",
    "ev_cancel",
  ]);
});
