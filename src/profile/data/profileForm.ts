// The main part of the user's own profile: names, address, pictures, badges, and who may find the page.

import {
  type ProfileCard,
  type ProfilePhotoKind,
  profileField,
  profileGet,
  profilePhotoUp,
  profileSave,
} from "../../account/api";
import { refreshMe } from "../../account/me";
import { askTwice, failed, type Jpeg, type Refusal } from "../../core/asking/server";
import { EVERYBODY } from "../../core/audience";
import { createLine } from "../../core/line";
import { createForm } from "../../core/screens/form";
import * as account from "../../core/who/account";

export interface ProfileValues {
  displayName: string;
  lastName: string;
  handle: string;
  bio: string;
  avatarUrl: string | null;
  bannerUrl: string | null;
  statusBadges: readonly string[];
  isPublic: boolean;
  seoIndexable: boolean;
  /** The name was once chosen. One that the server made up is the user's own only after a save. */
  isNamed: boolean;
  /** The whole record as the server has it. */
  card: ProfileCard;
}

const NO_CARD = { fields: {} } as ProfileCard;

const valuesOf = (card: ProfileCard): ProfileValues => ({
  displayName: card.displayName ?? "",
  lastName: card.lastName ?? "",
  handle: card.handle ?? "",
  bio: card.bio ?? "",
  avatarUrl: card.avatarUrl || null,
  bannerUrl: card.bannerUrl || null,
  statusBadges: card.statusBadges ?? [],
  isPublic: card.isPublic ?? false,
  seoIndexable: card.seoIndexable ?? false,
  isNamed: card.handleSaved ?? false,
  card,
});

/** Several cards of the screen ask at the same moment; one answer is for all, but for no other account. */
let asked: { by: number; reply: ReturnType<typeof profileGet> } | null = null;
export function readProfile(): ReturnType<typeof profileGet> {
  const by = account.read();
  if (asked?.by === by) return asked.reply;
  const its = { by, reply: profileGet() };
  asked = its;
  void its.reply.finally(() => {
    if (asked === its) asked = null;
  });
  return its.reply;
}

/** Whatever writes to the profile: an answer that was under way meanwhile may not know of it, and is nobody's. */
export async function written<R>(writing: Promise<R>): Promise<R> {
  const reply = await writing;
  asked = null;
  return reply;
}

export const profileForm = createForm<ProfileValues>({
  empty: valuesOf(NO_CARD),
  async load() {
    const reply = await readProfile();
    return failed(reply) ? reply : valuesOf(reply);
  },
  async save({ card: _, isNamed, ...changed }, { displayName, handle }) {
    const reply = await written(profileSave({ ...(isNamed && { displayName, handle }), ...changed }));
    if (failed(reply)) return reply;
    if (!reply.ok) return { error: "bad_json" };
    void refreshMe();
    return reply.card ? valuesOf(reply.card) : {};
  },
});

/** What employers look for, by the first badge that says something of it. */
const WORK_STATUS = { job_seeker: "seeking", open_offers: "open", hiring: "hiring" } as const;
function workStatus(badges: readonly string[]): string {
  const [, status = "none"] = Object.entries(WORK_STATUS).find(([badge]) => badges.includes(badge)) ?? [];
  return status;
}
const inLine = createLine();
export const saveWorkStatus = (): Promise<unknown> =>
  inLine(() => profileField("work_status", workStatus(profileForm.read().values.statusBadges), EVERYBODY));

export async function switchBadge(key: string): Promise<Refusal | null> {
  const { statusBadges } = profileForm.read().values;
  const rest = statusBadges.filter((badge) => badge !== key);
  const refusal = await profileForm.saveNow({
    statusBadges: rest.length < statusBadges.length ? rest : [...statusBadges, key],
  });
  if (!refusal) void saveWorkStatus();
  return refusal;
}

export const sendPicture = (kind: ProfilePhotoKind, jpeg: Jpeg): Promise<Refusal | null> =>
  profileForm.inTurn(async () => {
    const reply = await written(askTwice(() => profilePhotoUp(kind, jpeg)));
    if (failed(reply)) return reply;
    void refreshMe();
    return reply.card ? valuesOf(reply.card) : {};
  });

/** What may stand in the address of a profile, as it is typed. */
export const typedHandle = (text: string): string => text.toLowerCase().replace(/[^a-z0-9_-]/g, "");

export interface Naming {
  /** A change that counts: the next one waits for weeks. */
  isNew: boolean;
  /** Not before `card.renameAfter`. */
  isLocked: boolean;
}

/** Whether a save would give the profile another name. */
export function namingOf({ displayName, handle, card }: ProfileValues): Naming {
  const changes = (typed: string, stored = ""): boolean =>
    typed.trim() !== "" && typed.trim() !== stored.trim();
  const isFirst = !card.handleSaved && (displayName.trim() !== "" || handle.trim() !== "");
  const isNew = changes(displayName, card.displayName) || changes(handle, card.handle) || isFirst;
  return { isNew, isLocked: isNew && card.canRename === false };
}
