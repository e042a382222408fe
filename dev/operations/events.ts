// Announcing and finding events, answers, discussions and invitations.
import type * as api from "../../src/places/events/api.ts";
import { badRequest, type Call, type Operations, Reply, type ReplyOf } from "../operation.ts";
import {
  type Account,
  accountBy,
  accountOf,
  identified,
  once,
  signedIn,
  takeOne,
} from "../people/accounts.ts";
import { awaitApproval } from "../people/approvals.ts";
import { hasBlocked } from "../people/blocks.ts";
import { notify } from "../people/push.ts";
import {
  allEvents,
  datesOf,
  type Event,
  eventsOf,
  friendsOf,
  isOver,
  isRepeat,
  isUpcoming,
  tellGuests,
  withNext,
} from "../places/events.ts";
import { boxOf, langOf, positionIn, positionOf } from "../query.ts";
import { distanceM } from "../region/geo.ts";
import * as region from "../region/region.ts";
import type { World } from "../world.ts";

const HOUR_MS = 3600_000;
/**
 * Announcements one account may make in a day. A repeated event takes one of them, however many
 * dates it has.
 */
const A_DAY = 5;
/**
 * How many events that are not over one account may have; the dates of a series count together as
 * one.
 */
const AT_ONCE = 20;
/**
 * How many upcoming events one person may have an answer on.
 */
const MARKS = 30;
const REMARKS_A_DAY = 60;
const INVITATIONS_A_DAY = 30;
/**
 * A longer title is cut to this, not refused.
 */
const TITLE_CHARS = 120;
/** Whoever has driven less is a stranger: a moderator looks at what they announce. */
const KNOWN_KM = 100;

/**
 * A kind that is not listed here is still accepted; its row just has no kindName.
 */
const KIND_NAMES: Readonly<Record<string, region.Names>> = {
  breakfast: { ru: "Деловой завтрак", en: "Business breakfast", th: "อาหารเช้าคุยธุรกิจ" },
  meetup: { ru: "Встреча", en: "Meetup", th: "นัดพบ" },
  lecture: { ru: "Лекция", en: "Talk", th: "บรรยาย" },
  party: { ru: "Вечеринка", en: "Party", th: "ปาร์ตี้" },
  fair: { ru: "Ярмарка", en: "Fair", th: "ตลาดนัด" },
  sport: { ru: "Спорт", en: "Sport", th: "กีฬา" },
  other: { ru: "Другое", en: "Other", th: "อื่น ๆ" },
};
/**
 * The index is the number of days ahead, 0 or 1, as daysOf finds it.
 */
const REL = {
  ru: ["сегодня", "завтра"],
  en: ["today", "tomorrow"],
  th: ["วันนี้", "พรุ่งนี้"],
} as const;

/**
 * Built on the host the caller itself used, so that the link can be opened from the same device.
 * Without a poster there is no link.
 */
const posterUrl = ({ headers }: Call, id: string | undefined): string | undefined =>
  id && `http://${headers.host ?? "trovik.test"}/ph/${id}`;

/** What the app knows of every event alike. */
const infoOf = (call: Call, event: Event, distKm?: number): api.EventInfo => ({
  id: event.id,
  poiId: event.poiId ?? undefined,
  lat: event.lat,
  lon: event.lon,
  kind: event.kind,
  title: event.title,
  descr: event.descr,
  startsAt: event.startsAt,
  endsAt: event.endsAt,
  tz: event.tz,
  contact: event.contact,
  lang: event.lang,
  onBehalf: event.onBehalf,
  seriesId: event.seriesId,
  repeat: event.repeat,
  poster: posterUrl(call, event.poster),
  distKm,
});

const meOf = (event: Event, who: Account | null) => (who ? event.answers.get(who.id) : undefined);
/**
 * Counts hidden guests too, unlike shownOf, so a total can be higher than the number of people
 * named.
 */
const countOf = ({ answers }: Event, wanted: string): number =>
  [...answers.values()].filter(({ state }) => state === wanted).length;

/** Those who come and want it to be known. */
const shownOf = (world: World, { answers }: Event) =>
  [...answers].flatMap(([id, { state, showMe }]) => {
    // Left out are those who did not ask to be shown, those whose account is gone, and those
    // without a handle to be shown by.
    const account = showMe ? accountBy(world, "id", id) : null;
    return account?.handle ? { account, state } : [];
  });
const asPerson = ({ account, state }: ReturnType<typeof shownOf>[number]): api.EventPerson => ({
  handle: account.handle,
  name: account.name,
  state,
});

