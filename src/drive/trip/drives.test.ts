// Whole drives: whatever happens on the way, the server has the same kilometres in the end, once, under the
// name of whoever drove.
import { beforeEach, describe, expect, test, vi } from "vitest";
import coast from "../../../dev/drives/coast.json" with { type: "json" };
import { accountsOf } from "../../../dev/people/accounts.ts";
import {
  createServer,
  endPrograms,
  type Net,
  newPhone,
  type Program,
  runProgram,
  START_MS,
} from "../../../dev/testing/phone.ts";
import type { Fix } from "../../core/here/fix";
import { haversine } from "../../core/here/geo";
import type { Drive, DriveRow } from "../../platform/browser/drivePlayer";
import { storedUnder, webStorage } from "../../platform/browser/webStorage";
import { emptyPhone } from "../../platform/testing/emptyPhone";

/**
 * A row holds milliseconds since the start, latitude, longitude, speed, heading and accuracy. The
 * cast goes through unknown because an imported JSON array is not typed as such tuples.
 */
const COAST = coast as unknown as Drive;
/**
 * The tests that expect LENGTH_KM let at least this many minutes pass in all, so the recording has
 * to fit into them.
 */
const DRIVE_MIN = 15;
/**
 * The sum of the straight lines between neighbouring rows. haversine gives metres, hence the
 * division; the first row has none before it and starts the sum at 0.
 */
const LENGTH_KM = COAST.rows.reduce((sum, [, lat, lon], i) => {
  const before = COAST.rows[i - 1];
  return before ? sum + haversine(before[1], before[2], lat, lon) / 1000 : 0;
}, 0);

/** The same numbers in every run. */
function random(seed: number): () => number {
  let state = seed;
  return () => {
    // The product stays below 2 to the power of 53, so it is exact. The seed must not be 0, or
    // every number would be 0.
    state = (state * 48_271) % 2_147_483_647;
    return state / 2_147_483_647;
  };
}

/**
 * Moves the fake clock by minutes and lets promises settle between the timers. Fractions are fine:
 * 1 / 60 is a second, 0.05 is three.
 */
const pass = (min: number) => vi.advanceTimersByTimeAsync(min * 60_000);

let server: ReturnType<typeof createServer>;
emptyPhone(START_MS);
// Each test has a phone and a server of its own. Programs that run one after another within a test
// share both, which is how a later one finds what an earlier one has stored.
beforeEach(() => {
  newPhone();
  server = createServer();
});

/** What each trip came to, and who has how many kilometres in all. */
function expectOnServer(trips: number, km: number, who = "dev:phone"): void {
  expect(server.trips()).toHaveLength(trips);
  // A ratio close to 1 with two digits means less than half a percent off. A trip that was
  // reported twice shows up as one trip too many or as a ratio near 2.
  expect(server.trips().reduce((sum, trip) => sum + trip.km, 0) / km).toBeCloseTo(1, 2);
  expect(server.account(who)).toMatchObject({ tripsCount: trips });
  // The account's total is kept apart from the trips, so it is checked as well. An unknown account
  // counts as 0 and fails here.
  expect((server.account(who)?.kmTotal ?? 0) / km).toBeCloseTo(1, 2);
}

/** The next day, with a network. */
async function openAgain() {
  // Has to come before the program opens, since opening is what makes it deliver what waits. The
  // minute afterwards gives the reports time to get through.
  server.net = "up";
  const program = await runProgram();
  await program.open();
  await pass(1);
  return program;
}

