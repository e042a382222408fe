// Eighty places of the region that somebody runs and looks after online.

import type { Business, Person, Point } from "../types.ts";
import { tri } from "../wordings.ts";
import type { Chance } from "./chance.ts";
import { WITHOUT_BUSINESS } from "./people.ts";
import { slug } from "./points.ts";

/** What owners write about themselves, by category: each text serves one or two businesses at most. */
const ABOUT: Record<string, string[]> = {
  food: [
    "Готовим то, что утром привезли с рынка. Меню пишем мелом и стираем к вечеру|We cook what came from the market this morning. The menu is written in chalk and wiped off by night|เราทำอาหารจากของที่มาจากตลาดเช้านี้ เขียนเมนูด้วยชอล์กและลบตอนเย็น",
    "Семейные рецепты, четыре поколения, одна сковорода|Family recipes, four generations, one pan|สูตรครอบครัว สี่รุ่น กระทะใบเดียว",
    "Рыба с лодки соседа, рис с поля дяди, счёт без сюрпризов|Fish from a neighbour's boat, rice from an uncle's field, a bill without surprises|ปลาจากเรือเพื่อนบ้าน ข้าวจากนาลุง บิลไม่มีเซอร์ไพรส์",
    "Острота от одного до пяти. Пять подаём только с распиской|Heat from one to five. Five is served only against a signature|ความเผ็ดหนึ่งถึงห้า ระดับห้าต้องเซ็นชื่อก่อน",
    "Бульон варится с полуночи. Приходите до полудня, потом остаётся запах|The broth simmers from midnight. Come before noon, after that only the smell is left|เคี่ยวน้ำซุปตั้งแต่เที่ยงคืน มาก่อนเที่ยงนะ หลังจากนั้นเหลือแต่กลิ่น",
    "Столы под навесом, детские стулья, тихая музыка|Tables under the awning, high chairs, quiet music|โต๊ะใต้ชายคา มีเก้าอี้เด็ก เปิดเพลงเบา ๆ",
    "Принимаем большие компании: предупредите за час, накроем на двадцать|Large parties welcome. Give us an hour and we will lay for twenty|รับกลุ่มใหญ่ บอกล่วงหน้าหนึ่งชั่วโมง จัดโต๊ะได้ยี่สิบคน",
  ],
  coffee: [
    "Зёрна с холмов провинции, обжариваем по вторникам|Beans from the hills of this province, roasted on Tuesdays|เมล็ดจากเขาในจังหวัด คั่วทุกวันอังคาร",
    "Кофе, тень и розетки. Вай-фай спрашивайте у кота|Coffee, shade and sockets. Ask the cat for the password|กาแฟ ร่มเงา และปลั๊กไฟ รหัสไวไฟถามแมว",
    "Холодный кофе с кокосовой водой, придуман случайно|Cold brew with coconut water, invented by accident|กาแฟสกัดเย็นน้ำมะพร้าว คิดได้โดยบังเอิญ",
    "Маленькая кофейня на шесть столов. Седьмой на улице, самый удобный|A small place with six tables. The seventh is outside and the best|ร้านเล็กหกโต๊ะ โต๊ะที่เจ็ดอยู่ข้างนอก นั่งสบายสุด",
    "Печём сами: к восьми булочки, к десяти уже крошки|We bake ourselves: buns by eight, crumbs by ten|อบเอง แปดโมงมีขนมปัง สิบโมงเหลือแต่เศษ",
  ],
  hotel: [
    "Девять комнат, сад и завтрак, который никто не торопит|Nine rooms, a garden and a breakfast nobody hurries|เก้าห้อง หนึ่งสวน และอาหารเช้าที่ไม่มีใครเร่ง",
    "До моря три минуты босиком, четыре в обуви|Three minutes to the sea barefoot, four in shoes|เดินเท้าเปล่าถึงทะเลสามนาที ใส่รองเท้าสี่นาที",
    "Встречаем поздние приезды: свет горит, чайник тёплый|Late arrivals are welcome: the light is on and the kettle is warm|มาดึกก็ได้ ไฟเปิดไว้ กาน้ำยังอุ่น",
    "Старый дом, новые кровати, говорим на трёх языках|Old house, new beds, three languages spoken|บ้านเก่า เตียงใหม่ พูดได้สามภาษา",
    "Для семей и тихих компаний. Гамаки бесплатно|For families and quiet company. Hammocks are free|เหมาะกับครอบครัวและคนชอบเงียบ เปลญวนฟรี",
  ],
  bars: [
    "Коктейли с местным ромом, музыка по пятницам|Cocktails with local rum, music on Fridays|ค็อกเทลรัมท้องถิ่น ดนตรีสดวันศุกร์",
    "Закат включён в цену первого бокала|The sunset comes with the first drink|สั่งแก้วแรกแถมพระอาทิตย์ตก",
  ],
  beauty: [
    "Стрижка за полчаса, новости района в подарок|A haircut in half an hour, local news included|ตัดผมครึ่งชั่วโมง แถมข่าวในซอย",
    "Тайский массаж, мастера с дипломами и тёплыми руками|Thai massage by trained hands, and warm ones|นวดไทย หมอนวดมีใบรับรองและมืออุ่น",
    "Запись не нужна, нужна только одна песня терпения|No booking needed, only one song's worth of patience|ไม่ต้องจอง รอแค่เพลงเดียว",
  ],
  car_service: [
    "Починим до обеда или честно скажем, что после|Fixed before lunch, or we will honestly say after|ซ่อมเสร็จก่อนเที่ยง หรือบอกตรง ๆ ว่าหลังเที่ยง",
    "Шины, масло, тормоза. Старые детали показываем|Tyres, oil, brakes. We show you the old parts|ยาง น้ำมันเครื่อง เบรก มีอะไหล่เก่าให้ดู",
    "Выезжаем на дорогу в радиусе тридцати километров|We come out to you within thirty kilometres|ออกไปซ่อมนอกสถานที่ในรัศมีสามสิบกิโลเมตร",
  ],
  car_wash: ["Моем руками, сушим разговором|Washed by hand, dried by conversation|ล้างมือ เช็ดแห้งพร้อมคุย"],
  shop: [
    "Если чего-то нет на полке, оно есть в подсобке|If it is not on the shelf, it is in the back|ถ้าไม่มีบนชั้น แปลว่าอยู่หลังร้าน",
    "Сувениры делают мастера, которых можно назвать по имени|Our souvenirs are made by people we can name|ของฝากจากช่างฝีมือที่เราเรียกชื่อได้ทุกคน",
    "Чиним то, что продали, даже через десять лет|We repair what we sold, even ten years later|ซ่อมของที่เราขาย แม้ผ่านไปสิบปี",
  ],
  clothes: [
    "Шьём за день, перешиваем за час|Made in a day, altered in an hour|ตัดวันเดียว แก้ชั่วโมงเดียว",
    "Хлопок, который не боится моря|Cotton that is not afraid of the sea|ผ้าฝ้ายที่ไม่กลัวทะเล",
  ],
  sport: [
    "Первое занятие бесплатно, второе уже привычка|The first lesson is free, the second is a habit|ครั้งแรกฟรี ครั้งที่สองติดใจ",
    "Тренируем детей с шести лет и взрослых любого возраста|We train children from six and adults of any age|สอนเด็กตั้งแต่หกขวบ และผู้ใหญ่ทุกวัย",
  ],
  attraction: [
    "Маленькие группы, шляпы и вода входят в цену|Small groups, hats and water included|กลุ่มเล็ก รวมหมวกและน้ำดื่ม",
    "Покажем то, что сами любим с детства|We show you what we have loved since childhood|พาไปที่ที่เรารักตั้งแต่เด็ก",
  ],
  health: [
    "Принимаем без спешки, объясняем без латыни|We take our time and explain without Latin|ตรวจไม่รีบ อธิบายไม่ใช้ศัพท์ยาก",
  ],
  pharmacy: [
    "Подскажем, когда таблетка не нужна|We will tell you when you do not need the pill|บอกให้เมื่อไม่จำเป็นต้องกินยา",
  ],
  pet: ["Лечим хвостатых и успокаиваем хозяев|We treat the tails and calm the owners|รักษาสัตว์และปลอบเจ้าของ"],
  business: [
    "Туры, билеты и помощь с документами|Trips, tickets and help with papers|ทัวร์ ตั๋ว และช่วยเรื่องเอกสาร",
    "Сдаём дома, в которых жили бы сами|We let houses we would live in ourselves|ให้เช่าบ้านที่เราเองก็อยากอยู่",
  ],
  coworking: ["Быстрый интернет, медленный кофе|Fast internet, slow coffee|เน็ตเร็ว กาแฟช้า"],
  laundry: [
    "Постираем к утру, пуговицы вернём все|Washed by morning, every button returned|ซักเสร็จเช้า กระดุมครบทุกเม็ด",
  ],
};