/**
 * The card as one account sees it. The people shown are split by whom that account follows, so
 * each stands in exactly one of the two lists, while the totals cover hidden guests as well. Of 5
 * going with 2 hidden, the card says 5 and names 3.
 */
function cardOf(call: Call, event: Event, me: Account): ReplyOf<typeof api.card> {
  const people = shownOf(call.world, event);
  return {
    event: {
      ...infoOf(call, event),
      going: countOf(event, "going"),
      maybe: countOf(event, "maybe"),
      ended: isOver(call.world, event),
      mine: event.by === me.id,
      status: event.status,
    },
    me: meOf(event, me),
    friends: people.filter(({ account }) => me.follows.has(account.id)).map(asPerson),
    people: people.filter(({ account }) => !me.follows.has(account.id)).map(asPerson),
  };
}

/** Null for who may not know of it. */
function eventFor({ world, body }: Call, me: Account): Event | null {
  const event = eventsOf(world).get(String(body["id"]));
  // Pending and rejected events exist for their announcer alone. Callers answer "not_found" both
  // for these and for an unknown id, so a stranger cannot tell the two apart.
  const isPublic = event?.status === "live" || event?.status === "cancelled";
  return event && (isPublic || event.by === me.id) ? event : null;
}

/**
 * One line of the day list. Unlike the card it needs no sign-in: without an account, `me` is
 * simply missing.
 */
function rowOf(call: Call, event: Event, lang: region.Lang, distKm: number | undefined): api.EventRow {
  const { id, kind, title, descr, price, contact, seriesId, repeat, poiId, lat, lon, tz } = event;
  // Shown in the zone of the event, not of the reader, since guests need the hour on the spot. The
  // h23 cycle writes midnight as 00:00, not 24:00.
  const time = (atMs: number) =>
    new Intl.DateTimeFormat(lang, {
      hour: "2-digit",
      minute: "2-digit",
      hourCycle: "h23",
      timeZone: tz,
    }).format(atMs);
  // A known point lends its name, otherwise the locality around the coordinates does. An event
  // with a scope shows that instead, and this text is dropped below.
  const place = poiId ? region.pointById(poiId)?.name[lang] : region.adminAt(lat, lon).locality?.name[lang];
  return {
    id,
    kind,
    kindName: KIND_NAMES[kind]?.[lang],
    title,
    descr,
    poster: posterUrl(call, event.poster),
    price,
    contact,
    lang: event.lang,
    seriesId,
    repeat,
    place: {
      poiId: poiId ?? undefined,
      lat,
      lon,
      distKm,
      text: event.scope ? undefined : place,
      scope: event.scope,
    },
    when: {
      startsAt: event.startsAt,
      endsAt: event.endsAt,
      tz,
      timeLabel: time(event.startsAt),
      endLabel: time(event.endsAt),
    },
    source: event.source ? { name: event.source, out: `/event-out/${encodeURIComponent(id)}` } : undefined,
    counts: { going: countOf(event, "going"), maybe: countOf(event, "maybe") },
    me: meOf(event, accountOf(call)),
  };
}

/**
 * Swedish short dates read year-month-day, such as 2025-05-04, which makes a key that does not
 * depend on the reader's language. The zone decides the day: 23:00 UTC is already the next day in
 * Bangkok.
 */
const dayKeyOf = (atMs: number, tz: string): string =>
  new Intl.DateTimeFormat("sv", { dateStyle: "short", timeZone: tz }).format(atMs);

/**
 * Groups events by the calendar day on which they start in their own zone. The map keeps the order
 * in which days first turn up, so days and rows follow the order of what was found.
 */
function daysOf(call: Call, found: readonly Found[], lang: region.Lang): api.EventDay[] {
  const { world } = call;
  const days = new Map<string, api.EventDay & { items: api.EventRow[] }>();
  for (const { event, distKm } of found) {
    const { startsAt, tz } = event;
    const dayKey = dayKeyOf(startsAt, tz);
    // Compares calendar days, not hours: at 23:30, an event at 00:30 is "tomorrow" though an hour
    // away. Neither 0 nor 1 matching gives undefined, and the label stays empty.
    const ahead = [0, 1].find((n) => dayKeyOf(world.nowMs() + n * 24 * HOUR_MS, tz) === dayKey);
    // The label is made for the first event of a day; later ones join the same entry.
    const day = days.get(dayKey) ?? {
      dayKey,
      dayLabel: new Intl.DateTimeFormat(lang, {
        weekday: "long",
        day: "numeric",
        month: "long",
        timeZone: tz,
      }).format(startsAt),
      rel: ahead === undefined ? "" : REL[lang][ahead],
      items: [],
    };
    days.set(dayKey, day);
    day.items.push(rowOf(call, event, lang, distKm));
  }
  return [...days.values()];
}

