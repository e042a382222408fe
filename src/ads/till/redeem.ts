// Redeems a guest's coupon. Where only the reply was lost, the coupon is used up and nobody has a receipt: what was
// redeemed tells, and the same scan brings the receipt.

import { failed, isFinal } from "../../core/asking/server";
import { lang } from "../../core/language";
import { createAccountState } from "../../core/who/accountState";
import { cashierHistory, cashierRedeem, type PastRedemption, type Redemption, type Scan } from "./api";
import { range } from "./period";

interface Try {
  scan: Scan;
  check: number;
  points: number;
  atMs: number;
}

/** Those that nobody answered. */
const unheard = createAccountState<readonly Try[]>([]);

const without = (scanId: string): readonly Try[] =>
  unheard.read().filter(({ scan }) => scan.scan_id !== scanId);

export async function redeem(scan: Scan, check: number, points: number): ReturnType<typeof cashierRedeem> {
  const its = { scan, check, points, atMs: Date.now() };
  unheard.set([...without(scan.scan_id), its]);
  const reply = await cashierRedeem(scan.scan_id, check, points);
  if (isFinal(reply)) unheard.set(without(scan.scan_id));
  return reply;
}

/** So much may the till's clock be ahead of the server's. */
const CLOCK_MS = 10 * 60_000;

const isOf =
  ({ scan, check, atMs }: Try) =>
  ({ nick, check_amount, ts = 0, status }: PastRedemption): boolean =>
    status !== "void" && nick === scan.client.nick && check_amount === check && ts > atMs - CLOCK_MS;

/** The receipt of a redemption that got through unheard. */
export async function lateReceipt(): Promise<Redemption | null> {
  if (unheard.read().length === 0) return null;
  // It may have been before midnight.
  const past = await cashierHistory(range("week"), lang());
  const its = !failed(past) && unheard.read().find((one) => past.items?.some(isOf(one)));
  if (!its) return null;
  const reply = await redeem(its.scan, its.check, its.points);
  return failed(reply) ? null : reply.redemption;
}
