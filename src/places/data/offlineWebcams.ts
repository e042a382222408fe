// Live cameras that are known without asking the server, and the look-ups in that table.
import { haversine } from "../../core/here/geo";

/**
 * One live camera, as `camera` builds it and `findOfflineWebcam` returns it. The fields after
 * `is_active` are there only when a row passes them in `more`, so whoever reads them must cope
 * with their absence.
 */
export interface WebcamRecord {
  /**
   * Made of area and key, such as `cam:krabi:ao_nang`, so a key has to be unique only within its
   * area.
   */
  id: string;
  /** The point of the map that the camera belongs to. */
  poi_id: string | null;
  /** ISO code in capitals. */
  country?: string;
  /** Area key, such as "phuket". */
  prov: string;
  /**
   * Compared letter for letter in `findOfflineWebcam`, capitals included, unlike `prov` and
   * `country`, whose case does not matter in `getOfflineWebcams`.
   */
  cat: string;
  name_ru: string;
  name_en: string;
  name_th: string;
  /**
   * Decimal degrees, the point from which the search by position measures.
   */
  lat: number;
  lon: number;
  /** Who plays the stream; "external" for a site's own page. */
  stream_type: string;
  stream_url: string;
  /**
   * The operator's site as a whole, not a page about this one camera.
   */
  source_page: string;
  attribution: string;
  /**
   * Null unless the row brings one. Being active does not imply a picture: the Chaweng camera is
   * offered without it.
   */
  thumbnail_url: string | null;
  /** 1 when the camera may be offered. */
  is_active: number;
  /**
   * In the table the slug and the texts below come with the active rows and are left out of the
   * others. The types do not enforce this, so a row that is switched on needs them added by hand.
   */
  slug?: string;
  location_name_ru?: string;
  location_name_en?: string;
  location_name_th?: string;
  /**
   * Highlights, best time and description exist in Russian and English only; just the names and
   * the location have a Thai text.
   */
  highlights_ru?: readonly string[];
  highlights_en?: readonly string[];
  best_time_ru?: string;
  best_time_en?: string;
  desc_ru?: string;
  desc_en?: string;
}

/** Who runs the cameras of each kind of stream, and how the address of one looks. */
const OPERATORS = {
  windy: { by: "Skyline Weather Cams", site: "https://skylinecams.example", stream: "/cam/" },
  youtube: { by: "Coast & City Live", site: "https://coastcity.example", stream: "/live/" },
  ivideon: { by: "Polyana Slopes", site: "https://polyana-slopes.example", stream: "/online/" },
  ipcamlive: { by: "Samui Bay Cams", site: "https://samuibay.example", stream: "/player/" },
  external: { by: "Open Terrace Cameras", site: "https://openterrace.example", stream: "/view/" },
} as const;
/**
 * Kinds whose stream address gets the autoplay query. It asks for muted sound as well, because
 * browsers commonly refuse to start a video with sound by themselves. The type is a list of plain
 * strings so that `includes` accepts every kind, not only these two.
 */
const AUTOPLAY: readonly string[] = ["youtube", "ipcamlive"];

/**
 * The labels help the reader only. The compiler checks that there are three strings, not their
 * order, so two swapped languages would go unnoticed.
 */
type Names = readonly [ru: string, en: string, th: string];

/**
 * Builds a row from what differs between cameras and takes the rest from the operator of its kind.
 * A row starts as not active, so a new one stays out of `findOfflineWebcam` until it passes
 * `is_active: 1`.
 */
function camera(
  kind: keyof typeof OPERATORS,
  [country, prov, key]: readonly [country: string, prov: string, key: string],
  cat: string,
  [name_ru, name_en, name_th]: Names,
  [lat, lon]: readonly [lat: number, lon: number],
  more: Partial<WebcamRecord> = {},
): WebcamRecord {
  const { by, site, stream } = OPERATORS[kind];
  // With "youtube", "phuket" and "patong_bay" the id is `cam:phuket:patong_bay` and the stream
  // address ends in `phuket-patong_bay?autoplay=1&mute=1`; for "windy" it would end after the key.
  // `more` is spread last and so replaces any field computed here, the id and the address
  // included.
  return {
    id: `cam:${prov}:${key}`,
    poi_id: null,
    country,
    prov,
    cat,
    name_ru,
    name_en,
    name_th,
    lat,
    lon,
    stream_type: kind,
    stream_url: `${site}${stream}${prov}-${key}${AUTOPLAY.includes(kind) ? "?autoplay=1&mute=1" : ""}`,
    source_page: site,
    attribution: by,
    thumbnail_url: null,
    is_active: 0,
    ...more,
  };
}

