/*
 * Pins down what callers of `ask` and `askTwice` get for a given server answer: the checked reply
 * or the refusal, how final it counts, and what it tells of the sign-in. A test hands `fakeServer`
 * its answers first, then asks, and where the number or form of the requests matters it reads the
 * list that `fakeServer` gave back. The last tests also rest on the stored ticket and on what
 * `hasExpired` tells by ticket.
 */
import * as v from "valibot";
import { expect, test } from "vitest";
import { AnyReply, listOf, number, outcome, rowsIfAny, text } from "../checked";
import { KEYS } from "../config";
import * as storage from "../kept/storage";
import { type Answer, fakeServer } from "../testing/fakeServer";
import { hasExpired } from "../who/expired";
import { ask, askTwice, failed, isAnswer, isFinal } from "./server";

const Thing = v.object({ id: text, max: number });

/**
 * "last word" passes both `isAnswer` and `isFinal`, "not now" passes `isAnswer` alone, "no answer"
 * neither.
 */
type Weight = "last word" | "not now" | "no answer";

// The same "quota" weighs differently by status: with 409 it is final, with 503 it carries
// `isPassing` and so is no answer at all. "refused" stands in for a reason the server left out,
// and is not final.
test.each<[string, Answer, unknown, Weight]>([
  ["a reply", { json: { id: "a", odd: 1 } }, { id: "a" }, "last word"],
  ["half an emoji", { text: String.raw`{"id":"\ud83c\udfd6\ud83c"}` }, { id: "🏖\ufffd" }, "last word"],
  ["a refusal", { status: 409, json: { error: "quota", max: 3 } }, { error: "quota", max: 3 }, "last word"],
  ["a refusal that looks well", { json: { error: "quota" } }, { error: "quota" }, "last word"],
  ["a refusal without a reason", { json: { ok: false, max: 3 } }, { error: "refused", max: 3 }, "not now"],
  [
    "a refusal of a guest",
    { status: 401, json: { error: "login_required" } },
    { error: "login_required" },
    "not now",
  ],
  [
    "a busy server's reason",
    { status: 503, json: { error: "quota", max: 3 } },
    { error: "quota", max: 3, isPassing: true },
    "no answer",
  ],
  ["a gateway's word", { status: 502, json: { message: "Bad" } }, { error: "http_502" }, "no answer"],
  ["a page", { text: "<html>" }, { error: "bad_json" }, "no answer"],
  ["a word", { json: "ok" }, { error: "bad_json" }, "no answer"],
  ["silence", "down", { error: "net" }, "no answer"],
])("%s", async (_, answer, expected, weight) => {
  fakeServer(() => answer);
  // Empty fields still make a POST, so these are a GET, a plain POST and a packed one; all three
  // must read the answer alike.
  for (const request of [
    { path: "/a" },
    { path: "/a", fields: {} },
    { path: "/a", fields: {}, gzip: true },
  ]) {
    const reply = await ask(Thing, request);
    expect(reply).toEqual(expected);
    expect(failed(reply)).toBe("error" in reply);
    expect([isAnswer(reply), isFinal(reply)]).toEqual([weight !== "no answer", weight === "last word"]);
  }
});

const well: Answer = { json: { id: "a" } };

// The number is how many requests go out. Only a quick failure without the server's own reason is
// repeated, and 429 is exempt, so that a busy server is left alone.
test.each<[string, Answer, unknown, number]>([
  ["a lost reply", "down", { id: "a" }, 2],
  ["a reply that says nothing", { text: "" }, { id: "a" }, 2],
  ["a refusal", { json: { error: "quota" } }, { error: "quota" }, 1],
  ["a busy server", { status: 429 }, { error: "http_429" }, 1],
])("what may be asked for twice, after %s", async (_, first, expected, count) => {
  const answers = [first];
  const asked = fakeServer(() => answers.shift() ?? well);
  expect(await askTwice(() => ask(Thing, { path: "/a" }))).toEqual(expected);
  expect(asked).toHaveLength(count);
});

test("of a list, the good rows stay, each of them once", async () => {
  const Row = v.object({ id: v.string(), max: number });
  // Without a string id a row is dropped, which takes the first and the third to sixth. The second
  // "a" goes as a duplicate, and "b" stays but loses its max, which is no number.
  const rows = [null, { id: "a", max: 1 }, 5, [], {}, { id: 7 }, { id: "a" }, { id: "b", max: "2" }];
  fakeServer(() => ({ json: { rows } }));
  const reply = await ask(v.object({ rows: listOf(Row) }), { path: "/a" });
  expect(reply).toEqual({ rows: [{ id: "a", max: 1 }, { id: "b" }] });
});

