/*
 * Hands each call on to expo-clipboard; setText waits for the library but drops its result.
 */
import * as Native from "expo-clipboard";
import type { Clipboard } from "./clipboard.types";

export const clipboard: Clipboard = {
  hasText: Native.hasStringAsync,
  getText: () => Native.getStringAsync(),
  async setText(text) {
    await Native.setStringAsync(text);
  },
};
