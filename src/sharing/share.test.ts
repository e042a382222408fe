/*
 * Runs the sharing functions against a fake server and compares both ends of each: the texts that
 * reach the share sheet, and the request bodies the server was sent. A table row names an action,
 * the address the server hands out (null for a server that is down), the texts expected and, for
 * some rows, the body expected. The language is set before each test because the expected
 * sentences are English.
 */
import { beforeEach, expect, test } from "vitest";
import { setLang } from "../core/language";
import { type Asked, fakeServer } from "../core/testing/fakeServer";
import { phoneLog } from "../platform/browser/phone";
import { coordText, dur, sayArrived, shareMedal, sharePlace, shareTrip } from "./share";

beforeEach(() => setLang("en"));

/** What went to the share sheet, and what the server was asked. */
async function sharing(share: () => Promise<unknown>, url: string | null): Promise<[string[], unknown[]]> {
  const asked: Asked[] = fakeServer(() => (url ? { json: { url } } : "down"));
  // Only entries added after this count belong to the call, so texts that earlier rows left in the
  // log do no harm.
  const before = phoneLog("shared").length;
  const result = await share();
  const texts = phoneLog("shared")
    .slice(before)
    .map(({ text }) => String(text));
  // A non-empty string that the function returns, such as the offline message of shareTrip, is
  // added to the shared texts, so a row can expect either in one list. The empty string of a
  // successful share adds nothing.
  return [typeof result === "string" && result ? [...texts, result] : texts, asked.map(({ body }) => body)];
}

const URL = "https://trovik.test/aB3dE6";
/**
 * Chosen to need rounding: 12.345 km becomes 12.3 and 42.6 min becomes 43, in the message and in
 * the body alike.
 */
const trip = { km: 12.345, min: 42.6 };

test.each<[string, () => Promise<unknown>, string | null, string[], object?]>([
  [
    "a place",
    () => sharePlace({ lat: 1, lon: 2, name: "Pier", id: "n1", cat: "sight" }),
    URL,
    [`Pier on the Trovik map: ${URL}`],
    { kind: "place", payload: { lat: 1, lon: 2, name: "Pier", id: "n1", cat: "sight" } },
  ],
  [
    "a place without a name, offline",
    () => sharePlace({ lat: 1, lon: -2, name: "" }),
    null,
    ["1.000000, -2.000000 on the Trovik map: 1.000000, -2.000000"],
  ],
  [
    "a destination",
    () => sharePlace({ lat: 1, lon: 2, name: "Pier" }, "dest"),
    URL,
    [`Heading here: Pier ${URL}`],
  ],
  [
    "a trip",
    () => shareTrip(trip),
    URL,
    [`My trip with Trovik: 12.3 km, 43 min on the road. Join me: ${URL}`],
    { kind: "trip", payload: { km: 12.3, min: 43, pts: 0, tripId: null, to: null } },
  ],
  ["a trip, offline", () => shareTrip(trip), null, ["Could not make a link: no connection"]],
  [
    "a medal",
    () => shareMedal(50),
    URL,
    [`50 km with Trovik! Join me: ${URL}`],
    { kind: "medal", payload: { km: 50 } },
  ],
  [
    "an arrival, offline",
    () => sayArrived(8.04, 125),
    null,
    ["I have arrived. 8 km, 2 h 5 min on the road."],
  ],
])("%s", async (_, share, url, texts, fields) => {
  const [said, asked] = await sharing(share, url);
  expect(said).toEqual(texts);
  // Extra fields in a body are tolerated, but the array must match in length, so exactly one
  // request may have been made.
  if (fields) expect(asked).toMatchObject([fields]);
});

test("durations and positions", () => {
  // Rounding comes before the split into hours: 59.6 turns into 60 and gives "1 h 0 min", not "60
  // min". Negative durations stop at 0.
  expect([0, -5, 59.4, 59.6, 125].map(dur)).toEqual(["0 min", "0 min", "59 min", "1 h 0 min", "2 h 5 min"]);
  expect(coordText(13.7563309, -100.5017651)).toBe("13.756331, -100.501765");
});
