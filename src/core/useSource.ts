import { useSyncExternalStore } from "react";
import type { Source } from "./state";

/** The current value of a source; the component is drawn again when it changes. */
export function useSource<T>(source: Source<T>): T {
  return useSyncExternalStore(source.onChange, source.read, source.read);
}
