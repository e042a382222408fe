// Stored values on the screen. Whoever changes one, every screen that shows it is drawn with the new value:
// two switches for the same setting never disagree.
import { useEffect, useMemo } from "react";
import { get, onChange, peek } from "./storage";
import { useSource } from "./useSource";

/** Null when there is none, and until it was read. */
export function useStored(key: string): string | null {
  useEffect(() => void get(key), [key]);
  const source = useMemo(
    () => ({ read: () => peek(key), onChange: (listener: () => void) => onChange(key, listener) }),
    [key],
  );
  return useSource(source);
}

/** A switch as `getFlag` reads it. */
export function useFlag(key: string, def = false): boolean {
  const text = useStored(key);
  return text === null ? def : text === "1";
}
