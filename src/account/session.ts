// Who is signed in on this phone. Whatever changes that goes through here: signing in, taking another face, signing
// out, deleting the account.

import { failed, isAnswer, type Reply } from "../core/asking/server";
import { KEYS, LINE_CHANNEL_ID } from "../core/config";
import { hasRoom } from "../core/kept/room";
import { isLost } from "../core/kept/secrets";
import { peek, readIdentity, set } from "../core/kept/storage";
import { caught, eraseJournal } from "../core/navlog/record";
import * as account from "../core/who/account";
import { isSame, whoActs } from "../core/who/identity";
import { accountNow } from "../core/who/senders";
import { withoutTelling } from "../drive/trip/api";
import { dateText } from "../i18n/dates";
import { t } from "../i18n/engine";
import { lineSignIn } from "../platform/lineSignIn";
import { showDialog } from "../ui/kit/showDialog";
import { accountDelete, forget } from "./api";
import { askWho, facesOf, joinFirst, joins, leaveJoin, onJoined } from "./identify";
import { beginAtNothing, greet } from "./me";
import { leaveStale, register, unregister } from "./push";

/** What other features do when somebody comes or goes. */
export interface Others {
  /** Whether a trip runs: it belongs to whoever began it. */
  isTracking(): Promise<boolean>;
  /** Where somebody goes and went last, and what they were shown and told there, whichever face they had. */
  forgetPerson(): Promise<void>;
  /** What they wrote and the server has not taken yet. */
  dropUnsent(): Promise<void>;
  /** Home and work, which outlast a sign-out. */
  forgetHomes(): Promise<void>;
  /** What waits to be sent of where somebody drove, and what is drawn of it; `withKm` also what says how far. */
  forgetTraces(withKm: boolean): Promise<void>;
  /** A trip that runs goes on as one of who uses the app now. */
  beginTripAnew(): Promise<void>;
  /** What the app shows of an account without having been asked: coupons, the till, saved spots. */
  refresh(): void;
}

let others: Others | undefined;
export function setOthers(them: Others): void {
  others = them;
  onJoined(them.refresh);
}

export type SignInKind = "mail" | "line" | "google" | "sub";

/** Gives whether the same person still uses the app, for what waits for the server meanwhile. */
function samePerson(): () => boolean {
  const before = whoActs();
  return () => isSame(before, whoActs());
}

const isDriving = async (): Promise<boolean> => (await others?.isTracking()) ?? false;

export const deletionText = (until?: string | number): string =>
  t("acc_deleted_wait", { date: dateText(until) });

/** Asks the server who uses the app now, and says so when that account was deleted. */
async function greetNew(): Promise<void> {
  others?.refresh();
  const reply = await greet();
  if (reply.error !== "account_deleted") return;
  showDialog(t("login_label"), deletionText(reply.until));
}

const welcome = (): void => void greetNew().catch(caught("session.greet"));

const forgetPerson = async (): Promise<void> => others?.forgetPerson().catch(caught("session.person"));

type Whose = "back" | "face" | "other";

/**
 * Who signs in with a new ticket, for whoever has the account `known`. "back": the server had forgotten them. "face": it
 * had, under another face of theirs. Nobody is taken for the same person on a guess.
 */
async function whoseIs(ticket: string, known: string | undefined): Promise<Whose> {
  if (known === undefined) return "other";
  // The name is that of who was here before.
  const faces = await facesOf({ ...whoActs(), ticket, name: "" });
  if (failed(faces)) return "other";
  if (faces.current_uid === known) return "back";
  return faces.subs?.some(({ sub_uid }) => sub_uid === known) ? "face" : "other";
}

/**
 * Nothing of the one account may be left when the ticket of the other is there. Another face is the same person, and
 * who is back has the same account, too.
 */
async function store(ticket: string, kind: SignInKind, whose: Whose): Promise<void> {
  const isOther = whose !== "back" && Boolean(peek(KEYS.ticket));
  if (isOther) {
    await leaveJoin();
    if (whose === "other") await forgetPerson();
    await account.forgetAccount();
  }
  await Promise.all([
    set(KEYS.ticket, ticket),
    set(KEYS.ticketKind, kind),
    set(KEYS.subAccount, kind === "sub" ? "1" : ""),
  ]);
  if (isOther) await account.replaced();
  else if (whose !== "back") account.changed();
}

/** Another face of whoever uses the app takes over. */
export async function takeOver(ticket: string, kind: SignInKind): Promise<void> {
  await store(ticket, kind, "face");
  welcome();
}

/**
 * Signs in with what `ask` brings from the server. "trip": somebody is signed in, and drives. "late": meanwhile
 * somebody else signed in or out. "full": the next start would know nothing of it.
 */
