/*
 * Sends made-up positions through `handleFixes` on a simulated phone and checks which receivers
 * hear of them and in what order. `listening` gives receivers that write their calls into one
 * list, which the tests compare afterwards. Timers are fake, so the pipeline's time limits pass
 * only when a test moves the clock.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { createServer, newPhone, runProgram, START_MS } from "../../../dev/testing/phone.ts";
import type { Fix } from "../../core/here/fix";
import { emptyPhone } from "../../platform/testing/emptyPhone";
import type { Receivers } from "./receivers";
import type { FixSource } from "./screensHear";

/**
 * Each step lies 0.001 degrees north, about 111 m, and 3 s later, counted from the clock at the
 * call: the same `i` gives a later time once the clock has moved on.
 */
const fixAt = (i: number): Fix => ({
  lat: 12 + i / 1000,
  lon: 100,
  ts: Date.now() + 3000 * i,
  speed: 10,
  heading: 0,
  acc: 5,
  mock: false,
});

/** Receivers that write down what they are told; `broken` names those that fail or never end. */
function listening(broken: Readonly<Record<string, "fails" | "hangs">> = {}) {
  const told: string[] = [];
  const hear =
    (name: string) =>
    async (...what: unknown[]): Promise<void> => {
      // Written down before the failure or the hang, so that a broken receiver still shows up. A
      // call without arguments leaves the bare name; otherwise a space follows it, where `names`
      // splits.
      told.push(what.length ? `${name} ${JSON.stringify(what)}` : name);
      if (broken[name] === "fails") throw new Error(name);
      if (broken[name] === "hangs") await new Promise(() => {});
    };
  const receivers: Receivers = {
    guide: { resume: hear("guide.resume"), onFixLight: hear("guide.light"), onFix: hear("guide") },
    navigation: {
      resume: hear("navigation.resume"),
      onFix: hear("navigation"),
      currentLimit: () => 60,
    },
    reports: { load: hear("reports.load"), evalAnnounce: hear("reports") },
    ads: { loadBundle: hear("ads.loadBundle"), onTripStart() {}, onTripEnd() {}, onFix: hear("ads") },
    demoAds: { onFix: hear("demoAds") },
  };
  return { told, receivers };
}

const names = (told: readonly string[]) => told.map((line) => line.split(" ")[0]);
const ORDER = [
  "guide.resume",
  "guide.light",
  "guide",
  "navigation.resume",
  "navigation",
  "reports.load",
  "reports",
  "ads",
  "demoAds",
];

emptyPhone(START_MS);
beforeEach(() => {
  newPhone();
  createServer();
});

test("a position is told in a fixed order, with what each one needs", async () => {
  const { trip, setReceivers, handleFixes } = await runProgram();
  const { told, receivers } = listening();
  setReceivers(receivers);
  // Without a trip `handleFixes` returns after the light call, so the other receivers hear
  // nothing.
  await handleFixes([fixAt(0)], "подписка");
  expect(names(told)).toEqual(["guide.light"]);

  told.length = 0;
  await trip.startTrip();
  // Only the newer position is passed on. Its 10 m/s reach navigation and reports as 36 km/h, and
  // the 0.001 degrees of latitude make the 0.111 km that ads get.
  await handleFixes([fixAt(0), fixAt(1)], "подписка");
  expect(names(told)).toEqual(ORDER);
  expect(told.slice(2)).toMatchInlineSnapshot(`
    [
      "guide [{"lat":12.001,"lon":100,"speed":10,"heading":0,"acc":5,"headingSrc":"gps"}]",
      "navigation.resume",
      "navigation [12.001,100,36,0,5,0]",
      "reports.load [12.001,100]",
      "reports [{"lat":12.001,"lon":100,"heading":0,"phoneVoice":true,"speedKmh":36,"limitKmh":60,"suppressCamera":false}]",
      "ads [{"lat":12.001,"lon":100,"km":0.11119492664449712,"tier":"free"}]",
      "demoAds [{"lat":12.001,"lon":100}]",
    ]
  `);
});