describe("the network", () => {
  test.each<Net>(["up", "down", "silent", "late", "deaf", "nonsense", "error"])(
    "%s throughout",
    async (net) => {
      const program = await runProgram();
      await program.open();
      // Set after opening but before the start, so that the trip meets this network from its first
      // request on.
      server.net = net;
      await program.drive.play(COAST);
      await program.trip.startTrip("center_btn");
      await pass(DRIVE_MIN);
      // One that fails is not asked anew at each position.
      expect(server.asked).toBeLessThan(200);
      // Only pass moves the clock, and there is none before the second reading. Equal times show
      // that stopTrip came back without waiting for a timeout.
      const askedMs = Date.now();
      const { km } = await program.trip.stopTrip("center_btn");
      // Nobody waits for the server.
      expect(Date.now()).toBe(askedMs);
      // The phone's own count has to be right whatever the network does; what the server has is
      // checked only after the next opening.
      expect(km / LENGTH_KM).toBeCloseTo(1, 2);
      await pass(1);
      await endPrograms(program);
      // With a network that works the report is already there by now, so this also checks that
      // opening again does not count it twice.
      await openAgain();
      expectOnServer(1, LENGTH_KM);
      expect(server.trips()[0]).toMatchObject({ isOver: true, startedAtMs: START_MS });
      expect(server.trips()[0]?.points.size).toBeGreaterThan(80);
    },
  );

  test("lost in the middle, and back", async () => {
    const program = await runProgram();
    await program.open();
    await program.drive.play(COAST);
    await program.trip.startTrip("center_btn");
    await pass(4);
    server.net = "silent";
    await pass(6);
    server.net = "up";
    // With the 4 and 6 minutes before, this makes up the whole drive. The positions of the silent
    // minutes have to be delivered later by the same program.
    await pass(DRIVE_MIN - 10);
    await program.trip.stopTrip("center_btn");
    await pass(1);
    expectOnServer(1, LENGTH_KM);
    // The way, too, has no hole.
    expect([...(server.trips()[0]?.points.keys() ?? [])].sort((a, b) => a - b)).toEqual(
      Array.from({ length: server.trips()[0]?.points.size ?? 0 }, (_, seq) => seq),
    );
  });
});

describe("the program", () => {
  test("left for another app, with a network only after the trip", async () => {
    const { open, drive, trip, app, network } = await runProgram();
    await open();
    await drive.play(COAST);
    await trip.startTrip("center_btn");
    server.net = "down";
    // The server being out of reach and the phone noticing it are two separate things, so both are
    // set here and both are undone below.
    network.offline();
    await pass(1);
    app.background();
    await pass(DRIVE_MIN);
    await trip.stopTrip("idle_timeout");
    expect(server.trips()).toEqual([]);
    server.net = "up";
    // The program is neither ended nor opened again: the report has to go out from the one that is
    // running.
    network.online();
    await pass(1);
    expectOnServer(1, LENGTH_KM);
  });

  test("in two script contexts at once", async () => {
    const screens = await runProgram();
    await screens.open();
    await screens.drive.play(COAST);
    await screens.trip.startTrip("center_btn");
    await pass(1);
    // A second program on the same phone while the first still runs. It joins at minute 1 of the
    // recording, so both hear the same positions, which must count once and not twice.
    const task = await runProgram();
    await task.drive.play(COAST, { fromMin: 1 });
    await pass(DRIVE_MIN - 1);
    await screens.trip.stopTrip("center_btn");
    await pass(1);
    expectOnServer(1, LENGTH_KM);
  });

  test("ended together with the background task, whose positions are brought back", async () => {
    const first = await runProgram();
    await first.drive.play(COAST);
    await first.trip.startTrip("center_btn");
    await pass(5);
    // Imported only after runProgram, to get the module that belongs to the running program.
    const { location } = await import("../../platform/location.web");
    await location.stopUpdates("trovik-location");
    await endPrograms(first);
    const { trip, drive } = await runProgram();
    await drive.play(COAST, { fromMin: 5 });
    // No startTrip here: the second program has to find the trip in what the phone stored. The
    // first 5 minutes come from there, and the 10 that follow are added to them.
    await trip.resumeTrip();
    await pass(DRIVE_MIN - 5);
    expect((await trip.currentKm()) / LENGTH_KM).toBeCloseTo(1, 2);
  });

  test("ended on a full phone without a network, whose next runs find it full as well", async () => {
    const first = await runProgram();
    await first.open();
    await first.drive.play(COAST);
    server.net = "down";
    await first.trip.startTrip("center_btn");
    await pass(DRIVE_MIN);
    // Full before the trip is stopped, so the end of it cannot count on being written. The trip
    // must be over for the program all the same.
    first.fill();
    await first.trip.stopTrip("center_btn");
    expect(await first.trip.isTracking()).toBe(false);
    for (const net of ["down", "up"] as const) {
      server.net = net;
      await endPrograms();
      const program = await runProgram();
      // Filled before opening, so that this run has no room either. The first run has no network,
      // and only the second can deliver.
      program.fill();
      await program.open();
      await pass(1);
    }
    expectOnServer(1, LENGTH_KM);
  });

  test("ended at random moments, and going on in a context for the task alone", async () => {
    const chance = random(7);
    let program = await runProgram();
    await program.open();
    server.net = "down";
    await program.drive.play(COAST);
    await program.trip.startTrip("center_btn");
    // The trip starts at START_MS, so this is also the minute of the recording at which the next
    // program has to go on.
    const min = () => (Date.now() - START_MS) / 60_000;
    while (min() < DRIVE_MIN) {
      // Between 0 and 199 writes are let through. This seed begins with about 0.00016 and 0.595,
      // which gives 0 and then 119.
      program.failAfterWrites(Math.floor(chance() * 200));
      // Goes on second by second until a write has failed, and ends the program right there, with
      // whatever was stored up to then.
      while (min() < DRIVE_MIN && !program.store.broken.write) await pass(1 / 60);
      await endPrograms(program);
      program = await runProgram();
      // Neither opened nor told to start or resume: the positions alone have to carry the stored
      // trip on.
      await program.drive.play(COAST, { fromMin: min() });
    }
    // stopTrip is never called in this test. The kilometres of a trip that was left running have
    // to reach the server by opening the app.
    await endPrograms(program);
    await openAgain();
    expectOnServer(1, LENGTH_KM);
  });

  test("ended at random moments, and opened again for the next trip", async () => {
    const chance = random(3);
    let km = 0;
    const trips = 12;
    server.net = "silent";
    for (let trip = 0; trip < trips; trip++) {
      const program = await runProgram();
      await program.open();
      await program.drive.play(COAST, { fromMin: trip });
      await program.trip.startTrip("center_btn");
      await pass(0.5 + chance());
      // Read before any write fails, so the expected sum does not depend on where the program
      // breaks off.
      km += await program.trip.currentKm();
      // Anywhere while it stops, too.
      program.failAfterWrites(Math.floor(chance() * 20));
      // Every other trip is being stopped when the program ends, deliberately without waiting for
      // it. The rest are still running, and the next startTrip must make a new trip instead of
      // going on with the old one.
      if (trip % 2) void program.trip.stopTrip("center_btn");
      await endPrograms(program);
    }
    await openAgain();
    expectOnServer(trips, km);
  });
});

