import { spawn } from "node:child_process";
import { once } from "node:events";
import { mkdtempSync, rmSync, writeFileSync } from "node:fs";
import { createServer } from "node:net";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { expect, onTestFinished, test, vi } from "vitest";

async function freePort(): Promise<number> {
  const server = createServer().listen(0);
  await once(server, "listening");
  const address = server.address();
  server.close();
  return typeof address === "object" && address ? address.port : 0;
}

const loadFrom = (port: number, path: string) =>
  fetch(`http://localhost:${port}${path}`, { headers: { accept: "text/html" } }).then(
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
  const ended = once(started, "exit");
  const load = (path: string) => loadFrom(port, path);
  await expect.poll(() => load("/?drive=coast"), { timeout: 120_000 }).toContain(".bundle?");
  expect(JSON.parse(await load("/drives/"))).toContainEqual(expect.objectContaining({ id: "coast" }));
  started.kill("SIGINT");
  await ended;
  expect(await load("/drives/")).toBe("");
});

test("nothing goes on when only the program that started it is told to end", async () => {
  const port = await freePort();
  const folder = mkdtempSync(join(tmpdir(), "trovik-start-"));
  writeFileSync(join(folder, "expo"), "#!/bin/sh\nexec sleep 100", { mode: 0o755 });
  const started = spawn(process.execPath, ["tools/start.ts"], {
    env: { ...process.env, PORT: `${port}`, PATH: `${folder}:${process.env["PATH"]}` },
  });
  onTestFinished(() => {
    started.kill("SIGKILL");
    rmSync(folder, { recursive: true });
  });
  await expect.poll(() => loadFrom(port, "/drives/"), { timeout: 60_000 }).toContain("coast");
  // Whatever it left behind would still hold its output.
  const isOver = vi.fn();
  started.on("close", isOver);
  started.kill("SIGTERM");
  await expect.poll(() => isOver.mock.calls, { timeout: 60_000 }).toHaveLength(1);
});
