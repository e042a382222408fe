// A campaign as its wizard edits it: numbers are texts as they were typed. Pure rules; the wizard keeps the form.
import { as, type Fields } from "../../core/checked";
import type { LatLon } from "../../core/here/position";
import { isBlank } from "../../core/isBlank";
import type { Lang } from "../../core/language";
import { typedNumber } from "../../core/screens/typedNumber";
import type { TextKey } from "../../i18n/engine";
import { ACTIONS, type Action, type Campaign, Creative, imgUrl, type ValueKind } from "./api";

export const STEPS = ["what", "where", "when", "look", "much"] as const;
export type Step = (typeof STEPS)[number];

/**
 * fromCampaign fills it and toDraft turns it into what is saved. Numbers stay as typed until check
 * or toDraft reads them, so a half-typed one can be held without loss.
 */
export interface CampaignForm {
  id: string | null;
  kind: "place" | "coupon";
  name: string;
  /** What the coupon gives, how much of it, and from which bill on. */
  vk: ValueKind;
  vn: string;
  cur: string;
  minCheck: string;
  cpnTotal: string;
  cpnUser: string;
  ttl: string;
  /**
   * Null until a place is chosen; check does not let the "where" step pass without it.
   */
  point: LatLon | null;
  placeRef: string | null;
  radius: number;
  trig: "place" | "poi";
  trigCat: string;
  /** Null: when it is saved. */
  startsAt: number | null;
  /** Null: without an end. */
  days: number | null;
  /** Digits in their order, 0 for Sunday; empty for every day. */
  dow: string;
  allDay: boolean;
  /**
   * Whole-day campaigns hold hours here too, which toDraft then leaves out.
   */
  h0: string;
  h1: string;
  /** The creative that is edited, and its language. */
  crId: string | null;
  lang: string;
  title: string;
  sub: string;
  body: string;
  imageKey: string | null;
  /**
   * For display: toDraft sends imageKey and not this address.
   */
  imgUri: string | null;
  /** The buttons, each with what it needs: a number, an address, a code. */
  cta: Readonly<Partial<Record<Action, string>>>;
  voiceOn: boolean;
  voiceText: string;
  voiceG: "f" | "m";
  capDay: string;
  capTotal: string;
  capUser: string;
  /**
   * In minutes, while the server counts the gap in seconds.
   */
  gapMin: number;
  /** The creatives in other languages. */
  others: readonly Fields[];
}

const DAY_MS = 24 * 3600_000;
/**
 * Hours as the server writes them, "8-20" or "08-20". Anything else, an empty text included, is
 * taken as all day.
 */
const WINDOW = /^(\d{1,2})-(\d{1,2})$/;
/**
 * The other buttons are saved by name alone, without a value.
 */
const WITH_VALUE: readonly Action[] = ["call", "url", "promo"];
export const needsValue = (action: Action): boolean => WITH_VALUE.includes(action);

/**
 * With both times known it is the rounded span between them; an end 14 days after the start gives
 * 14.
 */
function daysOf({ starts_at, ends_at }: Campaign, nowMs: number): number | null {
  if (ends_at === undefined) return null;
  if (starts_at !== undefined) return Math.round((ends_at - starts_at) / DAY_MS);
  // With no start, toDraft will start the campaign when it is saved, so the days left from now are
  // what counts. 1.5 days become 2, and a few hours become 1 rather than 0.
  return Math.max(1, Math.round((ends_at - nowMs) / DAY_MS));
}

interface Around {
  lang: Lang;
  /** Where the business is. */
  point: LatLon | null;
  nowMs?: number;
}

