/*
 * Draws the path of `qrPath` as a picture and lets a QR reader decode it, so that the text has to
 * survive the whole way.
 */
import { Resvg } from "@resvg/resvg-js";
import jsQR from "jsqr";
import { expect, test } from "vitest";
import { qrPath } from "./qrPath";

test.each([
  ["a short code", "7F3K", 21],
  ["an address", "https://api.trovik.example/app?partner=u-1", 29],
  ["other letters", "หาดมุก", 25],
])("a camera reads %s", (_, text, modules) => {
  const { width, path } = qrPath(text);
  // The rim adds 4 modules on each side, so 21 become 29, and the first dark run is the corner
  // square's top edge, 7 wide.
  expect([width, path.slice(0, 12)]).toEqual([modules + 8, "M4 4h7v1h-7z"]);
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${width}"><path fill="#fff" d="M0 0h${width}v${width}h-${width}z"/><path d="${path}"/></svg>`;
  const picture = new Resvg(svg, { fitTo: { mode: "width", value: width * 4 } }).render();
  const read = jsQR(new Uint8ClampedArray(picture.pixels), picture.width, picture.height);
  expect(read && new TextDecoder().decode(new Uint8Array(read.binaryData))).toBe(text);
});
