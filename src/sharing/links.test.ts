/*
 * Checks what links, codes, map addresses and the clipboard are understood to mean, and the words
 * for the outcome of an invitation. A table fixes the meaning of single links. A long run of
 * randomly changed links then compares each result with the host and path that the URL class reads
 * from the same text. The clipboard tests use spies, which are taken back after each test.
 */
import { afterEach, expect, test, vi } from "vitest";
import { KEYS } from "../core/config";
import { set } from "../core/kept/storage";
import { clipboard } from "../platform/clipboard";
import { claimWord, codeFromClipboardOnce, gmapsUrlIn, parse, publicUrl } from "./links";

// The addresses in these tests rely on both hosts: server.test takes codes and the join- paths,
// short.test codes alone. Vitest lifts this call above the imports, so links already sees these
// values.
vi.mock("../platform/build", () => ({
  build: { apiBase: "https://server.test", linkHost: "short.test" },
}));
afterEach(() => vi.restoreAllMocks());

/**
 * label and q are null by default, not left out, because toEqual tells null from undefined.
 */
const geo = (lat: number, lon: number, label: string | null = null, q: string | null = null) => ({
  type: "geo",
  lat,
  lon,
  label,
  q,
});
const code = (text: string) => ({ type: "code", code: text });

// The pairs show where the borders lie. A join- link needs its t and the right host, and a host
// that merely begins like ours gives nothing. In a geo link, coordinates within q win over the 0,0
// before it, while 0,0 alone or a latitude of 95 is no place.
test.each([
  ["trovik://join-cashier?t=abc", { type: "cashier_invite", token: "abc" }],
  ["TROVIK:///join-cashier/?t=a%20b#top", { type: "cashier_invite", token: "a b" }],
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
  ["geo:0,0?q=Who's there? Bar", geo(0, 0, null, "Who's there? Bar")],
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
  for (const other of [
    "google.com/search https://other.test/maps",
    "google.other.test/maps/a",
    "maps.app.goo.gl.other.test/a",
    "maps.google.com@other.test/a",
  ]) {
    expect(gmapsUrlIn(`https://${other}`)).toBeNull();
  }
  // Dots are cut off at the end of a sentence, but here an x follows them, so all stay: 20
  // characters before them, 100,000 dots and the x. The length also shows up a search whose time
  // grows much faster than the text.
  expect(gmapsUrlIn(`https://goo.gl/maps/${".".repeat(100_000)}x`)).toHaveLength(100_021);
});

