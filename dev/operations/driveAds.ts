// Ads along the drive, and what phones tell of them.
import { readFileSync } from "node:fs";
import type { adHide, adReport, adsBundle } from "../../src/ads/api.ts";
import { showPicture } from "../media/pictures.ts";
import { speak } from "../media/speech.ts";
import { badRequest, type Operations, Reply, type ReplyOf } from "../operation.ts";
import { anybody, identified } from "../people/accounts.ts";
import { langOf, positionOf } from "../query.ts";
import { distanceM } from "../region/geo.ts";
import type { Lang } from "../region/types.ts";
import { adEventsOf, adOf, campaigns } from "../trade/advertisers.ts";
import { ownAds, ownClip } from "../trade/ownAds.ts";
import { inWorld } from "../world.ts";
import { demoAdsAt } from "./demoAds.ts";

/**
 * 80 km in metres, as distanceM measures. An ad exactly that far away still counts as near.
 */
const AREA_M = 80_000;

/** What the sponsor's clips say; the app shows it on its card. */
const sponsorTexts: Readonly<Record<Lang, readonly string[]>> = JSON.parse(
  readFileSync(new URL("../../src/ads/drive/sponsorTexts.json", import.meta.url), "utf8"),
);

/**
 * The report bodies as the phones sent them, in order of arrival.
 */
export const complaintsOf = inWorld(() => [] as unknown[]);

/**
 * Speaks a text, or answers 404. A missing text never reaches speak, and no sound from speak ends
 * in the same 404, so callers may pass on whatever their lookup found.
 */
async function clip(text: string | undefined, lang: string, gender: string): Promise<Reply> {
  const sound = text && (await speak({ text, lang, gender, engine: "" }));
  return sound ? new Reply(200, sound, "audio/mpeg") : new Reply(404, { error: "not_found" });
}

export const driveAds = {
  "GET /ads/bundle": ({ world, query }): ReplyOf<typeof adsBundle> | Reply => {
    const here = positionOf(query);
    if (!here) return badRequest("bad_position");
    const lang = langOf(query.get("lang"));
    const isHere = (at: { lat: number; lon: number }) =>
      distanceM(here.lat, here.lon, at.lat, at.lon) <= AREA_M;
    // An ad without coordinates is measured from 0, 0, so it drops out for a driver farther than
    // 80 km from that point.
    const own = ownAds(world, lang).filter(({ lat = 0, lon = 0 }) => isHere({ lat, lon }));
    // The number n is the place in the whole list of campaigns, counted before the far ones drop
    // out. If campaigns 0 and 2 are near, they keep 0 and 2; filtering first would renumber them
    // as the phone moves.
    const ads = campaigns(world).flatMap((one, n) => (isHere(one.point) ? [adOf(one, lang, n)] : []));
    return {
      ads: [...demoAdsAt(world, here, lang), ...own, ...ads],
      ttl: 1800,
      gap: 120_000,
      tick: 15_000,
      mark: true,
    };
  },
  "GET /ad-clip": ({ world, query }) => {
    const lang = langOf(query.get("lang"));
    // Own clips are looked up first and bring their own voice; a campaign is tried when there is
    // none, and is read with the "f" voice.
    const own = ownClip(world, query.get("c"), lang);
    if (own) return clip(own.text, lang, own.gender);
    // An unknown id leaves this undefined, and clip turns that into a 404.
    const its = campaigns(world).find(({ id }) => id === query.get("c"));
    return clip(
      its && `${its.point.name[lang]}. ${its.offer.title[lang]}. ${its.offer.text[lang]}`,
      lang,
      "f",
    );
  },
  "GET /ad-picture/": showPicture,
  "GET /ad": ({ query }) => {
    const lang = langOf(query.get("lang"));
    // Without "i" this is 0, the first text. Something unreadable becomes NaN, which finds no text
    // and so gives a 404. Voices alternate by index: 2 is read by "f", 3 by "m".
    const index = Number(query.get("i"));
    return clip(sponsorTexts[lang][index], lang, index % 2 === 0 ? "f" : "m");
  },
  "POST /svc/ad-events": anybody(({ world, body }) => {
    const { events, deviceId } = body;
    // Anything but a list counts as no events, and the phone still gets its empty answer.
    for (const event of Array.isArray(events) ? events : []) {
      const { t, c, cr, ts } = event;
      // The key joins device, time and the event's own fields, so an event that a phone sends
      // again replaces its earlier copy instead of counting twice.
      adEventsOf(world).set([deviceId, ts, t, c, cr].join("|"), event);
    }
    return {};
  }),
  // The bundle does not say who asks for it: the phone itself leaves out what its driver hid.
  "POST /svc/ad-hide": identified((): ReplyOf<typeof adHide> => ({})),
  "POST /svc/ad-report": identified(({ world, body }): ReplyOf<typeof adReport> => {
    complaintsOf(world).push(body);
    return { ok: true };
  }),
} satisfies Operations;
