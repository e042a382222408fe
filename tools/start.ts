// Builds the app for the browser, starts the stand-in server and says where to look. `PORT` names the
// first port to try.
import { spawnSync } from "node:child_process";
import { startServer } from "../dev/server.ts";

const FIRST_PORT = Number(process.env["PORT"]) || 8090;
const appDir = "dist/web";

console.log("Building the app …");
const { status } = spawnSync("expo", ["export", "-p", "web", "--dev", "--output-dir", appDir], {
  stdio: ["ignore", "ignore", "inherit"],
});
if (status !== 0) {
  console.error("\nThe app could not be built.");
  process.exit(1);
}

async function startOnFreePort(port: number): Promise<string> {
  try {
    return (await startServer({ port, appDir })).url;
  } catch (error) {
    const taken = error instanceof Error && "code" in error && error.code === "EADDRINUSE";
    if (!taken || port > FIRST_PORT + 20) throw error;
    return startOnFreePort(port + 1);
  }
}

const url = await startOnFreePort(FIRST_PORT);
console.log(`\nWatch a drive at ${url}/?page=drive&drive=coast&speed=8\n`);
