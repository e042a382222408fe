// The root component: runs the start-up once and draws what the screen shows.
import { useEffect, useState } from "react";
import { ActivityIndicator } from "react-native";
import { setContext } from "../core/navlog/record";
import { GestureRoot } from "../platform/GestureRoot";
import { InsetsProvider } from "../platform/insets";
import { loadFonts } from "../ui/loadFonts";
import { startUp } from "./startUp";

setContext("ui");

/** Metro leaves the pages for developers out of a production build. */
const DevPages = __DEV__ ? (require("./dev/DevPages") as typeof import("./dev/DevPages")).DevPages : null;

export function App() {
  const [isReady, setReady] = useState(false);
  useEffect(() => {
    void Promise.all([startUp(), loadFonts()]).finally(() => setReady(true));
  }, []);
  return (
    <InsetsProvider>
      {/* Sheets wait beside the screen: unclipped, a phone's browser would zoom out to show them. */}
      <GestureRoot style={{ flex: 1, overflow: "hidden" }}>
        {isReady && DevPages ? <DevPages /> : <ActivityIndicator style={{ flex: 1 }} />}
      </GestureRoot>
    </InsetsProvider>
  );
}
