// Things that lie at one position each, found by id, by distance and by box. They may change.
import { type Box, bearingDeg, boxAround, distanceM, type LatLon } from "./geo.ts";
import { Grid } from "./grid.ts";

/** A thing with where it lies as seen from the position that was asked about. */
export type Near<T> = T & { distanceM: number; bearingDeg: number };

const boxOf = ({ lat, lon }: LatLon): Box => ({ s: lat, n: lat, w: lon, e: lon });
const all = () => true;

export class Spots<T extends LatLon & { id: string }> {
  private readonly known = new Map<string, T>();
  private readonly grid = new Grid<T>();

  constructor(items: Iterable<T>) {
    for (const item of items) this.put(item);
  }

  get(id: string): T | null {
    return this.known.get(id) ?? null;
  }

  where(fits: (item: T) => boolean): T[] {
    return [...this.known.values()].filter(fits);
  }

  /** Nearest first. */
  near(lat: number, lon: number, radiusM: number, fits: (item: T) => boolean = all): Near<T>[] {
    const out: Near<T>[] = [];
    for (const item of this.grid.in(boxAround(lat, lon, radiusM))) {
      const awayM = distanceM(lat, lon, item.lat, item.lon);
      if (awayM <= radiusM && fits(item))
        out.push({ ...item, distanceM: awayM, bearingDeg: bearingDeg(lat, lon, item.lat, item.lon) });
    }
    return out.sort((a, b) => a.distanceM - b.distanceM);
  }

  in(box: Box, fits: (item: T) => boolean = all): T[] {
    return this.grid
      .in(box)
      .filter((i) => i.lat >= box.s && i.lat <= box.n && i.lon >= box.w && i.lon <= box.e && fits(i));
  }

  /** Adds it, or puts it in the place of the one with its id. */
  put(item: T): void {
    this.remove(item.id);
    this.known.set(item.id, item);
    this.grid.add(item, boxOf(item));
  }

  remove(id: string): void {
    const item = this.known.get(id);
    if (!item) return;
    this.known.delete(id);
    this.grid.delete(item, boxOf(item));
  }
}
