/*
 * Runs the program twice in one process, for a guest on the usual phone and for Anton on his own,
 * against one server and a faked clock. The server has to be there before `phoneOf`, which takes
 * hold of the `fetch` it finds.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { webStorage } from "../../src/platform/browser/webStorage.ts";
import { emptyPhone } from "../../src/platform/testing/emptyPhone.ts";
import { createServer, newPhone, phoneOf, runProgram, START_MS } from "./phone.ts";

let server: ReturnType<typeof createServer>;
emptyPhone(START_MS);
beforeEach(() => {
  newPhone();
  server = createServer();
});

/**
 * One row a second, each 20 m further north, with 111,195 m to a degree: the last, at 599 s, lies
 * 11,980 m from the start.
 */
const road = (lat: number) => ({
  rows: Array.from({ length: 600 }, (_, s) => [s * 1000, lat + (s * 20) / 111_195, 101.9, 20, 0, 5] as const),
});

test("two people drive at the same time, each with a phone and a network of their own", async () => {
  const guest = await runProgram();
  const phone = phoneOf("anton");
  const anton = await phone.run();
  for (const [program, lat] of [[guest, 12.4] as const, [anton, 12.6] as const]) {
    await program.open();
    await program.drive.play(road(lat));
    await program.trip.startTrip("center_btn");
  }
  anton.network.offline();
  await vi.advanceTimersByTimeAsync(5 * 60_000);
  // Anton's drive goes on offline, so the server knows only the guest's trip, kept under the
  // phone's id.
  expect(server.trips().map(({ account }) => account.id)).toEqual(["dev:phone"]);
  anton.network.online();
  await vi.advanceTimersByTimeAsync(4 * 60_000);
  for (const { trip } of [anton, guest]) await trip.stopTrip("center_btn");
  await vi.advanceTimersByTimeAsync(60_000);
  // Nine minutes at 20 m a second make 10.8 km, rounded to 11; Anton's five minutes offline must
  // be in it. The first latitude tells whose road it was.
  const driven = server.trips().map(({ account, km, points }) => {
    const [first] = points.values();
    return [account.handle, Math.round(km), first?.lat.toFixed(1)];
  });
  expect(driven).toEqual([
    ["", 11, "12.4"],
    ["anton", 11, "12.6"],
  ]);
  // Loading Anton's program swaps the global stores and must swap them back.
  expect([webStorage(), phone.store].map((store) => store.getItem("kv:qv_did"))).toEqual([
    "phone",
    "phone-of-anton",
  ]);
});
