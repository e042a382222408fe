/*
 * Checks the saved places through the module's public functions, against the phone's store.
 * Opening the module anew stands for a restart, so what a test finds afterwards must have come
 * from the store.
 */
import { expect, test, vi } from "vitest";
import { emptyPhone } from "../../platform/testing/emptyPhone";

/**
 * Degrees of latitude to a metre; the longitude stays fixed, so distances simply add up.
 */
const METRE = 1 / 111_195;
const at = (m: number, name = "") => ({ lat: m * METRE, lon: 100, name });

async function open() {
  // Without this the import would give the same module again, with its places still in memory.
  vi.resetModules();
  return import("./homework");
}

emptyPhone();

test("recent places: newest first, each once, eight at most, kept over a restart", async () => {
  const places = await open();
  for (let i = 0; i < 9; i++) await places.addRecent(at(i * 1000, `P${i}`));
  await places.addRecent(at(3030, "Near P3"));
  await places.addRecent(at(90_000, "P5"));
  // P0 fell out as the ninth, P3 lay 30 m from its successor, and the old P5 shared a name.
  const names = ["P5", "Near P3", "P8", "P7", "P6", "P4", "P2", "P1"];
  expect(places.getState().recents.map(({ name }) => name)).toEqual(names);
  const later = await open();
  // Before the stored places are read.
  await later.addRecent(at(200_000, "New"));
  expect(later.getState().recents.map(({ name }) => name)).toEqual(["New", ...names.slice(0, -1)]);
});

test("home is known by its id, else by where it lies", async () => {
  const { sameAs, keepAs, clear, getState, onChange } = await open();
  const told: unknown[] = [];
  onChange(({ home }) => told.push(home?.pid ?? null));
  await keepAs("home", { ...at(0), pid: "p1" });
  await clear("home");
  // Changes nothing, so the listener hears no second null.
  await clear("home");
  expect([told, getState().home]).toEqual([[null, "p1", null], null]);
  const point = { lat: 13, lon: 100 };
  expect([
    sameAs({ ...point, pid: "p1" }, "p1", 1, 1),
    sameAs({ ...point, pid: "p1" }, null, 13, 100),
    sameAs(point, null, 13 + 49 * METRE, 100),
    sameAs(point, null, 13 + 51 * METRE, 100),
    sameAs(null, "p1"),
  ]).toEqual([true, false, true, false, false]);
});
