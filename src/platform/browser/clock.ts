// The phone's time. It passes as fast as the drive that plays, for the app's clock, timers and animations
// alike, and a person or the network may set the clock while the app runs. Pages have it from
// their first moment on; tests in Node replace clock and timers themselves.
import { createPacedTime } from "./pacedTime";

/** For this long after a touch time passes as usual, or each tap would be a long press. */
const TOUCHED_MS = 700;

const RealDate = Date;
const inPage = typeof document !== "undefined";
let aheadMs = 0;

function install() {
  const real = {
    now: performance.now.bind(performance),
    setTimeout: setTimeout.bind(window),
    clearTimeout: clearTimeout.bind(window),
    requestAnimationFrame: requestAnimationFrame.bind(window),
  };
  // Unlike a timer, a message is not held up when many follow each other.
  const { port1, port2 } = new MessageChannel();
  const waiting: (() => void)[] = [];
  port1.onmessage = () => waiting.shift()?.();
  const time = createPacedTime({
    now: real.now,
    setTimeout: real.setTimeout,
    clearTimeout: (alarm) => real.clearTimeout(alarm as number),
    afterWork(run) {
      waiting.push(run);
      port2.postMessage(null);
    },
  });

  const withArguments =
    (set: (run: () => void, waitMs: number) => number) =>
    (run: (...given: unknown[]) => void, waitMs = 0, ...given: unknown[]) =>
      set(() => run(...given), waitMs);
  const clear = (id?: number) => {
    if (id && !time.clear(id)) real.clearTimeout(id);
  };
  const dateNow = () => RealDate.now() + Math.round(time.aheadMs()) + aheadMs;
  Object.assign(window, {
    setTimeout: withArguments(time.setTimeout),
    setInterval: withArguments(time.setInterval),
    clearTimeout: clear,
    clearInterval: clear,
    requestAnimationFrame: (draw: FrameRequestCallback) => real.requestAnimationFrame(() => draw(time.now())),
    Date: new Proxy(RealDate, {
      construct: (date, values, newTarget) =>
        Reflect.construct(date, values.length ? values : [dateNow()], newTarget),
      get: (date, name) => (name === "now" ? dateNow : Reflect.get(date, name)),
    }),
  });
  performance.now = time.now;

  let letGo: (() => void) | null = null;
  let lettingGo: ReturnType<typeof setTimeout> | undefined;
  const touched = ({ type, buttons }: PointerEvent) => {
    if (type === "pointermove" && !buttons) return;
    letGo ??= time.hold();
    real.clearTimeout(lettingGo);
    lettingGo = real.setTimeout(() => {
      letGo?.();
      letGo = null;
    }, TOUCHED_MS);
  };
  for (const kind of ["pointerdown", "pointermove", "pointerup"] as const)
    window.addEventListener(kind, touched, true);

  // What style sheets move keeps the pace, too, but not what answers the finger.
  const keepPace = ({ target }: Event) => {
    if (target instanceof Element)
      for (const animation of target.getAnimations()) animation.playbackRate = letGo ? 1 : time.pace();
  };
  document.addEventListener("transitionrun", keepPace, true);
  document.addEventListener("animationstart", keepPace, true);

  return time;
}

const time = inPage ? install() : null;

export const setPace = (times: number): void => time?.setPace(times);
/** How many times as fast as usual time passes. */
export const pace = (): number => time?.pace() ?? 1;

/** What the world outside does, such as a server, takes no longer when time passes faster. */
export async function outside<T>(work: () => Promise<T>): Promise<T> {
  const release = time?.hold();
  try {
    return await work();
  } finally {
    release?.();
  }
}

/** The time by the satellites, which nobody can set. */
export const satelliteMs = (): number => Date.now() - aheadMs;

/**
 * Sets the clock of a page forward, or back with a negative number. Timers go on as before. A test in Node sets its
 * own clock, and says so here.
 */
export function jumpClock(minutes: number): void {
  aheadMs += minutes * 60_000;
}
