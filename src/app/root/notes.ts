// The one short note over the map: what just happened, or what is in the way.
import { caught } from "../../core/navlog/record";
import { createState } from "../../core/state";

const NOTE_MS = 3000;

const note = createState("", caught("root.note"));
export const { read, onChange } = note;

/** Stays until another note takes its place or the user taps it. */
export const keepNote = (text: string): void => note.set(text);
export const clearNote = (): void => note.set("");

/** Goes by itself, unless another note took its place meanwhile. */
export function showNote(text: string): void {
  note.set(text);
  setTimeout(() => {
    if (note.read() === text) clearNote();
  }, NOTE_MS);
}
