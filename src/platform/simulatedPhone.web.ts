// The bundler runs a module when it is first used. These are run at once, or their controls would be
// missing from `window.phone` until then.
import "./AboveKeyboard.web";
import "./appState.web";
import "./audio.web";
import "./backKey.web";
import "./clipboard.web";
import "./device.web";
import "./links.web";
import "./location.web";
import "./notifications.web";
import "./sharedText.web";
import "./speech.web";
import "./uncaughtErrors.web";
import { jumpClock } from "./browser/clock";
import { browserFetch } from "./browser/phone";
import { fileControls } from "./files.web";
import { keyValueControls } from "./keyValue.web";
import { networkControls } from "./network.web";
import type { SimulatedPhone } from "./simulatedPhone.types";

export const simulatedPhone: SimulatedPhone | null = {
  network: networkControls,
  breakStore(broken) {
    keyValueControls.broken = broken;
    fileControls.full = broken.write;
  },
  jumpClock,
  fetch: browserFetch,
};
