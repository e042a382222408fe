/*
 * Stands in for the share dialog: records the shared text and shows it in a banner.
 */
import { showBanner } from "./browser/banner";
import { happened } from "./browser/phone";
import type { ShareSheet } from "./shareSheet.types";

export const shareSheet: ShareSheet = {
  async share(text) {
    happened("shared", { text });
    showBanner({ id: "shared", title: "Shared", body: text });
  },
};
