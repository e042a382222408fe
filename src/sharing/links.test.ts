import { afterEach, expect, test, vi } from "vitest";
import { clipboard } from "../platform/clipboard";
import { claimWord, codeFromClipboardOnce, gmapsUrlIn, parse, publicUrl } from "./links";

vi.mock("../platform/build", () => ({
  build: { apiBase: "https://server.test", linkHost: "short.test" },
}));
afterEach(() => vi.restoreAllMocks());

const geo = (lat: number, lon: number, label: string | null = null, q: string | null = null) => ({
  type: "geo",
  lat,
  lon,
  label,
  q,
});
const code = (text: string) => ({ type: "code", code: text });

test.each([
  ["trovik://join-cashier?t=abc", { type: "cashier_invite", token: "abc" }],
  ["TROVIK:///join-cashier/?t=a%20b", { type: "cashier_invite", token: "a b" }],
  ["trovik://join-cashier", null],
  ["trovik://join-other?t=abc", null],
  ["https://server.test/join-face?t=xyz#top", { type: "face_open", token: "xyz" }],
  ["server.test/join-recruiter/?a=1&t=q", { type: "recruiter_invite", token: "q" }],
  ["https://short.test/join-face?t=xyz", null],
  ["https://server.test.evil.test/join-face?t=xyz", null],
  ["https://other.test/join-face?t=xyz", null],
  ["https://server.test/Ab3def/", code("Ab3def")],
  ["https://short.test/Ab3def", code("Ab3def")],
  ["https://server.test/g/nok-123?x", code("NOK-123")],
  ["https://server.test/somsak", null],
  [" nok-1234 ", code("NOK-1234")],
  ["Ab3def", code("Ab3def")],
  ["ab3def", null],
  ["constructor", null],
  ["", null],
  ["geo:12.5,100.25", geo(12.5, 100.25)],
  ["GEO:12.5,-100.25;u=35?z=3", geo(12.5, -100.25)],
  ["geo:0,0?q=Walking+Street", geo(0, 0, null, "Walking Street")],
  ["geo:0,0?q=12.5, 100.2 (Big Buddha)", geo(12.5, 100.2, "Big Buddha")],
  ["geo:0,0?q=12.5,100.2(Pier (old))", geo(12.5, 100.2, "Pier (old)")],
  ["geo:0,0?q=95,100", null],
  ["geo:95,100", null],
  ["geo:0,0", null],
  ["google.navigation:q=12.5,100.2&mode=d", geo(12.5, 100.2)],
])("%s", (text, meaning) => {
  expect(parse(text)).toEqual(meaning);
});

test("a map link is found within a text, without the sentence around it", () => {
  expect(gmapsUrlIn("Meet here (https://maps.app.goo.gl/AbC1).")).toBe("https://maps.app.goo.gl/AbC1");
  expect(gmapsUrlIn('"https://www.google.co.th/maps/place/X?y=1"')).toBe(
    "https://www.google.co.th/maps/place/X?y=1",
  );
  expect(gmapsUrlIn("https://google.com/search https://other.test/maps")).toBeNull();
  expect(gmapsUrlIn(`https://goo.gl/maps/${".".repeat(100_000)}x`)).toHaveLength(100_021);
});

test("the clipboard is looked at once per installation, also when it cannot be read", async () => {
  const text = vi.spyOn(clipboard, "getText").mockResolvedValue("Try it! https://short.test/g/nok-123 :)");
  vi.spyOn(clipboard, "hasText").mockResolvedValue(true);
  expect(await codeFromClipboardOnce()).toBe("NOK-123");
  expect(await codeFromClipboardOnce()).toBeNull();
  expect(text).toHaveBeenCalledTimes(1);
});

test("what became of an invitation, in a word", () => {
  const words = [
    null,
    { error: "not_found" },
    { error: "other" },
    { claim: { claimed: true, reason: "self" } },
    { own: true, claim: {} },
    { claim: { reason: "old_user" } },
    { claim: { reason: "circular" } },
    { claim: { reason: "?" } },
  ].map(claimWord);
  expect(words).toEqual(["net", "bad", "net", "ok", "self", "old", "taken", "net"]);
  expect(["", "/a", "b"].map(publicUrl)).toEqual([
    "https://server.test",
    "https://server.test/a",
    "https://server.test/b",
  ]);
});
