import { dateText } from "../../i18n/dates";
import { t } from "../../i18n/engine";

const MINUTE_MS = 60_000;
/** Farther away the day says more than the hours. */
const COUNTED_H = 48;

/** How long a coupon is still good, its end being on a clock that is `off` ahead of the phone's; empty without an end. */
export function leftText(exp: number | undefined, off: number, nowMs = Date.now()): string {
  if (!exp) return "";
  const leftMs = exp - (nowMs + off);
  if (leftMs <= 0) return t("cpn_st_expired");
  const n = Math.ceil(leftMs / MINUTE_MS);
  if (n < 60) return t("cpn_left_min", { n });
  const h = Math.floor(n / 60);
  return h < COUNTED_H ? t("cpn_left_h", { h, m: n % 60 }) : t("cpn_until", { d: dateText(exp) });
}
