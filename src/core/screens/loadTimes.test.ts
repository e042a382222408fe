/*
 * Counts how often createLoadTimes calls a mocked loader as screens open, accounts, tickets and
 * values change, the network returns and time passes. The flags isFresh and isDown stand in for
 * the loader's state: a load sets isFresh at once, to false while isDown holds. Timers are faked,
 * so hours of repeating pass without waiting.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { appState } from "../../platform/appState";
import type { AppStateName } from "../../platform/appState.types";
import { networkControls } from "../../platform/network.web";
import * as netState from "../asking/netState";
import { set } from "../kept/storage";
import { createState } from "../state/state";
import * as account from "../who/account";
import { createLoadTimes, type LoadTimes } from "./loadTimes";

let isFresh: boolean;
let isDown: boolean;
const load = vi.fn(async () => {
  isFresh = !isDown;
});
const timesOf = (times: LoadTimes) => createLoadTimes({ read: () => ({ isFresh }), load }, times);
/**
 * Reading the count also resets it, so an expectation covers what happened since the last call.
 * mockClear keeps the implementation.
 */
const loads = () => {
  const count = load.mock.calls.length;
  load.mockClear();
  return count;
};

beforeEach(() => {
  vi.useFakeTimers();
  load.mockClear();
  [isFresh, isDown] = [false, false];
});

test("one success is enough, unless another account came or each opening counts", async () => {
  const once = timesOf({});
  isDown = true;
  for (let opening = 0; opening < 2; opening++) once.open()();
  isDown = false;
  // Two failed openings loaded twice. Of these three the first succeeds and the others find it
  // fresh: 3 in all.
  for (let opening = 0; opening < 3; opening++) {
    once.open()();
    await vi.advanceTimersByTimeAsync(0);
  }
  expect(loads()).toBe(3);
  const end = once.open();
  account.changed();
  expect(loads()).toBe(1);
  void set("qv_ticket", "renewed");
  expect(loads()).toBe(0);
  isFresh = false;
  void set("qv_ticket", "renewed again");
  expect(loads()).toBe(1);
  end();
  const each = timesOf({ eachOpening: true });
  each.open()();
  each.open()();
  expect(loads()).toBe(2);
});

test("what changed while the screen was closed is loaded when it opens", async () => {
  isFresh = true;
  const changes = createState(0);
  const times = timesOf({ changes });
  const end = times.open();
  changes.set(1);
  expect(loads()).toBe(1);
  end();
  // The screen is closed, so nothing loads, but the value last loaded with is 1. The next opening
  // sees 2 and loads; the one after it sees no difference.
  changes.set(2);
  expect(loads()).toBe(0);
  times.open()();
  times.open()();
  expect(loads()).toBe(1);
});

test("a failure is made up for when the network returns", () => {
  const { report } = networkControls;
  netState.start();
  isDown = true;
  const end = timesOf({}).open();
  // Throws away the count of the failed load at opening, so that the next one shows the network's
  // return alone.
  loads();
  for (const isConnected of [false, true]) report({ isConnected, isInternetReachable: null, type: "wifi" });
  expect(loads()).toBe(1);
  isFresh = true;
  for (const isConnected of [false, true]) report({ isConnected, isInternetReachable: null, type: "wifi" });
  expect(loads()).toBe(0);
  end();
  netState.stop();
});

test("it repeats in front alone, and waits longer after each failure", async () => {
  let tell: (state: AppStateName) => void = () => {};
  let shown: AppStateName = "active";
  vi.spyOn(appState, "current").mockImplementation(() => shown);
  vi.spyOn(appState, "onChange").mockImplementation((listener) => {
    tell = (state) => {
      // Set before the listener is told: the tick it starts asks appState.current() and would give
      // up on an old state.
      shown = state;
      listener(state);
    };
    return () => {};
  });
  const end = timesOf({ everyMs: 15_000 }).repeat();
  await vi.advanceTimersByTimeAsync(60_000);
  // At 0, 15, 30, 45 and 60 seconds; the first comes at once because nothing was loaded yet.
  expect(loads()).toBe(5);
  tell("background");
  await vi.advanceTimersByTimeAsync(600_000);
  expect(loads()).toBe(0);
  tell("active");
  expect(loads()).toBe(1);
  isDown = true;
  await vi.advanceTimersByTimeAsync(3_600_000);
  // At a steady 15 seconds an hour would bring 240 loads, so fewer than 20 shows that the waits
  // grow.
  expect(loads()).toBeLessThan(20);
  end();
  await vi.advanceTimersByTimeAsync(3_600_000);
  expect(loads()).toBe(0);
});
