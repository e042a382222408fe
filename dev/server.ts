// The stand-in server: one real HTTP server that speaks the operations the app uses, keeps what it
// is told in memory, and serves the browser build. Each start has a world of its own.
//
// Every request but those for pictures of the map is kept for inspection, and each path can be made to
// misbehave; a path that ends with "/" stands for all below it. A test that holds
// the server does so through `requests` and `faults`; a person or a browser test uses
//   GET  /dev/requests?path=/svc/navlog     what arrived there, oldest first
//   POST /dev/faults {"path": "/svc/navlog", "status": 500}   see `Fault`; without a fault: cured. GET lists them
//   POST /dev/scene {"name": "usual"}       a new world; world.ts lists the scenes
//   POST /dev/clock {"hours": 24}           its time goes ahead, for what runs out or waits for tomorrow
//   POST /dev/otherwise {"on": true}        it says the same as another server might: otherwise.ts
//   GET  /dev/approvals                     what waits for a moderator, to approve or refuse it
//   GET  /dev/mail                          the letters that it sent, with codes to sign in
//   GET  /as/nok?drive=coast                the app on a phone of Nok's; any handle of region/data/people.ndjson
import { readFile } from "node:fs/promises";
import { createServer, type IncomingMessage, type ServerResponse } from "node:http";
import type { AddressInfo } from "node:net";
import { extname, join, normalize, sep } from "node:path";
import { Readable } from "node:stream";
import { buffer } from "node:stream/consumers";
import { TILE_MAX_ZOOM, vectorTile } from "./map/vectorTiles.ts";
import { Reply } from "./operation.ts";
import { publicPage } from "./publicPage.ts";
import { type Answer, createStandIn, operationFor, readable, type StandIn } from "./standIn.ts";

export interface Server extends StandIn {
  url: string;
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
const OPEN_TO_ALL = {
  "access-control-allow-origin": "*",
  "access-control-allow-headers": "*",
  "access-control-allow-methods": "GET, POST, OPTIONS",
};

export interface ServerOptions {
  port?: number;
  /** The browser build, when the app comes from here. */
  appDir?: string;
  /** Another such server, from which pages get the app's script. */
  scriptFrom?: string;
}

export async function startServer(options: ServerOptions = {}): Promise<Server> {
  const its: Server = Object.assign(createStandIn(), {
    url: "",
    close: () =>
      new Promise<void>((resolve, reject) => {
        server.close((error) => (error ? reject(error) : resolve()));
        server.closeAllConnections();
      }),
  });

  async function answer(request: IncomingMessage): Promise<Answer | null> {
    const { method = "GET", headers } = request;
    const url = new URL(`http://localhost${request.url}`);
    if (method === "GET" && !operationFor(method, url.pathname)) {
      const page = publicPage(its.world, url.pathname, headers.host);
      if (page) return { reply: page };
      const file = await appFile(options, url.pathname, headers.accept);
      if (file) return { reply: file };
    }
    return its.answer({ method, url, headers, bytes: await buffer(request) });
  }

  function send(response: ServerResponse, { reply, cut }: Answer): void {
    const { status, headers, type, content } = reply;
    const date = new Date(its.world.nowMs()).toUTCString();
    const all = { ...OPEN_TO_ALL, ...headers, date, "content-type": type };
    if (cut) {
      response.writeHead(status, { ...all, "content-length": cut.length });
      response.write(cut.part, () => cut.then === "break" && response.destroy());
      return;
    }
    response.writeHead(status, all);
    if (content instanceof Readable) content.pipe(response);
    else response.end(content);
  }

  /** Without the head of an answer, browsers would take the connection for a stale one and send the same again. */
  function lose(response: ServerResponse): void {
    response.writeHead(200, { ...OPEN_TO_ALL, "content-length": 1 });
    response.write("", () => response.destroy());
  }

  const server = createServer((request: IncomingMessage, response: ServerResponse) => {
    if (request.method === "OPTIONS") {
      response.writeHead(204, OPEN_TO_ALL).end();
      return;
    }
    answer(request).then(
      (given) => (given ? send(response, given) : lose(response)),
      // Whoever asked went away before the end of the request.
      () => response.destroy(),
    );
  });

  // A development build looks for the bundler's own server behind its address.
  server.on("upgrade", (_request, socket) => socket.destroy());

  await new Promise<void>((resolve, reject) => {
    server.once("error", reject);
    server.listen(options.port ?? 0, "127.0.0.1", resolve);
  });
  its.url = `http://localhost:${(server.address() as AddressInfo).port}`;
  return its;
}

/** The map library's worker is no part of the build: the browser loads it by itself. */
const MAP_WORKER = join(import.meta.dirname, "../node_modules/maplibre-gl/dist");

/** Other content has another name, so a browser need never ask again. */
const NAMED_BY_CONTENT = "/_expo/static/";
const FOR_EVER = { "cache-control": "public, max-age=31536000, immutable" };

/** A file of the build, or the app itself when a browser asks for a page; null for anything else. */
async function appFile(
  { appDir: buildDir, scriptFrom }: ServerOptions,
  path: string,
  accept = "",
): Promise<Reply | null> {
  const appDir = path.startsWith("/maplibre-gl-") ? MAP_WORKER : buildDir;
  const ending = extname(path);
  const type = ending && (TYPES[ending] ?? "application/octet-stream");
  if (!type && path !== "/" && !accept.includes("text/html")) return null;
  const missing = new Reply(404, { error: "not_found" });
  if (!appDir) return missing;
  const file = normalize(join(appDir, type ? readable(path) : "index.html"));
  if (!file.startsWith(normalize(appDir) + sep)) return missing;
  const content = await readFile(file).catch(() => null);
  if (!content) return missing;
  if (type) return new Reply(200, content, type, path.startsWith(NAMED_BY_CONTENT) ? FOR_EVER : {});
  const from = `crossorigin src="${scriptFrom}${NAMED_BY_CONTENT}`;
  const page = content.toString("utf8");
  return new Reply(200, scriptFrom ? page.replace(`src="${NAMED_BY_CONTENT}`, from) : page, TYPES[".html"]);
}

// By itself, as `npm start` runs it.
if (import.meta.main) {
  await startServer({ port: Number(process.env["PORT"]) || undefined });
  // The first map would wait a second for its first tile.
  setTimeout(() => vectorTile(TILE_MAX_ZOOM, 0, 0), 100);
}
