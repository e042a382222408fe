// The user's own business: what the server has of it, what is being typed, and the way back.

import { strFromU8 } from "fflate";
import { businessChanged, businessPoint } from "../../ads/data/businessPoint";
import { askTwice, failed, type Jpeg, type Refusal } from "../../core/asking/server";
import { createSubmission } from "../../core/asking/submission";
import { CHANNELS, type Channel } from "../../core/contactChannels";
import { mark } from "../../core/featureMarks";
import { createForm } from "../../core/screens/form";
import { sameAccount } from "../../core/who/accountState";
import {
  type BusinessPictures,
  type BusinessRecord,
  businessPhotoUp,
  businessProfileGet,
  businessProfileSave,
} from "../api";
import { addressOf, typedAddress } from "./pageAddress";
import { HIRING } from "./vocabulary";

const TEXTS = [
  "ownerNationality",
  "countryOfOperation",
  "businessName",
  "businessType",
  "address",
  "city",
  "openVacancies",
] as const;
/** Where they are missing, the record's contacts may have them. */
const SHOWN = ["description", "workingHours", "bannerUrl", "logoUrl"] as const;

export type BusinessValues = Record<
  (typeof TEXTS)[number] | (typeof SHOWN)[number] | Channel | "slug",
  string
> & {
  badges: readonly string[];
  photos: readonly string[];
  lat: number | null;
  lng: number | null;
  isPublic: boolean;
  seoIndexable: boolean;
  /** 0: nobody checked it. */
  verifiedTrustLevel: number;
  /** The page is known by its address already, which a new name must not change. */
  hasAddress: boolean;
  /** The account has a business. */
  exists: boolean;
};

const textsOf = <Name extends string>(names: readonly Name[], textAt: (name: Name) => string | undefined) =>
  Object.fromEntries(names.map((name) => [name, textAt(name) || ""])) as Record<Name, string>;

const NOTHING = textsOf([...TEXTS, ...SHOWN, ...CHANNELS, "slug"], () => "");
const EMPTY: BusinessValues = {
  ...NOTHING,
  badges: [],
  photos: [],
  lat: null,
  lng: null,
  isPublic: true,
  seoIndexable: false,
  verifiedTrustLevel: 0,
  hasAddress: false,
  exists: false,
};

export function valuesOf(record: BusinessRecord): BusinessValues {
  const { contacts = {} as NonNullable<BusinessRecord["contacts"]>, openVacancies, slug = "" } = record;
  return {
    ...textsOf(TEXTS, (name) => record[name]),
    ...textsOf(SHOWN, (name) => record[name] || contacts[name]),
    ...textsOf(CHANNELS, (name) => contacts[name] || record[name]),
    badges: record.badges ?? contacts.badges ?? (openVacancies ? [HIRING] : []),
    photos: record.photos ?? [],
    // Nobody does business at 0.
    lat: contacts.lat || record.lat || null,
    lng: contacts.lng || record.lng || null,
    isPublic: record.isPublic ?? true,
    seoIndexable: record.seoIndexable ?? false,
    verifiedTrustLevel: record.verifiedTrustLevel ?? 0,
    slug,
    hasAddress: slug !== "",
    exists: record.exists === true,
  };
}

/** What the server takes: it reads some of it in the contacts, too. */
export function recordOf(values: BusinessValues): object {
  const { badges, photos, lat, lng, slug, isPublic, seoIndexable, ...rest } = values;
  const shown = textsOf(SHOWN, (name) => rest[name]);
  return {
    ...textsOf(TEXTS, (name) => rest[name]),
    ...shown,
    badges,
    photos,
    slug,
    isPublic,
    seoIndexable,
    contacts: { ...textsOf(CHANNELS, (name) => rest[name]), ...shown, badges, lat, lng },
  };
}

/** Only what the server named: an empty text clears a picture. */
const picturesOf = ({ bannerUrl, logoUrl, photos }: NonNullable<BusinessPictures>) => ({
  ...(bannerUrl !== undefined && { bannerUrl }),
  ...(logoUrl !== undefined && { logoUrl }),
  ...(photos && { photos }),
});

/** Nothing that is done with it afterwards may meet the business of somebody else. */
async function load(): Promise<BusinessValues | Refusal> {
  const isMine = sameAccount();
  const reply = await businessProfileGet();
  if (!isMine()) return { error: "login_required" };
  return failed(reply) ? reply : valuesOf(reply);
}

