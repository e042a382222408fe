// What people say of their own business, and what others may read of it.
import type {
  BusinessRecord,
  businessPhotoUp,
  businessProfileGet,
  businessProfileSave,
  businessVacanciesGet,
  businessVacancyDelete,
  businessVacancySave,
  publicBusinessGet,
  publicVacanciesGet,
  Vacancy,
} from "../../src/business/api.ts";
import { keepPicture, showPicture, view } from "../media/pictures.ts";
import type { Call, Operations, ReplyOf } from "../operation.ts";
import { accountBy, identified, signedIn } from "../people/accounts.ts";
import { pageOf } from "../people/posts.ts";
import {
  type Business,
  businessAt,
  businessesOf,
  businessOf,
  pictureAt,
  shownBusinesses,
} from "../trade/businesses.ts";
import { cardOf } from "./profile.ts";

/**
 * Serves a business's profile, pictures and vacancies, both to the owner who edits them and to
 * others who read them. The handlers share the list that `businessesOf` keeps for a world and
 * change its records in place. Those that write go through `ofOwner`, which makes a record on
 * first need; those that read use `businessOf`, `businessAt` or `shownBusinesses` and make none.
 * Profiles pass through `shown` on their way out, which maps the stored picture addresses with the
 * host that was asked.
 */
const PHOTO_BYTES_MAX = 1500 * 1024;
/** Where the service cannot work yet. */
const NOT_SERVED = ["Афганистан", "Сирия"];

/**
 * A photo for which `pictureAt` gives null or undefined is dropped by `flatMap`, so the list may
 * be shorter than the stored one. The result is a new object; the stored profile keeps its own
 * addresses.
 */
const shown = (profile: Business["profile"], { headers: { host } }: Call) => ({
  ...profile,
  bannerUrl: pictureAt(host, profile.bannerUrl),
  logoUrl: pictureAt(host, profile.logoUrl),
  photos: (profile.photos ?? []).flatMap((url) => pictureAt(host, url) ?? []),
});

const picturesOf = (profile: Business["profile"], call: Call) => {
  const { bannerUrl = "", logoUrl = "", photos } = shown(profile, call);
  return { bannerUrl, logoUrl, photos };
};

/**
 * May write even when the caller just wants to look: a first call stores a new business. It is
 * pushed into the world's list before it is returned, so what a handler then changes on it lasts.
 * The cast hides that the new profile has nothing but an empty slug.
 */
const ofOwner = (call: Call, account: { id: string }): Business => {
  const its = businessOf(call.world, account);
  if (its) return its;
  const made: Business = {
    id: `biz:${crypto.randomUUID().slice(0, 8)}`,
    owner: account.id,
    drawn: null,
    vacancies: [],
    profile: { slug: "" } as Business["profile"],
  };
  businessesOf(call.world).push(made);
  return made;
};

/**
 * The upload kinds that replace one picture. "biz_gallery" is not here, because it adds to a list.
 */
const FIELDS = { biz_banner: "bannerUrl", biz_logo: "logoUrl" } as const;

/** A vacancy as job seekers see it. */
const forSeekers = ({ owner, profile, vacancies }: Business, me: string | undefined) =>
  vacancies
    .filter(({ status }) => status !== "closed")
    .map((vacancy) => ({
      ...vacancy,
      city: vacancy.city || profile.city,
      userId: owner,
      isOwn: owner === me,
    }));