test("a reply about a list fails where nothing in it can be read, but not where there is none", async () => {
  const Rows = v.object({ rows: rowsIfAny(v.object({ id: v.string() })) });
  const rowsIn = async (json: unknown) => {
    fakeServer(() => ({ json }));
    const reply = await ask(Rows, { path: "/a" });
    // A missing list and a null one both come out as [] here, so only a real failure shows as a
    // string.
    return reply.error ?? reply.rows ?? [];
  };
  const replies = [
    {},
    { rows: null },
    { rows: [] },
    { rows: [1, { id: "a" }] },
    { rows: [1, 2] },
    { rows: "?" },
  ];
  const said: unknown[] = [];
  for (const json of replies) said.push(await rowsIn(json));
  expect(said).toEqual([[], [], [], [{ id: "a" }], "bad_json", "bad_json"]);
});

test("something is done only when the reply says so, and a refusal keeps what it tells", async () => {
  const said: unknown[] = [];
  // `{}` and `{ odd: 1 }` hold neither `ok` nor a known field, so nothing proves that the work was
  // done.
  for (const json of [{}, { odd: 1 }, { ok: true }, { id: "a" }, { ok: false }, { error: "quota", max: 3 }]) {
    fakeServer(() => ({ json }));
    said.push(await ask(outcome({ id: text, max: number }), { path: "/a", fields: {} }));
  }
  const unsaid = { error: "bad_json" };
  expect(said).toEqual([
    unsaid,
    unsaid,
    { ok: true },
    { id: "a" },
    { error: "refused", ok: false },
    { error: "quota", max: 3 },
  ]);
});

test("what the server only has to take is taken unless it says no", async () => {
  const why = async (answer: Answer) => {
    fakeServer(() => answer);
    return (await ask(AnyReply, { path: "/a", fields: {} })).error;
  };
  for (const json of [{}, { ok: true }, [], [1], true, null, "ok"])
    expect(await why({ json })).toBe(undefined);
  expect(await why({ text: "" })).toBe(undefined);
  // Which error it is stays open here; it only must not pass as taken.
  for (const json of [false, { ok: false }]) expect(await why({ json })).toBeTruthy();
  expect(await why({ text: "<html>" })).toBe("bad_json");
});

test("a POST says who asks unless told not to, a GET only when told to", async () => {
  await storage.set(KEYS.ticket, "t");
  const asked = fakeServer();
  for (const fields of [undefined, { n: 1 }]) {
    for (const identified of [undefined, true, false]) {
      await ask(Thing, {
        path: "/a",
        ...(fields && { fields }),
        ...(identified !== undefined && { identified }),
      });
    }
  }
  // A GET carries the ticket in a header, a POST in its body, so both places are looked at.
  const whoAsked = asked.map(({ headers, body }) => headers["x-qv-ticket"] ?? body?.sessionToken);
  expect(whoAsked).toEqual([undefined, "t", undefined, "t", "t", undefined]);
  expect(asked.map(({ method }) => method).join()).toBe("GET,GET,GET,POST,POST,POST");
  expect(asked.at(-1)?.body).toEqual({ n: 1 });
});

type Said = "known" | "unknown" | "busy";
test.each<[string, Said, { error: string; hasExpired: boolean; questions: number }]>([
  ["/svc/event-rsvp", "known", { error: "login_required", hasExpired: false, questions: 1 }],
  ["/svc/track", "known", { error: "login_required", hasExpired: false, questions: 1 }],
  ["/svc/event-rsvp", "unknown", { error: "login_required", hasExpired: true, questions: 1 }],
  ["/svc/event-rsvp", "busy", { error: "net", hasExpired: false, questions: 1 }],
])(
  "what %s refuses tells of the sign-in only what the server means by it (%s)",
  async (path, said, expected) => {
    // Each case has its own ticket, so what was noted of one sign-in cannot decide another case.
    const who = { device: "d", ticket: `${path} ${said}`, name: "" };
    const refusal = { status: 401, json: { error: "login_required" } };
    const asked = fakeServer((request) => {
      if (request.path !== "/svc/identify" || said === "unknown") return refusal;
      // The busy answer also says "login_required", but its 503 keeps that from counting: the
      // sign-in is not marked as expired and the caller gets "net".
      return said === "known" ? { json: { profile: {} } } : { status: 503, json: refusal.json };
    });
    const refused = () => ask(Thing, { path, fields: {}, as: who });
    // Two refusals at the same time must share one question to the server, hence `questions: 1`.
    const [{ error }] = await Promise.all([refused(), refused()]);
    const questions = asked.filter((request) => request.path === "/svc/identify").length;
    expect({ error, hasExpired: hasExpired(who), questions }).toEqual(expected);
  },
);

test("a refusal that comes after the next sign-in says nothing of that", async () => {
  await storage.set(KEYS.ticket, "old");
  fakeServer(() => {
    // The ticket changes while the request is under way. `ask` settled who asks before sending, so
    // the refusal is noted against "old".
    void storage.set(KEYS.ticket, "new");
    return { json: { error: "login_required" } };
  });
  await ask(Thing, { path: "/svc/track", fields: {} });
  expect(["old", "new"].map((ticket) => hasExpired({ ticket }))).toEqual([true, false]);
});
