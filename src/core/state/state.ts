// State that lives outside React: it has one owner, who replaces it whole; everybody else reads it
// and hears of changes. Screens connect to it with `useSource`.
import { createListeners } from "./listeners";

/** What a screen or another module may do with somebody else's state. */
export interface Source<T> {
  read(): T;
  /** Gives the function that ends it. */
  onChange(listener: (value: T) => void): () => void;
}

/** A `Source`, or anything else that can be read and tells when it changed. */
export interface Readable<T> {
  read(): T;
  onChange(listener: () => void): () => void;
}

export interface State<T> extends Source<T> {
  /** Replaces the state, then tells the listeners; the same value again tells nobody. */
  set(next: T): void;
}

export function createState<T>(initial: T, onError?: (error: unknown) => void): State<T> {
  let value = initial;
  const listeners = createListeners<T>(onError);
  return {
    read: () => value,
    onChange: listeners.add,
    set(next) {
      if (Object.is(next, value)) return;
      value = next;
      listeners.tell(next);
    },
  };
}

/** Replaces some fields of a state. Where all of them are so already, nobody is told. */
export function setFields<T extends object>(state: State<T>, fields: Partial<T>): void {
  const now = state.read();
  const isNew = Object.entries(fields).some(([name, value]) => !Object.is(value, now[name as keyof T]));
  if (isNew) state.set({ ...now, ...fields });
}
