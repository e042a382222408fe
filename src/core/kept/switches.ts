// Every switch that the phone keeps, with what counts until the user touches it. All who show or follow one listen
// to its `source`, so nobody has to tell them of a change.
import { KEYS } from "../config";
import { storedFlag } from "./stored";

export const switches = {
  /** What greets the user at a start. One that is pinned was chosen, and does not switch itself off. */
  splash: storedFlag(KEYS.splash),
  splashPinned: storedFlag(KEYS.splashPinned),
  stories: storedFlag(KEYS.storiesEnabled, true),
  storiesPinned: storedFlag(KEYS.storiesPinned),
  /** The first run is over. */
  onbDone: storedFlag(KEYS.onbDone),
  /** A trip begins by itself. */
  autostart: storedFlag(KEYS.autostart, true),
  /** Nobody is suggested in the feed. */
  sugOff: storedFlag(KEYS.sugOff),
  // The map's
  traffic: storedFlag(KEYS.traffic),
  pitch3d: storedFlag(KEYS.pitch3d),
  autoZoom: storedFlag(KEYS.autozoom, true),
  toilets: storedFlag(KEYS.toiletsLayer),
  /** Without names in Thai letters alone. */
  readable: storedFlag(KEYS.readable),
  hazardsOnly: storedFlag(KEYS.repHazardsOnly),
};
