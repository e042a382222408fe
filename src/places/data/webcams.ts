// Live cameras from the server, and from the built-in table when it does not answer or knows none.
import * as v from "valibot";
import { ask } from "../../core/asking/server";
import { onEarth, rowsIfAny, textOrEmpty } from "../../core/checked";
import { findOfflineWebcam, getOfflineWebcams, type WebcamRecord } from "./offlineWebcams";

const orNull = v.fallback(v.nullable(v.string()), null);

export const Webcam: v.GenericSchema<unknown, WebcamRecord> = v.looseObject({
  id: v.string(),
  poi_id: orNull,
  prov: textOrEmpty,
  cat: textOrEmpty,
  name_ru: textOrEmpty,
  name_en: textOrEmpty,
  name_th: textOrEmpty,
  ...onEarth,
  stream_type: textOrEmpty,
  // The browser opens it: nothing but a web page.
  stream_url: v.pipe(v.string(), v.regex(/^https?:\/\//i)),
  source_page: textOrEmpty,
  attribution: textOrEmpty,
  thumbnail_url: orNull,
  is_active: v.fallback(v.number(), 1),
});

/** The camera at a place. */
export async function fetchPoiWebcam(
  poiId?: string | null,
  lat?: number | null,
  lon?: number | null,
  cat?: string | null,
): Promise<WebcamRecord | null> {
  const position = typeof lat === "number" && typeof lon === "number" ? { lat, lon } : {};
  const query = { poi_id: poiId, ...position, cat };
  const reply = await ask(v.object({ webcam: Webcam }), { path: "/svc/poi-webcam", query });
  return reply.webcam ?? findOfflineWebcam(poiId, lat, lon);
}

/** The cameras of an area, or all. */
export async function fetchWebcams(
  prov?: string | null,
  country?: string | null,
): Promise<readonly WebcamRecord[]> {
  const query = { prov, country };
  const reply = await ask(v.object({ webcams: rowsIfAny(Webcam) }), { path: "/svc/webcams", query });
  return reply.webcams?.length ? reply.webcams : getOfflineWebcams(prov, country);
}
