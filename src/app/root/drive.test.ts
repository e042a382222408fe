/*
 * Drives whole trips on an imitated phone, server and clock, and checks what the trip's state
 * shows of them: kilometres, points, medals, the question at a standstill and the start by motion.
 * `openApp` loads the program, `app.drive.play` lets the phone move along a road, and `pass` moves
 * the clock, by which positions and the trip's own timers come in. Mind the names: `app.drive`
 * plays the road, while `app.its` is the module that starts and stops trips.
 */
import { beforeEach, describe, expect, test, vi } from "vitest";
import { createServer, newPhone, runProgram, START_MS } from "../../../dev/testing/phone.ts";
import { webStorage } from "../../platform/browser/webStorage";
import { emptyPhone } from "../../platform/testing/emptyPhone";

const MIN = 60_000;
/** 30 m a second to the north. */
const road = (minutes: number) => ({
  rows: Array.from(
    { length: minutes * 60 },
    (_, s) => [s * 1000, 12.5 + (s * 30) / 111_195, 101.9, 30, 0, 5] as const,
  ),
});

let server: ReturnType<typeof createServer>;
emptyPhone(START_MS);
beforeEach(() => {
  newPhone();
  // Made anew for each test, since tests cut its network and let accounts gather kilometres on it.
  server = createServer();
});

const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms);

async function openApp() {
  const program = await runProgram();
  const [drive, notes, me, { phoneLog }, { getState }, { setDest }, { startByMotion }, geoTrouble] =
    await Promise.all([
      import("./drive"),
      import("../../ui/kit/note"),
      import("../../account/me"),
      import("../../platform/browser/phone"),
      import("../../nav/routeState"),
      import("../../nav/route/destination"),
      import("./autoStart"),
      import("../home/geoTrouble"),
    ]);
  await program.open();
  // With a network the profile is there before a trip begins, so `begin` knows the earlier sums.
  // Where the net is down it stays unknown, and `followKm` has to find the sums on the road.
  await me.refreshMe();
  return { ...program, its: drive, notes, me, phoneLog, route: getState, setDest, startByMotion, geoTrouble };
}

