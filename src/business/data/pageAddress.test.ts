/*
 * Pins both ways to an address: a name is transliterated and cut to 32 characters, while typed
 * text just loses what is not allowed.
 */
import { expect, test } from "vitest";
import { addressOf, typedAddress } from "./pageAddress";

test.each([
  ["Отель Sunset", "otel-sunset"],
  ["  Щи & Борщ!  ", "shchi-borshch"],
  ["ร้านอาหาร", ""],
  ["a".repeat(40), "a".repeat(32)],
])("the page of %s", (name, address) => expect(addressOf(name)).toBe(address));

test("a typed address keeps only what an address may hold", () =>
  expect(typedAddress("Sunset_Hotel-2 Пляж!")).toBe("sunset_hotel-2"));
