// Recognises in what a driver says the kind of a report, in Russian, English and Thai.
import type { ReportKind } from "./reportKinds";

/**
 * The most dangerous kind first: who speaks of a jam behind an accident reports the accident. Each stem begins a word;
 * with a blank at its end it is the whole word. Thai runs its words together, so there a stem may stand anywhere.
 */
const STEMS: readonly (readonly [kind: ReportKind, stems: readonly string[]])[] = [
  [
    "accident",
    [
      ...["авари", "дтп", "столкн", "врезал"],
      ...["crash", "accident", "collision"],
      ...["รถชน", "ชนกัน", "ชนท้าย", "รถคว่ำ", "อุบัติเหตุ"],
    ],
  ],
  ["closed", ["перекры", "закры", "closed", "blocked", "ปิดถนน", "ถนนปิด", "ปิดทาง", "ทางปิด"]],
  [
    "animal",
    [
      ...["животн", "собак", "коров", "слон", "обезьян"],
      ...["animal", "dog ", "dogs ", "cow ", "cows ", "buffalo", "elephant", "monkey"],
      ...["สัตว์", "หมา", "วัว", "ควาย", "ช้าง", "ลิง"],
    ],
  ],
  [
    "water",
    [
      ...["вода ", "воды ", "воду ", "водой ", "воде ", "затоп", "наводнен"],
      ...["flood", "water ", "น้ำท่วม", "น้ำขัง"],
    ],
  ],
  ["pit", ["ям", "pothole", "pit ", "pits ", "hole ", "holes ", "หลุม", "ถนนพัง"]],
  [
    "roadwork",
    [
      ...["ремонт", "работа ", "работы ", "работ ", "работам ", "работами ", "работах "],
      ...["roadwork", "road work", "construction"],
      ...["ทำถนน", "ซ่อมถนน", "ซ่อมทาง", "ก่อสร้าง"],
    ],
  ],
  ["jam", ["затор", "пробк", "jam ", "jams ", "jammed", "traffic", "รถติด", "ติดหนัก"]],
  ["camera", ["камер", "camera", "กล้อง", "จับความเร็ว"]],
];

/** Words that hold a stem and mean something else: the way home from work, a number, a zoo. */
const OTHER_WORDS = [
  /(?<= )(?:с|после) работы/g,
  /traffic (?:light|signal|sign|police)/g,
  /pit stop/g,
  // "หมาย" ends its syllable here. With a vowel or tone of its own the last letter would begin the word after "dog".
  /หมาย(?![\u0E30-\u0E3A\u0E47-\u0E4E])/g,
  /เหมา|ต้นหมาก|เกาะช้าง|สวนสัตว์|โรงพยาบาลสัตว์/g,
];

const isThai = (text: string): boolean => /[\u0E00-\u0E7F]/.test(text);
/** Some phones part the words all the same. */
const THAI_BLANKS = /(?<=[\u0E00-\u0E7F]) +(?=[\u0E00-\u0E7F])/g;

/** The most dangerous kind of which the text speaks. */
export function matchKind(text: string): ReportKind | null {
  const words = text.toLowerCase().split(/[^\p{L}\p{M}\p{N}]+/u);
  let heard = ` ${words.join(" ")} `.replace(THAI_BLANKS, "");
  for (const other of OTHER_WORDS) heard = heard.replace(other, " ");
  const speaksOf = (stem: string): boolean => heard.includes(isThai(stem) ? stem : ` ${stem}`);
  return STEMS.find(([, stems]) => stems.some(speaksOf))?.[0] ?? null;
}
