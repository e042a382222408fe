// The typed way to the app's own server: a schema goes in, and out comes the checked reply or a refusal
// that names its reason. Each feature's operations stand in its own `api.ts`.
import type * as v from "valibot";
import { as } from "./checked";
import { identBody, identHeaders } from "./identity";
import { readIdentity } from "./storage";
import { get, post, postGzip, type Query, queryOf, send } from "./transport";

export interface Request {
  /** Begins with "/". */
  path: string;
  /** Goes behind the path; what is null, missing or empty is left out. */
  query?: Query;
  /** With them, even with none in them, the request is a POST, otherwise a GET. */
  fields?: object;
  /**
   * Whether the server learns who asks. A POST tells it unless it says false, a GET of `call` only when it says
   * true, and one of `ask` never.
   */
  identified?: boolean;
  /** Without it `ask` waits 15 s and `call` 20 s. */
  timeoutMs?: number;
}

/**
 * `error` is the server's own word, such as "quota"; or "net" when nobody answered, "http_" and the status,
 * or "bad_json" for a reply that is not what was expected. What else the server said of it is checked like a
 * reply, as far as it has that shape.
 */
export type Refusal<T = unknown> = { readonly error: string } & Partial<Omit<T, "error">>;

/** Whether a reply is a refusal. */
export const failed = <R extends object>(reply: R): reply is Extract<R, { readonly error: string }> =>
  typeof (reply as { error?: unknown }).error === "string";

/** Whether the server itself gave the reason. It may have been busy, and answer otherwise another time. */
export const isAnswer = ({ error }: Refusal): boolean => !/^(net|bad_json|http_\d+)$/.test(error);

function checked<T extends object>(schema: v.GenericSchema<unknown, T>, reply: object): T | Refusal<T> {
  const value = as(schema)(reply);
  const { error } = reply as { error?: unknown };
  if (typeof error === "string") return { ...value, error } as Refusal<T>;
  return value ?? ({ error: "bad_json" } as Refusal<T>);
}

/** Never rejects. */
export async function call<T extends object>(
  schema: v.GenericSchema<unknown, T>,
  { path, query = {}, fields, identified = Boolean(fields), timeoutMs }: Request,
): Promise<T | Refusal<T>> {
  if (identified) await readIdentity();
  const address = path + queryOf(query);
  const reply = fields
    ? send(
        address,
        {
          method: "POST",
          headers: { "content-type": "application/json" },
          body: JSON.stringify(identified ? identBody(fields) : fields),
        },
        timeoutMs,
      )
    : send(address, { method: "GET", headers: identified ? identHeaders() : {} }, timeoutMs);
  return checked(schema, await reply);
}

export type Jpeg = Uint8Array<ArrayBuffer>;
const UPLOAD_TIMEOUT_MS = 60_000;

/** The same for a picture that goes up as it is. */
export async function upload<T extends object>(
  schema: v.GenericSchema<unknown, T>,
  { path, query = {}, jpeg }: { path: string; query?: Query; jpeg: Jpeg },
): Promise<T | Refusal<T>> {
  await readIdentity();
  const headers = { "content-type": "image/jpeg", ...identHeaders() };
  const init = { method: "POST", headers, body: jpeg } as const;
  return checked(schema, await send(path + queryOf(query), init, UPLOAD_TIMEOUT_MS));
}

export interface Question extends Request {
  /** A refusal is a reply, too, when it names its reason: the schema says `error: text` then. */
  refusals?: boolean;
  /** Packs the fields. */
  gzip?: boolean;
}

/** For operations whose callers ask only whether a reply came: null when nobody answered or the server refused. */
export async function ask<T>(
  schema: v.GenericSchema<unknown, T>,
  { path, query = {}, fields, identified = true, timeoutMs, refusals, gzip }: Question,
): Promise<T | null> {
  if (!fields) return as(schema)(await get(path, query, timeoutMs, refusals));
  if (identified) await readIdentity();
  const address = path + queryOf(query);
  const body = identified ? identBody(fields) : fields;
  const reply = gzip ? postGzip(address, body, timeoutMs) : post(address, body, timeoutMs, refusals);
  return as(schema)(await reply);
}
