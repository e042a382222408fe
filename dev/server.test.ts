import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { accountOf } from "./accounts.ts";
import { pointsOf } from "./points.ts";
import { type StandIn, startServer } from "./server.ts";
import { createWorld } from "./world.ts";

let server: StandIn;
beforeEach(async () => {
  server = await startServer({ appDir: "no build" });
});
afterEach(() => server.close());

async function post(path: string, body: object): Promise<unknown> {
  const headers = { "content-type": "application/json" };
  const reply = await fetch(server.url + path, { method: "POST", headers, body: JSON.stringify(body) });
  return reply.json();
}

test("an operation that nobody built yet is refused, kept, and can be made to answer", async () => {
  const warn = vi.spyOn(console, "warn").mockReturnValue();
  expect((await fetch(`${server.url}/unbuilt?lat=1`)).status).toBe(404);
  expect(warn).toHaveBeenCalledTimes(1);
  server.faults.set("/unbuilt", { text: '{"items":[]}' });
  expect(await (await fetch(`${server.url}/unbuilt`)).json()).toEqual({ items: [] });
  expect(server.requests.map(({ query }) => query)).toEqual([{ lat: "1" }, {}]);
});

test("what a device collected as a guest goes to the account that signs in on it, and to no other", async () => {
  const guest = accountOf({ world: server.world, headers: {}, body: { deviceId: "mine" } });
  if (guest) guest.kmTotal = 10;
  const kmAfter = async (deviceId: string) => {
    const fields = { sessionToken: "ticket-nok", deviceId, linkWith: "dev:mine" };
    return ((await post("/svc/identify", fields)) as { profile: { km_total: number } }).profile.km_total;
  };
  expect(await kmAfter("theirs")).toBe(1284.6);
  expect(await kmAfter("mine")).toBe(1294.6);
});

test("a new scene begins with nothing of the old one", async () => {
  const [point] = pointsOf(server.world).near(12.57, 101.9, 5000);
  if (!point) throw new Error("There is nothing in town");
  pointsOf(server.world).remove(point.id);
  pointsOf(server.world).put({ ...point, id: "new", lat: 13 });
  expect(pointsOf(server.world).near(13, point.lon, 10)).toMatchObject([{ id: "new", distanceM: 0 }]);
  expect(pointsOf(server.world).get(point.id)).toBe(null);
  await post("/dev/scene", { name: "account-deleted" });
  expect(pointsOf(server.world).get(point.id)).not.toBe(null);
  expect(await post("/svc/identify", { sessionToken: "ticket-nok" })).toMatchObject({
    error: "account_deleted",
  });
  expect(() => createWorld("nowhere")).toThrow("usual");
});
