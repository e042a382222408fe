// A real browser for journeys and pictures: Chromium from an npm package, so that no system package
// and no right of the administrator is needed.
import { tmpdir } from "node:os";
import { join } from "node:path";
import chromiumPackage, { inflate } from "@sparticuz/chromium";
import { type Browser, type BrowserContextOptions, chromium, type Page } from "playwright-core";

/** The size of a usual phone in upright position. */
export const PHONE: BrowserContextOptions = {
  viewport: { width: 412, height: 915 },
  deviceScaleFactor: 2,
  hasTouch: true,
  isMobile: true,
  locale: "ru-RU",
};

/** Unpacks the browser where it is missing; two processes must not do that at the same time. */
export async function prepareBrowser(): Promise<string> {
  await inflate(join(import.meta.dirname, "../node_modules/@sparticuz/chromium/bin/al2023.tar.br"));
  return chromiumPackage.executablePath();
}

export async function openBrowser(): Promise<Browser> {
  const executablePath = await prepareBrowser();
  return chromium.launch({
    executablePath,
    args: [
      "--use-gl=angle",
      "--use-angle=swiftshader",
      "--enable-unsafe-swiftshader",
      "--autoplay-policy=no-user-gesture-required",
    ],
    env: { ...process.env, LD_LIBRARY_PATH: join(tmpdir(), "al2023", "lib") },
  });
}

/** A page of the app at phone size; what goes wrong in it is printed, so that a failing journey tells why. */
export async function openPhone(
  browser: Browser,
  url: string,
  options: BrowserContextOptions = {},
): Promise<Page> {
  const context = await browser.newContext({ ...PHONE, ...options });
  const page = await context.newPage();
  page.on("pageerror", (error) => console.error("page error:", error.message));
  await page.goto(url);
  return page;
}
