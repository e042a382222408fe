import type { FirstSight } from "./MapView.types";

/** The phone's map is ready as soon as there is a view for it. */
export function prepareMap(_firstSight: () => Promise<FirstSight | null>): void {}
