// The typed way to the app's own server: a schema goes in, and out comes the checked reply or a refusal
// that names its reason. Each feature's operations stand in its own `api.ts`.
import { gzipSync, strToU8 } from "fflate";
import type * as v from "valibot";
import { AnyRecord, as } from "../checked";
import { isWithin } from "../elapsed";
import { readIdentity } from "../kept/storage";
import { hasExpired, setExpired } from "../who/expired";
import { identBody, identHeaders, NOBODY, type Person, whoActs } from "../who/identity";
import { type Query, queryOf, type Sending, send, UNNAMED } from "./transport";

const JSON_TYPE = { "content-type": "application/json" };

export interface Request {
  /** Begins with "/". */
  path: string;
  /** Goes behind the path; what is null, missing or empty is left out. */
  query?: Query;
  /** With them, even with none in them, the request is a POST, otherwise a GET. */
  fields?: object;
  /** Whether the server learns who asks. A POST tells it unless it says false, a GET only when it says true. */
  identified?: boolean;
  /** Under whose name it goes; without it under that of whoever uses the app now. */
  as?: Person | undefined;
  /** Without it the server has 15 s. */
  timeoutMs?: number;
  /** Packs the fields. */
  gzip?: boolean;
}

/**
 * `error` is the server's own word, such as "quota"; or "net" when nobody answered, "http_" and the status,
 * or "bad_json" for a reply that is not what was expected. What else the server said along with its own word is
 * checked like a reply, as far as it has that shape. `isPassing`: it was busy or stumbled, so its word is not the last.
 */
export type Refusal<T = unknown> = { readonly error: string; readonly isPassing?: boolean } & Partial<
  Omit<T, "error" | "isPassing">
>;

/** What `ask` gives. */
export type Reply<T> = (T & { readonly error?: undefined }) | Refusal<T>;

/** Whether a reply is a refusal. */
export const failed = <R extends object>(reply: R): reply is Extract<R, { readonly error: string }> =>
  typeof (reply as { error?: unknown }).error === "string";

interface Said {
  readonly error?: unknown;
  readonly isPassing?: boolean;
}

/** Whether a refusal names the server's own reason, which people can be told. */
export const hasReason = ({ error }: Said): boolean => !/^(net|bad_json|http_\d+)$/.test(String(error));

/**
 * Whether the server decided it, a refusal included. Otherwise nobody answered, or it was busy: it may have done the
 * work or not, and may do better another time.
 */
export const isAnswer = (reply: Said): boolean => !reply.isPassing && hasReason(reply);

/** Who waited longer for a reply is told at once that none came. */
const QUICK_MS = 5000;

/** Whether to find out at once what became of a request: perhaps the reply alone was lost. A busy server is left alone. */
export const mayBeDone = (reply: Said, sentAtMs: number): boolean =>
  isWithin(QUICK_MS, sentAtMs) && !hasReason(reply) && reply.error !== "http_429";

/** For what comes to the same however often it is asked for: the second reply tells what a lost one said. */
export async function askTwice<R extends Said>(request: () => Promise<R>): Promise<R> {
  const [sentAtMs, { ticket }] = [Date.now(), whoActs()];
  const reply = await request();
  // Nobody else does it in their place.
  return mayBeDone(reply, sentAtMs) && whoActs().ticket === ticket ? request() : reply;
}

/** Another time, or after signing in, the server may take the same. */
const NOT_NOW: readonly unknown[] = ["login_required", "rate_limited", "throttled", UNNAMED];

/** Whether the same will be answered in the same way another time. */
export const isFinal = (reply: Said): boolean => isAnswer(reply) && !NOT_NOW.includes(reply.error);

/** For what takes something away: what is not there any more is gone, as after a first try whose reply was lost. */
export async function removal<T extends object>(asked: Promise<Reply<T>>): Promise<Reply<object>> {
  const reply = await asked;
  return reply.error === "not_found" ? {} : reply;
}

function checked<T extends object>(schema: v.GenericSchema<unknown, T>, reply: unknown): Reply<T> {
  const { error, isPassing } = (reply ?? {}) as Said;
  // A broken server may say "ok" with a status that says otherwise.
  const value = hasReason({ error }) ? as(schema)(reply) : null;
  if (typeof error === "string") return { ...value, error, ...(isPassing && { isPassing }) } as Refusal<T>;
  return (value ?? { error: "bad_json" }) as Reply<T>;
}

const IDENTIFY = "/svc/identify";

/** By ticket: whoever is refused many things at once is asked about once. */
const doubts = new Map<string, Promise<Said>>();

function askWhetherKnown(who: Person): Promise<Said> {
  const asked =
    doubts.get(who.ticket) ??
    ask(AnyRecord, { path: IDENTIFY, fields: {}, as: who }).finally(() => doubts.delete(who.ticket));
  doubts.set(who.ticket, asked);
  return asked;
}

/**
 * Notes what a reply tells of the sign-in under which it was asked for. "login_required" also says: not with this kind
 * of sign-in. So such a refusal waits until the server has said whether it still knows them; without a word on that,
 * nobody has answered.
 */
async function heard<T>(reply: Reply<T>, path: string, who: Person): Promise<Reply<T>> {
  if (!who.ticket || !isAnswer(reply)) return reply;
  const isRefused = reply.error === "login_required";
  if (path === IDENTIFY) setExpired(who, isRefused);
  else if (isRefused && !hasExpired(who) && !isAnswer(await askWhetherKnown(who)))
    return { error: "net" } as Refusal<T>;
  return reply;
}

function packed(fields: object): Pick<Sending, "headers" | "body"> {
  // The fastest level: the phone packs on the thread that also speaks and draws.
  const body = gzipSync(strToU8(JSON.stringify(fields)), { level: 1 });
  return { headers: { ...JSON_TYPE, "content-encoding": "gzip" }, body };
}

/** Never rejects. */
export async function ask<T extends object>(
  schema: v.GenericSchema<unknown, T>,
  { path, query = {}, fields, as: by, identified = Boolean(fields || by), timeoutMs, gzip }: Request,
): Promise<Reply<T>> {
  if (identified && !by) await readIdentity();
  // Somebody else may use the app when the answer comes.
  const who = by ?? (identified ? whoActs() : NOBODY);
  const address = path + queryOf(query);
  if (!fields) {
    const reply = await send(address, { method: "GET", headers: identHeaders(who) }, timeoutMs);
    return heard(checked(schema, reply), path, who);
  }
  const all = identified ? identBody(fields, who) : fields;
  const content = gzip ? packed(all) : { headers: JSON_TYPE, body: JSON.stringify(all) };
  return heard(checked(schema, await send(address, { method: "POST", ...content }, timeoutMs)), path, who);
}

export type Jpeg = Uint8Array<ArrayBuffer>;
const UPLOAD_TIMEOUT_MS = 60_000;

/** The same for a picture that goes up as it is. */
export async function upload<T extends object>(
  schema: v.GenericSchema<unknown, T>,
  { path, query = {}, jpeg }: { path: string; query?: Query; jpeg: Jpeg },
): Promise<Reply<T>> {
  await readIdentity();
  const who = whoActs();
  const headers = { "content-type": "image/jpeg", ...identHeaders(who) };
  const init = { method: "POST", headers, body: jpeg } as const;
  return heard(checked(schema, await send(path + queryOf(query), init, UPLOAD_TIMEOUT_MS)), path, who);
}
