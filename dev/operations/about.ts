// What the server tells of the app itself: its release notes, and what it costs to run.
import type { UsageReport, version } from "../../src/settings/api.ts";
import type { Operations, ReplyOf } from "../operation.ts";
import { langOf } from "../query.ts";
import type { Names } from "../region/region.ts";

/**
 * Answers two questions about the app itself: what changed in its releases, told in one language,
 * and how much of its paid services has been used. The notes are a fixed list; the report is fixed
 * as well, except for its month, which is cut from the world's clock in UTC. Neither handler asks
 * for an account or changes anything.
 */
const NOTES: readonly { v: string; d: string; text: Names }[] = [
  {
    v: "0.1.0",
    d: "2026-11-28",
    text: {
      ru: "Оформление: соберите свои цвета и сразу увидите их днём и ночью.",
      en: "Appearance: mix your own colours and see them by day and by night at once.",
      th: "สีและธีม: ผสมสีของคุณเอง แล้วดูได้ทันทีทั้งกลางวันและกลางคืน",
    },
  },
  {
    v: "0.0.9",
    d: "2026-10-12",
    text: {
      ru: "Тропы, пляжи и смотровые площадки теперь видны на карте и без интернета.",
      en: "Trails, beaches and viewpoints now show on the map without internet, too.",
      th: "เส้นทางเดินป่า ชายหาด และจุดชมวิว ดูบนแผนที่ได้แล้วแม้ไม่มีอินเทอร์เน็ต",
    },
  },
  {
    v: "0.0.8",
    d: "2026-08-30",
    text: {
      ru: "Голос предупреждает о ямах и лежачих полицейских, о которых сообщили другие водители.",
      en: "The voice warns of potholes and speed bumps that other drivers reported.",
      th: "เสียงเตือนหลุมและเนินชะลอความเร็วที่ผู้ขับคนอื่นแจ้งไว้",
    },
  },
];

export const about = {
  // The app does not say which language it wants; a browser does.
  "GET /version": ({ headers }): ReplyOf<typeof version> => {
    // Two characters of the header are enough: "th-TH,en;q=0.8" gives "th". Without the header,
    // `langOf` gets undefined and still has to settle on a key of `text`.
    const lang = langOf(headers["accept-language"]?.slice(0, 2));
    // The spread copies a note before its `text` becomes one string, so NOTES keeps the other
    // languages for the next request.
    return { log: NOTES.map((note) => ({ ...note, text: note.text[lang] })) };
  },
  "GET /usage": ({ world }): UsageReport => ({
    say_g: 3712,
    say_g_cap: 4000,
    say_u: 86,
    say_u_cap: 1000,
    tts_gemini: 100,
    tts_gemini_cap: 100,
    tts_yandex: 1204,
    gemini_dead: true,
    route_g: 421,
    route_g_cap: 1200,
    route_u: 9,
    route_u_cap: 50,
    mbx_m: 38_120,
    mbx_cap: 100_000,
    month: new Date(world.nowMs()).toISOString().slice(0, 7),
  }),
} satisfies Operations;
