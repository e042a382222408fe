/*
 * Checks that the list of saved spots stays true to the server when replies fail, get lost or
 * cover part of the list. Writes go through saveSpot, removeSpot and rename, and savedSpots is
 * then read to see what the screens would show. Some tests script the replies by hand; others use
 * a simulated server that keeps what is saved and can drop a request or its reply.
 */
import { expect, test } from "vitest";
import { createServer } from "../../../dev/testing/phone";
import { fakeServer } from "../../core/testing/fakeServer";
import { emptyPhone } from "../../platform/testing/emptyPhone";
import { favoriteDelete } from "../api";
import { loadFavs, removeSpot, rename, savedSpots, saveSpot, spotAt, spotList } from "./savedSpots";

emptyPhone();

/**
 * Degrees of latitude in one metre; 20 m north is about 0.00018 degrees. With lon fixed at 0,
 * distances are plain differences of northM.
 */
const METRE = 1 / 111_194.9266;
const at = (id: string, northM: number) => ({ id, lat: northM * METRE, lon: 0 }) as never;

test("of two saved places beside each other each finds its own, and nobody one across the road", () => {
  const spots = [at("café", 0), at("bar", 20)];
  const found = (northM: number) => spotAt(spots, { lat: northM * METRE, lon: 0 })?.id;
  // At 69 m the bar is 49 m away, just within the limit of 50; at 71 m it is 51 m away and nothing
  // is found.
  expect([2, 18, 69, 71].map(found)).toEqual(["café", "bar", "bar", undefined]);
});

test("a spot is on the map as soon as the server has it, and stays there until it surely is gone", async () => {
  let isThere = true;
  fakeServer(({ path }) => {
    if (!isThere) return "down";
    return { json: path === "/svc/favorite" ? { ok: true, favorite: { id: "f1" } } : { items: [] } };
  });
  await loadFavs();
  expect(await saveSpot({ lat: 12, lon: 101, label: "Pier" })).toBeNull();
  // The list path answers with no items, so this row can come only from the change that saveSpot
  // makes itself, without waiting for its reload.
  expect(savedSpots.read().map(({ label }) => label)).toEqual(["Pier"]);
  isThere = false;
  // Neither the delete nor the reload that could prove it gets through, so the refusal stands and
  // the row is kept.
  expect(await removeSpot("f1")).toEqual({ error: "net" });
  expect(savedSpots.read()).toHaveLength(1);
});

test("what was done is known to be, though the reply was lost", async () => {
  const { faults } = createServer();
  // With the reply dropped, the server has done the work but the caller sees a failure.
  for (const path of ["/svc/favorite", "/svc/favorite-delete"]) faults.set(path, { drop: "reply" });
  await loadFavs();
  // The refusal is withdrawn because the reloaded list holds a spot at this position whose id was
  // not there before.
  expect(await saveSpot({ lat: 12, lon: 101, label: "Pier" })).toBeNull();
  const [pier] = savedSpots.read();
  expect(pier?.label).toBe("Pier");
  expect(await removeSpot(pier?.id ?? "")).toBeNull();
  // Now the server never hears of the save, so the reloaded list has no new spot and the refusal
  // is passed on.
  faults.set("/svc/favorite", { drop: "request" });
  expect(await saveSpot({ lat: 12, lon: 101, label: "Pier" })).toEqual({ error: "net" });
});

test("a spot that another phone deleted is not saved anew with the name of its place", async () => {
  createServer();
  for (const lat of [12, 13]) await saveSpot({ lat, lon: 101, label: "?" });
  await loadFavs();
  const named = savedSpots.read().map((spot) => ({ spot, label: "Pier" }));
  // Calls the server directly, so the local list and the snapshot in named still hold the deleted
  // spot. It is the one at lat 13, as the final check shows.
  await favoriteDelete(named[0]?.spot.id ?? "");
  await rename(named);
  await loadFavs();
  expect(savedSpots.read().map(({ lat, label }) => [lat, label])).toEqual([[12, "Pier"]]);
});

test("the map asks for the latest spots alone, and the list keeps those behind them", async () => {
  const all = Array.from({ length: 230 }, (_, i) => ({ id: `${i}`, label: "", lat: 12, lon: 101 + i / 100 }));
  // Slices the array anew for each request, so the edits to it below show in the second reply.
  const asked = fakeServer(({ body }) => ({ json: { items: all.slice(0, Number(body.limit ?? 1000)) } }));
  await spotList.load();
  // One row goes and one comes in front, so the length stays 230. The latest 200 now end with id
  // 199; the 30 known rows behind that id are appended, which gives the whole array again.
  all.splice(5, 1);
  all.splice(0, 0, { id: "new", label: "", lat: 12, lon: 100 });
  await loadFavs();
  expect(asked.map(({ body }) => body.limit)).toEqual([undefined, 200]);
  expect(savedSpots.read()).toEqual(all);
});
