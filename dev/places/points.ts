// The points of interest of a world: the region's, with what people add, change and report gone.
import { adminAt, type Names, type Point, placesNear, points } from "../region/region.ts";
import { Spots } from "../region/spots.ts";
import { inWorld, type World } from "../world.ts";

export const pointsOf = inWorld(() => new Spots(points()));

/** What people write in one language stands for all. */
export const inAll = (text: string): Names => ({ ru: text, en: text, th: text });

export function addPoint(world: World, point: Omit<Point, "address" | "placeId">): void {
  const { lat, lon } = point;
  const place = adminAt(lat, lon).locality ?? placesNear(lat, lon, 50_000)[0];
  pointsOf(world).put({ ...point, address: place?.name ?? inAll(""), placeId: place?.id ?? "" });
}
