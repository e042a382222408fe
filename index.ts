// The app's entry point, for the screens and for a context that only runs the background task. The
// order matters: what records failures is there before any feature module loads.
import "expo";
import "./src/core/catchCrashes";
import { App } from "./src/app/App";
import * as navlog from "./src/core/navlog/install";
import { registerApp } from "./src/platform/registerApp";

navlog.install();
registerApp(App);
