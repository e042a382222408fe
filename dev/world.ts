// All that the stand-in server knows and is told. Each feature keeps its own part of it, which begins
// anew with every world:
//
//   const savedOf = inWorld(() => new Map<string, Favorite[]>());
//   savedOf(world).get(account.id);

/** Named starting points: a part may look at the name when it is made. */
const SCENES = ["usual", "account-deleted", "busy-feed", "no-routes-left", "rain", "update"] as const;
export type Scene = (typeof SCENES)[number];

export interface World {
  readonly scene: Scene;
  /** How far its clock goes ahead of the machine's. */
  aheadMs: number;
  /** The time here, by which everything runs out. */
  nowMs(): number;
}

export function createWorld(name = "usual"): World {
  const scene = SCENES.find((known) => known === name);
  if (!scene) throw new Error(`No such scene: ${name}. There are ${SCENES.join(", ")}`);
  const world: World = { scene, aheadMs: 0, nowMs: () => Date.now() + world.aheadMs };
  return world;
}

/** Makes a part when it is first asked for. */
export function inWorld<T extends object>(make: (world: World) => T): (world: World) => T {
  const parts = new WeakMap<World, T>();
  return (world) => {
    const part = parts.get(world) ?? make(world);
    parts.set(world, part);
    return part;
  };
}
