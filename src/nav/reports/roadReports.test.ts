/*
 * Runs the list of road reports against a scripted server that answers, fails or is down.
 * Resetting the modules and importing `roadReports` again plays a new run of the app, which keeps
 * only what went into the store. Until then the tests share one module and its list, so their
 * loads are forced past the two-minute pause.
 */
import { expect, test, vi } from "vitest";
import { fakeServer } from "../../core/testing/fakeServer";
import { emptyPhone } from "../../platform/testing/emptyPhone";
import { load, roadReports, send, vote } from "./roadReports";

emptyPhone();

const AT = { lat: 12.57, lon: 101.9 };
const shown = () =>
  roadReports.read().items.map(({ id, kind, confirms, myVote }) => [id, kind, confirms, myVote]);

test("a driver's own report outlasts lists that do not have it yet, and joins what others told of the same", async () => {
  const others = [{ id: "a", kind: "pit", ...AT, confirms: 2 }];
  let known: object[] = [];
  fakeServer(({ path }) => {
    if (path === "/svc/reports") return { json: { items: known } };
    if (path === "/svc/report") return { json: { report: { id: "a", confirms: 3 } } };
    return { json: { alive: path !== "/svc/report-vote" } };
  });
  const sent = send("pit", AT.lat, AT.lon);
  // The report is in the list before the load begins. It stays because it still counts as untold,
  // or because the answer has replaced it with an object the load never saw.
  const loaded = load(AT.lat, AT.lon, true);
  expect(shown()).toEqual([[undefined, "pit", 1, "yes"]]);
  await Promise.all([sent, loaded]);
  expect(shown()).toEqual([["a", "pit", 3, "yes"]]);

  const [mine] = roadReports.read().items;
  known = others;
  // Nothing is on its way now, so the server's entry wins: the count falls from 3 to 2 and
  // `myVote` goes.
  await load(AT.lat, AT.lon, true);
  expect(shown()).toEqual([["a", "pit", 2, undefined]]);
  // Voted on in a box that was open before the list came.
  const voted = mine && vote(mine, false);
  // `mine` itself has left the list, but a vote goes by id, and its mark shows before the server
  // answers.
  expect(shown()).toEqual([["a", "pit", 2, "no"]]);
  await voted;
  expect(shown()).toEqual([]);
});

test("what a driver told where there is no network reaches others later, while it still holds", async () => {
  const heard: unknown[] = [];
  fakeServer(() => "down");
  // The hour that follows outlasts the jam, good for 30 minutes, but not the pit, good for 24
  // hours.
  await Promise.all([send("jam", 1, 2), send("pit", 1, 2, "trip")]);
  await vi.advanceTimersByTimeAsync(3600_000);

  vi.resetModules();
  const nextRun = await import("./roadReports");
  fakeServer(({ path, body }) => {
    if (path === "/svc/reports") return { json: { items: [] } };
    heard.push([body.kind, body.lat, body.tripId]);
    return { json: { report: { id: "a" } } };
  });
  await nextRun.load(1, 2);
  expect(nextRun.roadReports.read().items.map(({ kind }) => kind)).toContain("pit");
  nextRun.start();
  await vi.advanceTimersByTimeAsync(0);
  expect(heard).toEqual([["pit", 1, "trip"]]);
  expect(nextRun.roadReports.read().items).toContainEqual(expect.objectContaining({ kind: "pit", id: "a" }));
});

test("a report whose answer says nothing is taken, and one that the server stumbles over holds back no other", async () => {
  const asked = fakeServer(({ body }) => (body.kind === "jam" ? { status: 503 } : { json: {} }));
  for (const kind of ["jam", "pit", "camera"] as const) await send(kind, 3, 4);
  await vi.advanceTimersByTimeAsync(60_000);
  // Repeats of the jam do not count here. Pit and camera must be asked once each, so an empty
  // answer is no failure.
  const others = asked.flatMap(({ body }) => (body.kind === "jam" ? [] : body.kind));
  expect(others).toEqual(["pit", "camera"]);
});

test("reports go when there are none any more, though the server writes null for that", async () => {
  // The null comes second, because only then is there a report to lose.
  for (const items of [[{ id: "a", kind: "pit", ...AT }], null]) {
    fakeServer(() => ({ json: { items } }));
    await load(AT.lat, AT.lon, true);
    expect(shown()).toHaveLength(items?.length ?? 0);
  }
});

test("the last word on a report reaches the server later, unless it is old by then", async () => {
  const reports = ["old", "a", "b"].map((id) => ({ id, kind: "pit", ...AT }));
  fakeServer(() => ({ json: { items: reports } }));
  await load(AT.lat, AT.lon, true);
  fakeServer(() => "down");
  const say = async (n: number, yes: boolean) => {
    const report = roadReports.read().items[n];
    if (report) await vote(report, yes);
  };
  await say(0, true);
  // One minute more than a vote stays fresh, so only the one on `old` lapses.
  await vi.advanceTimersByTimeAsync(31 * 60_000);
  await say(1, true);
  // Replaces the yes, since a new vote first drops the waiting one with the same id.
  await say(1, false);
  await say(2, true);

  vi.resetModules();
  const nextRun = await import("./roadReports");
  const asked = fakeServer(({ path, body }) =>
    path === "/svc/reports" ? { json: { items: reports } } : { json: { alive: body.id !== "a" } },
  );
  await nextRun.load(AT.lat, AT.lon);
  nextRun.start();
  await vi.advanceTimersByTimeAsync(0);
  const heard = asked
    .filter(({ path }) => path === "/svc/report-vote")
    .map(({ body }) => [body.id, body.vote]);
  expect(heard).toEqual([
    ["a", "no"],
    ["b", "yes"],
  ]);
  // `a` went with `alive: false`; `b` came without a vote and got it back on delivery.
  expect(nextRun.roadReports.read().items.map(({ id, myVote }) => [id, myVote])).toEqual([
    ["old", undefined],
    ["b", "yes"],
  ]);
});
