/*
 * Exercises the queue that keeps what the user did until the server takes it: the order within a
 * thread, retries, restarts, broken storage and changes of account. `context` loads the modules
 * anew over the same stored data, which stands for a restart or a second script context. `server`
 * records what arrives, and a test steers it by replacing `answer` midway. Time passes through
 * `pass` alone, so waits of many minutes take none.
 */
import * as v from "valibot";
import { expect, test, vi } from "vitest";
import { emptyPhone } from "../../platform/testing/emptyPhone";
import { type Answer, fakeServer } from "../testing/fakeServer";

emptyPhone();

const MINUTE_MS = 60_000;
const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms);

/** A fresh script context over the same phone. A word begins with the thread that it belongs to. */
async function context() {
  vi.resetModules();
  const [{ createSendLater }, { AnyRecord }, { ask }, storage, account, senders] = await Promise.all([
    import("./sendLater"),
    import("../checked"),
    import("./server"),
    import("../kept/storage"),
    import("../who/account"),
    import("../who/senders"),
  ]);
  // No reset may come between these imports and those above, or the controls and the watcher would
  // belong to other module instances than the queue.
  const { networkControls } = await import("../../platform/network.web");
  const { keyValueControls } = await import("../../platform/keyValue.web");
  const { tagNow } = await import("../who/whose");
  const netState = await import("./netState");
  netState.start();
  await storage.warmUp();
  const words = createSendLater({
    key: "qv_road_reports",
    what: v.string(),
    // The first character names the thread: "a1" and "a2" share "a", while "b1" is free to
    // overtake them.
    threadOf: ([thread = ""]) => thread,
    freshMs: () => 30 * MINUTE_MS,
    send: ({ id, what }, as) => ask(AnyRecord, { path: "/say", fields: { what, id }, as }),
  });
  return { ...words, storage, account, senders, tagNow, network: networkControls, store: keyValueControls };
}

/** What the server heard: who said what. Of a repeated id it takes the first alone. */
function server() {
  const its = {
    answer: (_word: string, _who?: string): Answer => ({ json: {} }),
    taken: [] as string[],
    asked: 0,
  };
  const ids = new Set<string>();
  fakeServer(({ body }) => {
    its.asked++;
    const answer = its.answer(body.what, body.sessionToken);
    // A silent server has taken the word although the phone hears nothing. The phone will send it
    // again, and the id then keeps it from being recorded twice. A refused id is not remembered,
    // so that word can still be taken later.
    const isTaken = answer === "silent" || (typeof answer === "object" && !answer.status);
    if (isTaken && !ids.has(body.id)) its.taken.push(`${body.sessionToken ?? "guest"}: ${body.what}`);
    if (isTaken) ids.add(body.id);
    return answer;
  });
  return its;
}

const refusal = (error: string): Answer => ({ status: 400, json: { error } });

test("what the server does not take waits in its order, and what it never takes holds nobody up", async () => {
  const its = server();
  const { add, sendAll, waiting } = await context();
  its.answer = (word) => {
    // The same error is passing with status 503 and final with 400. So a1 stays in the queue,
    // while b1 is dropped and lets b2 through.
    if (word === "a1") return { status: 503, json: { error: "bad_word" } };
    return word === "b1" ? refusal("bad_word") : { json: {} };
  };
  expect(await add("a1")).toEqual({ error: "bad_word", isPassing: true });
  expect(await add("b1")).toEqual({ error: "bad_word" });
  expect(await add("b2")).toEqual({});
  // The server would take a2, but a1 of the same thread is still waiting before it.
  expect(await add("a2")).toEqual({ error: "net" });
  expect(its.taken).toEqual(["guest: b2"]);
  its.answer = () => ({ json: {} });
  await sendAll();
  expect(its.taken).toEqual(["guest: b2", "guest: a1", "guest: a2"]);
  expect(waiting.peek()).toEqual([]);
});

test("without a network it stops at the first, and goes on when the network returns, unless it is stale", async () => {
  const its = server();
  const { add, start, waiting, network } = await context();
  const end = start();
  network.offline();
  its.answer = () => "down";
  for (const word of ["a1", "a2", "b1"]) void add(word);
  await pass(29 * MINUTE_MS);
  expect(its.asked).toBeLessThan(15);
  await add("a3");
  // The first three words are now 31 minutes old, past the 30 for which they are fresh. a3 has
  // waited for 2.
  await pass(2 * MINUTE_MS);
  its.answer = () => ({ json: {} });
  network.online();
  // No time passes here, so it is the network's return that sends a3, not the end of a longer
  // wait.
  await pass(0);
  expect(its.taken).toEqual(["guest: a3"]);
  expect(waiting.peek()).toEqual([]);
  end();
});

