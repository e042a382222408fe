import { activateKeepAwakeAsync, deactivateKeepAwake } from "expo-keep-awake";
import { appState } from "./appState";
import type { KeepAwake } from "./keepAwake.types";

const TAG = "trovik";
let turns = 0;

/**
 * The library lights only the window that is there when the first tag comes. The program may outlive it: told
 * to forget the tag first, it lights the new one, too. Without a window there is none to light.
 */
const light = (): void =>
  void deactivateKeepAwake(TAG)
    .then(() => activateKeepAwakeAsync(TAG))
    .catch(() => {});

export const keepAwake: KeepAwake = () => {
  const its = ++turns;
  light();
  // New screens may be built before their window is in front.
  const end = appState.onChange((state) => {
    if (state === "active") light();
  });
  return () => {
    end();
    // Old screens may go after new ones came.
    if (its === turns) deactivateKeepAwake(TAG).catch(() => {});
  };
};
