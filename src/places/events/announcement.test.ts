/*
 * Checks that an announcement whose request or reply got lost ends up on the server once, and is
 * not confused with a similar one. Each test sends through createAnnouncement to a simulated
 * server that can drop one request or one reply, then reads the user's own events to see what
 * really stands there.
 */
import { beforeEach, expect, test } from "vitest";
import { createServer } from "../../../dev/testing/phone";
import { KEYS } from "../../core/config";
import * as storage from "../../core/kept/storage";
import { emptyPhone } from "../../platform/testing/emptyPhone";
import { createAnnouncement } from "./announcement";
import { eventCancel, eventsMine, type NewEvent } from "./api";

emptyPhone();
let server: ReturnType<typeof createServer>;
// A new server for each test, so neither events nor faults carry over.
beforeEach(async () => {
  server = createServer();
  await storage.set(KEYS.ticket, "ticket-nok");
});

const DAY_MS = 86_400_000;
const startsAt = Date.now() + 2 * DAY_MS;
const yoga: NewEvent = {
  ...{
    poiId: "two-moons-bay",
    lat: 12.54,
    lon: 101.93,
    kind: "sport",
    title: "Yoga",
    descr: null,
    contact: null,
  },
  ...{ startsAt, endsAt: startsAt + 3_600_000, tz: "Asia/Bangkok", lang: "en", onBehalf: null, repeat: null },
};
/**
 * Title and status of each event whose title begins with Yoga, as in "Yoga live", so one
 * comparison covers both.
 */
const own = async () =>
  ((await eventsMine()).items ?? []).flatMap(({ title, status, lat }) =>
    lat > 12.5 && /^Yoga/.test(title) ? [`${title} ${status}`] : [],
  );
/**
 * With "request" the server never hears of the event; with "reply" it has taken it and only the
 * phone does not know. The fault holds for one call.
 */
const lose = (what: "request" | "reply") => server.faults.set("/svc/event-create", { drop: what, times: 1 });

test("one that never arrived is not mistaken for another of that name: elsewhere, or called off", async () => {
  const send = (event: NewEvent) => createAnnouncement().send({ event, isKnown: false });
  // At latitude 12.6 instead of 12.54 this lies more than 6 km away, far beyond the 60 m within
  // which isSame takes two for one.
  await send({ ...yoga, poiId: "bat-park", lat: 12.6 });
  lose("request");
  expect(await send(yoga)).toMatchObject({ error: "net" });
  lose("reply");
  expect(await send(yoga)).toMatchObject({ exists: false });
  const [its] = ((await eventsMine()).items ?? []).filter(({ title, lat }) => title === "Yoga" && lat < 12.6);
  // Once cancelled, it has the same title, time and place as the next one sent, so only its status
  // tells them apart.
  await eventCancel(its?.id ?? "");
  lose("request");
  expect(await send(yoga)).toMatchObject({ error: "net" });
});

test("put in other words after a lost reply, it stands there once", async () => {
  const { send } = createAnnouncement();
  const repeat = { every: "week", count: 4 };
  // The look at the user's own events fails too, so the first send can only report "net" although
  // all four dates were taken.
  server.faults.set("/svc/events-mine", { drop: "request", times: 1 });
  lose("reply");
  expect(await send({ event: { ...yoga, repeat }, isKnown: false })).toMatchObject({ error: "net" });
  expect(await own()).toHaveLength(4);
  await send({ event: { ...yoga, title: "Yoga by the sea" }, isKnown: false });
  expect(await own()).toEqual([expect.stringContaining("Yoga by the sea")]);
});
