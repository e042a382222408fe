/*
 * Starts the development server anew for each test and speaks to it over HTTP, as the app would.
 * Where a reply cannot show or cause something, the tests reach into the running server: its
 * world, its list of faults and its kept requests. The variable "server" is the state they share,
 * so a test must read it while it runs and not before. One test starts a second server in a
 * process of its own.
 */
import { execFile } from "node:child_process";
import { promisify } from "node:util";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { accountOf } from "./people/accounts.ts";
import { waitingOf } from "./people/approvals.ts";
import { pointsOf } from "./places/points.ts";
import { type Server, startServer } from "./server.ts";
import { createWorld } from "./world.ts";

let server: Server;
beforeEach(async () => {
  server = await startServer({ appDir: "no build" });
});
afterEach(() => server.close());

/**
 * Does not look at the status, so a refusal comes back as its JSON body. It rejects when the
 * connection breaks, even halfway through the body, which the tests of lost replies rely on.
 */
async function post(path: string, body: object): Promise<unknown> {
  const headers = { "content-type": "application/json" };
  const reply = await fetch(server.url + path, { method: "POST", headers, body: JSON.stringify(body) });
  return reply.json();
}

test("an operation that nobody built yet is refused, kept, and can be made to answer", async () => {
  // Keeps the warning off the console and still counts it.
  const warn = vi.spyOn(console, "warn").mockReturnValue();
  expect((await fetch(`${server.url}/unbuilt?lat=1`)).status).toBe(404);
  expect(warn).toHaveBeenCalledTimes(1);
  // A fault is filed under the path without its query. From here on the same path answers with
  // this text.
  server.faults.set("/unbuilt", { text: '{"items":[]}' });
  expect(await (await fetch(`${server.url}/unbuilt`)).json()).toEqual({ items: [] });
  // The refused request is in the list as well, and query values stay text: "1", not 1.
  expect(server.requests.map(({ query }) => query)).toEqual([{ lat: "1" }, {}]);
});

test("what a device collected as a guest goes to the account that signs in on it, and to no other", async () => {
  const guest = accountOf({ world: server.world, headers: {}, body: { deviceId: "mine" } });
  if (guest) guest.kmTotal = 10;
  const kmAfter = async (deviceId: string) => {
    // Both calls ask to link the same guest, "dev:mine"; only the device they come from differs.
    const fields = { sessionToken: "ticket-nok", deviceId, linkWith: "dev:mine" };
    return ((await post("/svc/identify", fields)) as { profile: { km_total: number } }).profile.km_total;
  };
  // The foreign device goes first and must see the account's own 1284.6 km. Then the guest's own
  // device adds its 10, which makes 1294.6. The other way round, the first call would show the sum
  // already.
  expect(await kmAfter("theirs")).toBe(1284.6);
  expect(await kmAfter("mine")).toBe(1294.6);
});

/**
 * The same spot is saved again and again below; with dedup off each save that gets through adds an
 * entry, so the count tells whether the work was done.
 */
const saveSpot = { lat: 12.5, lon: 101.9, label: "Mangoes", dedup: false };

test("a reply is lost after the work, or comes in part", async () => {
  const saved = async () =>
    ((await server.as("nok").post("/svc/favorites")) as { items: object[] }).items.length;
  const save = () => post("/svc/favorite", { ...saveSpot, sessionToken: "ticket-nok" });
  // With "request" the save is lost before the work and the count stays 0; with "reply" it is done
  // though the caller sees an error, so the count is 1. A reply broken off halfway also comes
  // after the work: 2. The count is read from another path, /svc/favorites, which these faults do
  // not touch.
  server.faults.set("/svc/favorite", { drop: "request", times: 1 });
  await expect(save()).rejects.toThrow();
  expect(await saved()).toBe(0);
  server.faults.set("/svc/favorite", { drop: "reply", times: 1 });
  await expect(save()).rejects.toThrow();
  expect(await saved()).toBe(1);
  server.faults.set("/svc/favorite", { breakAt: 0.5, times: 1 });
  await expect(save()).rejects.toThrow();
  expect(await saved()).toBe(2);
  server.faults.set("/poi-highlights", { stallAt: 0.5 });
  // fetch resolves once the headers are there, so the full length is known while the body stands
  // still. Only the first piece is read, as waiting for the whole text would wait on the stalled
  // rest. An odd length is rounded down: 1001 bytes give 500.
  const { body, headers } = await fetch(`${server.url}/poi-highlights`);
  const first = await body?.getReader().read();
  expect(first?.value?.length).toBe(Math.floor(Number(headers.get("content-length")) / 2));
});

