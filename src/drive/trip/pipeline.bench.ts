// What a delivery of positions costs, beyond what its receivers do: on a phone it comes every three seconds for
// hours, with the screen off.
import { test, vi } from "vitest";
import { createServer, newPhone, runProgram, START_MS } from "../../../dev/testing/phone.ts";
import type { Fix } from "../../core/here/fix";

const fixAt = (i: number): Fix => ({
  lat: 12 + (i * 60) / 111_195,
  lon: 100 + Math.sin(i / 50) / 1000,
  ts: START_MS + i * 3000,
  speed: 20,
  heading: 0,
  acc: 5,
  mock: false,
});

/** A trip that has gone on for so many positions. */
async function driving(count: number, net: "up" | "down", isFull = false) {
  newPhone();
  createServer().net = net;
  const { trip, handleFixes, store } = await runProgram();
  await trip.startTrip("center_btn");
  store.broken.write = isFull;
  let i = 0;
  vi.useFakeTimers({ now: START_MS, toFake: ["Date"] });
  const deliver = () => {
    const fix = fixAt(i++);
    vi.setSystemTime(fix.ts);
    return handleFixes([fix], "подписка");
  };
  while (i < count) await deliver();
  return deliver;
}

const TEN_HOURS = 12_000;

test.for([
  ["in the first minute", 20, "up"],
  ["after ten hours", TEN_HOURS, "up"],
  ["after ten hours without a network", TEN_HOURS, "down"],
  ["after ten hours without a network on a full phone", TEN_HOURS, "down", true],
] as const)("a delivery of positions %s", async ([when, count, net, isFull], { bench }) => {
  const deliver = await driving(count, net, isFull);
  await bench(when, deliver).run();
});
