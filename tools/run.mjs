// `npm start` and `npm test` come through here, also on a fresh clone: whatever Node runs this
// installs what is missing, then hands over to the project's own Node, which runs TypeScript.
import { spawnSync } from "node:child_process";
import { createHash } from "node:crypto";
import { existsSync, readFileSync, writeFileSync } from "node:fs";
import { delimiter, dirname, join } from "node:path";
import { fileURLToPath } from "node:url";

const root = join(dirname(fileURLToPath(import.meta.url)), "..");
const bin = join(root, "node_modules", ".bin");
const stamp = join(root, "node_modules", ".installed");
const wanted = createHash("sha256")
  .update(readFileSync(join(root, "package-lock.json")))
  .digest("hex");
const installed = existsSync(stamp) ? readFileSync(stamp, "utf8") : "";

function run(command, args, env = {}) {
  const { status } = spawnSync(command, args, {
    cwd: root,
    stdio: "inherit",
    env: { ...process.env, ...env },
  });
  if (status !== 0) process.exit(status ?? 1);
}

if (installed !== wanted) {
  console.log("Installing what is missing …");
  run("npm", ["ci", "--no-audit", "--no-fund", "--loglevel=error"]);
  writeFileSync(stamp, wanted);
}

const [tool, ...args] = process.argv.slice(2);
run(join(bin, "node"), [join(root, "tools", `${tool}.ts`), ...args], {
  PATH: `${bin}${delimiter}${process.env.PATH}`,
  EXPO_OFFLINE: "1",
  EXPO_NO_TELEMETRY: "1",
});
