/*
 * Checks the guide's addresses and how its calls cope with incomplete replies, using a fake server
 * in place of the network.
 */
import { expect, test } from "vitest";
import { fakeServer } from "../testing/fakeServer";
import { cats, nearby, sayUrl, services, stories } from "./guide";

test("addresses for players and picture views", () => {
  const say = sayUrl({ text: "Да & нет", lang: "ru", engine: "google", u: "d" });
  expect(say.slice(say.indexOf("/say"))).toBe(
    "/say?text=%D0%94%D0%B0+%26+%D0%BD%D0%B5%D1%82&lang=ru&engine=google&u=d&fmt=mp3",
  );
});

test("stories come from the open list when the personal one has none", async () => {
  // The personal list is asked by POST and gets {}, whose missing items trigger the GET; an empty
  // array would not.
  const asked = fakeServer(({ method }) => ({ json: method === "GET" ? { items: [{ id: "f" }] } : {} }));
  expect((await stories("ru", false, "2024-03-05"))?.items).toMatchObject([{ id: "f" }]);
  expect(asked.map(({ path }) => path)).toEqual(["/svc/stories", "/stories?lang=ru&first=0&d=2024-03-05"]);
});

test("damaged parts of a reply do not cost the rest", async () => {
  // A wrong optional field such as name 5 becomes undefined, but an item without its required
  // coordinates is dropped whole, as is null.
  const point = { id: "n1", lat: 1, lon: 2, name: 5 };
  fakeServer(() => ({
    json: { items: [point, { id: "n2" }, null], where: {}, admin: { locality: "Kata", pop: "x" } },
  }));
  const reply = await nearby({ lat: 1, lon: 2, lang: "ru" });
  expect(reply?.items).toMatchObject([{ id: "n1", name: undefined }]);
  expect([reply?.where, reply?.admin?.locality, reply?.admin?.pop]).toEqual([undefined, "Kata", undefined]);
  expect((await services({ lat: 1, lon: 2, lang: "ru" }))?.items).toHaveLength(1);

  // The entry without a key is dropped; the other gets "" for missing texts and keeps its unknown
  // field.
  fakeServer(() => ({ json: [{ key: "fuel", extra: 1 }, { label: "?" }] }));
  expect(await cats("ru")).toEqual([{ key: "fuel", label: "", emoji: "", group: "", sect: "", extra: 1 }]);
});
