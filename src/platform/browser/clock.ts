// The phone's clock, which a person or the network may set while the app runs. Timers go on as before.
import { controls } from "./phone";

const RealDate = Date;
let aheadMs = 0;

export const clockControls = controls("clock", {
  /** Back with a negative number. */
  jump(minutes: number): void {
    aheadMs += minutes * 60_000;
    const now = () => RealDate.now() + aheadMs;
    globalThis.Date = new Proxy(RealDate, {
      construct: (date, values, newTarget) =>
        Reflect.construct(date, values.length ? values : [now()], newTarget),
      get: (date, name) => (name === "now" ? now : Reflect.get(date, name)),
    });
  },
});
