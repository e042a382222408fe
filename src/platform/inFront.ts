// Screens draw only while the app is in front. A phone keeps whatever they draw at other times, a whole route at
// each position, and makes up for all of it on the app's return: after an hour's drive that takes more memory and
// time than it has.
import { useCallback, useSyncExternalStore } from "react";
import { appState } from "./appState";

/** Who has missed a change. */
const behind = new Set<() => void>();
let isFollowing = false;

function catchUp(): void {
  if (appState.current() !== "active") return;
  const all = [...behind];
  behind.clear();
  for (const tell of all) tell();
}

type OnChange = (listener: () => void) => () => void;

/** Tells of changes while the app is in front; what came meanwhile is told once, on its return. */
export function onChangeInFront(onChange: OnChange, listener: () => void): () => void {
  const end = onChange(() => {
    if (appState.current() === "active") return listener();
    if (!isFollowing) appState.onChange(catchUp);
    isFollowing = true;
    behind.add(listener);
  });
  return () => {
    end();
    behind.delete(listener);
  };
}

/** What `read` gives. The component is drawn again when that is another value, and the app is in front. */
export function useInFront<T>(onChange: OnChange, read: () => T): T {
  const follow = useCallback((listener: () => void) => onChangeInFront(onChange, listener), [onChange]);
  return useSyncExternalStore(follow, read, read);
}
