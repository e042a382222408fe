import type { TouchTime } from "./touchTime.types";

/** Both count from the start of the phone. */
export const touchTime: TouchTime = {
  of: ({ nativeEvent }) => nativeEvent.timestamp ?? Number.NaN,
  now: () => performance.now(),
};
