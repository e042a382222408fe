// The stand-in server: one real HTTP server that speaks the operations the app uses, keeps what it
// is told in memory, and serves the browser build. Each start has a world of its own.
//
// Every request is kept for inspection, and each path can be made to misbehave. A test that holds
// the server does so through `requests` and `faults`; a person or a browser test uses
//   GET  /dev/requests?path=/svc/navlog     what arrived there, oldest first
//   GET  /dev/telemetry                     the number of events, the crashes and the feature marks that it took
//   POST /dev/faults {"path": "/svc/navlog", "status": 500}   see `Fault`; without a fault: cured. GET lists them
//   POST /dev/scene {"name": "…"}           a new world, as the scene describes it
import { readFile } from "node:fs/promises";
import { createServer, type IncomingMessage, type ServerResponse } from "node:http";
import type { AddressInfo } from "node:net";
import { extname, join, normalize, sep } from "node:path";
import { setTimeout as wait } from "node:timers/promises";
import { gunzipSync } from "node:zlib";
import { type Call, type Operation, type Operations, Reply } from "./operation.ts";
import { operations } from "./operations/index.ts";
import { createWorld, type World } from "./world.ts";

/** How a path misbehaves. */
export interface Fault {
  /** Waits before it answers. */
  delayMs?: number;
  /** Answers with this status, and with `text` or an empty object as its body. */
  status?: number;
  /** Answers with this text in place of its own. */
  text?: string;
  /** Closes the connection without an answer. */
  drop?: boolean;
  /** Takes only the first events or crashes of a request, and says so: as many as this, at least one. */
  acceptOnly?: number;
  /** Cured after this many requests. */
  times?: number;
}

export interface RecordedRequest {
  atMs: number;
  method: string;
  path: string;
  query: Record<string, string>;
  headers: IncomingMessage["headers"];
  body: Readonly<Record<string, unknown>>;
  bodyBytes: number;
}

export interface StandIn {
  url: string;
  world: World;
  requests: RecordedRequest[];
  faults: Map<string, Fault>;
  close(): Promise<void>;
}

const TYPES: Readonly<Record<string, string>> = {
  ".html": "text/html; charset=utf-8",
  ".js": "text/javascript",
  ".mjs": "text/javascript",
  ".css": "text/css",
  ".json": "application/json",
  ".png": "image/png",
  ".jpg": "image/jpeg",
  ".svg": "image/svg+xml",
  ".ico": "image/x-icon",
  ".ttf": "font/ttf",
  ".woff2": "font/woff2",
  ".wav": "audio/wav",
  ".mp3": "audio/mpeg",
};
const REQUESTS_KEPT = 5000;
const OPEN_TO_ALL = {
  "access-control-allow-origin": "*",
  "access-control-allow-headers": "*",
  "access-control-allow-methods": "GET, POST, OPTIONS",
};

async function bytesOf(request: IncomingMessage): Promise<Buffer> {
  const chunks: Buffer[] = [];
  for await (const chunk of request) chunks.push(chunk as Buffer);
  const bytes = Buffer.concat(chunks);
  return request.headers["content-encoding"] === "gzip" ? gunzipSync(bytes) : bytes;
}

function fieldsOf(bytes: Buffer, headers: IncomingMessage["headers"]): Readonly<Record<string, unknown>> {
  if (!headers["content-type"]?.includes("json")) return {};
  const value: unknown = JSON.parse(bytes.toString("utf8"));
  return typeof value === "object" && value !== null ? (value as Record<string, unknown>) : {};
}

