/*
 * Checks matchPlaces with points laid due north or south of a saved spot on the equator, so that
 * one number gives their distance in metres. The table covers which point wins, the label shown
 * and the healed label; the last test covers the hidden points.
 */
import { expect, test } from "vitest";
import type { Favorite } from "../../places/api";
import type { PoiItem } from "../points/mapPois";
import { matchPlaces } from "./matchPlaces";

const METRE = 1 / 111_195;
const poi = (id: string, north: number, name = id): PoiItem =>
  ({ id, cat: "food", name, lat: north * METRE, lon: 0 }) as PoiItem;
const spot = (label: string, north = 0): Favorite => ({
  id: label,
  label,
  city: "",
  lat: north * METRE,
  lon: 0,
});

test.each<[string, Favorite, PoiItem[], string, string | null]>([
  ["the nearest point gives its name", spot("spot"), [poi("far", 25), poi("near", -20)], "near", "near"],
  ["of two as near the later", spot("mine"), [poi("a", 10), poi("b", -10)], "b", null],
  ["nothing is near", spot("mine"), [poi("far", 31)], "mine", null],
  ["nothing is near, and it has no name", spot("spot"), [], "", null],
  ["a Thai name of another place stays", spot("ร้านอาหาร"), [poi("Cash", 12)], "Cash", null],
  [
    "a Thai name of the same place is read by nobody else",
    spot("ร้านอาหาร"),
    [poi("Food", 4)],
    "Food",
    "Food",
  ],
])("a saved spot on the map: %s", (_, saved, pois, label, healed) => {
  expect(matchPlaces([saved], pois, "spot").spots[0]).toMatchObject({ label, healed });
});

test("the spot stands for its point", () => {
  // 50 m is about 0.00045 degrees: the far point passes the check in degrees and falls to the 30 m
  // limit.
  const { hidden } = matchPlaces([spot("a")], [poi("near", 5), poi("far", 50)], "spot");
  expect([...hidden]).toEqual(["near"]);
});
