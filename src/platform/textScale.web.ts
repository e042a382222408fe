import { device } from "./device.web";

/** A browser does not enlarge texts as the phone does: ?fontScale=1.3 shows them so. */
export const textScale = device.window().fontScale;
