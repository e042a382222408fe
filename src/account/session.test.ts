// Who signs in and out of one phone, with whole drives in between: everybody keeps what is theirs.
import { beforeEach, describe, expect, test } from "vitest";
import { type Account, accountsOf } from "../../dev/people/accounts.ts";
import { createServer, endPrograms, newPhone, runProgram, START_MS } from "../../dev/testing/phone.ts";
import { webStorage } from "../platform/browser/webStorage";
import { emptyPhone } from "../platform/testing/emptyPhone";
import { openApp, pass, road } from "./testing/app";

/**
 * Plays sign-ins, sign-outs, switched faces and deletions on a simulated phone against a simulated
 * server, with drives in between. A test opens the app, breaks the network or one path of the
 * server, lets time pass and then compares what the server credits to whom with what the phone
 * still shows or stores. Requests and timers move on while `pass` runs, so a slow call is started
 * first, given time, and awaited last. The numbers fit together if `pass` counts minutes and a
 * drive makes about 1.8 km in one: 10 minutes give 18 km, 4 give 7.
 */
const BUSY = { status: 503, text: '{"error":"busy"}' };

/**
 * Shared by the tests of this module and replaced before each of them, together with the phone, so
 * no kilometres or faults carry over. Helpers read it when called and must not keep a copy.
 */
let server: ReturnType<typeof createServer>;
emptyPhone(START_MS);
beforeEach(() => {
  newPhone();
  server = createServer();
});

/**
 * Reads web storage directly, past the app's own caches, and gives null for a key that is gone.
 */
const stored = (key: string) => webStorage().getItem(`kv:${key}`);
/**
 * Several tickets may lead to one account, so the Set keeps its kilometres from being counted
 * twice.
 */
const everybody = (): Account[] => [...new Set(accountsOf(server.world).values())];
/** Of those who came in this test: nobody knows them by a handle yet. */
const whoHasKm = () =>
  everybody().flatMap(({ handle, kind, kmTotal }) =>
    !handle && kmTotal > 1 ? [[kind, Math.round(kmTotal)]] : [],
  );

describe("a guest who signs in", () => {
  // "no answer" is no path of the server, so its fault hits no request: that row is the
  // undisturbed run.
  test.each(["no answer", "/svc/line-verify", "/svc/identify"])(
    "has the kilometres of before and after, once, if that of %s is lost",
    async (path) => {
      const app = await openApp();
      await app.travel(10);
      // The server does its work and the reply is lost, once. Asking again must therefore not add
      // the same kilometres a second time.
      server.faults.set(path, { drop: "reply", times: 1 });
      // A lost reply to the verification makes the sign-in fail, so it is repeated. The join runs
      // after `enter` has succeeded, so losing its reply gives no error here.
      if ((await app.enter("a")).error) await app.enter("a");
      await app.travel(5);
      // 10 minutes as a guest and 5 signed in are 15 x 1.8 = 27 km. A join done twice would give
      // 45, a forgotten one 9.
      expect(whoHasKm()).toEqual([["line", 27]]);
    },
  );

  test.each(["stays", "signs out at once", "gives way to somebody else"])(
    "gets their kilometres though the server was busy just then, also who %s",
    async (next) => {
      const app = await openApp();
      await app.travel(10);
      server.faults.set("/svc/identify", BUSY);
      await app.enter("a");
      // Taken now, because the ticket is gone or another's after the next step. The last check
      // needs this very account: if "b" came, both are of the kind "line" and the list alone would
      // not tell which of them got the 18 km.
      const driver = server.account(app.storage.peek("qv_ticket") ?? "");
      await pass(0.1);
      if (next === "signs out at once") await app.signOut();
      if (next === "gives way to somebody else") await app.enter("b");
      await pass(0.1);
      // While the join is refused the kilometres stay with the guest, whoever is signed in by now.
      expect(whoHasKm()).toEqual([["dev", 18]]);
      server.faults.clear();
      // Ending the program shows that the waiting join is kept in storage and taken up again by
      // the next start, not just held in memory.
      await endPrograms(app);
      await openApp();
      await pass(1);
      expect(whoHasKm()).toEqual([["line", 18]]);
      expect(driver?.kmTotal).toBeCloseTo(18, 0);
    },
  );

  test("finds the spots that they saved before", async () => {
    const app = await openApp();
    const { savedSpots, saveSpot } = await import("../places/data/savedSpots");
    await saveSpot({ label: "Pier", lat: 12.5, lon: 101.9 });
    // Signing in refreshes the spots at once, but the join now takes two seconds longer. The list
    // is right in the end because `setOthers` also hooks the refresh to the finished join.
    server.faults.set("/svc/identify", { delayMs: 2000 });
    await app.enter("a");
    await pass(0.1);
    expect(savedSpots.read().map(({ label }) => label)).toEqual(["Pier"]);
  });

  test("has the kilometres wherever the program ended meanwhile", async () => {
    for (let writes = 0; writes < 12; writes++) {
      // `beforeEach` runs once for the whole loop, so each round needs its own phone and server,
      // or the sums would add up.
      newPhone();
      server = createServer();
      const app = await openApp();
      await app.travel(4);
      app.failAfterWrites(writes);
      // Not awaited: with its writes failing, and the program ended soon after, the sign-in may
      // never settle.
      void app.enter("a");
      await pass(0.1);
      await endPrograms(app);
      const next = await openApp();
      // Both outcomes of the cut are allowed: either the ticket was stored and the next start is
      // signed in, or it was not and the person signs in again. The sum must be the same, 4 + 4
      // minutes or 14 km.
      if (!stored("qv_ticket")) await next.enter("a");
      await pass(0.1);
      await next.travel(4);
      expect(whoHasKm(), `after ${writes} writes`).toEqual([["line", 14]]);
    }
  });
});

