import type { RouteLine } from "../routeState";

/** Whether the driver has to turn round first. */
export function startsWithUturn({ maneuvers }: RouteLine): boolean {
  const first = maneuvers.find(({ type }) => type !== "depart");
  return /uturn/i.test(`${first?.type} ${first?.mod}`);
}
