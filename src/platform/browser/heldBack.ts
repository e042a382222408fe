// Keeps the browser's map from drawing a part of itself at the start. Nobody would look at that, and without a
// graphics card each frame takes up to a tenth of a second, during which nothing can arrive. Such a machine also
// translates the program for each kind of thing when it first draws one. So a sample of each is drawn, unseen,
// while the ground is still on its way.
import type { Map as GlMap, LayerSpecification, StyleSpecification } from "maplibre-gl";
import type { LonLat } from "../MapView.types";

const SAMPLES = "samples";
/** Wide enough to leave something of itself in the tile of the whole world. */
const WIDE_DEG = 0.2;
const COLOUR = "#000";
const LAYERS: readonly LayerSpecification[] = [
  { id: "sample-area", type: "fill", source: SAMPLES, paint: { "fill-color": COLOUR } },
  { id: "sample-line", type: "line", source: SAMPLES, paint: { "line-color": COLOUR } },
  {
    id: "sample-dashes",
    type: "line",
    source: SAMPLES,
    paint: { "line-color": COLOUR, "line-dasharray": [2, 2] },
  },
];

/** The style with samples where the map looks; `heldBack` takes them away again. */
export function withSamples(style: StyleSpecification, [lon, lat]: LonLat): StyleSpecification {
  const corners = [
    [lon, lat],
    [lon + WIDE_DEG, lat],
    [lon, lat + WIDE_DEG],
    [lon, lat],
  ];
  return {
    ...style,
    sources: {
      ...style.sources,
      [SAMPLES]: { type: "geojson", data: { type: "Polygon", coordinates: [corners] }, maxzoom: 0 },
    },
    layers: [...style.layers, ...LAYERS],
  };
}

/** Gives the function that shows the map, whole or not. */
export function heldBack(map: GlMap): () => void {
  const { painter } = map;
  const { style } = map.getCanvas();
  const draw = painter.render;
  style.visibility = "hidden";

  function removeSamples(): void {
    if (!map.getSource(SAMPLES)) return;
    for (const { id } of LAYERS) map.removeLayer(id);
    map.removeSource(SAMPLES);
  }
  painter.render = (...frame) => {
    const samples = map.style.tileManagers[SAMPLES];
    const isDue = samples ? samples.loaded() && samples.getRenderableIds().length > 0 : map.loaded();
    if (!isDue) return;
    draw.apply(painter, frame);
    const { gl } = painter.context;
    // Nobody sees it, so it would be left lying until the next frame.
    if (samples && "fenceSync" in gl) {
      gl.fenceSync(gl.SYNC_GPU_COMMANDS_COMPLETE, 0);
      gl.flush();
    }
    // At once: a frame that shows them is not the first whole one, even if the ground is there.
    removeSamples();
  };
  return () => {
    removeSamples();
    painter.render = draw;
    style.visibility = "";
  };
}
