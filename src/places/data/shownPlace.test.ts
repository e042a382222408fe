/*
 * Checks how the data a place was opened with, its card from the server and its webcam become one
 * view. The pure merges placeOf and refOf are tried first, then openPlace with its loader and
 * stored copy. There the same place is opened repeatedly, because what one opening stores is what
 * the next begins with.
 */
import { expect, test, vi } from "vitest";
import { type Answer, fakeServer } from "../../core/testing/fakeServer";
import { emptyPhone } from "../../platform/testing/emptyPhone";
import { openPlace, placeOf, refOf } from "./shownPlace";

emptyPhone(Date.parse("2026-03-20T05:00:00Z"));

const PIER = { poiId: "pier", lat: 12.5, lon: 101.9, name: "Pier" };

test("a card says where its place is and what it is called, but not that it lies at 0, 0", () => {
  // Multiplying keeps both coordinates zero together: card(0) lies at 0, 0, which counts as no
  // position, while card(12.6) lies at 12.6, 100.8.
  const card = (lat: number) => ({ place: { id: "pl", name: "Old pier", lat, lon: lat * 8 } }) as never;
  expect(placeOf(PIER, card(12.6))).toMatchObject({ name: "Old pier", lat: 12.6, pid: "pier" });
  // The position falls back to the opened one, and without a poiId the card's own id becomes the
  // pid.
  expect(placeOf({ ...PIER, poiId: null }, card(0))).toMatchObject({ lat: 12.5, lon: 101.9, pid: "pl" });
  expect(refOf({ lat: 1, lon: 2 }, { suggest: { poiId: "p", name: "Pier", cat: "pier" } } as never)).toEqual({
    placeId: null,
    poiId: "p",
    lat: 1,
    lon: 2,
    name: "Pier",
    cat: "pier",
    lang: "ru",
  });
});

test("the next opening begins with what was seen before; a camera that comes late is added", async () => {
  const webcam = { id: "cam", lat: 12.5, lon: 101.9, stream_url: "https://cam.example" };
  // The card has no position, so the place stays where it was opened and the first webcam lookup
  // is used. The variable is read at each request, so a later assignment changes the replies.
  let answer: Answer = { json: { exists: true, place: { name: "Old pier" } } };
  const asked = fakeServer(({ path }) =>
    path.startsWith("/svc/poi-webcam") ? { json: { webcam } } : answer,
  );
  const first = openPlace({ ...PIER, name: null });
  await first.known.load();
  // Not the user's own name.
  expect(asked.find(({ path }) => path === "/svc/place")?.body).toMatchObject({ poiId: "pier", name: "" });
  expect(first.known.read().value).toMatchObject({ webcam: { id: "cam" } });

  // From here the card request gets no reply, while the webcam path still answers.
  answer = "silent";
  const second = openPlace(PIER);
  void second.known.load();
  // Long enough for the stored copy to show, yet too short for the card request to fail, so error
  // is still null.
  await vi.advanceTimersByTimeAsync(50);
  expect(second.shown.read().name).toBe("Old pier");
  expect(second.known.read()).toMatchObject({ value: { webcam: { id: "cam" } }, error: null });
  // By now the request has been given up. The error is reported and the value is no longer fresh.
  await vi.advanceTimersByTimeAsync(20_000);
  expect(second.known.read()).toMatchObject({ error: { error: "net" }, isFresh: false });
});

test("a card that waits for a moderator is remembered until the server has one", async () => {
  let exists = false;
  fakeServer(() => ({ json: { exists } }));
  const load = async () => {
    const { known } = openPlace(PIER);
    await known.load();
    return known;
  };
  const first = await load();
  expect(first.read().value?.isWaiting).toBe(false);
  first.change((its) => ({ ...its, isWaiting: true }));
  // A new opening asks again and still hears that no card exists, so join carries the flag over
  // from the stored value.
  expect((await load()).read().value?.isWaiting).toBe(true);
  exists = true;
  // Once the server reports a card, join drops the flag, whatever was stored.
  expect((await load()).read().value?.isWaiting).toBe(false);
});
