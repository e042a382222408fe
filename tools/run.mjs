// `npm start` and `npm test` come through here, also on a fresh clone: whatever Node runs this
// installs what is missing, then hands over to the project's own Node, which runs TypeScript.
import { spawn } from "node:child_process";
import { readFileSync, rmSync, writeFileSync } from "node:fs";
import { delimiter, dirname, join } from "node:path";
import { setTimeout as wait } from "node:timers/promises";
import { fileURLToPath } from "node:url";

const root = join(dirname(fileURLToPath(import.meta.url)), "..");
const bin = join(root, "node_modules", ".bin");
/** Names the process that installs. A second one waits: they would break each other's work. */
const installer = join(root, ".installing");

const packagesIn = (file) => JSON.parse(readFileSync(join(root, file), "utf8")).packages;

function isInstalled() {
  const wanted = Object.entries(packagesIn("package-lock.json")).filter(([path]) => path);
  try {
    // npm writes this file when it has finished. What only other systems need is not in it.
    const there = packagesIn("node_modules/.package-lock.json");
    return wanted.every(([path, { version, optional }]) => optional || there[path]?.version === version);
  } catch {
    return false;
  }
}

function mayInstall() {
  try {
    writeFileSync(installer, `${process.pid}`, { flag: "wx" });
    return true;
  } catch (error) {
    if (error.code !== "EEXIST") throw error;
  }
  try {
    process.kill(Number(readFileSync(installer, "utf8")), 0);
    return false;
  } catch {
    // It was ended before it had finished.
    rmSync(installer, { force: true });
    return mayInstall();
  }
}

function end(reason) {
  console.error(`\n${reason}`);
  process.exit(1);
}

/**
 * Gives the exit status, null when it could not be started. `endBy` is the signal that ends it, when that is
 * not the one that ends this process.
 */
function run(command, args, { env, endBy } = {}) {
  // In a process group of its own, so that whatever ends this ends all that it started.
  const child = spawn(command, args, { cwd: root, stdio: "inherit", detached: true, env });
  const signals = ["SIGINT", "SIGTERM", "SIGHUP"];
  let told;
  const pass = (signal) => {
    told = signal;
    process.kill(-child.pid, endBy ?? signal);
  };
  for (const signal of signals) process.on(signal, pass);
  return new Promise((resolve) => {
    child.on("error", () => resolve(null));
    child.on("exit", (status, signal) => {
      for (const each of signals) process.off(each, pass);
      if (signal) process.kill(process.pid, told ?? signal);
      else resolve(status);
    });
  });
}

async function install() {
  console.log("Installing what is missing …");
  // By itself npm leaves out what only developers need where NODE_ENV is "production".
  const options = ["--include=dev", "--no-audit", "--no-fund", "--loglevel=error"];
  // Told to end, npm would first spend half a minute on undoing its work, which the next start does anyway.
  const status = await run("npm", ["ci", ...options], { endBy: "SIGKILL" });
  rmSync(installer);
  if (status !== 0) end("The packages could not be installed. That takes npm's registry and 1 GB of disk.");
}

let isWaiting = false;
while (!isInstalled()) {
  if (mayInstall()) {
    await install();
    // Whatever is still missing, another round would not bring it.
    break;
  }
  if (!isWaiting) console.log("Something else installs what is missing. Waiting for it …");
  isWaiting = true;
  await wait(500);
}

const [tool, ...args] = process.argv.slice(2);
const env = {
  ...process.env,
  PATH: `${bin}${delimiter}${process.env.PATH}`,
  EXPO_OFFLINE: "1",
  EXPO_NO_TELEMETRY: "1",
};
const status = await run(join(bin, "node"), [join(root, "tools", `${tool}.ts`), ...args], { env });
if (status === null)
  end("The project's own Node is missing. `npm rebuild node --ignore-scripts=false` brings it.");
process.exit(status);
