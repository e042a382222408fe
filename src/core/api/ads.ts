// Ads along the drive, and what owners of businesses do about theirs.
import * as v from "valibot";
import { AnyRecord, as, flag, listOf, number, text } from "../checked";
import { ask, askFully, identBody } from "./identity";
import { get, post, postAnyStatus } from "./transport";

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
  get("/ads/bundle", { lat, lon, lang, tier, km, pf: "native", dev }).then(
    as(v.looseObject({ ads: listOf(AnyRecord), ttl: number })),
  );

/** Each event brings a coarse position of its own, so the exact one stays here. Any reply means taken. */
export function adEvents(events: readonly object[]) {
  const { atLat: _lat, atLon: _lon, ...body } = identBody({ events });
  return post("/svc/ad-events", body);
}

/** Any reply means done. */
export const adHide = (c: string) => ask("/svc/ad-hide", { c });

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
  ask("/svc/ad-report", complaint).then(as(v.object({ ok: flag })));

/** `same`: nothing changed since revision `rev`. */
export const demoList = (lang: string, rev: string) =>
  get("/ads/demo", { lang, rev }).then(as(v.object({ items: listOf(AnyRecord), rev: text, same: flag })));

export const ownerDemo = (ad: object) =>
  postAnyStatus("/svc/owner-demo", identBody(ad), 60_000).then(
    as(v.object({ c: text, name: text, error: text })),
  );

export const ownerDemoOff = (c: string) =>
  ask("/svc/owner-demo-off", { c }).then(as(v.object({ error: text })));

/** No days end the highlight. */
export const poiHighlight = (poiId: string, days: number) =>
  askFully("/svc/poi-highlight", { poiId, days }).then(
    as(v.object({ ok: flag, until: number, error: text })),
  );
