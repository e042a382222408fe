/*
 * Checks, with a counter as the source of ids, when `createTryId` keeps an id and when it asks for
 * another.
 */
import { expect, test } from "vitest";
import { createTryId } from "./tryId";

test("a repeat keeps its id, other content and the next thing get a new one", () => {
  let count = 0;
  const id = createTryId(() => `id${++count}`);
  const tries = ["a", "a", "b", "b"].map(id.of);
  id.done();
  expect([...tries, id.of("b")]).toEqual(["id1", "id1", "id2", "id2", "id3"]);
});