describe("somebody else", () => {
  // Asks the server whom the phone's present ticket belongs to; undefined once the phone holds
  // none.
  const idOf = (app: Awaited<ReturnType<typeof openApp>>) =>
    server.account(app.storage.peek("qv_ticket") ?? "")?.id;

  test("signs in after a sign-out without a network: the last trip still reaches its driver", async () => {
    const app = await openApp();
    await app.enter("a");
    await pass(0.1);
    const a = idOf(app);
    // From here requests stay unanswered, so the trip that follows waits on the phone when its
    // driver leaves.
    server.net = "silent";
    await app.travel(4);
    const leaving = app.signOut();
    // 0.06 minutes are 3.6 seconds, just beyond the 3 seconds that `signOut` waits for a silent
    // server. With less time the await below would hang.
    await pass(0.06);
    expect([await leaving, app.account.signedIn.read(), idOf(app)]).toEqual(["ok", false, undefined]);
    server.net = "up";
    await app.enter("b");
    await pass(5);
    // `toBeCloseTo` with 0 digits allows a difference below 0.5, so the 7.2 km of 4 minutes pass.
    // The newcomer's sum is compared exactly: not one metre may be theirs.
    expect(everybody().find(({ id }) => id === a)?.kmTotal).toBeCloseTo(7, 0);
    expect(everybody().find(({ id }) => id === idOf(app))?.kmTotal).toBe(0);
  });

  test.each(["sign-in", "sign-out"])(
    "finds nothing that the server said of who was there before in the very moment of the %s",
    async (change) => {
      const app = await openApp();
      const [{ spotList, savedSpots }, { keyValue }] = await Promise.all([
        import("../places/data/savedSpots"),
        import("../platform/keyValue.web"),
      ]);
      await app.enter("a");
      await pass(0.1);
      // Without an answer for the favourites, whatever is in the list at the end was left over and
      // not fetched anew.
      server.faults.set("/svc/favorites", { drop: "request" });
      const { setItem, removeItem } = keyValue;
      // Stands for an answer about the former account that arrives while the ticket changes. The
      // account's data is cleared before a new ticket is written, so this change comes after that
      // clearing; `account.replaced()`, called after the write, has to deal with it.
      const late = () => spotList.change(() => [{ id: "1", label: "Of A", lat: 1, lon: 1, city: undefined }]);
      // The originals were taken out first, so the replacement can still call them. `late` runs
      // before the write or removal itself, the earliest point at which the old ticket is on its
      // way out.
      keyValue.setItem = async (key, text) => {
        if (key === "qv_ticket") late();
        await setItem(key, text);
      };
      keyValue.removeItem = async (key) => {
        if (key === "qv_ticket") late();
        await removeItem(key);
      };
      const changing = change === "sign-in" ? app.enter("b") : app.signOut();
      await pass(0.1);
      await changing;
      expect([savedSpots.read(), stored("qv_favs_cache")]).toEqual([[], null]);
    },
  );

  test("leaves whoever's sign-in ran out before them their name, and what they drove as a guest", async () => {
    const app = await openApp();
    // Keeps the guest's trip on the phone, so it is still unsent while the accounts change.
    server.faults.set("/svc/track", BUSY);
    await app.travel(4);
    await app.enter("a");
    await pass(0.1);
    const ticket = app.storage.peek("qv_ticket") ?? "";
    const a = server.account(ticket);
    await app.storage.set("qv_name_ru", "Anna");
    // The server forgets the ticket but the phone still holds it, so the next sign-in goes over
    // one that has run out.
    accountsOf(server.world).delete(ticket);
    const { lineVerify } = await import("./api");
    await app.signIn("mail", () => lineVerify("id:b", ""));
    await pass(1);
    // A request is wrong if it carries the name "Anna", or asks for a join, under a ticket other
    // than Anna's. Either would hand her name or her guest kilometres to whoever signed in after
    // her.
    const isWrong = ({ name, linkWith, sessionToken }: Readonly<Record<string, unknown>>) =>
      (name === "Anna" || linkWith !== undefined) && sessionToken !== ticket;
    expect(server.requests.filter(({ body }) => isWrong(body))).toEqual([]);
    // Erasing everything as the second person must leave alone what still waits for the first: her
    // 7 km are expected at the end.
    await app.erase("all");
    server.faults.clear();
    await app.enter("a");
    await pass(1);
    expect(a?.kmTotal).toBeCloseTo(7, 0);
  });

  test("cannot take over a phone on which a trip runs", async () => {
    const app = await openApp();
    await app.enter("a");
    await app.drive.play(road(10));
    await app.trip.startTrip("center_btn");
    await pass(1);
    // Both are refused before anything is changed. The sign-out is awaited first, so the sign-in
    // meets a phone on which "a" is still signed in.
    expect([await app.signOut(), await app.enter("b")]).toEqual(["trip", { error: "trip" }]);
    expect(app.account.signedIn.read()).toBe(true);
  });

  test("is not signed in by an answer that comes after they went", async () => {
    const app = await openApp();
    await app.enter("a");
    // The sign-out starts after 0.6 seconds and takes at most about 3 more, so it is over before
    // this answer comes at 5. `signIn` then finds that somebody else acts than when it began, and
    // gives "late" without storing the ticket.
    server.faults.set("/svc/line-verify", { delayMs: 5000 });
    const late = app.enter("b");
    await pass(0.01);
    const leaving = app.signOut();
    await pass(0.2);
    expect([await leaving, await late, stored("qv_ticket")]).toEqual(["ok", { error: "late" }, null]);
  });

  test("is another face of the same person: each has what it drove", async () => {
    const app = await openApp();
    await app.enter("a");
    const created = await (await import("./api")).subaccountCreate("Face Two");
    // Looked up by the ticket of the new face, which the phone does not use yet; its id is what
    // `switchTo` takes.
    const face = accountsOf(server.world).get(created.token ?? "");
    // The 4 minutes driven offline are still unsent when the face changes. They must reach the
    // face that drove them, hence 7 km for "line" and 14 for "sub", not 21 for one.
    server.net = "down";
    await app.travel(4);
    server.net = "up";
    expect(await app.switchTo(face?.id ?? "")).toEqual({ ok: true });
    await pass(5);
    await app.travel(8);
    expect(idOf(app)).toBe(face?.id);
    expect(whoHasKm()).toEqual([
      ["line", 7],
      ["sub", 14],
    ]);
  });

  test("has a new face once, though the line went before the server said that it is made", async () => {
    const app = await openApp();
    await app.enter("a");
    const { createFace } = await import("./faces/faces");
    // Starts the creation, lets 0.6 seconds pass, calls `whileMade`, and then gives it 6 seconds
    // to end. With the reply held back for 2 seconds, `whileMade` comes between the request and
    // its reply.
    const make = async (whileMade = () => {}) => {
      const making = createFace("Anna Smith");
      await pass(0.01);
      whileMade();
      await pass(0.1);
      return making;
    };
    server.faults.set("/svc/subaccounts", { drop: "reply", delayMs: 2000, each: 2 });
    const cut = () => {
      server.net = "down";
    };
    // Counts on the server, since the phone was told of a failure although the face exists.
    const faces = () => everybody().filter(({ kind }) => kind === "sub");
    expect(await make(cut)).toBe("net");
    expect(faces()).toHaveLength(1);
    server.net = "up";
    server.faults.clear();
    // The same name is asked for again. Null means success, and the count below stays at 1 because
    // the face made before is found instead of a second one being made.
    expect(await make()).toBeNull();
    expect(faces()).toHaveLength(1);
  });
});

