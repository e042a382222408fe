// Live cameras: the views that people check before they set out.

import type { Point, Webcam } from "../types.ts";
import { type Names, names } from "./names.ts";

/**
 * Each row begins with the id of a point made elsewhere. The same id forms the camera's own id, so
 * a second camera at one point would repeat an id that is taken. Positions are not kept here,
 * since they come from the point.
 */
const CAMERAS: [pointId: string, cat: string, name: Names, active: boolean][] = [
  [
    "mother-of-pearl-shore",
    "beach",
    names("Пляж в реальном времени", "Mother-of-Pearl Shore, live", "หาดหอยมุก ถ่ายทอดสด"),
    true,
  ],
  [
    "big-wave-beach",
    "beach",
    names("Большая волна: есть ли волны", "Big Wave Beach, surf check", "หาดคลื่นใหญ่ เช็กคลื่น"),
    true,
  ],
  [
    "keeper-hill",
    "viewpoint",
    names("Два залива с холма смотрителя", "Two bays from Keeper's Hill", "สองอ่าวจากเนินคนเฝ้าประภาคาร"),
    true,
  ],
  [
    "sea-of-clouds",
    "viewpoint",
    names("Море облаков на рассвете", "Sea of Clouds at dawn", "ทะเลหมอกยามเช้า"),
    true,
  ],
  [
    "pass-of-two-teapots",
    "viewpoint",
    names(
      "Перевал двух чайников: туман и дорога",
      "Two Teapots Pass, fog and road",
      "ช่องเขากาน้ำคู่ หมอกและถนน",
    ),
    true,
  ],
  [
    "sleeping-dam",
    "viewpoint",
    names("Уровень воды у плотины", "Water level at the dam", "ระดับน้ำที่เขื่อน"),
    true,
  ],
  [
    "floating-kitchen",
    "city",
    names("Плавучие кухни по выходным", "The Floating Kitchens at weekends", "ครัวลอยน้ำวันหยุด"),
    true,
  ],
  ["swing-footbridge", "city", names("Качающийся мост", "The Swaying Footbridge", "สะพานโยก"), false],
  [
    "white-tongue",
    "beach",
    names("Белый язык: открыта ли коса", "White Tongue, is the sandspit dry", "หาดลิ้นขาว สันทรายโผล่หรือยัง"),
    true,
  ],
];

/**
 * Needs the finished points, because each camera takes its latitude and longitude from the one
 * with its id. Cameras that are not active are returned too, with the flag left for the caller to
 * read.
 */
export function makeWebcams(points: readonly Point[]): Webcam[] {
  return CAMERAS.map(([pointId, cat, name, active]) => {
    const point = points.find((p) => p.id === pointId);
    // A renamed or removed point stops the whole run here, before a camera without a position can
    // get into the data.
    if (!point) throw new Error(`a camera on the unknown place ${pointId}`);
    return { id: `cam:${pointId}`, pointId, cat, name, lat: point.lat, lon: point.lon, active };
  });
}
