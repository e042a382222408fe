// What the sponsor's clips say, in the order in which the server holds them. The stand-in server speaks them from here.

interface SponsorText {
  /**
   * The words exactly as spoken. Changing them calls for a new clip as well, or the text and the
   * voice part ways.
   */
  text: string;
  /** Who speaks it. */
  gender: "f" | "m";
}

/**
 * The voice follows from the position: index 0 is "f", 1 is "m", and so on to 7, which is "m". A
 * text put in or taken out in the middle therefore swaps the voice of every text after it. Each
 * language starts at 0 again, so the same position has the same voice in all of them.
 */
const spoken = (texts: readonly string[]): readonly SponsorText[] =>
  texts.map((text, n) => ({ text, gender: n % 2 === 0 ? "f" : "m" }));

/**
 * The languages run in parallel: a position holds the same message in each, eight in all.
 * `nextSponsor` finds its text by position in `sponsorTexts.json` and asks the server for the clip
 * with the same index, so an order changed in one place alone would show one text while another is
 * heard. Its turn wraps around at the number of texts: with eight, a stored 7 becomes 0 and the
 * clip played has index 7. The type says nothing of the length, so a text missing in one language
 * raises no type error.
 */
export const SPONSOR_TEXTS = {
  ru: spoken([
    "Ostrel: мобильный интернет для поездок. Он включается прямо в телефоне, и искать киоск с сим-картами больше не нужно.",
    "Ostrel работает в дороге так же, как дома: карта открыта, сообщения приходят, а ваш прежний номер остаётся с вами.",
    "Ostrel подключает телефон к местной сети ещё до того, как вы забрали багаж. Приземлились, и сразу на связи.",
    "Ostrel считает только то, что вы потратили. Остаток видно в телефоне, и счёт после отпуска никого не удивит.",
    "Ostrel: один тариф на несколько стран. Пересекли границу, и интернет продолжает работать, менять ничего не надо.",
    "Ostrel делится интернетом со всей машиной: пока вы ведёте, пассажиры смотрят фильмы и выбирают, где поужинать.",
    "Ostrel сам выбирает сеть, которая в этом месте сильнее. За городом и у моря это заметнее всего.",
    "Ostrel подключается за пару минут: выберите страну, наведите камеру на код, и можно ехать дальше.",
  ]),
  en: spoken([
    "Ostrel is mobile internet for your travels. It switches on right in your phone, so there is no shop to find and no SIM card to swap.",
    "Ostrel works on the road just as it does at home: the map stays open, messages come in, and your own number stays with you.",
    "Ostrel connects your phone to a local network before your luggage arrives. You land, and you are online.",
    "Ostrel counts only what you use. Your phone shows what is left, so no bill will surprise you after the holiday.",
    "Ostrel covers several countries with one plan. You cross the border, and the internet simply goes on working.",
    "Ostrel shares its connection with the whole car: while you drive, your passengers watch films and choose a place for dinner.",
    "Ostrel picks whichever network is stronger where you are. Out of town and by the sea you will notice the difference.",
    "Ostrel takes two minutes to set up: choose a country, point your camera at the code, and drive on.",
  ]),
  th: spoken([
    "Ostrel อินเทอร์เน็ตมือถือสำหรับการเดินทาง เปิดใช้ได้เลยในโทรศัพท์ของคุณ ไม่ต้องหาร้าน ไม่ต้องเปลี่ยนซิมการ์ด",
    "Ostrel ใช้งานบนถนนได้เหมือนอยู่ที่บ้าน แผนที่เปิดอยู่ตลอด ข้อความเข้าครบ และเบอร์เดิมของคุณยังอยู่กับคุณ",
    "Ostrel เชื่อมต่อโทรศัพท์กับเครือข่ายท้องถิ่นก่อนที่กระเป๋าของคุณจะมาถึง เครื่องลงปุ๊บ ออนไลน์ได้ทันที",
    "Ostrel คิดเงินเฉพาะส่วนที่คุณใช้ ดูยอดคงเหลือได้ในโทรศัพท์ กลับจากเที่ยวแล้วไม่ต้องตกใจกับค่าใช้จ่าย",
    "Ostrel แพ็กเกจเดียวใช้ได้หลายประเทศ ข้ามพรมแดนแล้วอินเทอร์เน็ตก็ยังใช้ต่อได้ ไม่ต้องตั้งค่าอะไรใหม่",
    "Ostrel แบ่งอินเทอร์เน็ตให้ทั้งรถ ระหว่างที่คุณขับ ผู้โดยสารดูหนังและเลือกร้านอาหารเย็นได้สบาย",
    "Ostrel เลือกเครือข่ายที่สัญญาณแรงกว่าให้เอง ยิ่งออกนอกเมืองหรืออยู่ริมทะเล ยิ่งเห็นความต่าง",
    "Ostrel เริ่มใช้ได้ในสองนาที เลือกประเทศ ส่องกล้องไปที่โค้ด แล้วขับต่อได้เลย",
  ]),
} as const;