describe("whoever comes next", () => {
  // Collects what the present user would find. The modules are imported at each call, because the
  // second call comes after the program was ended and opened again.
  async function seen() {
    const [{ hasRecentStory }, { getState }, { routeState }, { faceList }] = await Promise.all([
      import("../guide/saidStories"),
      import("../nav/saved/homework"),
      import("../nav/routeState"),
      import("./faces/faces"),
    ]);
    const { home, recents } = getState();
    // Not awaited: the caller drops the requests for the faces, so this may not settle. What
    // counts is what the phone still has after a moment.
    void faceList.load();
    await pass(0.001);
    const faces = faceList.read().value?.subs?.length ?? 0;
    const dest = routeState.read().dest?.name;
    return { home: home !== null, recents: recents.length, dest, faces, wasTold: hasRecentStory("pier") };
  }
  const PIER = { name: "Pier", lat: 12.5, lon: 101.9 };

  // The last column is what may be left. Home outlasts a sign-out but not a deletion; recents,
  // destination and told stories go with the person; the list of faces goes with the account.
  // Another face is the same person, so there everything stays.
  test.each([
    ["after a sign-out", "signOut", { home: true, recents: 0, dest: undefined, faces: 0, wasTold: false }],
    [
      "after the account was deleted",
      "deleteAccount",
      { home: false, recents: 0, dest: undefined, faces: 0, wasTold: false },
    ],
    [
      "by signing in over somebody",
      "enter",
      { home: true, recents: 0, dest: undefined, faces: 0, wasTold: false },
    ],
    [
      "as another face of the same person",
      "switchTo",
      { home: true, recents: 1, dest: "Pier", faces: 1, wasTold: true },
    ],
  ] as const)("%s finds what belongs to the phone alone", async (_, change, left) => {
    const app = await openApp();
    const [{ claimStory }, { setDest }, { keepAs }, api, { faceList }] = await Promise.all([
      import("../guide/saidStories"),
      import("../nav/route/destination"),
      import("../nav/saved/homework"),
      import("./api"),
      import("./faces/faces"),
    ]);
    await app.enter("a");
    await api.subaccountCreate("Other");
    await Promise.all([keepAs("home", PIER), setDest(PIER), claimStory(["pier"]), faceList.load()]);
    const face = faceList.read().value?.subs?.[0]?.sub_uid ?? "";
    // Here "b" signs in over a second face of "a". What was gathered under the first face must go,
    // too.
    if (change === "enter") await app.switchTo(face);
    // The name matters to `enter`; signing out and deleting take no argument.
    const changing = change === "switchTo" ? app.switchTo(face) : app[change]("b");
    await pass(0.1);
    await changing;
    server.faults.set("/svc/subaccounts", { drop: "request" });
    expect(await seen()).toEqual(left);
    await endPrograms(app);
    await openApp();
    // The destination is stored as well, so it could return with the next start. It must then be
    // the same as before: "Pier" for another face, nothing for the others.
    await (await import("../nav/route/storedPlan")).restore();
    expect((await seen()).dest).toBe(left.dest);
  });
});

