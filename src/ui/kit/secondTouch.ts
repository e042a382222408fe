import type { GestureResponderEvent } from "react-native";
import { isWithin } from "../../core/elapsed";

/** Long enough for a map that waits whether another touch follows. */
const DOUBLE_TOUCH_MS = 600;
const APART = 24;

let last = { x: 0, y: 0, atMs: 0 };
let isRepeated = false;

export function notePress({
  nativeEvent: { pageX, pageY },
}: Pick<GestureResponderEvent, "nativeEvent">): void {
  isRepeated = isSecondTouch({ x: pageX, y: pageY });
  last = { x: pageX, y: pageY, atMs: Date.now() };
}

/**
 * Whether a touch on the screen is the second of two quick ones, the first of which pressed a button. It was
 * not meant for what came up there when the button went.
 */
export const isSecondTouch = ({ x, y }: { x: number; y: number }): boolean =>
  isWithin(DOUBLE_TOUCH_MS, last.atMs) && Math.hypot(x - last.x, y - last.y) < APART;

/** The same of the press that a button is told of now: where rows go, the next one moves under the finger. */
export const isSecondPress = (): boolean => isRepeated;
