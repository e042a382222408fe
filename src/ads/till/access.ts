// Whether the user may work at a till, and at which. The server knows; here it is kept for a minute.

import { failed, isAnswer, type Refusal } from "../../core/asking/server";
import { KEYS } from "../../core/config";
import { isWithin } from "../../core/elapsed";
import { peek } from "../../core/kept/storage";
import { createLoader } from "../../core/screens/loaded";
import { sameAccount } from "../../core/who/accountState";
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
  /** Why the server lets the user work nowhere, when it said so. */
  refusal?: Refusal;
}

const FRESH_MS = 60_000;
const NOBODY: CashierMe = { cashier: false, outlets: [] };

const known = createLoader<CashierMe>({
  async ask() {
    if (!peek(KEYS.ticket)) return NOBODY;
    const reply = await cashierMe();
    // In the middle of a deal a dead spot takes nobody's till away.
    if (failed(reply)) return isAnswer(reply) ? { ...NOBODY, refusal: reply } : reply;
    const { ok, cashier, role, advertiser, outlets = [] } = reply;
    return ok && cashier ? { cashier, role, advertiser, outlets } : NOBODY;
  },
});

/** One answer serves everybody who asks meanwhile. */
let pending: { isMine: () => boolean; answer: Promise<void> } | null = null;

function ask(): Promise<void> {
  const its = { isMine: sameAccount(), answer: known.load() };
  pending = its;
  return its.answer.finally(() => {
    if (pending === its) pending = null;
  });
}

/** Asks the server when what is known is older than a minute; with `force` at once. */
export async function refresh(force = false): Promise<void> {
  const { isFresh, atMs } = known.read();
  if (!force && isFresh && isWithin(FRESH_MS, atMs ?? 0)) return;
  await (pending?.isMine() ? pending.answer : ask());
}

/** The user was just let in somewhere: what was known before, or is on its way, says otherwise. */
export function renew(): Promise<void> {
  known.forget();
  return ask();
}

const OF_RIGHTS = ["not_your_outlet", "unauthorized", "login_required", "forbidden"];

/** A till stays open all day. When the server refuses what it allowed before, the user may work elsewhere now. */
export async function heed({ error }: Refusal): Promise<void> {
  if (OF_RIGHTS.includes(error)) await refresh(true);
}

export const access = { read: known.read, onChange: known.onChange, load: () => refresh() };