test("on a full phone somebody signs out or takes another face for good or not at all", async () => {
  const app = await openApp();
  await app.enter("a");
  app.store.broken.write = true;
  const leaving = app.signOut();
  // Started while the sign-out is still under way. Each checks for room before it changes
  // anything, so all give "full" and "a" stays signed in.
  const others = [app.enter("b"), app.switchTo(null), app.deleteAccount()];
  expect([await leaving, ...(await Promise.all(others))]).toEqual([
    "full",
    { error: "full" },
    { ok: false, error: "full" },
    "full",
  ]);
  expect(app.account.signedIn.read()).toBe(true);
});

describe("a deleted account", () => {
  // "down": nothing is deleted, so the 3 minutes driven offline, 5 km, still arrive later. "deaf":
  // the server deletes and only its reply is lost; asked who this is, it says that the account is
  // gone, and the unsent trip is erased with it.
  test.each([
    ["down", "failed", 5],
    ["deaf", "ok", 0],
  ] as const)("is deleted only if the server says so (%s)", async (net, outcome, km) => {
    const app = await openApp();
    await app.enter("a");
    server.net = "down";
    await app.travel(3);
    if (net === "deaf") server.net = "up";
    if (net === "deaf") server.faults.set("/svc/account-delete", { drop: "reply" });
    const deleting = app.deleteAccount();
    await pass(0.3);
    expect(await deleting).toBe(outcome);
    server.net = "up";
    await pass(10);
    // The fallback to 0 also covers an account that is no longer there.
    expect(Math.round(everybody().find(({ kind }) => kind === "line")?.kmTotal ?? 0)).toBe(km);
  });

  test.each(["deleted", "erased"])(
    "takes along what has still to join it, also when it is %s",
    async (how) => {
      const app = await openApp();
      await app.travel(10);
      server.faults.set("/svc/identify", BUSY);
      await app.enter("a");
      const wipe = async () => (how === "deleted" ? app.deleteAccount() : app.erase("all"));
      const wiping = wipe();
      await pass(0.1);
      // What has not joined yet could not be erased along with the account, so the first attempt
      // gives up: "failed" or null, and the guest keeps the 18 km.
      expect([await wiping, whoHasKm()]).toEqual([how === "deleted" ? "failed" : null, [["dev", 18]]]);
      server.faults.clear();
      void wipe();
      await pass(5);
      expect(whoHasKm()).toEqual([]);
    },
  );

  test("hears nothing more of a trip that runs: the rest is the guest's", async () => {
    const app = await openApp();
    await app.enter("a");
    await app.drive.play(road(10));
    await app.trip.startTrip("center_btn");
    await pass(3);
    // Unlike a sign-out, a deletion is not refused while a trip runs.
    const deleting = app.deleteAccount();
    await pass(0.1);
    expect(await deleting).toBe("ok");
    await pass(5);
    await app.trip.stopTrip("center_btn");
    await pass(1);
    // Of about 8 minutes, the first 3 went with the account. The 5 after it make 9 km, and they
    // belong to the guest that the phone has become.
    expect(whoHasKm()).toEqual([["dev", 9]]);
  });

  test("signs nobody out who came before the server said that it is gone", async () => {
    const app = await openApp();
    await app.enter("a");
    server.faults.set("/svc/account-delete", { delayMs: 10_000 });
    const deleting = app.deleteAccount();
    await pass(0.01);
    const leaving = app.signOut();
    // About 4 seconds of the deletion's 10 have gone by here, so "b" signs in before its answer.
    // `deleteAccount` then sees that somebody else acts and returns without signing anybody out.
    await pass(0.06);
    await leaving;
    await app.enter("b");
    await pass(0.5);
    expect([await deleting, app.account.signedIn.read()]).toEqual(["ok", true]);
  });
});

