// What the app calls of capabilities that are still to come, and what they answer until then. Whoever builds
// one takes its part out of here, and the callers to the real thing.
import type { Source } from "../core/state";

const nothing = (): void => {};
const remover = (): (() => void) => nothing;

/** A hand-over that never comes. */
const never: Source<number> = { read: () => 0, onChange: remover };
const noText = (): string | null => null;

export const driveAds = {
  loadBundle: async (): Promise<void> => {},
  /** Whether an ad takes the place of a point that the guide is about to tell. */
  onPoi: (): boolean => false,
};

export const demoAds = {
  promoOn: (): boolean => false,
  isOwner: (): boolean => false,
  /** Gives what the owner is told. */
  create: async (_place: { gmaps: string }): Promise<{ ok: boolean; msg: string }> => ({
    ok: false,
    msg: "",
  }),
  /** Gives the function that ends it. */
  start: remover,
  onOpen: (_listener: () => void): (() => void) => nothing,
  opened: never,
};

export const adCabinet = {
  editOpened: never,
  reportOpened: never,
  editedName: noText,
  bumpList: nothing,
};
