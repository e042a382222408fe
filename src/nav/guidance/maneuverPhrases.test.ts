/*
 * Checks the English wording of a maneuver's command, road and distance against fixed tables, with
 * no route or position needed.
 */
import { beforeAll, expect, test } from "vitest";
import { setLang } from "../../core/language";
import type { Maneuver } from "../api";
import { manCmd, manDistWord, manRoad } from "./maneuverPhrases";

// The phrases come out in the language set at the time, so it must be English before a case runs.
beforeAll(() => setLang("en"));

// Each row gives a maneuver, its command and its road, null where nothing is said. "AH2; 7" yields
// 7, as AH numbers yield to others; exit 7 is past the six with ordinals, so it goes unnamed.
test.each<[Partial<Maneuver>, string | null, string | null]>([
  [{ type: "turn", mod: "sharp left", ref: "7", name: "Rama IV Rd" }, "Turn sharp left", "onto Route 7"],
  [{ type: "turn", mod: "right", name: "Sukhumvit Road" }, "Turn right", "onto Sukhumvit"],
  [{ type: "turn", mod: "right", name: "Soi 11" }, "Turn right", null],
  [{ type: "new name", mod: "straight", name: "Rama IV Rd" }, "Continue straight", null],
  [{ type: "merge", ref: "AH2; 7" }, "Merge", "on Route 7"],
  [{ type: "fork", mod: "slight left" }, "Keep left at the fork", null],
  // The server's own words are said instead.
  [{ type: "fork" }, null, null],
  [{ type: "depart" }, null, null],
  [{ type: "on ramp" }, "Take the ramp on the right", null],
  [{ type: "off ramp", mod: "slight left" }, "Exit on the left", null],
  [{ type: "rotary", exit: "3" }, "At the roundabout, take the third exit", null],
  [{ type: "roundabout turn", exit: 7 }, "Take the roundabout", null],
  [{ type: "exit roundabout", mod: "right" }, "Turn right", null],
  [{ type: "continue", mod: "uturn" }, "Make a U-turn", null],
  [{ type: "ARRIVE", mod: "left", ref: "7" }, "Your destination is on the left", null],
])("%j", (maneuver, command, road) => {
  // The row is spread last, so its type replaces the empty one.
  const whole = { type: "", lat: 0, lon: 0, ...maneuver } as Maneuver;
  expect([manCmd(whole), manRoad(whole)]).toEqual([command, road]);
});

// 40 rounds to 0 and is raised to 100; 149 rounds down, 150 up.
test("distances are told in hundreds of metres", () =>
  expect([40, 149, 150, 899, 900].map(manDistWord)).toEqual([
    "In 100 meters",
    "In 100 meters",
    "In 200 meters",
    "In 900 meters",
    "In one kilometer",
  ]));
