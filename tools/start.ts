// Shows the app in the browser while one works on it. One address stands for two servers: Expo's own, which
// brings each edit onto the page as soon as it is saved, and the stand-in server, which begins anew when its
// own files change. `PORT` names the first port to try.
import { type ChildProcess, spawn } from "node:child_process";
import { request as ask, createServer, type IncomingMessage, type ServerResponse } from "node:http";
import { type AddressInfo, connect } from "node:net";
import { setTimeout as wait } from "node:timers/promises";

const FIRST_PORT = Number(process.env["PORT"]) || 8090;
const HOST = "127.0.0.1";

/** What Expo's server has beside the app's pages and files. */
const isBundlers = (url: string): boolean => /^\/(_expo|assets|symbolicate)\b|\.(bundle|map)(\?|$)/.test(url);
/** A page or file of the app, when the stand-in server has nothing of that name. */
const mayBeApps = ({ method, url = "" }: IncomingMessage): boolean =>
  method === "GET" && !url.startsWith("/svc/");

function pass(request: IncomingMessage, response: ServerResponse, port: number, otherwise?: number): void {
  const { method, url, headers } = request;
  const passed = ask({ host: HOST, port, method, path: url, headers }, (reply) => {
    if (otherwise && reply.statusCode === 404) {
      reply.resume();
      return pass(request, response, otherwise);
    }
    response.writeHead(reply.statusCode ?? 502, reply.headers);
    reply.pipe(response);
    reply.on("error", () => response.destroy());
  });
  passed.on("error", () => response.destroy());
  response.on("close", () => passed.destroy());
  request.pipe(passed);
}

/** Gives the port: the wanted one, or with several to try the first that is free. */
async function listen(server: ReturnType<typeof createServer>, port: number, tries = 1): Promise<number> {
  try {
    await new Promise<void>((resolve, reject) => {
      server.once("error", reject);
      server.listen(port, HOST, () => {
        server.off("error", reject);
        resolve();
      });
    });
    return (server.address() as AddressInfo).port;
  } catch (error) {
    const isTaken = error instanceof Error && "code" in error && error.code === "EADDRINUSE";
    if (!isTaken || tries === 1) throw error;
    return listen(server, port + 1, tries - 1);
  }
}

async function freePort(): Promise<number> {
  const server = createServer();
  const port = await listen(server, 0);
  await new Promise((resolve) => server.close(resolve));
  return port;
}

const [bundlerPort, standInPort] = [await freePort(), await freePort()];

const front = createServer((request, response) => {
  if (isBundlers(request.url ?? "")) pass(request, response, bundlerPort);
  else pass(request, response, standInPort, mayBeApps(request) ? bundlerPort : undefined);
});
// The page hears of edits through a connection that stays open.
front.on("upgrade", ({ method, url, rawHeaders }: IncomingMessage, socket, head: Buffer) => {
  const bundler = connect(bundlerPort, HOST, () => {
    const headers = rawHeaders.map((text, index) => (index % 2 ? `${text}\r\n` : `${text}: `));
    bundler.write(`${method} ${url} HTTP/1.1\r\n${headers.join("")}\r\n`);
    bundler.write(head);
    bundler.pipe(socket).pipe(bundler);
  });
  bundler.on("error", () => socket.destroy());
  socket.on("error", () => bundler.destroy());
});
const port = await listen(front, FIRST_PORT, 20);
const url = `http://localhost:${port}`;
/** The same to us, but another phone to the browser: nothing is shared between the two. */
const secondPhone = `http://${HOST}:${port}`;

const started: ChildProcess[] = [];
process.on("exit", () => {
  for (const child of started) child.kill();
});
// By itself a signal ends the process without an "exit".
for (const signal of ["SIGINT", "SIGTERM", "SIGHUP"]) process.on(signal, () => process.exit(1));
function start(
  command: string,
  args: string[],
  env: Record<string, string>,
  output: "inherit" | "pipe",
): ChildProcess {
  const child = spawn(command, args, {
    stdio: ["ignore", output, "inherit"],
    env: { ...process.env, ...env },
  });
  started.push(child);
  return child;
}

console.log("Building the app …");
const standIn = start(
  process.execPath,
  // By itself it would also watch the packages, which change whenever something looks into their folders.
  ["--watch-path=dev", "--watch-preserve-output", "dev/server.ts"],
  { PORT: `${standInPort}` },
  "inherit",
);
// With CI set, it would not look for edits; by itself, it would fetch a debugger from the internet.
const bundler = start(
  "expo",
  ["start", "--localhost", "--port", `${bundlerPort}`],
  { CI: "", EXPO_UNSTABLE_HEADLESS: "1" },
  "pipe",
);

/** What Expo says until the app is built: an address that is not for people, and perhaps why it cannot be. */
let greeting = "";
let isBuilt = false;
bundler.stdout?.on("data", (text: Buffer) => {
  if (isBuilt) process.stdout.write(text);
  else greeting += text;
});
for (const child of [standIn, bundler]) {
  child.on("exit", () => {
    console.error(`${isBuilt ? "" : greeting}\nThe app can no longer be served.`);
    process.exit(1);
  });
}

/** Null while nobody answers. */
const load = (path: string): Promise<Response | null> =>
  fetch(url + path, { headers: { accept: "text/html" } }).catch(() => null);

let page = await load("/");
while (!page?.ok) {
  await wait(100);
  page = await load("/");
}
const script = /src="([^"]+\.bundle[^"]*)"/.exec(await page.text())?.[1]?.replaceAll("&amp;", "&");
const bundle = script ? await load(script) : null;
// To its end, or the first page would have to wait for it.
await bundle?.arrayBuffer();
if (!bundle?.ok) console.error(greeting);
isBuilt = true;
console.log(`
Watch a drive at ${url}/?drive=coast
With &speed=8 behind it, it takes an eighth of the time, in silence.

A second phone, Anton's, on the same server: ${secondPhone}/as/anton?drive=coast
`);
