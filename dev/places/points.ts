// The points of interest of a world: the region's, with what people add, change and report gone.
import { points } from "../region/region.ts";
import { Spots } from "../region/spots.ts";
import { inWorld } from "../world.ts";

export const pointsOf = inWorld(() => new Spots(points()));
