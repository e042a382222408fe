// Stored values on the screen. Whoever changes one, every screen that shows it is drawn with the new value:
// two switches for the same setting never disagree. A record of `stored` has a `source` of its own.
import { useMemo } from "react";
import { peek } from "./storage";
import { sourceOf } from "./stored";
import { useSource } from "./useSource";

/** Null when there is none, and until it was read. */
export const useStored = (key: string): string | null =>
  useSource(useMemo(() => sourceOf(key, () => peek(key)), [key]));

/** A switch as `getFlag` reads it. */
export function useFlag(key: string, def = false): boolean {
  const text = useStored(key);
  return text === null ? def : text === "1";
}
