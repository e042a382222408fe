// Shows the app in the browser while one works on it. One address stands for two servers: Expo's own, which
// brings each edit onto the page as soon as it is saved, and the stand-in server, which begins anew when its
// own files change. Where packages are installed meanwhile, both begin anew. `PORT` names the first port to try.
import { type ChildProcess, spawn } from "node:child_process";
import { once } from "node:events";
import { statSync, watch, watchFile } from "node:fs";
import { request as ask, createServer, type IncomingMessage, type ServerResponse } from "node:http";
import { type AddressInfo, connect, type Server } from "node:net";
import { json } from "node:stream/consumers";
import { setTimeout as wait } from "node:timers/promises";
import { stripVTControlCharacters } from "node:util";

const FIRST_PORT = Number(process.env["PORT"]) || 8090;
const LAST_PORT = FIRST_PORT + 19;
const HOST = "127.0.0.1";

/** Whoever installs packages writes it last. */
const INSTALLED = "node_modules/.package-lock.json";
/** What the app is built from. */
const SOURCES = ["index.ts", "src", "assets"];
/** Answers a page that waits for the next edit. */
const EDITED = "/_edited";
/** So long after an edit the bundler has heard of it, too. */
const HEARD_MS = 300;
const LOOK_EVERY_MS = 200;

/** What Expo's server has beside the app's pages and files. */
const isBundlers = (url: string): boolean => /^\/(_expo|assets|symbolicate)\b|\.(bundle|map)(\?|$)/.test(url);
/** A page or file of the app, when the stand-in server has nothing of that name. */
const mayBeApps = ({ method, url = "" }: IncomingMessage): boolean =>
  method === "GET" && !url.startsWith("/svc/");

const ports = { bundler: 0, standIn: 0 };
type Service = keyof typeof ports;

let watching: { edited: Promise<void>; end: () => void } | undefined;

function watchSources(): void {
  if (watching) return;
  const { promise, resolve } = Promise.withResolvers<void>();
  const end = () => {
    for (const watcher of watchers) watcher.close();
    watching = undefined;
    resolve();
  };
  const watchers = SOURCES.map((path) => watch(path, { recursive: true }, end));
  watching = { edited: promise, end };
}

/** What a page runs in place of a script that could not be built: it says why, and loads again after the next edit. */
const excuseFor = (message: string): string => `
  const text = document.createElement("pre");
  text.style = "height: 100%; margin: 0; overflow: auto; white-space: pre-wrap; background: #fff; color: #000";
  text.textContent = ${JSON.stringify(stripVTControlCharacters(message))};
  document.body.replaceChildren(text);
  const wait = () => fetch("${EDITED}").then(() => location.reload(), () => setTimeout(wait, 1000));
  wait();`;

async function excuse(reply: IncomingMessage, response: ServerResponse): Promise<void> {
  watchSources();
  const { message } = (await json(reply)) as { message?: string };
  response.writeHead(200, { "content-type": "text/javascript; charset=utf-8", "cache-control": "no-store" });
  response.end(excuseFor(message ?? "The app cannot be built."));
}

async function answerAfterEdit(response: ServerResponse): Promise<void> {
  await watching?.edited;
  await wait(HEARD_MS);
  response.end();
}

function pass(request: IncomingMessage, response: ServerResponse, to: Service, otherwise?: Service): void {
  const { method, url } = request;
  // On one machine compressing costs more than it saves, and what is to be read here must be plain.
  const { "accept-encoding": _, ...headers } = request.headers;
  const passed = ask({ host: HOST, port: ports[to], method, path: url, headers }, (reply) => {
    if (otherwise && reply.statusCode === 404) {
      reply.resume();
      return pass(request, response, otherwise);
    }
    if (headers["sec-fetch-dest"] === "script" && reply.statusCode === 500)
      return void excuse(reply, response).catch(() => response.destroy());
    response.writeHead(reply.statusCode ?? 502, reply.headers);
    reply.pipe(response);
    reply.on("error", () => response.destroy());
  });
  const end = () => void passed.destroy();
  response.on("close", end);
  passed.on("error", (error: NodeJS.ErrnoException) => {
    response.off("close", end);
    const isBeginning = error.code === "ECONNREFUSED" && method === "GET" && !response.destroyed;
    if (isBeginning) setTimeout(pass, LOOK_EVERY_MS, request, response, to, otherwise);
    else response.destroy();
  });
  request.pipe(passed);
}

/** False where somebody else has the port. */
async function listen(server: Server, port: number, host = HOST): Promise<boolean> {
  server.listen(port, host);
  try {
    await once(server, "listening");
    return true;
  } catch (error) {
    if (error instanceof Error && "code" in error && error.code === "EADDRINUSE") return false;
    throw error;
  }
}

const close = (server: Server) => new Promise((resolve) => server.close(resolve));

async function freePort(): Promise<number> {
  const server = createServer();
  await listen(server, 0);
  const { port } = server.address() as AddressInfo;
  await close(server);
  return port;
}

