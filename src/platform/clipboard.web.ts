import { controls, happened, startOption } from "./browser/phone";
import type { Clipboard } from "./clipboard.types";

const clipboardControls = controls("clipboard", {
  /** What was copied in another app. The browser's own clipboard is never read: it would ask first. */
  text: startOption("clipboard") ?? "",
});

export const clipboard: Clipboard = {
  hasText: async () => clipboardControls.text !== "",
  getText: async () => clipboardControls.text,
  async setText(text) {
    clipboardControls.text = text;
    happened("copied", { text });
    if (typeof document !== "undefined") await navigator.clipboard?.writeText(text).catch(() => {});
  },
};
