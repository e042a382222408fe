/*
 * Checks the way of a picture from the gallery to the upload: shrinking, reading the camera's
 * notes and sending several in a row. The encoder is replaced by a spy that returns byte arrays of
 * a chosen length, because only their length decides whether a step is accepted. The last test
 * goes through the web gallery's test controls instead, so that the notes are read from real file
 * bytes.
 */
import { expect, test, vi } from "vitest";
import { galleryControls } from "../platform/gallery.web";
import { pictureEncoder } from "../platform/pictureEncoder";
import { exifMeta } from "./exifMeta";
import { pickPhotos, sendPhotos } from "./sendPhotos";
import { shrink } from "./shrink";

/**
 * Equals the limit in `shrink`, 1,536,000 bytes: exactly this much still passes, one byte more
 * does not.
 */
const LIGHT = 1500 * 1024;

// Each row gives the picked size, the weight of each encoded result and the calls expected. The
// longest side alone is limited: 3000 by 4000 is asked for at height 1600, and at 1280 once the
// first result is a byte too heavy. A null size leaves the picture's own.
test.each([
  ["a landscape", [4000, 3000], [LIGHT], [[{ width: 1600 }, 0.82]]],
  [
    "an upright one, too heavy at first",
    [3000, 4000],
    [LIGHT + 1, 9],
    [
      [{ height: 1600 }, 0.82],
      [{ height: 1280 }, 0.7],
    ],
  ],
  ["a small one", [1000, 800], [9], [[null, 0.82]]],
  ["one of unknown size", [null, undefined], [9], [[null, 0.82]]],
] as const)("shrinks %s", async (_, [width, height], weights, tries) => {
  // A copy, since the encoder below takes one weight from it per call.
  const left: number[] = [...weights];
  const encode = vi
    .spyOn(pictureEncoder, "toJpeg")
    .mockImplementation(async () => ({ bytes: new Uint8Array(left.shift() ?? 0), width: 8, height: 6 }));
  expect(await shrink("a", width, height)).toMatchObject({ w: 8, h: 6 });
  // Comparing the whole list of calls also proves that no step was tried after one that was light
  // enough.
  expect(encode.mock.calls).toEqual(tries.map((each) => ["a", ...each]));
});

test("gives up on what stays too heavy, and at once on what is no picture", async () => {
  const encode = vi.spyOn(pictureEncoder, "toJpeg");
  // Holds for both default steps, so they run out and null is left.
  encode.mockResolvedValue({ bytes: new Uint8Array(LIGHT + 1), width: 8, height: 6 });
  expect(await shrink("a", 9, 9)).toBeNull();
  encode.mockClear().mockRejectedValue(new Error("no picture"));
  expect(await shrink("a", 9, 9)).toBeNull();
  // An error ends the loop, since a smaller size would not help with something that cannot be
  // read.
  expect(encode).toHaveBeenCalledOnce();
});

// The first fractions make 7 + 53/60 + 24/3600 = 7.89, negative for the south; the altitude 31/2
// turns to -15.5 by its reference 1. "N" does not make -7.5 positive. With +07:00, 10:20:30 is
// 3:20:30 UTC, and month 4 of `Date.UTC` is May. "+0700" lacks its colon, so the local zone
// counts.
test.each([
  ["nothing", null, {}],
  [
    "fractions south and west, below the sea",
    {
      GPSLatitude: "7/1, 53/1, 2400/100",
      GPSLatitudeRef: "s",
      GPSLongitude: "98",
      GPSLongitudeRef: "W",
      GPSAltitude: "31/2",
      GPSAltitudeRef: 1,
    },
    { lat: -7.89, lon: -98, altM: -15.5 },
  ],
  [
    "a negative number in the north",
    { GPS: { Latitude: -7.5, LatitudeRef: "N", Longitude: 98 } },
    { lat: -7.5, lon: 98 },
  ],
  ["zeros for no fix", { GPSLatitude: 0, GPSLongitude: "0/1" }, {}],
  ["a broken fraction", { GPSLatitude: "7/0", GPSLongitude: 98 }, {}],
  [
    "an instant and a maker",
    { DateTimeOriginal: "2024:05:01 10:20:30", OffsetTimeOriginal: "+07:00", Make: "Acme ", Model: " " },
    { shotAt: Date.UTC(2024, 4, 1, 3, 20, 30), cam: "Acme" },
  ],
  [
    "an offset that is none",
    { DateTime: "2024:05:01 10:20:30", OffsetTime: "+0700" },
    { shotAt: new Date(2024, 4, 1, 10, 20, 30).getTime() },
  ],
  ["a date that is none", { DateTime: "2024:13:41 10:20:30" }, {}],
])("reads from a camera's notes: %s", (_, exif, expected) => {
  // The height of 0 stands for an unknown one and comes out as null.
  expect(exifMeta(exif, 8, 0)).toEqual({ ow: 8, oh: null, ...expected });
});