/**
 * Built once, when the module loads. Both look-ups hand out these very objects, not copies, so a
 * caller that changed a row would change it for everybody. The order counts only for ties: the
 * first row wins for the same `poi_id`, the last one for the same distance.
 */
export const OFFLINE_WEBCAMS: readonly WebcamRecord[] = [
  camera(
    "windy",
    ["TH", "phuket", "kata_beach"],
    "beach",
    ["Пляж Ката", "Kata Beach", "หาดกะตะ"],
    [7.8206, 98.2976],
    { poi_id: "n7301180452", thumbnail_url: "https://skylinecams.example/thumb/phuket-kata_beach.jpg" },
  ),
  camera(
    "youtube",
    ["TH", "phuket", "promthep_cape"],
    "viewpoint",
    ["Мыс Промтеп", "Promthep Cape", "แหลมพรหมเทพ"],
    [7.7603, 98.305],
    {
      is_active: 1,
      thumbnail_url: "https://coastcity.example/thumb/phuket-promthep_cape.jpg",
      slug: "promthep-cape-phuket",
      location_name_ru: "Раваи, Пхукет",
      location_name_en: "Rawai, Phuket",
      location_name_th: "ราไวย์ ภูเก็ต",
      highlights_ru: ["Закат над морем", "Пальмы на склоне", "Маяк на вершине", "Острова на горизонте"],
      highlights_en: [
        "Sunset over the sea",
        "Palms on the slope",
        "Lighthouse on top",
        "Islands in the distance",
      ],
      best_time_ru: "Приходите на трансляцию за полчаса до заката.",
      best_time_en: "Tune in half an hour before sunset.",
      desc_ru: "Камера стоит у смотровой площадки и смотрит на юг, вдоль мыса и дальше в открытое море.",
      desc_en: "The camera stands at the viewing terrace and looks south along the cape to the open sea.",
    },
  ),
  camera(
    "windy",
    ["TH", "phuket", "karon_view"],
    "viewpoint",
    ["Смотровая Карон", "Karon Viewpoint", "จุดชมวิวกะรน"],
    [7.7976, 98.3026],
  ),
  camera(
    "youtube",
    ["TH", "phuket", "patong_bay"],
    "beach",
    ["Залив Патонг", "Patong Bay", "อ่าวป่าตอง"],
    [7.8966, 98.2959],
    {
      is_active: 1,
      thumbnail_url: "https://coastcity.example/thumb/phuket-patong_bay.jpg",
      slug: "patong-bay-phuket",
      location_name_ru: "Патонг, Пхукет",
      location_name_en: "Patong, Phuket",
      location_name_th: "ป่าตอง ภูเก็ต",
      highlights_ru: ["Вся дуга пляжа", "Флаги спасателей", "Лодки в заливе", "Огни набережной"],
      highlights_en: ["The whole arc of sand", "Lifeguard flags", "Boats in the bay", "Promenade lights"],
      best_time_ru: "Утром видно, спокойно ли море.",
      best_time_en: "The morning picture shows whether the sea is calm.",
      desc_ru: "Вид с крыши на северном конце пляжа: песок, прибой и дорога вдоль берега.",
      desc_en: "A rooftop view from the northern end: the sand, the surf and the road along the shore.",
    },
  ),
  camera(
    "windy",
    ["TH", "phuket", "old_town"],
    "city",
    ["Старый город Пхукета", "Phuket Old Town", "เมืองเก่าภูเก็ต"],
    [7.8847, 98.3873],
  ),
  camera(
    "external",
    ["TH", "phuket", "kamala_terrace"],
    "hotel",
    ["Терраса отеля, Камала", "Hotel terrace, Kamala", "ระเบียงโรงแรม กมลา"],
    [7.9503, 98.2812],
  ),
  camera(
    "youtube",
    ["TH", "bangkok", "chao_phraya"],
    "viewpoint",
    ["Река Чаупхрая", "Chao Phraya River", "แม่น้ำเจ้าพระยา"],
    [13.7262, 100.5101],
    {
      is_active: 1,
      thumbnail_url: "https://coastcity.example/thumb/bangkok-chao_phraya.jpg",
      slug: "chao-phraya-bangkok",
      location_name_ru: "Банграк, Бангкок",
      location_name_en: "Bang Rak, Bangkok",
      location_name_th: "บางรัก กรุงเทพฯ",
      highlights_ru: ["Речные трамваи", "Мост Таксин", "Высотки на берегу", "Вечерняя подсветка"],
      highlights_en: ["River ferries", "Taksin Bridge", "Towers on the bank", "Evening lights"],
      best_time_ru: "Красивее всего сразу после захода солнца.",
      best_time_en: "It looks best right after sundown.",
      desc_ru: "Река с высоты двадцатого этажа: видно движение у причала и пробку на мосту.",
      desc_en: "The river from twenty floors up, with the traffic at the pier and the jam on the bridge.",
    },
  ),
  camera(
    "windy",
    ["TH", "bangkok", "sukhumvit"],
    "city",
    ["Сукхумвит", "Sukhumvit Road", "ถนนสุขุมวิท"],
    [13.737, 100.5603],
  ),
  camera(
    "external",
    ["TH", "bangkok", "silom_roof"],
    "bar",
    ["Бар на крыше, Силом", "Rooftop bar, Silom", "บาร์ดาดฟ้า สีลม"],
    [13.7246, 100.5268],
  ),
  camera(
    "youtube",
    ["TH", "pattaya", "beach_road"],
    "beach",
    ["Пляж Паттайи", "Pattaya Beach", "หาดพัทยา"],
    [12.9355, 100.883],
    {
      is_active: 1,
      thumbnail_url: "https://coastcity.example/thumb/pattaya-beach_road.jpg",
      slug: "pattaya-beach-road",
      location_name_ru: "Центральная Паттайя",
      location_name_en: "Central Pattaya",
      location_name_th: "พัทยากลาง",
      highlights_ru: ["Набережная", "Катера у берега", "Движение на дороге", "Буквы на холме"],
      highlights_en: ["The promenade", "Speedboats", "Traffic on the road", "The letters on the hill"],
      best_time_ru: "Днём удобно оценить, сколько людей на пляже.",
      best_time_en: "By day it shows how busy the beach is.",
      desc_ru: "Камера смотрит вдоль набережной на юг, до самого холма Пратамнак.",
      desc_en: "The camera looks south along the promenade as far as Pratumnak Hill.",
    },
  ),
  camera(
    "windy",
    ["TH", "pattaya", "pratumnak"],
    "viewpoint",
    ["Холм Пратамнак", "Pratumnak Hill", "เขาพระตำหนัก"],
    [12.9199, 100.867],
  ),
  camera(
    "windy",
    ["TH", "pattaya", "jomtien"],
    "beach",
    ["Пляж Джомтьен", "Jomtien Beach", "หาดจอมเทียน"],
    [12.886, 100.874],
  ),
  camera(
    "ipcamlive",
    ["TH", "samui", "chaweng"],
    "beach",
    ["Пляж Чавенг", "Chaweng Beach", "หาดเฉวง"],
    [9.5312, 100.062],
    {
      is_active: 1,
      slug: "chaweng-beach-samui",
      location_name_ru: "Чавенг, Самуи",
      location_name_en: "Chaweng, Koh Samui",
      location_name_th: "เฉวง เกาะสมุย",
      highlights_ru: ["Белый песок", "Риф у берега", "Остров Матланг", "Рассвет над морем"],
      highlights_en: ["White sand", "The reef", "Matlang island", "Sunrise over the sea"],
      best_time_ru: "Включайте на рассвете: солнце встаёт прямо из моря.",
      best_time_en: "Watch at dawn, when the sun rises out of the sea.",
      desc_ru: "Северная часть пляжа: по цвету воды видно, прилив сейчас или отлив.",
      desc_en: "The northern part of the beach; the colour of the water tells high tide from low.",
    },
  ),
  camera(
    "windy",
    ["TH", "samui", "lamai_view"],
    "viewpoint",
    ["Смотровая Ламай", "Lamai Viewpoint", "จุดชมวิวละไม"],
    [9.4863, 100.0762],
  ),
  camera(
    "windy",
    ["TH", "krabi", "ao_nang"],
    "beach",
    ["Пляж Ао-Нанг", "Ao Nang Beach", "หาดอ่าวนาง"],
    [8.032, 98.823],
  ),
  camera(
    "external",
    ["TH", "krabi", "railay_cafe"],
    "cafe",
    ["Кафе на Рейли", "Café at Railay", "คาเฟ่ไร่เลย์"],
    [8.0117, 98.8374],
  ),
  camera(
    "windy",
    ["VN", "nha_trang", "tran_phu"],
    "beach",
    ["Пляж Нячанга", "Nha Trang Beach", "หาดญาจาง"],
    [12.2388, 109.1967],
  ),
  camera(
    "windy",
    ["VN", "da_nang", "dragon_bridge"],
    "city",
    ["Мост Дракона, Дананг", "Dragon Bridge, Da Nang", "สะพานมังกร ดานัง"],
    [16.0611, 108.227],
  ),
  camera(
    "windy",
    ["VN", "da_nang", "son_tra"],
    "viewpoint",
    ["Полуостров Шонча", "Son Tra Peninsula", "คาบสมุทรเซินจ่า"],
    [16.1198, 108.2776],
  ),
  camera(
    "youtube",
    ["RU", "sochi", "sea_port"],
    "viewpoint",
    ["Морской порт Сочи", "Sochi Sea Port", "ท่าเรือโซชิ"],
    [43.5806, 39.7187],
  ),
  camera(
    "ivideon",
    ["RU", "sochi", "polyana_slope"],
    "sport",
    ["Склон, Красная Поляна", "Ski slope, Krasnaya Polyana", "ลานสกี คราสนายา โปลยานา"],
    [43.679, 40.205],
  ),
  camera(
    "windy",
    ["RU", "sochi", "adler_hotel"],
    "hotel",
    ["Отель у моря, Адлер", "Seaside hotel, Adler", "โรงแรมริมทะเล แอดเลอร์"],
    [43.4286, 39.9162],
  ),
  camera(
    "windy",
    ["KZ", "almaty", "medeu"],
    "sport",
    ["Каток Медеу", "Medeu Ice Rink", "ลานสเกตเมเดอู"],
    [43.1575, 77.059],
  ),
  camera(
    "windy",
    ["GE", "batumi", "boulevard"],
    "viewpoint",
    ["Бульвар Батуми", "Batumi Boulevard", "ถนนริมทะเลบาทูมี"],
    [41.653, 41.635],
  ),
  camera(
    "windy",
    ["AZ", "baku", "seaside"],
    "city",
    ["Набережная Баку", "Baku Seafront", "ริมทะเลบากู"],
    [40.366, 49.842],
  ),
];

