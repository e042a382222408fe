import { useInFront } from "../../platform/inFront";
import type { Readable } from "../state/state";

/**
 * The current value of a source, or what `select` takes of it: the component is drawn again when that is
 * another value than before. So `select` gives something that the source holds, not a new object each time.
 */
export function useSource<T>(source: Readable<T>): T;
export function useSource<T, S>(source: Readable<T>, select: (value: T) => S): S;
export function useSource<T, S>(source: Readable<T>, select?: (value: T) => S): T | S {
  const read = () => (select ? select(source.read()) : source.read());
  return useInFront(source.onChange, read);
}
