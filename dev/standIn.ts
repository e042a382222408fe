// The stand-in server without its door: what it knows, what it is asked, and how it misbehaves. `server.ts` opens
// it to browsers, `testing/phone.ts` to unit tests.
import type { IncomingHttpHeaders } from "node:http";
import { Readable } from "node:stream";
import { buffer } from "node:stream/consumers";
import { gunzipSync } from "node:zlib";
import { type Operation, Reply } from "./operation.ts";
import { operations } from "./operations/index.ts";
import { createOtherwise } from "./otherwise.ts";
import { ticketOf } from "./people/accounts.ts";
import { createWorld, type World } from "./world.ts";

/** How a path misbehaves. */
export interface Fault {
  /** Waits before it answers. */
  delayMs?: number;
  /** Answers with this status, and with `text` or an empty object as its body. */
  status?: number;
  /** Answers with this text in place of its own. */
  text?: string;
  /** Nothing comes of the answer, and the connection closes: before the work, or when it is done. */
  drop?: "request" | "reply";
  /** Does the work, but closes the connection after so much of the body, 0 to 1. */
  breakAt?: number;
  /** The same, but the rest never comes. */
  stallAt?: number;
  /** Takes only the first events or crashes of a request, and says so: as many as this, at least one. */
  acceptOnly?: number;
  /** Only one request in so many meets it, the last of them. */
  each?: number;
  /** Cured after this many requests. */
  times?: number;
}

export interface RecordedRequest {
  atMs: number;
  method: string;
  path: string;
  query: Record<string, string>;
  headers: IncomingHttpHeaders;
  body: Readonly<Record<string, unknown>>;
  bodyBytes: number;
}

export interface Asked {
  method: string;
  url: URL;
  headers: IncomingHttpHeaders;
  bytes: Buffer;
}

/** With `then`, only `part` of the reply's content arrives, and no end. */
export interface Answer {
  reply: Reply;
  cut?: { part: Buffer; length: number; then: "break" | "stall" };
}

/** Somebody whose phone is not shown: asks as the app would, and is given the JSON that comes back. */
export interface Somebody {
  post(path: string, fields?: object): Promise<unknown>;
  get(path: string, query?: Readonly<Record<string, string>>): Promise<unknown>;
  upload(path: string, jpeg: Uint8Array): Promise<unknown>;
}

export interface StandIn {
  world: World;
  requests: RecordedRequest[];
  faults: Map<string, Fault>;
  /** It says the same as another server might: `otherwise.ts`. */
  speaksOtherwise: boolean;
  /** Null when the connection closes without an answer. */
  answer(asked: Asked): Promise<Answer | null>;
  /** By the handle of somebody who lives in the region. */
  as(handle: string): Somebody;
}

const REQUESTS_KEPT = 5000;
/** There are hundreds, and nobody asks what they said. */
const MAP_PICTURES = ["/tiles/", "/ofont/", "/mtile/tiles/", "/ttile/traffic/map/4/tile/flow/", "/topo/"];

/** Null for a body that is not what its headers say. */
function bodyOf({
  url,
  headers,
  bytes: sent,
}: Asked): Pick<Parameters<Operation>[0], "bytes" | "body"> | null {
  const { "content-encoding": encoding, "content-type": type } = headers;
  try {
    const bytes = encoding === "gzip" ? gunzipSync(sent) : sent;
    // Who types a command by hand leaves the header out.
    const isJson = type?.includes("json") || (url.pathname.startsWith("/dev/") && bytes.length > 0);
    const value: unknown = isJson ? JSON.parse(bytes.toString("utf8")) : null;
    return { bytes, body: typeof value === "object" ? { ...value } : {} };
  } catch {
    return null;
  }
}

/** An address may hold anything: what cannot be read stays as it came. */
export function readable(path: string): string {
  try {
    return decodeURIComponent(path);
  } catch {
    return path;
  }
}

interface Found {
  operation: Operation;
  /** The operation's own path, and what follows it. */
  path: string;
  rest: string;
}

export function operationFor(method: string, path: string): Found | null {
  const exact = operations.get(`${method} ${path}`);
  if (exact) return { operation: exact, path, rest: "" };
  for (let end = path.lastIndexOf("/"); end >= 0; end = path.lastIndexOf("/", end - 1)) {
    const its = path.slice(0, end + 1);
    const operation = operations.get(`${method} ${its}`);
    if (operation) return { operation, path: its, rest: readable(path.slice(end + 1)) };
    if (end === 0) break;
  }
  return null;
}

function withFewer(
  body: Readonly<Record<string, unknown>>,
  count: number,
): Readonly<Record<string, unknown>> {
  const cut = { ...body };
  for (const list of ["events", "crashes"]) {
    if (Array.isArray(cut[list])) cut[list] = cut[list].slice(0, count);
  }
  return cut;
}

async function cutOff(reply: Reply, share: number, then: "break" | "stall"): Promise<Answer> {
  const { content } = reply;
  const whole = content instanceof Readable ? await buffer(content) : Buffer.from(content);
  const part = whole.subarray(0, Math.floor(whole.length * share));
  return { reply, cut: { part, length: whole.length, then } };
}

