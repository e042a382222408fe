// One phone in many hands, on a network that comes and goes: whatever happens, each kilometre reaches whoever drove it.
import { beforeEach, expect, test } from "vitest";
import { type Account, accountsOf } from "../../dev/people/accounts.ts";
import { createServer, endPrograms, newPhone, START_MS } from "../../dev/testing/phone.ts";
import { emptyPhone } from "../platform/testing/emptyPhone";
import { openApp, pass } from "./testing/app";

let server: ReturnType<typeof createServer>;
emptyPhone(START_MS);
beforeEach(() => {
  newPhone();
  server = createServer();
});

async function during<R>(work: Promise<R>): Promise<R> {
  await pass(0.5);
  return work;
}

/** Gives how far everybody drove, guests who never signed in aside, and what happened. */
async function live(seed: number, steps: number) {
  let state = seed;
  const pick = <T>(...all: readonly T[]): T => {
    state = (state * 48_271) % 2_147_483_647;
    return all[state % all.length] as T;
  };
  let app = await openApp();
  /** Nobody is a guest. */
  let user: Account | undefined;
  const driven = new Map<Account | undefined, number>();
  const add = (who: Account | undefined, km: number) => driven.set(who, (driven.get(who) ?? 0) + km);
  const ticket = () => app.storage.peek("qv_ticket") ?? "";

  const acts = {
    async drive() {
      await app.travel(pick(1, 2, 3));
      add(user, await app.trip.currentKm());
    },
    async enter(name = pick("a", "b", "c")) {
      if ((await during(app.enter(name))).error) return;
      const before = user;
      user = server.account(ticket());
      if (before) return;
      add(user, driven.get(undefined) ?? 0);
      driven.delete(undefined);
    },
    async leave() {
      if (!user || (await during(app.signOut())) !== "ok") return;
      user = undefined;
    },
    async changeFace() {
      const { subaccountCreate, subaccountsList } = await import("./api");
      const change = async () => {
        await subaccountCreate("Other");
        const { subs = [], master_uid, current_uid } = await subaccountsList();
        return app.switchTo((current_uid === master_uid && subs[0]?.sub_uid) || null, master_uid);
      };
      if (user && (await during(change())).ok) user = server.account(ticket());
    },
    async expire() {
      // Of whom the server never told, nobody knows later that they are back.
      if (user && app.me.read()?.uid === user.id) accountsOf(server.world).delete(ticket());
    },
    async startAnew() {
      await endPrograms(app);
      app = await openApp();
    },
    async changeNet() {
      server.net = pick("up", "up", "down", "error");
      server.faults.clear();
      if (pick(true, false)) server.faults.set("/svc/identify", { status: 503, text: '{"error":"busy"}' });
    },
  };
  const names = Object.keys(acts) as (keyof typeof acts)[];
  const told: string[] = [];
  for (let step = 0; step < steps; step++) {
    const name = pick("drive", "enter", "changeNet", ...names);
    await acts[name]();
    told.push(`${name}: ${user?.id ?? "guest"}, ${server.net}`);
    await pass(pick(0.01, 1, 5));
  }
  server.net = "up";
  server.faults.clear();
  await acts.startAnew();
  // Whose sign-in ran out comes back for what still waits.
  for (const name of ["a", "b", "c"]) {
    await acts.enter(name);
    for (let times = 0; times < 2; times++) await acts.changeFace();
  }
  await pass(30);
  driven.delete(undefined);
  return { driven, told: told.join("\n") };
}

test.each([1])("nothing is lost, and nothing reaches another name (%i)", async (seed) => {
  const { driven, told } = await live(seed, 25);
  const had = [...driven.keys()].map((account) => Math.round(account?.kmTotal ?? 0));
  expect(had, told).toEqual([...driven.values()].map(Math.round));
});
