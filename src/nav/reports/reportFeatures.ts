// Road reports as the map draws them.
import type { Feature, FeatureCollection, LineString, Point } from "geojson";
import { colorOf, labelOf } from "./reportKinds";
import { type RoadReport, roadReports } from "./roadReports";

const flag = (is: boolean): 0 | 1 => (is ? 1 : 0);

/** Whoever taps on a feature finds its report with `at(idx)`, whatever part of the list is shown. */
function places(): (report: RoadReport) => number {
  const idx = new Map(roadReports.read().items.map((report, n) => [report, n]));
  return (report) => idx.get(report) ?? -1;
}

export function toGeoJson(items: readonly RoadReport[]): FeatureCollection<Point> {
  const idxOf = places();
  const features = items.map((report, id): Feature<Point> => {
    const { kind, lat, lon, confirms = 1, src } = report;
    return {
      type: "Feature",
      id,
      geometry: { type: "Point", coordinates: [lon, lat] },
      properties: {
        idx: idxOf(report),
        icon: `rep_${kind}`,
        label: labelOf(kind) + (confirms > 1 ? ` (${confirms})` : ""),
        osm: flag(src === "osm"),
        gov: flag(src === "gov"),
      },
    };
  });
  return { type: "FeatureCollection", features };
}

/** The stretches of road that official notices are about. */
export function govLines(items: readonly RoadReport[]): FeatureCollection<LineString> {
  const idxOf = places();
  const notices = items.filter(({ src, line = [] }) => src === "gov" && line.length > 1);
  const features = notices.map(
    (report, id): Feature<LineString> => ({
      type: "Feature",
      id,
      geometry: { type: "LineString", coordinates: (report.line ?? []).map(([lat, lon]) => [lon, lat]) },
      properties: { idx: idxOf(report), color: colorOf(report.kind) },
    }),
  );
  return { type: "FeatureCollection", features };
}
