import { expect, test } from "vitest";
import { setFix } from "../position";
import { fakeServer } from "../testing/fakeServer";
import { standing } from "./account";
import { adEvents, adReport, adsBundle, ownerDemo } from "./ads";
import { businessVacanciesGet, recruiterInviteInfo } from "./business";
import { eventCancel, eventsBox, eventsNear } from "./events";
import { cats, nearby, sayUrl, services, stories } from "./guide";
import { favoriteDelete, nearCat, offlineAreas, photoUrl, placesCat, poiAdd } from "./placesOps";
import { events, navlogSend } from "./trips";

const search = { lat: 1, lon: 2, cat: "fuel", mins: 10, kmh: 0, lang: "ru" };
const ads = { dev: "d", km: 0, tier: null, lang: "ru", lon: 2, lat: 1 };

test.each<[string, () => Promise<unknown>]>([
  [
    "/near-cat?lat=1&lon=2&cat=fuel&mins=10&kmh=0&lang=ru&limit=12",
    () => nearCat({ ...search, limit: 0, cruise: 0, fast: false }),
  ],
  [
    "/near-cat?lat=1&lon=2&cat=fuel&mins=10&kmh=0&cruise=60&lang=ru&limit=5&fast=1",
    () => nearCat({ ...search, limit: 5, cruise: 60, fast: true }),
  ],
  ["/places-cat?cat=all&lang=ru&offset=0&limit=30", () => placesCat("all", "ru", 0, 30, 13.7)],
  [
    "/places-cat?cat=all&lang=ru&offset=0&limit=30&lat=13.7&lon=0",
    () => placesCat("all", "ru", 0, 30, 13.7, 0),
  ],
  [
    "/events-box?bbox=13.700%2C100.500%2C13.800%2C100.600",
    () => eventsBox({ s: 13.70001, w: 100.5, n: 13.8, e: 100.6 }),
  ],
  ["/events-near?lat=13.7000&lon=100.5000&r=1", () => eventsNear(13.7, 100.5, 1)],
  ["/ads/bundle?lat=1&lon=2&lang=ru&km=0&pf=native&dev=d", () => adsBundle(ads)],
  ["/svc/offline-areas?lang=ru&c=TH", () => offlineAreas("ru")],
  ["/svc/standing?lang=ru", () => standing("ru")],
])("asks %s", async (path, operation) => {
  const asked = fakeServer();
  await operation();
  expect(asked.map((one) => one.path)).toEqual([path]);
});

test("addresses for players and picture views", () => {
  const say = sayUrl({ text: "Да & нет", lang: "ru", engine: "google", u: "d" });
  expect(say.slice(say.indexOf("/say"))).toBe(
    "/say?text=%D0%94%D0%B0+%26+%D0%BD%D0%B5%D1%82&lang=ru&engine=google&u=d&fmt=mp3",
  );
  expect(photoUrl("a/b")).toMatch(/\/ph\/a%2Fb$/);
});

test("exact positions go along only where they may", async () => {
  const asked = fakeServer();
  setFix(13.756331, 100.501765);
  await adEvents([{ t: "view" }]);
  await adReport({ c: "c1", reason: "other", atLat: null, atLon: null });
  await eventCancel("e1");
  expect(asked.map(({ body }) => [body.atLat, body.atLon])).toEqual([
    [undefined, undefined],
    [13.7563, 100.5018],
    [13.7563, 100.5018],
  ]);
  expect([asked[0]?.body.events, asked[2]?.body.series]).toEqual([[{ t: "view" }], false]);
});

test("refusals reach those who ask for the reason", async () => {
  fakeServer(() => ({ status: 429, json: { error: "quota", max: 3 } }));
  expect(await poiAdd({ cat: "toilets", lat: 1, lon: 2 })).toMatchObject({ error: "quota", max: 3 });
  expect(await ownerDemo({})).toMatchObject({ error: "quota" });
  expect(await recruiterInviteInfo("a b")).toMatchObject({ error: "quota" });
  expect(await events(["x"])).toBeNull();
});

test("the journal's upload is compressed unless told not to", async () => {
  const asked = fakeServer(() => ({ json: { ok: true, accepted: ["a", 5] } }));
  expect(await navlogSend([{ i: "a" }])).toEqual({ ok: true, accepted: ["a"] });
  await navlogSend([{ i: "a" }], false);
  expect(asked.map(({ headers, body }) => [headers["content-encoding"], body.events])).toEqual([
    ["gzip", [{ i: "a" }]],
    [undefined, [{ i: "a" }]],
  ]);
});

test("stories come from the open list when the personal one has none", async () => {
  const asked = fakeServer(({ method }) => ({ json: method === "GET" ? { items: [{ id: "f" }] } : {} }));
  expect((await stories("ru", false, "2024-03-05"))?.items).toMatchObject([{ id: "f" }]);
  expect(asked.map(({ path }) => path)).toEqual(["/svc/stories", "/stories?lang=ru&first=0&d=2024-03-05"]);
});

test("callers learn why a spot stays", async () => {
  fakeServer(() => ({ json: { error: "busy" } }));
  expect((await favoriteDelete("f1"))?.error).toBe("busy");
});

test("damaged parts of a reply do not cost the rest", async () => {
  const point = { id: "n1", lat: 1, lon: 2, name: 5 };
  fakeServer(() => ({
    json: { items: [point, { id: "n2" }, null], where: {}, admin: { locality: "Kata", pop: "x" } },
  }));
  const reply = await nearby({ lat: 1, lon: 2, lang: "ru" });
  expect(reply?.items).toMatchObject([{ id: "n1", name: undefined }]);
  expect([reply?.where, reply?.admin?.locality, reply?.admin?.pop]).toEqual([undefined, "Kata", undefined]);
  expect((await services({ lat: 1, lon: 2, lang: "ru" }))?.items).toHaveLength(1);

  fakeServer(() => ({ json: [{ key: "fuel", extra: 1 }, { label: "?" }] }));
  expect(await cats("ru")).toEqual([{ key: "fuel", label: "", emoji: "", group: "", sect: "", extra: 1 }]);
  expect((await businessVacanciesGet())?.vacancies).toHaveLength(2);
});
