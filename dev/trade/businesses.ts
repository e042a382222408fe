// The businesses of the region and those that people add: one record each, which their owners, the lists and the
// public page read.
import type { BusinessRecord, Vacancy } from "../../src/business/api.ts";
import { view } from "../media/pictures.ts";
import { type Account, accountBy } from "../people/accounts.ts";
import { chance } from "../region/make/chance.ts";
import * as region from "../region/region.ts";
import { vacanciesAt } from "../texts/vacancyTexts.ts";
import { inWorld, type World } from "../world.ts";

export interface Business {
  id: string;
  /** An account's id. */
  owner: string;
  /** What its owner last saved, as the app sent it. */
  profile: Omit<BusinessRecord, "exists">;
  vacancies: Vacancy[];
  /** In the region's languages, until its owner names it anew. */
  drawn: region.Business | null;
}

const BADGES = ["open_vacancies", "discounts", "fast_service", "open_daily", "guarantee"];

/** Written without a server's address: whoever is asked knows under which one. */
export const pictureAt = (host: string | undefined, url: string | undefined): string | undefined =>
  url?.startsWith("/") ? `http://${host}${url}` : url;

function fromRegion(world: World, drawn: region.Business): Business {
  const { id, slug, name, about, trade, ownerId, pointId } = drawn;
  const point = region.points().find((one) => one.id === pointId);
  const draw = chance(`badges of ${id}`);
  const badges = BADGES.filter(() => draw.next() < 0.3);
  const owner = region.people().find((person) => person.id === ownerId);
  const lang = owner?.langs[0] ?? "en";
  const picture = draw.next() < 0.7 ? `/ph/${view(draw.int(1, 900))}` : undefined;
  return {
    id,
    drawn,
    owner: accountBy(world, "handle", owner?.handle)?.id ?? "",
    vacancies: badges.includes("open_vacancies") ? vacanciesAt(drawn, lang) : [],
    profile: {
      businessName: name[lang],
      businessType: trade[lang],
      description: about[lang],
      workingHours: point?.hours,
      address: point?.address[lang],
      city: region.placeById(point?.placeId ?? "")?.name[lang],
      countryOfOperation: "Таиланд",
      bannerUrl: picture,
      badges,
      photos: picture ? [picture] : [],
      slug,
      isPublic: true,
      seoIndexable: false,
      verifiedTrustLevel: draw.next() < 0.3 ? 1 : 0,
      contacts: {
        phone: point?.phone,
        email: point?.email,
        website: point?.site,
        lat: point?.lat,
        lng: point?.lon,
      } as BusinessRecord["contacts"],
    } as Business["profile"],
  };
}

export const businessesOf = inWorld((world) => region.businesses().map((drawn) => fromRegion(world, drawn)));

/** Who runs several shows the first. */
export const businessOf = (world: World, { id }: Pick<Account, "id">): Business | undefined =>
  businessesOf(world).find(({ owner }) => owner === id);

export const shownBusinesses = (world: World): Business[] =>
  businessesOf(world).filter(({ profile }) => profile.isPublic !== false);

export const businessAt = (world: World, slug: string): Business | undefined =>
  slug ? businessesOf(world).find(({ profile }) => profile.slug === slug) : undefined;

/** It looks for people whom others need. */
export const isAgency = (business: Business | undefined): boolean =>
  /агентств|agency|จัดหางาน/i.test(business?.profile.businessType ?? "");