describe("the driver", () => {
  const signIn = async ({ storage, account }: Program, ticket: string | null) => {
    // The sign-in is stored or forgotten first and announced after that, so whoever reacts to the
    // change reads the new state.
    if (ticket) await storage.set("qv_ticket", ticket);
    else await account.forgetSignIn();
    account.changed();
  };
  // Leaves the network down, so the trip still waits afterwards and the caller decides who is
  // signed in when it gets through.
  const driveOffline = async (program: Program) => {
    server.net = "down";
    await program.drive.play(COAST);
    await program.trip.startTrip("center_btn");
    await pass(DRIVE_MIN);
    await program.trip.stopTrip("center_btn");
  };

  test("who signed out before the report got through keeps the trip", async () => {
    const program = await runProgram();
    await program.open();
    await signIn(program, "ticket-nok");
    // The account may have kilometres from before, so only the difference is compared, to within
    // 50 metres.
    const beforeKm = server.account("ticket-nok")?.kmTotal ?? 0;
    await driveOffline(program);
    // The trip still waits when another person signs in. It has to go out under the tag stored at
    // its start, not under the current sign-in.
    await signIn(program, "ticket-ploy");
    await openAgain();
    expect(server.account("ticket-nok")?.kmTotal).toBeCloseTo(beforeKm + LENGTH_KM, 1);
    expect(server.trips()).toMatchObject([{ account: { id: "u-nok" } }]);
    expect(server.trips()[0]?.points.size).toBeGreaterThan(80);
  });

  test("whose sign-in has expired does not keep the way of later trips from the server", async () => {
    const program = await runProgram();
    await program.open();
    await signIn(program, "expired");
    // This trip keeps waiting, since its driver's sign-in is of no use to the server. It must not
    // hold up the route points of the next driver.
    await driveOffline(program);
    await signIn(program, "ticket-nok");
    server.net = "up";
    await program.drive.play(COAST);
    await program.trip.startTrip("center_btn");
    await pass(DRIVE_MIN);
    await program.trip.stopTrip("center_btn");
    await pass(1);
    expect(server.trips()).toMatchObject([{ account: { id: "u-nok" } }]);
    expect(server.trips()[0]?.points.size).toBeGreaterThan(80);
  });

  test("whose sign-in expired on the way has the trip after signing in again", async () => {
    const program = await runProgram();
    const { nameAccount } = await import("../../core/who/senders");
    await program.open();
    await signIn(program, "ticket-nok");
    // Ties the sign-in to an account id. A later sign-in with the same id is then known to be the
    // same driver, though its ticket is another.
    await nameAccount("u-nok");
    const nok = server.account("ticket-nok");
    const beforeKm = nok?.kmTotal ?? 0;
    // From here on the server does not know the ticket, while the phone still holds it.
    accountsOf(server.world).delete("ticket-nok");
    await program.drive.play(COAST);
    await program.trip.startTrip("center_btn");
    await pass(DRIVE_MIN);
    await program.trip.stopTrip("center_btn");
    await pass(10);
    // Ten minutes with a working network, and still nothing may arrive: the trip waits and is not
    // booked to somebody else.
    expect(server.trips()).toEqual([]);
    // The same account object under a new ticket, so the total read from nok below includes what
    // arrives after the new sign-in.
    if (nok) accountsOf(server.world).set("new", nok);
    await signIn(program, "new");
    await nameAccount("u-nok");
    await pass(1);
    expect(nok?.kmTotal).toBeCloseTo(beforeKm + LENGTH_KM, 1);
    expect(server.trips()[0]?.points.size).toBeGreaterThan(80);
  });

  test("whose sign-in has been expired for five weeks has every trip after signing in again", async () => {
    let program = await runProgram();
    const { nameAccount } = await import("../../core/who/senders");
    await program.open();
    await signIn(program, "ticket-nok");
    await nameAccount("u-nok");
    const nok = server.account("ticket-nok");
    const beforeKm = nok?.kmTotal ?? 0;
    accountsOf(server.world).delete("ticket-nok");
    // One trip a day makes five weeks. Each lasts a minute and begins at one of the first ten
    // minutes of the recording.
    const trips = 35;
    let km = 0;
    for (let trip = 0; trip < trips; trip++) {
      const asked = server.asked;
      // Every round has a new program with modules of its own, so the spy has to be set anew on
      // the one in use.
      const { keyValue } = await import("../../platform/keyValue.web");
      const read = vi.spyOn(keyValue, "getItem");
      await program.drive.play(COAST, { fromMin: trip % 10 });
      await program.trip.startTrip("center_btn");
      await pass(1);
      km += (await program.trip.stopTrip("center_btn")).km;
      await pass(1);
      // What waits neither asks in vain again and again nor is looked at with each position.
      expect(server.asked - asked).toBeLessThan(20);
      expect(read.mock.calls.filter(([key]) => key === "qv_trip_reports").length).toBeLessThan(20);
      await endPrograms(program);
      // The day passes while no program runs. Setting the time fires no timers, unlike pass.
      vi.setSystemTime(Date.now() + 24 * 3600_000);
      program = await runProgram();
      await program.open();
    }
    expect(server.trips()).toEqual([]);
    if (nok) accountsOf(server.world).set("new", nok);
    await signIn(program, "new");
    // Taken again, because the function from the top of the test belongs to the first program,
    // which ended long ago.
    const { nameAccount: name } = await import("../../core/who/senders");
    await name("u-nok");
    await pass(1);
    // Rounding adds up over 35 trips, so the sum may be off by up to half a kilometre.
    expect(nok?.kmTotal).toBeCloseTo(beforeKm + km, 0);
    expect(server.trips().filter(({ points }) => points.size > 3)).toHaveLength(trips);
  });

  test("who was a guest takes the trip along into the account", async () => {
    const program = await runProgram();
    await program.open();
    const beforeKm = server.account("ticket-nok")?.kmTotal ?? 0;
    await driveOffline(program);
    await signIn(program, "ticket-nok");
    // The network is still down in this minute, so nothing is delivered while the account is
    // signed in. That the trip is theirs has to be settled by signing in and outlast signing out.
    await pass(1);
    await signIn(program, null);
    await openAgain();
    expect(server.account("ticket-nok")?.kmTotal).toBeCloseTo(beforeKm + LENGTH_KM, 1);
  });
});

