// An hour's drive while the server fails: what the app asks for by itself, and that it goes on afterwards.
import { beforeEach, expect, test, vi } from "vitest";
import { createServer, newPhone, runProgram, START_MS } from "../../dev/testing/phone.ts";
import type { DriveRow } from "../platform/browser/drivePlayer";
import { emptyPhone } from "../platform/testing/emptyPhone";

emptyPhone(START_MS);
beforeEach(newPhone);

const HOUR_S = 3600;
/** North at 72 km/h. */
const rows: DriveRow[] = Array.from({ length: 1.2 * HOUR_S }, (_, s) => [
  s * 1000,
  ...([12.5 + (s * 20) / 111_195, 101.9, 20, 0, 5] as const),
]);

test.each(["error", "down"] as const)(
  "an hour with a server that is %s costs few requests, and then all goes on",
  async (net) => {
    const server = createServer();
    const program = await runProgram();
    const { wire } = await import("./wiring");
    const guide = await import("../guide/narrator");
    const { install } = await import("../core/navlog/install");
    const { startUp } = await import("./root/startUp");
    wire();
    install();
    await startUp();
    await program.drive.play({ rows });
    server.net = net;
    // The server lacks an earlier trip, too.
    await program.trip.startTrip("center_btn");
    await vi.advanceTimersByTimeAsync(5 * 60_000);
    await program.trip.stopTrip("center_btn");
    await program.trip.startTrip("center_btn");
    guide.start();

    const asked: string[] = [];
    const { fetch } = globalThis;
    vi.stubGlobal("fetch", (address: string, init: RequestInit) => {
      // The phone's own finder of addresses is no part of the server.
      if (!address.includes("/dev-geo/")) asked.push(new URL(address).pathname);
      return fetch(address, init);
    });
    await vi.advanceTimersByTimeAsync(HOUR_S * 1000);
    expect(asked.length).toBeLessThan(150);

    asked.length = 0;
    server.net = "up";
    program.network.offline();
    program.network.online();
    await vi.advanceTimersByTimeAsync(10_000);
    expect(asked).toEqual(
      expect.arrayContaining(["/nearby", "/cats", "/svc/reports", "/svc/track", "/svc/route"]),
    );
    expect(server.trips().map(({ km }) => Math.round(km))).toEqual([6, 72]);
  },
);
