import type { TextRows } from "./rows";

/** Photos and reviews on the place card, and the votes on reviews. */
export const placeReviews = {
  // The number of photos follows.
  ph_title: {
    ru: "Фото",
    en: "Photos",
    th: "รูปภาพ",
    hy: "Լուսանկարներ",
    az: "Şəkillər",
  },
  ph_none: {
    ru: "Фотографий пока нет.",
    en: "No photos yet.",
    th: "ยังไม่มีรูปภาพ",
    hy: "Լուսանկարներ դեռ չկան։",
    az: "Hələ şəkil yoxdur.",
  },
  // A small badge on the photo.
  ph_pending: {
    ru: "на проверке",
    en: "in review",
    th: "รอตรวจสอบ",
    hy: "ստուգվում է",
    az: "yoxlanılır",
  },
  // Read aloud by screen readers for the cross on a photo.
  ph_del: {
    ru: "Удалить фото",
    en: "Remove the photo",
    th: "ลบรูป",
    hy: "Ջնջել լուսանկարը",
    az: "Şəkli sil",
  },
  ph_add: {
    ru: "Добавить фото",
    en: "Add photos",
    th: "เพิ่มรูป",
    hy: "Ավելացնել նկար",
    az: "Şəkil əlavə et",
  },
  // Beside the button: how many more photos this person may add.
  ph_left: {
    ru: "ещё {n}",
    en: "{n} left",
    th: "เพิ่มได้อีก {n} รูป",
    hy: "մնում է {n}",
    az: "{n} qalıb",
  },
  ph_quota: {
    ru: "Можно не больше пяти фото одного места от одного человека.",
    en: "Five photos of one place from one person is the limit.",
    th: "หนึ่งคนเพิ่มรูปของแต่ละสถานที่ได้ไม่เกิน 5 รูป",
    hy: "Մեկ մարդը կարող է ավելացնել նույն վայրի առավելագույնը հինգ լուսանկար։",
    az: "Bir nəfər bir məkana ən çoxu beş şəkil əlavə edə bilər.",
  },
  // n: the photos taken, m: the photos chosen. Another message may follow.
  ph_trim: {
    ru: "Беру {n} из {m}: можно не больше пяти фото одного места от одного человека.",
    en: "Taking {n} of your {m}: five photos of one place from one person is the limit.",
    th: "ใช้ได้ {n} จาก {m} รูป หนึ่งคนเพิ่มรูปของแต่ละสถานที่ได้ไม่เกิน 5 รูป",
    hy: "Վերցնում ենք {m} լուսանկարից {n}-ը։ Նույն վայրի համար մեկ մարդուց առավելագույնը հինգն է։",
    az: "Seçdiyiniz {m} şəkildən {n} şəkil götürülür: bir nəfər bir məkana ən çoxu beş şəkil əlavə edə bilər.",
  },
  ph_uploading: {
    ru: "Отправляю фото…",
    en: "Sending the photos…",
    th: "กำลังส่งรูป…",
    hy: "Լուսանկարներն ուղարկվում են…",
    az: "Şəkillər göndərilir…",
  },
  ph_too_big: {
    ru: "Одно фото слишком большое, его не отправили.",
    en: "One photo is too large and was not sent.",
    th: "มีรูปที่ใหญ่เกินไป เลยไม่ได้ส่ง",
    hy: "Մի լուսանկարը չափազանց մեծ էր և չուղարկվեց։",
    az: "Bir şəkil çox böyükdür, göndərilmədi.",
  },
  // After a failed upload and after a failed removal.
  ph_err: {
    ru: "С фото что-то не получилось, попробуйте ещё раз.",
    en: "Something went wrong with the photo, try again.",
    th: "มีปัญหากับรูปภาพ ลองอีกครั้ง",
    hy: "Լուսանկարի հետ խնդիր առաջացավ, նորից փորձեք։",
    az: "Şəkillə nəsə alınmadı, yenidən cəhd edin.",
  },
  ph_sent: {
    ru: "Фото ушло на проверку. Когда его одобрят, придёт балл.",
    en: "The photo went to review. The point arrives once it is approved.",
    th: "ส่งรูปไปตรวจสอบแล้ว คะแนนจะเข้าเมื่อรูปผ่าน",
    hy: "Լուսանկարն ուղարկվեց ստուգման։ Միավորը կստանաք հաստատվելուց հետո։",
    az: "Şəkil yoxlamaya göndərildi. Təsdiqlənəndə xal gələcək.",
  },
  // The number of reviews follows.
  place_reviews: {
    ru: "Отзывы",
    en: "Reviews",
    th: "รีวิว",
    hy: "Կարծիքներ",
    az: "Rəylər",
  },
  place_no_reviews: {
    ru: "Отзывов пока нет.",
    en: "No reviews yet.",
    th: "ยังไม่มีรีวิว",
    hy: "Կարծիքներ դեռ չկան։",
    az: "Hələ rəy yoxdur.",
  },
  // Stands in place of the writer's name.
  place_review_mine: {
    ru: "Ваш отзыв",
    en: "Your review",
    th: "รีวิวของคุณ",
    hy: "Ձեր կարծիքը",
    az: "Sizin rəyiniz",
  },
  rv_useful: {
    ru: "Полезный отзыв",
    en: "Useful review",
    th: "รีวิวมีประโยชน์",
    hy: "Օգտակար կարծիք",
    az: "Faydalı rəy",
  },
  rv_useless: {
    ru: "Бесполезный отзыв",
    en: "Not useful",
    th: "ไม่มีประโยชน์",
    hy: "Օգտակար չէ",
    az: "Faydasız rəy",
  },
  rv_own: {
    ru: "Свой отзыв оценить нельзя.",
    en: "You cannot rate your own review.",
    th: "ให้คะแนนรีวิวของตัวเองไม่ได้",
    hy: "Սեփական կարծիքը գնահատել չի կարելի։",
    az: "Öz rəyinizi qiymətləndirə bilməzsiniz.",
  },
  rv_vote_err: {
    ru: "Оценка не сохранилась, попробуйте ещё раз.",
    en: "The vote did not go through, try again.",
    th: "โหวตไม่สำเร็จ ลองอีกครั้ง",
    hy: "Գնահատականը չպահպանվեց, նորից փորձեք։",
    az: "Qiymətləndirmə saxlanılmadı, yenidən cəhd edin.",
  },
  place_review_add: {
    ru: "Написать отзыв",
    en: "Write a review",
    th: "เขียนรีวิว",
    hy: "Գրել կարծիք",
    az: "Rəy yaz",
  },
  // need: the kilometres that open writing, left: those still to drive.
  place_right_km: {
    ru: "Писать о местах можно после {need} км в пути. Осталось {left} км.",
    en: "You can write about places after driving {need} km. {left} km to go.",
    th: "เขียนเกี่ยวกับสถานที่ได้เมื่อขับครบ {need} กม. เหลืออีก {left} กม.",
    hy: "Վայրերի մասին կարող եք գրել {need} կմ անցնելուց հետո։ Մնաց {left} կմ։",
    az: "Məkanlar haqqında {need} km yoldan sonra yaza bilərsiniz. {left} km qalıb.",
  },
  place_review_ph: {
    ru: "Как вам здесь? Что стоит знать другим водителям?",
    en: "How was it? What should other drivers know?",
    th: "ที่นี่เป็นยังไงบ้าง มีอะไรที่คนขับคนอื่นควรรู้",
    hy: "Ինչպե՞ս էր այստեղ։ Ի՞նչ պետք է իմանան մյուս վարորդները։",
    az: "Bura necə idi? Başqa sürücülər nəyi bilməlidir?",
  },
  place_review_send: {
    ru: "Отправить",
    en: "Send",
    th: "ส่ง",
    hy: "Ուղարկել",
    az: "Göndər",
  },
  // The points may follow in the same line.
  place_review_saved: {
    ru: "Спасибо, ваш отзыв сохранён.",
    en: "Thanks, your review is saved",
    th: "ขอบคุณ บันทึกรีวิวของคุณแล้ว",
    hy: "Շնորհակալություն, ձեր կարծիքը պահպանված է։",
    az: "Təşəkkürlər, rəyiniz saxlanıldı.",
  },
  place_review_awarded: {
    ru: "Баллы за отзыв: +{pts}",
    en: "+{pts} points for the review",
    th: "+{pts} คะแนนสำหรับรีวิว",
    hy: "+{pts} միավոր կարծիքի համար",
    az: "Rəyə görə +{pts} xal",
  },
  // No screen shows the rows from here on, so they have no Armenian and Azerbaijani.
  ph_before_save: {
    ru: "Фото можно добавить, когда карточка опубликована.",
    en: "You can add photos once the card is published.",
    th: "เพิ่มรูปได้หลังจากเผยแพร่ข้อมูลสถานที่แล้ว",
  },
  ph_chosen: {
    ru: "Выбрано фото: {n}",
    en: "Photos chosen: {n}",
    th: "เลือกรูปแล้ว {n} รูป",
  },
} satisfies TextRows;
