// `npm start` and `npm test` come through here, also on a fresh clone: whatever Node runs this
// installs what is missing, then hands over to the project's own Node, which runs TypeScript.
import { spawn } from "node:child_process";
import { readFileSync, rmSync, writeFileSync } from "node:fs";
import { delimiter, dirname, join } from "node:path";
import { setTimeout as wait } from "node:timers/promises";
import { fileURLToPath } from "node:url";

const root = join(dirname(fileURLToPath(import.meta.url)), "..");
const bin = join(root, "node_modules", ".bin");
/** Whoever installs writes the time here every second. Others wait: they would break each other's work. */
const installing = join(root, ".installing");
const SIGN_EVERY_MS = 1000;
const GIVEN_UP_AFTER_MS = 10_000;
const LOOK_EVERY_MS = 500;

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

const giveSign = (options) => writeFileSync(installing, `${Date.now()}`, options);

function mayInstall() {
  try {
    giveSign({ flag: "wx" });
    return true;
  } catch (error) {
    if (error.code !== "EEXIST") throw error;
    return false;
  }
}

function end(reason) {
  console.error(`\n${reason}`);
  process.exit(1);
}

/**
 * Gives the exit status, null when it could not be started. `endBy` is the signal that ends it, when that is
 * not the one that ends this process. `after` also runs before this process ends with it.
 */
function run(command, args, { env, endBy, after } = {}) {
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
    child.on("error", () => {
      after?.();
      resolve(null);
    });
    child.on("exit", (status, signal) => {
      after?.();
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
  const signs = setInterval(giveSign, SIGN_EVERY_MS);
  const status = await run("npm", ["ci", ...options], {
    endBy: "SIGKILL",
    after() {
      clearInterval(signs);
      rmSync(installing, { force: true });
    },
  });
  if (status !== 0) end("The packages could not be installed. Above, npm says why.");
}

function lastSign() {
  try {
    return readFileSync(installing, "utf8");
  } catch {
    return "";
  }
}

let seen;
let sameForMs = 0;
while (!isInstalled()) {
  if (mayInstall()) {
    await install();
    // Whatever is still missing, another round would not bring it.
    break;
  }
  if (seen === undefined) console.log("Something else installs what is missing. Waiting for it …");
  const sign = lastSign();
  sameForMs = sign === seen ? sameForMs + LOOK_EVERY_MS : 0;
  seen = sign;
  // It was ended before it had finished.
  if (sameForMs >= GIVEN_UP_AFTER_MS) rmSync(installing, { force: true });
  await wait(LOOK_EVERY_MS);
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
