// What a region needs to be drawn: its style, the letters of its names, and its tiles.
import type { StyleSpecification } from "maplibre-gl";
import type { PackRequest } from "../mapStore.types";

/** Latin, Cyrillic and what stands between words. The map draws Thai by itself. */
const LETTERS = ["0-255", "256-511", "1024-1279", "8192-8447"];

export interface Part {
  url: string;
  isTile: boolean;
}

function fontsOf({ layers }: StyleSpecification): ReadonlySet<string> {
  const fonts = layers.map((layer) => (layer.type === "symbol" ? layer.layout?.["text-font"] : undefined));
  return new Set(fonts.flatMap((stack) => (Array.isArray(stack) ? [stack.join(",")] : [])));
}

function letters(style: StyleSpecification): Part[] {
  const { glyphs } = style;
  if (!glyphs) return [];
  return [...fontsOf(style)].flatMap((font) =>
    LETTERS.map((range) => ({
      url: glyphs.replace("{fontstack}", encodeURI(font)).replace("{range}", range),
      isTile: false,
    })),
  );
}

function numbersOf(lon: number, lat: number, zoom: number): { column: number; row: number } {
  const count = 2 ** zoom;
  const sine = Math.sin((lat * Math.PI) / 180);
  const within = (place: number) => Math.min(count - 1, Math.max(0, Math.floor(place * count)));
  return {
    column: within((lon + 180) / 360),
    row: within(0.5 - Math.log((1 + sine) / (1 - sine)) / (4 * Math.PI)),
  };
}

/** Closer views than a source has are made of its closest tiles. */
function* tiles(style: StyleSpecification, { bounds, minZoom, maxZoom }: PackRequest): Generator<Part> {
  const [west, south, east, north] = bounds;
  for (const source of Object.values(style.sources)) {
    const template = "tiles" in source ? source.tiles?.[0] : undefined;
    if (!template) continue;
    const { minzoom = 0, maxzoom = 22 } = source as { minzoom?: number; maxzoom?: number };
    const last = Math.min(maxZoom, maxzoom);
    for (let zoom = Math.min(last, Math.max(minZoom, minzoom)); zoom <= last; zoom++) {
      const from = numbersOf(west, north, zoom);
      const to = numbersOf(east, south, zoom);
      for (let column = from.column; column <= to.column; column++)
        for (let row = from.row; row <= to.row; row++) {
          const numbers: Record<string, number> = { z: zoom, x: column, y: row };
          yield { url: template.replace(/\{([zxy])\}/g, (_, name) => String(numbers[name])), isTile: true };
        }
    }
  }
}

/** The far views come first. */
export const partsOf = (style: StyleSpecification, request: PackRequest): Part[] => [
  ...letters(style),
  ...tiles(style, request),
];