/** At 20 m/s, 1.2 km a minute. */
const north = (min: number, ms = 20): DriveRow[] =>
  Array.from({ length: min * 60 + 1 }, (_, s) => [s * 1000, 12 + (s * ms) / 111_195, 100, ms, 0, 5]);

describe("on the way", () => {
  const begin = async (rows: readonly DriveRow[]) => {
    const program = await runProgram();
    await program.open();
    await program.drive.play({ rows });
    await program.trip.startTrip("center_btn");
    return program;
  };

  test("the clock is set while held positions arrive, which both script contexts hear", async () => {
    const rows = north(10);
    // Gives the module of the program started last. That is why it is called once after each
    // start, to reach the clocks of both.
    const clockOf = () => import("../../platform/browser/clock");
    const screens = await begin(rows);
    const screensClock = await clockOf();
    const task = await runProgram();
    await task.drive.play({ rows });
    await pass(2);
    // Both contexts keep back 50 seconds of positions, which come out just before the clock jumps
    // by an hour, that is 60 minutes.
    for (const { location } of [screens, task]) location.hold(50);
    await vi.advanceTimersByTimeAsync(50_100);
    vi.setSystemTime(Date.now() + 3600_000);
    for (const { jumpClock } of [screensClock, await clockOf()]) jumpClock(60);
    await pass(4);
    // 2 minutes, 50 seconds and 4 minutes are about 6.8 minutes at 1.2 km each, or 8.2 km. The
    // hour must neither add way nor make later positions look old.
    expect(await screens.trip.currentKm()).toBeCloseTo(6.8 * 1.2, 0);
  });

  test("made-up positions add nothing, and neither does the way to and from them", async () => {
    const { trip, location } = await begin(north(10));
    await pass(2);
    location.mocked = true;
    await pass(3);
    // Made-up positions add no way, yet they must not make the trip look idle either.
    expect(await trip.idleMs()).toBeLessThan(10_000);
    location.mocked = false;
    await pass(1);
    // 3.6 km for the 2 minutes before and the 1 after. With the 3 made-up minutes it would be 7.2.
    expect(await trip.currentKm()).toBeCloseTo(2 * 1.2 + 1 * 1.2, 0);
    expect(await trip.mockedCount()).toBeGreaterThan(50);
  });

  test("a tunnel adds its own length, a long time without positions nothing", async () => {
    const { trip, drive } = await begin(north(20));
    await pass(2);
    drive.signal(false);
    await pass(3);
    drive.signal(true);
    await pass(1);
    // The 3 minutes without a signal are filled in: 2 + 3 + 1 minutes make 7.2 km.
    expect(await trip.currentKm()).toBeCloseTo(6 * 1.2, 0);
    drive.signal(false);
    await pass(8);
    drive.signal(true);
    await pass(1);
    // Only the last minute is added, which makes 8.4 km. Had the gap of 8 minutes counted, it
    // would be 18.
    expect(await trip.currentKm()).toBeCloseTo(7 * 1.2, 0);
  });

  test.each([
    ["on foot", true],
    ["in a jam, without a speed", false],
  ])("an hour at 4.8 km/h %s counts, and does not end the trip", async (_, hasSpeed) => {
    const chance = random(9);
    // Up to 4 metres either way, more than the 1.3 metres walked in a second. Adding up the steps
    // between single positions would come to far more than the real way.
    const off = () => ((chance() - 0.5) * 8) / 111_195;
    const { trip } = await begin(
      north(61, 4.8 / 3.6).map(([ms, lat, lon, speed]) => [
        ...([ms, lat + off(), lon + off()] as const),
        ...([hasSpeed ? speed : null, null, 5] as const),
      ]),
    );
    await pass(60);
    expect((await trip.currentKm()) / 4.8).toBeCloseTo(1, 1);
    expect(await trip.idleMs()).toBeLessThan(60_000);
    expect(server.trips()[0]?.points.size).toBeGreaterThan(30);
  });

  test("an hour's stroll at 1 km/h counts, though the phone tells a speed of 0 from the second minute on", async () => {
    // 0.28 metres a second. From the second minute on the speed claims a standstill, so the
    // movement has to be seen in the positions.
    const { trip } = await begin(
      north(61, 1 / 3.6).map(([ms, lat, lon]) => [ms, lat, lon, ms < 60_000 ? 1 : 0, null, 5]),
    );
    await pass(60);
    expect(await trip.currentKm()).toBeCloseTo(1, 1);
  });

  test.each([
    ["at a light", 0, 12, 1],
    ["between houses that throw positions farther than the phone believes", 0, 12, 3],
    ["in a car park, without a speed", null, 60, 1],
    ["under the open sky, without a speed", null, 12, 1],
  ])("ten minutes %s add nothing, though the positions wander", async (_, speed, acc, times) => {
    const chance = random(5);
    // The two minutes of driving cover 2400 metres, so the rest begins at the latitude where they
    // end.
    const [way, atRest] = [north(2), 12 + (120 * 20) / 111_195];
    const wandering = (i: number): DriveRow => {
      // Up to about 1.16 times acc times the factor: 14 metres for 12 and 1, 42 for 12 and 3, 70
      // for 60 and 1.
      const off = () => ((chance() - 0.5) * acc * times) / 48_000;
      // The last row of the drive is at second 120, so these go on without a gap.
      return [(121 + i) * 1000, atRest + off(), 100 + off(), speed, null, acc];
    };
    const { trip } = await begin([...way, ...Array.from({ length: 600 }, (_, i) => wandering(i))]);
    await pass(2);
    const km = await trip.currentKm();
    await pass(10);
    // Only what is added after the drive counts here: less than 70 metres in ten minutes.
    expect((await trip.currentKm()) - km).toBeLessThan(0.07);
    expect(await trip.idleMs()).toBeGreaterThan(9.9 * 60_000);
    expect(server.trips()[0]?.points.size).toBeLessThan(22);
  });

  test("an hour by masts alone shows nearly all of the way", async () => {
    // Rounds to steps of 0.005 degrees, about 556 metres. At 20 m/s the position stands still for
    // some 28 seconds and then jumps.
    const mast = (lat: number) => Math.round(lat * 200) / 200;
    const { trip } = await begin(north(61).map(([ms, lat]) => [ms, mast(lat), 100, null, null, 2000]));
    await pass(60);
    // One digit allows 0.05 either way, so between 90 and 100 percent of the 72 km.
    expect((await trip.currentKm()) / (60 * 1.2)).toBeCloseTo(0.95, 1);
    expect(await trip.idleMs()).toBeLessThan(10 * 60_000);
  });

  test("offline for hours, the phone keeps no more than after two", async () => {
    server.net = "down";
    const { trip } = await begin(north(240));
    const kept = () => {
      // storedUnder gives the keys without the prefix, so it is put back for reading. The lengths
      // of all the values together stand for the space taken.
      const texts = storedUnder("kv:").map((key) => webStorage().getItem(`kv:${key}`) ?? "");
      return texts.reduce((sum, text) => sum + text.length, 0);
    };
    await pass(120);
    const afterTwo = kept();
    await pass(120);
    expect(await trip.currentKm()).toBeCloseTo(240 * 1.2, 0);
    // Twice the time may take at most 5 percent more room, though the full 288 km are still
    // counted: old points may go, kilometres may not.
    expect(kept() / afterTwo).toBeLessThan(1.05);
  });
});

