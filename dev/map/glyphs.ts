// Letters for map labels in the format that maps load them in: each is a small picture whose pixels
// tell how far they are from the outline, so that it stays sharp at any size.
import { readFileSync } from "node:fs";
import opentype, { type Font, type PathCommand } from "opentype.js";
import { PbfWriter } from "pbf";

const FILES: Readonly<Record<string, string>> = {
  "Noto Sans Regular": "Manrope_500Medium.ttf",
  "Noto Sans Bold": "Manrope_700Bold.ttf",
};
/** Fixed by the format, as are the pixels around each letter. */
const SIZE_PX = 24;
const BORDER_PX = 3;
/** So far from the outline, inside and outside together, the distance is told. */
const REACH_PX = 8;
const OUTSIDE_PART = 0.75;
/** Labels are placed as if every font rose this far above its base line. */
const ASCENT_PX = 26;
const CURVE_STEPS = 6;

/** Where it begins and how far it goes. Every pixel of a letter asks for all of them. */
interface Segment {
  x: number;
  y: number;
  dx: number;
  dy: number;
  /** One part of its squared length. */
  part: number;
}

const fonts = new Map<string, Font>();

function fontOf(name: string): Font | null {
  const known = fonts.get(name);
  if (known) return known;
  const file = FILES[name];
  if (!file) return null;
  const bytes = readFileSync(new URL(`../../assets/fonts/${file}`, import.meta.url));
  const font = opentype.parse(bytes.buffer.slice(bytes.byteOffset, bytes.byteOffset + bytes.byteLength));
  fonts.set(name, font);
  return font;
}

/** The outline as straight pieces. */
function segmentsOf(commands: readonly PathCommand[]): Segment[] {
  const out: Segment[] = [];
  let [x, y, startX, startY] = [0, 0, 0, 0];
  const lineTo = (toX: number, toY: number) => {
    const [dx, dy] = [toX - x, toY - y];
    if (dx !== 0 || dy !== 0) out.push({ x, y, dx, dy, part: 1 / (dx * dx + dy * dy) });
    [x, y] = [toX, toY];
  };
  for (const { type, x: toX = startX, y: toY = startY, x1 = 0, y1 = 0, x2 = 0, y2 = 0 } of commands) {
    if (type === "M") [x, y, startX, startY] = [toX, toY, toX, toY];
    else if (type === "L" || type === "Z") lineTo(toX, toY);
    else {
      const [fromX, fromY] = [x, y];
      for (let step = 1; step <= CURVE_STEPS; step++) {
        const t = step / CURVE_STEPS;
        const s = 1 - t;
        if (type === "Q")
          lineTo(s * s * fromX + 2 * s * t * x1 + t * t * toX, s * s * fromY + 2 * s * t * y1 + t * t * toY);
        else
          lineTo(
            s ** 3 * fromX + 3 * s * s * t * x1 + 3 * s * t * t * x2 + t ** 3 * toX,
            s ** 3 * fromY + 3 * s * s * t * y1 + 3 * s * t * t * y2 + t ** 3 * toY,
          );
      }
    }
  }
  return out;
}

/** Below 0 inside the letter. */
function distancePx(segments: readonly Segment[], x: number, y: number): number {
  let nearest = Number.POSITIVE_INFINITY;
  let winding = 0;
  for (const { x: fromX, y: fromY, dx, dy, part } of segments) {
    const toX = x - fromX;
    const toY = y - fromY;
    const along = (toX * dx + toY * dy) * part;
    const t = along < 0 ? 0 : Math.min(1, along);
    const offX = t * dx - toX;
    const offY = t * dy - toY;
    const squared = offX * offX + offY * offY;
    if (squared < nearest) nearest = squared;
    if (toY >= 0 !== toY >= dy && toX < (toY / dy) * dx) winding += dy > 0 ? 1 : -1;
  }
  return Math.sqrt(nearest) * (winding === 0 ? 1 : -1);
}

interface Drawn {
  code: number;
  advance: number;
  left: number;
  top: number;
  width: number;
  height: number;
  picture: Uint8Array;
}

function draw(font: Font, code: number): Drawn | null {
  const letter = String.fromCodePoint(code);
  if (font.charToGlyphIndex(letter) === 0) return null;
  const glyph = font.charToGlyph(letter);
  const advance = Math.round((glyph.advanceWidth * SIZE_PX) / font.unitsPerEm);
  const segments = segmentsOf(glyph.getPath(0, 0, SIZE_PX).commands);
  if (!segments.length)
    return { code, advance, left: 0, top: 0, width: 0, height: 0, picture: new Uint8Array() };
  const xs = segments.flatMap(({ x, dx }) => [x, x + dx]);
  const ys = segments.flatMap(({ y, dy }) => [y, y + dy]);
  const left = Math.floor(Math.min(...xs));
  const upper = Math.floor(Math.min(...ys));
  const width = Math.ceil(Math.max(...xs)) - left;
  const height = Math.ceil(Math.max(...ys)) - upper;
  const across = width + 2 * BORDER_PX;
  const picture = new Uint8Array(across * (height + 2 * BORDER_PX));
  for (let i = 0; i < picture.length; i++) {
    const x = left - BORDER_PX + (i % across) + 0.5;
    const y = upper - BORDER_PX + Math.floor(i / across) + 0.5;
    const part = OUTSIDE_PART - distancePx(segments, x, y) / REACH_PX;
    picture[i] = Math.round(255 * Math.max(0, Math.min(1, part)));
  }
  return { code, advance, left, top: -upper - ASCENT_PX, width, height, picture };
}

const ranges = new Map<string, Uint8Array>();

/** The letters of a range such as "0-255"; null for a font that there is not. */
export function glyphRange(fontName: string, range: string): Uint8Array | null {
  const key = `${fontName} ${range}`;
  const known = ranges.get(key);
  if (known) return known;
  const font = fontOf(fontName);
  const [first, last] = range.split("-").map(Number);
  if (!font || first === undefined || last !== first + 255) return null;
  const file = new PbfWriter();
  file.writeMessage(
    1,
    (_, stack) => {
      stack.writeStringField(1, fontName);
      stack.writeStringField(2, range);
      for (let code = first; code <= last; code++) {
        const drawn = draw(font, code);
        if (drawn) stack.writeMessage(3, writeGlyph, drawn);
      }
    },
    null,
  );
  const bytes = file.finish();
  ranges.set(key, bytes);
  return bytes;
}

function writeGlyph({ code, advance, left, top, width, height, picture }: Drawn, out: PbfWriter): void {
  out.writeVarintField(1, code);
  if (picture.length) out.writeBytesField(2, picture);
  out.writeVarintField(3, width);
  out.writeVarintField(4, height);
  out.writeSVarintField(5, left);
  out.writeSVarintField(6, top);
  out.writeVarintField(7, advance);
}