/**
 * How many businesses each category gets, 80 in all. A category needs texts in ABOUT and at least
 * as many suitable points as its count, or makeBusinesses throws. The order matters as well:
 * earlier categories draw first, and take owners and slugs before the later ones.
 */
const COUNTS: [cat: string, count: number][] = [
  ["food", 17],
  ["coffee", 12],
  ["hotel", 14],
  ["bars", 4],
  ["beauty", 5],
  ["car_service", 5],
  ["car_wash", 2],
  ["shop", 4],
  ["clothes", 3],
  ["sport", 3],
  ["attraction", 3],
  ["health", 1],
  ["pharmacy", 1],
  ["pet", 1],
  ["business", 3],
  ["coworking", 1],
  ["laundry", 1],
];

/**
 * Goes through COUNTS and, for each category, picks points at random, then gives each an owner, a
 * slug and a text. It returns exactly the numbers asked for or throws. Since nobody runs more than
 * three, 80 businesses need at least 27 people who may own one: 26 would do for only 78.
 */
export function makeBusinesses(
  points: readonly Point[],
  people: readonly Person[],
  draw: Chance,
): Business[] {
  const out: Business[] = [];
  // Shared by all categories, because the slug is also the id: a café and a hotel of the same name
  // must not clash.
  const slugs = new Set<string>();
  // Businesses per person id, counted across all categories; who is missing has none yet.
  const busy = new Map<string, number>();
  for (const [cat, count] of COUNTS) {
    const texts = ABOUT[cat];
    // Stops at a category that was added to COUNTS without texts, before anything is drawn for it.
    if (!texts) throw new Error(`nothing to say about ${cat}`);
    // Left out are brands, notable points and those with three ratings or fewer; a missing number
    // of ratings counts as 0. So 3 fails and 4 passes. Shuffling before the cut below lets chance
    // choose, and not the order in which the points were made.
    const open = draw.shuffled(
      points.filter((p) => p.cat === cat && !p.brand && !p.notable && (p.ratingN ?? 0) > 3),
    );
    // Without this check the slice below would quietly give fewer businesses than COUNTS asks for.
    if (open.length < count) throw new Error(`only ${open.length} places of ${cat}`);
    // No point is taken twice: a point has one category, each category stands once in COUNTS, and
    // the slice takes different entries. The k counts from 0 within the category and later chooses
    // the text.
    open.slice(0, count).forEach((point, k) => {
      // Owners live where they work when somebody suitable does, and nobody runs more than three things.
      const free = people.filter(
        ({ id, handle }) => (busy.get(id) ?? 0) < 3 && !WITHOUT_BUSINESS.includes(handle),
      );
      // Worked out anew for each business, since the one before may have filled somebody's three.
      const local = free.filter((p) => p.placeId === point.placeId);
      // When nobody free lives in the point's settlement, anyone free in the whole region may get
      // it.
      const owner = draw.pick(local.length > 0 ? local : free);
      // Must happen before the next point is looked at: an owner who goes from 2 to 3 here is no
      // longer among the free there.
      busy.set(owner.id, (busy.get(owner.id) ?? 0) + 1);
      // The slug comes from the English name, whatever language the reader uses.
      const wish = slug(point.name.en);
      let unique = wish;
      // Counts up from 2 until the slug is free. If the wish is "garden", the first business keeps
      // it, the second gets "garden-2", and the third finds both taken and gets "garden-3".
      for (let n = 2; slugs.has(unique); n++) unique = `${wish}-${n}`;
      slugs.add(unique);
      // Name and trade are taken over from the point, and pointId leads back to it. The texts go
      // round in turn: with 5 beauty businesses and 3 texts, k = 3 starts again at the first. The
      // texts themselves are not shuffled, but the points are, so which place gets which text is
      // still up to chance.
      out.push({
        id: `biz:${unique}`,
        slug: unique,
        ownerId: owner.id,
        pointId: point.id,
        name: point.name,
        trade: point.what,
        cat,
        about: tri(texts[k % texts.length] as string),
      });
    });
  }
  // Grouped by category in the order of COUNTS, not by place or owner.
  return out;
}
