/*
 * Answers from React Native and expo-localization at the moment of each call, so a window or font
 * scale that changed while the app runs shows in the next answer.
 */
import { getLocales } from "expo-localization";
import { Dimensions, PixelRatio, Platform } from "react-native";
import type { Device } from "./device.types";

/** What React Native knows of an Android phone; the types name only a part of it. */
const constants = Platform.constants as Readonly<Record<string, unknown>>;
/**
 * Release, brand and model pass through here: what is absent or no string becomes undefined.
 */
const text = (value: unknown): string | undefined => (typeof value === "string" ? value : undefined);

export const device: Device = {
  osRelease: () => text(constants["Release"]),
  osVersion: () => String(Platform.Version),
  apiLevel: () => Number(Platform.Version),
  brand: () => text(constants["Brand"]),
  model: () => text(constants["Model"]),
  window() {
    const { width, height } = Dimensions.get("window");
    return { width, height, pixelRatio: PixelRatio.get(), fontScale: PixelRatio.getFontScale() };
  },
  // The first locale is the one the person prefers: "en-US" becomes "en_US", and an empty list
  // gives an empty text.
  locale: () => getLocales()[0]?.languageTag.replace("-", "_") ?? "",
};
