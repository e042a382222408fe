// Who uses the stand-in server.
import { type Call, Reply } from "./operation.ts";
import { inWorld } from "./world.ts";

export interface Account {
  id: string;
  /** "dev" is a guest, known by the device id alone. */
  kind: "dev" | "mail" | "line" | "google" | "sub";
  name: string;
  lastName: string;
  plan: "free" | "pro";
  kmTotal: number;
  pointsBalance: number;
  tripsCount: number;
  streakDays: number;
  owner: boolean;
  creatorMode: boolean;
  /** Set once the account was deleted: until then nobody can sign in to it again. */
  deletedUntil: string | null;
}

function newAccount(id: string, fields: Partial<Account> = {}): Account {
  return {
    id,
    kind: "dev",
    name: "",
    lastName: "",
    plan: "free",
    kmTotal: 0,
    pointsBalance: 0,
    tripsCount: 0,
    streakDays: 0,
    owner: false,
    creatorMode: false,
    deletedUntil: null,
    ...fields,
  };
}

const LOCKED_MS = 30 * 24 * 3600_000;

/** By sign-in ticket; guests by "dev:" and their device id. */
export const accountsOf = inWorld(({ scene }) => {
  // A ticket that exists from the start lets a development build sign in without a mailbox.
  const nok = newAccount("u-nok", {
    kind: "mail",
    name: "Нок",
    lastName: "Сришай",
    kmTotal: 1284.6,
    pointsBalance: 340,
    tripsCount: 57,
    streakDays: 4,
    deletedUntil: scene === "account-deleted" ? new Date(Date.now() + LOCKED_MS).toISOString() : null,
  });
  // Whoever runs the app sees more of it.
  const owner = newAccount("u-owner", {
    kind: "mail",
    name: "Mali",
    lastName: "Wongsa",
    plan: "pro",
    owner: true,
  });
  return new Map([
    ["ticket-nok", nok],
    ["ticket-owner", owner],
  ]);
});

/**
 * Who sends a request: the ticket's account, or the guest that the device id names. Null for a ticket
 * that the server doesn't know. Most requests say it in their body, uploads and some GETs in headers.
 */
export function accountOf({
  world,
  body,
  headers,
}: Pick<Call, "world" | "body" | "headers">): Account | null {
  const accounts = accountsOf(world);
  const ticket = body["sessionToken"] ?? headers["x-qv-ticket"];
  if (typeof ticket === "string" && ticket) return accounts.get(ticket) ?? null;
  const deviceId = body["deviceId"] ?? headers["x-qv-dev"];
  if (typeof deviceId !== "string" || !deviceId) return null;
  const key = `dev:${deviceId}`;
  const guest = accounts.get(key) ?? newAccount(key);
  accounts.set(key, guest);
  return guest;
}

const refused = () => new Reply(401, { error: "login_required" });

/** For operations that want to know who asks, guest or not. */
export const identified =
  <R>(operation: (call: Call, account: Account) => R) =>
  (call: Call): R | Reply => {
    const account = accountOf(call);
    return account ? operation(call, account) : refused();
  };

/** For operations that guests may not use. */
export const signedIn = <R>(operation: (call: Call, account: Account) => R) =>
  identified((call, account): R | Reply => (account.kind === "dev" ? refused() : operation(call, account)));
