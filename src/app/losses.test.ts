// What people would lose when the phone's store fails for a while, its disk is full, or its clock goes back.
import { expect, test, vi } from "vitest";
import { fakeServer } from "../core/testing/fakeServer";
import { emptyPhone } from "../platform/testing/emptyPhone";

// The phone's clock stands at a fixed noon, so the test's dates do not depend on the day it runs.
emptyPhone(new Date(2024, 2, 5, 12));

/**
 * Stands for a new start of the app. After the reset each import builds its module anew, so what
 * was held only in memory is gone and what was stored is read again. `broken` must come from the
 * same round of imports: the one of an earlier run belongs to other module instances.
 */
async function run() {
  vi.resetModules();
  const { keyValueControls } = await import("../platform/keyValue.web");
  return {
    broken: keyValueControls.broken,
    storage: await import("../core/kept/storage"),
    people: await import("../social/suggestions"),
    netusage: await import("../core/asking/netusage"),
    trace: await import("../core/trouble/traceLog"),
    cards: await import("../places/data/placeCache"),
  };
}
const seconds = (count: number) => vi.advanceTimersByTimeAsync(count * 1000);

/** Leaves one more entry in each record. */
async function use({ people, netusage, trace, cards }: Awaited<ReturnType<typeof run>>, name: string) {
  // Every entry adds 1000 bytes, so the sum tells how many entries were counted.
  netusage.add("map", 1000);
  trace.note(name);
  const seen = { value: { card: { place: { name } }, webcam: null }, atMs: Date.now() };
  await Promise.all([people.hideSugPerson(name), cards.cachedPlace({ poiId: name }).write(seen)]);
  await seconds(1);
}

/**
 * Reads through one more fresh run, so only what reached the store counts. The hidden names also
 * serve as keys for the cards: a name lost there is missing from both.
 */
async function kept() {
  const { people, netusage, trace, cards } = await run();
  const names = (await people.sugHidden()).join("");
  const known = await Promise.all([...names].map((poiId) => cards.cachedPlace({ poiId }).read()));
  return {
    people: names,
    bytes: (await netusage.load()).map,
    trace: (await trace.load()).map(({ m }) => m).join(""),
    cards: known.map((its) => its?.value.card.place?.name).join(""),
  };
}

// Six entries give 6 × 1000 bytes. The trace reads "fedcba" because its newest entry comes first,
// while the people stand in the order they were hidden.
test.each([
  ["cannot be read", { read: true }],
  ["is full", { write: true }],
  ["is broken", { read: true, write: true }],
])("stored records grow on after a time in which the store %s", async (_, fault) => {
  const first = await run();
  for (const name of "abc") await use(first, name);
  const second = await run();
  // Changed in place, because the store of this run looks at this very object. It comes before the
  // run's first use, so with a read fault `a` to `c` cannot be loaded when `d` is added, and
  // writing `d` must not replace them.
  Object.assign(second.broken, fault);
  for (const name of "de") await use(second, name);
  expect(await second.people.sugHidden()).toEqual(expect.arrayContaining(["d", "e"]));
  Object.assign(second.broken, { read: false, write: false });
  await seconds(60);
  await use(second, "f");
  expect(await kept()).toEqual({ people: "abcdef", bytes: 6000, trace: "fedcba", cards: "abcdef" });
});

// A refusal comes at once and ignores its argument; silence ends only when the time it is given
// has passed.
test.each([
  ["refuses", () => Promise.reject(new Error("busy"))],
  ["is silent", (busyMs: number) => new Promise<void>((resolve) => setTimeout(resolve, busyMs))],
])("whoever is signed in stays so while the protected storage %s at the start", async (_, busy) => {
  const first = await run();
  await first.storage.set("qv_ticket", "T1");
  const asked = fakeServer();
  const startWhenBusyFor = async (busyMs: number) => {
    vi.resetModules();
    const { protectedStorage } = await import("../platform/protectedStorage.web");
    const { getItem, setItem } = protectedStorage;
    const freeAt = Date.now() + busyMs;
    const whenFree = async () => {
      // Hands over what is left of the busy time: a call one second into 3000 ms is silent for
      // 2000 ms more.
      if (Date.now() < freeAt) await busy(freeAt - Date.now());
    };
    protectedStorage.getItem = (name) => whenFree().then(() => getItem(name));
    protectedStorage.setItem = (name, text) => whenFree().then(() => setItem(name, text));
    const { startUp } = await import("./root/startUp");
    const { ask } = await import("../core/asking/server");
    const { AnyRecord } = await import("../core/checked");
    // Both starts share this list, and `find` below would otherwise meet the requests of the
    // earlier start first.
    asked.length = 0;
    // Neither promise is awaited yet: the fake clock moves only by `seconds`, so waiting here for
    // a timer would never end. After six seconds both have to be settled.
    const started = startUp();
    const sent = ask(AnyRecord, { path: "/svc/first", fields: {} });
    await seconds(6);
    await Promise.all([started, sent]);
    await seconds(busyMs / 1000 + 30);
    await ask(AnyRecord, { path: "/svc/later", fields: {} });
    // A request without a ticket leaves an empty place in the joined text, so "  T1" means that
    // only the last of the three had one.
    const tickets = ["first", "identify", "later"].map(
      (path) => asked.find((request) => request.path === `/svc/${path}`)?.body.sessionToken,
    );
    return tickets.join(" ");
  };
  expect(await startWhenBusyFor(3000)).toBe("T1 T1 T1");
  // Nobody waits much longer than 5 s; what comes after the answer has the ticket.
  expect(await startWhenBusyFor(20_000)).toBe("  T1");
});

test.each([
  ["is damaged", async () => "no key"],
  ["can never be opened again", () => Promise.reject(new Error("Could not decrypt the value"))],
])("a key in the protected storage that %s costs one sign-in, and no start is slow", async (_, fault) => {
  await (await run()).storage.set("qv_ticket", "T1");
  const { storage } = await run();
  // No reset in between, so this is the instance that `storage` of the second run uses, changed
  // before `warmUp` first reads from it.
  const { protectedStorage } = await import("../platform/protectedStorage.web");
  const { getItem, setItem } = protectedStorage;
  let isLost = true;
  protectedStorage.getItem = (name) => (isLost && name === "trovik.secrets" ? fault() : getItem(name));
  protectedStorage.setItem = async (name, text) => {
    // Writing a new key ends the fault, so from then on the entry can be read again.
    if (name === "trovik.secrets") isLost = false;
    await setItem(name, text);
  };
  const startedAt = Date.now();
  // Counts fake milliseconds: had the start waited on a timer, the second that passes below would
  // let it end with more than 0.
  const warm = storage.warmUp().then(() => Date.now() - startedAt);
  await seconds(1);
  expect([await warm, storage.peek("qv_ticket")]).toEqual([0, null]);
  await storage.set("qv_ticket", "T2");
  // A third run has the unchanged protected storage, so T2 is found only if it was stored under a
  // key that can be read again.
  expect(await (await run()).storage.get("qv_ticket")).toBe("T2");
});
