// What businesses do about their own campaigns: prepare them, send them to a person's review, run and count them.
import * as v from "valibot";
import { ask, type Refusal, removal } from "../../core/asking/server";
import {
  AnyRecord,
  AnyReply,
  flag,
  idIfAny,
  idText,
  listOf,
  number,
  oneOf,
  outcome,
  record,
  rowsIfAny,
  rowsOf,
  text,
} from "../../core/checked";
import type { Person } from "../../core/who/identity";
import { errorTexts } from "../../i18n/errorTexts";
import { onServer } from "../data/onServer";

/** The server hides small numbers, so a count may come as "<5". It is shown as it comes. */
const figure = v.union([v.number(), v.string()]);
const figureOrMissing = v.fallback(v.optional(figure), undefined);
export type Figure = v.InferOutput<typeof figure>;

export const ACTIONS = ["via", "save", "more", "call", "url", "promo"] as const;
export type Action = (typeof ACTIONS)[number];

/** Text and picture in one language, as far as the wizard edits them. */
export const Creative = v.object({
  id: idIfAny,
  lang: text,
  surface: listOf(v.string()),
  title: text,
  subtitle: text,
  body: text,
  voice_text: text,
  voice_gender: text,
  image_key: idIfAny,
  img: text,
  voiced: flag,
  cta: listOf(v.object({ a: v.picklist(ACTIONS), v: text })),
});

const VALUE_KINDS = ["pct", "fixed", "gift", "price"] as const;
export type ValueKind = (typeof VALUE_KINDS)[number];

export const Campaign = v.object({
  id: idText,
  kind: oneOf("place", "coupon"),
  name: text,
  status: text,
  review: text,
  review_note: text,
  lat: number,
  lon: number,
  place_ref: idIfAny,
  radius_m: number,
  trig: oneOf("place", "poi"),
  trig_cat: text,
  starts_at: number,
  ends_at: number,
  dow: text,
  hours: text,
  cap_day: number,
  cap_total: number,
  cap_user_day: number,
  gap_s: number,
  /** Whole: those that are not edited go back as they came. */
  creatives: listOf(AnyRecord),
  coupon: record({
    value_kind: oneOf(...VALUE_KINDS),
    value_num: number,
    value_cur: text,
    min_check: number,
    limit_total: number,
    limit_user: number,
    ttl_min: number,
  }),
  shown: figureOrMissing,
  clicks: figureOrMissing,
  price_amount: figureOrMissing,
  price_cur: text,
  price_per: text,
});
export type Campaign = v.InferOutput<typeof Campaign>;

const Me = v.object({
  eligible: flag,
  reason: text,
  business: record({ name: text }),
  counts: record({ pending: number, live: number }),
  limits: record({ pending: number, live: number }),
  campaigns: rowsIfAny(Campaign),
  /** There for a business whose cashiers can be invited. */
  advertiser: v.optional(v.unknown()),
});
export type Cabinet = v.InferOutput<typeof Me>;

/** The user's own campaigns, with what a moderator wrote about them. */
export const me = () => ask(Me, { path: "/svc/adcab-me", fields: {} });

/** On top of the record what is null or missing is left out; within it the server reads nulls. */
export const save = (draft: Readonly<Record<string, unknown>>, as?: Person) =>
  ask(v.object({ id: idText, review: text }), {
    path: "/svc/adcab-save",
    fields: Object.fromEntries(Object.entries(draft).filter(([, value]) => value != null)),
    as,
  });

const forCampaign = (what: string) => (id: string) =>
  ask(outcome({}), { path: `/svc/adcab-${what}`, fields: { id } });
export const submit = forCampaign("submit");
export const pause = forCampaign("pause");
export const resume = forCampaign("resume");
const erase = forCampaign("delete");
export const remove = (id: string) => removal(erase(id));

const Figures = v.pipe(
  AnyRecord,
  v.transform(
    (all): Readonly<Record<string, Figure>> =>
      Object.fromEntries(
        Object.entries(all).filter((entry): entry is [string, Figure] => v.is(figure, entry[1])),
      ),
  ),
);
const Stats = v.object({
  totals: Figures,
  /** No sum where too few coupons were redeemed to show one. */
  checks: record({ sum: figureOrMissing, cur: text }),
  taps: Figures,
  /** Each with its date `d`: 2026-03-07. */
  days: rowsOf(Figures),
});
export type CampaignStats = v.InferOutput<typeof Stats>;

export const stats = (id: string, days = 30) =>
  ask(Stats, { path: "/svc/adcab-stats", fields: { id, days } });

const Reach = v.object({ n: number, days: number, few: flag });
/** About how many people drove through a circle lately. */
export type Reach = v.InferOutput<typeof Reach>;
export const reach = (lat: number, lon: number, radiusM: number) =>
  ask(Reach, { path: "/svc/adcab-reach", fields: { lat, lon, radius_m: radiusM } });

/** The picture as a JPEG in base64. */
export const image = (data: string) =>
  ask(v.object({ key: idText }), { path: "/svc/adcab-image", fields: { data }, timeoutMs: 60_000 });

/** Has the voice-over made. */
export const bakeVoice = (creativeId: string) =>
  ask(AnyReply, { path: "/svc/adcab-voice", fields: { creative_id: creativeId }, timeoutMs: 60_000 });

export const imgUrl = (path: string | null | undefined): string | null => (path ? onServer(path) : null);

export const errText: (reply: Refusal | null) => string = errorTexts(
  {
    login_required: "adc_err_login",
    no_business: "adc_err_no_business",
    not_found: "adc_err_not_found",
    no_name: "adc_err_no_name",
    too_long: "adc_err_too_long",
    bad_point: "adc_err_point",
    bad_place: "adc_err_point",
    bad_radius: "adc_err_radius",
    bad_dates: "adc_err_dates",
    bad_hours: "adc_err_hours",
    no_title: "adc_err_no_title",
    no_voice_text: "adc_err_no_voice",
    bad_url: "adc_err_url",
    bad_phone: "adc_err_phone",
    bad_promo: "adc_err_promo",
    bad_value: "adc_err_value",
    bad_value_kind: "adc_err_value",
    category_blocked: "adc_err_blocked",
    pending_limit: "adc_err_pending_limit",
    live_limit: "adc_err_live_limit",
    too_many: "adc_err_too_many",
    voice_limit: "adc_err_voice_limit",
    image_limit: "adc_err_image_limit",
    "bad size": "adc_err_image_big",
    "not an image": "adc_err_image_bad",
    closed: "adc_err_closed",
    kind_fixed: "adc_err_kind_fixed",
    net: "adc_err_generic",
  },
  "adc_err_generic",
);
