// What other sources say of a place, in the words of the interface. What its card says already is left out.
import { dialLink, mailLink, webLink } from "../../core/contactLinks";
import { type TextKey, t } from "../../i18n/engine";
import type { PlaceCard } from "../api";

export interface Fact {
  label: string;
  /** Several only where each opens an address of its own. */
  values: readonly FactValue[];
}

interface FactValue {
  text: string;
  /** What a touch opens. */
  address?: string | null | undefined;
}

const fact = (key: TextKey, text: string | undefined, linkOf?: (text: string) => string | null): Fact[] =>
  text ? [{ label: t(key), values: [{ text, address: linkOf?.(text) }] }] : [];

const SOCIAL: Readonly<Record<string, string>> = {
  ig: "Instagram",
  fb: "Facebook",
  line: "LINE",
  wa: "WhatsApp",
  tg: "Telegram",
  tt: "TikTok",
};

/** "+66 39-000" and "6639000" are one number. */
const bare = (text: string | undefined): string =>
  (text ?? "").toLowerCase().replace(/[^0-9a-zа-я\u0e01-\u0e59]/g, "");

const unlessSame = (text: string | undefined, own: string | undefined): string | undefined =>
  text && bare(text) !== bare(own) ? text : undefined;

const DAY_NAMES = ["Mo", "Tu", "We", "Th", "Fr", "Sa", "Su"];

/** "coast.example" of "https://coast.example/piers". */
export const hostOf = (address: string): string =>
  address.slice(address.lastIndexOf("//") + 2).split("/")[0] ?? "";

/** "Mon-Fri 09:00-00:00; Sat closed" for "Mo-Fr 09:00-24:00; Sa off". */
export function hoursInWords(text: string): string {
  const hours = text.trim();
  if (hours === "24/7") return t("pl_247");
  const days = t("days_short").split(",");
  return hours
    .replace(
      /(?<![A-Za-z])(Mo|Tu|We|Th|Fr|Sa|Su)(?![A-Za-z])/g,
      (day) => days[DAY_NAMES.indexOf(day)]?.trim() || day,
    )
    .replace(/\boff\b/g, t("pl_off"))
    .replaceAll("24:00", "00:00");
}

/** Undefined where there is no such text. */
function known(key: string): string | undefined {
  const text = t(key as TextKey);
  return text === key ? undefined : text;
}

function priceText({ lo, hi }: { lo?: number | undefined; hi?: number | undefined }): string | undefined {
  if (!hi) return undefined;
  return lo ? `฿${lo}-${hi}` : t("place_price_upto", { n: `฿${hi}` });
}

/** Null when there is nothing to show. */
export function sourceFacts({ place: own, src }: PlaceCard): readonly Fact[] | null {
  if (!src) return null;
  const phone = unlessSame(src.phone, own?.phone);
  const hours = unlessSame(src.hours, own?.hours);
  const site = unlessSame(src.site, own?.site);
  const { cuisine, price, addr, brand, email, props, links } = src;
  const has = [phone, hours, site, addr, brand, email, cuisine, price, props?.length, links?.length];
  if (!has.some(Boolean)) return null;

  const social = Object.entries(SOCIAL).flatMap(([kind, text]) =>
    (links ?? []).flatMap(({ k, url }): FactValue[] => {
      const address = k === kind && bare(url) !== bare(site) ? webLink(url) : null;
      return address ? [{ text, address }] : [];
    }),
  );
  return [
    ...fact("place_f_phone", phone, dialLink),
    ...fact("place_f_hours", hours && hoursInWords(hours)),
    ...fact("place_f_cuisine", cuisine && (known(`pl_cui_${cuisine}`) ?? cuisine)),
    ...fact("place_f_price", price && priceText(price)),
    ...fact("place_f_addr", addr),
    ...fact("place_f_brand", brand),
    ...fact("place_f_site", site, webLink),
    ...fact("place_f_mail", email, mailLink),
    ...(social.length ? [{ label: t("place_f_links"), values: social }] : []),
    ...fact("place_f_props", props?.flatMap((key) => known(`pl_prop_${key}`) ?? []).join(", ")),
  ];
}

/** What the card itself says; its hours stand as they were written. */
export const ownFacts = ({ place: own }: PlaceCard): readonly Fact[] => [
  ...fact("place_f_phone", own?.phone, dialLink),
  ...fact("place_f_hours", own?.hours),
  ...fact("place_f_site", own?.site, webLink),
];
