/*
 * Hands a text to the phone's own share dialog.
 */
import { Share } from "react-native";
import type { ShareSheet } from "./shareSheet.types";

export const shareSheet: ShareSheet = {
  async share(text) {
    await Share.share({ message: text });
  },
};