test("a new scene begins with nothing of the old one", async () => {
  const [point] = pointsOf(server.world).near(12.57, 101.9, 5000);
  if (!point) throw new Error("There is nothing in town");
  pointsOf(server.world).remove(point.id);
  // The copy carries the distance it had from the town; near() works it out anew, hence 0 at its
  // new position.
  pointsOf(server.world).put({ ...point, id: "new", lat: 13 });
  expect(pointsOf(server.world).near(13, point.lon, 10)).toMatchObject([{ id: "new", distanceM: 0 }]);
  expect(pointsOf(server.world).get(point.id)).toBe(null);
  await post("/dev/scene", { name: "account-deleted" });
  // pointsOf(server.world) is asked again and not held in a variable, since the scene changes what
  // it gives.
  expect(pointsOf(server.world).get(point.id)).not.toBe(null);
  expect(await post("/svc/identify", { sessionToken: "ticket-nok" })).toMatchObject({
    error: "account_deleted",
  });
  expect(() => createWorld("nowhere")).toThrow("usual");
});

test("starts in plain Node, which forgives less than the test runner", async () => {
  // The import is resolved from the working directory, so the tests must run from the folder that
  // holds dev. Without close() the open server would keep the process alive; a failed start ends
  // it with an error code, which rejects the promise.
  const start = 'import { startServer } from "./dev/server.ts"; await (await startServer()).close();';
  await promisify(execFile)(process.execPath, ["--input-type=module", "--eval", start]);
});

// Each typed text has a slip: a letter left out in the first three, two signs swapped in the Thai
// one. The right name must come first among the results.
test.each([
  ["ru", "ратанавари", "Раттанавари"],
  ["en", "hat mu", "Hat Muk"],
  ["en", "two mons bay", "Two Moons Bay"],
  ["th", "หาดมกุ", "หาดมุก"],
])("the search finds in %s what was typed as %s", async (lang, typed, name) => {
  const reply = await fetch(
    `${server.url}/geocode?${new URLSearchParams({ lang, q: typed, near: "12.57,101.9" })}`,
  );
  expect(((await reply.json()) as { results: { name: string }[] }).results[0]?.name).toBe(name);
});

test("a new place is on the map and in the search as soon as it was approved, until it is gone", async () => {
  const nok = server.as("nok");
  const place = { lat: 12.5712, lon: 101.9312, cat: "viewpoint", name: "Heron Steps", lang: "en" };
  const { placeId } = (await nok.post("/svc/place-create", place)) as { placeId: string };
  const isThere = async () => {
    // Looks for the full name in the raw text, so the three replies may differ in shape. The
    // search is asked for "heron" only, so an echo of the question would not count as a find.
    const names = async (path: string) =>
      (await (await fetch(server.url + path)).text()).includes(place.name);
    return Promise.all([
      names("/pois-box?bbox=12.57,101.93,12.58,101.94&cats=viewpoint&lang=en"),
      names("/geocode?lang=en&q=heron"),
      names("/places-cat?cat=viewpoint&lang=en&lat=12.57&lon=101.93"),
    ]);
  };
  expect(await isThere()).toEqual([false, false, false]);
  for (const { decide } of waitingOf(server.world).values()) decide(true, "");
  expect(await isThere()).toEqual([true, true, true]);
  await nok.post("/svc/place-remove", { placeId, reason: "closed" });
  expect(await isThere()).toEqual([false, false, false]);
});

test("said otherwise, an id is a number by which the server knows it again", async () => {
  server.speaksOtherwise = true;
  const its = { deviceId: "a", lat: 12.57, lon: 101.9 };
  const { report } = (await post("/svc/report", { ...its, kind: "pit" })) as { report: { id: unknown } };
  expect(report.id).toBeTypeOf("number");
  // The number goes back as text, and the report must still be found by it.
  const vote = { ...its, id: String(report.id), vote: "no" };
  expect(await post("/svc/report-vote", vote)).toEqual({ error: "", alive: false });
  expect(await post("/svc/report-vote", { ...vote, id: 1 })).toEqual({ error: "", alive: false });
});

test("a report stands until as many drivers deny it as told of it", async () => {
  const spot = { lat: 12.57, lon: 101.9 };
  const as = (deviceId: string, fields: object) => ({ deviceId, ...fields });
  const told = async (deviceId: string) => {
    const { items } = (await post("/svc/reports", as(deviceId, { ...spot, r: 10 }))) as { items: object[] };
    return items;
  };
  await post("/svc/report", as("a", { ...spot, kind: "pit" }));
  const { report } = (await post("/svc/report", as("b", { ...spot, kind: "pit" }))) as {
    report: { id: string };
  };
  // The second telling joins the first, so there is one entry with two confirms. Having told of it
  // counts as a "yes" of one's own.
  expect(await told("a")).toEqual([{ ...spot, id: report.id, kind: "pit", confirms: 2, myVote: "yes" }]);
  const deny = (deviceId: string) => post("/svc/report-vote", as(deviceId, { id: report.id, vote: "no" }));
  // One denial against two tellings leaves it standing; the second ends it, though it comes from
  // someone who had told of it.
  expect(await deny("c")).toEqual({ alive: true });
  expect(await deny("b")).toEqual({ alive: false });
  expect(await told("a")).toEqual([]);
});
