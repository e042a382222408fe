// Who uses the stand-in server.
import { type Call, isRefusal, Reply } from "../operation.ts";
import { type Business, businesses, type Person, people } from "../region/region.ts";
import { inWorld, type World } from "../world.ts";

export interface Account {
  id: string;
  /** "dev" is a guest, known by the device id alone. */
  kind: "dev" | "mail" | "line" | "google" | "sub";
  name: string;
  lastName: string;
  /** By which others find them; empty until they choose one. */
  handle: string;
  about: string;
  /** Ids of accounts. */
  follows: Set<string>;
  businesses: readonly Business[];
  plan: "free" | "pro";
  kmTotal: number;
  pointsBalance: number;
  tripsCount: number;
  streakDays: number;
  /** They may advertise what lies on the map, and need no moderator for its cards. */
  owner: boolean;
  creatorMode: boolean;
  /** Set once the account was deleted: until then nobody can sign in to it again. */
  deletedUntil: string | null;
  /** Whose other face this is. */
  master: Account | null;
}

function newAccount(id: string, fields: Partial<Account> = {}): Account {
  return {
    id,
    kind: "dev",
    name: "",
    lastName: "",
    handle: "",
    about: "",
    follows: new Set(),
    businesses: [],
    plan: "free",
    kmTotal: 0,
    pointsBalance: 0,
    tripsCount: 0,
    streakDays: 0,
    owner: false,
    creatorMode: false,
    deletedUntil: null,
    master: null,
    ...fields,
  };
}

/** So long nobody can sign in to a deleted account. */
export const LOCKED_MS = 30 * 24 * 3600_000;

const accountId = (personId: string): string => personId.replace("person:", "u-");

/** They have not driven enough yet to write about places. */
const NEWCOMERS = ["emma"];

/** Everybody who lives in the region uses the app, writes their name in their own language, and owns what they run. */
function inhabitant({ id, handle, firstName, lastName, langs, about, follows }: Person): Account {
  const [lang = "en"] = langs;
  const own = businesses().filter(({ ownerId }) => ownerId === id);
  return newAccount(accountId(id), {
    kind: "mail",
    name: firstName[lang],
    lastName: lastName[lang],
    handle,
    kmTotal: NEWCOMERS.includes(handle) ? 62.4 : 420,
    about: about[lang],
    follows: new Set(follows.map(accountId)),
    businesses: own,
    owner: own.length > 0,
  });
}

/** It exists from the start, so that a development build signs in without a mailbox. */
export const ticketOf = (handle: string): string => `ticket-${handle}`;

/** By sign-in ticket; guests by "dev:" and their device id. */
export const accountsOf = inWorld((world) => {
  const accounts = new Map(people().map((person) => [ticketOf(person.handle), inhabitant(person)]));
  const nok = accounts.get(ticketOf("nok"));
  if (!nok) throw new Error("Nok has moved away");
  Object.assign(nok, { kmTotal: 1284.6, pointsBalance: 340, tripsCount: 57, streakDays: 4 });
  if (world.scene === "account-deleted") nok.deletedUntil = new Date(world.nowMs() + LOCKED_MS).toISOString();
  // Whoever runs the app sees more of it.
  const owners = [
    { handle: "owner", name: "Mali", lastName: "Wongsa" },
    { handle: "owner2", name: "Prasit", lastName: "Kaewmanee" },
  ];
  for (const one of owners) {
    const account = newAccount(`u-${one.handle}`, { kind: "mail", plan: "pro", owner: true, ...one });
    accounts.set(ticketOf(one.handle), account);
  }
  return accounts;
});

/** Somebody new, with the ticket that signs them in. */
export function addAccount(world: World, fields: Partial<Account>): { account: Account; ticket: string } {
  const account = newAccount(`u-${crypto.randomUUID().slice(0, 8)}`, fields);
  return { account, ticket: newTicket(world, account) };
}

/** Each sign-in has a ticket of its own, which stays good when its phone signs out: a trip may still wait there. */
export function newTicket(world: World, account: Account): string {
  const ticket = `t-${crypto.randomUUID()}`;
  accountsOf(world).set(ticket, account);
  return ticket;
}

export const isDeleted = ({ world }: Pick<Call, "world">, { deletedUntil }: Account): boolean =>
  deletedUntil !== null && Date.parse(deletedUntil) > world.nowMs();

/** What others call somebody. */
export const nameOf = (account: Account | null): string =>
  [account?.name, account?.lastName].filter(Boolean).join(" ") || (account?.handle ?? "");

/** Whoever others can find. */
export const everybody = (world: World): Account[] =>
  [...new Set(accountsOf(world).values())].filter(({ handle }) => handle);

/** Null for a handle that nobody has. */
export const accountBy = (world: World, key: "id" | "handle", value: unknown): Account | null =>
  [...accountsOf(world).values()].find((account) => value && account[key] === value) ?? null;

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

const refused = (status: number) => new Reply(status, { error: "login_required" });

/** For operations that want to know who asks, guest or not. */
export const identified =
  <R>(operation: (call: Call, account: Account) => R) =>
  (call: Call): R | Reply => {
    const account = accountOf(call);
    return account ? operation(call, account) : refused(401);
  };

/** For what may come from nobody, such as a journal that its account has left behind, but from no false ticket. */
export const anybody =
  <R>(operation: (call: Call) => R) =>
  (call: Call): R | Reply =>
    call.body["sessionToken"] && !accountOf(call) ? refused(401) : operation(call);

/** For operations that guests may not use. */
export const signedIn = <R>(operation: (call: Call, account: Account) => R) =>
  identified((call, account): R | Reply =>
    account.kind === "dev" ? refused(200) : operation(call, account),
  );

/**
 * For what must happen once: a request that comes again with the same `client_id` is given the first answer.
 * A refusal is not kept, since the same request may be welcome later.
 */
export function once<R extends object>(operation: (call: Call, account: Account) => R) {
  const answersOf = inWorld(() => new Map<string, R>());
  return (call: Call, account: Account): R => {
    const key = `${account.id} ${call.body["client_id"] ?? call.body["clientId"] ?? crypto.randomUUID()}`;
    const answers = answersOf(call.world);
    const answer = answers.get(key) ?? operation(call, account);
    if (!isRefusal(answer)) answers.set(key, answer);
    return answer;
  };
}

const DAY_MS = 24 * 3600_000;
const takenOf = inWorld(() => new Map<string, number[]>());

/** Takes one of those that an account has in a day, or another time; false when none is left. */
export function takeOne(world: World, { id }: Account, what: string, most: number, perMs = DAY_MS): boolean {
  const key = `${id} ${what}`;
  const taken = (takenOf(world).get(key) ?? []).filter((atMs) => atMs > world.nowMs() - perMs);
  if (taken.length >= most) return false;
  takenOf(world).set(key, [...taken, world.nowMs()]);
  return true;
}
