import * as v from "valibot";
import { text } from "../../core/checked";
import { KEYS } from "../../core/config";
import { caught } from "../../core/navlog/record";
import { stored } from "../../core/stored";

export interface VoicePref {
  /** The speech engine: "phone" is the phone's own, others are the server's. */
  e: string;
  g: "m" | "f";
}

const pref = stored(KEYS.voice, v.object({ e: text, g: text }), {}, caught("prefs.getVoice"));

export async function getVoice(): Promise<VoicePref> {
  const { e, g } = await pref.read();
  return { e: e || "phone", g: g === "f" ? "f" : "m" };
}
export const setVoice = (voice: VoicePref): Promise<void> => pref.write(voice);
