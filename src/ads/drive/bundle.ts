// The ads of the area, kept on the phone. They are asked for anew when they are old, the driver is far from where
// they were true or wants another language; meanwhile, and when nobody answers, those that are there go on.
import * as v from "valibot";
import type { Tier } from "../../account/tier";
import { createPatience } from "../../core/asking/patience";
import { failed } from "../../core/asking/server";
import { KEYS } from "../../core/config";
import { isWithin } from "../../core/elapsed";
import { type LatLon, metresBetween } from "../../core/here/position";
import { deviceId } from "../../core/kept/storage";
import { stored } from "../../core/kept/stored";
import { lang } from "../../core/language";
import { caught } from "../../core/navlog/record";
import { note } from "../../core/trouble/traceLog";
import { AdBundle, adHide, adsBundle, type DriveAd } from "../api";
import { demoIds } from "../data/demoAds";
import { onServer } from "../data/onServer";

const FRESH_S = 1800;
const FAR_M = 40_000;
const ASK_AGAIN_MS = 3000;
const HIDDEN_MAX = 300;

const Kept = v.object({
  d: AdBundle,
  at: v.number(),
  lat: v.number(),
  lon: v.number(),
  lang: v.optional(v.string()),
});
type Kept = v.InferOutput<typeof Kept>;
const copy = stored<Kept | null>(KEYS.adBundle, Kept, null, caught("ads.loadBundle"));
const hidden = stored<readonly string[]>(KEYS.adHidden, v.array(v.string()), []);

let held: Kept | null = null;
/** Which demo ads ran when it came: each is in the bundle, too. */
let heldFor = "";
let isAsking = false;
const patience = createPatience(ASK_AGAIN_MS);

export const bundle = (): AdBundle | null => held?.d ?? null;

/** Without those that the driver does not want to see. */
export function ads(): readonly DriveAd[] {
  const all = held?.d.ads ?? [];
  const unwanted = hidden.peek();
  return unwanted.length > 0 ? all.filter(({ c }) => !c || !unwanted.includes(c)) : all;
}

export async function load(): Promise<void> {
  await hidden.read();
  const last = await copy.read();
  if (last?.d.ads.length) held = last;
}

function isFresh(here: LatLon): boolean {
  if (!held || heldFor !== demoIds() || held.lang !== lang()) return false;
  return isWithin((held.d.ttl || FRESH_S) * 1000, held.at) && metresBetween(held, here) <= FAR_M;
}

/** Asks for new ones when it is time to. Nobody needs to wait for it. */
export async function refresh({ lat, lon, km, tier }: LatLon & { km: number; tier: Tier }): Promise<void> {
  if (isAsking || isFresh({ lat, lon }) || patience.isResting()) return;
  isAsking = true;
  const ids = demoIds();
  const language = lang();
  const query = { lat, lon, lang: language, tier, km: Math.round(km), dev: await deviceId() };
  const reply = await adsBundle(query);
  isAsking = false;
  patience.note(!failed(reply));
  if (failed(reply)) return;
  const all = reply.ads.map((ad) => ({ ...ad, img: ad.img && onServer(ad.img) }));
  held = { d: { ...reply, ads: all }, at: Date.now(), lat, lon, lang: language };
  heldFor = ids;
  note(`реклама: пачка на район, объявлений ${all.length}`);
  await copy.write(held);
}

/** For good, whatever the server sends from now on. */
export async function hide(c: string): Promise<void> {
  void adHide(c);
  await hidden.change((all) => (all.includes(c) ? all : [...all, c].slice(-HIDDEN_MAX)));
}
