// The one exchange in which requests go to the app's own server. It never fails. Operations use the typed calls
// of `server.ts`.
import { build } from "../platform/build";
import { API_BASE } from "./config";
import { caught } from "./navlog/record";
import { add, catOf, sizeOf } from "./netusage";

/** Names the app's version to the server. Goes last into the headers of every request to it. */
export const VER_HEADERS: Readonly<Record<string, string>> = {
  "x-qv-ver": build.versionName,
  "x-qv-build": String(build.buildCode),
};

const TIMEOUT_MS = 15_000;

export interface Sending {
  method: "GET" | "POST";
  headers?: Readonly<Record<string, string>>;
  body?: string | Uint8Array<ArrayBuffer>;
}

/** Status 0: nobody answered. `json` is undefined when the reply is none. */
interface Answer {
  ok: boolean;
  status: number;
  json?: unknown;
  isLate?: boolean;
}

/** Runs up to the end of the reply, and no longer than `timeoutMs`. */
async function exchange(path: string, init: Sending, timeoutMs: number): Promise<Answer> {
  const abort = new AbortController();
  const timer = setTimeout(() => abort.abort(), timeoutMs);
  const answer: Answer = { ok: false, status: 0 };
  try {
    const headers = { ...init.headers, ...VER_HEADERS };
    // biome-ignore lint/style/noRestrictedGlobals: All requests to the server go out here.
    const reply = await fetch(API_BASE + path, { ...init, headers, signal: abort.signal });
    const text = await reply.text();
    add(catOf(path), sizeOf(reply.headers, text));
    answer.ok = reply.ok;
    answer.status = reply.status;
    answer.json = JSON.parse(text);
  } catch {
    answer.isLate = abort.signal.aborted;
  } finally {
    clearTimeout(timer);
  }
  return answer;
}

/**
 * Whether a refusal's JSON names its reason. Callers look for `error` alone, so what a gateway or a broken
 * server says without one would read as success.
 */
function namesReason(json: object): boolean {
  const { error } = json as { error?: unknown };
  return typeof error === "string" && error !== "";
}

export interface GetFailure {
  /** "http_" and the status, "parse", "timeout" or "net"; "unknown" before the first failure. */
  reason: string;
  ms: number;
}

let getFailure: GetFailure = { reason: "unknown", ms: 0 };

/** Why the last GET that failed in this context did, and after how long. */
export const lastGetFail = (): GetFailure => getFailure;

function reasonOf({ isLate, ok, status }: Answer): string {
  if (ok) return "parse";
  if (status) return `http_${status}`;
  return isLate ? "timeout" : "net";
}

export type Query = Readonly<Record<string, string | number | boolean | null | undefined>>;

/** "?" and the form-encoded fields; nothing when all of them are null, missing or empty. */
export function queryOf(fields: Query): string {
  const query = new URLSearchParams();
  for (const [name, value] of Object.entries(fields)) {
    if (value !== null && value !== undefined && value !== "") query.append(name, String(value));
  }
  const text = query.toString();
  return text && `?${text}`;
}

/**
 * The server's JSON, a list as a list; or a record whose `error` says why there is none: the server's own
 * code, "http_" and the status, "bad_json", or "net" when nobody answered.
 */
export async function send(path: string, init: Sending, timeoutMs = TIMEOUT_MS): Promise<object> {
  const startedAt = Date.now();
  const answer = await exchange(path, init, timeoutMs);
  const { ok, status, json } = answer;
  if (init.method === "GET" && (!ok || json === undefined)) {
    getFailure = { reason: reasonOf(answer), ms: Date.now() - startedAt };
  }
  if (!status) return { error: "net" };
  // What follows the path may say where a photo was taken.
  const [name] = path.split("?", 1);
  // The journal would grow by each failure to send it.
  if (json === undefined && name !== "/svc/navlog")
    caught("placeApi.send.parseJson")(new Error(`${name}: no JSON`));
  const httpError = `http_${status}`;
  if (typeof json !== "object" || json === null) return { error: ok ? "bad_json" : httpError };
  return ok || namesReason(json) ? json : Object.assign(json, { error: httpError });
}
