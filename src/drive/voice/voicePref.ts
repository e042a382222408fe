/*
 * Keeps the chosen voice in storage, with the phone's own as the default.
 */
import * as v from "valibot";
import { text } from "../../core/checked";
import { KEYS } from "../../core/config";
import { stored } from "../../core/kept/stored";
import { caught } from "../../core/navlog/record";

export interface VoicePref {
  /** The speech engine: "phone" is the phone's own, others are the server's. */
  e: string;
  g: "m" | "f";
}

/**
 * Repairs instead of refusing: an empty `e` becomes "phone" and any `g` but "f" becomes "m", so
 * "x" gives "m".
 */
const StoredVoice = v.pipe(
  v.object({ e: text, g: text }),
  v.transform(({ e, g }): VoicePref => ({ e: e || "phone", g: g === "f" ? "f" : "m" })),
);

export const voicePref = stored<VoicePref>(
  KEYS.voice,
  StoredVoice,
  { e: "phone", g: "m" },
  caught("prefs.getVoice"),
);
export const { read: getVoice, write: setVoice } = voicePref;
