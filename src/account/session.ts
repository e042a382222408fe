// Who is signed in on this phone. Whatever changes that goes through here: signing in, taking another face, signing
// out, deleting the account.
import * as account from "../core/account";
import { KEYS, LINE_CHANNEL_ID } from "../core/config";
import { isSame, whoActs } from "../core/identity";
import { caught } from "../core/navlog/record";
import { accountNow } from "../core/senders";
import { failed, type Reply } from "../core/server";
import { peek, readIdentity, set } from "../core/storage";
import { dateText } from "../i18n/dates";
import { t } from "../i18n/engine";
import { lineSignIn } from "../platform/lineSignIn";
import { showDialog } from "../ui/kit/showDialog";
import { accountDelete, forget } from "./api";
import { whoIs } from "./identify";
import { greet } from "./me";
import { register, unregister } from "./push";

/** What other features do when somebody comes or goes. */
export interface Others {
  /** Whether a trip runs: it belongs to whoever began it. */
  isTracking(): Promise<boolean>;
  /** Pictures on the phone that were shown to this account alone. */
  forgetPhotos(): Promise<void>;
  /** The last places where somebody went. */
  forgetRecents(): Promise<void>;
  /** What waits to be sent of where somebody drove; `withKm` also what says how far. */
  forgetTraces(withKm: boolean): Promise<void>;
  /** A trip that runs goes on as one of who uses the app now. */
  beginTripAnew(): Promise<void>;
  /** What the app shows of an account without having been asked: coupons, the till, saved spots. */
  refresh(): void;
}

let others: Others | undefined;
export function setOthers(them: Others): void {
  others = them;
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
async function greetNew(options?: Parameters<typeof greet>[0]): Promise<void> {
  others?.refresh();
  const reply = await greet(options);
  // What the phone collected as a guest's is the account's only now.
  if (options?.linkWith) others?.refresh();
  if (reply.error !== "account_deleted") return;
  showDialog(t("login_label"), deletionText(reply.until));
}

const welcome = (options?: Parameters<typeof greet>[0]): void =>
  void greetNew(options).catch(caught("session.greet"));

/** Nothing of the one account may be left when the ticket of the other is there. */
async function store(ticket: string, kind: SignInKind, isBack = false): Promise<void> {
  const isOther = !isBack && Boolean(peek(KEYS.ticket));
  if (isOther) await account.forgetAccount();
  await Promise.all([
    set(KEYS.ticket, ticket),
    set(KEYS.ticketKind, kind),
    set(KEYS.subAccount, kind === "sub" ? "1" : ""),
  ]);
  if (isOther) await account.replaced();
  else if (!isBack) account.changed();
}

/** Somebody whom the server let in uses the app from now on. */
export async function takeOver(ticket: string, kind: SignInKind): Promise<void> {
  await store(ticket, kind);
  welcome();
}

/**
 * Signs in with what `ask` brings from the server. "trip": somebody is signed in, and drives. "late": meanwhile
 * somebody else signed in or out.
 */
export async function signIn(
  kind: SignInKind,
  ask: () => Promise<Reply<{ ok?: boolean | undefined; token?: string | undefined }>>,
): Promise<Reply<object>> {
  await readIdentity();
  const before = whoActs();
  const isStill = samePerson();
  if (before.ticket && (await isDriving())) return { error: "trip" };
  const known = before.ticket ? await accountNow() : undefined;
  const reply = await ask();
  if (failed(reply)) return reply;
  if (!reply.ok || !reply.token) return { error: "refused" };
  // Whoever signs in again because the server forgot them keeps all that is theirs.
  const isBack = known !== undefined && (await whoIs({ ...before, ticket: reply.token })) === known;
  if (before.ticket && (await isDriving())) return { error: "trip" };
  if (!isStill()) return { error: "late" };
  await store(reply.token, kind, isBack);
  // What the phone collected as a guest's joins the account.
  welcome({ linkWith: `dev:${before.device}` });
  return {};
}

const PATIENCE_MS = 3000;

/** A dead line keeps nobody signed in. */
async function sayGoodbye(): Promise<void> {
  // Whoever signed in there last may not be who signed in here.
  const endLine = async () => lineSignIn.signOut(LINE_CHANNEL_ID);
  const tooLong = new Promise((resolve) => setTimeout(resolve, PATIENCE_MS));
  await Promise.race([Promise.allSettled([unregister(), endLine()]), tooLong]);
}

async function leave(): Promise<void> {
  await account.forgetSignIn();
  await others?.forgetPhotos().catch(caught("session.photos"));
  await others?.forgetRecents().catch(caught("session.recents"));
  await account.replaced();
  welcome();
}

let leaving: Promise<"ok" | "trip"> | undefined;

/** The phone becomes one that the server never met. "trip": not while one runs. */
export function signOut(): Promise<"ok" | "trip"> {
  leaving ??= (async () => {
    if (await isDriving()) return "trip";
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

/** Erases on the server and here; a guest's data, too. Gives whether it did: otherwise everything stays. */
export async function deleteAccount(): Promise<boolean> {
  await readIdentity();
  const isStill = samePerson();
  await others?.forgetTraces(true);
  const reply = peek(KEYS.ticket) ? await accountDelete() : await forget("all");
  if (failed(reply) || !reply.ok) return false;
  if (isStill()) await sayGoodbye();
  // Whoever signed in meanwhile stays.
  if (!isStill()) return true;
  await leave();
  // Nothing more may reach an account that is no more.
  await others?.beginTripAnew();
  return true;
}

/** Erases some of what the server knows; gives how much, or null when it did not. */
export async function erase(scope: Parameters<typeof forget>[0]): Promise<number | null> {
  // What still waits here would come after the erasing.
  if (scope !== "favorites") await others?.forgetTraces(scope === "all");
  const reply = await forget(scope);
  return failed(reply) || !reply.ok ? null : (reply.deleted ?? 0);
}
