// The one exchange in which requests go to the app's own server. It never fails. Operations use the typed calls
// of `server.ts`.
import { build } from "../../platform/build";
import { fromJson } from "../checked";
import { API_BASE } from "../config";
import { caught } from "../navlog/record";
import { add, catOf, sizeOf } from "./netusage";
import { hearClock } from "./serverClock";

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
  const askedAtMs = Date.now();
  try {
    const headers = { ...init.headers, ...VER_HEADERS };
    // biome-ignore lint/style/noRestrictedGlobals: All requests to the server go out here.
    const reply = await fetch(API_BASE + path, { ...init, headers, signal: abort.signal });
    // A GET may be answered by what was kept of an earlier one.
    if (init.method === "POST") hearClock(reply.headers.get("date"), askedAtMs);
    const text = await reply.text();
    add(catOf(path), sizeOf(reply.headers, text));
    answer.ok = reply.ok;
    answer.status = reply.status;
    // Where there is nothing to tell, some servers send nothing, or "OK".
    answer.json = fromJson(/^\s*(ok)?\s*$/i.test(text) ? "null" : text);
  } catch {
    answer.isLate = abort.signal.aborted;
  } finally {
    clearTimeout(timer);
  }
  return answer;
}

/** The word for a refusal whose reason cannot be read. */
export const UNNAMED = "refused";

/** The server was busy or stumbled, whatever else it says: it may have done the work or not. */
const isPassing = (status: number): boolean => status >= 500 || status === 408 || status === 429;

/**
 * Callers look for `error` alone. So what a gateway or a broken server says without a reason must not read as success,
 * nor a "no" that comes with a good status.
 */
function judged(json: { error?: unknown; ok?: unknown }, status: number, isOk: boolean): object {
  const { error, ok } = json;
  if (typeof error === "string" && error !== "")
    return !isOk && isPassing(status) ? Object.assign(json, { isPassing: true }) : json;
  if (!isOk) return Object.assign(json, { error: `http_${status}` });
  if (error || ok === false || ok === 0) return Object.assign(json, { error: UNNAMED });
  // Some servers write an empty one beside each success.
  delete json.error;
  return json;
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
 * The server's JSON as it came, also where that is null or a word; or a record whose `error` says why there is none: the
 * server's own code, "refused" without a code, "http_" and the status, "bad_json", or "net" when nobody answered. With
 * `isPassing` its own code is not its last word.
 */
export async function send(path: string, init: Sending, timeoutMs = TIMEOUT_MS): Promise<unknown> {
  const startedAt = Date.now();
  const answer = await exchange(path, init, timeoutMs);
  const { ok, status, json } = answer;
  if (init.method === "GET" && (!ok || json == null)) {
    getFailure = { reason: reasonOf(answer), ms: Date.now() - startedAt };
  }
  if (!status) return { error: "net" };
  // What follows the path may say where a photo was taken.
  const [name] = path.split("?", 1);
  // The journal would grow by each failure to send it.
  if (json === undefined && name !== "/svc/navlog")
    caught("placeApi.send.parseJson")(new Error(`${name}: no JSON`));
  if (typeof json === "object" && json) return judged(json, status, ok);
  if (!ok) return { error: `http_${status}` };
  return json === undefined ? { error: "bad_json" } : json;
}
