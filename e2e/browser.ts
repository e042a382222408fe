// A real browser for journeys and pictures: Chromium from an npm package, so that no system package
// and no right of the administrator is needed.
import { existsSync, mkdtempSync, renameSync, rmSync } from "node:fs";
import { join } from "node:path";
import chromiumPackage, { inflate } from "@sparticuz/chromium";
import {
  type Browser,
  type BrowserContext,
  type BrowserContextOptions,
  chromium,
  type Page,
} from "playwright-core";

/** The browser build that the journeys use. */
export const APP_DIR = process.env["TROVIK_WEB"] ?? "dist/web";

/** The size of a usual phone in upright position. */
export const PHONE: BrowserContextOptions = {
  viewport: { width: 412, height: 915 },
  deviceScaleFactor: 2,
  hasTouch: true,
  isMobile: true,
  locale: "ru-RU",
};

const PACKAGE = join(import.meta.dirname, "../node_modules/@sparticuz/chromium");
/** Inside its package, so that a new version is unpacked anew. */
const UNPACKED = join(PACKAGE, "unpacked");

/**
 * Unpacks the browser where that was not done yet. By itself the package unpacks into the system's
 * temporary folder and takes what lies there for its own: another user's, or half of one.
 */
export async function prepareBrowser(): Promise<void> {
  if (existsSync(UNPACKED)) return;
  const folder = mkdtempSync(`${UNPACKED}-`);
  const { TMPDIR } = process.env;
  process.env["TMPDIR"] = folder;
  try {
    await Promise.all([chromiumPackage.executablePath(), inflate(join(PACKAGE, "bin/al2023.tar.br"))]);
  } finally {
    if (TMPDIR === undefined) delete process.env["TMPDIR"];
    else process.env["TMPDIR"] = TMPDIR;
  }
  try {
    renameSync(folder, UNPACKED);
  } catch (error) {
    rmSync(folder, { recursive: true });
    // Somebody else may have been quicker.
    if (!existsSync(UNPACKED)) throw error;
  }
}

export async function openBrowser(): Promise<Browser> {
  await prepareBrowser();
  return chromium.launch({
    executablePath: join(UNPACKED, "chromium"),
    args: [
      // Only the map is drawn the way a graphics card would; for the rest that takes longer.
      "--disable-gpu",
      "--enable-unsafe-swiftshader",
      "--autoplay-policy=no-user-gesture-required",
      // No page lives for long enough to be worth much compiling.
      "--js-flags=--efficiency-mode",
    ],
    env: { ...process.env, LD_LIBRARY_PATH: join(UNPACKED, "al2023/lib") },
  });
}

/** Everything is checked, with nobody waiting for a single journey: `npm test` says so, and so do build servers. */
export const IS_WHOLE_RUN = Boolean(process.env["CI"]);

/** On a busy machine everything takes many times as long as on an idle one: there, only what hangs shall fail. */
export const PATIENCE_MS = IS_WHOLE_RUN ? 150_000 : 30_000;

/** Does something to the phone before the app opens. */
export type Prepare = (context: BrowserContext) => Promise<unknown>;

export const tellErrors = (page: Page): Page =>
  page.on("pageerror", (error) => console.error("page error:", error.message));

/** A page of the app at phone size; what goes wrong in it is printed, so that a failing journey tells why. */
export async function openPhone(
  browser: Browser,
  url: string,
  prepare?: Prepare,
  options: BrowserContextOptions = {},
): Promise<Page> {
  const context = await browser.newContext({ ...PHONE, ...options });
  context.setDefaultTimeout(PATIENCE_MS);
  await prepare?.(context);
  const page = await context.newPage();
  tellErrors(page);
  await page.goto(url);
  return page;
}
