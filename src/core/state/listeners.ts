// The one way in which a part of the app tells others that something changed.
import { caught } from "../navlog/record";

export interface Listeners<T = void> {
  /** Held once however often it is added; gives the function that ends it. */
  add(listener: (value: T) => void): () => void;
  /** Calls each listener in the order they came; one that fails does not silence the others. */
  tell(value: T): void;
}

/** `onError` hears of failing listeners; without it the journal does. */
export function createListeners<T = void>(onError = caught("listeners.tell")): Listeners<T> {
  const all = new Set<(value: T) => void>();
  return {
    add(listener) {
      all.add(listener);
      return () => {
        all.delete(listener);
      };
    },
    tell(value) {
      for (const listener of [...all]) {
        try {
          listener(value);
        } catch (error) {
          onError(error);
        }
      }
    },
  };
}