/** What goes wrong with a path is said under its own name, or under that of a folder above it. */
function faultyPath(faults: StandIn["faults"], path: string): string | undefined {
  const folders = [...path.matchAll(/\//g)].map(({ index }) => path.slice(0, index + 1));
  return [path, ...folders.reverse()].find((name) => faults.has(name));
}

export function createStandIn(): StandIn {
  /** How many requests came for a fault that not each of them meets. */
  const spared = new WeakMap<Fault, number>();

  /** What this request meets. */
  function faultOf(path: string): Fault {
    const name = faultyPath(its.faults, path);
    const fault = name === undefined ? undefined : its.faults.get(name);
    if (name === undefined || !fault) return {};
    if (fault.each !== undefined) {
      const count = (spared.get(fault) ?? 0) + 1;
      spared.set(fault, count % fault.each);
      if (count < fault.each) return {};
    }
    if (fault.times !== undefined && --fault.times <= 0) its.faults.delete(name);
    return fault;
  }

  /** What the addresses at the top of `server.ts` do; null for any other. */
  function control(name: string, url: URL, fields: Readonly<Record<string, unknown>>): object | null {
    if (name === "GET /dev/requests") {
      const wanted = url.searchParams.get("path");
      return its.requests.filter((request) => !wanted || request.path === wanted);
    }
    if (name === "GET /dev/faults") return Object.fromEntries(its.faults);
    if (name === "POST /dev/faults") {
      const { path, ...fault } = fields;
      if (Object.keys(fault).length) its.faults.set(String(path), fault as Fault);
      else its.faults.delete(String(path));
      return {};
    }
    if (name === "POST /dev/scene") {
      its.world = createWorld(String(fields["name"]));
      return {};
    }
    if (name === "POST /dev/otherwise") {
      its.speaksOtherwise = fields["on"] !== false;
      return {};
    }
    if (name === "POST /dev/clock") {
      its.world.passTime(Number(fields["hours"]));
      return { now: new Date(its.world.nowMs()).toISOString() };
    }
    return null;
  }

  async function work(asked: Asked): Promise<Answer | null> {
    const { method, url, headers } = asked;
    const path = url.pathname;
    const name = `${method} ${path}`;
    const sent = bodyOf(asked);
    if (!sent) return { reply: new Reply(400, { error: "bad_body" }) };
    const { bytes, body } = sent;
    const controlled = control(name, url, body);
    if (controlled) return { reply: Reply.of(controlled) };
    const found = operationFor(method, path);
    if (!found || !MAP_PICTURES.includes(found.path)) {
      its.requests.push({
        atMs: Date.now(),
        method,
        path,
        query: Object.fromEntries(url.searchParams),
        headers,
        body,
        bodyBytes: asked.bytes.length,
      });
      if (its.requests.length > REQUESTS_KEPT) its.requests.shift();
    }

    const { delayMs, drop, status, text, acceptOnly, breakAt, stallAt } = faultOf(path);
    if (delayMs) await new Promise((resolve) => void setTimeout(resolve, delayMs).unref());
    if (drop === "request") return null;
    if (status !== undefined || text !== undefined) return { reply: new Reply(status ?? 200, text ?? {}) };
    if (!found) {
      console.warn(`There is no operation ${name} yet`);
      return { reply: new Reply(404, { error: "not_found" }) };
    }
    const reply = Reply.of(
      await found.operation({
        world: its.world,
        body: acceptOnly === undefined ? body : withFewer(body, acceptOnly),
        bytes,
        query: url.searchParams,
        headers,
        rest: found.rest,
      }),
    );
    if (drop === "reply") return null;
    if (breakAt !== undefined) return cutOff(reply, breakAt, "break");
    if (stallAt !== undefined) return cutOff(reply, stallAt, "stall");
    return { reply };
  }

  const answerPlainly: StandIn["answer"] = (asked) =>
    work(asked).catch((error: unknown) => {
      console.error(`${asked.method} ${asked.url.pathname}`, error);
      return { reply: new Reply(500, { error: "server" }) };
    });

  const otherwise = createOtherwise();
  const answer: StandIn["answer"] = async (asked) => {
    if (!its.speaksOtherwise) return answerPlainly(asked);
    const given = await answerPlainly(otherwise.meant(asked));
    return given && { ...given, reply: otherwise.said(asked.url.pathname, given.reply) };
  };

  function as(handle: string): Somebody {
    const headers = {
      host: "trovik.test",
      "x-qv-dev": `phone-of-${handle}`,
      "x-qv-ticket": ticketOf(handle),
    };
    async function ask(method: string, path: string, type: string, bytes: Buffer): Promise<unknown> {
      const url = new URL(path, "http://trovik.test");
      const asked = { method, url, headers: { ...headers, "content-type": type }, bytes };
      const given = await answerPlainly(otherwise.meant(asked));
      const content = given?.reply.content;
      return typeof content === "string" ? JSON.parse(content) : content;
    }
    return {
      post: (path, fields = {}) => ask("POST", path, "application/json", Buffer.from(JSON.stringify(fields))),
      get: (path, query = {}) => ask("GET", `${path}?${new URLSearchParams(query)}`, "", Buffer.alloc(0)),
      upload: (path, jpeg) => ask("POST", path, "image/jpeg", Buffer.from(jpeg)),
    };
  }

  const its: StandIn = {
    world: createWorld(),
    requests: [],
    faults: new Map(),
    speaksOtherwise: Boolean(process.env["TROVIK_OTHERWISE"]),
    answer,
    as,
  };
  return its;
}
