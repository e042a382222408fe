// Whether the user may work at a till, and at which. The server knows; here it is kept for a minute.
import { createAccountState } from "../../core/accountState";
import { KEYS } from "../../core/config";
import { isWithin } from "../../core/elapsed";
import { createLatest } from "../../core/latest";
import { failed, isAnswer, type Refusal } from "../../core/server";
import { peek } from "../../core/storage";
import { cashierMe } from "./api";

interface Named {
  id: string;
  name: string;
}

export interface CashierMe {
  cashier: boolean;
  role?: "admin" | "cashier" | undefined;
  advertiser?: Named | undefined;
  outlets: readonly Named[];
}

interface Access {
  /** Null until the server said it. */
  me: CashierMe | null;
  /** Why it did not say it the last time. */
  error: Refusal | null;
  isFresh: boolean;
}

const FRESH_MS = 60_000;
const UNKNOWN: Access = { me: null, error: null, isFresh: false };
const NOBODY: CashierMe = { cashier: false, outlets: [] };

const state = createAccountState(UNKNOWN);
const latest = createLatest();
let askedAtMs = 0;
/** One answer serves everybody who asks meanwhile. */
let pending: { ticket: string; answer: Promise<void> } | null = null;

async function askServer(ticket: string): Promise<void> {
  const isNewest = latest.begin();
  const reply = await cashierMe();
  if (!isNewest() || peek(KEYS.ticket) !== ticket) return;
  pending = null;
  askedAtMs = Date.now();
  if (failed(reply)) {
    // In the middle of a deal a dead spot takes nobody's till away.
    const me = isAnswer(reply) ? NOBODY : state.read().me;
    return state.set({ me, error: reply, isFresh: false });
  }
  const { ok, cashier, role, advertiser, outlets = [] } = reply;
  state.set({
    me: ok && cashier ? { cashier, role, advertiser, outlets } : NOBODY,
    error: null,
    isFresh: true,
  });
}

/** Asks the server when what is known is older than a minute; with `force` at once. */
export async function refresh(force = false): Promise<void> {
  const ticket = peek(KEYS.ticket);
  if (!ticket) return state.set({ me: NOBODY, error: null, isFresh: true });
  if (!force && state.read().isFresh && isWithin(FRESH_MS, askedAtMs)) return;
  if (pending?.ticket !== ticket) pending = { ticket, answer: askServer(ticket) };
  await pending.answer;
}

/** The user was just let in somewhere: what was known before, or is on its way, says otherwise. */
export function renew(): Promise<void> {
  latest.end();
  pending = null;
  state.set(UNKNOWN);
  return refresh();
}

const OF_RIGHTS = ["not_your_outlet", "unauthorized", "login_required", "forbidden"];

/** A till stays open all day. When the server refuses what it allowed before, the user may work elsewhere now. */
export async function heed({ error }: Refusal): Promise<void> {
  if (OF_RIGHTS.includes(error)) await refresh(true);
}

export const access = { read: state.read, onChange: state.onChange, load: () => refresh() };
