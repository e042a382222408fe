// When a drag opens the menu, and when it closes it: by a quarter of the way, or by a flick. `x` is the place of
// its left edge, from minus its width to 0.
const FAR = 0.25;
const FLICK = 350;

export function isPulledOut(x: number, speed: number, width: number): boolean {
  "worklet";
  return x > -(1 - FAR) * width || speed > FLICK;
}

export function isPushedIn(x: number, speed: number, width: number): boolean {
  "worklet";
  return x < -FAR * width || speed < -FLICK;
}

/** Where a drag over `distance` from `start` leads. */
export function pulledTo(start: number, distance: number, width: number): number {
  "worklet";
  return Math.min(0, Math.max(-width, start + distance));
}
