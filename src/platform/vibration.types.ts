/** Vibrates once; does nothing, and never fails, where the phone cannot. */
export type Vibrate = (durationMs: number) => void;
