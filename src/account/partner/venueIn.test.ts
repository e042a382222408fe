/*
 * Pins down that the `poi` parameter wins over the path and that escapes stay undecoded.
 */
import { expect, test } from "vitest";
import { venueIn } from "./venueIn";

test.each([
  ["https://x.example/app?a=1&poi=p%201&b=2", "p%201"],
  ["https://x.example/poi/p2/menu?a=1", "p2"],
  ["https://x.example/poi/p2?poi=p3", "p3"],
  ["https://x.example/menu", null],
  ["poi", null],
])("%s names the venue %s", (text, id) => expect(venueIn(text)).toBe(id));
