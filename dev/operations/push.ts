// Where phones register for messages, and where the simulated ones fetch them.
import type { getPrefs } from "../../src/account/push.ts";
import type { digestPeek, eventPeek, fbAct, fbPeek } from "../../src/app/push/api.ts";
import { badRequest, type Operations, type Reply, type ReplyOf } from "../operation.ts";
import { accountBy, signedIn, takeOne } from "../people/accounts.ts";
import { type Message, mailFor, mutedOf, notify, PREFS, tokensOf } from "../people/push.ts";
import { eventsOf } from "../places/events.ts";
import { langOf } from "../query.ts";
import { previewOf } from "./messages.ts";

/** What drivers are asked in the evening. */
const ASKED = {
  how: {
    ru: "Сегодня вы проехали 64 км. Как вам подсказки на поворотах?",
    en: "You drove 64 km today. How were the turn prompts?",
    th: "วันนี้คุณขับ 64 กม. เสียงบอกทางเป็นอย่างไร",
  },
  marks: { ru: "Отлично|Нормально|Плохо", en: "Great|Fine|Poor", th: "ดีมาก|พอใช้|แย่" },
  tip: {
    ru: "Голос рассказывает и о городах по пути. Знали?",
    en: "The voice also tells of the towns along the way. Did you know?",
    th: "เสียงยังเล่าเรื่องเมืองระหว่างทางด้วย รู้หรือยัง",
  },
  answers: { ru: "Да|Нет|Не нужно", en: "Yes|No|No need", th: "รู้แล้ว|ยังไม่รู้|ไม่ต้องการ" },
};

/** So long a phone waits for the next message before it asks again. */
const WAIT_MS = 25_000;

/**
 * Tokens, muted kinds and mailboxes live in the world, so what one handler stores is there for the
 * others and for notify.
 */
export const push = {
  "POST /svc/push-register": signedIn(({ world, body: { token } }, { id }): object | Reply => {
    if (typeof token !== "string" || !token) return badRequest("bad_token");
    // A token belongs to one account at a time: registering it under another account moves it
    // there.
    tokensOf(world).set(token, id);
    return {};
  }),
  "POST /svc/push-unregister": signedIn(({ world, body }, { id }) => {
    const token = String(body["token"]);
    // When another account has since registered the same phone, a late call from the former one
    // must not cut it off.
    if (tokensOf(world).get(token) === id) tokensOf(world).delete(token);
    return {};
  }),
  "POST /svc/push-peek": signedIn((call, me) => ({ ok: true, ...previewOf(call, me) })),
  "POST /svc/push-prefs": signedIn(({ world, body }, { id }): ReplyOf<typeof getPrefs> => {
    const muted = mutedOf(world).get(id) ?? new Set();
    // Stored even when nothing is muted yet, so that the changes below land in the set that later
    // calls read.
    mutedOf(world).set(id, muted);
    // Only the numbers 0 and 1 change anything. A body without these keys works as a plain read of
    // the settings.
    for (const pref of PREFS) {
      if (body[pref] === 0) muted.add(pref);
      if (body[pref] === 1) muted.delete(pref);
    }
    // The names are matched by position, so they must stand in the same order as in PREFS.
    const [dm, hs, ev, dig] = PREFS.map((pref) => !muted.has(pref));
    return { dm, hs, ev, dig };
  }),
  "POST /svc/event-peek": signedIn(({ world, body }, { id }): ReplyOf<typeof eventPeek> => {
    const event = eventsOf(world).get(String(body["event_id"]));
    if (!event) return { error: "not_found" };
    const { title, startsAt, tz, invited } = event;
    // The entry under the caller's id is the id of another account. If no account is found for it,
    // the event is still shown, without a sender.
    const from = accountBy(world, "id", invited.get(id));
    return {
      ok: true,
      title,
      startsAt,
      tz,
      from: from ? { name: from.name, handle: from.handle } : undefined,
    };
  }),
  "POST /svc/digest-peek": signedIn(
    ({ body }): ReplyOf<typeof digestPeek> => ({
      ok: true,
      nums:
        body["v"] === "biz"
          ? { views: 812, via: 14, redemptions: 3 }
          : { km: 212.6, followers: 0, going: 3, votes: 1, stops: 5 },
    }),
  ),
  "POST /svc/fb-peek": signedIn(({ body }): ReplyOf<typeof fbPeek> => {
    const lang = langOf(String(body["l"]));
    // Kind "fb" asks about the drive, and any other kind gets the tip. In English the first gives
    // the buttons Great, Fine and Poor.
    return body["kind"] === "fb"
      ? { ok: true, title: undefined, body: ASKED.how[lang], buttons: ASKED.marks[lang].split("|") }
      : { ok: true, title: undefined, body: ASKED.tip[lang], buttons: ASKED.answers[lang].split("|") };
  }),
  /** The first answer to each question is worth a point. */
  "POST /svc/fb-act": signedIn(({ world, body }, account): ReplyOf<typeof fbAct> => {
    // The key joins both values, so c 7 with n 2 counts as "answer 7 2". A repeated answer still
    // succeeds, but with pts false and no point added.
    const isFirst = takeOne(world, account, `answer ${body["c"]} ${body["n"]}`, 1);
    if (isFirst) account.pointsBalance++;
    return { ok: true, pts: isFirst };
  }),
  /** For who tries the app: `{"to": "nok", "kind": "ev_day", "event_id": "event:0"}` goes to Nok's phones. */
  "POST /dev/notify": ({ world, body: { to, title, body, ...data } }) => {
    const account = accountBy(world, "handle", to);
    if (!account) return badRequest("nobody");
    // Empty or absent texts are left out altogether, so notify can tell that none was given. The
    // remaining keys of the body travel as data.
    const shown = { ...(title ? { title: String(title) } : {}), ...(body ? { body: String(body) } : {}) };
    notify(world, account, data as Record<string, string>, shown);
    return {};
  },
  /** What came after the message `after`; waits while there is none. */
  "GET /dev/push/": async ({ world, rest, query }): Promise<Message[]> => {
    // Phones ask all the time.
    world.passTime();
    const mail = mailFor(world, rest);
    // A function, because the list has to be read again after the wait. Without `after` the bound
    // is 0.
    const news = () => mail.messages.filter(({ n }) => n > Number(query.get("after")));
    if (news().length === 0) {
      await new Promise<void>((resolve) => {
        // There is one slot for each mailbox: a second request takes it over, and the earlier one
        // then ends by its timer.
        mail.tell = resolve;
        // Whichever comes first ends the wait, and the later call to resolve does nothing. Without
        // unref the timer would keep the process alive after everything else has finished.
        setTimeout(resolve, WAIT_MS).unref();
      });
    }
    // Still empty when the time ran out, and the phone asks again. Reading takes nothing out of
    // the mailbox.
    return news();
  },
} satisfies Operations;
