// All that the stand-in server knows and is told. Each feature keeps its own part of it, which begins
// anew with every world:
//
//   const savedOf = inWorld(() => new Map<string, Favorite[]>());
//   savedOf(world).get(account.id);

/** Named starting points: a part may look at the name when it is made. */
const SCENES = ["usual", "account-deleted", "busy-market", "no-routes-left", "rain", "update"] as const;
export type Scene = (typeof SCENES)[number];

export interface World {
  readonly scene: Scene;
  /** The time here, by which everything runs out. */
  nowMs(): number;
  /** Sets its clock ahead; without hours it only looks at it. What is due then happens. */
  passTime(hours?: number): void;
  /** For what happens at a time of its own, such as a reminder: looks whether it is due. */
  onTime(check: () => void): void;
}

export function createWorld(name = "usual"): World {
  const scene = SCENES.find((known) => known === name);
  if (!scene) throw new Error(`No such scene: ${name}. There are ${SCENES.join(", ")}`);
  const checks: (() => void)[] = [];
  let aheadMs = 0;
  return {
    scene,
    nowMs: () => Date.now() + aheadMs,
    passTime(hours = 0) {
      aheadMs += hours * 3600_000;
      for (const check of checks) check();
    },
    onTime: (check) => void checks.push(check),
  };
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
