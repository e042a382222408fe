// Events that people hold at places of the region: who announced them, who comes, what is said, who was invited.

import { view } from "../media/pictures.ts";
import { type Account, accountBy, accountsOf } from "../people/accounts.ts";
import { notify } from "../people/push.ts";
import { chance } from "../region/make/chance.ts";
import * as region from "../region/region.ts";
import { Spots } from "../region/spots.ts";
import { inWorld, type World } from "../world.ts";

export interface Answer {
  state: "going" | "maybe";
  showMe: boolean;
}

interface Remark {
  id: string;
  /** An account's id. */
  by: string;
  body: string;
  atMs: number;
}

export interface Event {
  id: string;
  poiId: string | null;
  lat: number;
  lon: number;
  kind: string;
  title: string;
  descr?: string;
  startsAt: number;
  endsAt: number;
  tz: string;
  lang: region.Lang;
  contact?: string;
  onBehalf?: string;
  price?: string;
  /** The id of a picture. */
  poster?: string;
  /** Where it was found; nobody here announced it. */
  source?: string;
  /** Why it has no place. */
  scope?: "online" | "tbd";
  seriesId?: string;
  repeat?: Repeat;
  /** An account's id. */
  by: string;
  status: "pending" | "live" | "rejected" | "cancelled";
  modNote?: string;
  /** By account, as all below. */
  answers: Map<string, Answer>;
  /** Who invited them. */
  invited: Map<string, string>;
  /** Who wants to hear no more of their invitation. */
  dismissed: Set<string>;
  talk: Remark[];
  reminded: Set<string>;
}

const HOUR_MS = 3600_000;
const DAY_MS = 24 * HOUR_MS;

/** How far the clocks of a zone are ahead of those of Greenwich. */
function offsetMs(zone: string, atMs: number): number {
  const parts = new Intl.DateTimeFormat("en", {
    timeZone: zone,
    hourCycle: "h23",
    year: "numeric",
    month: "numeric",
    day: "numeric",
    hour: "numeric",
    minute: "numeric",
  }).formatToParts(atMs);
  const [year = 0, month = 1, day, hour, minute] = ["year", "month", "day", "hour", "minute"].map((type) =>
    Number(parts.find((part) => part.type === type)?.value),
  );
  return Date.UTC(year, month - 1, day, hour, minute) - Math.floor(atMs / 60_000) * 60_000;
}

/** The same hour of the clock so many days later. */
function daysLater(atMs: number, days: number, zone: string): number {
  const later = atMs + days * DAY_MS;
  return later + offsetMs(zone, atMs) - offsetMs(zone, later);
}

const STEP_DAYS = { day: 1, week: 7, "2week": 14 } as const;
export type Repeat = keyof typeof STEP_DAYS;
export const isRepeat = (step: unknown): step is Repeat => Object.hasOwn(STEP_DAYS, String(step));

type NewEvent = Omit<Event, "id" | "answers" | "invited" | "dismissed" | "talk" | "reminded">;

/** One for each date. */
export function datesOf(event: NewEvent, repeat: Repeat | undefined, count: number): Event[] {
  const seriesId = `series-${crypto.randomUUID().slice(0, 8)}`;
  return Array.from({ length: repeat ? count : 1 }, (_, n) => {
    const days = repeat ? n * STEP_DAYS[repeat] : 0;
    return {
      ...event,
      ...(repeat && { seriesId, repeat }),
      id: `event:${crypto.randomUUID().slice(0, 8)}`,
      startsAt: daysLater(event.startsAt, days, event.tz),
      endsAt: daysLater(event.endsAt, days, event.tz),
      answers: new Map(),
      invited: new Map(),
      dismissed: new Set(),
      talk: [],
      reminded: new Set(),
    };
  });
}

const ZONE = "Asia/Bangkok";

