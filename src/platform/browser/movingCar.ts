// Moves the car over the browser's map. Its source holds one place, from which its layers are shifted: with new
// data in every frame the map would also settle all its labels anew in every frame.
import type { Feature, Point } from "geojson";
import { type Map as GlMap, MercatorCoordinate } from "maplibre-gl";
import type { Place } from "../glide";

/** The width of the whole world at zoom 0, in points. */
const WORLD = 512;
/** Farther away its place may lie on a part of the map that is not loaded any more. */
const FARTHEST = 150;
/** The arrow turns in steps too small to be seen. */
const STEP_DEG = 4;

const SHIFTS = { circle: "circle-translate", symbol: "icon-translate" } as const;
const shiftOf = (type: string) => SHIFTS[type as keyof typeof SHIFTS];
interface Stand extends Place {
  heading: number;
}

interface Options {
  source: string;
  layers(): readonly { id: string; type: string }[];
  /** Gives the source its data. */
  feed(data: Feature<Point>): void;
}

export function createMovingCar(map: GlMap, { source, layers, feed }: Options) {
  /** Where the source's data is drawn now, and where it will be once the map has taken it. */
  let stand: Stand | null = null;
  let next: Stand | null = null;
  let place: Place | null = null;

  function shiftFrom({ lat, lon }: Place, to: Place): [number, number] {
    const [a, b] = [
      MercatorCoordinate.fromLngLat([lon, lat]),
      MercatorCoordinate.fromLngLat([to.lon, to.lat]),
    ];
    const scale = WORLD * 2 ** map.getZoom();
    return [(b.x - a.x) * scale, (b.y - a.y) * scale];
  }
  function shift(): void {
    if (!stand || !place) return;
    const by = shiftFrom(stand, place);
    for (const { id, type } of layers())
      if (map.getLayer(id)) map.setPaintProperty(id, shiftOf(type), by, { validate: false });
  }
  map.on("sourcedata", ({ sourceId, isSourceLoaded }) => {
    if (sourceId !== source || !isSourceLoaded || !next) return;
    stand = next;
    next = null;
    shift();
  });

  return {
    /** `isResting`: it will not move on for now. */
    move(to: Place, headingDeg: number, isResting: boolean): void {
      place = to;
      const heading = Math.round(headingDeg / STEP_DEG) * STEP_DEG;
      const awayBy = stand ? Math.hypot(...shiftFrom(stand, to)) : Number.POSITIVE_INFINITY;
      const isOff = awayBy > FARTHEST || (isResting && awayBy > 0) || heading !== stand?.heading;
      if (isOff && !next) {
        next = { ...to, heading };
        const geometry = { type: "Point" as const, coordinates: [to.lon, to.lat] };
        feed({ type: "Feature", geometry, properties: { heading } });
      }
      shift();
    },
    /** After a change of style, which knows nothing of it. */
    shift,
  };
}
