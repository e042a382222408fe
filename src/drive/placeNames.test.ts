/*
 * Checks which names are spoken and how they are shortened. The area names that noteAdmin gathers
 * steer both isSpeakablePoi and trimAdminTail.
 */
import { beforeEach, expect, test } from "vitest";
import { clearAdmin, isSpeakablePoi, noteAdmin, tidyName, trimAdminTail } from "./placeNames";

// The area names live in the module: Kathu, left over from the first test, would already be cut in
// the second.
beforeEach(clearAdmin);

test("what a driver can make nothing of is not told", () => {
  noteAdmin(["Kathu, Phuket", null, "ภูเก็ต"]);
  const silent = ["A", "12", "km 12", "КМ-3", "кпп", "км.5", "shop@sea", "District Office", "ตำบลกะทู้"];
  for (const name of [...silent, "Kathu", "Kathu, Phuket", "", undefined])
    expect(isSpeakablePoi(name, "police"), name).toBe(false);
  for (const name of ["Kathu Market", "Районный рынок", "Ёж", "7-Eleven", "ร้านน้ำ"])
    expect(isSpeakablePoi(name, "cafe"), name).toBe(true);
  expect(isSpeakablePoi("District Office", "government")).toBe(true);
  // A beach may share its name with the town, but an address is no name for it.
  expect(["Kathu", "Kathu, Phuket"].map((name) => isSpeakablePoi(name, "beach"))).toEqual([true, false]);
});

test("a place's name loses the areas where it lies", () => {
  expect(trimAdminTail("Big C, District 5")).toBe("Big C");
  // Kathu and Phuket are not noted yet, while "District 5" went by its first word alone.
  expect(trimAdminTail("Central Festival, Kathu, Phuket")).toBe("Central Festival, Kathu, Phuket");
  noteAdmin(["Kathu", "Phuket"]);
  expect(trimAdminTail("Central Festival, Kathu, Phuket")).toBe("Central Festival");
  expect(trimAdminTail("Kathu, Phuket")).toBe("Kathu");
  expect(trimAdminTail(" Kathu ")).toBe("Kathu");
  // No part is left after the split, so the trimmed text itself comes back.
  expect(trimAdminTail(" , ")).toBe(",");
});

test("only the newest areas are remembered of a long drive", () => {
  // One more than the limit of 60, so the newest 30 stay: Town 31 to Town 60.
  const towns = Array.from({ length: 61 }, (_, i) => `Town ${i}`);
  noteAdmin(towns);
  expect(towns.filter((town) => !isSpeakablePoi(town, "cafe"))).toEqual(towns.slice(-30));
});

test("a word is not said twice in a row, whatever its letters", () => {
  // Only neighbours are compared, so the second "Чай" stays.
  expect(["Wat Wat Chalong", "Big big C", "Банан Banan Бар", "Чай и кофе у Чай"].map(tidyName)).toEqual([
    "Wat Chalong",
    "Big C",
    "Банан Бар",
    "Чай и кофе у Чай",
  ]);
});
