// What has come of the way to this destination: what the driver was told, and what is still awaited. It goes into
// the store with the positions, so that a script context that starts anew, or the other one, says nothing twice.

export interface Progress {
  /** Which prompts of the next maneuver were spoken. */
  readonly near: boolean;
  readonly far: boolean;
  readonly arrived: boolean;
  /** Told that the destination is close. */
  readonly almost: boolean;
  /** The distances left, in kilometres, that were told or need no telling any more. */
  readonly km: readonly number[];
  /** Since when the driver stands near the destination; 0 when not. */
  readonly stopAt: number;
  /** The last warning of speeding. */
  readonly spdAt: number;
  /** The driver wants a road there, or another than the one that leads by a stop, and none was found yet. */
  readonly wantsRoad: boolean;
}

export const NO_PROMPTS = { near: false, far: false };
const NEW_DESTINATION = {
  ...NO_PROMPTS,
  arrived: false,
  almost: false,
  km: [],
  stopAt: 0,
  wantsRoad: false,
};
const MILESTONES_KM = [50, 20, 10, 5, 2, 1];

let progress: Progress = { ...NEW_DESTINATION, spdAt: 0 };

/** @package */
export const readProgress = (): Progress => progress;

/** @package */
export function changeProgress(change: Partial<Progress>): void {
  progress = { ...progress, ...change };
}

/** @package */
export const beginProgress = (): void => changeProgress(NEW_DESTINATION);

/**
 * Distances that never lay before the driver need no telling, and those that were told stay told.
 * @package
 */
export const beginMilestones = (leftKm: number): void =>
  changeProgress({ km: MILESTONES_KM.filter((km) => km >= leftKm || progress.km.includes(km)) });

/**
 * Whether a distance left is due to be told. It and all longer ones then count as told.
 * @package
 */
export function passMilestone(leftKm: number): boolean {
  const passed = MILESTONES_KM.filter((km) => km >= leftKm);
  const isNew = passed.some((km) => !progress.km.includes(km));
  if (isNew) changeProgress({ km: [...new Set([...progress.km, ...passed])].sort((a, b) => a - b) });
  return isNew;
}
