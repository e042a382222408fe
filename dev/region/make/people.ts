// The people of the region: who they are, what they speak, whom they follow.

import type { Lang, Person } from "../types.ts";
import { tri } from "../wordings.ts";
import type { Chance } from "./chance.ts";

/** handle; first name; last name; f or m; languages; settlement; a line about themselves. */
const PEOPLE = `
nok; Нок|Nok|นก; Сришай|Srichai|ศรีชัย; f; ru,th,en; rattanawari; Вожу автобус по побережью и знаю каждую яму|I drive the coast bus and know every pothole|ขับรถเมล์เลียบทะเล รู้จักหลุมทุกหลุม
anton; Антон|Anton|อันตอน; Воробьёв|Vorobyov|วาราบยอฟ; m; ru,en; hat-muk; Приехал на зиму, остался на шестую|Came for one winter, now on my sixth|มาหนีหนาวปีเดียว ตอนนี้ปีที่หก
mali_bakes; Мали|Mali|มะลิ; Тхонгдии|Thongdi|ทองดี; f; th,en; rattanawari; Пеку хлеб с кокосом, встаю в три утра|I bake coconut bread and get up at three|อบขนมปังมะพร้าว ตื่นตีสาม
ek_garage; Ек|Ek|เอก; Бунрод|Bunrod|บุญรอด; m; th; tha-samphao; Чиню всё, что ещё можно завести|I fix whatever still wants to start|ซ่อมทุกอย่างที่ยังสตาร์ตติด
kate_on_wheels; Екатерина|Kate|แคทเธอรีน; Лебедева|Lebedeva|เลเบเดวา; f; ru,en; hat-muk; Мотоцикл, термос и карта без интернета|Motorbike, flask and an offline map|มอเตอร์ไซค์ กระติกน้ำ และแผนที่ออฟไลน์
somchai_fish; Сомчай|Somchai|สมชาย; Вонгтхале|Wongthale|วงศ์ทะเล; m; th; pak-khluen; Рыбак в третьем поколении, певец в первом|Third-generation fisherman, first-generation singer|ชาวประมงรุ่นที่สาม นักร้องรุ่นแรก
ploy_teaches; Плой|Ploy|พลอย; Рунгрот|Rungrot|รุ่งโรจน์; f; th,en; wang-phikun; Учу детей английскому, они учат меня терпению|I teach children English, they teach me patience|สอนอังกฤษเด็ก เด็กสอนความอดทน
james; Джеймс|James|เจมส์; Пеллс|Pells|เพลส์; m; en,th; hat-muk; Строю деревянные лодки очень медленно|I build wooden boats, very slowly|ต่อเรือไม้ ช้ามาก
wilai_garden; Вилай|Wilai|วิไล; Суансук|Suansuk|สวนสุข; f; th; suan-udom; Сто двенадцать рамбутанов и одна собака|One hundred and twelve rambutan trees and one dog|เงาะร้อยสิบสองต้นกับหมาหนึ่งตัว
dmitry_map; Дмитрий|Dmitry|ดมิทรี; Кравцов|Kravtsov|คราฟต์ซอฟ; m; ru,en; rattanawari; Рисую карты дорог, которых ещё нет|I draw maps of roads that are not there yet|วาดแผนที่ถนนที่ยังไม่มี
fon_rain; Фон|Fon|ฝน; Мекхала|Mekkhala|เมขลา; f; th,en; bueng-bua-khiao; Записываю дожди на плотине|I write down the rain at the dam|จดปริมาณฝนที่เขื่อน
olga_reads; Ольга|Olga|โอลก้า; Шубина|Shubina|ชูบินา; f; ru,en,th; hat-muk; Открыла книжную полку на пляже|I keep a bookshelf on the beach|เปิดชั้นหนังสือริมหาด
ton; Тон|Ton|ต้น; Клынлом|Khluenlom|คลื่นลม; m; th,en; laem-samae; Жду волну. Если нет волны, чиню доски|Waiting for a wave. If there is none, I mend boards|รอคลื่น ถ้าไม่มีก็ซ่อมบอร์ด
lamai_salt; Ламай|Lamai|ละไม; Накхлыа|Nakluea|นาเกลือ; f; th; bang-kluea; Собираю соль и сплетни|I gather salt and gossip|เก็บเกลือและเรื่องชาวบ้าน
pavel_noodles; Павел|Pavel|พาเวล; Гусев|Gusev|กูเซฟ; m; ru,th; rattanawari; Ищу лучшую лапшу провинции, нашёл сорок|Looking for the best noodles in the province, found forty|ตามหาก๋วยเตี๋ยวอร่อยที่สุดในจังหวัด เจอแล้วสี่สิบร้าน
dr_sunan; Сунан|Sunan|สุนันท์; Чайворакун|Chaiworakun|ชัยวรกุล; f; th,en; rattanawari; Врач. Пейте воду|Doctor. Drink water|หมอ ดื่มน้ำด้วย
chang_noi; Чанг|Chang|ช้าง; Пхупха|Phupha|ภูผา; m; th; khao-krarok; Лесник, говорю с гиббонами|Ranger, on speaking terms with gibbons|เจ้าหน้าที่ป่าไม้ คุยกับชะนีรู้เรื่อง
emma; Эмма|Emma|เอ็มมา; Холлоуэй|Holloway|ฮอลโลเวย์; f; en; ko-samo; Считаю рыб на рифе, сбиваюсь на третьей сотне|I count reef fish and lose count at three hundred|นับปลาในแนวปะการัง หลงทุกครั้งที่สามร้อย
bunmi_ferry; Бунми|Bunmi|บุญมี; Тхачалом|Thachalom|ท่าฉลอม; m; th; hin-nok-yung; Капитан парома на остров, опоздал один раз|Island ferry captain, late only once|กัปตันเรือข้ามเกาะ สายแค่ครั้งเดียว
irina_yoga; Ирина|Irina|อิรินา; Соколова|Sokolova|โซโคโลวา; f; ru,en; hat-muk; Йога на пирсе, пока не пришли рыбаки|Yoga on the pier until the fishermen come|โยคะบนสะพานท่า จนกว่าชาวประมงจะมา
kai_coffee; Кай|Kai|ไก่; Дойсунг|Doisung|ดอยสูง; m; th,en; suan-udom; Обжариваю кофе и громкую музыку|I roast coffee and play it loud|คั่วกาแฟ เปิดเพลงดัง
nit_tailor; Нит|Nit|นิด; Майтхонг|Maithong|ไหมทอง; f; th; rattanawari; Подшиваю брюки за время одной чашки чая|I hem trousers while you drink one tea|เย็บขากางเกงเสร็จก่อนชาหมดแก้ว
sergey_diver; Сергей|Sergey|เซอร์เกย์; Маслов|Maslov|มาสลอฟ; m; ru,en,th; ko-samo; Под водой молчу, на берегу рассказываю|Silent under water, talkative ashore|ใต้น้ำเงียบ ขึ้นฝั่งเล่าไม่หยุด
pim_paints; Пим|Phim|พิม; Сисан|Sisan|สีสัน; f; th,en; laem-insi; Рисую глаза лодкам|I paint eyes on boats|วาดตาให้เรือ
oui_market; Оуи|Oui|อุ๋ย; Талаткао|Talatkao|ตลาดเก่า; f; th; tha-samphao; Лучшее манго с шести до восьми утра|The best mangoes, six to eight in the morning|มะม่วงดีที่สุด หกโมงถึงแปดโมงเช้า
tom_brickell; Том|Tom|ทอม; Брикелл|Brickell|บริกเคลล์; m; en; rattanawari; Пишу о мостах и хожу по ним|I write about bridges and walk on them|เขียนเรื่องสะพาน แล้วก็เดินข้าม
thong_rubber; Тхонг|Thong|ทอง; Янгпара|Yangphara|ยางพารา; m; th; suan-maphrao; Встаю раньше петуха, у нас с ним спор|I get up before the cock. We have a bet|ตื่นก่อนไก่ พนันกันไว้
marina_honey; Марина|Marina|มารีน่า; Зайцева|Zaytseva|ไซต์เซวา; f; ru,th; khao-krarok; Мёд с холмов, пчёлы согласны|Hill honey, the bees agree|น้ำผึ้งจากเขา ผึ้งอนุญาตแล้ว
virot_lens; Вирот|Wirot|วิโรจน์; Сэнгдао|Saengdao|แสงดาว; m; th,en; rattanawari; Снимаю туман. Иногда он выходит|I photograph mist. Sometimes it shows up|ถ่ายรูปหมอก บางวันหมอกก็มา
anna_k_road; Анна|Anna|แอนนา; Клименко|Klimenko|คลิเมนโก; f; ru,en; rattanawari; Собираю истории водителей|I collect drivers' stories|สะสมเรื่องเล่าของคนขับรถ
khian_letters; Кхиан|Khian|เขียน; Лаймы|Laimue|ลายมือ; m; th; wang-phikun; Почтальон, знаю всех собак по именам|Postman, I know every dog by name|บุรุษไปรษณีย์ รู้ชื่อหมาทุกตัว
sofia_ceramics; София|Sofia|โซเฟีย; Рейес|Reyes|เรเยส; f; en,th; tha-samphao; Глина, огонь и немного удачи|Clay, fire and a little luck|ดิน ไฟ และโชคนิดหน่อย
bank_codes; Банк|Bank|แบงก์; Ситтхичай|Sitthichai|สิทธิชัย; m; th,en; rattanawari; Пишу программы у моря, песок в клавишах|I write code by the sea, sand in the keys|เขียนโปรแกรมริมทะเล ทรายเข้าคีย์บอร์ด
golf_taxi; Гольф|Golf|กอล์ฟ; Рэнглом|Raenglom|แรงลม; m; th,en; hat-muk; Такси. Ехать быстро или красиво?|Taxi. Shall we go fast or go pretty?|แท็กซี่ จะไปเร็วหรือไปสวย
lena_vet; Елена|Elena|เอเลน่า; Морозова|Morozova|โมโรโซวา; f; ru,en,th; hat-muk; Ветеринар, лечу и черепах|Vet, turtles included|สัตวแพทย์ รักษาเต่าด้วย
prasong_monk; Прасонг|Prasong|ประสงค์; Кхантидхам|Khantitham|ขันติธรรม; m; th; khlong-takhian-khot; Мету двор и стараюсь не думать о завтраке|I sweep the yard and try not to think of breakfast|กวาดลานวัด พยายามไม่คิดถึงอาหารเช้า
aom_runs; Аом|Aom|ออม; Вингрео|Wingreo|วิ่งเร็ว; f; th,en; rattanawari; Бегаю вдоль реки, догоняю лодки|I run along the river and race the boats|วิ่งริมแม่น้ำ แข่งกับเรือ
maxim_bikes; Максим|Maxim|แม็กซิม; Орлов|Orlov|ออร์ลอฟ; m; ru,en; hat-muk; Прокат байков и советов|Bikes and advice for rent|ให้เช่ามอเตอร์ไซค์และคำแนะนำ
yai_bun; Бун|Bun|บุญ; Кхаохом|Khaohom|ข้าวหอม; f; th; tha-phikun; Бабушка. Внук сказал, тут надо что-то написать|Grandmother. My grandson said to write something here|ยาย หลานบอกให้เขียนอะไรสักอย่าง
chuai_guide; Чуай|Chuai|ช่วย; Нампхай|Namphai|นำไพร; m; th,en,ru; bueng-bua-khiao; Вожу к водопадам и обратно|I take people to waterfalls and back|พาไปน้ำตกและพากลับ
helen_marsh; Хелен|Helen|เฮเลน; Марш|Marsh|มาร์ช; f; en; laem-insi; Учу птиц по голосам, путаю только двух|Learning birds by ear, only two still fool me|จำนกจากเสียง ยังสับสนอยู่สองชนิด
tum_cook; Тум|Tum|ตุ้ม; Крокхин|Krokhin|ครกหิน; f; th; hat-muk; Остро? Могу сделать не остро. Но не буду|Spicy? I could make it mild. I won't|เผ็ดไหม ทำไม่เผ็ดก็ได้ แต่ไม่ทำ
ivan_sail; Иван|Ivan|อีวาน; Белов|Belov|เบลอฟ; m; ru,en; ko-hoi; Жду ветра третий день, очень доволен|Third day waiting for wind, very happy|รอลมวันที่สาม มีความสุขมาก
som_school; Сом|Som|ส้ม; Кэуса|Kaeosa|แก้วสา; f; th; suan-yai-phloi; Директор школы на сорок учеников и одного кота|Head of a school with forty pupils and a cat|ครูใหญ่ นักเรียนสี่สิบคนกับแมวหนึ่งตัว
pueng_bees; Пын|Pueng|ผึ้ง; Дуангчан|Duangchan|ดวงจันทร์; f; th,en; khao-krarok; Пасека в лесу, говорите тише|Hives in the forest, please speak softly|เลี้ยงผึ้งในป่า พูดเบา ๆ หน่อย
nikita_drone; Никита|Nikita|นิกิต้า; Фёдоров|Fyodorov|ฟโยดอรอฟ; m; ru,en; rattanawari; Смотрю на провинцию сверху|I look at the province from above|มองจังหวัดจากข้างบน
chalong_shrimp; Чалонг|Chalong|ฉลอง; Тхакунг|Thakung|ท่ากุ้ง; m; th; tha-kung; Креветки, скидка тем, кто поёт|Shrimp, discount for singers|ขายกุ้ง ร้องเพลงได้ลดราคา
grace_lin; Грейс|Grace|เกรซ; Лин|Lin|หลิน; f; en,th; rattanawari; Архитектор, люблю старые ставни|Architect, fond of old shutters|สถาปนิก ชอบบานเกล็ดเก่า
samran_police; Самран|Samran|สำราญ; Тхангтронг|Thangtrong|ทางตรง; m; th; laem-insi; Дорожная полиция. Пристегнитесь, пожалуйста|Highway police. Seat belts, please|ตำรวจทางหลวง คาดเข็มขัดด้วยครับ
vera_textile; Вера|Vera|เวร่า; Ильина|Ilyina|อิลยินา; f; ru,en; tha-samphao; Крашу ткань манговыми листьями|I dye cloth with mango leaves|ย้อมผ้าด้วยใบมะม่วง
kaeo_stars; Кэу|Kaeo|แก้ว; Фасай|Fasai|ฟ้าใส; f; th,en; map-yang; Показываю Сатурн всем, кто не спит|I show Saturn to anyone awake|เปิดกล้องดูดาวเสาร์ให้คนนอนไม่หลับ
oleg_fuel; Олег|Oleg|โอเล็ก; Титов|Titov|ติตอฟ; m; ru,th; rattanawari; Дальнобойщик, пью чай на каждой заправке|Long-haul driver, a tea at every station|ขับรถบรรทุก แวะดื่มชาทุกปั๊ม
nui; Нуй|Nui|หนุ่ย; Рыансай|Rueansai|เรือนทราย; f; th,en,ru; hat-muk; Держу гостиницу на девять комнат и попугая|I run nine rooms and a parrot|ดูแลที่พักเก้าห้องกับนกแก้วหนึ่งตัว
liam_okeefe; Лиам|Liam|เลียม; О'Киф|O'Keefe|โอคีฟ; m; en; hat-muk; Играю на скрипке там, где не прогоняют|I play the fiddle where they let me|สีไวโอลินในที่ที่เขาไม่ไล่
prani_lotus; Прани|Prani|ปราณี; Буалуанг|Bualuang|บัวหลวง; f; th; bueng-bua-khiao; Лотосы оптом и по одному|Lotus, wholesale or one at a time|บัวขายส่งและขายทีละดอก
tan_build; Тан|Tan|ตาล; Санглек|Sanglek|ช่างเหล็ก; m; th; rattanawari; Сварка, ворота, терпеливые объяснения|Welding, gates, patient explanations|งานเชื่อม ประตูรั้ว และคำอธิบายใจเย็น
yulia_kids; Юлия|Yulia|ยูเลีย; Панова|Panova|ปาโนวา; f; ru,en; hat-muk; Мама троих, знаю все тенистые площадки|Mother of three, I know every shady playground|แม่ลูกสาม รู้จักสนามเด็กเล่นที่ร่มทุกที่
sanguan_rice; Сангуан|Sanguan|สงวน; Руангкхао|Ruangkhao|รวงข้าว; m; th; don-it; Рис, утки и прогноз погоды по колену|Rice, ducks and weather by my knee|นา เป็ด และพยากรณ์อากาศจากหัวเข่า
mira_novak; Мира|Mira|มีร่า; Новак|Novak|โนวัก; f; en,ru; rattanawari; Работаю из кофеен, оцениваю розетки|I work from cafes and rate the sockets|ทำงานตามร้านกาแฟ ให้คะแนนปลั๊กไฟ
pet_ducks; Пет|Pet|เป็ด; Тхунглом|Thunglom|ทุ่งลม; m; th; thung-phan-tan; Две тысячи уток, одна непослушная|Two thousand ducks, one of them difficult|เป็ดสองพันตัว ดื้อหนึ่งตัว
`;