describe("when the server has forgotten a sign-in", () => {
  // 14 km are the whole trip: 2 minutes before the ticket is forgotten and 6 after it.
  const ALL = { places: 1, shown: 1, km: [["line", 14]] };
  test.each([
    ["its owner finds all that is theirs after the next one", "a", ALL],
    ["whoever had taken another face, what is the same for all of theirs", "face", { places: 1, shown: 0 }],
    ["who cannot be told from somebody else finds nothing yet", "unnamed", { places: 0, shown: 0 }],
    ["somebody else finds nothing", "b", { places: 0, shown: 0 }],
  ])("%s", async (_, who, { places, shown, km = [] }: Partial<typeof ALL>) => {
    // The other script context runs since before they signed in.
    await runProgram();
    const { tidyDrivers } = await import("../drive/trip/mileage");
    const app = await openApp();
    const [{ addRecent, getState }, { outbox, sendMsg }] = await Promise.all([
      import("../nav/saved/homework"),
      import("../social/messages/outbox"),
    ]);
    await app.enter("a");
    await pass(0.1);
    // Called in the older script context, which did not itself take part in the sign-in.
    await tidyDrivers();
    if (who === "face") {
      await (await import("./api")).subaccountCreate("Other");
      const { subs } = await (await import("./api")).subaccountsList();
      // The later sign-in is with "a", the first face. `whoseIs` finds the forgotten one among its
      // faces and gives "face": the places stay, as they are the person's, but the unsent message
      // is not shown, as it is the account's.
      await app.switchTo(subs?.[0]?.sub_uid ?? "");
      await pass(0.1);
    }
    server.faults.set("/svc/inq-send", BUSY);
    await Promise.all([addRecent({ lat: 12.5, lon: 101.9, name: "Pier" }), sendMsg("thread", "Unsent")]);
    await app.drive.play(road(10));
    await app.trip.startTrip("center_btn");
    await pass(2);
    // The server forgets the ticket in the middle of the trip, so the remaining 6 minutes are
    // driven with one that no longer counts.
    accountsOf(server.world).delete(app.storage.peek("qv_ticket") ?? "");
    await pass(6);
    await app.trip.stopTrip("center_btn");
    await pass(0.1);
    expect(app.me.signedInBy.read()).toBeNull();
    const before = app.account.read();
    // If the list of faces cannot be had, `whoseIs` gives "other" and does not guess, so even the
    // rightful owner is treated as a stranger for now.
    if (who === "unnamed") server.faults.set("/svc/subaccounts", BUSY);
    expect(await app.enter(who === "b" ? "b" : "a")).toEqual({});
    await pass(5);
    expect({ places: getState().recents.length, shown: outbox.read().length }).toEqual({ places, shown });
    // Holds in all four rows: a message that is not shown is still kept for the one who wrote it.
    expect(stored("qv_dm_outbox")).toContain("Unsent");
    // The 2 minutes before the loss make at most about 4 km, which the limit of 5 leaves out. An
    // empty list thus means that nobody was given the rest of the trip.
    expect(whoHasKm().filter(([, sum]) => Number(sum) > 5)).toEqual(km);
    if (km.length > 0) expect(server.trips()[0]?.points.size).toBeGreaterThan(75);
    // For "back", `store` reports no change of account, so the value stays the same and screens
    // keyed by it are not built anew. In the other rows it must differ.
    expect(app.account.read() === before).toBe(who === "a");
  });
});

