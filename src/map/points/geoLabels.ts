// The names of streets, towns and waters that the map draws itself, in the language of its reader.
import { failed } from "../../core/asking/server";
import type { Bounds } from "../../platform/MapView.types";
import { type GeoLabel, geoLabels } from "../api";
import { type Box, boxText, widened } from "./mapBox";

const MARGIN = 0.3;
const MOST_DEG = 0.5;

export const roundBox = (bounds: Bounds): Box => widened(bounds, MARGIN);

export interface LabelsFound {
  features: readonly GeoLabel[];
  failed?: true;
}

export async function fetchGeoLabels(
  box: Box,
  lang: string,
  zoom: number,
  limit = 600,
): Promise<LabelsFound> {
  const reply = await geoLabels({ bbox: boxText(box, MOST_DEG), lang, z: Math.round(zoom), limit });
  return failed(reply)
    ? { features: [], failed: true }
    : { features: (reply.features ?? []).slice(0, limit) };
}
