/*
 * Checks the order in `stories`: the fake server gives items to a GET alone, so the first request
 * brings none and the open list has to be asked next.
 */
import { expect, test } from "vitest";
import { fakeServer } from "../core/testing/fakeServer";
import { stories } from "./api";

test("stories come from the open list when the personal one has none", async () => {
  const asked = fakeServer(({ method }) => ({ json: method === "GET" ? { items: [{ id: "f" }] } : {} }));
  expect((await stories("ru", false, "2024-03-05"))?.items).toMatchObject([{ id: "f" }]);
  expect(asked.map(({ path }) => path)).toEqual(["/svc/stories", "/stories?lang=ru&first=0&d=2024-03-05"]);
});
