/*
 * Runs the trip operations directly on one shared world, without a server: it lists the trips of
 * an account, opens the first, then asks for it as somebody else.
 */
import { expect, test } from "vitest";
import { createWorld } from "../world.ts";
import { trips } from "./trips.ts";

const world = createWorld();
const ask = (path: keyof typeof trips, body: Record<string, unknown>) =>
  trips[path]({ world, body, bytes: Buffer.alloc(0), query: new URLSearchParams(), headers: {}, rest: "" });

test("past trips have a way with stops, and are nobody else's", () => {
  const nok = { sessionToken: "ticket-nok" };
  const { trips: rows } = ask("POST /svc/trips", nok) as { trips: { id: string; km: number }[] };
  // Nok's account starts with a tripsCount of 57, from which the earlier trips are made.
  expect(rows).toHaveLength(57);
  const tripId = rows[0]?.id;
  expect(ask("POST /svc/trip", { ...nok, tripId })).toMatchObject({
    trip: { km: rows[0]?.km },
    stops: [{ min: 61, name: expect.any(String) }],
  });
  // An unknown device becomes a new guest, so the answer is not_found, not a 401.
  expect(ask("POST /svc/trip", { deviceId: "other", tripId })).toEqual({ error: "not_found" });
});
