// Map styles with their tiles and letters, and pictures of the region for pages without a real map, in
// squares: /dev-map/day/14/12826/7614.png is the ground, and /dev-map/day/en/14/12826/7614.png the names
// that lie over it.
import { join } from "node:path";
import { renderAsync } from "@resvg/resvg-js";
import { glyphRange } from "../map/glyphs.ts";
import { mapStyle } from "../map/style.ts";
import { vectorTile } from "../map/vectorTiles.ts";
import { type Call, type Operations, Reply } from "../operation.ts";
import { langOf } from "../query.ts";
import { groundTile, isLookName, nameTile } from "../region/tile.ts";

const FONT = join(import.meta.dirname, "../../assets/fonts/Manrope_700Bold.ttf");
/** Screens of phones are at least this fine. */
const PX_PER_POINT = 2;
const PATH = /^(\w+)\/(?:(\w\w)\/)?(\d\d)\/(\d+)\/(\d+)\.png$/;

const drawn = new Map<string, Promise<Buffer>>();

async function draw(svg: string): Promise<Buffer> {
  const picture = await renderAsync(svg, {
    // To look through the system's fonts would take longer than the drawing.
    font: { fontFiles: [FONT], loadSystemFonts: false },
    fitTo: { mode: "zoom", value: PX_PER_POINT },
  });
  return picture.asPng();
}

const notFound = () => new Reply(404, { error: "not_found" });

/** What is made of a few numbers in its address: null when those are others. */
const made = (content: Uint8Array | null, type: string) =>
  content ? new Reply(200, content, type) : notFound();

const styleReply = (name: string, headers: Call["headers"]) =>
  mapStyle(name, `http://${headers.host}`) ?? notFound();

export const map = {
  "GET /ostyle/": ({ rest, headers }) => styleReply(rest.replace(/\.json$/, ""), headers),
  "GET /mtile/maps/": ({ rest, headers }) => styleReply(rest.replace(/\/style\.json$/, ""), headers),
  "GET /ofont/": ({ rest }) => {
    const [fonts = "", range = ""] = rest.replace(/\.pbf$/, "").split("/");
    return made(glyphRange(fonts.split(",")[0] ?? "", range), "application/x-protobuf");
  },
  "GET /tiles/": ({ rest }) => {
    const [, zoom, column, row] = /^(\d+)\/(\d+)\/(\d+)\.pbf$/.exec(rest) ?? [];
    const tile = row ? vectorTile(Number(zoom), Number(column), Number(row)) : null;
    return made(tile, "application/x-protobuf");
  },
  "GET /dev-map/": async ({ rest }) => {
    const [, look = "", lang, zoom, column, row] = PATH.exec(rest) ?? [];
    if (!isLookName(look)) return notFound();
    const numbers = { zoom: Number(zoom), column: Number(column), row: Number(row) };
    let picture = drawn.get(rest);
    if (!picture) {
      picture = lang ? draw(nameTile(look, langOf(lang), numbers)) : draw(groundTile(look, numbers));
      drawn.set(rest, picture);
    }
    return new Reply(200, await picture, "image/png");
  },
} satisfies Operations;
