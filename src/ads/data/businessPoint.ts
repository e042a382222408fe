// What the ad cabinet reads of the user's business: where it lies, and that its record changed.

import type { LatLon } from "../../core/here/position";
import { createState } from "../../core/state/state";
import { createAccountState } from "../../core/who/accountState";

export const businessPoint = createAccountState<LatLon | null>(null);

const changes = createState(0);
/** Counts the saves of the business: what is shown of campaigns may no longer be true. */
export const businessChanges = { read: changes.read, onChange: changes.onChange };
export const businessChanged = (): void => changes.set(changes.read() + 1);