/**
 * An upcoming event with its distance, which is undefined when the query names no position.
 */
interface Found {
  event: Event;
  distKm: number | undefined;
}

/**
 * Finds upcoming events by time window and radius. Both are optional: a missing radius is
 * infinite, and without a position no distance exists, so the radius then leaves nothing out.
 */
function foundBy({ world, query }: Call): Found[] {
  const at = positionOf(query);
  const r = Number(query.get("r") ?? Number.POSITIVE_INFINITY);
  // A missing bound becomes 0, as Number(null) is 0. The filter below reads a `to` of 0 as no
  // window at all, so `from` counts only together with `to`.
  const [from, to] = [query.get("from"), query.get("to")].map(Number);
  // An event fits when it overlaps the window, not just when it starts inside. For 100 to 200, one
  // from 50 to 101 is in, and one that starts at 200 is out.
  return allEvents(world)
    .filter((event) => isUpcoming(world, event))
    .filter(({ startsAt, endsAt }) => !to || (startsAt < to && endsAt > (from ?? 0)))
    .map((event) => {
      // Metres to kilometres. Without a position the result is null, which the next line turns
      // into undefined, the form the radius filter lets through.
      const awayKm = at && distanceM(at.lat, at.lon, event.lat, event.lon) / 1000;
      return { event, distKm: awayKm === null ? undefined : awayKm };
    })
    .filter(({ distKm }) => distKm === undefined || distKm <= r);
}

/**
 * Anything but text counts as empty. Trimming comes before the cut, so spaces in front do not use
 * up the length.
 */
const textIn = (body: Call["body"], field: string, most: number): string =>
  typeof body[field] === "string" ? body[field].trim().slice(0, most) : "";

/**
 * Checks and stores an announcement with all its dates. The checks run from cheap to costly: form,
 * title, time, repeated request, and last the limits, so that a refused or repeated request uses
 * up nothing of the day's allowance.
 */
function announce(call: Call, me: Account): ReplyOf<typeof api.eventCreate> | Reply {
  const { world, body } = call;
  const at = positionIn(body);
  const [startsAt, endsAt] = [Number(body["startsAt"]), Number(body["endsAt"])];
  // Written as a negation on purpose: a missing or unreadable time is NaN, every comparison with
  // it is false, and so it is refused here. The test endsAt <= startsAt would let it through.
  if (!at || !(endsAt > startsAt)) return badRequest("bad_event");
  const title = textIn(body, "title", TITLE_CHARS);
  if (title.length < 3) return { error: "title_required" };
  // A whole day has begun at midnight.
  if (endsAt < world.nowMs() || startsAt < world.nowMs() - 24 * HOUR_MS) return { error: "bad_start" };
  // Cancelled events do not count, so the same event can be announced again after a cancellation.
  // Pending and rejected ones do.
  const own = allEvents(world).filter((event) => event.by === me.id && event.status !== "cancelled");
  const poiId = textIn(body, "poiId", 100) || null;
  // Same title, start and place means the request was sent twice. It gets a success with `exists`
  // set, and nothing new is stored.
  const same = own.find(
    (event) => event.title === title && event.startsAt === startsAt && event.poiId === poiId,
  );
  if (same) return { ok: true, exists: true, pending: same.status === "pending" };
  // Dates of a series share its id, so the set below counts eight weekly dates as one of the
  // twenty.
  const upcoming = own.filter((event) => !isOver(world, event)).map(({ seriesId, id }) => seriesId ?? id);
  if (new Set(upcoming).size >= AT_ONCE) return { error: "future_cap", cap: AT_ONCE };
  // Stands last because it takes one from the allowance.
  if (!takeOne(world, me, "events", A_DAY)) return { error: "day_cap", cap: A_DAY };

  // The type is just a claim about what a phone sent, so both values are checked again where they
  // are used.
  const { every, count } = (body["repeat"] ?? {}) as { every?: unknown; count?: unknown };
  const isKnown = me.kmTotal >= KNOWN_KM;
  // The optional texts with their greatest lengths. An empty one is left out altogether, so the
  // event lacks the field instead of carrying an empty text.
  const words = Object.fromEntries(
    Object.entries({ descr: 2000, contact: 200, onBehalf: 120 }).flatMap(([field, most]) => {
      const text = textIn(body, field, most);
      return text ? [[field, text]] : [];
    }),
  );
  // Spreads one announcement into its dates. An unknown rhythm counts as no repeat. A count that
  // is missing, zero or unreadable becomes 1, and 20 becomes 8.
  const dates = datesOf(
    {
      ...words,
      ...at,
      poiId,
      kind: String(body["kind"]),
      title,
      startsAt,
      endsAt,
      tz: textIn(body, "tz", 60) || "Asia/Bangkok",
      lang: langOf(String(body["lang"])),
      by: me.id,
      status: isKnown ? "live" : "pending",
    },
    isRepeat(every) ? every : undefined,
    Math.min(8, Number(count) || 1),
  );
  // Stored before any approval, so the announcer finds the pending event among their own at once.
  for (const event of dates) eventsOf(world).put(event);
  if (!isKnown) {
    // One decision covers all dates: a series of four waits as a single entry under its title and
    // becomes live or rejected together. The note is kept when there is one.
    awaitApproval(world, title, (isApproved, note) => {
      for (const event of dates) {
        event.status = isApproved ? "live" : "rejected";
        if (note) event.modNote = note;
      }
    });
  }
  return { ok: true, exists: false, pending: !isKnown };
}

