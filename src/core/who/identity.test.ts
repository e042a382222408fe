/*
 * Builds the identity body for a guest, then for a signed-in user with a name and a place; the
 * second is compared as JSON text, because `toEqual` would not notice fields out of order.
 */
import { expect, test } from "vitest";
import { emptyPhone } from "../../platform/testing/emptyPhone";
import * as storage from "../kept/storage";
import { setHere } from "../testing/setHere";
import { identBody } from "./identity";

emptyPhone(new Date(2024, 2, 5, 23, 30));

test("the identity body carries what is known, in order, and lets callers replace fields in place", async () => {
  await storage.warmUp();
  const deviceId = storage.peek("qv_did");
  expect(identBody()).toEqual({ deviceId, day: "2024-03-05", client: "apk" });

  await storage.set("qv_ticket", "t1");
  await storage.set("qv_name_ru", "Аня");
  setHere(13.756331, 100.501765);
  const extra = { tripId: "x", mock: null, km: 0, flag: false, label: "", atLat: 13.5, atLon: null };
  // `atLat: 13.5` takes the place of the measured latitude, `atLon: null` leaves the rounded
  // 100.5018 standing, and 0, false and "" stay because only null and undefined are dropped.
  expect(JSON.stringify(identBody(extra))).toBe(
    `{"deviceId":"${deviceId}","day":"2024-03-05","client":"apk","sessionToken":"t1","name":"Аня",` +
      '"atLat":13.5,"atLon":100.5018,"tripId":"x","km":0,"flag":false,"label":""}',
  );
});
