// What the browser's map shows: a ground, the data on it in its order, and the user above. From one ground to
// the next nothing goes blank: the old one stays until the new one is drawn over it.
import type { GeoJSON } from "geojson";
import type { Map as GlMap, LayerSpecification, SourceSpecification, StyleSpecification } from "maplibre-gl";
import regular from "../../../assets/fonts/Manrope_400Regular.ttf";
import bold from "../../../assets/fonts/Manrope_700Bold.ttf";
import type { DataLayer, MapData } from "../MapView.types";

export interface Look {
  ground: StyleSpecification;
  data: readonly MapData[];
  userLayers: readonly DataLayer[];
}

export const USER = "user";
/** The old ground waits so long for the new one. */
const CHANGE_MAX_MS = 4000;

export const uriOf = (file: unknown): string =>
  typeof file === "string" ? file : String((file as { uri?: string }).uri ?? "");

/** The map draws Thai itself, letter by letter with its marks: its font service cannot. */
const THAI: StyleSpecification["font-faces"] = {
  "Noto Sans Regular": [{ url: uriOf(regular), "unicode-range": ["U+0E00-0E7F"] }],
  "Noto Sans Bold": [{ url: uriOf(bold), "unicode-range": ["U+0E00-0E7F"] }],
};

/** For who wants the map's letters to be there early. */
export const ONE_LETTER_OF_EACH = Object.fromEntries(
  Object.keys(THAI).map((font) => [font, { default: ["1"] }]),
);

/** Two grounds that share the map for a moment must not share names: `mark` stands behind those of one. */
interface Ground {
  style: StyleSpecification;
  mark: "" | "~";
}

type Sources = Record<string, SourceSpecification>;

const marked = ({ style, mark }: Ground): StyleSpecification => ({
  ...style,
  sources: Object.fromEntries(Object.entries(style.sources).map(([id, source]) => [id + mark, source])),
  layers: style.layers.map((layer) => ({
    ...layer,
    id: layer.id + mark,
    ...("source" in layer && { source: layer.source + mark }),
  })) as LayerSpecification[],
});

const withSource = (layers: readonly DataLayer[], source: string): LayerSpecification[] =>
  layers.map((layer) => ({ ...layer, source }) as LayerSpecification);

const hidden = (layer: LayerSpecification): LayerSpecification =>
  layer.type === "background" ? { ...layer, layout: { visibility: "none" } } : layer;

/** The ground alone. Colours that went over slowly from day to night would pass through grey. */
export const bareGround = (ground: StyleSpecification): StyleSpecification => ({
  ...ground,
  "font-faces": THAI,
  transition: { duration: 0, delay: 0 },
});

/** `dataIn`: what the sources of the data show now. */
export function createMapLook(first: Look, dataIn: (source: string) => GeoJSON) {
  let look = first;
  let ground: Ground = { style: first.ground, mark: "" };
  let map: GlMap | null = null;
  /** Ends the change that is under way. */
  let settle: (() => void) | null = null;

  /** With another ground beneath, whose own background then shows through. */
  function composed(above: Ground, { beneath }: { beneath?: Ground } = {}): StyleSpecification {
    const [top, old] = [marked(above), beneath && marked(beneath)];
    const sources: Sources = { ...old?.sources, ...top.sources };
    const layers = old ? [...old.layers, ...top.layers.map(hidden)] : [...top.layers];
    for (const each of look.data) {
      sources[each.id] =
        "tiles" in each
          ? { type: "raster", tiles: [each.tiles], tileSize: each.tileSize }
          : { type: "geojson", data: dataIn(each.id) };
      layers.push(...withSource(each.layers, each.id));
    }
    sources[USER] = { type: "geojson", data: dataIn(USER) };
    layers.push(...withSource(look.userLayers, USER));
    return { ...bareGround(top), sources, layers };
  }

  /** Adds what is missing one by one: a change of style would check each against all the others. */
  function add(its: GlMap, { sources, layers }: StyleSpecification): void {
    const unchecked = { validate: false };
    for (const [id, source] of Object.entries(sources))
      if (!its.getSource(id)) its.style.addSource(id, source, unchecked);
    let above: string | undefined;
    for (const layer of layers.toReversed()) {
      if (!its.getLayer(layer.id)) its.style.addLayer(layer, above, unchecked);
      above = layer.id;
    }
    // These ways in leave it to the caller to tell the map that its style has changed.
    its._update(true);
  }

  function change(next: Look): void {
    look = next;
    if (!map) return;
    settle?.();
    const [shown, old] = [map, ground];
    if (JSON.stringify(old.style.sources) === JSON.stringify(next.ground.sources)) {
      ground = { ...old, style: next.ground };
      shown.setStyle(composed(ground));
      return;
    }
    ground = { style: next.ground, mark: old.mark ? "" : "~" };
    const both = composed(ground, { beneath: old });
    try {
      add(shown, both);
    } catch (error) {
      ground = old;
      shown.setStyle(composed(old));
      throw error;
    }
    shown.setStyle(both);
    const ids = Object.keys(marked(ground).sources);
    const lookAgain = () => {
      if (ids.every((id) => shown.isSourceLoaded(id))) settle?.();
    };
    const timer = setTimeout(() => settle?.(), CHANGE_MAX_MS);
    settle = () => {
      settle = null;
      clearTimeout(timer);
      shown.off("sourcedata", lookAgain);
      shown.setStyle(composed(ground));
    };
    shown.on("sourcedata", lookAgain);
  }

  return {
    /** From now on all of it is shown. */
    open(its: GlMap): void {
      map = its;
      add(map, composed(ground));
      if (look.ground !== ground.style) change(look);
    },
    change,
    end(): void {
      settle = null;
      map = null;
    },
  };
}
