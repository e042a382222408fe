/*
 * Checks the length limit on additions to a post, and how a place joins its text.
 */
import { expect, test } from "vitest";
import { bodyOf, withMore, withPoll, withQuote } from "./body";

test("what is added to a text fits whole or not at all", () => {
  // The car has length 2: 499 + 2 passes the limit of 500, while 498 + 2 just reaches it.
  const [full, nearly] = ["a".repeat(499), "a".repeat(495)];
  expect(withMore(full, "🚗")).toBe(full);
  expect(withMore("a".repeat(498), "🚗")).toHaveLength(500);
  expect(withPoll(nearly)).toBe(nearly);
  expect([withPoll(""), withPoll("Where?"), withQuote("So:")]).toEqual([
    "📊 1. \n📊 2. ",
    "Where?\n📊 1. \n📊 2. ",
    "So:\n> ",
  ]);
});

test.each([
  [" Sun! ", "Trat", "Sun!\n\n📍 Trat"],
  ["\n", "Trat", "📍 Trat"],
  ["In Trat", "Trat", "In Trat"],
  [" \n", "", ""],
])("of %j at %j goes out %j", (text, place, body) => expect(bodyOf(text, place)).toBe(body));