test("whose ticket can never be read again has signed out: nothing of theirs is shown, sent or joined as the next one's", async () => {
  const app = await openApp();
  const { addRecent } = await import("../nav/saved/homework");
  const { saveSpot } = await import("../places/data/savedSpots");
  await app.enter("a");
  await pass(0.1);
  await addRecent({ lat: 12.5, lon: 101.9, name: "Pier" });
  await saveSpot({ label: "Pier", lat: 12.5, lon: 101.9 });
  // Keeps 3 minutes, about 5 km, unsent on the phone when the program ends.
  server.net = "down";
  await app.travel(3);
  await endPrograms(app);
  webStorage().setItem("protected:trovik.secrets", "unreadable");
  const next = await openApp();
  const [{ getState, load }, { spotList }] = await Promise.all([
    import("../nav/saved/homework"),
    import("../places/data/savedSpots"),
  ]);
  await load();
  // The network is still down, so an empty list here is the phone's own state and not a fresh
  // answer. Null means that no spots are loaded at all.
  expect([next.account.signedIn.read(), getState().recents, spotList.read().value]).toEqual([
    false,
    [],
    null,
  ]);
  server.net = "up";
  await next.travel(10);
  await next.enter("b");
  await pass(5);
  // 18 km are the 10 minutes driven since the restart. With the 3 unsent minutes of the former
  // user it would be 23.
  expect(whoHasKm()).toEqual([["line", 18]]);
});