export const businessForm = createForm<BusinessValues>({
  empty: EMPTY,
  isWhole: true,
  load,
  async save(_changed, all) {
    const reply = await businessProfileSave(recordOf(all));
    if (failed(reply)) return reply;
    if (!reply.ok) return { error: "bad_json" };
    mark("biz_create");
    businessPoint.set(pointOf(all));
    businessChanged();
    return { exists: true, hasAddress: all.slug !== "", ...picturesOf(reply.card ?? {}) };
  },
});

export const pointOf = ({ lat, lng }: BusinessValues) =>
  lat === null || lng === null ? null : { lat, lon: lng };

/** The page's address goes along with the name until somebody typed another one, or the page has it already. */
export function nameBusiness(businessName: string): void {
  const { values } = businessForm.read();
  const follows = !values.hasAddress && values.slug === addressOf(values.businessName);
  businessForm.edit({ businessName, ...(follows && { slug: addressOf(businessName) }) });
}
export const setAddress = (text: string): void => businessForm.edit({ slug: typedAddress(text) });

export type PictureTarget = "cover" | "avatar" | "gallery";
const TARGETS = {
  cover: { kind: "biz_banner", field: "bannerUrl" },
  avatar: { kind: "biz_logo", field: "logoUrl" },
  gallery: { kind: "biz_gallery", field: "photos" },
} as const;

/** Changes the gallery as it is when its turn comes: another picture may be on its way up. */
const changeGallery = (how: (photos: readonly string[]) => readonly string[]): Promise<Refusal | null> =>
  businessForm.inTurn(async () => {
    const now = await load();
    if (failed(now)) return now;
    const photos = how(now.photos);
    const reply = await businessProfileSave(recordOf({ ...now, photos }));
    if (failed(reply)) return reply;
    return reply.ok ? { photos, ...picturesOf(reply.card ?? {}) } : { error: "bad_json" };
  });

export const dropPicture = (url: string): Promise<Refusal | null> =>
  changeGallery((photos) => photos.filter((photo) => photo !== url));

/** A picture that has an address already. */
export function takePicture(target: PictureTarget, url: string): Promise<Refusal | null> {
  if (target === "gallery") return changeGallery((photos) => [...photos.filter((one) => one !== url), url]);
  return businessForm.saveNow({ [TARGETS[target].field]: url });
}

interface Picture {
  jpeg: Jpeg;
  /** The server asks for no id of ours: what is there since then came of it. */
  before: readonly string[];
}
type Uploaded = Omit<Extract<Awaited<ReturnType<typeof businessPhotoUp>>, { error?: undefined }>, "error">;

const bytesOf = ({ jpeg }: Picture): string => strFromU8(jpeg, true);

const gallery = createSubmission<Picture, Uploaded, Uploaded>({
  wordsOf: bytesOf,
  fixedOf: bytesOf,
  send: ({ jpeg }) => businessPhotoUp("biz_gallery", jpeg),
  async find({ before }) {
    const now = await load();
    if (failed(now)) return now;
    const url = now.photos.find((photo) => !before.includes(photo));
    return url ? { url, card: { photos: now.photos } as BusinessPictures } : null;
  },
  change: (its) => its,
  // Another picture is one more. Each is in sight there, with a button to take it out.
  remove: async () => ({}),
});

async function addToGallery(jpeg: Jpeg): Promise<Refusal | Uploaded> {
  const now = await load();
  return failed(now) ? now : gallery.send({ jpeg, before: now.photos });
}

export async function sendPicture(target: PictureTarget, jpeg: Jpeg): Promise<Refusal | null> {
  const { kind, field } = TARGETS[target];
  let unused: string | undefined;
  const refusal = await businessForm.inTurn(async () => {
    const reply = await (target === "gallery"
      ? addToGallery(jpeg)
      : askTwice(() => businessPhotoUp(kind, jpeg)));
    if (failed(reply)) return reply;
    const pictures = picturesOf(reply.card ?? {});
    if (!(field in pictures)) unused = reply.url;
    return pictures;
  });
  // The server has the picture, but shows it nowhere yet.
  return refusal ?? (unused ? takePicture(target, unused) : null);
}

export function switchBadge(key: string): Promise<Refusal | null> {
  const { badges } = businessForm.read().values;
  const rest = badges.filter((one) => one !== key);
  return businessForm.saveNow({ badges: rest.length < badges.length ? rest : [...badges, key] });
}
