// Two quick touches at one place are one thought. What came up there after the first was not seen yet when the
// finger came down again, so the second is not for it: neither another button, nor the map beneath.
import type { GestureResponderEvent } from "react-native";
import { touchTime } from "../../platform/touchTime";

/** Long enough for a map that waits whether another touch follows. */
const UNSEEN_MS = 600;
const APART = 24;

interface Place {
  x: number;
  y: number;
}

let last: Place & { answeredMs: number; by: unknown } = { x: 0, y: 0, answeredMs: Number.NaN, by: null };

const isSecond = ({ x, y }: Place, atMs: number): boolean =>
  atMs - last.answeredMs < UNSEEN_MS && Math.hypot(x - last.x, y - last.y) < APART;

/** Whether a press is meant for the control that is told of it; `control` is anything of its own that lasts. */
export function isMeant(event: Pick<GestureResponderEvent, "nativeEvent">, control: unknown): boolean {
  const { pageX: x, pageY: y } = event.nativeEvent;
  if (control !== last.by && isSecond({ x, y }, touchTime.of(event))) return false;
  last = { x, y, answeredMs: touchTime.now(), by: control };
  return true;
}

/** Whether a touch that something else than a control hears of now is the second of two, the first on a control. */
export function isSecondTouch(place: Place): boolean {
  if (isSecond(place, touchTime.now())) return true;
  // What follows is no longer the second after the control's.
  last.answeredMs = Number.NaN;
  return false;
}
