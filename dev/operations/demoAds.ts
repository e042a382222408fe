// Ads that owners of businesses try out: each runs for two hours, for everybody near it.
import type { DemoAd, DriveAd, demoList, ownerDemo, ownerDemoOff } from "../../src/ads/api.ts";
import { view } from "../media/pictures.ts";
import { badRequest, type Operations, type Reply, type ReplyOf } from "../operation.ts";
import { signedIn } from "../people/accounts.ts";
import { langOf, positionIn } from "../query.ts";
import { distanceM, type LatLon } from "../region/geo.ts";
import { pointsNear } from "../region/region.ts";
import type { Lang, Names } from "../region/types.ts";
import { inWorld, type World } from "../world.ts";
import { readLink } from "./search.ts";

const RUNS_MS = 2 * 3600_000;
/**
 * Both the circle told to the app and the distance within which the ad joins a drive.
 */
const REACH_M = 30_000;
/**
 * Two positions this close count as one place, both for an owner's running ad and for the known
 * point that lends its name.
 */
const SAME_SPOT_M = 30;

/**
 * An ad belongs to the account in "by", and only that account can end it early. Its name is kept
 * in all languages, since each reader picks their own.
 */
interface Demo extends LatLon {
  c: string;
  by: string;
  name: Names;
  cat: string | undefined;
  phone: string | undefined;
  endsMs: number;
}

const TEXT: Names = {
  ru: "Загляните к нам: мы совсем рядом с вашей дорогой.",
  en: "Drop in: we are right beside your road.",
  th: "แวะมาหาเราได้ เราอยู่ติดถนนที่คุณผ่าน",
};

/**
 * Ads that have run out stay in this list, so readers go through live, which leaves them out by
 * the clock.
 */
const demosOf = inWorld(() => [] as Demo[]);
const live = (world: World): Demo[] => demosOf(world).filter(({ endsMs }) => endsMs > world.nowMs());
/**
 * The ids joined in order, so it changes whenever an ad starts, runs out or is taken off. Without
 * ads it is empty.
 */
const revOf = (demos: readonly Demo[]): string => demos.map(({ c }) => c).join(" ");

const listed = ({ c, lat, lon, name, cat, phone, endsMs }: Demo, lang: Lang): DemoAd => ({
  c,
  lat,
  lon,
  r: REACH_M,
  title: name[lang],
  adv: name[lang],
  sub: undefined,
  cat,
  text: TEXT[lang],
  img: `/ad-picture/${view(7, 480, 240)}`,
  phone,
  ends: endsMs,
});

/** The same as ads of the drive. */
export const demoAdsAt = (world: World, here: LatLon, lang: Lang): DriveAd[] =>
  live(world)
    .filter(({ lat, lon }) => distanceM(here.lat, here.lon, lat, lon) <= REACH_M)
    .map((demo) => {
      // Built from the listed form, so an ad reads the same in the list and on a drive.
      const { c, lat, lon, title, adv, text, img } = listed(demo, lang);
      const cta = [{ a: "via", l: undefined, v: undefined }];
      return {
        c,
        id: `${c}-1`,
        trig: "place",
        lat,
        lon,
        surface: ["card"],
        title,
        adv,
        text,
        img,
        cta,
      } as DriveAd;
    });

/**
 * Empty texts and other types become undefined, so that the ?? chains below go on to the next
 * source.
 */
const textOf = (value: unknown): string | undefined =>
  typeof value === "string" && value ? value : undefined;

export const demoAds = {
  "GET /ads/demo": ({ world, query }): ReplyOf<typeof demoList> => {
    const demos = live(world);
    const rev = revOf(demos);
    // A reader who has this very list is spared it. An empty rev never counts as the same, so when
    // the last ad has ended the reader gets an empty list and can clear the old one.
    if (rev && rev === query.get("rev")) return { items: undefined, rev, same: true };
    return { items: demos.map((demo) => listed(demo, langOf(query.get("lang")))), rev, same: false };
  },
  "POST /svc/owner-demo": signedIn(({ world, body }, account): ReplyOf<typeof ownerDemo> | Reply => {
    if (!account.owner) return { error: "forbidden" };
    const { gmaps } = body;
    const linked = typeof gmaps === "string" ? readLink(gmaps) : null;
    // The exact point of a link comes first, then the one it is near, and the position in the
    // request last.
    const at = linked?.at ?? linked?.near ?? positionIn(body);
    // With a link the error is about the link, without one about the position.
    if (!at) return gmaps ? { error: "gmaps" } : badRequest("bad_position");
    const isAt = (one: LatLon) => distanceM(one.lat, one.lon, at.lat, at.lon) <= SAME_SPOT_M;
    // Trying again within 30 metres gives back the running ad with its old end, so repeats neither
    // pile up nor prolong it. Another owner can have one at the same spot.
    const known = live(world).find((demo) => demo.by === account.id && isAt(demo));
    if (known) return { c: known.c, name: known.name.en };
    const [near] = pointsNear(at.lat, at.lon, SAME_SPOT_M);
    // The name in the link goes before the typed one, and either is used for all three languages.
    // Without both, the known point nearby gives its name, and failing that a general word does.
    const given = textOf(linked?.name) ?? textOf(body["placeName"]);
    const name = given
      ? { ru: given, en: given, th: given }
      : (near?.name ?? { ru: "Место", en: "A place", th: "สถานที่" });
    // What the owner sent wins over the known point, field by field. Started at 10:00, the ad ends
    // at 12:00.
    const demo: Demo = {
      ...at,
      c: `demo:${crypto.randomUUID().slice(0, 8)}`,
      by: account.id,
      name,
      cat: textOf(body["cat"]) ?? near?.cat,
      phone: textOf(body["phone"]) ?? near?.phone,
      endsMs: world.nowMs() + RUNS_MS,
    };
    demosOf(world).push(demo);
    return { c: demo.c, name: name.en };
  }),
  "POST /svc/owner-demo-off": signedIn(({ world, body }, account): ReplyOf<typeof ownerDemoOff> => {
    const all = demosOf(world);
    // Searches the whole list, so an ad that has just run out can still be taken off. An unknown
    // one and somebody else's get the same answer.
    const its = all.find(({ c, by }) => c === body["c"] && by === account.id);
    if (!its) return { error: "forbidden" };
    all.splice(all.indexOf(its), 1);
    return {};
  }),
} satisfies Operations;
