// What every journey begins with: a stand-in server of its own, and the app on a phone-sized page.
import type { Browser, BrowserContextOptions, Page } from "playwright-core";
import { afterAll, afterEach, beforeAll, beforeEach } from "vitest";
import { type Server, startServer } from "../dev/server.ts";
import { APP_DIR, openBrowser, openPhone, type Prepare } from "./browser.ts";

export interface Journey {
  /** Each test has a new one. */
  server: Server;
  /**
   * Opens the app with these address parameters, on a phone that has never seen it. What greets somebody new
   * is passed over; `welcome: ""` shows it. Nothing slides, unless `options` ask for motion.
   */
  open(
    parameters?: Record<string, string>,
    prepare?: Prepare,
    options?: BrowserContextOptions,
  ): Promise<Page>;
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

/** Opens the app on the phone of one of the people in dev/region/data/people.ndjson. */
export const phoneOf =
  (handle: string): Prepare =>
  (context) =>
    context.addInitScript((ticket) => {
      localStorage.setItem("kv:qv_ticket", ticket);
      localStorage.setItem("kv:qv_ticket_kind", "mail");
    }, `ticket-${handle}`);

/** Whoever looks at streets, places or names on the map asks for its `ground`. */
export function journey({ ground = false } = {}): Journey {
  let browser: Browser;
  const its: Journey = {
    server: undefined as unknown as Server,
    open: (parameters = {}, prepare, options) => {
      const query = new URLSearchParams({ welcome: "no", ...parameters });
      const ready: Prepare = async (context) => {
        await context.addInitScript(drawFewFrames);
        await context.addInitScript(drawNoMap);
        await context.addInitScript(drawNoEmoji);
        await prepare?.(context);
      };
      return openPhone(browser, `${its.server.url}/?${query}`, ready, { ...OPTIONS, ...options });
    },
  };
  beforeAll(async () => {
    browser = await openBrowser();
  });
  beforeEach(async () => {
    its.server = await startServer({ appDir: APP_DIR });
    if (!ground) its.server.faults.set("/ostyle/", { text: BARE_GROUND });
  });
  afterEach(async () => {
    for (const context of browser.contexts()) await context.close();
    await its.server.close();
  });
  afterAll(() => browser.close());
  return its;
}
