import type { TouchTime } from "./touchTime.types";

interface BrowserEvent {
  type?: string;
  timeStamp?: number;
  /** In what stands for a phone's event. */
  timestamp?: number;
  detail?: number;
}

/** The page's own clock would not do: it runs fast during a drive that is played fast. */
export const touchTime: TouchTime = {
  of({ nativeEvent }) {
    const { type, timeStamp, timestamp = timeStamp, detail } = nativeEvent as BrowserEvent;
    // A click without a count comes from the keyboard.
    return type === "click" && detail === 0 ? Number.NaN : (timestamp ?? Number.NaN);
  },
  now: () => new Event("").timeStamp,
};