test("whenever the program ends, each arrives once, from either script context", async () => {
  const its = server();
  // The server gets a1 but the phone does not learn of it, as when the program ends before the
  // reply.
  its.answer = () => "silent";
  const first = await context();
  void first.add("a1");
  void first.add("a2");
  await pass(0);
  // Loaded one after the other, so that each reset is followed by its own imports.
  const [ui, task] = [await context(), await context()];
  its.answer = () => ({ json: {} });
  await Promise.all([ui.add("a3"), task.add("a4"), ui.sendAll(), task.sendAll()]);
  expect(its.taken.toSorted()).toEqual(["guest: a1", "guest: a2", "guest: a3", "guest: a4"]);
  // What the first context left goes out before the new words. Between a3 and a4 the order is
  // open.
  expect(its.taken.slice(0, 2)).toEqual(["guest: a1", "guest: a2"]);
  expect(await ui.waiting.read()).toEqual([]);
});

test("a phone that stores nothing more still sends", async () => {
  const its = server();
  const { add, store } = await context();
  store.broken.write = true;
  await add("a1");
  await add("a2");
  expect(its.taken).toEqual(["guest: a1", "guest: a2"]);
});

test("it goes out under the name of who did it, also after a sign-out, and with their new sign-in", async () => {
  const its = server();
  const { add, sendAll, storage, account, senders, tagNow } = await context();
  // The ticket changes with every sign-in, while `who` stays the same for one account. That is how
  // "anna" and "anna again" are known to be one person.
  const signIn = async (ticket: string, who: string) => {
    await account.forgetAccount();
    await storage.set("qv_ticket", ticket);
    await senders.takeOver();
    await senders.nameAccount(who);
  };
  its.answer = () => "down";
  await add("as a guest");
  await signIn("anna", "u-anna");
  await add("before it expired");
  await account.forgetSignIn();
  await add("on a phone that is nobody's");
  await signIn("boris", "u-boris");
  await add("by Boris");

  its.answer = (_, who) => (who === "anna" ? refusal("login_required") : { json: {} });
  await sendAll();
  // What was done without a sign-in went to the account that came next. Anna's word in thread "b"
  // waits for her and does not hold up the one by Boris in the same thread.
  expect(its.taken).toEqual(["boris: on a phone that is nobody's", "boris: by Boris"]);
  await signIn("anna again", "u-anna");
  await sendAll();
  expect(its.taken.slice(2)).toEqual(["anna again: as a guest", "anna again: before it expired"]);
  // Nothing waits any more for which another sign-in would be needed.
  expect(JSON.parse(storage.peek("qv_senders") ?? "")).toEqual({
    [tagNow()]: expect.objectContaining({ ticket: "anna again" }),
  });
});

test.each([
  ["has expired holds back all that is theirs", "unknown", ["/say a1", "/svc/identify"]],
  [
    "is of the wrong kind for one thing holds back nothing else",
    "known",
    ["/say a1", "/svc/identify", "/say b1", "/say c1"],
  ],
])("a sign-in that %s", async (_, said, expected) => {
  const { waiting, sendAll, storage, tagNow } = await context();
  await storage.set("qv_ticket", "anna");
  const [by, at] = [tagNow(), Date.now()];
  // Three different threads, so the order within a thread cannot be what holds b1 and c1 back.
  await waiting.write(["a1", "b1", "c1"].map((what) => ({ id: what, by, at, what })));
  const asked = fakeServer(({ path, body }) => {
    // After a `login_required` the sign-in itself is checked with `/svc/identify`. If that is
    // refused too, nothing more is sent; otherwise a1 alone is passed over.
    const isRefused = path === "/svc/identify" ? said === "unknown" : body.what === "a1";
    return isRefused ? refusal("login_required") : { json: {} };
  });
  await sendAll();
  expect(asked.map(({ path, body }) => [path, body.what].join(" ").trim())).toEqual(expected);
});
