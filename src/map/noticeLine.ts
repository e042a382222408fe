import { createPassingText } from "../core/screens/passingText";

const SHOWN_MS = 2500;

/** The map's one line for short notices. */
export const noticeLine = createPassingText(SHOWN_MS);
export const showNotice = noticeLine.show;