function operationFor(method: string, path: string): { operation: Operation; rest: string } | null {
  const exact = operations[`${method} ${path}` as keyof Operations];
  if (exact) return { operation: exact, rest: "" };
  for (let end = path.lastIndexOf("/"); end >= 0; end = path.lastIndexOf("/", end - 1)) {
    const operation = operations[`${method} ${path.slice(0, end + 1)}` as keyof Operations];
    if (operation) return { operation, rest: decodeURIComponent(path.slice(end + 1)) };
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

/** `appDir` is the browser build; a path that is no file there shows the app itself. */
export async function startServer(options: { port?: number; appDir?: string } = {}): Promise<StandIn> {
  const standIn: StandIn = {
    url: "",
    world: createWorld(),
    requests: [],
    faults: new Map(),
    close: () =>
      new Promise((resolve, reject) => {
        server.close((error) => (error ? reject(error) : resolve()));
        server.closeAllConnections();
      }),
  };

  async function control(path: string, url: URL, body: Readonly<Record<string, unknown>>): Promise<object> {
    if (path === "/dev/requests") {
      const wanted = url.searchParams.get("path");
      return standIn.requests.filter((request) => !wanted || request.path === wanted);
    }
    if (path === "/dev/telemetry") {
      const { events, crashes, features } = standIn.world.telemetry;
      return { events: events.size, crashes, features };
    }
    if (path === "/dev/faults") {
      const { path: faulty, ...fault } = body;
      if (Object.keys(fault).length) standIn.faults.set(String(faulty), fault as Fault);
      else standIn.faults.delete(String(faulty));
      return Object.fromEntries(standIn.faults);
    }
    if (path === "/dev/scene") {
      standIn.world = createWorld(String(body["name"] ?? ""));
      return { ok: true };
    }
    return new Reply(404, { error: "not_found" });
  }

  async function answer(request: IncomingMessage, url: URL): Promise<object | Reply | null> {
    const method = request.method ?? "GET";
    const path = url.pathname;
    const found = operationFor(method, path);
    const isControl = path.startsWith("/dev/");
    if (!found && !isControl)
      return options.appDir ? appFile(options.appDir, path) : new Reply(404, { error: "not_found" });

    const bytes = await bytesOf(request);
    const body = fieldsOf(bytes, request.headers);
    if (isControl) return control(path, url, body);
    standIn.requests.push({
      atMs: Date.now(),
      method,
      path,
      query: Object.fromEntries(url.searchParams),
      headers: request.headers,
      body,
      bodyBytes: Number(request.headers["content-length"] ?? bytes.length),
    });
    if (standIn.requests.length > REQUESTS_KEPT) standIn.requests.shift();

    const fault = standIn.faults.get(path);
    if (fault?.times !== undefined && --fault.times <= 0) standIn.faults.delete(path);
    if (fault?.delayMs) await wait(fault.delayMs, undefined, { ref: false });
    if (fault?.drop) return null;
    if (fault?.status !== undefined || fault?.text !== undefined)
      return new Reply(fault.status ?? 200, fault.text ?? {});
    const call: Call = {
      world: standIn.world,
      body: fault?.acceptOnly === undefined ? body : withFewer(body, fault.acceptOnly),
      bytes,
      query: url.searchParams,
      headers: request.headers,
      rest: found?.rest ?? "",
    };
    return (await found?.operation(call)) ?? {};
  }

  const server = createServer((request: IncomingMessage, response: ServerResponse) => {
    const url = new URL(request.url ?? "/", "http://localhost");
    if (request.method === "OPTIONS") {
      response.writeHead(204, OPEN_TO_ALL).end();
      return;
    }
    answer(request, url)
      .catch((error: unknown) => {
        console.error(`${request.method} ${url.pathname}`, error);
        return new Reply(500, { error: "server" });
      })
      .then((result) => {
        if (!result) return response.destroy();
        const reply = result instanceof Reply ? result : new Reply(200, result);
        response.writeHead(reply.status, { ...OPEN_TO_ALL, "content-type": reply.type }).end(reply.content);
      });
  });

  await new Promise<void>((resolve, reject) => {
    server.once("error", reject);
    server.listen(options.port ?? 0, resolve);
  });
  standIn.url = `http://localhost:${(server.address() as AddressInfo).port}`;
  return standIn;
}

async function appFile(appDir: string, path: string): Promise<Reply> {
  const file = normalize(join(appDir, decodeURIComponent(path)));
  const inside = file.startsWith(normalize(appDir) + sep);
  const type = TYPES[extname(file)];
  if (inside && type) {
    try {
      return new Reply(200, await readFile(file), type);
    } catch {
      return new Reply(404, { error: "not_found" });
    }
  }
  return new Reply(200, await readFile(join(appDir, "index.html")), TYPES[".html"]);
}
