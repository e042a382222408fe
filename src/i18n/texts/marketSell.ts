import type { TextRows } from "./rows";

/** The market as a seller meets it: the form, what can go wrong, the own listings and their buttons. */
export const marketSell = {
  mk_right_title: {
    ru: "Скоро вы сможете размещать объявления",
    en: "Listings will open for you soon",
    th: "อีกไม่นานคุณจะลงประกาศได้",
  },
  // {need} is the distance required in all, {n} what is left of it.
  mk_right_km: {
    ru: "Размещать объявления можно после {need} км с Trovik. Осталось {n} км. Смотреть объявления можно уже сейчас.",
    en: "You can post once you've driven {need} km with Trovik. {n} km to go. You can browse listings right now.",
    th: "ลงประกาศได้เมื่อขับกับ Trovik ครบ {need} กม. เหลืออีก {n} กม. ระหว่างนี้ดูประกาศได้เลย",
  },
  mk_edit_title: {
    ru: "Изменить объявление",
    en: "Edit listing",
    th: "แก้ไขประกาศ",
  },
  mk_photos: {
    ru: "Фото",
    en: "Photos",
    th: "รูปภาพ",
  },
  mk_ph_add: {
    ru: "Добавить",
    en: "Add",
    th: "เพิ่มรูป",
  },
  mk_ph_main: {
    ru: "Обложка",
    en: "Cover",
    th: "รูปปก",
  },
  mk_ph_retry: {
    ru: "Повторить",
    en: "Retry",
    th: "ลองใหม่",
  },
  mk_ph_del: {
    ru: "Удалить фото",
    en: "Remove photo",
    th: "ลบรูป",
  },
  mk_ph_hint: {
    ru: "Нажмите на фото, чтобы сделать его обложкой.",
    en: "Tap a photo to make it the cover.",
    th: "แตะรูปเพื่อตั้งเป็นรูปปก",
  },
  mk_cat: {
    ru: "Категория",
    en: "Category",
    th: "หมวด",
  },
  mk_title_f: {
    ru: "Название",
    en: "Title",
    th: "ชื่อประกาศ",
  },
  mk_title_ph: {
    ru: "Например: Toyota Vios 2018, один владелец",
    en: "For example: Toyota Vios 2018, one owner",
    th: "เช่น Toyota Vios 2018 มือเดียว",
  },
  mk_price_ph: {
    ru: "Сумма",
    en: "Amount",
    th: "จำนวนเงิน",
  },
  mk_descr: {
    ru: "Описание",
    en: "Description",
    th: "รายละเอียด",
  },
  mk_descr_ph: {
    ru: "Что важно знать покупателю",
    en: "What a buyer should know",
    th: "สิ่งที่ผู้ซื้อควรรู้",
  },
  mk_place: {
    ru: "Место",
    en: "Location",
    th: "ตำแหน่ง",
  },
  mk_place_none: {
    ru: "Место пока не указано.",
    en: "Location not set yet.",
    th: "ยังไม่ได้ระบุตำแหน่ง",
  },
  mk_place_saved: {
    ru: "Как указано в объявлении.",
    en: "As saved in the listing.",
    th: "ตามที่บันทึกไว้ในประกาศ",
  },
  mk_place_here: {
    ru: "Там, где вы сейчас.",
    en: "Where you are now.",
    th: "ตรงที่คุณอยู่ตอนนี้",
  },
  mk_place_note: {
    ru: "Покупатели видят примерный район, а не точный адрес.",
    en: "Buyers see an approximate area, not the exact address.",
    th: "ผู้ซื้อเห็นแค่บริเวณโดยประมาณ ไม่เห็นที่อยู่จริง",
  },
  mk_place_pick: {
    ru: "Выбрать на карте",
    en: "Choose on map",
    th: "เลือกบนแผนที่",
  },
  mk_publish: {
    ru: "Опубликовать",
    en: "Publish",
    th: "ลงประกาศ",
  },
  mk_save: {
    ru: "Сохранить",
    en: "Save",
    th: "บันทึก",
  },
  mk_sending: {
    ru: "Отправляю…",
    en: "Sending…",
    th: "กำลังส่ง…",
  },

  mk_err_photo_required: {
    ru: "Добавьте хотя бы одно фото.",
    en: "Add at least one photo.",
    th: "เพิ่มรูปอย่างน้อย 1 รูป",
  },
  mk_err_photos_wait: {
    ru: "Фото ещё загружаются, подождите немного.",
    en: "Photos are still uploading, please wait.",
    th: "กำลังอัปโหลดรูปอยู่ รอสักครู่",
  },
  mk_err_photos_failed: {
    ru: "Часть фото не загрузилась. Нажмите на отмеченное, чтобы повторить, или удалите его.",
    en: "Some photos failed to upload. Tap a marked one to retry or remove it.",
    th: "บางรูปอัปโหลดไม่สำเร็จ แตะรูปที่มีเครื่องหมายเพื่อลองใหม่ หรือลบออก",
  },
  mk_err_photos_max: {
    ru: "Больше {n} фото в объявление добавить нельзя.",
    en: "A listing can have up to {n} photos.",
    th: "ประกาศนี้ใส่ครบโควตา {n} รูปแล้ว",
  },
  mk_err_bad_photos: {
    ru: "Некоторые фото устарели. Удалите их и добавьте снова.",
    en: "Some photos have expired. Remove them and add again.",
    th: "รูปบางรูปหมดอายุแล้ว ลบออกแล้วเพิ่มใหม่",
  },
  mk_err_photo_taken: {
    ru: "Это фото уже есть в чужом объявлении. Снимите, пожалуйста, своё.",
    en: "This photo is already in someone else's listing. Please take your own.",
    th: "รูปนี้อยู่ในประกาศของคนอื่นแล้ว ใช้รูปที่คุณถ่ายเอง",
  },
  mk_err_quota: {
    ru: "Слишком много фото ждут публикации. Опубликуйте объявление или удалите часть фото.",
    en: "Too many photos are waiting. Publish the listing or remove some.",
    th: "มีรูปรออยู่มากเกินไป กดลงประกาศหรือลบรูปออกบ้าง",
  },
  mk_err_too_big: {
    ru: "Не удалось подготовить это фото. Выберите другое.",
    en: "This photo couldn't be prepared. Pick another one.",
    th: "เตรียมรูปนี้ไม่ได้ เลือกรูปอื่นแทน",
  },
  mk_err_bad_category: {
    ru: "Выберите категорию.",
    en: "Pick a category.",
    th: "เลือกหมวด",
  },
  mk_err_category_blocked: {
    ru: "Такое размещать нельзя.",
    en: "Items like this can't be listed.",
    th: "สินค้าแบบนี้ลงประกาศไม่ได้",
  },
  mk_err_bad_title: {
    ru: "Добавьте название, хотя бы три символа.",
    en: "Add a title, at least three characters.",
    th: "ใส่ชื่อประกาศอย่างน้อย 3 ตัวอักษร",
  },
  mk_err_bad_price: {
    ru: "Укажите цену числом или выберите «Бесплатно».",
    en: "Enter the price as a number or choose “Free”.",
    th: "ใส่ราคาเป็นตัวเลขหรือเลือก “ฟรี”",
  },
  mk_err_bad_cond: {
    ru: "Выберите состояние.",
    en: "Pick the condition.",
    th: "เลือกสภาพ",
  },
  // {f} is the name of a field, such as "Mileage".
  mk_err_attr_req: {
    ru: "Заполните поле «{f}».",
    en: "Please fill in “{f}”.",
    th: "กรอก “{f}” ด้วย",
  },
  mk_err_attr_bad: {
    ru: "Проверьте поле «{f}»: такое значение не подходит.",
    en: "Check “{f}”: this value doesn't fit.",
    th: "เช็ก “{f}” อีกครั้ง ค่านี้ใช้ไม่ได้",
  },
  mk_err_bad_location: {
    ru: "Укажите место на карте.",
    en: "Set the location on the map.",
    th: "ระบุตำแหน่งบนแผนที่",
  },
  mk_draft_kept: {
    ru: "Всё, что вы ввели, сохранено.",
    en: "Everything you've entered is kept.",
    th: "ข้อมูลที่กรอกไว้ยังอยู่ครบ",
  },
  mk_err_login: {
    ru: "Войдите, чтобы размещать объявления и сохранять понравившиеся.",
    en: "Sign in to post listings and save the ones you like.",
    th: "เข้าสู่ระบบเพื่อลงประกาศและบันทึกประกาศที่ชอบ",
  },
  mk_err_km: {
    ru: "Размещать объявления можно после первых поездок с Trovik. Осталось {n} км.",
    en: "You can post listings after your first trips with Trovik. {n} km to go.",
    th: "ลงประกาศได้หลังทริปแรกๆ กับ Trovik เหลืออีก {n} กม.",
  },
  mk_err_right: {
    ru: "Размещение объявлений для вашего аккаунта сейчас закрыто.",
    en: "Posting listings is currently closed for your account.",
    th: "ตอนนี้บัญชีของคุณลงประกาศไม่ได้",
  },
  mk_err_day_cap: {
    ru: "Лимит на сегодня исчерпан. Попробуйте завтра.",
    en: "You've reached today's limit. Try again tomorrow.",
    th: "วันนี้ครบจำนวนแล้ว ลองใหม่พรุ่งนี้",
  },
  // {n} may be missing.
  mk_err_live_cap: {
    ru: "Больше {n} активных объявлений размещать нельзя. Удалите одно или отметьте проданным.",
    en: "You already have {n} active listings. Remove one or mark it sold.",
    th: "คุณลงครบโควตา {n} ประกาศแล้ว ลบสักรายการหรือกด “ขายแล้ว”",
  },
  mk_err_renew_limit: {
    ru: "Это объявление больше нельзя продлить. Разместите его заново.",
    en: "This listing can't be extended any more. Please post it again.",
    th: "ประกาศนี้ต่ออายุไม่ได้แล้ว ลงประกาศใหม่ได้เลย",
  },
  mk_err_not_found: {
    ru: "Объявление не найдено или уже удалено.",
    en: "Listing not found or already removed.",
    th: "ไม่พบประกาศนี้หรือถูกลบไปแล้ว",
  },
  mk_err_bad_state: {
    ru: "Сейчас это сделать нельзя. Обновите страницу.",
    en: "This action isn't available now. Refresh the page.",
    th: "ตอนนี้ทำแบบนี้ไม่ได้ รีเฟรชหน้านี้ก่อน",
  },
  mk_err_hidden: {
    ru: "Объявление скрыто до проверки.",
    en: "The listing is hidden pending review.",
    th: "ประกาศนี้ถูกซ่อนไว้ระหว่างรอตรวจสอบ",
  },
  mk_err_own_listing: {
    ru: "Это ваше объявление.",
    en: "This is your own listing.",
    th: "นี่เป็นประกาศของคุณเอง",
  },
  mk_err_fav_cap: {
    ru: "В избранном больше нет места. Удалите что-нибудь старое.",
    en: "Your saved list is full. Remove some old ones.",
    th: "รายการที่บันทึกไว้เต็มแล้ว ลบรายการเก่าออกบ้าง",
  },
  mk_err_other: {
    ru: "Что-то пошло не так, попробуйте ещё раз.",
    en: "Something went wrong, please try again.",
    th: "มีปัญหานิดหน่อย ลองอีกครั้ง",
  },

  mk_mine_page: {
    ru: "Мои объявления",
    en: "My listings",
    th: "ประกาศของฉัน",
  },
  mk_mine_empty: {
    ru: "У вас пока нет объявлений.",
    en: "You have no listings yet.",
    th: "คุณยังไม่มีประกาศ",
  },
  // {d} is a day and a short month.
  mk_until: {
    ru: "Активно до {d}",
    en: "Live until {d}",
    th: "เผยแพร่ถึง {d}",
  },
  mk_hidden_note: {
    ru: "На это объявление пожаловались, оно скрыто до проверки.",
    en: "This listing was reported and is hidden pending review.",
    th: "ประกาศนี้ถูกรายงานและซ่อนไว้ระหว่างรอตรวจสอบ",
  },
  mk_edit: {
    ru: "Изменить",
    en: "Edit",
    th: "แก้ไข",
  },
  mk_reserve: {
    ru: "Бронь на сутки",
    en: "Reserve for a day",
    th: "ติดจอง 1 วัน",
  },
  mk_reserved_ok: {
    ru: "Забронировано. Через сутки объявление само вернётся в продажу.",
    en: "Reserved. It returns to sale by itself after a day.",
    th: "ติดจองแล้ว ครบ 1 วันจะกลับมาขายต่อเอง",
  },
  mk_unreserve: {
    ru: "Снять бронь",
    en: "Back on sale",
    th: "ยกเลิกการจอง",
  },
  mk_unreserved_ok: {
    ru: "Бронь снята, объявление снова активно.",
    en: "The listing is back on sale.",
    th: "ประกาศนี้กลับมาขายแล้ว",
  },
  mk_sold: {
    ru: "Продано",
    en: "Sold",
    th: "ขายแล้ว",
  },
  mk_sold_ok: {
    ru: "Отмечено как проданное. Поздравляем!",
    en: "Marked as sold. Congratulations!",
    th: "บันทึกว่าขายแล้ว ยินดีด้วย!",
  },
  mk_renew: {
    ru: "Продлить",
    en: "Extend",
    th: "ต่ออายุ",
  },
  mk_renew_ok: {
    ru: "Объявление продлено.",
    en: "The listing has been extended.",
    th: "ต่ออายุประกาศแล้ว",
  },
  mk_remove: {
    ru: "Удалить",
    en: "Remove",
    th: "ลบ",
  },
  mk_remove_q: {
    ru: "Удалить это объявление?",
    en: "Remove this listing?",
    th: "ลบประกาศนี้ไหม",
  },
  mk_remove_note: {
    ru: "Его больше никто не увидит, и восстановить его нельзя.",
    en: "Nobody will see it again, and it can't be restored.",
    th: "จะไม่มีใครเห็นประกาศนี้อีก และกู้คืนไม่ได้",
  },
  mk_cancel: {
    ru: "Отмена",
    en: "Cancel",
    th: "ยกเลิก",
  },
  mk_removed: {
    ru: "Объявление удалено.",
    en: "Listing removed.",
    th: "ลบประกาศแล้ว",
  },
} satisfies TextRows;
