import { useSyncExternalStore } from "react";

/** A `Source`, or anything else that can be read and tells when it changed. */
interface Readable<T> {
  read(): T;
  onChange(listener: () => void): () => void;
}

/** The current value of a source; the component is drawn again when it changes. */
export function useSource<T>(source: Readable<T>): T {
  return useSyncExternalStore(source.onChange, source.read, source.read);
}
