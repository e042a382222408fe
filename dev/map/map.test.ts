/*
 * Checks that the map's styles, tiles and letters fit together, by calling their makers directly
 * without a server. Styles and tiles are joined by layer name: what a style wants to draw must
 * turn up in decoded tiles of the region. The other tests bound the size of tiles far out, and the
 * ranges and fonts that have letters.
 */
import { VectorTile } from "@mapbox/vector-tile";
import { PbfReader } from "pbf";
import { expect, test } from "vitest";
import { glyphRange } from "./glyphs.ts";
import { mapStyle } from "./style.ts";
import { vectorTile } from "./vectorTiles.ts";

interface Style {
  layers: { id: string; "source-layer"?: string }[];
}
const layersOf = (zoom: number, column: number, row: number) =>
  new VectorTile(new PbfReader(vectorTile(zoom, column, row))).layers;

test("the tiles over town hold what the styles draw", () => {
  const drawn = new Set(
    (mapStyle("liberty", "", "") as Style).layers.flatMap((layer) => layer["source-layer"] ?? []),
  );
  // The town lies by a river; the sea, the hills and the border are in other squares.
  const town = layersOf(14, 12829, 7614);
  // Spreading takes a layer whole from the last tile that has it. An empty layer cannot hide a
  // filled one, since vectorTile leaves out those without features.
  const around = { ...layersOf(10, 801, 476), ...layersOf(11, 1603, 951), ...town };
  expect([...drawn].filter((layer) => !around[layer]?.length)).toEqual([]);
  expect(town["place"]?.feature(0).properties).toMatchObject({
    class: "city",
    name: "รัตนวารี",
    "name:ru": "Раттанавари",
    "name:en": "Rattanawari",
  });
});

test("far out the map holds little", () => {
  for (const [zoom, column, row] of [
    [0, 0, 0],
    [6, 50, 29],
    [9, 400, 238],
  ] as const)
    expect(vectorTile(zoom, column, row).length).toBeLessThan(60_000);
});

test("there are letters for every language of the labels, and none of unknown fonts", () => {
  for (const range of ["0-255", "1024-1279", "3584-3839"])
    expect(glyphRange("Noto Sans Bold", range)?.length).toBeGreaterThan(5000);
  expect(glyphRange("Comic", "0-255")).toBe(null);
  expect(glyphRange("Noto Sans Bold", "7-9")).toBe(null);
});
