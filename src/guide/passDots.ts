// The points that the guide has just told: the map marks them until the driver is past.
import { bearingTo, haversine, relAngle } from "../core/here/geo";
import { caught } from "../core/navlog/record";
import { createState, type Source } from "../core/state/state";

export interface PassDot {
  readonly id: string;
  readonly lat: number;
  readonly lon: number;
  readonly name: string;
  readonly passed: boolean;
  /** When it was added, then when it was passed. */
  readonly at: number;
}

const DOTS_LIMIT = 8;
const PASSED_TTL_MS = 12_000;
/** The same point told twice has one dot. */
const DOT_DUP_DEG = 0.0003;
/** Without a heading, so near counts as passed. */
const PASS_NEAR_M = 25;

const state = createState<readonly PassDot[]>([], caught("passdots.emit"));
/** Oldest first. */
export const list = state.read;
export const onChange = state.onChange;
export const passDots: Source<readonly PassDot[]> = state;

let added = 0;

export function add(lat: number, lon: number, name?: string | null): void {
  if (!Number.isFinite(lat) || !Number.isFinite(lon)) return;
  const dots = list();
  const isThere = dots.some(
    (dot) => Math.abs(dot.lat - lat) < DOT_DUP_DEG && Math.abs(dot.lon - lon) < DOT_DUP_DEG,
  );
  if (isThere) return;
  const id = `pd${++added}`;
  const dot: PassDot = { id, lat, lon, name: name?.trim() ?? "", passed: false, at: Date.now() };
  state.set([...dots, dot].slice(-DOTS_LIMIT));
}

/** Tells the dots where the driver is. */
export function update(lat: number, lon: number, heading: number | null): void {
  if (!Number.isFinite(lat) || !Number.isFinite(lon)) return;
  const now = Date.now();
  const isPassed = (dot: PassDot): boolean =>
    Number.isFinite(heading)
      ? Math.abs(relAngle(bearingTo(lat, lon, dot.lat, dot.lon), Number(heading))) >= 90
      : haversine(lat, lon, dot.lat, dot.lon) <= PASS_NEAR_M;
  const dots = list();
  const next = dots
    .filter((dot) => !dot.passed || now - dot.at < PASSED_TTL_MS)
    .map((dot) => (!dot.passed && isPassed(dot) ? { ...dot, passed: true, at: now } : dot));
  if (next.length !== dots.length || next.some((dot, n) => dot !== dots[n])) state.set(next);
}

export function clear(): void {
  if (list().length) state.set([]);
}