/** What, where, in how many days, from when to when, and who says so. */
const ANNOUNCED: readonly (Pick<Event, "kind" | "poiId" | "lang" | "title"> & {
  by: string;
  day: number;
  from: number;
  hours: number;
} & Partial<Event>)[] = [
  {
    kind: "meetup",
    poiId: "two-moons-bay",
    lang: "ru",
    title: "Закат с гитарой",
    by: "anton",
    day: 0,
    from: 18,
    hours: 3,
    descr: "Гитара одна, песен много. Берите плед и что-нибудь от комаров.",
    poster: view(21),
  },
  {
    kind: "fair",
    poiId: "night-of-kites",
    lang: "th",
    title: "ตลาดนัดว่าวกลางคืน",
    by: "nok",
    day: 1,
    from: 17,
    hours: 5,
    descr: "ว่าว ไฟ และโรตี มาก่อนหกโมงจะได้ที่จอดรถ",
    price: "ฟรี",
  },
  {
    kind: "sport",
    poiId: "bat-park",
    lang: "en",
    title: "Morning run around the park",
    by: "emma",
    day: 1,
    from: 6,
    hours: 1,
    descr: "Two slow laps, then breakfast. Nobody is left behind.",
  },
  {
    kind: "lecture",
    poiId: "museum-of-nets",
    lang: "en",
    title: "How nets were dyed with bark",
    by: "emma",
    day: 2,
    from: 15,
    hours: 2,
    descr:
      "Before nylon, every net on this coast was brown: boiled for a night with the bark of mangroves, dried on the sand, and boiled again after each full moon. Old Mr Somchai still has his father's kettle, and will light the fire.",
    contact: "museum@example.com",
    price: "฿80",
    poster: view(34),
  },
  {
    kind: "breakfast",
    poiId: "mother-of-pearl-shore",
    lang: "ru",
    title: "Завтрак для тех, у кого здесь дело",
    by: "anton",
    day: 3,
    from: 8,
    hours: 2,
    contact: "@anton",
  },
  {
    kind: "party",
    poiId: "singing-sand",
    lang: "th",
    title: "ดนตรีริมหาด",
    by: "nok",
    day: 0,
    from: 20,
    hours: 4,
    poster: view(55),
  },
  {
    kind: "other",
    poiId: "four-hundred-pines",
    lang: "en",
    title: "Beach clean-up, gloves provided",
    by: "emma",
    day: 4,
    from: 9,
    hours: 3,
    source: "Coast Weekly",
  },
];

/** At that hour of the clocks there, a day later if it is over by now: the last one of today goes on until midnight. */
function startOf(nowMs: number, day: number, hour: number, hours: number): number {
  const midnight = Math.floor((nowMs + 7 * HOUR_MS) / DAY_MS) * DAY_MS - 7 * HOUR_MS;
  const atMs = midnight + day * DAY_MS + hour * HOUR_MS;
  return atMs + hours * HOUR_MS > nowMs ? atMs : atMs + DAY_MS;
}

export const eventsOf = inWorld((world) => {
  const all = ANNOUNCED.map(({ by, day, from, hours, ...words }, n): Event => {
    const point = region.pointById(words.poiId ?? "");
    if (!point) throw new Error(`There is no ${words.poiId}`);
    const startsAt = startOf(world.nowMs(), day, from, hours);
    const { lat, lon } = point;
    const times = { startsAt, endsAt: startsAt + hours * HOUR_MS, tz: ZONE };
    const [event] = datesOf({ ...words, ...times, lat, lon, by: `u-${by}`, status: "live" }, undefined, 1);
    if (!event) throw new Error("An event has a date");
    const draw = chance(`who comes to ${words.title}`);
    for (const { handle } of draw.shuffled(region.people()).slice(0, draw.int(2, 9))) {
      if (handle === "nok") continue;
      event.answers.set(`u-${handle}`, {
        state: draw.next() < 0.6 ? "going" : "maybe",
        showMe: draw.next() < 0.7,
      });
    }
    return { ...event, id: `event:${n}` };
  });
  world.onTime(() => remind(world));
  return new Spots(all);
});

export const allEvents = (world: World): Event[] =>
  eventsOf(world)
    .in({ s: -90, w: -180, n: 90, e: 180 })
    .sort((a, b) => a.startsAt - b.startsAt);

export const isOver = (world: World, { endsAt }: Event): boolean => endsAt <= world.nowMs();
export const isUpcoming = (world: World, event: Event): boolean =>
  event.status === "live" && !isOver(world, event);

/** This date alone, or with it all that follow. */
export const withNext = (world: World, event: Event, series: unknown): Event[] =>
  series === true && event.seriesId
    ? allEvents(world).filter(
        ({ seriesId, startsAt }) => seriesId === event.seriesId && startsAt >= event.startsAt,
      )
    : [event];

/** Tells those who come, but not whoever did what there is to tell. */
export function tellGuests(world: World, event: Event, kind: string, but: string | null = null): void {
  for (const [id, { state }] of event.answers) {
    const account = accountBy(world, "id", id);
    if (account && id !== but && (state === "going" || kind === "ev_cancel"))
      notify(world, account, { kind, event_id: event.id });
  }
}

/** So long before the start each reminder comes. */
const REMINDERS = [
  { kind: "ev_day", beforeMs: 24 * HOUR_MS, lastMs: 12 * HOUR_MS },
  { kind: "ev_soon", beforeMs: 2 * HOUR_MS, lastMs: 0 },
];

function remind(world: World): void {
  for (const event of allEvents(world)) {
    const inMs = event.startsAt - world.nowMs();
    for (const { kind, beforeMs, lastMs } of REMINDERS) {
      if (event.status !== "live" || inMs > beforeMs || inMs <= lastMs || event.reminded.has(kind)) continue;
      event.reminded.add(kind);
      tellGuests(world, event, kind);
    }
  }
}

/** Whom both sides follow. */
export const friendsOf = (world: World, me: Account): Account[] =>
  [...new Set(accountsOf(world).values())].filter(
    ({ id, follows }) => me.follows.has(id) && follows.has(me.id),
  );
