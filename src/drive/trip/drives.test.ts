import { afterEach, beforeEach, expect, test, vi } from "vitest";
import coast from "../../../dev/drives/coast.json" with { type: "json" };
import { createServer, newPhone, runProgram, START_MS } from "../../../dev/testing/phone.ts";
import { haversine } from "../../core/geo";
import type { Drive } from "../../platform/browser/drivePlayer";

const lengthKm = ({ rows }: Drive): number =>
  rows.reduce((sum, [, lat, lon], i) => {
    const before = rows[i - 1];
    return before ? sum + haversine(before[1], before[2], lat, lon) / 1000 : 0;
  }, 0);
const COAST = coast as unknown as Drive;
const COAST_KM = lengthKm(COAST);
const minutes = (min: number) => vi.advanceTimersByTimeAsync(min * 60_000);

let server: ReturnType<typeof createServer>;
beforeEach(() => {
  vi.useFakeTimers({ now: START_MS });
  newPhone();
  server = createServer();
});
afterEach(() => {
  vi.useRealTimers();
});

test("a drive's kilometres reach the server", async () => {
  const program = await runProgram();
  await program.open();
  await program.drive.play(COAST);
  expect(await program.trip.startTrip("center_btn")).toMatchObject({ ok: true });
  await minutes(15);
  const { km } = await program.trip.stopTrip("center_btn");
  await minutes(1);
  expect(km / COAST_KM).toBeCloseTo(1, 2);
  expect(server.trips()).toMatchObject([{ km: Math.round(km * 100) / 100, isOver: true }]);
});
