import { clockControls } from "./browser/clock";
import { drive } from "./browser/drivePlayer";
import { browserFetch } from "./browser/phone";
import { fileControls } from "./files.web";
import { keyValueControls } from "./keyValue.web";
import { networkControls } from "./network.web";
import type { SimulatedPhone } from "./simulatedPhone.types";

export const simulatedPhone: SimulatedPhone | null = {
  network: networkControls,
  drive,
  breakStore(broken) {
    keyValueControls.broken = broken;
    fileControls.full = broken.write;
  },
  jumpClock: clockControls.jump,
  fetch: browserFetch,
};