test("sends one after another, passes over what failed and stops where nothing more is taken", async () => {
  const encode = vi.spyOn(pictureEncoder, "toJpeg");
  encode.mockImplementation(async (uri) => {
    if (uri === "text") throw new Error("no picture");
    return { bytes: new Uint8Array(1), width: 8, height: 6 };
  });
  // Named after their fates: "text" cannot be encoded, "lost" fails in the upload, "full" meets
  // the refusal that ends the run.
  const photos = ["text", "lost", "sent", "full", "later"].map((uri) => ({ uri, width: 8, height: 6 }));
  const sent: string[] = [];
  const replies = await sendPhotos(photos, {
    last: ["quota"],
    async upload(_small, { ow }, { uri }) {
      // Noted before the answer, so the list shows each attempt, also a refused one.
      sent.push(`${uri} ${ow}`);
      return uri === "sent" ? { id: "p1" } : { error: uri === "full" ? "quota" : "net" };
    },
  });
  // Four replies for five photos: "quota" is listed in `last`, so "later" gets none. "text" has a
  // reply but was never uploaded.
  expect(replies).toEqual([{ error: "too_big" }, { error: "net" }, { id: "p1" }, { error: "quota" }]);
  expect(sent).toEqual(["lost 8", "sent 8", "full 8"]);
});

/** The beginning of a picture from a phone, up to where its pixels would come. */
const FROM_A_PHONE =
  "/9j/4QFARXhpZgAATU0AKgAAAAgABgEPAAIAAAAFAAAAVgEQAAIAAAAIAAAAXAESAAMAAAABAAYAAAEyAAIAAAAUAAAAZIdpAAQA" +
  "AAABAAAAeIglAAQAAAABAAAAsgAAAABBY21lAABQaG9uZSA3ADIwMjQ6MDU6MDEgMTA6MjA6MzEAAAKQAwACAAAAFAAAAJaQEQAC" +
  "AAAABwAAAKoAAAAAMjAyNDowNTowMSAxMDoyMDozMAArMDc6MDAAAAAGAAEAAgAAAAJTAAAAAAIABQAAAAMAAAEAAAMAAgAAAAJF" +
  "AAAAAAQABQAAAAMAAAEYAAUAAQAAAAEAAAAAAAYABQAAAAEAAAEwAAAAAAAAAAcAAAABAAAANQAAAAEAAAlgAAAAZAAAAGIAAAAB" +
  "AAAAEQAAAAEAAAu4AAAAZAAABNIAAABk";

test("reads where and when a phone took its picture", async () => {
  galleryControls.next.push([new Blob([Uint8Array.from(atob(FROM_A_PHONE), (byte) => byte.charCodeAt(0))])]);
  // The empty default lets a pick without pictures fail at the comparison below rather than here.
  const [{ exif } = {}] = await pickPhotos();
  expect(exifMeta(exif)).toMatchObject({
    shotAt: Date.UTC(2024, 4, 1, 3, 20, 30),
    lat: expect.closeTo(-7.89, 6),
    lon: expect.closeTo(98.2917, 4),
    altM: 12.34,
    cam: "Acme Phone 7",
  });
});
