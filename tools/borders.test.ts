/*
 * Compares the folders in `src` with those that a pattern in biome.json names, and lists the ones
 * it lacks.
 */
import { readdirSync, readFileSync } from "node:fs";
import { expect, test } from "vitest";

test("the linter knows every room: without a border, anybody could walk into a new one", () => {
  // Without a match no name is known, and every room is reported.
  const [, named = ""] = /"\*\*\/\{(core,[^}]+)\}\/\*\*"/.exec(readFileSync("biome.json", "utf8")) ?? [];
  const rooms = readdirSync("src", { withFileTypes: true })
    .filter((entry) => entry.isDirectory() && entry.name !== "platform")
    .map(({ name }) => name);
  expect(rooms.filter((room) => !named.split(",").includes(room))).toEqual([]);
});
