/*
 * Checks the search in the built-in camera table and the way the fetch functions fall back to it.
 * The search rules run on a small made-up table with exact distances, the real table is checked
 * for completeness, and the last cases pair different server replies with the camera and the count
 * that callers then get.
 */
import { expect, test } from "vitest";
import { type Answer, fakeServer } from "../../core/testing/fakeServer";
import { findOfflineWebcam, getOfflineWebcams, OFFLINE_WEBCAMS, type WebcamRecord } from "./offlineWebcams";
import { fetchPoiWebcam, fetchWebcams } from "./webcams";

/** Metres north of the place asked about. */
const at = (id: string, northM: number, more: Partial<WebcamRecord> = {}): WebcamRecord => ({
  ...(OFFLINE_WEBCAMS[0] as WebcamRecord),
  id,
  poi_id: null,
  is_active: 1,
  lat: northM / 111_194.9266,
  lon: 0,
  ...more,
});
/**
 * The two beaches lie equally far on opposite sides, to test a tie. The inactive camera is the
 * nearest of all, so it would win if it were not skipped.
 */
const TABLE = [
  at("view10", 10, { cat: "viewpoint" }),
  at("off5", 5, { is_active: 0, poi_id: "p-off" }),
  at("beach180", 180),
  at("beach180too", -180),
  at("far", 5000, { poi_id: "p-far" }),
];

// Columns: title, point id, latitude, radius in km, category, expected camera. Both beaches at 180
// m pass the default radius but not 0.15 km. An id match ignores distance, so the camera 5 km away
// is found; an inactive match falls through to the search by position, which passes over off5 and
// finds view10.
test.each<[string, string | null, number | null, number | undefined, string | undefined, string | null]>([
  ["the point's own camera, however far", "p-far", 0, undefined, "temple", "far"],
  ["an inactive camera is nobody's", "p-off", 0, undefined, undefined, "view10"],
  ["the nearest of the category, the later of two", null, 0, undefined, "beach", "beach180too"],
  ["a category without a view", null, 0, undefined, "temple", null],
  ["beyond the radius", null, 0, 0.15, "beach", null],
  ["half a position", "p-off", null, undefined, undefined, null],
  ["a position that is none", null, Number.NaN, undefined, undefined, null],
])("finds %s", (_, poiId, lat, radiusKm, cat, id) =>
  expect(findOfflineWebcam(poiId, lat, 0, radiusKm, cat, TABLE)?.id ?? null).toBe(id),
);

test("lists an area's cameras whatever the letters, inactive ones included", () => {
  // Empty strings filter nothing, the same as leaving the arguments out.
  expect(getOfflineWebcams("", "")).toEqual(OFFLINE_WEBCAMS);
  expect(getOfflineWebcams("PHUKET", "th").map(({ prov }) => prov)).toEqual(Array(6).fill("phuket"));
  // Area and country must both fit; a matching area alone is not enough.
  expect(getOfflineWebcams("phuket", "VN")).toEqual([]);
});

test("the built-in cameras are complete and told apart", () => {
  // Collects the offending records instead of a yes or no, so a failure prints them. The last
  // condition asks whether one of the three names is an empty string, since includes works on an
  // array here.
  const faults = OFFLINE_WEBCAMS.filter(
    (cam) =>
      !/^cam:[a-z_]+:[a-z_]+$/.test(cam.id) ||
      !cam.stream_url.includes(".example/") ||
      (cam.is_active === 1 && !cam.desc_en) ||
      [cam.name_ru, cam.name_en, cam.name_th].includes(""),
  );
  expect(faults).toEqual([]);
  expect(new Set(OFFLINE_WEBCAMS.map(({ id }) => id)).size).toBe(OFFLINE_WEBCAMS.length);
});

/**
 * Carries just the fields without a fallback in the Webcam schema; the others are filled in when
 * it is parsed.
 */
const served = { id: "s1", lat: 1, lon: 2, stream_url: "https://cams.example/s1" };
/**
 * The address is neither http nor https, so the schema rejects the record.
 */
const unsafe = { ...served, stream_url: "javascript:alert(1)" };
// Columns: title, reply, expected camera id, expected number of cameras. In the first case the
// rejected record and the null are dropped from the list, which leaves 1 of 3. After status 500
// the body is ignored although it holds a good camera.
test.each<[string, Answer, string, number]>([
  ["the server's", { json: { webcam: served, webcams: [served, unsafe, null] } }, "s1", 1],
  ["built-in ones for none", { json: { webcams: [] } }, "cam:phuket:promthep_cape", 6],
  [
    "built-in ones for unsafe ones",
    { json: { webcam: unsafe, webcams: [unsafe] } },
    "cam:phuket:promthep_cape",
    6,
  ],
  ["built-in ones after a refusal", { status: 500, json: { webcam: served } }, "cam:phuket:promthep_cape", 6],
  ["built-in ones offline", "down", "cam:phuket:promthep_cape", 6],
])("gives %s", async (_, answer, id, count) => {
  const asked = fakeServer(() => answer);
  // The category goes to the server alone; the built-in search gets just the position.
  expect((await fetchPoiWebcam("", 7.7603, 98.305, "viewpoint"))?.id).toBe(id);
  expect(await fetchWebcams("phuket")).toHaveLength(count);
  // One request per call, and the empty point id and absent country do not appear in the query.
  expect(asked.map(({ path }) => path)).toEqual([
    "/svc/poi-webcam?lat=7.7603&lon=98.305&cat=viewpoint",
    "/svc/webcams?prov=phuket",
  ]);
});
