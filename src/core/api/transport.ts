// How requests go to the app's own server. Nothing here fails: each way gives the reply's JSON, or
// null when there is none, and the caller decides what to show.
import { gzipSync, strToU8 } from "fflate";
import { build } from "../../platform/build";
import { API_BASE } from "../config";
import { add, catOf, sizeOf } from "../netusage";

/** Names the app's version to the server. Goes last into the headers of every request to it. */
export const VER_HEADERS: Readonly<Record<string, string>> = {
  "x-qv-ver": build.versionName,
  "x-qv-build": String(build.buildCode),
};
const JSON_TYPE = { "content-type": "application/json" };

const TIMEOUT_MS = 15_000;

class TimedOut extends Error {}

/** Runs one request up to the end of its reply and cancels it after `timeoutMs`. */
export async function within<T>(timeoutMs: number, run: (signal: AbortSignal) => Promise<T>): Promise<T> {
  const abort = new AbortController();
  const timer = setTimeout(() => abort.abort(), timeoutMs);
  try {
    return await run(abort.signal);
  } catch (error) {
    throw abort.signal.aborted ? new TimedOut() : error;
  } finally {
    clearTimeout(timer);
  }
}

/** The reply's text, its bytes counted for what `path` is for. */
export async function countedText(path: string, reply: Response): Promise<string> {
  const text = await reply.text();
  add(catOf(path), sizeOf(reply.headers, text));
  return text;
}

/**
 * Whether a refusal's JSON names its reason. Callers look for `error` alone, so what a gateway or a broken
 * server says without one would read as success.
 */
export const namesReason = (json: unknown): boolean => {
  const error = (json as { error?: unknown } | null)?.error;
  return typeof error === "string" && error !== "";
};

type Body = string | Uint8Array<ArrayBuffer>;
type ReadText = (path: string, reply: Response) => Promise<string> | string;

/** `read` gives the text that counts as the reply; an empty one is no reply. */
async function send(
  path: string,
  headers: Readonly<Record<string, string>>,
  body: Body,
  timeoutMs: number,
  read: ReadText,
): Promise<unknown> {
  try {
    return await within(timeoutMs, async (signal) => {
      const init = { method: "POST", headers: { ...headers, ...VER_HEADERS }, body, signal };
      const reply = await fetch(API_BASE + path, init);
      const json: unknown = JSON.parse(await read(path, reply));
      return reply.ok || namesReason(json) ? json : null;
    });
  } catch {
    return null;
  }
}

const onSuccess: ReadText = (path, reply) => (reply.ok ? countedText(path, reply) : "");
const orErrorBody: ReadText = (path, reply) => (reply.ok ? countedText(path, reply) : reply.text());

/** Sends `body` as it is; with `acceptErrorBody` the JSON of a refusal is a reply, too. */
export const post = (path: string, body: object, timeoutMs = TIMEOUT_MS, acceptErrorBody = false) =>
  send(path, JSON_TYPE, JSON.stringify(body), timeoutMs, acceptErrorBody ? orErrorBody : onSuccess);

/** Like `post` with error bodies, and their bytes count as well. */
export const postAnyStatus = (path: string, body: object, timeoutMs = TIMEOUT_MS) =>
  send(path, JSON_TYPE, JSON.stringify(body), timeoutMs, countedText);

export const postGzip = (path: string, body: object, timeoutMs = TIMEOUT_MS) =>
  send(
    path,
    { ...JSON_TYPE, "content-encoding": "gzip" },
    // The fastest level: the phone packs on the thread that also speaks and draws.
    gzipSync(strToU8(JSON.stringify(body)), { level: 1 }),
    timeoutMs,
    onSuccess,
  );

export interface GetFailure {
  /** "http_" and the status, "parse", "timeout" or "net"; "unknown" before the first failure. */
  reason: string;
  ms: number;
}

let getFailure: GetFailure = { reason: "unknown", ms: 0 };

/** Why the last GET that failed in this context did, and after how long. */
export const lastGetFail = (): GetFailure => getFailure;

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

export async function get(path: string, query: Query = {}, timeoutMs = TIMEOUT_MS): Promise<unknown> {
  const startedAt = Date.now();
  const fail = (reason: string): null => {
    getFailure = { reason, ms: Date.now() - startedAt };
    return null;
  };
  let text: string;
  try {
    const textOrStatus = await within(timeoutMs, async (signal) => {
      const reply = await fetch(API_BASE + path + queryOf(query), { headers: VER_HEADERS, signal });
      return reply.ok ? countedText(path, reply) : reply.status;
    });
    if (typeof textOrStatus === "number") return fail(`http_${textOrStatus}`);
    text = textOrStatus;
  } catch (error) {
    return fail(error instanceof TimedOut ? "timeout" : "net");
  }
  try {
    return JSON.parse(text);
  } catch {
    return fail("parse");
  }
}

/** A GET whose bytes do not count and whose failure `lastGetFail` does not tell. */
async function getAside(path: string, timeoutMs: number | null, anyStatus: boolean): Promise<unknown> {
  const run = async (signal?: AbortSignal): Promise<unknown> => {
    const reply = await fetch(API_BASE + path, { headers: VER_HEADERS, signal });
    const json: unknown = JSON.parse(await reply.text());
    return reply.ok || (anyStatus && namesReason(json)) ? json : null;
  };
  try {
    return await (timeoutMs === null ? run() : within(timeoutMs, run));
  } catch {
    return null;
  }
}

/** The JSON of a refusal is a reply, too. */
export const getAnyStatus = (path: string) => getAside(path, TIMEOUT_MS, true);

/** Waits as long as the phone does. */
export const getPatiently = (path: string, query: Query) => getAside(path + queryOf(query), null, false);
