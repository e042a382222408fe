// Keeps the browser's map from drawing a part of itself at the start. Nobody would look at that, and without a
// graphics card each frame takes up to a tenth of a second, during which nothing can arrive.
import type { Map as GlMap } from "maplibre-gl";

/** Gives the function that shows the map, whole or not. */
export function heldBack(map: GlMap): () => void {
  const { painter } = map;
  const { style } = map.getCanvas();
  const draw = painter.render;
  style.visibility = "hidden";
  let isWarm = false;
  painter.render = (...frame) => {
    // One frame as soon as there is a tile: it prepares most of what the first whole one needs.
    const warmsUp =
      !isWarm && Object.values(map.style.tileManagers).some((tiles) => tiles.getRenderableIds().length);
    isWarm ||= warmsUp;
    if (warmsUp || map.loaded()) draw.apply(painter, frame);
  };
  return () => {
    painter.render = draw;
    style.visibility = "";
  };
}
