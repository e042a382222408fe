// The stand-in server: one real HTTP server that speaks the operations the app uses, keeps what it
// is told in memory, and serves the browser build. Each start has a world of its own.
//
// Every request but those for pictures of the map is kept for inspection, and each path can be made to
// misbehave; a path that ends with "/" stands for all below it. A test that holds
// the server does so through `requests` and `faults`; a person or a browser test uses
//   GET  /dev/requests?path=/svc/navlog     what arrived there, oldest first
//   POST /dev/faults {"path": "/svc/navlog", "status": 500}   see `Fault`; without a fault: cured. GET lists them
//   POST /dev/scene {"name": "usual"}       a new world; world.ts lists the scenes
import { readFile } from "node:fs/promises";
import { createServer, type IncomingMessage, type ServerResponse } from "node:http";
import type { AddressInfo } from "node:net";
import { extname, join, normalize, sep } from "node:path";
import { Readable } from "node:stream";
import { setTimeout as wait } from "node:timers/promises";
import { gunzipSync } from "node:zlib";
import { TILE_MAX_ZOOM, vectorTile } from "./map/vectorTiles.ts";
import { type Operation, Reply } from "./operation.ts";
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
  ".map": "application/json",
  ".png": "image/png",
  ".jpg": "image/jpeg",
  ".webp": "image/webp",
  ".svg": "image/svg+xml",
  ".ico": "image/x-icon",
  ".ttf": "font/ttf",
  ".woff2": "font/woff2",
  ".wav": "audio/wav",
  ".mp3": "audio/mpeg",
};
const REQUESTS_KEPT = 5000;
/** There are hundreds, and nobody asks what they said. */
const MAP_PICTURES = [
  "/tiles/",
  "/ofont/",
  "/mtile/tiles/satellite-v2/",
  "/ttile/traffic/map/4/tile/flow/",
  "/topo/",
];
const OPEN_TO_ALL = {
  "access-control-allow-origin": "*",
  "access-control-allow-headers": "*",
  "access-control-allow-methods": "GET, POST, OPTIONS",
};

/** Null for a body that is not what its headers say. */
async function bodyOf(
  request: IncomingMessage,
): Promise<{ bytes: Buffer; fields: Readonly<Record<string, unknown>> } | null> {
  const chunks: Buffer[] = [];
  for await (const chunk of request) chunks.push(chunk as Buffer);
  const { "content-encoding": encoding, "content-type": type } = request.headers;
  try {
    const bytes = encoding === "gzip" ? gunzipSync(Buffer.concat(chunks)) : Buffer.concat(chunks);
    const value: unknown = type?.includes("json") ? JSON.parse(bytes.toString("utf8")) : null;
    return { bytes, fields: typeof value === "object" ? { ...value } : {} };
  } catch {
    return null;
  }
}

/** An address may hold anything: what cannot be read stays as it came. */
function readable(path: string): string {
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

function operationFor(method: string, path: string): Found | null {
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

/** `appDir` is the browser build, when the app comes from here. */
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

  /** What the addresses at the top of this file do; null for any other. */
  function control(name: string, url: URL, fields: Readonly<Record<string, unknown>>): object | null {
    if (name === "GET /dev/requests") {
      const wanted = url.searchParams.get("path");
      return standIn.requests.filter((request) => !wanted || request.path === wanted);
    }
    if (name === "GET /dev/faults") return Object.fromEntries(standIn.faults);
    if (name === "POST /dev/faults") {
      const { path, ...fault } = fields;
      if (Object.keys(fault).length) standIn.faults.set(String(path), fault as Fault);
      else standIn.faults.delete(String(path));
      return {};
    }
    if (name === "POST /dev/scene") {
      standIn.world = createWorld(String(fields["name"]));
      return {};
    }
    return null;
  }

  async function answer(request: IncomingMessage, url: URL): Promise<object | null> {
    const method = request.method ?? "GET";
    const path = url.pathname;
    const name = `${method} ${path}`;
    const found = operationFor(method, path);
    if (!found && method === "GET") {
      const file = await appFile(options.appDir, path, request.headers.accept);
      if (file) return file;
    }
    const body = await bodyOf(request);
    if (!body) return new Reply(400, { error: "bad_body" });
    const { bytes, fields } = body;
    const controlled = control(name, url, fields);
    if (controlled) return controlled;
    if (!found || !MAP_PICTURES.includes(found.path)) {
      standIn.requests.push({
        atMs: Date.now(),
        method,
        path,
        query: Object.fromEntries(url.searchParams),
        headers: request.headers,
        body: fields,
        bodyBytes: Number(request.headers["content-length"] ?? bytes.length),
      });
      if (standIn.requests.length > REQUESTS_KEPT) standIn.requests.shift();
    }

    const faulty = standIn.faults.has(path) ? path : (found?.path ?? path);
    const fault = standIn.faults.get(faulty);
    if (fault?.times !== undefined && --fault.times <= 0) standIn.faults.delete(faulty);
    if (fault?.delayMs) await wait(fault.delayMs, undefined, { ref: false });
    if (fault?.drop) return null;
    if (fault?.status !== undefined || fault?.text !== undefined)
      return new Reply(fault.status ?? 200, fault.text ?? {});
    if (!found) {
      console.warn(`There is no operation ${name} yet`);
      return new Reply(404, { error: "not_found" });
    }
    return found.operation({
      world: standIn.world,
      body: fault?.acceptOnly === undefined ? fields : withFewer(fields, fault.acceptOnly),
      bytes,
      query: url.searchParams,
      headers: request.headers,
      rest: found.rest,
    });
  }

  const server = createServer((request: IncomingMessage, response: ServerResponse) => {
    const url = new URL(`http://localhost${request.url}`);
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
        const { status, headers, type, content } = reply;
        response.writeHead(status, { ...OPEN_TO_ALL, ...headers, "content-type": type });
        if (content instanceof Readable) content.pipe(response);
        else response.end(content);
      });
  });

  // A development build looks for the bundler's own server behind its address.
  server.on("upgrade", (_request, socket) => socket.destroy());

  await new Promise<void>((resolve, reject) => {
    server.once("error", reject);
    server.listen(options.port ?? 0, "127.0.0.1", resolve);
  });
  standIn.url = `http://localhost:${(server.address() as AddressInfo).port}`;
  return standIn;
}

/** The map library's worker is no part of the build: the browser loads it by itself. */
const MAP_WORKER = join(import.meta.dirname, "../node_modules/maplibre-gl/dist");

/** A file of the build, or the app itself when a browser asks for a page; null for anything else. */
async function appFile(buildDir: string | undefined, path: string, accept = ""): Promise<Reply | null> {
  const appDir = path.startsWith("/maplibre-gl-") ? MAP_WORKER : buildDir;
  const ending = extname(path);
  const type = ending && (TYPES[ending] ?? "application/octet-stream");
  if (!type && path !== "/" && !accept.includes("text/html")) return null;
  const missing = new Reply(404, { error: "not_found" });
  if (!appDir) return missing;
  const file = normalize(join(appDir, type ? readable(path) : "index.html"));
  if (!file.startsWith(normalize(appDir) + sep)) return missing;
  return readFile(file).then(
    (content) => new Reply(200, content, type || TYPES[".html"]),
    () => missing,
  );
}

// By itself, as `npm start` runs it.
if (import.meta.main) {
  await startServer({ port: Number(process.env["PORT"]) || undefined });
  // The first map would wait a second for its first tile.
  setTimeout(() => vectorTile(TILE_MAX_ZOOM, 0, 0), 100);
}
