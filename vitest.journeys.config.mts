import { defineConfig } from "vitest/config";
import { IS_WHOLE_RUN, PATIENCE_MS } from "./e2e/browser.ts";
import { setClock } from "./tools/moment.ts";

setClock();

// Journeys through the real app in a real browser; `TROVIK_WEB` names the browser build to use.
export default defineConfig({
  test: {
    include: ["e2e/**/*.journey.ts"],
    globalSetup: "e2e/setup.ts",
    // What a journey waits for has limits of its own.
    testTimeout: 450_000,
    hookTimeout: 150_000,
    // Each machine finds an order of events that no other has met. `npm test` names what took a second try.
    retry: IS_WHOLE_RUN ? 1 : 0,
    // Each journey has a server, a world and a phone of its own; loading the rest anew for each file took a tenth of
    // the time.
    isolate: false,
    // Each runs a browser that draws without a graphics card.
    maxWorkers: "100%",
    expect: { poll: { timeout: PATIENCE_MS, interval: 250 } },
  },
});