export const businesses = {
  "POST /svc/business-profile": signedIn((call, me): ReplyOf<typeof businessProfileGet> => {
    const its = businessOf(call.world, me);
    // Without a business there is nothing to spread, and the reply is just `{ exists: false }`.
    return { ...(its && shown(its.profile, call)), exists: Boolean(its) } as BusinessRecord;
  }),
  "POST /svc/business-profile-save": signedIn((call, me): ReplyOf<typeof businessProfileSave> => {
    const sent = call.body["profile"] as Business["profile"];
    // Comes before `ofOwner`, so that a refused country does not leave an empty business behind.
    if (NOT_SERVED.includes(sent.countryOfOperation ?? "")) return { error: "country_not_supported" };
    const its = ofOwner(call, me);
    // People and businesses share one set of addresses.
    const other = businessAt(call.world, sent.slug ?? "");
    const person = accountBy(call.world, "handle", sent.slug);
    // The comparison with `its` lets an owner save again under the slug that the business already
    // has.
    if ((other && other !== its) || person) return { error: "handle_taken" };
    // Fields that are sent win, those left out stay: a stored city survives a save that sends just
    // a slug.
    its.profile = { ...its.profile, ...sent };
    return { ok: true, card: picturesOf(its.profile, call) };
  }),
  "POST /svc/profile-photo-up": signedIn((call, me): ReplyOf<typeof businessPhotoUp> | object => {
    const kept = keepPicture(call, me, PHOTO_BYTES_MAX);
    if ("error" in kept) return kept;
    const url = `http://${call.headers.host}/ph/${kept.id}`;
    const kind = call.query.get("kind") ?? "";
    if (!kind.startsWith("biz_")) {
      // Without the "biz_" prefix the picture belongs to the person's page: "avatar" sets the
      // avatar, any other kind, or none, the banner.
      Object.assign(pageOf(call.world, me.id), kind === "avatar" ? { avatarUrl: url } : { bannerUrl: url });
      return { card: cardOf(call, me) };
    }
    const { profile } = ofOwner(call, me);
    if (kind === "biz_gallery") profile.photos = [...(profile.photos ?? []), url];
    else profile[FIELDS[kind as keyof typeof FIELDS]] = url;
    return { url, card: picturesOf(profile, call) };
  }),
  "POST /svc/business-vacancies": signedIn(
    (call, me): ReplyOf<typeof businessVacanciesGet> => ({
      vacancies: businessOf(call.world, me)?.vacancies ?? [],
    }),
  ),
  "POST /svc/business-vacancy-save": signedIn((call, me): ReplyOf<typeof businessVacancySave> => {
    const sent = call.body["vacancy"] as Vacancy;
    if (!sent.title?.trim()) return { error: "title_required" };
    const its = ofOwner(call, me);
    const vacancy = { ...sent, id: sent.id ?? `vac-${crypto.randomUUID().slice(0, 8)}` };
    const at = its.vacancies.findIndex(({ id }) => id === vacancy.id);
    // A new vacancy has just got a random id, so it is not found either; `sent.id` tells it from
    // one that was deleted meanwhile. New ones go to the front, known ones are replaced where they
    // stand.
    if (at < 0 && sent.id !== undefined) return { error: "not_found" };
    its.vacancies = at < 0 ? [vacancy, ...its.vacancies] : its.vacancies.with(at, vacancy);
    return { vacancies: its.vacancies };
  }),
  "POST /svc/business-vacancy-delete": signedIn((call, me): ReplyOf<typeof businessVacancyDelete> => {
    const its = ofOwner(call, me);
    its.vacancies = its.vacancies.filter(({ id }) => id !== call.body["id"]);
    return { vacancies: its.vacancies };
  }),
  "POST /svc/public-vacancies": identified((call, me): ReplyOf<typeof publicVacanciesGet> => {
    // An empty search finds every vacancy, since any text includes "".
    const words = `${call.body["query"] ?? ""}`.toLowerCase().trim();
    const all = shownBusinesses(call.world).flatMap((its) => forSeekers(its, me.id));
    return {
      vacancies: all.filter((vacancy) => JSON.stringify(vacancy).toLowerCase().includes(words)),
    };
  }),
  "GET /svc/public-business": (call): ReplyOf<typeof publicBusinessGet> => {
    const its = businessAt(call.world, call.query.get("slug") ?? "");
    // A profile that does not say whether it is public counts as public; just an explicit false
    // hides it.
    if (!its || its.profile.isPublic === false) return { error: "not_found" };
    const { contacts, ...profile } = shown(its.profile, call);
    return {
      business: {
        ...profile,
        contacts,
        lat: contacts?.lat,
        lng: contacts?.lng,
        vacancies: forSeekers(its, undefined),
      },
    };
  },
  // Ready-made pictures.
  "GET /stock/": (call) => {
    // "avatar-3.jpg" leads to the id "face-stock3", "cover-2.jpg" to `view(2, 800, 450)`. The id
    // then takes the place of `rest`, where `showPicture` gets it.
    const [, kind, number] = /^(cover|avatar)-(\d)\.jpg$/.exec(call.rest) ?? [];
    const id = kind === "avatar" ? `face-stock${number}` : view(Number(number), 800, 450);
    return showPicture({ ...call, rest: id });
  },
} satisfies Operations;
