/*
 * Turns text into MP3 replies and lists the place categories in one language. Free text and region
 * stories both end in `clip`, which checks the text before it asks for speech. A story is looked
 * up by id first, so its caller sends no text.
 */
import type { PoiCategory } from "../../src/drive/api.ts";
import { type SpeechWish, speak } from "../media/speech.ts";
import { badRequest, type Operations, Reply } from "../operation.ts";
import { CATEGORIES } from "../places/categories.ts";
import { stories } from "../region/region.ts";
import type { Lang } from "../region/types.ts";

const TEXT_MAX = 2000;
const LANGS: readonly string[] = ["ru", "en", "th"] satisfies Lang[];
const isLang = (code: string): code is Lang => LANGS.includes(code);

async function clip(wish: SpeechWish): Promise<Reply> {
  // Blank text is refused, but the length counts surrounding spaces too: 2000 UTF-16 units pass,
  // 2001 do not.
  if (!wish.text.trim() || wish.text.length > TEXT_MAX) return badRequest("bad_text");
  const sound = await speak(wish);
  return sound ? new Reply(200, sound, "audio/mpeg") : badRequest("bad_voice");
}

export const voice = {
  "GET /say": ({ query }) =>
    clip({
      text: query.get("text") ?? "",
      lang: query.get("lang") ?? "",
      gender: query.get("gender") ?? "",
      engine: query.get("engine") ?? "",
    }),
  "GET /svc/story-audio": ({ query }) => {
    const lang = query.get("lang") ?? "";
    const story = stories().find(({ id }) => id === query.get("id"));
    // The language check also narrows `lang` to a key of `story.text`, so it must come before the
    // lookup below.
    if (!story || !isLang(lang)) return new Reply(404, { error: "not_found" });
    return clip({ text: story.text[lang], lang, gender: "f", engine: "" });
  },
  "GET /cats": ({ query }): PoiCategory[] | Reply => {
    const lang = query.get("lang") ?? "";
    if (!isLang(lang)) return badRequest("bad_lang");
    return CATEGORIES.map(({ key, label, emoji, group, section }) => ({
      key,
      label: label[lang],
      emoji,
      group,
      sect: section[lang],
    }));
  },
} satisfies Operations;
