import type { TextRows } from "./rows";

/** What the points open up (the standing) and the rewards for inviting friends. */
export const pointsAndInvites = {
  standing_title: {
    ru: "Что открывают баллы",
    en: "What your points unlock",
    th: "คะแนนปลดล็อกอะไรได้บ้าง",
  },
  standing_step: {
    ru: "Ваш уровень: {name}",
    en: "Your step: {name}",
    th: "ระดับของคุณ: {name}",
    hy: "Ձեր մակարդակը՝ {name}",
    az: "Səviyyəniz: {name}",
  },
  standing_points: {
    ru: "Баллы: {pts}",
    en: "Points: {pts}",
    th: "คะแนน: {pts}",
    hy: "Միավորներ՝ {pts}",
    az: "Xallar: {pts}",
  },
  // {left} is a list made of the needs below: "sign in first · 12.5 km to go".
  standing_next: {
    ru: "До уровня «{name}»: {left}",
    en: "To the step «{name}»: {left}",
    th: "ระดับต่อไป “{name}”: {left}",
    hy: "Մինչև «{name}» մակարդակը՝ {left}",
    az: "“{name}” səviyyəsinə qədər: {left}",
  },
  standing_need_login: {
    ru: "сначала войдите",
    en: "sign in first",
    th: "เข้าสู่ระบบก่อน",
    hy: "նախ մուտք գործեք",
    az: "əvvəlcə daxil olun",
  },
  standing_need_km: {
    ru: "ещё {km} км",
    en: "{km} km to go",
    th: "อีก {km} กม.",
    hy: "ևս {km} կմ",
    az: "daha {km} km",
  },
  standing_need_rep: {
    ru: "репутация: ещё {n}",
    en: "{n} more reputation",
    th: "ความน่าเชื่อถืออีก {n}",
    hy: "հեղինակություն՝ ևս {n}",
    az: "daha {n} nüfuz",
  },
  standing_need_step: {
    ru: "уровень «{name}»",
    en: "step «{name}»",
    th: "ระดับ “{name}”",
    hy: "«{name}» մակարդակ",
    az: "“{name}” səviyyəsi",
  },
  standing_manual: {
    ru: "выдаёт владелец",
    en: "granted by the owner",
    th: "เจ้าของแอปเป็นคนเปิดให้",
    hy: "տրամադրում է սեփականատերը",
    az: "tətbiqin sahibi verir",
  },
  // The mark of a capability that is open to this account.
  standing_open: {
    ru: "Открыто",
    en: "Open",
    th: "เปิดแล้ว",
    hy: "Բաց է",
    az: "Açıqdır",
  },
  standing_buy: {
    ru: "Открыть за {pts}",
    en: "Unlock for {pts}",
    th: "ปลดล็อกด้วย {pts} คะแนน",
    hy: "Բացել {pts} միավորով",
    az: "{pts} xala aç",
  },
  standing_hours: {
    ru: "на {h} ч",
    en: "for {h} h",
    th: "นาน {h} ชม.",
    hy: "{h} ժամով",
    az: "{h} saatlıq",
  },
  standing_short: {
    ru: "не хватает {n}",
    en: "{n} short",
    th: "ขาดอีก {n} คะแนน",
    hy: "պակասում է {n}",
    az: "{n} çatmır",
  },
  // The mark of a capability that is announced, and its note when this account already qualifies.
  standing_soon: {
    ru: "Скоро",
    en: "Soon",
    th: "เร็วๆ นี้",
    hy: "Շուտով",
    az: "Tezliklə",
  },
  standing_soon_ready: {
    ru: "откроется вам сразу",
    en: "yours as soon as it opens",
    th: "จะเปิดให้คุณทันที",
    hy: "ձեզ համար կբացվի անմիջապես",
    az: "sizə dərhal açılacaq",
  },
  standing_done: {
    ru: "Открыли",
    en: "Unlocked",
    th: "ปลดล็อกแล้ว",
  },
  standing_err: {
    ru: "Не удалось открыть, попробуйте ещё раз",
    en: "Could not unlock, try again",
    th: "ปลดล็อกไม่สำเร็จ ลองอีกครั้ง",
  },
  standing_err_load: {
    ru: "Не удалось загрузить",
    en: "Could not load",
    th: "โหลดไม่สำเร็จ",
    hy: "Չհաջողվեց բեռնել",
    az: "Yükləmək alınmadı",
  },
  standing_hint: {
    ru: "Баллы дают километры, сообщения о дороге и карточки мест. За деньги здесь ничего не продаётся.",
    en: "Points come from kilometres, road reports and place cards. Nothing here is paid with money.",
    th: "ได้คะแนนจากการขับรถ แจ้งเหตุบนถนน และเพิ่มข้อมูลสถานที่ ทุกอย่างที่นี่ไม่ต้องจ่ายเงิน",
    hy: "Միավորներ տալիս են կիլոմետրերը, ճանապարհային հաղորդումները և վայրերի քարտերը։ Այստեղ ոչնչի համար փող չի պահանջվում։",
    az: "Xalları kilometrlər, yol bildirişləri və məkan kartları gətirir. Burada heç nə pulla ödənilmir.",
  },

  // The friend's welcome gift: {d} days of the premium voice.
  referral_gift: {
    ru: "Другу сразу откроется премиум-голос на {d} дн.",
    en: "Your friend gets the premium voice for {d} days right away",
    th: "เพื่อนจะได้ใช้เสียงพรีเมียมทันที {d} วัน",
    hy: "Ձեր ընկերոջ համար անմիջապես կբացվի պրեմիում ձայնը {d} օրով",
    az: "Dostunuza premium səs dərhal {d} günlük açılır",
  },
  referral_earn: {
    ru: "Баллы за друга, который проедет {km} км: {pts}",
    en: "You get {pts} points once your friend drives {km} km",
    th: "คุณจะได้ {pts} คะแนน เมื่อเพื่อนขับครบ {km} กม.",
    hy: "Կստանաք {pts} միավոր, երբ ընկերն անցնի {km} կմ",
    az: "Dostunuz {km} km sürəndə siz {pts} xal alırsınız",
  },
  referral_gifted: {
    ru: "Награда достанется другу",
    en: "The reward goes to your friend",
    th: "รางวัลเป็นของเพื่อน",
  },
  referral_stats: {
    ru: "Приглашено: {n}",
    en: "Invited: {n}",
    th: "ชวนแล้ว: {n} คน",
  },
  // Friends who have driven the distance in referral_earn.
  referral_arrived: {
    ru: "Проехали нужное расстояние: {n}",
    en: "Reached the milestone: {n}",
    th: "ขับครบระยะแล้ว: {n} คน",
    hy: "Անցել են պահանջվող ճանապարհը՝ {n}",
    az: "Hədəfə çatanlar: {n}",
  },
  // A further reward for a number of invitations: {n} are missing, and it lasts {d} days.
  referral_unlock_left: {
    ru: "До награды на {d} дн. осталось пригласить: {n}",
    en: "Friends still to invite for a {d}-day reward: {n}",
    th: "ชวนเพื่อนอีก {n} คน รับรางวัลใช้ได้ {d} วัน",
    hy: "Մինչև {d}-օրյա պարգևը մնաց հրավիրել {n} ընկեր",
    az: "{d} günlük mükafata qalan dəvət: {n}",
  },
  referral_unlock_got: {
    ru: "Награда за приглашения получена",
    en: "You have earned the reward for inviting friends",
    th: "คุณได้รางวัลจากการชวนเพื่อนแล้ว",
    hy: "Հրավերների պարգևը ստացված է",
    az: "Dəvətlərə görə mükafatı aldınız",
  },
  invite_copied: {
    ru: "Ссылка скопирована",
    en: "Link copied",
    th: "คัดลอกลิงก์แล้ว",
  },
  invite_hint: {
    ru: "Trovik рассказывает, что вокруг, пока вы за рулём. Попробуйте по этой ссылке.",
    en: "Trovik tells you what is around while you drive. Try it from this link.",
    th: "Trovik เล่าให้ฟังว่ารอบตัวมีอะไรระหว่างที่คุณขับ ลองใช้จากลิงก์นี้",
  },
  invite_gift_title: {
    ru: "Подарок другу",
    en: "A gift for your friend",
    th: "ของขวัญให้เพื่อน",
  },
  invite_hint_gift: {
    ru: "Trovik рассказывает, что вокруг, пока вы за рулём. По этой ссылке вас ждёт подарок.",
    en: "Trovik tells you what is around while you drive. This link brings you a gift.",
    th: "Trovik เล่าให้ฟังว่ารอบตัวมีอะไรระหว่างที่คุณขับ ลิงก์นี้มีของขวัญให้คุณ",
  },
} satisfies TextRows;
