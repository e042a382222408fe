/*
 * Checks that replies are repaired piece by piece instead of being refused whole.
 */
import { expect, test } from "vitest";
import { fakeServer } from "../core/testing/fakeServer";
import { nearby, services } from "./api";

test("damaged parts of a reply do not cost the rest", async () => {
  const point = { id: "n1", lat: 1, lon: 2, name: 5 };
  fakeServer(() => ({
    json: { items: [point, { id: "n2" }, null], where: {}, admin: { locality: "Kata", pop: "x" } },
  }));
  const reply = await nearby({ lat: 1, lon: 2, lang: "ru" });
  expect(reply?.items).toMatchObject([{ id: "n1", name: undefined }]);
  expect([reply?.where, reply?.admin?.locality, reply?.admin?.pop]).toEqual([undefined, "Kata", undefined]);
  // The same three items come back here: n2 has no position and null is no record, so one is left.
  expect((await services({ lat: 1, lon: 2, lang: "ru" }))?.items).toHaveLength(1);
});
