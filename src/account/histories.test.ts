// One phone in many hands, on a network that comes and goes: whatever happens, each kilometre and each message reaches
// the server under the name of whose it is, and nobody sees what is somebody else's.
import { beforeEach, expect, test } from "vitest";
import { type Account, accountsOf } from "../../dev/people/accounts.ts";
import { createServer, endPrograms, newPhone, START_MS } from "../../dev/testing/phone.ts";
import { emptyPhone } from "../platform/testing/emptyPhone";
import type { Message, ThreadRow } from "../social/messages/api";
import { openApp, pass } from "./testing/app";

let server: ReturnType<typeof createServer>;
emptyPhone(START_MS);
beforeEach(() => {
  newPhone();
  server = createServer();
});

/**
 * The caller has already started the work. Time passes first, so that what the work waits for can
 * happen before its result is awaited.
 */
async function during<R>(work: Promise<R>): Promise<R> {
  await pass(0.5);
  return work;
}

const BUSY = { status: 503, text: '{"error":"busy"}' };

/** Everybody writes to Nui, to whom nobody else does. */
async function read(): Promise<string[]> {
  const nui = server.as("nui");
  const { threads } = (await nui.get("/svc/inq-threads")) as { threads: ThreadRow[] };
  const all = threads.map(({ id }) => nui.get("/svc/inq-messages", { thread_id: id }));
  const messages = ((await Promise.all(all)) as { messages: Message[] }[]).flatMap((one) => one.messages);
  return messages.flatMap(({ body }) => (body?.startsWith("From ") ? [body] : [])).toSorted();
}

