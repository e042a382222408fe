// Where to draw the car between two positions. They come about once a second and are a moment old; the
// car drives on meanwhile, and where a new position proves it wrong it comes round without a jump.

export interface Fix {
  lat: number;
  lon: number;
  speedMs: number | null;
  headingDeg: number | null;
  atMs: number;
}

export interface Place {
  lat: number;
  lon: number;
}

const METRES_PER_DEGREE = 111_320;
/** An error this large is no driving: the car is set down at its new place. */
const JUMP_M = 1500;
/** Slower than this the direction of travel is a guess. */
const CREEP_MS = 0.7;
/** Without a new position the car rolls on so long, slower and slower. */
const ROLL_S = 2;
const CORRECT_S = 1;
/** A smaller error nobody sees. */
const SEEN_M = 0.1;

export interface Glide {
  hear(fix: Fix, nowMs: number): void;
  /** Null before the first position. */
  at(nowMs: number): Place | null;
  /** False once the car stands where it was last found. */
  isMoving(nowMs: number): boolean;
}

interface Leg {
  fix: Fix;
  heardMs: number;
  speedMs: number;
  accelerationMs2: number;
  /** From the position to where the car was drawn when it came, in metres. */
  errorNorthM: number;
  errorEastM: number;
}

const smooth = (t: number): number => (t >= 1 ? 1 : t <= 0 ? 0 : t * t * (3 - 2 * t));

/** How far it has gone after so many seconds of the drive's time. */
function wayM({ speedMs, accelerationMs2 }: Leg, s: number): number {
  const stopsAfterS = accelerationMs2 < 0 ? -speedMs / accelerationMs2 : Number.POSITIVE_INFINITY;
  const certainS = Math.min(s, 1, stopsAfterS);
  const speedThen = speedMs + accelerationMs2 * certainS;
  const rolledS = Math.min(Math.max(s - 1, 0), ROLL_S - 1);
  return (
    speedMs * certainS +
    (accelerationMs2 * certainS ** 2) / 2 +
    Math.max(speedThen, 0) * (rolledS - rolledS ** 2 / 2 / (ROLL_S - 1))
  );
}

export function createGlide(): Glide {
  let leg: Leg | null = null;

  function at(nowMs: number): Place | null {
    if (!leg) return null;
    const { fix, heardMs, errorNorthM, errorEastM } = leg;
    const s = (nowMs - heardMs) / 1000;
    const m = wayM(leg, s);
    const heading = ((fix.headingDeg ?? 0) * Math.PI) / 180;
    const error = 1 - smooth(s / CORRECT_S);
    const northM = m * Math.cos(heading) + errorNorthM * error;
    const eastM = m * Math.sin(heading) + errorEastM * error;
    return {
      lat: fix.lat + northM / METRES_PER_DEGREE,
      lon: fix.lon + eastM / METRES_PER_DEGREE / Math.cos((fix.lat * Math.PI) / 180),
    };
  }

  return {
    at,
    isMoving(nowMs) {
      if (!leg) return false;
      const s = (nowMs - leg.heardMs) / 1000;
      const isCorrecting = s < CORRECT_S && Math.hypot(leg.errorNorthM, leg.errorEastM) > SEEN_M;
      return isCorrecting || (leg.speedMs > 0 && s < ROLL_S);
    },
    hear(fix, nowMs) {
      const shown = at(nowMs);
      const flownMs = leg ? fix.atMs - leg.fix.atMs : 0;
      const isNext = flownMs > 0 && flownMs < 10_000;
      const moves = (fix.speedMs ?? 0) > CREEP_MS && fix.headingDeg !== null;
      const speedMs = moves ? (fix.speedMs ?? 0) : 0;
      const perDegreeEast = METRES_PER_DEGREE * Math.cos((fix.lat * Math.PI) / 180);
      let errorNorthM = shown ? (shown.lat - fix.lat) * METRES_PER_DEGREE : 0;
      let errorEastM = shown ? (shown.lon - fix.lon) * perDegreeEast : 0;
      if (Math.hypot(errorNorthM, errorEastM) > JUMP_M) errorNorthM = errorEastM = 0;
      const accelerationMs2 = leg && isNext && moves ? ((speedMs - leg.speedMs) / flownMs) * 1000 : 0;
      leg = { fix, heardMs: nowMs, speedMs, accelerationMs2, errorNorthM, errorEastM };
    },
  };
}
