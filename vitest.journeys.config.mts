import { defineConfig } from "vitest/config";

// Journeys through the real app in a real browser; `TROVIK_WEB` names the browser build to use.
export default defineConfig({
  test: {
    include: ["e2e/**/*.journey.ts"],
    globalSetup: "e2e/setup.ts",
    testTimeout: 60_000,
    hookTimeout: 60_000,
    // Each runs a browser that draws without a graphics card.
    maxWorkers: "50%",
    expect: { poll: { timeout: 15_000 } },
  },
});