/** Browsers look there first for what is on "localhost". A machine may have no such address. */
async function isTakenOnIPv6(port: number): Promise<boolean> {
  const server = createServer();
  const isFree = await listen(server, port, "::1").catch(() => true);
  await close(server);
  return !isFree;
}

const front = createServer((request, response) => {
  const { url = "" } = request;
  if (url === EDITED) void answerAfterEdit(response);
  else if (isBundlers(url)) pass(request, response, "bundler");
  else pass(request, response, "standIn", mayBeApps(request) ? "bundler" : undefined);
});
// The page hears of edits through a connection that stays open.
front.on("upgrade", ({ method, url, rawHeaders }: IncomingMessage, socket, head: Buffer) => {
  const bundler = connect(ports.bundler, HOST, () => {
    const headers = rawHeaders.map((text, index) => (index % 2 ? `${text}\r\n` : `${text}: `));
    bundler.write(`${method} ${url} HTTP/1.1\r\n${headers.join("")}\r\n`);
    bundler.write(head);
    bundler.pipe(socket).pipe(bundler);
  });
  bundler.on("error", () => socket.destroy());
  socket.on("error", () => bundler.destroy());
});

let port = FIRST_PORT;
while ((await isTakenOnIPv6(port)) || !(await listen(front, port))) {
  if (port++ < LAST_PORT) continue;
  console.error(
    `All ports from ${FIRST_PORT} to ${LAST_PORT} are taken. PORT=${LAST_PORT + 1} npm start looks further.`,
  );
  process.exit(1);
}
const url = `http://localhost:${port}`;
/** The same to us, but another phone to the browser: nothing is shared between the two. */
const secondPhone = `http://${HOST}:${port}`;

let running: ChildProcess[] = [];
const endAll = (): void => {
  for (const child of running) child.kill();
};
process.on("exit", endAll);
// By itself a signal ends the process without an "exit".
for (const signal of ["SIGINT", "SIGTERM", "SIGHUP"]) process.on(signal, () => process.exit(1));

function start(
  command: string,
  args: string[],
  env: Record<string, string>,
  output: "inherit" | "pipe",
): ChildProcess {
  return spawn(command, args, { stdio: ["ignore", output, "inherit"], env: { ...process.env, ...env } });
}

/** 0 while packages are being installed. */
const installedMs = (): number => statSync(INSTALLED, { throwIfNoEntry: false })?.mtimeMs ?? 0;

/** Null while nobody answers. */
const load = (path: string): Promise<Response | null> =>
  fetch(url + path, { headers: { accept: "text/html" } }).catch(() => null);

/** Comes when the app is built. */
async function begin(): Promise<void> {
  console.log("Building the app …");
  const beganMs = installedMs();
  for (const service of ["bundler", "standIn"] as const) ports[service] = await freePort();
  const standIn = start(
    process.execPath,
    // By itself it would also watch the packages, which change whenever something looks into their folders.
    ["--watch-path=dev", "--watch-preserve-output", "dev/server.ts"],
    { PORT: `${ports.standIn}` },
    "inherit",
  );
  // With CI set, it would not look for edits; by itself, it would fetch a debugger from the internet.
  const bundler = start(
    "expo",
    ["start", "--localhost", "--port", `${ports.bundler}`],
    { CI: "", EXPO_UNSTABLE_HEADLESS: "1" },
    "pipe",
  );
  running = [standIn, bundler];

  /** What Expo says until the app is built: an address that is not for people, and perhaps why it cannot be. */
  let greeting = "";
  let isBuilt = false;
  bundler.stdout?.on("data", (text: Buffer) => {
    if (isBuilt) process.stdout.write(text);
    else greeting += text;
  });
  for (const child of running) {
    child.on("exit", () => {
      // Without the packages that it was using it ends, too.
      if (installedMs() !== beganMs) return;
      console.error(`${isBuilt ? "" : greeting}\nThe app can no longer be served.`);
      process.exit(1);
    });
  }

  let page = await load("/");
  while (!page?.ok) {
    await wait(LOOK_EVERY_MS);
    page = await load("/");
  }
  const script = /src="([^"]+\.bundle[^"]*)"/.exec(await page.text())?.[1]?.replaceAll("&amp;", "&");
  const bundle = script ? await load(script) : null;
  // To its end, or the first page would have to wait for it. Where packages are replaced meanwhile, none comes.
  await bundle?.arrayBuffer().catch(() => {});
  if (!bundle?.ok) console.error(greeting);
  isBuilt = true;
  watching?.end();
}

watchFile(INSTALLED, { interval: 1000 }, ({ mtimeMs }, before) => {
  // Also told of a file that was read or got other rights.
  if (!mtimeMs || mtimeMs === before.mtimeMs) return;
  console.log("\nPackages were installed.");
  endAll();
  void begin().then(() => console.log(`The app is at ${url} again.`));
});
await begin();
console.log(`
Watch a drive at ${url}/?drive=coast
With &speed=8 behind it, it takes an eighth of the time, in silence.

A second phone, Anton's, on the same server: ${secondPhone}/as/anton?drive=coast
`);