describe("a trip", () => {
  test("counts while it runs, and at its end shows what it came to", async () => {
    const app = await openApp();
    await app.drive.play(road(40));
    await app.its.startDrive("center_btn");
    await pass(10 * MIN);
    // 30 m a second is 1.8 km a minute, so ten minutes make 18 km.
    expect(app.its.read().km).toBeCloseTo(18, 0);
    await pass(20 * MIN);
    const stopped = app.its.stopDrive("center_btn");
    // Read before the stop is awaited: the screen must show the end at once, not when the
    // recording has been closed.
    expect(app.its.read().running).toBe(false);
    await stopped;
    // `stopDrive` does not wait for `settle`, which asks the server for the points and only then
    // sets the summary.
    await pass(100);
    const { summary } = app.its.read();
    expect(summary?.km).toBeCloseTo(54, 0);
    expect(summary?.min).toBeCloseTo(30, 1);
    expect(summary?.pts).toBeGreaterThan(10);
    // 54 km pass more than one medal; the summary names the last one, as `lastMedal` is
    // overwritten each time.
    expect(summary?.medal).toBe(50);
    expect(app.me.read()?.trips_count).toBe(1);
  });

  test("adds to what the account had, also where the server told of that only on the road", async () => {
    const app = await openApp();
    await app.storage.set("qv_ticket", "ticket-nok");
    app.me.follow();
    app.account.changed();
    await app.drive.play(road(11));
    await app.its.startDrive("center_btn");
    await pass(3000);
    // The profile is fetched three seconds into the trip, so that the earlier sums become known
    // while it runs.
    await app.me.refreshMe();
    await pass(10 * MIN);
    expect(app.its.read().medalKm).toBeNull();
    await app.its.stopDrive("center_btn");
    await pass(100);
    const had = 340;
    expect(app.me.read()?.points_balance).toBeGreaterThan(had);
    // The summary shows the difference alone: an account that went from 340 points to 350 would
    // see 10.
    expect(app.its.read().summary?.pts).toBeCloseTo((app.me.read()?.points_balance ?? 0) - had);
  });

  test.each([
    ["already holds", MIN],
    ["lacks", 0],
  ])("counts each kilometre once, if the server's sum %s those driven so far", async (_, laterMs) => {
    // Cut before the app opens, so that the trip begins without any sums of the account.
    server.net = "down";
    const app = await openApp();
    app.its.followAccount();
    await app.drive.play(road(11));
    await app.its.startDrive("center_btn");
    await pass(3 * MIN);
    server.net = "up";
    // With a minute in between, the mileage driven offline can reach the server before the profile
    // is asked for; with none, the profile comes first. Both cases end at the same moment, five
    // minutes after the start.
    await pass(laterMs);
    await app.me.refreshMe();
    await pass(2 * MIN - laterMs);
    // Five minutes are 9 km, short of the medal at 10. Were the 5.4 km of the first three minutes
    // counted twice, the sum would be 14.4 and the medal would ring here.
    expect(app.its.read()).toMatchObject({ km: expect.closeTo(9, 0), medalKm: null });
    await pass(MIN);
    // The sixth minute brings 10.8 km, and the medal is due.
    expect(app.its.read().medalKm).toBe(10);
  });

  test("counts from what the one before came to, which the server hears of only now", async () => {
    const app = await openApp();
    app.its.followAccount();
    await app.drive.play(road(20));
    server.net = "down";
    await app.its.startDrive("center_btn");
    await pass(5 * MIN);
    await app.its.stopDrive("center_btn");
    // The car rolls on for 1.8 km between the trips. They belong to neither: with them the medal
    // would come too early below.
    await pass(MIN);
    server.net = "up";
    await app.its.startDrive("center_btn");
    await pass(0.25 * MIN);
    // 9 km of the first trip and 0.45 of this one are 9.45. Half a minute later it is 10.35, and
    // the medal at 10 rings, though this trip alone has little more than a kilometre.
    expect(app.its.read().medalKm).toBeNull();
    await pass(0.5 * MIN);
    expect(app.its.read().medalKm).toBe(10);
    await app.its.stopDrive("center_btn");
    await pass(100);
    const { km = 0, pts } = app.its.read().summary ?? {};
    // Half a point a kilometre, for the second trip only. The points of the first, sent late, must
    // already be in the sum that is subtracted.
    expect(pts).toBeCloseTo(km / 2, 1);
  });

  test("earns no medal for a face that was taken on the way: its kilometres are the driver's", async () => {
    webStorage().setItem("kv:qv_ticket", "ticket-nok");
    const app = await openApp();
    const { takeOver } = await import("../../account/session");
    app.me.follow();
    app.its.followAccount();
    await app.drive.play(road(25));
    await app.its.startDrive("center_btn");
    await pass(MIN);
    // She has 62 km.
    await takeOver("ticket-emma", "sub");
    await pass(24 * MIN);
    // The kilometres go on counting for the driver to see, but the trip belongs to the account
    // that began it. `isOwnTrip` therefore keeps `followKm` from checking medals against the sum
    // of the account now signed in.
    expect(app.its.read()).toMatchObject({ km: expect.closeTo(45, 0), medalKm: null });
  });

  test.each([
    [0.4, true],
    [0.04, false],
  ])("of %d km at the knob shows a summary: %s", async (km, isShown) => {
    const app = await openApp();
    await app.drive.play(road(1));
    await app.its.startDrive("center_btn");
    // At 1.8 km a minute 0.4 km takes some 13 seconds; three more are added in both cases.
    // `stopDrive` shows a summary only if the rounded distance is above zero.
    await pass((km / 1.8) * MIN + 3000);
    await app.its.stopDrive("center_btn");
    await pass(100);
    expect(app.its.read().summary !== null).toBe(isShown);
  });

  test("ends at once where the server is silent, and the next one can begin; only its own destination goes", async () => {
    const app = await openApp();
    const [first, second] = [
      { lat: 12.6, lon: 101.9 },
      { lat: 12.7, lon: 101.9 },
    ];
    await app.setDest(first);
    await app.its.startDrive("center_btn");
    server.net = "silent";
    // Deliberately not awaited: the new destination and the next start fall into the time while
    // this stop is still under way. `isStopping` holds back only a start by motion, not one at the
    // knob.
    const stopped = app.its.stopDrive("center_btn");
    void app.setDest(second);
    await app.its.startDrive("center_btn");
    await stopped;
    // No summary of the first trip may cover the second: `settle` gives up when a trip is running
    // again.
    expect(app.its.read()).toMatchObject({ running: true, km: 0, summary: null });
    // `stopDrive` clears the destination only if it is still the very object it saw at the
    // beginning, so the one chosen meanwhile survives until its own trip ends.
    expect(app.route().dest).toEqual(second);
    await app.its.stopDrive("center_btn");
    expect(app.route().dest).toBeNull();
  });

  test("counts from the first moment, and its guide begins anew, however long the phone takes to begin", async () => {
    const app = await openApp();
    (await import("../wiring")).wire();
    const { memory } = await import("../../guide/memory");
    const { location } = await import("../../platform/location.web");
    vi.spyOn(location, "startUpdates").mockImplementation(
      () => new Promise((resolve) => setTimeout(resolve, 20_000)),
    );
    memory.toldPoints = new Set(["told on the last one"]);
    await app.drive.play(road(1));
    const started = app.its.startDrive("center_btn");
    await pass(15_000);
    // Asked of the trip itself, since the timer that fills `read().km` starts only in `begin`,
    // after `startTrip` has returned. Fifteen seconds at 30 m a second are 450 m.
    expect(await app.trip.currentKm()).toBeCloseTo(0.4, 1);
    await pass(5_000);
    await started;
    // The point told on an earlier trip is forgotten, so the guide may tell it again on this one.
    expect([app.its.read().running, memory.toldPoints.size]).toEqual([true, 0]);
  });

  test("goes on when its screens were closed and open again", async () => {
    const app = await openApp();
    const { startUp } = await import("./startUp");
    const open = async () => {
      // Not awaited before the clock has moved: a start that waits for a timer would never finish
      // under the fake clock.
      const opened = startUp();
      await pass(100);
      await opened;
    };
    await open();
    await app.drive.play(road(5));
    await app.its.startDrive("center_btn");
    await pass(MIN);
    await open();
    await pass(MIN);
    // Two minutes at 1.8 km each: the second opening in the middle neither ended the trip nor set
    // its count back.
    expect(app.its.read()).toMatchObject({ running: true, km: expect.closeTo(3.6, 0) });
  });

  test("begins once, however often the knob is touched, and the map says why it cannot", async () => {
    const app = await openApp();
    // The second call finds `isStarting` set and returns, so the engine is heard only once.
    await Promise.all([app.its.startDrive("center_btn"), app.its.startDrive("center_btn")]);
    await pass(100);
    expect(app.phoneLog("played")).toHaveLength(1);
    await app.its.stopDrive("center_btn");
    webStorage().setItem("permission:location", "refuse");
    await app.its.startDrive("center_btn");
    expect(app.its.read().running).toBe(false);
    expect(app.geoTrouble.read().trouble).toBe("denied");
    // The map names the trouble, so `sayWhyNot` leaves the note empty; it writes one only when no
    // trouble is found.
    expect(app.notes.read()).toBe("");
  });

  test("says once that positions are made up", async () => {
    const app = await openApp();
    app.location.mocked = true;
    await app.drive.play(road(4));
    await app.its.startDrive("center_btn");
    await pass(MIN);
    expect(app.notes.read()).toMatch(/^Телефон передаёт фиктивные/);
    // Taken away by hand: if it came back, it could only be a second telling, which `toldOfMock`
    // prevents.
    app.notes.clearNote();
    await pass(MIN);
    expect(app.notes.read()).toBe("");
  });
});

