// The names of the map's makers, which the library writes and its own style sheet would place.
import type { Map as GlMap } from "maplibre-gl";
import { AttributionControl } from "maplibre-gl";

export function writeMakers(map: GlMap, container: HTMLElement, at: { bottom: number; left: number }): void {
  const control = new AttributionControl({ compact: false });
  const names = control.onAdd(map);
  Object.assign(names.style, {
    position: "absolute",
    bottom: `${at.bottom}px`,
    left: `${at.left}px`,
    font: "9px sans-serif",
    color: "#333",
    textShadow: "0 0 2px #fff, 0 0 2px #fff",
    pointerEvents: "none",
  });
  const button = names.querySelector("summary");
  if (button) button.style.display = "none";
  // It keeps the last names when there are none any more, and marks them for its style sheet to hide.
  const hideNone = () => {
    names.hidden = names.classList.contains("maplibregl-attrib-empty");
  };
  new MutationObserver(hideNone).observe(names, { attributeFilter: ["class"] });
  hideNone();
  container.append(names);
  map.once("remove", () => control.onRemove());
}
