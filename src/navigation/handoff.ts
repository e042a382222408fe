// What a screen is opened with. Its opener fills the slot and then opens the screen; each copy of the screen on
// the stack keeps what it was opened with, and finds it with `useHandoff`.
import { createAccountState } from "../core/who/accountState";
import type { ScreenId } from "./screens";

/** One filling of a slot. Each is another one, also with the same value: the screen then begins afresh. */
export interface Filling {
  readonly slot: object;
  readonly value: unknown;
  /** No other one has it. */
  readonly seq: number;
}

export interface HandoffSlot<T> {
  /** For the next opening of its screen. */
  set(value: T): void;
  /** The last value; null before the first, and for another account. */
  get(): T | null;
  /** What a screen was opened with; null where that came from another slot. */
  valueIn(filling: Filling | null): T | null;
}

const slots = new Map<ScreenId, () => Filling | null>();
let fillings = 0;

/** Each screen that is opened with something has one slot. */
export function handoffSlot<T>(id: ScreenId): HandoffSlot<T> {
  const last = createAccountState<Filling | null>(null);
  slots.set(id, last.read);
  const slot: HandoffSlot<T> = {
    set(value) {
      fillings++;
      last.set({ slot, value, seq: fillings });
    },
    get: () => slot.valueIn(last.read()),
    valueIn: (filling) => (filling?.slot === slot ? (filling.value as T) : null),
  };
  return slot;
}

/** What a screen that opens now is opened with. */
export const fillingFor = (id: ScreenId): Filling | null => slots.get(id)?.() ?? null;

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

/** The conversation that the conversation screen shows. */
export interface ThreadOpen {
  threadId: string;
  title: string;
  status?: string | null;
  role?: string | null;
  /** What it is about: its kind and id. */
  ctxKind?: string | null;
  ctxId?: string | null;
  /** Of a request: its number, and when it closes or closed. */
  no?: string | number | null;
  expiresAt?: string | number | null;
  /** Where that lies, if who opened it knew. */
  placeLat?: number | null;
  placeLon?: number | null;
  placeName?: string | null;
}

/** Whom the page about the other side of a contact request shows. */
export interface SenderSelection {
  /** The request's. */
  id: string;
  title: string;
  /** Who asks for contacts, whose contacts are open, or whom the user talks to. */
  kind: "sender" | "candidate" | "peer";
}

export const placeHandoff = handoffSlot<PlaceOpen>("place");
export const threadHandoff = handoffSlot<ThreadOpen>("dmthread");
export const senderHandoff = handoffSlot<SenderSelection>("hssender");
/** The handle of the person whose page it is. */
export const personHandoff = handoffSlot<string>("socialperson");
/** In whose name the user writes a post. */
export const composeHandoff = handoffSlot<"user" | "biz">("socialpost");
/** The post under which people talk, and what its author is called. */
export const commentsHandoff = handoffSlot<{ id: string; who: string }>("socialcomments");
/** Which of the user's own lists of people is shown. */
export const followsHandoff = handoffSlot<"followers" | "following">("socialfollows");
/** A listing of the market. */
export const listingHandoff = handoffSlot<{ id: string; title: string }>("marketcard");
/** The id of the user's listing that is changed; nothing for a new one. */
export const sellHandoff = handoffSlot<string | null>("marketsell");
/** The user's own listings, or those that they saved. */
export const marketMineHandoff = handoffSlot<"mine" | "favs">("marketmine");
/** The tokens of invitations. */
export const cashierInviteHandoff = handoffSlot<string>("cashierinvite");
export const recruiterInviteHandoff = handoffSlot<string>("recruiterinvite");
