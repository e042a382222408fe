import { spawn } from "node:child_process";
import { once } from "node:events";
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from "node:fs";
import { createServer } from "node:net";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { expect, onTestFinished, test, vi } from "vitest";

async function freePort(): Promise<number> {
  // Port 0 lets the system choose. The port is released again before its number is returned, so
  // that the program under test can take it.
  const server = createServer().listen(0);
  await once(server, "listening");
  const address = server.address();
  server.close();
  return typeof address === "object" && address ? address.port : 0;
}

/**
 * A refused or broken connection gives an empty text instead of an error: polls simply go on, and
 * after the end an empty text shows that nobody answers.
 */
const loadFrom = (port: number, path: string, headers: Record<string, string> = { accept: "text/html" }) =>
  fetch(`http://localhost:${port}${path}`, { headers }).then(
    (reply) => reply.text(),
    () => "",
  );

test("npm start gives the app and its server one address, and takes all it started with it", async () => {
  const port = await freePort();
  const started = spawn(process.execPath, ["tools/run.mjs", "start"], {
    env: { ...process.env, NODE_ENV: "development", PORT: `${port}` },
    stdio: "ignore",
  });
  onTestFinished(() => void started.kill("SIGINT"));
  // Listened for before the signal is sent, or a quick exit could be missed.
  const ended = once(started, "exit");
  const load = (path: string) => loadFrom(port, path);
  await expect.poll(() => load("/?drive=coast"), { timeout: 120_000 }).toContain(".bundle?");
  expect(JSON.parse(await load("/drives/"))).toContainEqual(expect.objectContaining({ id: "coast" }));
  started.kill("SIGINT");
  await ended;
  expect(await load("/drives/")).toBe("");
});

/** Builds at once: the app is the text of its only source file, and nothing comes of a question. */
const BUNDLER = `#!/usr/bin/env node
const { readFileSync } = require("node:fs");
require("node:http").createServer(({ url }, response) => {
  if (url === "/") return response.end('<script src="/app.bundle"></script>');
  if (url === "/run.map") return response.end(String(process.pid));
  const message = readFileSync("src/app", "utf8");
  response.writeHead(message.endsWith("?") ? 500 : 200).end(JSON.stringify({ message }));
}).listen(process.argv.at(-1), "127.0.0.1");
`;
/**
 * Answers 404 to everything, which makes tools/start.ts pass each GET on to the bundler.
 */
const SERVER = `
import { createServer } from "node:http";
createServer((_, response) => response.writeHead(404).end()).listen(process.env.PORT, "127.0.0.1");
`;

async function startSmall(source: string) {
  const folder = mkdtempSync(join(tmpdir(), "trovik-start-"));
  const write = (path: string, text: string) => writeFileSync(join(folder, path), text, { mode: 0o755 });
  for (const path of ["src", "assets", "dev", "node_modules"]) mkdirSync(join(folder, path));
  write("index.ts", "");
  // tools/start.ts starts "expo" by name and finds this one, since the folder comes first in PATH
  // and `write` makes its files executable.
  write("expo", BUNDLER);
  write("dev/server.ts", SERVER);
  write("node_modules/.package-lock.json", "1");
  write("src/app", source);
  const port = await freePort();
  const started = spawn(process.execPath, [join(import.meta.dirname, "start.ts")], {
    cwd: folder,
    env: { ...process.env, PORT: `${port}`, PATH: `${folder}:${process.env["PATH"]}` },
  });
  // Whatever it left behind would still hold its output.
  const isOver = vi.fn();
  started.on("close", isOver);
  const end = async () => {
    started.kill("SIGTERM");
    await expect.poll(() => isOver.mock.calls, { timeout: 60_000 }).toHaveLength(1);
  };
  // The processes must be over before their folder goes. A test that has already called `end` does
  // not wait for a second end.
  onTestFinished(async () => {
    if (!isOver.mock.calls.length) await end();
    rmSync(folder, { recursive: true });
  });
  return { port, write, end };
}

const LONG = { timeout: 60_000 };

test("a page learns why the app cannot be built, and when to look again; new packages are taken up", async () => {
  // The question mark makes the bundler answer 500, which a request for a script gets back as a
  // script that shows the message.
  const { port, write, end } = await startSmall("What is missing?");
  const script = () => loadFrom(port, "/app.bundle", { "sec-fetch-dest": "script" });
  await expect.poll(script, LONG).toContain('text.textContent = "What is missing?"');
  // Asked before the edit and awaited after it, as a waiting page would do.
  const edited = loadFrom(port, "/_edited");
  write("src/app", "Nothing");
  await edited;
  expect(await script()).toBe('{"message":"Nothing"}');

  const run = () => loadFrom(port, "/run.map");
  const first = await run();
  write("node_modules/.package-lock.json", "2");
  // An empty text means that nobody answered, and the first process id that the old bundler still
  // runs. Only another id ends the poll.
  await expect.poll(async () => ["", first].includes(await run()), LONG).toBe(false);
  // Nothing goes on when only the program that started it is told to end.
  await end();
});
