// The app's entry point, for the screens and for a context that only runs the background task. The
// order matters: what records failures is there before any feature module loads. A module runs when it is
// first used, so one that must be there without screens, such as the background task's, is called here.
import "expo";
import "./src/core/trouble/catchCrashes";
import { App } from "./src/app/App";
import { definePushTask } from "./src/app/push/push";
import { firstSight } from "./src/app/root/firstSight";
import { wire } from "./src/app/wiring";
import * as navlog from "./src/core/navlog/install";
import { defineTripTask } from "./src/drive/trip/sources";
import { prepareMap } from "./src/platform/prepareMap";
import { registerApp } from "./src/platform/registerApp";

navlog.install();
wire();
defineTripTask();
definePushTask();
prepareMap(firstSight);
registerApp(App);
