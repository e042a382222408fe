// `npm start` and `npm test` come through here, also on a fresh clone: whatever Node runs this
// installs what is missing, then hands over to the project's own Node, which runs TypeScript.
import { spawn, spawnSync } from "node:child_process";
import { readFileSync } from "node:fs";
import { delimiter, dirname, join } from "node:path";
import { fileURLToPath } from "node:url";

const root = join(dirname(fileURLToPath(import.meta.url)), "..");
const bin = join(root, "node_modules", ".bin");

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

function end(reason) {
  console.error(`\n${reason}`);
  process.exit(1);
}

if (!isInstalled()) {
  console.log("Installing what is missing …");
  const { status } = spawnSync("npm", ["ci", "--no-audit", "--no-fund", "--loglevel=error"], {
    cwd: root,
    stdio: "inherit",
  });
  if (status !== 0) end("The packages could not be installed. That takes npm's registry and 1 GB of disk.");
}

const [tool, ...args] = process.argv.slice(2);
// In a process group of its own, so that whatever ends this ends all that it started.
const child = spawn(join(bin, "node"), [join(root, "tools", `${tool}.ts`), ...args], {
  cwd: root,
  stdio: "inherit",
  detached: true,
  env: {
    ...process.env,
    PATH: `${bin}${delimiter}${process.env.PATH}`,
    EXPO_OFFLINE: "1",
    EXPO_NO_TELEMETRY: "1",
  },
});
child.on("error", () =>
  end("The project's own Node is missing. `npm rebuild node --ignore-scripts=false` brings it."),
);
for (const signal of ["SIGINT", "SIGTERM", "SIGHUP"]) {
  process.on(signal, () => process.kill(-child.pid, signal));
}
child.on("exit", (status, signal) => {
  if (!signal) process.exit(status);
  process.removeAllListeners(signal);
  process.kill(process.pid, signal);
});