test("positions that are told again minutes late guide nobody; those of a clock that was set back do", async () => {
  const { setReceivers, handleFixes } = await runProgram();
  const { told, receivers } = listening();
  setReceivers(receivers);
  // Stamped before the clock moves on, so these are old by the time they are delivered.
  const early = [fixAt(0), fixAt(1)];
  vi.advanceTimersByTime(5 * 60_000);
  await handleFixes([fixAt(9)], "подписка");
  await handleFixes(early, "задача");
  expect(told).toHaveLength(1);
  // `fixAt(10)` is now stamped 30 s after the start, earlier than the `fixAt(9)` already heard,
  // and must still count as new.
  vi.setSystemTime(START_MS);
  await handleFixes([fixAt(10)], "подписка");
  expect(told).toHaveLength(2);
});

test("one that fails or hangs costs the others nothing but a moment", async () => {
  const { trip, setReceivers, handleFixes } = await runProgram();
  const { told, receivers } = listening({
    "guide.resume": "fails",
    guide: "hangs",
    "navigation.resume": "fails",
    "reports.load": "hangs",
    ads: "fails",
    demoAds: "hangs",
  });
  setReceivers(receivers);
  await trip.startTrip();
  const handled = handleFixes([fixAt(0)], "подписка");
  // Meanwhile the guide alone hears of the next one.
  await vi.advanceTimersByTimeAsync(500);
  await handleFixes([fixAt(1)], "задача");
  // The hanging guide is given up 1000 ms after its step began. The second delivery came at 500
  // ms, while that run still held back all but the guide's `resume` and light call.
  await vi.advanceTimersByTimeAsync(2000);
  await handled;
  // `navigation` is absent because its `resume` fails within the same step; `reports` follows a
  // hanging `load` because nobody awaits that one.
  expect(names(told)).toEqual([
    ...["guide.resume", "guide.light", "guide"],
    ...["guide.resume", "guide.light"],
    ...["navigation.resume", "reports.load", "reports", "ads", "demoAds"],
  ]);
});

test("after the stop no position that is still being handled wakes the guide", async () => {
  const { trip, setReceivers, handleFixes } = await runProgram();
  const { told, receivers } = listening();
  setReceivers(receivers);
  await trip.startTrip();
  // All three start without waiting for one another. `guide.resume` needs the trip to be running
  // still, the light call does not.
  const handled = [handleFixes([fixAt(0)], "подписка"), trip.stopTrip(), handleFixes([fixAt(1)], "задача")];
  await Promise.all(handled);
  expect(names(told)).toEqual(["guide.light", "guide.light"]);
});

test("a trip that is stopped while it begins is over", async () => {
  const { trip } = await runProgram();
  const { isOnTrip } = await import("./running");
  await Promise.all([trip.startTrip(), trip.stopTrip()]);
  expect([await trip.isTracking(), isOnTrip.read()]).toEqual([false, false]);
});

test("of two script contexts that hear the same positions one guides: that of the screens while it hears them", async () => {
  const context = async () => {
    const program = await runProgram();
    const { told, receivers } = listening();
    program.setReceivers(receivers);
    return { ...program, told };
  };
  const screens = await context();
  const task = await context();
  await screens.trip.startTrip();
  const guided = async (...deliveries: [Awaited<ReturnType<typeof context>>, FixSource][]) => {
    for (const { told } of [screens, task]) told.length = 0;
    await Promise.all(deliveries.map(([its, source]) => its.handleFixes([fixAt(0)], source)));
    await vi.advanceTimersByTimeAsync(3000);
    return [screens, task].map(({ told }) => told.includes("navigation.resume"));
  };
  const both = () => guided([screens, "подписка"], [task, "задача"]);
  expect(await both()).toEqual([true, false]);
  expect(await both()).toEqual([true, false]);
  // The user looks at another app.
  expect(await guided([task, "задача"])).toEqual([false, false]);
  // By now 6 s have passed since the screens last heard a position, more than the 5 s of silence
  // after which the task takes over; one call earlier it was 3 s.
  expect(await guided([task, "задача"])).toEqual([false, true]);
  expect(await guided([task, "задача"])).toEqual([false, true]);
  // Left unchecked: both run at once, and the task may read the stored time before the screens
  // have renewed it.
  await both();
  expect(await both()).toEqual([true, false]);
});