/**
 * In kilometres, so 200 metres. A thousandth of a degree of latitude is about 111 metres and falls
 * within it, two thousandths are about 222 and do not.
 */
const NEAR_KM = 0.2;
/** Cameras of other places show the inside or a street, not what somebody nearby looks for. */
const SCENIC_CATS: readonly string[] = ["beach", "viewpoint"];

/** The cameras of an area, those not offered at present included; all of them without an area. */
export const getOfflineWebcams = (prov?: string | null, country?: string | null): readonly WebcamRecord[] =>
  OFFLINE_WEBCAMS.filter(
    (cam) =>
      (!prov || cam.prov.toLowerCase() === prov.toLowerCase()) &&
      (!country || !cam.country || cam.country.toUpperCase() === country.toUpperCase()),
  );

/** The camera of a point of the map, else the nearest one within the radius. */
export function findOfflineWebcam(
  poiId?: string | null,
  lat?: number | null,
  lon?: number | null,
  radiusKm: number = NEAR_KM,
  cat?: string | null,
  table: readonly WebcamRecord[] = OFFLINE_WEBCAMS,
): WebcamRecord | null {
  // Inactive rows drop out before either search. The id of an inactive camera therefore finds
  // nothing by itself, and the search goes on by position.
  const active = table.filter((cam) => cam.is_active === 1);
  // The check of `poiId` comes first for a reason: most rows have a null `poi_id`, and a null
  // `poiId` would otherwise match the first active one of them.
  const own = poiId && active.find((cam) => cam.poi_id === poiId);
  // A match by id needs no coordinates and ignores radius and category.
  if (own) return own;
  // Tested by type and not by truth, since 0 is a valid latitude and longitude.
  if (typeof lat !== "number" || typeof lon !== "number") return null;
  // A "hotel" or "cafe" gets a camera only by its id. Without a category this test and the one in
  // the loop are both skipped, and a camera of any category may be the nearest.
  if (cat && !SCENIC_CATS.includes(cat)) return null;
  let nearest: WebcamRecord | null = null;
  // One bound serves as radius and as best distance so far. It starts at 200 for the default
  // radius; a camera at 150 metres lowers it to 150, one at 180 is then passed over, and one at 90
  // takes its place.
  let nearestM = radiusKm * 1000;
  for (const cam of active) {
    // The category must be the same, not merely scenic: a beach does not get the camera of a
    // viewpoint, however near.
    if (cat && cam.cat !== cat) continue;
    const distM = haversine(lat, lon, cam.lat, cam.lon);
    // Equality counts, so a camera exactly on the radius is found, and a radius of 0 still finds
    // one at distance 0.
    if (distM <= nearestM) {
      nearestM = distM;
      nearest = cam;
    }
  }
  // Still null when no active camera passed both the category and the distance.
  return nearest;
}
