/*
 * Checks that the answer for a past trip is dropped when driving has begun since it was asked for,
 * and that one asked for while driving is shown.
 */
import { expect, test } from "vitest";
import { fakeServer } from "../core/testing/fakeServer";
import { emptyPhone } from "../platform/testing/emptyPhone";
import { setScene } from "./camera/mapCamera";
import { sceneNow } from "./camera/mapScene";
import { pastTrip, showPastTrip } from "./pastTrip";

emptyPhone();

test("a past trip that comes late does not take the map from who has set off meanwhile", async () => {
  const track = [
    [101.9, 12.6],
    [102, 12.7],
  ];
  fakeServer(() => ({ json: { track } }));
  const coming = showPastTrip("t1");
  // Set between the request and its answer, which is the order under test.
  setScene({ ...sceneNow(), running: true });
  await coming;
  expect(pastTrip.read()).toBeNull();
  // On the road it is shown to who asks for it there.
  void showPastTrip("t1");
  await expect.poll(() => pastTrip.read()?.track).toEqual(track);
});
