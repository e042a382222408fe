// What there can be on the road: what drivers report, what open map data knows, and official notices.
import { entryOf } from "../../core/checked";
import { lang } from "../../core/language";
import { pickLang } from "../../i18n/engine";
import type { RoadReport } from "../api";
import { REPORT_COLORS } from "./reportColors";

interface KindSpec {
  readonly k: string;
  readonly ru: string;
  readonly en: string;
  readonly th: string;
}

/** In the order in which they are offered, and in which a spoken report is understood. */
export const REP_TYPES = [
  { k: "camera", ru: "Камера", en: "Camera", th: "กล้องจับความเร็ว" },
  { k: "water", ru: "Вода на дороге", en: "Flooding", th: "น้ำท่วม" },
  { k: "animal", ru: "Животное", en: "Animal", th: "สัตว์บนถนน" },
  { k: "roadwork", ru: "Дорожные работы", en: "Roadwork", th: "ซ่อมถนน" },
  { k: "jam", ru: "Затор", en: "Traffic jam", th: "รถติด" },
  { k: "pit", ru: "Яма", en: "Pothole", th: "หลุมบ่อ" },
  { k: "accident", ru: "Авария", en: "Crash", th: "อุบัติเหตุ" },
  { k: "closed", ru: "Перекрыто", en: "Blocked", th: "ถนนปิด" },
] as const satisfies readonly KindSpec[];
/** What a driver can report. */
export type ReportKind = (typeof REP_TYPES)[number]["k"];

export const OSM_TYPES: readonly KindSpec[] = [
  { k: "railway", ru: "Ж/д переезд", en: "Level crossing", th: "จุดตัดทางรถไฟ" },
  { k: "bump", ru: "Лежачий", en: "Speed bump", th: "ลูกระนาด" },
  { k: "toll", ru: "Пункт оплаты", en: "Toll", th: "ด่านเก็บเงิน" },
  { k: "border", ru: "Погранконтроль", en: "Border control", th: "ด่านพรมแดน" },
  { k: "gate", ru: "Шлагбаум", en: "Gate", th: "ไม้กั้น" },
];

export const GOV_TYPES: readonly KindSpec[] = [
  { k: "police", ru: "Полицейский пост", en: "Police", th: "จุดตรวจตำรวจ" },
  { k: "hazard", ru: "Опасность", en: "Hazard", th: "อันตราย" },
];

const SPECS = new Map<string, KindSpec>(
  [...REP_TYPES, ...OSM_TYPES, ...GOV_TYPES].map((one) => [one.k, one]),
);
const NO_COLOR = "#8b949e";

export function labelOf(kind: string): string {
  const spec = SPECS.get(kind);
  return spec ? pickLang<string>(spec) : kind;
}

export const colorOf = (kind: string): string => entryOf(REPORT_COLORS, kind) ?? NO_COLOR;

/** Who issued an official notice, in the language of the content where there is such a name. */
export function orgOf({ org, org_local: local }: Pick<RoadReport, "org" | "org_local">): string {
  return (lang() === "th" ? local || org : org || local) ?? "";
}