export async function signIn(
  kind: SignInKind,
  ask: () => Promise<Reply<{ ok?: boolean | undefined; token?: string | undefined }>>,
): Promise<Reply<object>> {
  await readIdentity();
  const before = whoActs();
  const isStill = samePerson();
  if (before.ticket && (await isDriving())) return { error: "trip" };
  if (!(await hasRoom())) return { error: "full" };
  const known = before.ticket ? await accountNow() : undefined;
  const reply = await ask();
  if (failed(reply)) return reply;
  if (!reply.ok || !reply.token) return { error: "refused" };
  const whose = await whoseIs(reply.token, known);
  if (before.ticket && (await isDriving())) return { error: "trip" };
  if (!isStill()) return { error: "late" };
  await store(reply.token, kind, whose);
  welcome();
  return {};
}

const PATIENCE_MS = 3000;

/** Whoever signed in there last may not be who signed in here. */
const endLine = async (): Promise<void> => lineSignIn.signOut(LINE_CHANNEL_ID);

/** A dead line keeps nobody signed in. */
async function sayGoodbye(): Promise<void> {
  const tooLong = new Promise((resolve) => setTimeout(resolve, PATIENCE_MS));
  await Promise.race([Promise.allSettled([unregister(), endLine()]), tooLong]);
}

async function leave(): Promise<void> {
  await leaveJoin();
  await others?.dropUnsent();
  await forgetPerson();
  await account.forgetSignIn();
  await account.replaced();
  void joins.sendAll();
  welcome();
}

/**
 * Whose ticket can never be read again has left the phone, though nobody can say any more who that was. To be called
 * when the screens open, before anybody else is taken for them.
 */
export async function endLost(): Promise<void> {
  if (!(await isLost(KEYS.ticket).catch(() => false))) return;
  void endLine().catch(() => {});
  await Promise.all([leaveStale(), forgetPerson()]);
  await account.forgetSignIn();
}

/** "trip": not while one runs. "full": the next start would undo it. */
export type Leaving = "ok" | "trip" | "full";
let leaving: Promise<Leaving> | undefined;

/** The phone becomes one that the server never met. */
export function signOut(): Promise<Leaving> {
  leaving ??= (async () => {
    if (await isDriving()) return "trip";
    if (!(await hasRoom())) return "full";
    await sayGoodbye();
    // One may have begun while the server was silent.
    if (await isDriving()) {
      void register();
      return "trip";
    }
    await leave();
    return "ok";
  })().finally(() => {
    leaving = undefined;
  });
  return leaving;
}

/** Only the face that acts is to be deleted, not the person behind it. */
export const isFace = (): boolean => peek(KEYS.subAccount) === "1";

/** The reply alone may have been lost: then the server tells whether there still is such an account. */
async function deleteThere(): Promise<boolean> {
  const who = whoActs();
  if (!who.ticket) return (await forgetThere("all")) !== null;
  if (!(await joinFirst())) return false;
  const reply = await accountDelete();
  if (!failed(reply)) return reply.ok === true;
  const { error } = isAnswer(reply) ? reply : await askWho(who);
  return error === "account_deleted";
}

/** Nothing is erased twice, so it is asked for again when nobody answered. */
async function forgetThere(scope: Parameters<typeof forget>[0]): Promise<number | null> {
  // What they collected as a guest would come back otherwise.
  if (!(await joinFirst())) return null;
  const first = await forget(scope);
  const reply = isAnswer(first) ? first : await forget(scope);
  return failed(reply) || !reply.ok ? null : (reply.deleted ?? 0);
}

/** Erases on the server and here; a guest's data, too. "failed": everything stays. */
export async function deleteAccount(): Promise<"ok" | "full" | "failed"> {
  await readIdentity();
  if (!(await hasRoom())) return "full";
  const isStill = samePerson();
  const isWhole = !isFace();
  const isDone = await withoutTelling(async () => {
    if (!(await deleteThere())) return false;
    // Whoever signed in meanwhile stays.
    if (!isStill()) return true;
    await others?.forgetTraces(true);
    await sayGoodbye();
    if (!isStill()) return true;
    await leave();
    if (isWhole) {
      await others?.forgetHomes();
      eraseJournal();
    }
    // Nothing more may reach an account that is no more.
    await others?.beginTripAnew();
    return true;
  });
  return isDone ? "ok" : "failed";
}

/** Erases some of what the server knows; gives how much, or null when it did not. */
export async function erase(scope: Parameters<typeof forget>[0]): Promise<number | null> {
  const isStill = samePerson();
  return withoutTelling(async () => {
    const count = await forgetThere(scope);
    if (count === null || scope === "favorites" || !isStill()) return count;
    const isAll = scope === "all";
    await others?.forgetTraces(isAll);
    eraseJournal();
    if (isAll) {
      await others?.beginTripAnew();
      // The first medal is a new one again.
      await set(KEYS.medalLast, "0");
      void beginAtNothing();
    }
    return count;
  });
}
