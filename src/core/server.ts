// The typed way to the app's own server: a schema goes in, and out comes the checked reply or a refusal
// that names its reason. Each feature's operations stand in its own `api.ts`.
import type * as v from "valibot";
import { identBody } from "./api/identity";
import { get, post, type Query, queryOf } from "./api/transport";
import { as } from "./checked";
import { identHeaders, send } from "./placeApi";

export interface Request {
  /** Begins with "/". */
  path: string;
  /** Goes behind the path; what is null, missing or empty is left out. */
  query?: Query;
  /** With them, even with none in them, the request is a POST, otherwise a GET. */
  fields?: object;
  /** Whether the server learns who asks. A POST tells it unless it says false, a GET only when it says true. */
  identified?: boolean;
  /** 15 seconds unless it says otherwise. */
  timeoutMs?: number;
}

export interface Question extends Request {
  /** A refusal is a reply, too, when it names its reason: the schema says `error: text` then. */
  refusals?: boolean;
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

const TIMEOUT_MS = 15_000;

/** Never rejects. */
export async function call<T extends object>(
  schema: v.GenericSchema<unknown, T>,
  request: Request,
): Promise<T | Refusal<T>> {
  const { path, query = {}, fields, identified = Boolean(fields), timeoutMs = TIMEOUT_MS } = request;
  const reply = await send(
    path + queryOf(query),
    fields
      ? {
          method: "POST",
          headers: { "content-type": "application/json" },
          body: JSON.stringify(identified ? identBody(fields) : fields),
        }
      : { method: "GET", headers: identified ? identHeaders() : {} },
    timeoutMs,
  );
  const checked = as(schema)(reply);
  const { error } = reply;
  if (typeof error === "string") return { ...checked, error } as Refusal<T>;
  return checked ?? ({ error: "bad_json" } as Refusal<T>);
}

/** For operations whose callers ask only whether a reply came: null when nobody answered or the server refused. */
export async function ask<T extends object>(
  schema: v.GenericSchema<unknown, T>,
  { path, query = {}, fields, identified = true, timeoutMs, refusals }: Question,
): Promise<T | null> {
  const reply = fields
    ? post(path + queryOf(query), identified ? identBody(fields) : fields, timeoutMs, refusals)
    : get(path, query, timeoutMs);
  return as(schema)(await reply);
}
