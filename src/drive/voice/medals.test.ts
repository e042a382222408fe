/*
 * Checks when a medal counts as new and what is heard when it is announced. Each call of the
 * context loads the modules afresh, as a restart of the app would, so only what was written to the
 * phone's storage carries over from one to the next.
 */
import { expect, test, vi } from "vitest";
import { webStorage } from "../../platform/browser/webStorage";
import { emptyPhone } from "../../platform/testing/emptyPhone";

async function context() {
  vi.resetModules();
  return {
    medals: await import("./medals"),
    voice: await import("./voiceQueue"),
    phoneLog: (await import("../../platform/browser/phone")).phoneLog,
  };
}

emptyPhone();

test("a medal is earned once, also by a trip that a restart interrupts", async () => {
  const trip = [9.9, 10, 10.5, 31, 31.2, 99.9, 100];
  const reached = [];
  // The 5 in front is the very first check, which only records 0. Positions count from it: 31 km
  // is at 4 and gives 30 alone, passing over 20, while 99.9 km at 6 still gives 50.
  for (const [at, km] of [5, ...trip].entries()) {
    const { medals } = await context();
    // The second look comes while the first still waits for the store.
    const [first, second] = await Promise.all([medals.check(km), medals.check(km)]);
    if (first || second) reached.push([at, first, second]);
  }
  expect(reached).toEqual([
    [2, 10, null],
    [4, 30, null],
    [6, 50, null],
    [7, 100, null],
  ]);
  const { earned, next } = (await context()).medals;
  expect([earned(10), next(10), next(9999), next(10_000)]).toEqual([[10], 20, 10_000, null]);
});

test("medals from before the app kept count are not announced", async () => {
  const { medals } = await context();
  // 57 km records 50 without a word, 99 km still stands at 50, and 100 km is the first real step.
  expect([await medals.check(57), await medals.check(99), await medals.check(100)]).toEqual([
    null,
    null,
    100,
  ]);
  // A stored value that is no number counts as 0, unlike a missing one, so 25 km announces 20 at
  // once.
  webStorage().setItem("kv:qv_medal_last", "much");
  expect(await (await context()).medals.check(25)).toBe(20);
});

test.each([
  ["voice", "all", ["played", "spoke"]],
  ["sound", "all", ["played"]],
  ["off", "all", []],
  ["voice", "alerts", []],
] as const)("with the setting %s and sound level %s it rings with: %s", async (setting, level, expected) => {
  const { medals, voice, phoneLog } = await context();
  await medals.setSound(setting);
  voice.setSoundLevel(level);
  await medals.ring(100);
  // Long enough for the sentence, which follows the bell after 900 ms.
  await vi.advanceTimersByTimeAsync(5000);
  const heard = phoneLog().filter(({ what }) => what === "played" || what === "spoke");
  expect(heard.map(({ what }) => what)).toEqual(expected);
  expect(heard[1]?.["text"] ?? "Поздравляю! 100 километров с Тровик.").toBe(
    "Поздравляю! 100 километров с Тровик.",
  );
});
