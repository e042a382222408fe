// Map styles with their tiles and letters.
import { renderAsync } from "@resvg/resvg-js";
import type { OfflineArea, offlineAreas } from "../../src/map/api.ts";
import { glyphRange } from "../map/glyphs.ts";
import { mapStyle } from "../map/style.ts";
import { TILE_MAX_ZOOM, vectorTile } from "../map/vectorTiles.ts";
import { type Call, type Operations, Reply, type ReplyOf } from "../operation.ts";
import { langOf } from "../query.ts";
import { distanceM, lineBox } from "../region/geo.ts";
import { satelliteTile, type TileNumbers, topoTile, trafficTile } from "../region/overlays.ts";
import * as region from "../region/region.ts";

/** Screens of phones are at least this fine. */
const PX_PER_POINT = 2;
/** Ends the address of a square of the map. */
const NUMBERS = /(\d+)\/(\d+)\/(\d+)\.\w+$/;
const PICTURES_KEPT = 3000;

const drawn = new Map<string, Promise<Buffer>>();

async function draw(svg: string, pxPerPoint: number): Promise<Buffer> {
  const picture = await renderAsync(svg, {
    // To look through the system's fonts would take longer than the drawing.
    font: { loadSystemFonts: false },
    fitTo: { mode: "zoom", value: pxPerPoint },
  });
  return picture.asPng();
}

/** A square of the map as a picture, drawn when it is first asked for. */
async function pictureReply(
  address: string,
  svg: (numbers: TileNumbers) => string,
  pxPerPoint = PX_PER_POINT,
): Promise<Reply> {
  const [, zoom, column, row] = NUMBERS.exec(address) ?? [];
  const numbers = { zoom: Number(zoom), column: Number(column), row: Number(row) };
  let picture = drawn.get(address);
  if (!picture) {
    if (!row) return notFound();
    if (drawn.size >= PICTURES_KEPT) drawn.clear();
    picture = draw(svg(numbers), pxPerPoint);
    drawn.set(address, picture);
  }
  // Without it a browser that is short of memory would ask for the same one again.
  return new Reply(200, await picture, "image/png", { "cache-control": "max-age=60" });
}

const notFound = () => new Reply(404, { error: "not_found" });

/** What is made of a few numbers in its address: null when those are others. */
const made = (content: Uint8Array | null, type: string) =>
  content ? new Reply(200, content, type) : notFound();

const styleReply = (name: string, { headers }: Call, tiles: string) =>
  mapStyle(name, `http://${headers.host}`, tiles) ?? notFound();

const tileReply = ({ rest }: Call) => {
  const [, zoom, column, row] = NUMBERS.exec(rest) ?? [];
  const tile = row ? vectorTile(Number(zoom), Number(column), Number(row)) : null;
  return made(tile, "application/x-protobuf");
};

/** About what a pack's tiles take. */
const BYTES_PER_KM2 = 700;

/** Each province can be taken along. */
function areasOf(lang: region.Lang): OfflineArea[] {
  return region
    .adminAreas()
    .filter(({ level }) => level === "province")
    .map(({ id, name, shapes }) => {
      const boxes = shapes.map(([outline = []]) => lineBox(outline));
      const w = Math.min(...boxes.map((box) => box.w));
      const s = Math.min(...boxes.map((box) => box.s));
      const e = Math.max(...boxes.map((box) => box.e));
      const n = Math.max(...boxes.map((box) => box.n));
      const km2 = (distanceM(s, w, s, e) * distanceM(s, w, n, w)) / 1e6;
      return {
        code: id.replace("province:", ""),
        name: name[lang],
        bounds: [w, s, e, n],
        zmin: 5,
        zmax: TILE_MAX_ZOOM,
        bytes: Math.round(km2 * BYTES_PER_KM2),
        ver: "1",
      };
    });
}

export const map = {
  "GET /svc/offline-areas": ({ query }): ReplyOf<typeof offlineAreas> => ({
    ok: true,
    areas: areasOf(langOf(query.get("lang"))),
  }),
  // Two makers: what a phone keeps of one's tiles is no use to the styles of the other.
  "GET /ostyle/": (call) => styleReply(call.rest.replace(/\.json$/, ""), call, "/tiles"),
  "GET /mtile/maps/": (call) => styleReply(call.rest.replace(/\/style\.json$/, ""), call, "/mtile/tiles/v3"),
  "GET /ofont/": ({ rest }) => {
    const [fonts = "", range = ""] = rest.replace(/\.pbf$/, "").split("/");
    return made(glyphRange(fonts.split(",")[0] ?? "", range), "application/x-protobuf");
  },
  "GET /tiles/": tileReply,
  "GET /mtile/tiles/v3/": tileReply,
  "GET /mtile/tiles/satellite-v2/": ({ rest }) => pictureReply(`satellite/${rest}`, satelliteTile, 1),
  "GET /topo/": ({ rest }) => pictureReply(`topo/${rest}`, topoTile),
  "GET /ttile/traffic/map/4/tile/flow/": ({ rest }) =>
    pictureReply(`flow/${rest}`, (numbers) => trafficTile(rest.startsWith("relative0-dark/"), numbers)),
} satisfies Operations;
