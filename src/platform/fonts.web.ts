/*
 * Loads the bundled Manrope faces under the family names that the app's styles use, and separately
 * registers an emoji face under those same names. load must finish before text can be shown in
 * Manrope; addEmoji returns at once.
 */
import emoji from "@fontsource/noto-color-emoji/files/noto-color-emoji-emoji-400-normal.woff2";
import { loadAsync } from "expo-font";
import regular from "../../assets/fonts/Manrope_400Regular.ttf";
import medium from "../../assets/fonts/Manrope_500Medium.ttf";
import semiBold from "../../assets/fonts/Manrope_600SemiBold.ttf";
import bold from "../../assets/fonts/Manrope_700Bold.ttf";
import extraBold from "../../assets/fonts/Manrope_800ExtraBold.ttf";
import type { Fonts } from "./fonts.types";

const FACES = {
  Manrope_400Regular: regular,
  Manrope_500Medium: medium,
  Manrope_600SemiBold: semiBold,
  Manrope_700Bold: bold,
  Manrope_800ExtraBold: extraBold,
};

/** A browser's system may have no emoji: then the app's faces bring them along, once a text needs one. */
const EMOJI = `local("Apple Color Emoji"), local("Segoe UI Emoji"), local("Noto Color Emoji"), url("${emoji}")`;
/**
 * Keeps the emoji face to these code points, so letters and digits stay in Manrope and plain text
 * does not cause the download.
 */
const EMOJI_ONLY = { unicodeRange: "U+231A-231B, U+23E9-23FA, U+2600-27BF, U+2B50, U+1F000-1FAFF" };

export const fonts: Fonts = {
  load: () => loadAsync(FACES),
  addEmoji() {
    // Faces that share a family name work as one family, so styles need no second font name.
    for (const family of Object.keys(FACES)) document.fonts.add(new FontFace(family, EMOJI, EMOJI_ONLY));
  },
};