/** Gives what everybody has and should have, guests who never signed in aside, and what happened. */
async function live(seed: number, steps: number) {
  let state = seed;
  const pick = <T>(...all: readonly T[]): T => {
    // The seed alone decides every choice, so a failing history can be repeated. Seed 4 gives 4 *
    // 48271 = 193084 first; among the 13 entries of the first step that is index 8, `changeFace`,
    // which does nothing for a guest. A seed of 0 would stay 0. The product stays far below 2^53,
    // so it is exact.
    state = (state * 48_271) % 2_147_483_647;
    return all[state % all.length] as T;
  };
  let app = await openApp();
  /** Nobody is a guest. */
  let user: Account | undefined;
  // Kilometres by the account that acted, a face apart from its main account; `undefined` stands
  // for the guest.
  const driven = new Map<Account | undefined, number>();
  const add = (who: Account | undefined, km: number) => driven.set(who, (driven.get(who) ?? 0) + km);
  const written = new Map<string, Account>();
  /** Unsent when their writer signed out: nobody misses them. */
  const takenBack = new Set<string>();
  /** Where each person went: that is known to all of their faces. */
  const visited = new Map<string, string>();
  const person = () => (user?.master ?? user)?.id ?? "guest";
  const ticket = () => app.storage.peek("qv_ticket") ?? "";

  const acts = {
    async drive() {
      await app.travel(pick(1, 2, 3));
      // Counts what the trip itself reports, not the distance picked.
      add(user, await app.trip.currentKm());
    },
    async write() {
      const { open } = await import("../social/messages/api");
      const { sendMsg } = await import("../social/messages/outbox");
      const { thread } = await during(open({ ctx_kind: "biz", ctx_id: "biz:rak-thale-resort" }));
      if (!user || !thread) return;
      const text = `From ${user.id}, ${written.size}`;
      // Noted before the sending, so a message that cannot go out now is still expected at the
      // end. The running number keeps the texts distinct, as they are the keys here.
      written.set(text, user);
      await during(sendMsg(thread.id, text));
    },
    async visit() {
      const { addRecent } = await import("../nav/saved/homework");
      const name = `Place ${visited.size}`;
      visited.set(name, person());
      await addRecent({ lat: visited.size, lon: 100, name });
    },
    async enter(name = pick("a", "b", "c")) {
      if ((await during(app.enter(name))).error) return;
      const before = user;
      user = server.account(ticket());
      // Only a guest's records pass to whoever signs in: 3 km as a guest and 5 km of their own
      // make 8. The guest's entry is then deleted, or the next sign-in would count it again.
      if (before) return;
      add(user, driven.get(undefined) ?? 0);
      driven.delete(undefined);
      for (const [place, whose] of visited) if (whose === "guest") visited.set(place, person());
    },
    async leave() {
      if (!user || (await during(app.signOut())) !== "ok") return;
      // What has not arrived by the time of signing out is no longer expected. The look at the
      // server must come before `user` is cleared, which tells whose messages to check.
      const arrived = await read();
      for (const [text, by] of written) if (by === user && !arrived.includes(text)) takenBack.add(text);
      user = undefined;
    },
    async changeFace() {
      const { subaccountCreate, subaccountsList } = await import("./api");
      const change = async () => {
        await subaccountCreate("Other");
        const { subs = [], master_uid, current_uid } = await subaccountsList();
        // From the main account it goes to the first other face, if there is one; from a face,
        // null leads back to oneself.
        return app.switchTo((current_uid === master_uid && subs[0]?.sub_uid) || null, master_uid);
      };
      if (user && (await during(change())).ok) user = server.account(ticket());
    },
    // Only the server forgets the ticket. `user` stays, so what is driven or written afterwards
    // still counts as theirs.
    async expire() {
      // Of whom the server never told, nobody knows later that they are back.
      const { accountNow } = await import("../core/who/senders");
      if (user && (await accountNow()) === user.id) accountsOf(server.world).delete(ticket());
    },
    async beOfTheWrongKind() {
      // One request is refused as if nobody were signed in, though the ticket may be good.
      // `isWronged` below checks that this does not make the app ask for a new sign-in.
      server.faults.set("/svc/event-rsvp", { text: '{"error":"login_required"}' });
      await during((await import("../places/events/api")).rsvp("event:0", "going", false));
    },
    async startAnew() {
      await endPrograms(app);
      app = await openApp();
    },
    async changeNet() {
      // The net is up in half of the picks. Even then each of these paths may be busy, so some
      // requests succeed while others fail.
      server.net = pick("up", "up", "down", "error");
      server.faults.clear();
      for (const path of ["/svc/identify", "/svc/subaccounts", "/svc/inq-send", "/svc/track"])
        if (pick(true, false)) server.faults.set(path, BUSY);
    },
  };
  const names = Object.keys(acts) as (keyof typeof acts)[];
  const told: string[] = [];
  async function seeOnlyOwn() {
    const { outbox } = await import("../social/messages/outbox");
    const { getState, load } = await import("../nav/saved/homework");
    await load();
    const unsent = outbox.read().filter(({ what }) => written.get(what.body ?? "") !== user);
    const places = getState().recents.filter(({ name }) => visited.get(name ?? "") !== person());
    const { mustSignInAgain } = await import("../core/who/expired");
    const isWronged = mustSignInAgain.read() && server.account(ticket()) !== undefined;
    // Anything that belongs to somebody else would stand before the flag, so `[false]` means both
    // lists are empty and no valid sign-in is called expired. The steps so far are the failure
    // message.
    expect([...unsent, ...places, isWronged], told.join("\n")).toEqual([false]);
  }
  for (let step = 0; step < steps; step++) {
    // Driving, entering and changing the net are in the list twice, so each comes up in 2 of 13
    // cases and the others in 1.
    const name = pick("drive", "enter", "changeNet", ...names);
    await acts[name]();
    told.push(`${name}: ${user?.id ?? "guest"}, ${server.net}`);
    await pass(pick(0.01, 1, 5));
    await seeOnlyOwn();
  }
  server.net = "up";
  server.faults.clear();
  // After the restart only what the phone has kept can still be sent.
  await acts.startAnew();
  // Whose sign-in ran out comes back for what still waits.
  for (const name of ["a", "b", "c"]) {
    await acts.enter(name);
    // Two changes lead to the other face and back, so that what waits under either name gets its
    // turn.
    for (let times = 0; times < 2; times++) await acts.changeFace();
  }
  await pass(30);
  // Kilometres still with the guest have no account in which to look for them.
  driven.delete(undefined);
  const isWanted = (text: string) => !takenBack.has(text);
  // Both kilometre lists follow the order of the same map, so equal positions mean the same
  // account.
  return {
    km: {
      had: [...driven.keys()].map((account) => Math.round(account?.kmTotal ?? 0)),
      driven: [...driven.values()].map(Math.round),
    },
    messages: {
      read: (await read()).filter(isWanted),
      written: [...written.keys()].filter(isWanted).toSorted(),
    },
    told: told.join("\n"),
  };
}

test.each([4, 54])("nothing is lost, and nothing reaches another name (%i)", async (seed) => {
  const { km, messages, told } = await live(seed, 40);
  expect(km.had, told).toEqual(km.driven);
  expect(messages.read, told).toEqual(messages.written);
});
