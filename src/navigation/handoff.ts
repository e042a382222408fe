// What a screen is opened with. Its opener fills the slot and then opens the screen, which reads the slot.
import { caught } from "../core/navlog/record";
import { createState } from "../core/state";

export interface HandoffSlot<T> {
  /** Each filling counts, also with the same value: the screen then begins afresh. */
  set(value: T): void;
  /** The last value; null before the first. */
  get(): T | null;
  /** How often the slot was filled. */
  openSeq(): number;
  /** Tells whoever draws the screen, which may be in front already. */
  onChange(listener: () => void): () => void;
}

export function handoffSlot<T>(): HandoffSlot<T> {
  const state = createState<{ value: T | null; seq: number }>(
    { value: null, seq: 0 },
    caught("navigation.handoff"),
  );
  return {
    set: (value) => state.set({ value, seq: state.read().seq + 1 }),
    get: () => state.read().value,
    openSeq: () => state.read().seq,
    onChange: state.onChange,
  };
}

/** The place that the place card shows. */
export interface PlaceOpen {
  /** The id of a point on the map; without one it is a bare position. */
  poiId?: string | null;
  lat: number;
  lon: number;
  name?: string | null;
  /** The key of its category. */
  cat?: string | null;
}

/** The conversation that the conversation screen shows; a link knows only its id. */
export interface ThreadOpen {
  threadId: string;
  title: string;
  status?: string | null;
  role?: string | null;
  ctxKind?: string | null;
  ctxId?: string | null;
}

export const placeHandoff = handoffSlot<PlaceOpen>();
export const threadHandoff = handoffSlot<ThreadOpen>();
/** The tokens of invitations. */
export const cashierInviteHandoff = handoffSlot<string>();
export const recruiterInviteHandoff = handoffSlot<string>();