describe("a car that stands", () => {
  test.each([
    ["the driver says that the trip goes on", true],
    ["nobody answers", false],
  ])("asks after 45 minutes, and %s", async (_, answers) => {
    const app = await openApp();
    await app.its.startDrive("center_btn");
    // No road is played, so the car stands from the start. Idle time is checked once a minute,
    // hence the distance of a minute on either side of the 45.
    await pass(44 * MIN);
    expect(app.its.read().idlePrompt).toBe(false);
    await pass(2 * MIN);
    expect(app.its.read()).toMatchObject({ running: true, idlePrompt: true });
    if (answers) app.its.stayDriving();
    await pass(15 * MIN);
    // 61 minutes have passed. Without an answer the limit of 60 is reached, and a trip ended that
    // way shows no summary; with one, idle time began anew at 46 and stands at 15, too little even
    // to ask.
    expect(app.its.read()).toMatchObject({ running: answers, idlePrompt: false, summary: null });
  });
});

describe("the trip that begins by itself", () => {
  test("waits for a few fast positions, and for an hour after the knob ended one", async () => {
    const app = await openApp();
    const end = app.startByMotion();
    await app.drive.play(road(100));
    // Positions are sampled every five seconds, and nine seconds hold too few of them for a start.
    await pass(9000);
    expect(app.its.read().running).toBe(false);
    await pass(11_000);
    expect(app.its.read().running).toBe(true);
    await app.its.stopDrive("center_btn");
    // The stop at the knob locks out a start by motion for an hour, though the car drives on: the
    // checks at 59 and 61 minutes lie on either side of it.
    await pass(59 * MIN);
    expect(app.its.read().running).toBe(false);
    await pass(2 * MIN);
    expect(app.its.read().running).toBe(true);
    end();
  });

  test("leaves a passenger who writes in peace, and does not make up for it when the car stands", async () => {
    const app = await openApp();
    const search = await import("../search/search");
    const end = app.startByMotion();
    await app.drive.play(road(1));
    for (const text of ["Pi", "Pie", "Pier", "Pier 2"]) {
      search.type(text);
      // Four texts at 24 seconds each make 96, longer than the road of 60: when the search closes,
      // the car already stands.
      await pass(0.4 * MIN);
    }
    search.close();
    await pass(MIN);
    expect(app.its.read().running).toBe(false);
    // With the field closed, new movement starts a trip after all: the refusal before was not a
    // lasting one.
    await app.drive.play(road(1));
    await pass(0.5 * MIN);
    expect(app.its.read().running).toBe(true);
    end();
  });

  test("heeds its switch and the permission as they are now", async () => {
    const app = await openApp();
    webStorage().setItem("permission:location", "ask");
    const end = app.startByMotion();
    await app.drive.play(road(20));
    await pass(MIN);
    expect(app.its.read().running).toBe(false);
    webStorage().setItem("permission:location", "granted");
    // Switched off right after the permission came, so that of the two conditions again just one
    // is met.
    await app.storage.set("qv_autostart", "0");
    // `startByMotion` tries again once a minute while it has no watch, so two minutes surely hold
    // one attempt.
    await pass(2 * MIN);
    expect(app.its.read().running).toBe(false);
    await app.storage.set("qv_autostart", "1");
    await pass(2 * MIN);
    expect(app.its.read().running).toBe(true);
    end();
  });
});
