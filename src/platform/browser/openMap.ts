// The browser's map from its making to its first whole frame. The app may have it opened before there is a view
// for it, because its tiles take longest: the first view then takes it over.
import * as gl from "maplibre-gl";
import type { FirstSight, StyleDocument } from "../MapView.types";
import { heldBack, withSamples } from "./heldBack";
import { bareGround, ONE_LETTER_OF_EACH } from "./mapLook";
import { throughThePage } from "./mapTiles";
import { retryTiles } from "./retryTiles";

/** It never leans so far back that the sky comes into sight. */
const PITCH_MAX = 60;

export interface OpenedMap {
  map: gl.Map;
  /** Something can be added. */
  styled: Promise<unknown>;
  /** Shows it, whole or not. */
  show(): void;
  end(): void;
}

function leaveOutSky({ painter }: gl.Map): void {
  const draw = painter.render;
  painter.render = (style, camera, helper, data) =>
    draw.call(painter, style, camera, helper, { ...data, sky: undefined });
}

export function openMap(
  container: HTMLElement,
  ground: StyleDocument,
  { initialView, contentInset }: Omit<FirstSight, "ground">,
): OpenedMap {
  const { center, zoom, bearing = 0, pitch = 0 } = initialView;
  const map = new gl.Map({
    container,
    style: withSamples(bareGround(ground), center),
    center: [...center],
    zoom,
    bearing,
    pitch,
    maxPitch: PITCH_MAX,
    attributionControl: false,
    transformRequest: throughThePage,
    validateStyle: __DEV__,
  });
  const { top = 0, bottom = 0 } = contentInset;
  map.setPadding({ top, bottom, left: 0, right: 0 });
  map.on("error", ({ error }) => {
    console.warn(error.message);
    // Only a frame tells the map that it waits for nothing more.
    map.triggerRepaint();
  });
  leaveOutSky(map);
  const endRetries = retryTiles(map);
  const styled = map.once("style.load");
  // Asked for by all tiles, which cannot be drawn before. What fails here is asked for again by them.
  styled.then(() => map.style.glyphManager.getGlyphs(ONE_LETTER_OF_EACH)).catch(() => {});
  return {
    map,
    styled,
    show: heldBack(map),
    end() {
      endRetries();
      map.remove();
    },
  };
}

let ahead: (OpenedMap & { ground: StyleDocument; box: HTMLElement }) | null = null;
let isTaken = false;

export function openAhead({ ground, ...sight }: FirstSight): void {
  if (ahead || isTaken) return;
  const box = document.createElement("div");
  Object.assign(box.style, { position: "absolute", inset: "0", overflow: "hidden" });
  document.body.prepend(box);
  ahead = { ...openMap(box, ground, sight), ground, box };
}

/** The map that was opened ahead, for the first view that asks, if it shows this ground. */
export function takeOpened(container: HTMLElement, { ground, ...sight }: FirstSight): OpenedMap | null {
  const its = ahead;
  ahead = null;
  isTaken = true;
  if (!its) return null;
  if (its.ground !== ground) {
    its.end();
    its.box.remove();
    return null;
  }
  container.append(its.box);
  const { center, ...view } = sight.initialView;
  const { top = 0, bottom = 0 } = sight.contentInset;
  its.map.jumpTo({ ...view, center: [...center], padding: { top, bottom, left: 0, right: 0 } });
  its.map.triggerRepaint();
  return its;
}
