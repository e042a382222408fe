// What a merchant's staff do at the till. The server knows who they are, and checks what each may do.
import * as v from "valibot";
import { ask, askTwice, hasReason, type Refusal } from "../../core/asking/server";
import {
  AnyReply,
  flag,
  idText,
  listOf,
  number,
  oneOf,
  record,
  rowsIfAny,
  text,
  textOrEmpty,
} from "../../core/checked";
import { errorTexts } from "../../i18n/errorTexts";

const Named = v.object({ id: idText, name: textOrEmpty });
/** A manager may also void redemptions and invite cashiers. */
const role = oneOf("admin", "cashier");

const Me = v.object({
  ok: flag,
  cashier: flag,
  role,
  advertiser: record(Named.entries),
  outlets: listOf(Named),
});

/** Where the user may work as a cashier. */
export const cashierMe = () => ask(Me, { path: "/svc/cashier-me", identified: true });

const Scan = v.object({
  scan_id: idText,
  client: v.object({ nick: textOrEmpty, photo: text }),
  coupon: v.object({ vt: textOrEmpty, title: textOrEmpty, min_check: number, max_discount: number }),
  /** Only when the guest may pay with points: baht for a hundred of them, and the most that they may pay of a bill. */
  points: record({ balance: number, rate: number, cap_pct: number }),
});
export type Scan = v.InferOutput<typeof Scan>;

export const cashierScan = (code: string, outletId: string, lang: string) =>
  ask(Scan, { path: "/svc/cashier-scan", fields: { code: code.trim(), outlet_id: outletId, lang } });

const Redemption = v.object({
  check_amount: number,
  cur: text,
  discount: number,
  pts_spent: number,
  pts_discount: number,
  to_pay: number,
});
export type Redemption = v.InferOutput<typeof Redemption>;

/** The same scan again gives the same redemption. */
export const cashierRedeem = (scanId: string, checkAmount: number, ptsSpend: number) =>
  askTwice(() =>
    ask(v.object({ redemption: Redemption }), {
      path: "/svc/cashier-redeem",
      fields: { scan_id: scanId, check_amount: checkAmount, pts_spend: ptsSpend },
    }),
  );

const PastRedemption = v.object({
  id: idText,
  ts: number,
  nick: textOrEmpty,
  check_amount: number,
  cur: text,
  discount: number,
  pts_discount: number,
  staff_name: textOrEmpty,
  status: text,
});
export type PastRedemption = v.InferOutput<typeof PastRedemption>;

/** One for each currency. */
const Totals = v.object({
  cur: text,
  n: number,
  checks_sum: number,
  discount_sum: number,
  pts_discount_sum: number,
  avg_check: number,
});
export type Totals = v.InferOutput<typeof Totals>;

export interface Period {
  /** Days in the phone's time, the last one included: 2026-03-05. */
  from: string;
  to: string;
}

/** Of all outlets. */
export const cashierHistory = (period: Period, lang: string) =>
  ask(v.object({ items: rowsIfAny(PastRedemption), totals: listOf(Totals) }), {
    path: "/svc/cashier-history",
    fields: { ...period, tz_min: -new Date().getTimezoneOffset(), lang },
  });

export const cashierVoid = (redemptionId: string, reason: string) =>
  ask(AnyReply, { path: "/svc/cashier-void", fields: { redemption_id: redemptionId, reason } });

const Invitation = v.object({ url: v.pipe(v.string(), v.nonEmpty()), expires_at: v.number() });
export type Invitation = v.InferOutput<typeof Invitation>;

/** A business names itself or, for all of its outlets, only the role. */
export const cashierInvite = (to: { advertiser_id: string } | { role: "cashier" | "admin" }) =>
  ask(Invitation, { path: "/svc/cashier-invite", fields: to });

const InviteInfo = v.object({
  advertiser_name: textOrEmpty,
  role,
  all_outlets: flag,
  outlet_names: listOf(v.string()),
});
export type InviteInfo = v.InferOutput<typeof InviteInfo>;

export const cashierInviteInfo = (t: string) =>
  ask(InviteInfo, { path: "/svc/cashier-invite-info", query: { t } });

export const cashierInviteAccept = (t: string) =>
  ask(AnyReply, { path: "/svc/cashier-invite-accept", fields: { t } });

const refusals = errorTexts(
  {
    bad_code: "cash_err_bad_code",
    expired: "cash_err_expired",
    used: "cash_err_used",
    not_your_outlet: "cash_err_not_your_outlet",
    held: "cash_err_held",
    ambiguous: "cash_err_ambiguous",
    locked: "cash_err_locked",
    check: "cash_err_check",
    unauthorized: "cash_err_unauthorized",
    login_required: "cash_err_unauthorized",
    forbidden: "cash_err_forbidden",
    window_closed: "cash_err_window_closed",
    already_void: "cash_err_already_void",
    reason_required: "cash_err_reason_required",
    bad_login: "cash_err_bad_login",
    too_many: "cash_err_too_many",
    net: "cash_err_net",
  },
  "cash_err",
);
/** A server that stumbled is no missing connection. */
export const errText = (reply: Refusal): string =>
  refusals(reply.error === "net" || hasReason(reply) ? reply : { error: "stumbled" });
