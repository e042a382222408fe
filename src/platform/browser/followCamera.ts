// Lets the browser's map follow the car as a phone's does: the centre glides with the car, while zoom,
// direction and pitch go their own ways to where they were sent. Each frame sets all of it at once.
import type { Map as GlMap } from "maplibre-gl";
import type { Place } from "../glide";
import type { CameraMove } from "../MapView.types";

/** What comes at once elsewhere comes softly while the map follows: nothing jumps under a driver's eyes. */
const SOFT_MS = 450;
const CATCH_UP_MS = 500;

interface Way {
  from: number;
  by: number;
  sinceMs: number;
  durationMs: number;
}

const eased = (t: number): number => (t < 0.5 ? 2 * t * t : 1 - (2 - 2 * t) ** 2 / 2);
const doneBy = ({ sinceMs, durationMs }: Way, nowMs: number): number =>
  durationMs <= 0 ? 1 : Math.min(1, Math.max(0, (nowMs - sinceMs) / durationMs));
const on = (way: Way, nowMs: number): number => way.from + way.by * eased(doneBy(way, nowMs));
const shortWay = (from: number, to: number): number => ((((to - from) % 360) + 540) % 360) - 180;

/** Marks the events of moves made here. */
export const BY_FOLLOWING = { byFollowing: true };

const KEYS = ["zoom", "bearing", "pitch", "top", "bottom"] as const;
type Key = (typeof KEYS)[number];

export function createFollowCamera(map: GlMap) {
  const ways: Partial<Record<Key, Way>> = {};
  /** From the car to the camera's centre, when following began. */
  let behind: (Place & { sinceMs: number }) | null = null;
  let shown: Place | null = null;
  let isOn = false;

  const now = (key: Key): number => {
    if (key === "zoom") return map.getZoom();
    if (key === "bearing") return map.getBearing();
    return key === "pitch" ? map.getPitch() : (map.getPadding()[key] ?? 0);
  };

  function send(key: Key, to: number | undefined, durationMs: number): void {
    if (to === undefined) return;
    const from = now(key);
    ways[key] = {
      from,
      by: key === "bearing" ? shortWay(from, to) : to - from,
      sinceMs: performance.now(),
      durationMs: durationMs || SOFT_MS,
    };
  }

  const isMoving = (): boolean => isOn && (behind !== null || KEYS.some((key) => ways[key] !== undefined));

  return {
    isOn: () => isOn,
    /** `softly`: from wherever the map is now. */
    start(car: Place | null, softly: boolean): void {
      isOn = true;
      shown = null;
      const { lat, lng } = map.getCenter();
      behind = car && softly ? { lat: lat - car.lat, lon: lng - car.lon, sinceMs: performance.now() } : null;
    },
    stop(): void {
      isOn = false;
      for (const key of KEYS) delete ways[key];
    },
    send({ zoom, bearing, pitch, durationMs }: CameraMove): void {
      send("zoom", zoom, durationMs);
      send("bearing", bearing, durationMs);
      send("pitch", pitch, durationMs);
    },
    inset(top: number, bottom: number): void {
      send("top", top, SOFT_MS);
      send("bottom", bottom, SOFT_MS);
    },
    isMoving,
    /** Moves the camera to where it belongs now. Where it is there already, the map draws nothing. */
    frame(car: Place, nowMs: number): void {
      const center = { ...car };
      if (!isMoving() && car.lat === shown?.lat && car.lon === shown.lon) return;
      if (behind) {
        const left = 1 - eased(Math.min(1, (nowMs - behind.sinceMs) / CATCH_UP_MS));
        center.lat += behind.lat * left;
        center.lon += behind.lon * left;
        if (!left) behind = null;
      }
      shown = center;
      const at = (key: Key): number | undefined => {
        const way = ways[key];
        if (!way) return undefined;
        if (doneBy(way, nowMs) === 1) delete ways[key];
        return on(way, nowMs);
      };
      const [zoom, bearing, pitch, top, bottom] = KEYS.map(at);
      map.jumpTo(
        {
          center: [center.lon, center.lat],
          ...(zoom !== undefined && { zoom }),
          ...(bearing !== undefined && { bearing }),
          ...(pitch !== undefined && { pitch }),
          ...((top !== undefined || bottom !== undefined) && {
            padding: { ...map.getPadding(), top: top ?? now("top"), bottom: bottom ?? now("bottom") },
          }),
        },
        BY_FOLLOWING,
      );
    },
  };
}
