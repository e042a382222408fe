/*
 * Holds the list of hidden people to its cap, its order and its freedom from duplicates, then
 * empties it.
 */
import { expect, test } from "vitest";
import { clearSugHidden, hideSugPerson, sugHidden } from "./suggestions";

test("hides the latest 200 people, each once", async () => {
  await Promise.all(Array.from({ length: 201 }, (_, i) => hideSugPerson(`p${i}`)));
  // With 201 people the oldest, p0, has dropped out; p5 is still in, so hiding it again must not
  // move it behind p200.
  await hideSugPerson("p5");
  const hidden = await sugHidden();
  expect([hidden.length, hidden[0], hidden.at(-1)]).toEqual([200, "p1", "p200"]);
  await clearSugHidden();
  expect(await sugHidden()).toEqual([]);
});
