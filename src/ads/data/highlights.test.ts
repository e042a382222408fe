/*
 * Checks the highlights together with the counting that depends on them, against a fake server and
 * a clock set by hand. The tests load or set highlights first, because mark ignores points that
 * are not highlighted. They then move the clock to the edge of a highlight's end or into the next
 * day, and look at what the map would show or what the server was sent.
 */
import { expect, test, vi } from "vitest";
import { type Answer, type Asked, fakeServer } from "../../core/testing/fakeServer";
import { emptyPhone } from "../../platform/testing/emptyPhone";

const NOW = Date.parse("2026-03-20T05:00:00Z");
const DAY_MS = 86_400_000;

/**
 * Both modules keep state at module level, such as the known list and the day of each last
 * sighting. One reset before both imports gives each test a fresh pair that shares the same
 * highlights.
 */
async function context() {
  vi.resetModules();
  return { ...(await import("./highlights")), ...(await import("./highlightStats")) };
}

emptyPhone(NOW);

const listed = (items: unknown): Answer => ({ json: { items } });

test("the server's own marks count until the list is known; a highlight ends by itself", async () => {
  // Of these only the first can stay: the second ended a millisecond ago, and the third has no
  // end.
  const asked = fakeServer(() =>
    listed([{ id: "a", until: NOW + 1000 }, { id: "b", until: NOW - 1 }, { id: 3 }]),
  );
  const { sync, knownHighlight, highlights } = await context();
  expect(knownHighlight("a")).toBeUndefined();
  const told = vi.fn();
  highlights.onChange(told);
  await sync();
  // The second call falls within a minute of the first and asks nothing, hence one request and one
  // telling.
  await sync();
  expect(asked).toHaveLength(1);
  expect(told).toHaveBeenCalledOnce();
  expect([knownHighlight("a"), knownHighlight("b"), knownHighlight("c")]).toEqual([true, false, false]);
  // The end itself no longer counts, as isHighlighted wants it to be later than now.
  vi.setSystemTime(NOW + 1000);
  expect(knownHighlight("a")).toBe(false);
  // A failed answer leaves the known list in place, so an unlisted point gives false and not
  // undefined.
  fakeServer(() => "down");
  await sync(true);
  expect(knownHighlight("c")).toBe(false);
});

test("only what the server took changes the map", async () => {
  // A refusal with a reason, a lost connection and a success, used up in this order by the three
  // calls below.
  const answers: Answer[] = [{ status: 403, json: { error: "forbidden" } }, "down", { json: { ok: true } }];
  fakeServer(() => answers.shift() ?? { json: { ok: true } });
  const { setHighlight, removeHighlight, isHighlighted } = await context();
  expect(await setHighlight("a", 7)).toEqual({ ok: false, error: "forbidden" });
  expect(await setHighlight("a", 7)).toEqual({ ok: false, error: "failed" });
  expect(await setHighlight("a", 7)).toEqual({ ok: true });
  // The answer named no end, so it was reckoned from the phone's clock: seven days, of which one
  // millisecond is left.
  vi.setSystemTime(NOW + 7 * DAY_MS - 1);
  expect(isHighlighted("a")).toBe(true);
  await removeHighlight("a");
  expect(isHighlighted("a")).toBe(false);
});

test("a point is seen once a day, and nothing is counted of others", async () => {
  const sent = (asked: Asked[]) =>
    asked.flatMap(({ path, body }) => (path === "/svc/hl-events" ? body.events : []));
  const asked = fakeServer(() => ({ json: { ok: true } }));
  const { setHighlight, mark, flush } = await context();
  await setHighlight("a", 7);
  for (const kind of ["show", "show", "open", "open"] as const) mark("a", kind);
  mark("b", "open");
  // On the next day the point may be counted as seen again, and its seven days still run.
  vi.setSystemTime(NOW + DAY_MS);
  mark("a", "show");
  await flush();
  expect(sent(asked).map(({ t }: { t: string }) => t)).toEqual(["show", "open", "open", "show"]);
});

test("all that was seen without a network arrives", async () => {
  const { sync, mark, flush } = await context();
  // With at most 200 events in a batch, 450 points need three flushes: 200, 200 and 50.
  const points = Array.from({ length: 450 }, (_, n) => ({ id: `p${n}`, until: NOW + DAY_MS }));
  fakeServer(() => listed(points));
  await sync();
  fakeServer(() => "down");
  for (const { id } of points) mark(id, "show");
  await vi.advanceTimersByTimeAsync(0);
  const asked = fakeServer();
  for (let n = 0; n < 3; n++) await flush();
  expect(asked.map(({ body }) => body.events.length)).toEqual([200, 200, 50]);
});
