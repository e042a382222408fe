/**
 * Vibrates once, or in a pattern of waiting and vibrating in turn. Does nothing, and never fails,
 * where the phone cannot.
 */
export type Vibrate = (durationMs: number | readonly number[]) => void;
