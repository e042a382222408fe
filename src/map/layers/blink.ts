import { createState, type Source } from "../../core/state/state";
import { passDots } from "../../guide/passDots";

const BLINK_MS = 600;

const state = createState(true);
/** Turns on and off while a told point is still ahead. */
export const blink: Source<boolean> = state;

/** While the map is on the screen; gives the function that ends it. */
export function start(): () => void {
  let timer: ReturnType<typeof setInterval> | undefined;
  const look = () => {
    clearInterval(timer);
    const isAhead = passDots.read().some(({ passed }) => !passed);
    timer = isAhead ? setInterval(() => state.set(!state.read()), BLINK_MS) : undefined;
  };
  look();
  const end = passDots.onChange(look);
  return () => {
    end();
    clearInterval(timer);
  };
}
