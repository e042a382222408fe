// The app's entry point, for the screens and for a context that only runs the background task. The
// order matters: what records failures is there before any feature module loads.
import "expo";
import { App } from "./src/app/App";
import * as crashReporter from "./src/core/crashReporter";
import * as navlog from "./src/core/navlog/install";
import { registerApp } from "./src/platform/registerApp";

crashReporter.install();
navlog.install();
registerApp(App);
