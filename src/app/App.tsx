// The component that the entry point registers: what every screen stands on, and then the root.
import { setContext } from "../core/navlog/record";
import { NavProvider } from "../navigation/NavContext";
import { GestureRoot } from "../platform/GestureRoot";
import { InsetsProvider } from "../platform/insets";
import { startOption } from "../platform/startOption";
import { Root } from "./Root";

setContext("ui");

/** Metro leaves the pages for developers out of the phone's build. */
const DevPages =
  process.env.EXPO_OS === "web" && startOption("page") !== null
    ? (require("./dev/DevPages") as typeof import("./dev/DevPages")).DevPages
    : null;

export function App() {
  return (
    <InsetsProvider>
      <GestureRoot style={{ flex: 1 }}>
        {DevPages ? (
          <DevPages />
        ) : (
          <NavProvider>
            <Root />
          </NavProvider>
        )}
      </GestureRoot>
    </InsetsProvider>
  );
}
