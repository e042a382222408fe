// Records the drives beside this file. Run it after the roads have changed:
//
//   npx node dev/drives/record.ts

import { writeFileSync } from "node:fs";
import { chance } from "../region/make/chance.ts";
import { toLat, toLon } from "../region/make/plane.ts";
import * as region from "../region/region.ts";
import { drive, type Journey, type Spot } from "./car.ts";
import type { Drive } from "./drive.ts";

/**
 * Journey is the part that drive works from. Drive requires a destination, even if null, but a
 * plan may leave it out, and rows are missing because they are what the run computes.
 */
type Plan = Omit<Drive, "rows" | "destination"> & Journey & { destination?: Spot & { name: region.Names } };

/**
 * Tries the id as a point first, then as a place under its prefix, so "bat-park" is looked up
 * again as "place:bat-park" if no point has it. PLANS calls this while the module loads, so an
 * unknown id stops the run before a single file is written. Only three fields are copied, which
 * keeps the rest of the found record out of the JSON.
 */
const point = (id: string): Spot & { name: region.Names } => {
  const found = region.pointById(id) ?? region.placeById(`place:${id}`);
  if (!found) throw new Error(`nothing is called ${id}`);
  return { lat: found.lat, lon: found.lon, name: found.name };
};

/** A position on the region's plan, for the middle of a road. */
const onPlan = (xKm: number, yKm: number): Spot => ({ lat: toLat(yKm), lon: toLon(xKm) });

/**
 * An id names the output file and also goes into the key given to chance, so renaming a plan
 * affects both. Where a destination is given, it repeats the last point of through.
 */
const PLANS: Plan[] = [
  {
    id: "town",
    name: { ru: "По городу", en: "Through town", th: "ขับในเมือง" },
    about: {
      ru: "Через центр: светофор, кольцо, мост через реку",
      en: "Across the centre: a traffic light, a roundabout, the river bridge",
      th: "ผ่านใจกลางเมือง มีไฟแดง วงเวียน และสะพานข้ามแม่น้ำ",
    },
    mode: "car",
    through: [point("bat-park"), onPlan(29.7, 23.2)],
    waits: [{ turn: 0, seconds: 26 }],
  },
  {
    id: "coast",
    name: { ru: "Дорога вдоль моря", en: "The coast road", th: "ถนนเลียบทะเล" },
    about: {
      ru: "Извилистая дорога вокруг мыса: деревни, пляжи, маяк",
      en: "A winding road around the cape: villages, beaches, a lighthouse",
      th: "ถนนคดเคี้ยวรอบแหลม ผ่านหมู่บ้าน ชายหาด และประภาคาร",
    },
    mode: "car",
    through: [point("mosque-of-boat-timber"), point("museum-of-nets")],
  },
  {
    id: "highway",
    name: { ru: "Автомагистраль", en: "The motorway", th: "ทางหลวงพิเศษ" },
    about: {
      ru: "Платный участок и туннель, в котором пропадает сигнал",
      en: "The toll section and a tunnel without signal",
      th: "ช่วงเก็บเงินและอุโมงค์ที่ไม่มีสัญญาณ",
    },
    mode: "car",
    through: [point("nong-nok-khiao"), onPlan(54.4, 25.4)],
  },
  {
    id: "detour",
    name: { ru: "Не туда", en: "A wrong turn", th: "เลี้ยวผิด" },
    about: {
      ru: "Водитель проезжает поворот, сворачивает не туда и возвращается на маршрут",
      en: "The driver misses a turn, goes astray and finds back to the route",
      th: "คนขับเลยทางแยก หลงไป แล้วกลับเข้าเส้นทาง",
    },
    mode: "car",
    through: [onPlan(37.6, 20.4), onPlan(39.6, 21.8), point("two-moons-bay")],
    destination: point("two-moons-bay"),
  },
  {
    id: "hurry",
    name: { ru: "В спешке", en: "In a hurry", th: "รีบร้อน" },
    about: {
      ru: "Водитель превышает скорость, в том числе перед камерой",
      en: "The driver goes too fast, past speed cameras, too",
      th: "คนขับขับเร็วเกินกำหนด แม้แต่หน้ากล้องจับความเร็ว",
    },
    mode: "car",
    through: [point("hat-muk"), point("food-khrua-chai-udom")],
    destination: point("food-khrua-chai-udom"),
    hurries: [
      { fromM: 500, toM: 1500, overKmh: 13 },
      { fromM: 3200, toM: 5000, overKmh: 22 },
      { fromM: 5700, toM: 7400, overKmh: 29 },
    ],
  },
  {
    id: "towers",
    name: { ru: "Между высотками", en: "Among high buildings", th: "ท่ามกลางตึกสูง" },
    about: {
      ru: "Слабый сигнал в центре города: положение скачет на десятки метров",
      en: "A weak signal in the middle of town: the position sways by tens of metres",
      th: "สัญญาณอ่อนกลางเมือง ตำแหน่งแกว่งหลายสิบเมตร",
    },
    mode: "car",
    through: [{ lat: 12.587, lon: 101.915 }, point("temple-of-floating-lamps")],
    destination: point("temple-of-floating-lamps"),
    isWeak: true,
  },
  {
    id: "walk",
    name: { ru: "Пешком к морю", en: "A walk to the sea", th: "เดินไปทะเล" },
    about: {
      ru: "Из центра городка на пляж",
      en: "From the middle of town to the beach",
      th: "จากกลางเมืองไปชายหาด",
    },
    mode: "walk",
    through: [point("night-of-kites"), point("beach-muk-beach")],
  },
];

// Each plan gets a chance of its own, keyed by its id, such as "drive/town". Plans can therefore
// be added or reordered without changing the key of another.
for (const plan of PLANS) {
  // JSON.stringify drops undefined fields, so without the null default a drive without a
  // destination would lack the key that the Drive type promises.
  const { id, name, about, mode, destination = null } = plan;
  // The whole plan goes to drive, but the record is put together field by field, so through,
  // waits, hurries and isWeak do not reach the file.
  const recorded: Drive = { id, name, about, mode, destination, rows: drive(plan, chance(`drive/${id}`)) };
  // Resolved against this module, so the working directory does not matter. An existing recording
  // of the same id is overwritten.
  writeFileSync(new URL(`./${id}.json`, import.meta.url), `${JSON.stringify(recorded)}\n`);
}
