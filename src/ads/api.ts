// Ads along the drive, and what owners of businesses do about theirs.
import * as v from "valibot";
import { ask } from "../core/asking/server";
import {
  AnyReply,
  flag,
  idIfAny,
  idText,
  listOf,
  number,
  onEarth,
  outcome,
  record,
  rowsIfAny,
  rowsOf,
  text,
} from "../core/checked";
import { readIdentity } from "../core/kept/storage";
import { identBody, type Person } from "../core/who/identity";

export interface AdsQuery {
  lat: number;
  lon: number;
  lang: string;
  tier?: string | null;
  /** Driven on this trip. */
  km: number;
  /** The device id. */
  dev: string;
}

/** What the driver can do about an ad; `v` is the phone number, address or code. */
const CallToAction = v.object({ a: v.string(), l: text, v: text });
export type CallToAction = v.InferOutput<typeof CallToAction>;

/** Distances are in metres, `gap` in seconds. */
export const DriveAd = v.object({
  /** The campaign, and the creative of it. */
  c: idIfAny,
  id: idIfAny,
  /** On which occasion it shows; "timer" when missing. */
  trig: text,
  /** Categories of points, with commas between them. */
  cat: text,
  /** Weekdays as digits, Sunday is 0. */
  dow: text,
  /** Local hours, over midnight too. */
  h0: number,
  h1: number,
  lat: number,
  lon: number,
  /** It shows no farther away; "place" ads only nearer than `trigR`, too. */
  r: number,
  trigR: number,
  gap: number,
  /** So often a day on one phone. */
  capUser: number,
  prio: number,
  w: number,
  /** "voice", and "card" or other words for it. */
  surface: listOf(v.string()),
  audio: text,
  title: text,
  adv: text,
  sub: text,
  text,
  img: text,
  url: text,
  cta: listOf(CallToAction),
  /** It carries a coupon of this value. */
  cpn: record({ vt: text }),
});
export type DriveAd = v.InferOutput<typeof DriveAd>;

/** `ttl` is in seconds; `gap`, between any two ads, and `tick`, between two looks for near ones, in ms. */
export const AdBundle = v.object({
  ads: rowsOf(DriveAd),
  ttl: number,
  gap: number,
  tick: number,
  mark: flag,
});
export type AdBundle = v.InferOutput<typeof AdBundle>;

/** The ads of the area. */
export const adsBundle = ({ lat, lon, lang, tier, km, dev }: AdsQuery) =>
  ask(AdBundle, {
    path: "/ads/bundle",
    query: { lat, lon, lang, tier, km, pf: "native", dev },
  });

/** Each event brings a coarse position of its own, so the exact one stays here. Any reply means taken. */
export async function adEvents(events: readonly object[], who?: Person) {
  await readIdentity();
  const { atLat: _lat, atLon: _lon, ...body } = identBody({ events }, who);
  return ask(AnyReply, { path: "/svc/ad-events", fields: body, identified: false });
}

/** Any reply means done. */
export const adHide = (c: string) => ask(AnyReply, { path: "/svc/ad-hide", fields: { c } });

export interface AdComplaint {
  /** The campaign and its creative. */
  c: string;
  cr?: string | null;
  reason: string;
  /** Null leaves the identity's position. */
  atLat?: number | null;
  atLon?: number | null;
}

export const adReport = (complaint: AdComplaint) =>
  ask(outcome({}), { path: "/svc/ad-report", fields: complaint });

/** An ad that the owner of a business tries out. `r` is in metres, `ends` in ms. */
const DemoAd = v.object({
  c: idText,
  ...onEarth,
  r: number,
  title: text,
  adv: text,
  sub: text,
  cat: text,
  text,
  img: text,
  phone: text,
  ends: number,
});
export type DemoAd = v.InferOutput<typeof DemoAd>;

/** `same`: nothing changed since revision `rev`. */
export const demoList = (lang: string, rev: string) =>
  ask(v.object({ items: listOf(DemoAd, "c"), rev: idIfAny, same: flag }), {
    path: "/ads/demo",
    query: { lang, rev },
  });

export const ownerDemo = (ad: object) =>
  ask(v.object({ c: idText, name: text }), {
    path: "/svc/owner-demo",
    fields: ad,
    timeoutMs: 60_000,
  });

export const ownerDemoOff = (c: string) => ask(AnyReply, { path: "/svc/owner-demo-off", fields: { c } });

/** No days end the highlight. */
export const poiHighlight = (poiId: string, days: number) =>
  ask(outcome({ until: number }), {
    path: "/svc/poi-highlight",
    fields: { poiId, days },
  });

const HighlightsReply = v.object({ items: rowsIfAny(v.object({ id: idText, until: v.number() })) });
export const poiHighlights = () => ask(HighlightsReply, { path: "/poi-highlights" });

/** Any reply means taken. */
export const hlEvents = (events: readonly object[], who?: Person) =>
  ask(AnyReply, { path: "/svc/hl-events", fields: { events }, timeoutMs: 20_000, as: who });
