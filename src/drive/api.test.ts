/*
 * Feeds `cats` a faked answer: the entry without `key` drops out, and missing texts of the other
 * become empty strings.
 */
import { expect, test } from "vitest";
import { fakeServer } from "../core/testing/fakeServer";
import { cats } from "./api";

test("a category without a key is left out, and what is unknown of one stays with it", async () => {
  fakeServer(() => ({ json: [{ key: "fuel", extra: 1 }, { label: "?" }] }));
  expect(await cats("ru")).toEqual([{ key: "fuel", label: "", emoji: "", group: "", sect: "", extra: 1 }]);
});