/** Without a campaign, the form of a new one. */
export function fromCampaign(
  campaign: Campaign | null,
  { lang, point, nowMs = Date.now() }: Around,
): CampaignForm {
  const creatives = campaign?.creatives ?? [];
  // The creative in the user's language, else the first one. This stays the raw record, because
  // the others are told apart from it by identity further down.
  const edited = creatives.find((one) => one["lang"] === lang) ?? creatives[0];
  const creative = edited ? as(Creative)(edited) : null;
  const { coupon } = campaign ?? {};
  // Without a window the hours are 9 and 21, ready for when all day is switched off.
  const [, h0 = "9", h1 = "21"] = WINDOW.exec(campaign?.hours ?? "") ?? [];
  // Both coordinates or none. A campaign without them gets no point, not the business's, which
  // serves new campaigns alone.
  const at =
    campaign?.lat !== undefined && campaign.lon !== undefined
      ? { lat: campaign.lat, lon: campaign.lon }
      : null;
  // Most fallbacks replace only what is missing, so a stored limit of 0 stays "0". Radius and gap
  // use "||", so 0 becomes 1000 and 30 there: a gap of 20 seconds rounds to 0 minutes and turns
  // into 30.
  return {
    id: campaign?.id ?? null,
    kind: campaign?.kind ?? "place",
    name: campaign?.name ?? "",
    vk: coupon?.value_kind ?? "pct",
    vn: String(coupon?.value_num ?? ""),
    cur: coupon?.value_cur ?? "THB",
    minCheck: String(coupon?.min_check ?? ""),
    cpnTotal: String(coupon?.limit_total ?? 100),
    cpnUser: String(coupon?.limit_user ?? 1),
    ttl: String(coupon?.ttl_min ?? 120),
    point: campaign ? at : point,
    placeRef: campaign?.place_ref ?? null,
    radius: campaign?.radius_m || 1000,
    trig: campaign?.trig ?? "place",
    trigCat: campaign?.trig_cat ?? "",
    startsAt: campaign?.starts_at ?? null,
    days: campaign ? daysOf(campaign, nowMs) : 30,
    dow: campaign?.dow ?? "",
    allDay: !WINDOW.test(campaign?.hours ?? ""),
    h0,
    h1,
    crId: creative?.id ?? null,
    lang: creative?.lang ?? lang,
    title: creative?.title ?? "",
    sub: creative?.subtitle ?? "",
    body: creative?.body ?? "",
    imageKey: creative?.image_key ?? null,
    imgUri: imgUrl(creative?.img),
    cta: creative ? Object.fromEntries((creative.cta ?? []).map(({ a, v = "" }) => [a, v])) : { via: "" },
    voiceOn: creative?.surface?.includes("voice") ?? false,
    voiceText: creative?.voice_text ?? "",
    voiceG: creative?.voice_gender === "m" ? "m" : "f",
    capDay: String(campaign?.cap_day ?? 200),
    capTotal: String(campaign?.cap_total ?? 1000),
    capUser: String(campaign?.cap_user_day ?? 2),
    gapMin: Math.round((campaign?.gap_s ?? 0) / 60) || 30,
    others: creatives.filter((one) => one !== edited),
  };
}

/**
 * Five to twenty characters after an optional plus, spaces and brackets included: "123-" is too
 * short, "+66 (0)81 234-5678" has 17 and passes.
 */
const PHONE = /^\+?[\d ()-]{5,20}$/;
const SITE = /^https?:\/\/\S+$/i;
/**
 * Letters become NaN, which fails both comparisons. 24 is allowed, for a window that ends at
 * midnight.
 */
const isHour = (text: string): boolean => Number(text) >= 0 && Number(text) <= 24;

function valueProblem({ kind, vk, vn, minCheck }: CampaignForm): TextKey | null {
  if (kind !== "coupon") return null;
  const value = typedNumber(vn);
  // A gift needs no value. A percentage stops at 100, while a fixed sum or a price has no upper
  // bound, and 0 is accepted.
  const isFine = vk === "gift" || (value !== null && (vk !== "pct" || value <= 100));
  return isFine && (isBlank(minCheck) || typedNumber(minCheck) !== null) ? null : "adc_err_value";
}

/**
 * In cta, undefined means the button is off, and an empty text that it is on but not filled in. So
 * an empty number, address or code is a problem only for a button that was chosen.
 */
function lookProblem({ title, voiceOn, voiceText, cta: { call, url, promo } }: CampaignForm): TextKey | null {
  if (isBlank(title)) return "adc_err_no_title";
  if (voiceOn && isBlank(voiceText)) return "adc_err_no_voice";
  if (call !== undefined && !PHONE.test(call.trim())) return "adc_err_phone";
  if (url !== undefined && !SITE.test(url.trim())) return "adc_err_url";
  return promo !== undefined && isBlank(promo) ? "adc_err_promo" : null;
}

/** The first thing that is missing or wrong in a step. */
export function check(form: CampaignForm, step: Step): TextKey | null {
  const { name, point, trig, trigCat, allDay, h0, h1 } = form;
  switch (step) {
    case "what":
      return isBlank(name) ? "adc_err_no_name" : valueProblem(form);
    case "where":
      if (!point) return "adc_err_point";
      return trig === "poi" && !trigCat ? "adc_err_trig_cat" : null;
    case "when":
      // The end may come before the start: 21 to 3 runs past midnight. Equal hours are refused, as
      // they would leave no window.
      return allDay || (isHour(h0) && isHour(h1) && Number(h0) !== Number(h1)) ? null : "adc_err_hours";
    case "look":
      return lookProblem(form);
    case "much":
      // Nothing here can block saving, since toDraft puts the usual value where a count cannot be
      // read.
      return null;
  }
}

