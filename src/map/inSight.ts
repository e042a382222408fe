// Whether the user can see the map: what it shows to nobody was not seen.
import { createState } from "../core/state/state";
import { appState } from "../platform/appState";

/** Neither a screen, the menu, the search nor a question lies over it, as the screen was told. */
export const isClear = createState(true);

export const isInSight = (): boolean => appState.current() === "active" && isClear.read();
