/*
 * Runs two listeners through a change in front, two behind and one after the return, on a
 * hand-made source of changes.
 */
import { expect, test } from "vitest";
import { appStateControls } from "./appState.web";
import { onChangeInFront } from "./inFront";

test("what changes behind other apps is told once, on the return, and to nobody who has gone", () => {
  const listeners = new Set<() => void>();
  const onChange = (listener: () => void) => {
    listeners.add(listener);
    return () => listeners.delete(listener);
  };
  const change = () => {
    for (const tell of listeners) tell();
  };
  const heard: string[] = [];
  // Only the second end function is kept; the first listener stays to the last.
  const [, endSecond] = ["first", "second"].map((name) => onChangeInFront(onChange, () => heard.push(name)));
  change();
  expect(heard.splice(0)).toEqual(["first", "second"]);

  appStateControls.background();
  change();
  change();
  // Ending must also drop the missed change, or the return would still tell it.
  endSecond?.();
  expect(heard).toEqual([]);
  appStateControls.foreground();
  expect(heard.splice(0)).toEqual(["first"]);
  change();
  expect(heard).toEqual(["first"]);
});
