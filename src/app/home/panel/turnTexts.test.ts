/*
 * Checks the turn card's texts at their edges: the rounding of distances, and the choice between a
 * road's number, its name and nothing.
 */
import { expect, test } from "vitest";
import type { Maneuver } from "../../../nav/routeState";
import { roadLabel, turnDistance } from "./turnTexts";

// The change to kilometres is decided before rounding, so 949 still reads as 950 metres.
test.each([
  [3, "10 м"],
  [14, "10 м"],
  [15, "20 м"],
  [949, "950 м"],
  [951, "1.0 км"],
  [12_240, "12.2 км"],
])("%d m are shown as %s", (distM, text) => {
  expect(turnDistance(distM)).toBe(text);
});

test.each([
  ["AH2; 3", "ถนน", { text: "3", ref: true }],
  ["AH2", "", { text: "AH2", ref: true }],
  ["", "Sukhumvit Road", { text: "Sukhumvit Road", ref: false }],
  ["", "", null],
])("a road %j named %j", (ref, name, label) => {
  expect(roadLabel({ ref, name } as Maneuver)).toEqual(label);
});
