import { defineConfig } from "vitest/config";
import { PATIENCE_MS } from "./e2e/browser.ts";

// Journeys through the real app in a real browser; `TROVIK_WEB` names the browser build to use.
export default defineConfig({
  test: {
    include: ["e2e/**/*.journey.ts"],
    globalSetup: "e2e/setup.ts",
    testTimeout: 3 * PATIENCE_MS,
    hookTimeout: PATIENCE_MS,
    // Each machine finds an order of events that no other has met. `npm test` names what took a second try.
    retry: 1,
    // Each journey has a server, a world and a phone of its own; loading the rest anew for each file took a tenth of
    // the time.
    isolate: false,
    // Each runs a browser that draws without a graphics card.
    maxWorkers: "100%",
    expect: { poll: { timeout: PATIENCE_MS, interval: 250 } },
  },
});
