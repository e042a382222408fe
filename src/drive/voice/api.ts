// Where players fetch speech: these are addresses, for no reply is read here.

import { queryOf } from "../../core/asking/transport";
import { API_BASE } from "../../core/config";

export interface SayOptions {
  text: string;
  lang: string;
  gender?: string | null;
  engine?: string | null;
  voice?: string | null;
  /** The device id. */
  u: string;
}

/** Where a player fetches a text as speech. */
export const sayUrl = ({ text, lang, gender, engine, voice, u }: SayOptions): string =>
  `${API_BASE}/say${queryOf({ text, lang, gender, engine, voice, u, fmt: "mp3" })}`;

export const storyAudioUrl = (id: string, lang: string): string =>
  `${API_BASE}/svc/story-audio?id=${encodeURIComponent(id)}&lang=${encodeURIComponent(lang)}&client=app`;
