import { KEYS } from "../core/config";
import { storedWord } from "../core/kept/stored";

/** The account's plan. The server is told of it; nothing in the app depends on it. */
export type Tier = "pro" | "free";
export const { read: getTier, write: setTier } = storedWord<Tier>(KEYS.tier, ["pro"], "free");
