// Sets a clock that only `Date` shows: timers and everything else go on as ever. A process that is told to import this
// file with `?aheadMs=` behind its name starts with such a clock.

/**
 * Browsers get it as a text, so that it knows nothing around it.
 * @param {number} aheadMs
 */
export function shiftDate(aheadMs) {
  const { now } = Date;
  const shifted = new Proxy(Date, {
    apply: () => new shifted().toString(),
    construct: (date, given, made) => Reflect.construct(date, given.length ? given : [date.now()], made),
  });
  Date.now = () => now() + aheadMs;
  Date.prototype.constructor = shifted;
  globalThis.Date = shifted;
}

const aheadMs = Number(new URL(import.meta.url).searchParams.get("aheadMs"));
if (aheadMs) shiftDate(aheadMs);
