// What the app calls of capabilities that are still to come, and what they answer until then. Whoever builds
// one takes its part out of here, and the callers to the real thing.
import type { Source } from "../core/state";

const nothing = (): void => {};

/** A hand-over that never comes. */
const never: Source<number> = { read: () => 0, onChange: () => nothing };
const noText = (): string | null => null;

export const adCabinet = {
  editOpened: never,
  reportOpened: never,
  editedName: noText,
  bumpList: nothing,
};
