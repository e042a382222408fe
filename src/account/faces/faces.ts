// The faces of an account: other names under which one person writes. The server keeps them and has a ticket for each.

import { failed, isAnswer, type Reply } from "../../core/asking/server";
import { KEYS } from "../../core/config";
import { hasRoom } from "../../core/kept/room";
import { peek } from "../../core/kept/storage";
import { sourceOf } from "../../core/kept/stored";
import { createLoader } from "../../core/screens/loaded";
import { derive } from "../../core/state/derive";
import * as account from "../../core/who/account";
import { createAccountState } from "../../core/who/accountState";
import { isSame, whoActs } from "../../core/who/identity";
import { type FaceList, type SubAccount, subaccountCreate, subaccountSwitch, subaccountsList } from "../api";
import { takeOver } from "../session";

const isSet = (key: string) => sourceOf(key, () => peek(key) === "1");

/** Faces are for those who run the app, write for it or have some already. */
export const hasFaces = derive(
  [account.signedIn, isSet(KEYS.creatorMode), isSet(KEYS.owner), isSet(KEYS.subAccount)],
  (isSignedIn, ...reasons) => isSignedIn && reasons.includes(true),
);

/** Who acts next as the same person finds the same list, with another one in use: it is there at once. */
let carriedOver: { ticket: string; value: FaceList } | null = null;

export const faceList = createLoader<FaceList>({
  ask: () => subaccountsList(),
  copy: {
    async read() {
      const its = carriedOver;
      carriedOver = null;
      return its && its.ticket === peek(KEYS.ticket) ? { value: its.value, atMs: Date.now() } : null;
    },
    write: async () => {},
  },
});

const ticketKind = (target: string | null, masterUid: string) => {
  if (target !== null) return "sub";
  return masterUid.startsWith("google:") ? "google" : "mail";
};

/**
 * Brings a change of the list, of which the server said `reply`, onto the screen. When that was lost, the list itself
 * tells whether the change was made: `isDone`. Gives the reason why not.
 */
export async function settle(
  reply: Reply<{ ok?: boolean | undefined }>,
  isDone: (faces: readonly SubAccount[]) => boolean,
): Promise<string | null> {
  if (isAnswer(reply) && !reply.ok) return reply.error ?? "net";
  await faceList.load();
  const { value, isFresh } = faceList.read();
  return reply.ok || (isFresh && isDone(value?.subs ?? [])) ? null : "net";
}

interface Try {
  label: string;
  /** Ids of the faces that there were. */
  before: readonly string[];
}

const isMade = (faces: readonly SubAccount[], { label, before }: Try): boolean =>
  faces.some((face) => face.label === label && !before.includes(face.sub_uid));

/** The last one that the server may have made without saying so. */
const unanswered = createAccountState<Try | null>(null);

/** Gives the reason why not. The server takes a second try for a second face, so the list is asked first. */
export async function createFace(label: string): Promise<string | null> {
  await faceList.load();
  const { value, isFresh } = faceList.read();
  if (!isFresh) return "net";
  const there = value?.subs ?? [];
  const last = unanswered.read();
  unanswered.set(null);
  if (last?.label === label && isMade(there, last)) return null;
  const its = { label, before: there.map((face) => face.sub_uid) };
  const reply = await subaccountCreate(label);
  const error = await settle(reply.ok && !reply.token ? { error: "net" } : reply, (faces) =>
    isMade(faces, its),
  );
  if (error === "net") unanswered.set(its);
  return error;
}

/** Acts as another face from now on, without a target as oneself. "full": the next start would undo it. */
export async function switchTo(
  target: string | null,
  masterUid = "",
): Promise<{ ok: true } | { ok: false; error: string }> {
  const before = whoActs();
  if (!(await hasRoom())) return { ok: false, error: "full" };
  const reply = await subaccountSwitch(target);
  if (failed(reply)) return { ok: false, error: reply.error };
  if (!reply.ok || !reply.token || !isSame(before, whoActs())) return { ok: false, error: "net" };
  const { value } = faceList.read();
  carriedOver = value && { ticket: reply.token, value: { ...value, current_uid: target ?? masterUid } };
  await takeOver(reply.token, ticketKind(target, masterUid));
  return { ok: true };
}

/** Empty for who has neither name. */
export const fullNameOf = ({ display_name, last_name }: Partial<FaceList["master"] & object>): string =>
  [display_name, last_name].filter(Boolean).join(" ").trim();
