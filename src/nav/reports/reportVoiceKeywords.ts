import { REP_TYPES, type ReportKind } from "./reportKinds";

/**
 * Stems by which each kind is recognised in what a driver says, in Russian, English and Thai. One with a blank begins
 * a word: a pothole lies neither in "прямо" nor in "hospital".
 */
const REP_VOICE_KW: Readonly<Record<ReportKind, readonly string[]>> = {
  accident: ["авари", "дтп", "crash", "accident", "รถชน", "ชนกัน", "อุบัติเหตุ"],
  water: ["вода", "затоп", "flood", "water", "น้ำท่วม", "น้ำขัง"],
  animal: ["животн", "собак", "корова", "слон", "animal", "สัตว์", "หมา", "วัว", "ควาย", "ช้าง"],
  roadwork: ["ремонт", "работ", "roadwork", "construction", "ทำถนน", "ซ่อมถนน", "ซ่อมทาง", "ก่อสร้าง"],
  jam: ["затор", "пробк", "jam", "traffic", "รถติด", "ติดหนัก"],
  pit: [" ям", "pothole", " pit", "หลุม", "ถนนพัง"],
  camera: ["камер", "camera", "กล้อง", "จับความเร็ว"],
  closed: ["перекры", "закры", "closed", "blocked", "ปิดถนน", "ถนนปิด", "ปิดทาง", "ทางปิด"],
};

/** The first kind of which the text speaks. */
export function matchKind(text: string): ReportKind | null {
  const heard = ` ${text.toLowerCase()}`;
  return REP_TYPES.find(({ k }) => REP_VOICE_KW[k].some((stem) => heard.includes(stem)))?.k ?? null;
}
