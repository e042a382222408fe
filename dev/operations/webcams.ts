// Live cameras of the region, each with a page on which its picture moves.
import type { fetchPoiWebcam, fetchWebcams } from "../../src/places/data/webcams.ts";
import { view } from "../media/pictures.ts";
import type { Call, Operations, ReplyOf } from "../operation.ts";
import { Reply } from "../operation.ts";
import { positionOf } from "../query.ts";
import { distanceM } from "../region/geo.ts";
import { webcams as all, type Webcam } from "../region/region.ts";

const CAMERA_M = 200;

/**
 * Takes the request first and the camera second, so that the result can be passed to `map`. The
 * links use the host that the request named, so they lead back to the address by which the caller
 * came. The id is encoded here and decoded again under "GET /live/".
 */
const recordOf =
  ({ headers }: Call) =>
  ({ id, pointId, cat, name, lat, lon }: Webcam): ReplyOf<typeof fetchPoiWebcam> => ({
    id,
    poi_id: pointId,
    prov: "",
    cat,
    name_ru: name.ru,
    name_en: name.en,
    name_th: name.th,
    lat,
    lon,
    stream_type: "external",
    stream_url: `http://${headers.host}/live/${encodeURIComponent(id)}`,
    source_page: `http://${headers.host}`,
    attribution: "Coast & City Live",
    thumbnail_url: null,
    is_active: 1,
  });

const working = () => all().filter(({ active }) => active);

/**
 * The picture is 115vw wide and sways by 15vw, so its right edge just meets the window's and no
 * black strip shows. The clock stays empty for the first half second, until the interval fires.
 */
const page = (title: string, picture: string): string => `<!doctype html><title>${title}</title>
  <meta name="viewport" content="width=device-width">
  <style>
    body { margin: 0; overflow: hidden; background: #000; color: #fff; font: 700 18px system-ui }
    img { width: 115vw; height: 100vh; object-fit: cover; animation: sway 12s ease-in-out infinite alternate }
    p { position: fixed; top: 16px; left: 16px; margin: 0 }
    @keyframes sway { to { transform: translateX(-15vw) } }
  </style>
  <img src="/ph/${picture}" alt=""><p></p>
  <script>
    setInterval(() => { document.querySelector("p").textContent = "● " + new Date().toLocaleTimeString() }, 500);
  </script>`;

export const webcams = {
  "GET /svc/poi-webcam": (call) => {
    const { query } = call;
    const at = positionOf(query);
    // A request without `poi_id` gives null here; without the null check it would match the first
    // camera that belongs to no point.
    const own = working().find(({ pointId }) => pointId !== null && pointId === query.get("poi_id"));
    const near = (cam: Webcam) => at && distanceM(at.lat, at.lon, cam.lat, cam.lon) <= CAMERA_M;
    // A camera of the point itself wins over one nearby. Otherwise the first in list order within
    // 200 m is taken, which need not be the nearest; without a position none is.
    const cam = own ?? working().find(near);
    return { webcam: cam ? recordOf(call)(cam) : null };
  },
  "GET /svc/webcams": (call): { webcams: ReplyOf<typeof fetchWebcams> } => ({
    webcams: working().map(recordOf(call)),
  }),
  "GET /live/": ({ rest }) => {
    // An unknown id gives -1, at which the list holds nothing, so the reply is a 404. Otherwise
    // the index also chooses the picture.
    const number = working().findIndex(({ id }) => id === decodeURIComponent(rest));
    const cam = working()[number];
    return cam
      ? new Reply(200, page(cam.name.en, view(number)), "text/html; charset=utf-8")
      : new Reply(404, { error: "not_found" });
  },
} satisfies Operations;
