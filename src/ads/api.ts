// Ads along the drive, and what owners of businesses do about theirs.
import * as v from "valibot";
import { AnyRecord, flag, listOf, number, text } from "../core/checked";
import { identBody, type Person } from "../core/identity";
import { ask } from "../core/server";
import { readIdentity } from "../core/storage";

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

/** The ads of the area; `ttl` says for how many seconds. */
export const adsBundle = ({ lat, lon, lang, tier, km, dev }: AdsQuery) =>
  ask(v.looseObject({ ads: listOf(AnyRecord), ttl: number }), {
    path: "/ads/bundle",
    query: { lat, lon, lang, tier, km, pf: "native", dev },
  });

/** Each event brings a coarse position of its own, so the exact one stays here. Any reply means taken. */
export async function adEvents(events: readonly object[]) {
  await readIdentity();
  const { atLat: _lat, atLon: _lon, ...body } = identBody({ events });
  return ask(AnyRecord, { path: "/svc/ad-events", fields: body, identified: false });
}

/** Any reply means done. */
export const adHide = (c: string) => ask(AnyRecord, { path: "/svc/ad-hide", fields: { c } });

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
  ask(v.object({ ok: flag }), { path: "/svc/ad-report", fields: complaint });

/** `same`: nothing changed since revision `rev`. */
export const demoList = (lang: string, rev: string) =>
  ask(v.object({ items: listOf(AnyRecord), rev: text, same: flag }), {
    path: "/ads/demo",
    query: { lang, rev },
  });

export const ownerDemo = (ad: object) =>
  ask(v.object({ c: text, name: text }), {
    path: "/svc/owner-demo",
    fields: ad,
    timeoutMs: 60_000,
  });

export const ownerDemoOff = (c: string) => ask(AnyRecord, { path: "/svc/owner-demo-off", fields: { c } });

/** No days end the highlight. */
export const poiHighlight = (poiId: string, days: number) =>
  ask(v.object({ ok: flag, until: number }), {
    path: "/svc/poi-highlight",
    fields: { poiId, days },
  });

const HighlightsReply = v.object({ items: listOf(v.object({ id: v.string(), until: v.number() })) });
export const poiHighlights = () => ask(HighlightsReply, { path: "/poi-highlights" });

/** Any reply means taken. */
export const hlEvents = (events: readonly object[], who?: Person) =>
  ask(AnyRecord, { path: "/svc/hl-events", fields: { events }, timeoutMs: 20_000, as: who });

const Campaign = v.looseObject({ id: v.string(), name: text, review_note: text });

/** The user's own campaigns, with what a moderator wrote about them. */
export const adcabMe = () =>
  ask(v.object({ campaigns: listOf(Campaign) }), { path: "/svc/adcab-me", fields: {} });
