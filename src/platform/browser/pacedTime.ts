// Time that can pass faster than real time, for clock and timers alike. Two rules let a program behave
// at any pace as it does at the usual one:
//
// - The clock never runs past a timer: what is too much for the machine only makes time pass slower.
// - Time passes faster only while nothing happens. What takes real time, work or the answer of a server,
//   takes no longer by this clock.

export interface RealTime {
  now(): number;
  setTimeout(run: () => void, waitMs: number): unknown;
  clearTimeout(alarm: unknown): void;
  /** Runs it after the work that is waiting already. */
  afterWork(run: () => void): void;
}

interface Timer {
  dueMs: number;
  /** Null for one that goes off once. */
  everyMs: number | null;
  run(): void;
}

/** Out of reach for real timers, which the program may have set before. */
const FIRST_ID = 1e9;

export function createPacedTime(real: RealTime) {
  const timers = new Map<number, Timer>();
  let lastId = FIRST_ID;
  let next: [id: number, timer: Timer] | null = null;
  let alarm: unknown;

  let wishedPace = 1;
  let held = 0;
  /** Both clocks when the present pace began. */
  let sinceMs = real.now();
  let sinceRealMs = sinceMs;

  const pace = (): number => (held ? 1 : wishedPace);

  function nowAt(realNowMs: number): number {
    const realMs = realNowMs - sinceRealMs;
    const untilNextMs = next ? next[1].dueMs - sinceMs : Number.POSITIVE_INFINITY;
    return sinceMs + Math.max(realMs, Math.min(realMs * pace(), untilNextMs));
  }

  const now = (): number => nowAt(real.now());

  function goOnFrom(nowMs: number): void {
    sinceMs = nowMs;
    sinceRealMs = real.now();
  }

  function setAlarm(): void {
    real.clearTimeout(alarm);
    if (next) alarm = real.setTimeout(goOff, Math.ceil(Math.max(0, next[1].dueMs - now()) / pace()));
  }

  function findNext(): void {
    goOnFrom(now());
    next = null;
    // Of two that are due together, the one that was set first goes first.
    for (const entry of timers) if (!next || entry[1].dueMs < next[1].dueMs) next = entry;
    setAlarm();
  }

  /** One at a time: what a promise does about it comes before the next one. */
  function goOff(): void {
    if (!next) return;
    const [id, timer] = next;
    const nowMs = now();
    if (nowMs < timer.dueMs) {
      setAlarm();
      return;
    }
    timers.delete(id);
    if (timer.everyMs !== null)
      timers.set(id, { ...timer, dueMs: Math.max(nowMs, timer.dueMs + timer.everyMs) });
    findNext();
    const release = hold();
    try {
      timer.run();
    } finally {
      release();
    }
  }

  function set(run: () => void, waitMs: number, isRepeated: boolean): number {
    const id = ++lastId;
    // What is no number counts as none.
    const delayMs = Math.max(isRepeated ? 1 : 0, waitMs || 0);
    const timer = { dueMs: now() + delayMs, everyMs: isRepeated ? delayMs : null, run };
    timers.set(id, timer);
    if (!next || timer.dueMs < next[1].dueMs) {
      next = [id, timer];
      setAlarm();
    }
    return id;
  }

  function change(its: () => void): void {
    goOnFrom(now());
    its();
    setAlarm();
  }

  /** Time passes as usual until the function that it gives was called, and what follows from that is done. */
  function hold(): () => void {
    if (wishedPace === 1) return () => {};
    change(() => {
      held += 1;
    });
    return () =>
      real.afterWork(() =>
        change(() => {
          held -= 1;
        }),
      );
  }

  return {
    now,
    /** How far it has come before real time. */
    aheadMs(): number {
      const realNowMs = real.now();
      return nowAt(realNowMs) - realNowMs;
    },
    hold,
    pace: (): number => wishedPace,
    setPace: (times: number): void =>
      change(() => {
        wishedPace = times;
      }),
    setTimeout: (run: () => void, waitMs: number): number => set(run, waitMs, false),
    setInterval: (run: () => void, waitMs: number): number => set(run, waitMs, true),
    /** False when there is no such timer. */
    clear(id: number): boolean {
      const was = timers.delete(id);
      if (next?.[0] === id) findNext();
      return was;
    },
  };
}
