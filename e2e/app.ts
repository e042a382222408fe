// What every journey begins with: a stand-in server of its own, and the app on a phone-sized page.
import type { Browser, BrowserContext, BrowserContextOptions, Page } from "playwright-core";
import { afterEach, beforeEach } from "vitest";
import { type Server, startServer } from "../dev/server.ts";
import { shiftDate } from "../tools/shiftDate.mjs";
import { APP_DIR, openBrowser, openPhone, PHONE, type Prepare, tellErrors } from "./browser.ts";

export interface Journey {
  /** Each test has a new one. */
  server: Server;
  /**
   * Opens the app with these address parameters, on a phone that has never seen it: another one at each call.
   * `as: "nok"` signs somebody in. What greets somebody new is passed over; `welcome: ""` shows it. Nothing
   * slides, unless `options` ask for motion.
   */
  open(
    parameters?: Record<string, string>,
    prepare?: Prepare,
    options?: BrowserContextOptions,
  ): Promise<Page>;
  /** By a code that comes by mail, once the sign-in is on the screen. */
  signIn(page: Page, handle: string): Promise<void>;
}

const OPTIONS: BrowserContextOptions = {
  // Without a graphics card every pixel costs, and journeys look at none of them closely.
  deviceScaleFactor: 1,
  // Between two of the few frames a thing on its way would look as if it stood, and a touch would miss it.
  reducedMotion: "reduce",
};

/** Such a machine needs nearly a tenth of a second's work for each frame of the map, and a journey needs few. */
function drawFewFrames(): void {
  const EVERY_MS = 600;
  const frame = window.requestAnimationFrame.bind(window);
  const wait = window.setTimeout.bind(window);
  const now = performance.now.bind(performance);
  const waiting = new Map<unknown, FrameRequestCallback>();
  let lastId = 0;
  let drawnMs = 0;
  const draw = (): void => {
    drawnMs = now();
    frame((nowMs) => {
      const due = [...waiting.values()];
      waiting.clear();
      for (const run of due) run(nowMs);
    });
  };
  window.requestAnimationFrame = (run) => {
    if (waiting.size === 0) wait(draw, drawnMs + EVERY_MS - now());
    waiting.set(++lastId, run);
    return lastId;
  };
  window.cancelAnimationFrame = (id) => void waiting.delete(id ?? 0);
}

/** No journey looks at the map's pixels: they ask it what lies where. Without a graphics card each one costs. */
function drawNoMap(): void {
  const { prototype } = WebGL2RenderingContext;
  for (const name of ["clear", "drawArrays", "drawElements"] as const) prototype[name] = () => {};
}

/** A ground without anything on it, for journeys that do not look at the map's. */
const BARE_GROUND = JSON.stringify({
  version: 8,
  name: "bare",
  sources: {},
  layers: [{ id: "background", type: "background", paint: { "background-color": "#dde" } }],
});

/** Reading their face takes a browser without emoji of its own a quarter of a second on each page. */
function drawNoEmoji(): void {
  const { add } = FontFaceSet.prototype;
  FontFaceSet.prototype.add = function (face) {
    return face.unicodeRange.includes("U+1F000") ? this : add.call(this, face);
  };
}

/** How far the clock of the tests is ahead of the machine's, by which browsers go. */
const aheadMs = (): number => Math.round(Date.now() - performance.timeOrigin - performance.now());

const ready = async (context: BrowserContext, prepare?: Prepare): Promise<void> => {
  await context.addInitScript(shiftDate, aheadMs());
  for (const script of [drawFewFrames, drawNoMap, drawNoEmoji]) await context.addInitScript(script);
  await prepare?.(context);
};

// One browser serves all journeys of a worker, and most of them get the same page, one after another: a new one costs
// as much as a short journey. Each test's server has an address of its own, under which nothing is stored.
let browser: Browser | undefined;
let page: Page | undefined;
/** Every page gets the app's script from here: only at the same address does the browser know it again. */
let files: Server | undefined;

/** Makes the page as it was, or says that a new one is needed. */
async function putBack(used: Page): Promise<boolean> {
  // A clock that a test has taken over stays so.
  if (used.isClosed() || (await used.evaluate("'__pwClock' in window"))) return false;
  const { origin } = new URL(used.url());
  await used.context().setOffline(false);
  await used.goto(`${files?.url}/metadata.json`);
  if (PHONE.viewport) await used.setViewportSize(PHONE.viewport);
  tellErrors(used.removeAllListeners("pageerror"));
  const session = await used.context().newCDPSession(used);
  // The number of a port may come again.
  await session.send("Storage.clearDataForOrigin", { origin, storageTypes: "all" });
  await session.detach();
  return true;
}

/** Whoever looks at streets, places or names on the map asks for its `ground`. */
export function journey({ ground = false } = {}): Journey {
  let isPageTaken = false;
  const its: Journey = {
    server: undefined as unknown as Server,
    async open({ as, ...parameters } = {}, prepare, options) {
      const query = new URLSearchParams({ welcome: "no", ...parameters });
      const url = `${its.server.url}/${as ? `as/${as}` : ""}?${query}`;
      const isUsual = !prepare && !options && !isPageTaken;
      isPageTaken ||= isUsual;
      if (isUsual && page) {
        await page.goto(url);
        return page;
      }
      if (!browser?.isConnected()) browser = await openBrowser();
      const opened = await openPhone(browser, url, (context) => ready(context, prepare), {
        ...OPTIONS,
        ...options,
      });
      if (isUsual) page = opened;
      return opened;
    },
    async signIn(opened, handle) {
      const seen = (id: string) => opened.getByTestId(id).filter({ visible: true });
      await seen("login-mail").click();
      await seen("mail-address").fill(`${handle}@trovik.example`);
      await seen("mail-send").click();
      await seen("mail-code").waitFor();
      const [letter] = (await (await fetch(`${its.server.url}/dev/mail`)).json()) as { code: string }[];
      await seen("mail-code").fill(letter?.code ?? "");
      await seen("mail-confirm").click();
    },
  };
  beforeEach(async () => {
    files ??= await startServer({ appDir: APP_DIR });
    its.server = await startServer({ appDir: APP_DIR, scriptFrom: files.url });
    if (!ground) its.server.faults.set("/ostyle/", { text: BARE_GROUND });
    isPageTaken = false;
  });
  afterEach(async ({ task }) => {
    if (page && (task.result?.state === "fail" || !(await putBack(page)))) page = undefined;
    for (const context of browser?.contexts() ?? []) if (context !== page?.context()) await context.close();
    await its.server.close();
  });
  return its;
}
