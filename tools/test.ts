// Everything that must hold before a change lands, side by side. What fails is printed whole.
import { spawn } from "node:child_process";
import { mkdtempSync, readFileSync, rmSync } from "node:fs";
import { constants, setPriority, tmpdir } from "node:os";
import { join } from "node:path";

const scratch = mkdtempSync(join(tmpdir(), "trovik-test-"));
process.on("exit", () => rmSync(scratch, { recursive: true, force: true, maxRetries: 3 }));
// By itself a signal ends the process without an "exit".
for (const signal of ["SIGINT", "SIGTERM", "SIGHUP"]) process.on(signal, () => process.exit(1));

let passed = 0;
let failed = 0;

/** What can fill the gaps while the builds, and the journeys after them, wait. */
const PATIENT: ReadonlySet<string> = new Set(["unit tests"]);

function run(name: string, command: string, env: Record<string, string> = {}): Promise<boolean> {
  const started = performance.now();
  return new Promise((resolve) => {
    const child = spawn(command, { shell: true, env: { ...process.env, CI: "1", NO_COLOR: "1", ...env } });
    if (child.pid && PATIENT.has(name)) setPriority(child.pid, constants.priority.PRIORITY_LOW);
    let output = "";
    child.stdout.on("data", (text: Buffer) => {
      output += text;
    });
    child.stderr.on("data", (text: Buffer) => {
      output += text;
    });
    child.on("close", (code) => {
      const seconds = ((performance.now() - started) / 1000).toFixed(1);
      console.log(`${code === 0 ? "✓" : "✗"} ${name} (${seconds} s)`);
      if (code !== 0) console.log(output);
      resolve(code === 0);
    });
  });
}

async function check(name: string, command: string, env?: Record<string, string>): Promise<boolean> {
  const good = await run(name, command, env);
  if (good) passed += 1;
  else failed += 1;
  return good;
}

interface Report {
  numPassedTests: number;
  numFailedTests: number;
  testResults: { assertionResults: { status: string; title: string; failureMessages: string[] }[] }[];
}

/** Counts single tests; a run that ends without a report counts as one failure. */
async function tests(name: string, command: string, env: Record<string, string> = {}): Promise<void> {
  const report = join(scratch, `${name.replace(" ", "-")}.json`);
  const good = await run(name, `${command} --reporter=default --reporter=json --outputFile=${report}`, env);
  try {
    const { numPassedTests, numFailedTests, testResults } = JSON.parse(
      readFileSync(report, "utf8"),
    ) as Report;
    passed += numPassedTests;
    failed += numFailedTests || (good ? 0 : 1);
    for (const { status, title, failureMessages } of testResults.flatMap((file) => file.assertionResults)) {
      if (status !== "passed" || failureMessages.length === 0) continue;
      console.log(
        `  At the second try only, so something is still to be mended: ${title}\n${failureMessages[0]}`,
      );
    }
  } catch {
    failed += 1;
  }
}

const web = join(scratch, "web");
const android = join(scratch, "android");
const system = process.platform === "darwin" ? "osx" : "linux64";
/** The compiler of Android's engine. A real build also optimizes, which takes it five times as long. */
const hermes = `node_modules/hermes-compiler/hermesc/${system}-bin/hermesc -O0 -w -emit-binary`;
/** The type checker ends before collecting its garbage would pay: that took 40 % of its work. */
const KEEP_GARBAGE = { GOGC: "off" };
await Promise.all([
  check("format and lint", "biome ci"),
  check("types for Android", "tsc -p tsconfig.json", KEEP_GARBAGE),
  check("types for the browser", "tsc -p tsconfig.web.json", KEEP_GARBAGE),
  check("types of tests and tools", "tsc -p tsconfig.node.json", KEEP_GARBAGE),
  tests("unit tests", "vitest run"),
  check(
    "bundle for Android",
    `expo export -p android --no-minify --no-bytecode --max-workers 3 --output-dir ${android} && \
      ${hermes} -out ${android}/index.hbc ${android}/_expo/static/js/android/*.js`,
  ),
  check("browser build", `expo export -p web --no-minify --max-workers 5 --output-dir ${web}`).then(
    (built) =>
      built
        ? tests("journeys", "vitest run --config vitest.journeys.config.mts", { TROVIK_WEB: web })
        : undefined,
  ),
]);

console.log(`\n${passed} passed, ${failed} failed`);
process.exit(failed ? 1 : 0);
