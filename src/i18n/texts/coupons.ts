import type { TextRows } from "./rows";

/** The driver's coupons and the code that is shown at the till. */
export const coupons = {
  cpn_title: {
    ru: "Мои купоны",
    en: "My coupons",
    th: "คูปองของฉัน",
    hy: "Իմ կուպոնները",
    az: "Kuponlarım",
  },
  cpn_none: {
    ru: "Активных купонов нет. Купон появится здесь, когда вы возьмёте его из рекламы в дороге.",
    en: "No active coupons. A coupon shows up here when you accept it from an ad on the road.",
    th: "ยังไม่มีคูปองที่ใช้ได้ คูปองจะอยู่ที่นี่เมื่อคุณกดรับจากโฆษณาระหว่างทาง",
    hy: "Գործող կուպոններ չկան։ Կուպոնը կհայտնվի այստեղ, երբ այն վերցնեք ճանապարհին ցուցադրված գովազդից։",
    az: "Aktiv kupon yoxdur. Yolda reklamdan kupon alanda o, burada görünəcək.",
  },
  // How long a coupon still holds: one of the next three, or "Expired".
  cpn_left_min: {
    ru: "осталось {n} мин",
    en: "{n} min left",
    th: "เหลือ {n} นาที",
    hy: "մնաց {n} ր",
    az: "{n} dəq qalıb",
  },
  cpn_left_h: {
    ru: "осталось {h} ч {m} мин",
    en: "{h} h {m} min left",
    th: "เหลือ {h} ชม. {m} นาที",
    hy: "մնաց {h} ժ {m} ր",
    az: "{h} saat {m} dəq qalıb",
  },
  // d: a date.
  cpn_until: {
    ru: "до {d}",
    en: "until {d}",
    th: "ถึง {d}",
    hy: "մինչև {d}",
    az: "son gün: {d}",
  },
  cpn_past: {
    ru: "Прошлые",
    en: "Past",
    th: "ที่ผ่านมา",
    hy: "Նախկինները",
    az: "Əvvəlkilər",
  },
  // What became of a coupon. The till shows "Redeemed" too.
  cpn_st_redeemed: {
    ru: "Погашен",
    en: "Redeemed",
    th: "ใช้แล้ว",
    hy: "Մարված է",
    az: "İstifadə edilib",
  },
  cpn_st_expired: {
    ru: "Истёк",
    en: "Expired",
    th: "หมดอายุแล้ว",
    hy: "Ժամկետանց է",
    az: "Vaxtı bitib",
  },
  cpn_st_dropped: {
    ru: "Вы отказались",
    en: "You declined it",
    th: "คุณคืนคูปองแล้ว",
    hy: "Դուք հրաժարվել եք",
    az: "İmtina etmisiniz",
  },
  cpn_no_code: {
    ru: "Кода этого купона ещё нет на телефоне. Откройте «Мои купоны», когда будет интернет, и он загрузится.",
    en: "The code for this coupon is not on the phone yet. Open My coupons when you are online and it will load.",
    th: "โค้ดของคูปองนี้ยังไม่อยู่ในเครื่อง เปิด “คูปองของฉัน” ตอนมีเน็ต แล้วโค้ดจะโหลดเอง",
    hy: "Այս կուպոնի կոդը դեռ հեռախոսում չէ։ Բացեք «Իմ կուպոնները», երբ ինտերնետ լինի, և այն կբեռնվի։",
    az: "Bu kuponun kodu hələ telefonda yoxdur. İnternet olanda “Kuponlarım” bölməsini açın, kod yüklənəcək.",
  },
  cpn_manual: {
    ru: "На кассе нет камеры? Продиктуйте этот код",
    en: "No camera at the till? Read out this code",
    th: "แคชเชียร์ไม่มีกล้อง? บอกโค้ดนี้ได้เลย",
    hy: "Դրամարկղում տեսախցիկ չկա՞։ Թելադրեք այս կոդը",
    az: "Kassada kamera yoxdur? Bu kodu deyin",
  },
  cpn_pts: {
    ru: "Оплатить баллами",
    en: "Pay with points",
    th: "จ่ายด้วยคะแนน",
    hy: "Վճարել միավորներով",
    az: "Xalla ödə",
  },
  cpn_pts_note: {
    ru: "На кассе увидят ваш баланс и смогут списать баллы в счёт чека, если место их принимает. Работает только с кодом на экране, но не с цифрами.",
    en: "The till will see your balance and can take part of the bill in points if the place accepts them. Works only with the on-screen code, not with the digits.",
    th: "แคชเชียร์จะเห็นยอดคะแนนของคุณ และหักคะแนนแทนเงินบางส่วนได้ถ้าร้านรับคะแนน ต้องสแกนโค้ดบนหน้าจอ ถ้าบอกเป็นตัวเลขจะใช้คะแนนไม่ได้",
    hy: "Դրամարկղում կտեսնեն ձեր մնացորդը և կկարողանան հաշվի մի մասն ընդունել միավորներով, եթե վայրը դրանք ընդունում է։ Գործում է միայն էկրանի կոդով, ոչ թե թվանշաններով։",
    az: "Kassada balansınızı görəcəklər və məkan xal qəbul edirsə, hesabın bir hissəsini xalla ala biləcəklər. Yalnız ekrandakı kodla işləyir, rəqəmlərlə yox.",
  },
  cpn_drop: {
    ru: "Отказаться от купона",
    en: "Decline the coupon",
    th: "คืนคูปองนี้",
    hy: "Հրաժարվել կուպոնից",
    az: "Kupondan imtina et",
  },
  // Beside it stands a button "Cancel".
  cpn_drop_yes: {
    ru: "Да, отказаться",
    en: "Yes, decline",
    th: "ใช่ คืนเลย",
    hy: "Այո, հրաժարվել",
    az: "Bəli, imtina et",
  },
  // v: "120 ฿".
  cpn_got_discount: {
    ru: "Скидка: {v}",
    en: "Discount: {v}",
    th: "ส่วนลด: {v}",
    hy: "Զեղչ՝ {v}",
    az: "Endirim: {v}",
  },
  cpn_got_pts_spent: {
    ru: "Списано баллов: {n}",
    en: "Points spent: {n}",
    th: "คะแนนที่ใช้: {n}",
    hy: "Ծախսված միավորներ՝ {n}",
    az: "Xərclənən xal: {n}",
  },
  cpn_got_pts_reward: {
    ru: "Начислено баллов: {n}",
    en: "Points earned: {n}",
    th: "คะแนนที่ได้รับ: {n}",
    hy: "Ստացված միավորներ՝ {n}",
    az: "Qazanılan xal: {n}",
  },
  cpn_accepted: {
    ru: "Купон ваш",
    en: "The coupon is yours",
    th: "รับคูปองแล้ว",
    hy: "Կուպոնը ձերն է",
    az: "Kupon sizindir",
  },
  cpn_err: {
    ru: "Не удалось взять купон, попробуйте ещё раз.",
    en: "Could not accept the coupon, please try again.",
    th: "รับคูปองไม่สำเร็จ ลองอีกครั้ง",
    hy: "Չհաջողվեց վերցնել կուպոնը, նորից փորձեք։",
    az: "Kuponu almaq alınmadı, yenidən cəhd edin.",
  },
  cpn_err_ended: {
    ru: "Эта акция закончилась.",
    en: "This offer has ended.",
    th: "โปรโมชันนี้จบแล้ว",
    hy: "Այս առաջարկն ավարտվել է։",
    az: "Bu təklif bitib.",
  },
  cpn_err_limit: {
    ru: "Купоны этой акции закончились.",
    en: "No coupons are left for this offer.",
    th: "คูปองของโปรโมชันนี้หมดแล้ว",
    hy: "Այս առաջարկի կուպոնները սպառվել են։",
    az: "Bu təklifin kuponları qurtarıb.",
  },
  // d: a date.
  cpn_err_again_after: {
    ru: "Снова взять этот купон можно {d}.",
    en: "You can take this coupon again on {d}.",
    th: "รับคูปองนี้ได้อีกครั้งวันที่ {d}",
    hy: "Այս կուպոնը կրկին կարող եք վերցնել {d}-ին։",
    az: "Bu kuponu yenidən ala biləcəyiniz tarix: {d}.",
  },
} satisfies TextRows;
