import { defineConfig } from "vitest/config";
import { setClock } from "./tools/moment.ts";

setClock();

// Tests run the browser's side of the platform in Node: `.web` files win, as in the web bundle.
export default defineConfig({
  resolve: {
    extensions: [".web.tsx", ".web.ts", ".tsx", ".ts", ".mjs", ".js", ".json"],
    alias: { "react-native": "react-native-web" },
  },
  define: { __DEV__: "true" },
  test: {
    include: ["src/**/*.test.{ts,tsx}", "dev/**/*.test.ts", "tools/**/*.test.ts"],
    // Where memory is slow to come, a process for each file takes nearly twice the work.
    pool: "threads",
    // For what hangs: a busy machine may need long to load a test's modules, but no test waits in real time.
    testTimeout: 300_000,
    hookTimeout: 300_000,
    // The app's own bundle looks an import up at each use, too.
    benchmark: { suppressExportGetterWarnings: true },
    restoreMocks: true,
    unstubGlobals: true,
  },
});
