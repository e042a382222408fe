// The one short note over the map: what just happened, or what is in the way.
import { caught } from "../../core/navlog/record";
import { createPassingText } from "../../core/screens/passingText";

const NOTE_MS = 3000;

export const {
  read,
  onChange,
  show: showNote,
  keep: keepNote,
  clear: clearNote,
} = createPassingText(NOTE_MS, caught("kit.note"));
