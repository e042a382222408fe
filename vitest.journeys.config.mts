import { defineConfig } from "vitest/config";

// Journeys through the real app in a real browser; `TROVIK_WEB` names the browser build to use.
export default defineConfig({
  test: {
    include: ["e2e/**/*.journey.ts"],
    globalSetup: "e2e/setup.ts",
    // For what hangs: on a busy machine a journey takes many times as long as on an idle one.
    testTimeout: 300_000,
    hookTimeout: 300_000,
    // Each runs a browser that draws without a graphics card.
    maxWorkers: "75%",
    expect: { poll: { timeout: 30_000 } },
  },
});