/** They follow each other, and none of the strangers. */
const FRIENDS = ["nok", "anton", "nui", "emma"];
/**
 * Neither of these follows the other or anyone in FRIENDS, and no friend follows them, whatever
 * the draw says. Both lists are compared with the handle column of the table, so a renamed handle
 * has to be changed here too. A handle that matches no row raises no error and simply has no
 * effect.
 */
const STRANGERS = ["james", "ton"];
/** What somebody without a business sees can be tried as one of these. */
export const WITHOUT_BUSINESS: readonly string[] = ["nok", "anton", "emma", "james", "ton"];

/**
 * Works in two passes: the first turns each row into a person with nobody followed, the second
 * fills the follows, which needs the ids and languages of all the others to exist. All draws come
 * from the one chance passed in, in table order, so adding, removing or moving a row can change
 * whom the rest follow.
 */
export function makePeople(settlements: ReadonlySet<string>, draw: Chance): Person[] {
  // Turns the settlement column into a place id, so hat-muk becomes place:hat-muk. The settlements
  // must be known before the people are made, because their keys are what the column is checked
  // against.
  const home = (key: string) => {
    // A misspelt settlement stops the whole run here and names the key. Without this the person
    // would carry a placeId that points to no settlement, and the mistake would only show up
    // later, far from the table.
    if (!settlements.has(key)) throw new Error(`somebody lives in the unknown ${key}`);
    return `place:${key}`;
  };
  // The template text begins and ends with a line break. Without the trim the split would give an
  // empty first and last row, and each would be read as a person with no handle and no home.
  const people = PEOPLE.trim()
    .split("\n")
    .map((row): Person => {
      // The order of the columns is the contract between the table and this line. Everything after
      // the sixth semicolon is gathered into about and joined again below, so a person's own line
      // may contain semicolons, though the spaces around them are lost. The bars between the three
      // wordings are left in place here, since tri receives them whole.
      const [handle = "", first = "", last = "", gender, langs = "", place = "", ...about] = row
        .split(";")
        .map((part) => part.trim());
      // The first row gives id person:nok, langs ru, th and en, and placeId place:rattanawari.
      // Nothing here checks that handles are unique, and two equal ones would share an id. Any
      // gender other than f becomes m, and the language codes are taken as written, so a space
      // after a comma would make a code that matches nobody else's.
      return {
        id: `person:${handle}`,
        handle,
        firstName: tri(first),
        lastName: tri(last),
        gender: gender === "f" ? "f" : "m",
        langs: langs.split(",") as Lang[],
        about: tri(about.join(";")),
        placeId: home(place),
        follows: [],
      };
    });
  // People follow those they share a language with, neighbours more than others, and a few are known to all.
  for (const person of people) {
    // The filter leaves the person out, so nobody can follow themselves, and it makes a new list,
    // so the order of people stays that of the table. The shuffle decides the order in which
    // follows are stored; otherwise everybody's list would run in table order.
    const others = draw.shuffled(people.filter((p) => p !== person));
    // Each pair comes up twice, once from either side, with a draw of its own each time. Outside
    // the circle of friends, following is therefore one-sided unless both draws succeed.
    for (const other of others) {
      // One language in common is enough for the higher chance, and sharing more adds nothing. The
      // remaining 0.01 still lets a few ties cross the language gap: ek_garage speaks only th and
      // anton ru and en, so either follows the other with a chance of 1 in 100.
      const talk = person.langs.some((l) => other.langs.includes(l)) ? 0.1 : 0.01;
      const near = person.placeId === other.placeId ? 2 : 1;
      // Only the languages of the one being followed count here, which makes the chance lopsided.
      // mali_bakes follows nok with 0.1 * 2 * 2.4 = 0.48, while nok follows mali_bakes with 0.1 *
      // 2 * 1 = 0.2. With these factors 0.48 is the highest product possible, so it stays a proper
      // probability; raising one of them should keep it below 1.
      const known = other.langs.length === 3 ? 2.4 : 1;
      // The draw is made for every pair, even where the lists below settle the matter. That way
      // editing FRIENDS or STRANGERS does not shift the draws of the pairs that follow.
      const isDrawn = draw.next() < talk * near * known;
      const both = [person.handle, other.handle];
      // True only when both ends are in the list. As each friend has a turn as person, the tie is
      // made in both directions, and each of the four ends up following the other three.
      const areFriends = both.every((handle) => FRIENDS.includes(handle));
      // This is also true for two friends, which is why the condition below asks areFriends first.
      // For nok and james only areApart holds, so the tie is refused; for james and mali_bakes
      // neither holds, as mali_bakes is in no list, and the draw decides.
      const areApart = both.every((handle) => [...FRIENDS, ...STRANGERS].includes(handle));
      // Friends are added even when the draw failed, and pairs kept apart are dropped even when it
      // succeeded. What is stored is the id with its person: prefix, not the bare handle. Somebody
      // outside the friends may end with an empty list if no draw favours them.
      if (areFriends || (isDrawn && !areApart)) person.follows.push(other.id);
    }
  }
  return people;
}
