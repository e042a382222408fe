/*
 * Reads the facts once, when the module loads, from the configuration that Expo carries inside the
 * app. The values under extra have no known types, so they are narrowed one by one before they go
 * into BuildFacts.
 */
import Constants from "expo-constants";
import type { BuildFacts } from "./build.types";

const extra: Readonly<Record<string, unknown>> = Constants.expoConfig?.extra ?? {};
/**
 * A missing value, or one that is not a string, becomes an empty text instead of an error.
 */
const text = (value: unknown): string => (typeof value === "string" ? value : "");

export const build: BuildFacts = {
  apiBase: text(extra["apiBase"]),
  linkHost: text(extra["linkHost"]),
  forecastBase: text(extra["forecastBase"]),
  stockBase: text(extra["stockBase"]),
  sponsorSite: text(extra["sponsorSite"]),
  lineChannelId: text(extra["lineChannelId"]),
  versionName: text(Constants.expoConfig?.version),
  buildCode: Constants.expoConfig?.android?.versionCode ?? 0,
  buildRev: text(extra["buildRev"]),
  packageId: text(extra["packageId"]),
  channel: extra["channel"] === "store" ? "store" : "site",
  freeMaps: `https://${text(extra["freeMapsHost"])}`,
  topoTiles: ["a", "b", "c"].map((server) => `https://${server}.${text(extra["topoHost"])}/{z}/{x}/{y}.png`),
};