/** What only whoever announced it may do. */
const ofOwn = (change: (call: Call, events: Event[], me: Account) => void) =>
  signedIn((call, me) => {
    // Wraps a change that the announcer alone may make. An unknown event gives null here, whose
    // missing `by` differs from any id, so it gets the same "not_found" as somebody else's event.
    const event = eventFor(call, me);
    if (event?.by !== me.id) return { error: "not_found" };
    // The series flag of the request decides which dates the change receives: this one, or the
    // later ones with it.
    change(call, withNext(call.world, event, call.body["series"]), me);
    return {};
  });

/**
 * The request names just the remark, so every event's talk is searched. The event is returned too,
 * because its announcer may delete remarks as well as their author.
 */
const remarkFor = ({ world, body }: Call) => {
  for (const event of allEvents(world)) {
    const remark = event.talk.find(({ id }) => id === body["commentId"]);
    if (remark) return { event, remark };
  }
  return null;
};

/** As a calendar writes moments. */
const stamp = (atMs: number): string => new Date(atMs).toISOString().replace(/[-:]|\.\d+/g, "");
/**
 * Backslash, semicolon and comma have a meaning in calendar text. They are escaped in one pass, so
 * added backslashes are not escaped again; line breaks follow for the same reason. "Food; music"
 * becomes "Food\; music".
 */
const escaped = (text: string): string => text.replace(/[\\;,]/g, "\\$&").replaceAll("\n", "\\n");

const remarkOnce = once((call, me) => {
  const { world, body } = call;
  // Looked up again here, since this function gets the request and not the event its caller had
  // found.
  const event = eventFor(call, me);
  if (!event) return { error: "not_found" };
  if (!takeOne(world, me, "remarks", REMARKS_A_DAY)) return { error: "day_cap" };
  event.talk.push({
    id: crypto.randomUUID(),
    by: me.id,
    body: textIn(body, "body", 500),
    atMs: world.nowMs(),
  });
  // The announcer and all who have written, each once however many remarks they left. The sender
  // is among them by now and is skipped below.
  const readers = new Set([event.by, ...event.talk.map(({ by }) => by)]);
  for (const id of readers) {
    // The sender needs no message about their own words, and a reader whose account is gone is
    // passed over.
    const reader = id === me.id ? null : accountBy(world, "id", id);
    if (reader) notify(world, reader, { kind: "ev_talk", event_id: event.id });
  }
  return {};
});

