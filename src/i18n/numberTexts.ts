// Distances, counts and durations as texts.
import { phoneLocale } from "./dates";
import { t } from "./engine";

/** Metres up to 950, then kilometres; the units are given because some callers speak another language. */
export function fmtMeters(distanceM: number | null | undefined, unitM: string, unitKm: string): string {
  if (typeof distanceM !== "number" || Number.isNaN(distanceM)) return "";
  if (distanceM < 950) return `${Math.round(distanceM / 10) * 10} ${unitM}`;
  return `${(distanceM / 1000).toFixed(distanceM < 9500 ? 1 : 0)} ${unitKm}`;
}

/** Digits in groups of three; give numbers with two decimals at most, or those are grouped, too. */
export const fmtNum = (n: number, separator: string): string =>
  String(n).replace(/\B(?=(\d{3})+(?!\d))/g, () => separator);

let format: { locale: string | undefined; write: (n: number) => string } | null = null;

/** A sum or a count as the phone writes numbers, with two decimals at most: 1,284.5. */
export function numberText(n: number): string {
  const locale = phoneLocale();
  try {
    // To make one takes a phone longer than to write hundreds of numbers with it.
    if (!format || format.locale !== locale)
      format = { locale, write: new Intl.NumberFormat(locale, { maximumFractionDigits: 2 }).format };
    return format.write(n);
  } catch {
    return String(n);
  }
}

export const fmtKm = (km: number): string => `${km < 10 ? km.toFixed(1) : Math.round(km)} ${t("unit_km")}`;

export function fmtDur(durationMin: number): string {
  const n = Math.round(durationMin);
  if (n < 1) return t("dur_lt_min");
  if (n < 60) return t("dur_min", { n });
  const h = Math.floor(n / 60);
  const m = n % 60;
  return m ? t("dur_hm", { h, m }) : t("dur_h", { h });
}
