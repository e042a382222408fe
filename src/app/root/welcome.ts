// Whether the welcome flow is due at this start, and what is remembered when it ends.
import { KEYS } from "../../core/config";
import { createState } from "../../core/state";
import { getFlag, setFlag } from "../../core/stored";

export interface Welcome {
  splash: boolean;
  /** The first run: its slides, and the question about the location. */
  onb: boolean;
  /** The day's story cards. */
  again: boolean;
  isOn: boolean;
}

/** Null until the store was asked. */
const state = createState<Welcome | null>(null);
export const { read, onChange } = state;

export async function loadWelcome(): Promise<void> {
  const splash = await getFlag(KEYS.splash);
  const onbDone = await getFlag(KEYS.onbDone);
  const stories = await getFlag(KEYS.storiesEnabled, true);
  state.set({ splash, onb: !onbDone, again: stories && onbDone, isOn: splash || !onbDone || stories });
}

/** Shows the slides once more. */
export const replayWelcome = (): void => state.set({ splash: false, onb: true, again: true, isOn: true });

export async function endWelcome(): Promise<void> {
  const { splash = false, onb = false } = read() ?? {};
  state.set({ splash: false, onb: false, again: false, isOn: false });
  if (onb) void setFlag(KEYS.onbDone, true);
  if (splash && !(await getFlag(KEYS.splashPinned))) await setFlag(KEYS.splash, false);
  if (!(await getFlag(KEYS.storiesPinned))) await setFlag(KEYS.storiesEnabled, false);
}
