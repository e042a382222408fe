import type { Fonts } from "./fonts.types";

/** The app package carries the faces where the system finds them by their file names (app.config.ts). */
export const fonts: Fonts = { load: async () => {}, addEmoji() {} };