// Each round takes a link, changes it one to three times and looks at what is still understood. A
// changed link may well mean nothing; if it means something, its host and path must bear that out.
test("whatever becomes of a link, it stands for nothing that its host and path do not say", () => {
  const links = [
    "trovik://join-cashier?t=abc",
    "https://server.test/join-face?t=xyz#top",
    "https://short.test/Ab3def",
    "https://server.test/g/NOK-123",
    "https://maps.app.goo.gl/AbC1",
    "geo:12.5,100.2?q=12.5,100.2(Pier)",
  ];
  const bits = [
    "%",
    "%E0%A4",
    "%2F",
    "@",
    ".evil.test",
    "evil.test/",
    "//",
    "/",
    "?",
    "#",
    "&t=",
    " ",
    "\\",
    "\0",
    "\ud83d",
    "<script>",
  ];
  let seed = 1;
  const below = (end: number): number => {
    // The same seed gives the same sequence in each run, so a failure can be repeated. The product
    // stays below 2 to the power of 53 and is therefore exact.
    seed = (seed * 48_271) % 2_147_483_647;
    return seed % end;
  };
  const change = (link: string): string => {
    const [from, to] = [below(link.length + 1), below(link.length + 1)];
    // from may lie after to. Then part is empty and tail begins at from, so nothing is lost:
    // "abcdef" with 4 and 2 gives "abcd", "" and "ef".
    const [head, part, tail] = [link.slice(0, from), link.slice(from, to), link.slice(Math.max(from, to))];
    // All six variants are built before one is picked, so each call draws equally many numbers.
    // toWellFormed is needed because encodeURIComponent throws on half a surrogate pair, which one
    // of the bits is.
    return [
      head + bits[below(bits.length)] + link.slice(from),
      head + bits[below(bits.length)] + tail,
      head + part.repeat(3) + tail,
      head + encodeURIComponent(link.slice(from).toWellFormed()),
      head + part.toUpperCase() + tail,
      head + links[below(links.length)],
    ][below(6)] as string;
  };
  /** Host and path as a browser reads them. */
  const placeOf = (address: string): string => {
    // A text without one of these schemes is read as an https address, so a bare code becomes a
    // host.
    const { host, pathname } = new URL(/^(https?|trovik):/i.test(address) ? address : `https://${address}`);
    return `${host}/${pathname}`.replace(/\/+/g, "/").replace(/\/$/, "");
  };
  // A key is needed for each type that parse may return, or counting would give NaN. No starting
  // link is a recruiter's, so that count stays out of the minimum at the end.
  const meant = { cashier_invite: 0, recruiter_invite: 0, face_open: 0, code: 0, geo: 0, map: 0 };
  for (let round = 0; round < 5000; round++) {
    let text = links[below(links.length)] as string;
    for (let times = below(3); times >= 0; times--) text = change(text);
    const link = parse(text);
    const map = gmapsUrlIn(text);
    // Just one of the starting links is a map link, so whatever is found must still have its host.
    if (map) expect(placeOf(map), text).toMatch(/^maps\.app\.goo\.gl(\/|$)/);
    if (link?.type === "geo") expect(text).toMatch(/^\s*geo:/i);
    else if (link?.type === "code") {
      // URL writes an https host in small letters, and a bare code is read as one; hence the
      // comparison in capitals.
      expect(placeOf(text.trim()).toUpperCase(), text).toMatch(/^((SERVER|SHORT)\.TEST\/(G\/)?)?[\w-]+$/);
    } else if (link)
      expect(placeOf(text.trim()), text).toMatch(/^(server\.test\/)?join-(cashier|recruiter|face)$/);
    if (map) meant.map++;
    if (link) meant[link.type]++;
  }
  // Enough of them still said something.
  expect(Math.min(meant.cashier_invite, meant.face_open, meant.code, meant.geo, meant.map)).toBeGreaterThan(
    50,
  );
});

test("the clipboard is looked at once per installation, also when it cannot be read", async () => {
  // The code is found in the middle of a sentence and comes back in capitals.
  const text = vi.spyOn(clipboard, "getText").mockResolvedValue("Try it! https://short.test/g/nok-123 :)");
  vi.spyOn(clipboard, "hasText").mockResolvedValue(true);
  expect(await codeFromClipboardOnce()).toBe("NOK-123");
  expect(await codeFromClipboardOnce()).toBeNull();
  expect(text).toHaveBeenCalledTimes(1);
});

// In both texts our host is there, but once as the end of a longer name and once within another
// address's query.
test.each(["notshort.test/Ab3def", "https://other.test/?to=short.test/Ab3def"])(
  "a copied %s is no link of ours",
  async (text) => {
    vi.spyOn(clipboard, "getText").mockResolvedValue(text);
    vi.spyOn(clipboard, "hasText").mockResolvedValue(true);
    await set(KEYS.clipChecked, "");
    expect(await codeFromClipboardOnce()).toBeNull();
  },
);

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
  // A claim that succeeded wins over its reason, so the fourth is "ok" in spite of "self". Errors
  // and reasons that are not known, and no reply at all, give "net".
  expect(words).toEqual(["net", "bad", "net", "ok", "self", "old", "taken", "net"]);
  expect(["", "/a", "b"].map(publicUrl)).toEqual([
    "https://server.test",
    "https://server.test/a",
    "https://server.test/b",
  ]);
});