export const events = {
  "GET /events-box": ({ world, query }): ReplyOf<typeof api.eventsBox> | Reply => {
    const box = boxOf(query);
    return box
      ? { items: eventsOf(world).in(box, (event) => isUpcoming(world, event)) }
      : badRequest("bad_box");
  },
  /** By day where a language is asked for. */
  "GET /events-near": (call): ReplyOf<typeof api.near> | ReplyOf<typeof api.eventsNear> => {
    const lang = call.query.get("lang");
    const found = foundBy(call);
    if (lang) {
      // Rounded to 0.1 km after the radius has been applied: with a radius of 5, an event at 5.04
      // km is already out, though it would read as 5.
      const rounded = found.map(({ event, distKm }) => ({
        event,
        distKm: distKm === undefined ? undefined : Math.round(distKm * 10) / 10,
      }));
      return { days: daysOf(call, rounded, langOf(lang)) };
    }
    // Without a language there is nothing to label days in, so the plain list goes out with exact
    // distances.
    return { items: found.map(({ event, distKm }) => infoOf(call, event, distKm)) };
  },
  "POST /svc/event-create": signedIn(announce),
  "POST /svc/event-cancel": ofOwn(({ world }, dates, me) => {
    for (const event of dates) {
      // Has to come before the status changes: cancelling again then finds nothing live and tells
      // nobody a second time. Dates still pending are cancelled in silence.
      if (event.status === "live") tellGuests(world, event, "ev_cancel", me.id);
      event.status = "cancelled";
    }
  }),
  "POST /svc/event-delete": ofOwn(({ world }, dates, me) => {
    for (const event of dates) {
      // Guests are told while the event still exists. To them a deletion reads like a
      // cancellation.
      if (isUpcoming(world, event)) tellGuests(world, event, "ev_cancel", me.id);
      eventsOf(world).remove(event.id);
    }
  }),
  "POST /svc/events-mine": identified(
    (call, { id }): ReplyOf<typeof api.eventsMine> => ({
      items: allEvents(call.world)
        .filter(({ by }) => by === id)
        .map((event) => ({ ...infoOf(call, event), status: event.status, modNote: event.modNote })),
    }),
  ),
  "POST /svc/event-card": identified((call, me): ReplyOf<typeof api.card> => {
    const event = eventFor(call, me);
    return event ? cardOf(call, event, me) : { error: "not_found" };
  }),
  "POST /svc/event-rsvp": signedIn((call, me): ReplyOf<typeof api.rsvp> | Reply => {
    const { world, body } = call;
    const event = eventFor(call, me);
    // eventFor lets cancelled events through so that their card can still be opened, but they take
    // no answers.
    if (!event || event.status === "cancelled") return { error: "not_found" };
    if (isOver(world, event)) return { error: "ended" };
    const { state, showMe } = body;
    // Withdrawing stands before the limit, so it works for someone who has reached it.
    if (state === "none") {
      event.answers.delete(me.id);
      return cardOf(call, event, me);
    }
    if (state !== "going" && state !== "maybe") return badRequest("bad_state");
    // Past events free their places, as just the upcoming ones count.
    const marked = allEvents(world).filter((its) => isUpcoming(world, its) && its.answers.has(me.id));
    // Changing an answer is allowed at the limit: with 30 marked, "going" can still become
    // "maybe", but a 31st event is refused.
    if (!event.answers.has(me.id) && marked.length >= MARKS) return { error: "rsvp_cap", cap: MARKS };
    // Guests stay hidden unless the phone sends a literal true.
    event.answers.set(me.id, { state, showMe: showMe === true });
    return cardOf(call, event, me);
  }),
  "POST /svc/event-invitable": signedIn((call, me): ReplyOf<typeof api.invitable> => {
    const event = eventFor(call, me);
    if (!event) return { error: "not_found" };
    if (!isUpcoming(call.world, event)) return { error: "ended" };
    // The same test for blocks as in the invitation itself; if they differed, the list would offer
    // people whom the invitation then skips.
    const people = friendsOf(call.world, me).filter(({ id }) => !hasBlocked(call.world, id, me.id));
    return {
      people: people.map(({ id, handle, name }) => ({ handle, name, invited: event.invited.has(id) })),
    };
  }),
  "POST /svc/event-invite": signedIn((call, me): ReplyOf<typeof api.invite> => {
    const { world, body } = call;
    const event = eventFor(call, me);
    if (!event) return { error: "not_found" };
    if (!isUpcoming(world, event)) return { error: "ended" };
    const handles = Array.isArray(body["handles"]) ? body["handles"] : [];
    // Handles that belong to no friend are passed over without an error. So are people already
    // invited, which keeps the first inviter on record and spares them a second message.
    const guests = friendsOf(world, me).filter(
      ({ id, handle }) => handles.includes(handle) && !event.invited.has(id) && !hasBlocked(world, id, me.id),
    );
    let sent = 0;
    for (const guest of guests) {
      // Taken for each guest in turn, so the limit can strike midway. With 2 left and 5 guests,
      // two are invited and stay so, and the answer is the error instead of a number.
      if (!takeOne(world, me, "invitations", INVITATIONS_A_DAY)) return { error: "invite_cap" };
      event.invited.set(guest.id, me.id);
      notify(world, guest, { kind: "ev_invite", event_id: event.id });
      sent++;
    }
    return { sent };
  }),
  "POST /svc/event-invites": signedIn(
    (call, { id }): ReplyOf<typeof api.myInvites> => ({
      items: allEvents(call.world)
        .filter(
          (event) =>
            isUpcoming(call.world, event) &&
            event.invited.has(id) &&
            !event.dismissed.has(id) &&
            !event.answers.has(id),
        )
        .map((event) => {
          // The map leads from guest to inviter. If that account is gone, the invitation still
          // shows, without a sender.
          const from = accountBy(call.world, "id", event.invited.get(id));
          return {
            ...infoOf(call, event),
            from: from ? { name: from.name, handle: from.handle } : undefined,
          };
        }),
    }),
  ),
  "POST /svc/event-invite-dismiss": signedIn((call, me) => {
    // An event this person may not see is ignored, and the answer is the same either way.
    eventFor(call, me)?.dismissed.add(me.id);
    return {};
  }),
  "POST /svc/events-friends": signedIn(
    (call, me): ReplyOf<typeof api.friends> => ({
      items: allEvents(call.world).flatMap((event) => {
        if (!isUpcoming(call.world, event)) return [];
        // Takes those who are going, let it be known and are followed by the caller. A friend who
        // stays hidden is not given away here.
        const going = shownOf(call.world, event).filter(
          ({ account, state }) => state === "going" && me.follows.has(account.id),
        );
        if (going.length === 0) return [];
        // Three handles at most, while friendsN counts all: with five friends going, three are
        // named and the number is 5.
        const friends = going.slice(0, 3).map(({ account: { handle } }) => ({ handle }));
        return { ...infoOf(call, event), friends, friendsN: going.length };
      }),
    }),
  ),
  "POST /svc/event-talk": identified((call, me): ReplyOf<typeof api.talk> => {
    const event = eventFor(call, me);
    if (!event) return { error: "not_found" };
    return {
      items: event.talk.map(({ id, by, body, atMs }) => {
        // Remarks outlive their author's account; they then show an empty handle and no name.
        const { handle = "", name } = accountBy(call.world, "id", by) ?? {};
        // The same two people whom the deletion below accepts: the remark's author and the event's
        // announcer.
        return { id, author: { handle, name }, at: atMs, body, canDelete: [by, event.by].includes(me.id) };
      }),
    };
  }),
  "POST /svc/event-talk-post": signedIn((call, me) => {
    const event = eventFor(call, me);
    if (!event) return { error: "not_found" };
    if (!isUpcoming(call.world, event)) return { error: "ended" };
    if (!me.handle) return { error: "handle_required" };
    // An empty remark is refused before remarkOnce, where the daily allowance is taken.
    return textIn(call.body, "body", 500) ? remarkOnce(call, me) : { error: "empty" };
  }),
  "POST /svc/event-talk-delete": signedIn((call, me) => {
    const found = remarkFor(call);
    // One error for a missing remark and for one that is not the caller's to delete.
    if (!found || ![found.remark.by, found.event.by].includes(me.id)) return { error: "not_found" };
    found.event.talk = found.event.talk.filter((remark) => remark !== found.remark);
    return {};
  }),
  "GET /event-ics": ({ world, query }) => {
    const event = eventsOf(world).get(String(query.get("id")));
    // Nobody's identity is looked at here, so live events alone are given out, and even the
    // announcer gets no file for a pending one.
    if (event?.status !== "live") return new Reply(404, { error: "not_found" });
    // The moments are in UTC, such as 20250504T100000Z, so the file needs no description of a time
    // zone.
    const lines = [
      "BEGIN:VCALENDAR",
      "VERSION:2.0",
      "PRODID:-//Trovik//Events//EN",
      "BEGIN:VEVENT",
      `UID:${event.id}`,
      `DTSTAMP:${stamp(world.nowMs())}`,
      `DTSTART:${stamp(event.startsAt)}`,
      `DTEND:${stamp(event.endsAt)}`,
      `SUMMARY:${escaped(event.title)}`,
      "END:VEVENT",
      "END:VCALENDAR",
    ];
    // Calendar files end each line, the last one too, with both carriage return and line feed.
    return new Reply(200, `${lines.join("\r\n")}\r\n`, "text/calendar");
  },
  "GET /event-out/": ({ rest }) => new Reply(200, `The page of ${rest} elsewhere`, "text/plain"),
} satisfies Operations;
