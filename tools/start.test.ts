import { spawn } from "node:child_process";
import { once } from "node:events";
import { createServer } from "node:net";
import { expect, onTestFinished, test } from "vitest";

async function freePort(): Promise<number> {
  const server = createServer().listen(0);
  await once(server, "listening");
  const address = server.address();
  server.close();
  return typeof address === "object" && address ? address.port : 0;
}

test("npm start gives the app and its server one address, and takes all it started with it", async () => {
  const port = await freePort();
  const started = spawn(process.execPath, ["tools/run.mjs", "start"], {
    env: { ...process.env, NODE_ENV: "development", PORT: `${port}` },
    stdio: "ignore",
  });
  onTestFinished(() => void started.kill("SIGINT"));
  const ended = once(started, "exit");
  const url = `http://localhost:${port}`;
  const load = (path: string) =>
    fetch(url + path, { headers: { accept: "text/html" } }).then(
      (reply) => reply.text(),
      () => "",
    );
  await expect.poll(() => load("/?drive=coast"), { timeout: 120_000 }).toContain(".bundle?");
  expect(JSON.parse(await load("/drives/"))).toContainEqual(expect.objectContaining({ id: "coast" }));
  started.kill("SIGINT");
  await ended;
  expect(await load("/drives/")).toBe("");
});