const trimmedOrNull = (text: string): string | null => text.trim() || null;
/**
 * Only an unreadable or empty text takes the usual value; a typed 0 is kept.
 */
const countOf = (digits: string, otherwise: number): number => typedNumber(digits) ?? otherwise;

function creativeOf(form: CampaignForm): Fields {
  // A creative not saved before has no id, and spreading null adds no field. The voice text is
  // sent as null while the voice is off, though the form still holds it.
  const { crId, lang, title, sub, body, voiceOn, voiceText, voiceG, imageKey, cta } = form;
  return {
    ...(crId && { id: crId }),
    lang,
    surface: ["card", "list", ...(voiceOn ? ["voice"] : [])],
    title: title.trim(),
    subtitle: trimmedOrNull(sub),
    body: trimmedOrNull(body),
    voice_text: voiceOn ? trimmedOrNull(voiceText) : null,
    voice_gender: voiceG,
    image_key: imageKey,
    cta: chosen(cta).map((a) => (needsValue(a) ? { a, v: cta[a]?.trim() } : { a })),
  };
}

/** What the server takes. */
export function toDraft(form: CampaignForm, nowMs = Date.now()) {
  // At the top level null and undefined mean "leave out", because save drops them; a new campaign
  // thus goes without an id. Empty texts for dow and hours are sent, and so can clear an earlier
  // choice. The other creatives go back whole except for img and voiced.
  const { kind, vk, vn, minCheck, days, allDay, h0, h1, trig, trigCat } = form;
  // A start once set is kept, and the end is counted from it: 30 days from a new campaign's start
  // is 30 times DAY_MS after the moment of saving.
  const startsAt = form.startsAt ?? nowMs;
  return {
    id: form.id,
    kind,
    name: form.name.trim(),
    lat: form.point?.lat,
    lon: form.point?.lon,
    place_ref: form.placeRef,
    radius_m: form.radius,
    trig,
    trig_cat: trig === "poi" && trigCat ? trigCat : null,
    starts_at: startsAt,
    ends_at: days === null ? null : startsAt + days * DAY_MS,
    dow: form.dow,
    hours: allDay ? "" : `${Number(h0)}-${Number(h1)}`,
    cap_day: countOf(form.capDay, 200),
    cap_total: countOf(form.capTotal, 1000),
    cap_user_day: countOf(form.capUser, 2),
    gap_s: form.gapMin * 60,
    creatives: [creativeOf(form), ...form.others.map(({ img: _img, voiced: _voiced, ...rest }) => rest)],
    coupon:
      kind === "coupon"
        ? {
            value_kind: vk,
            value_num: vk === "gift" ? null : typedNumber(vn),
            value_cur: form.cur,
            min_check: typedNumber(minCheck),
            limit_total: countOf(form.cpnTotal, 100),
            limit_user: countOf(form.cpnUser, 1),
            ttl_min: countOf(form.ttl, 120),
          }
        : null,
  };
}

/** In the order of the card. */
export const chosen = (cta: CampaignForm["cta"]): Action[] => ACTIONS.filter((one) => cta[one] !== undefined);

/** A coupon's card has a button of its own. */
const mostActions = (kind: CampaignForm["kind"]): number => (kind === "coupon" ? 3 : 4);

export function switchAction({ cta, kind }: CampaignForm, action: Action): CampaignForm["cta"] {
  // Switching a button off drops what was typed for it. An empty text still counts as on, hence
  // the comparison with undefined.
  const { [action]: value, ...rest } = cta;
  if (value !== undefined) return rest;
  // A fifth button on a place, or a fourth on a coupon, gives back the same object unchanged.
  return chosen(cta).length < mostActions(kind) ? { ...cta, [action]: "" } : cta;
}

/** What no longer fits on the card goes, from the end. */
export const withKind = ({ cta }: CampaignForm, kind: CampaignForm["kind"]): Partial<CampaignForm> => ({
  kind,
  cta: Object.fromEntries(
    chosen(cta)
      .slice(0, mostActions(kind))
      .map((action) => [action, cta[action]]),
  ),
});

const EVERY_DAY = "0123456";

/** Every day is written as none; so who takes the last day away has all of them again. */
export function switchDay(dow: string, day: string): string {
  // Spelling out the seven days first lets one be taken from an empty text: "" without "0" gives
  // "123456".
  const days = dow || EVERY_DAY;
  // Sorting keeps the digits in order, without which the comparison with EVERY_DAY below would
  // miss a full week: "123456" with "0" becomes "0123456" and is written as "".
  const next = days.includes(day) ? days.replace(day, "") : [...days, day].sort().join("");
  return next === EVERY_DAY ? "" : next;
}
