// Whether the welcome flow is due at this start, and what is remembered when it ends.

import { switches } from "../../core/kept/switches";
import { createState } from "../../core/state/state";
import { startOption } from "../../platform/startOption";

interface Welcome {
  splash: boolean;
  /** The first run: its slides, and the question about the location. */
  onb: boolean;
  /** The day's story cards. */
  again: boolean;
  isOn: boolean;
  /** It has asked for the location in this run: nobody else does, or a refusal would be for good. */
  hasAsked: boolean;
}

/** Null until the store was asked. */
const state = createState<Welcome | null>(null);
export const { read, onChange } = state;

/** Tests and developers go straight to the map. */
const isPassedOver = startOption("welcome") === "no";

async function readFlags() {
  const [splash, onbDone, stories] = await Promise.all([
    switches.splash.read(),
    switches.onbDone.read(),
    switches.stories.read(),
  ]);
  return { splash, onbDone, stories, isOn: !isPassedOver && (splash || !onbDone || stories) };
}

/** Whether this start begins with the flow. */
export const isDue = async (): Promise<boolean> => (await readFlags()).isOn;

export async function loadWelcome(): Promise<void> {
  const { splash, onbDone, stories, isOn } = await readFlags();
  state.set({ splash, onb: !onbDone, again: stories && onbDone, isOn, hasAsked: false });
  if (isPassedOver) await remember();
}

/** Shows the slides once more. */
export const replayWelcome = (): void =>
  state.set({ splash: false, onb: true, again: true, isOn: true, hasAsked: read()?.hasAsked ?? false });

export function endWelcome(): void {
  const flow = read();
  if (!flow?.isOn) return;
  state.set({ ...flow, isOn: false, hasAsked: flow.hasAsked || (flow.onb && !flow.again) });
  void remember();
}

/** The stories come once, unless the user wants them at every start. */
async function remember(): Promise<void> {
  await switches.onbDone.write(true);
  if (!(await switches.storiesPinned.read())) await switches.stories.write(false);
}
