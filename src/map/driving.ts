import { createState } from "../core/state";

/** Whether a trip runs, as the screen was told. */
export const isDriving = createState(false);