describe("odd positions", () => {
  // 60 metres every 3 seconds, which agrees with the speed of 20. The 99 steps between 100
  // positions make 5.94 km, the length the tests below expect.
  const fixes: readonly Fix[] = Array.from({ length: 100 }, (_, i) => ({
    lat: 12 + (i * 60) / 111_195,
    lon: 100,
    ts: START_MS + i * 3000,
    speed: 20,
    heading: 0,
    acc: 5,
    mock: false,
  }));
  const withNth = (n: number, changed: Partial<Fix>) =>
    fixes.map((fix, i) => (i === n ? { ...fix, ...changed } : fix));

  // Each case is a list of deliveries, and each delivery a batch of positions. Cases with other
  // spacing keep the length: 1485 steps of 4 metres are 5.94 km too. Position 50 belongs at 150
  // seconds, so 330 is three minutes ahead and 210 one.
  test.each<[string, readonly (readonly Fix[])[]]>([
    [
      "without speed, heading and accuracy",
      fixes.map((fix) => [{ ...fix, speed: null, heading: null, acc: null }]),
    ],
    ["without a time", fixes.map((fix) => [{ ...fix, ts: 0 }])],
    [
      "scattered between high buildings",
      fixes.map((fix, i) => [{ ...fix, lon: fix.lon + (i % 2 ? 40 : 0) / 108_600, acc: 40 }]),
    ],
    [
      "for a minute by masts alone",
      fixes.map((fix, i) => [
        i > 40 && i < 60 ? { ...fix, lon: 100 + (i % 3) / 200, speed: null, acc: 800 } : fix,
      ]),
    ],
    ["vague, with 0 for an unknown speed", fixes.map((fix) => [{ ...fix, speed: 0, acc: 50 }])],
    [
      "told again, several at once",
      fixes.flatMap((fix, i) => [[fix], fixes.slice(Math.max(0, i - 3), i + 1)]),
    ],
    [
      "every second, a few metres apart",
      Array.from({ length: 1486 }, (_, i) => [
        { ...fixes[0], lat: 12 + (i * 4) / 111_195, ts: START_MS + i * 1000, speed: 4 } as Fix,
      ]),
    ],
    [
      "told again minutes late",
      fixes.flatMap((fix, i) => (i === 80 ? [[fix], fixes.slice(0, 40)] : [[fix]])),
    ],
    ["out of order", fixes.map((fix, i) => [fixes[i % 2 ? i - 1 : i + 1] ?? fix])],
    [
      "an hour earlier from the middle on",
      fixes.map((fix, i) => [{ ...fix, ts: fix.ts - (i > 50 ? 3600_000 : 0) }]),
    ],
    ["one of them three minutes ahead", withNth(50, { ts: START_MS + 330_000 }).map((fix) => [fix])],
    ["one of them a minute ahead", withNth(50, { ts: START_MS + 210_000 }).map((fix) => [fix])],
    [
      "none from the middle on, and then one at rest",
      [...fixes.slice(0, 50), { ...(fixes[99] as Fix), speed: 0 }].map((fix) => [fix]),
    ],
    ["one of them 3 km away", withNth(50, { lat: 12.05 }).map((fix) => [fix])],
    ["one of them 500 km away", withNth(50, { lat: 16.5 }).map((fix) => [fix])],
    ["one of them nowhere", withNth(50, { lat: Number.NaN }).map((fix) => [fix])],
  ])("%s", async (_, deliveries) => {
    const { trip, handleFixes } = await runProgram();
    await trip.startTrip("center_btn");
    for (const batch of deliveries) {
      await handleFixes(batch, "подписка");
      // Three seconds, the distance in time between two positions, so that the clock keeps up with
      // their times.
      await pass(0.05);
    }
    // At most 5 percent off, roughly 5.65 to 6.23 km, however odd the positions were.
    expect((await trip.currentKm()) / 5.94).toBeCloseTo(1, 1);
  });

  test("a clock that is set back while many points wait drops the oldest, not the new ones", async () => {
    const { trip, handleFixes } = await runProgram();
    server.net = "down";
    await trip.startTrip("center_btn");
    const points = 650;
    for (let i = 0; i < points; i++) {
      // The last 40 points get the times of the first 40 again. Sorted by time they would pass for
      // the oldest and be dropped.
      if (i === 610) vi.setSystemTime(START_MS);
      await pass(0.1);
      await handleFixes([{ ...fixes[0], lat: 5 + i / 800, ts: Date.now() } as Fix], "подписка");
    }
    server.net = "up";
    await trip.stopTrip("center_btn");
    await pass(1);
    const seqs = [...(server.trips()[0]?.points.keys() ?? [])];
    // 600 of the 650 points are kept while they wait, so the first 50 are gone and 50 to 649
    // arrive.
    expect([Math.min(...seqs), Math.max(...seqs), seqs.length]).toEqual([50, points - 1, 600]);
  });

  test("stored values that are damaged, cannot be read or cannot be written", async () => {
    const { trip, handleFixes, store } = await runProgram();
    await trip.startTrip("center_btn");
    for (const [i, fix] of fixes.entries()) {
      if (i === 20) {
        // These stay whole, so the trip can still be told and its kilometres go on. Everything
        // else stored under the prefix becomes broken JSON.
        const spared = ["did", "trip_id", "trip_km"];
        for (const key of storedUnder("kv:qv_"))
          if (!spared.includes(key)) webStorage().setItem(`kv:qv_${key}`, '{"');
      }
      // Reading fails for positions 40 to 49 and writing for 60 to 69. Each phase ends by itself,
      // so the trip has to recover from both.
      store.broken = { read: i >= 40 && i < 50, write: i >= 60 && i < 70 };
      await handleFixes([fix], "задача");
      await pass(0.05);
    }
    const { km } = await trip.stopTrip("center_btn");
    expect(km / 5.94).toBeCloseTo(1, 1);
    await pass(1);
    // Still one trip, and it is over. The server has the mileage that stopTrip gave, rounded to
    // two decimals.
    expect(server.trips()).toMatchObject([{ km: Math.round(km * 100) / 100, isOver: true }]);
  });
});
