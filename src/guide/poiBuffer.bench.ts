/*
 * Measures what a reply of 200 points costs when it is checked and taken in anew, when it comes
 * again, and when the buffer is searched at each position. The runs share one buffer and their
 * order matters: only the first empties it, and the others work on what it left.
 */
import { test } from "vitest";
import { as } from "../core/checked";
import { clearAdmin, noteAdmin } from "../drive/placeNames";
import { NearbyReply } from "./api";
import * as buffer from "./poiBuffer";

const METRE = 1 / 111_195;
const NONE: ReadonlySet<string> = new Set();

/** Points on both sides of a road that leads north. */
const reply = {
  items: Array.from({ length: 200 }, (_, n) => ({
    id: `n${n}`,
    lat: (n * 10 - 500) * METRE,
    lon: (n % 2 ? 30 : -30) * METRE,
    cat: "food",
    name: `Ресторан номер ${n}, Хат Мук`,
    what: "ресторан",
    m: n * 10,
    bearing: 0,
  })),
  where: "Хат Мук, Раттанавари",
};

function judge(): void {
  const { items, where } = as(NearbyReply)(reply) ?? {};
  noteAdmin([where]);
  buffer.ingest(items, 0, 0, 0, NONE);
  buffer.getCandidates(0, 0, 0, 20, NONE);
}

test("a reply of 200 points", async ({ bench }) => {
  await bench("is taken in for the first time, and the next point chosen", () => {
    // Emptied in every round, or only the first round would meet unknown points.
    buffer.clear();
    clearAdmin();
    judge();
  }).run();
  await bench("comes again", judge).run();
  await bench("is looked through at each position", () => {
    buffer.getCandidates(0, 0, 0, 20, NONE);
  }).run();
});
