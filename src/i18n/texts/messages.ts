import type { TextRows } from "./rows";

/** Direct messages: the inbox, a conversation with its actions, and what can go wrong. */
export const messages = {
  // Also a small chip on the map.
  dm_title: {
    ru: "Сообщения",
    en: "Messages",
    th: "ข้อความ",
    hy: "Նամակներ",
    az: "Mesajlar",
  },
  dm_tab_chats: {
    ru: "Чаты",
    en: "Chats",
    th: "แชท",
    hy: "Զրույցներ",
    az: "Söhbətlər",
  },
  // A number may follow after " · ".
  dm_tab_requests: {
    ru: "Запросы",
    en: "Requests",
    th: "คำขอ",
    hy: "Հարցումներ",
    az: "Sorğular",
  },
  dm_empty_hint: {
    ru: "Здесь появятся ответы специалистов и запросы к вам.",
    en: "Replies from specialists and requests to you will appear here.",
    th: "คำตอบจากผู้เชี่ยวชาญและคำขอถึงคุณจะขึ้นที่นี่",
  },
  dm_empty_chats: {
    ru: "Чатов пока нет",
    en: "No chats yet",
    th: "ยังไม่มีแชท",
    hy: "Զրույցներ դեռ չկան",
    az: "Hələ söhbət yoxdur",
  },
  dm_empty_requests: {
    ru: "Запросов пока нет",
    en: "No requests yet",
    th: "ยังไม่มีคำขอ",
    hy: "Հարցումներ դեռ չկան",
    az: "Hələ sorğu yoxdur",
  },
  // Heading over conversations that strangers started and that wait for an answer.
  dm_req_title: {
    ru: "Первые сообщения",
    en: "First messages",
    th: "คนทักมาใหม่",
  },
  // In place of the last message: what the conversation's state is.
  dm_status_request: {
    ru: "Запрос",
    en: "Request",
    th: "คำขอ",
    hy: "Հարցում",
    az: "Sorğu",
  },
  dm_status_declined: {
    ru: "Отклонено",
    en: "Declined",
    th: "ปฏิเสธแล้ว",
    hy: "Մերժված է",
    az: "Rədd edilib",
  },
  dm_status_blocked: {
    ru: "Заблокировано",
    en: "Blocked",
    th: "บล็อกแล้ว",
    hy: "Արգելափակված է",
    az: "Bloklanıb",
  },
  dm_spec_start: {
    ru: "Контакты открыты. Начните разговор.",
    en: "Contact open. Write first.",
    th: "ติดต่อกันได้แล้ว ทักก่อนได้เลย",
  },
  // The button that starts a conversation, from a place, an event or a business.
  dm_write: {
    ru: "Написать",
    en: "Message",
    th: "ส่งข้อความ",
    hy: "Գրել",
    az: "Mesaj yaz",
  },

  inq_no: {
    ru: "Запрос № {no}",
    en: "Request No. {no}",
    th: "คำขอเลขที่ {no}",
    hy: "Հարցում № {no}",
    az: "Sorğu № {no}",
  },
  // Both dates follow the request's number after " · "; {date} is a date in figures.
  inq_until: {
    ru: "закроется {date}",
    en: "closes on {date}",
    th: "ปิดวันที่ {date}",
    hy: "կփակվի {date}-ին",
    az: "{date} tarixində bağlanır",
  },
  inq_closed_at: {
    ru: "закрыт {date}",
    en: "closed on {date}",
    th: "ปิดไปเมื่อวันที่ {date}",
    hy: "փակվել է {date}-ին",
    az: "{date} tarixində bağlanıb",
  },
  dm_block: {
    ru: "Заблокировать",
    en: "Block",
    th: "บล็อก",
    hy: "Արգելափակել",
    az: "Blokla",
  },
  dm_unblock: {
    ru: "Разблокировать",
    en: "Unblock",
    th: "เลิกบล็อก",
    hy: "Արգելաբացել",
    az: "Blokdan çıxar",
  },
  dm_hide: {
    ru: "Удалить чат",
    en: "Delete chat",
    th: "ลบแชท",
    hy: "Ջնջել զրույցը",
    az: "Söhbəti sil",
  },
  dm_hide_confirm: {
    ru: "Удалить этот чат? У собеседника он останется.",
    en: "Delete this chat? It stays visible to the other side.",
    th: "ลบแชทนี้ไหม อีกฝ่ายจะยังเห็นอยู่",
    hy: "Ջնջե՞լ այս զրույցը։ Զրուցակցի մոտ այն կմնա։",
    az: "Bu söhbət silinsin? Qarşı tərəfdə qalacaq.",
  },

  dm_placeholder: {
    ru: "Сообщение...",
    en: "Message...",
    th: "พิมพ์ข้อความ...",
    hy: "Նամակ...",
    az: "Mesaj...",
  },
  dm_send: {
    ru: "Отправить",
    en: "Send",
    th: "ส่ง",
    hy: "Ուղարկել",
    az: "Göndər",
  },
  dm_point: {
    ru: "Точка на карте",
    en: "Point on map",
    th: "จุดบนแผนที่",
    hy: "Կետ քարտեզի վրա",
    az: "Xəritədə nöqtə",
  },
  dm_point_here: {
    ru: "Где я сейчас",
    en: "My location",
    th: "ตำแหน่งของฉัน",
    hy: "Իմ տեղադրությունը",
    az: "Olduğum yer",
  },
  dm_point_place: {
    ru: "Это место",
    en: "This place",
    th: "สถานที่นี้",
    hy: "Այս վայրը",
    az: "Bu məkan",
  },
  // Small, under a message of one's own.
  dm_not_sent: {
    ru: "не отправлено",
    en: "not sent",
    th: "ยังไม่ได้ส่ง",
    hy: "չի ուղարկվել",
    az: "göndərilməyib",
  },
  dm_not_sent_closed: {
    ru: "Чат закрыт, не отправлено",
    en: "Chat is closed, not sent",
    th: "แชทปิดแล้ว ไม่ได้ส่ง",
  },
  dm_retry: {
    ru: "Повторить",
    en: "Retry",
    th: "ลองใหม่",
    hy: "Կրկնել",
    az: "Təkrarla",
  },
  dm_delete: {
    ru: "Удалить",
    en: "Delete",
    th: "ลบ",
    hy: "Ջնջել",
    az: "Sil",
  },
  // In place of a message that its author took back.
  dm_deleted: {
    ru: "Сообщение удалено",
    en: "Message deleted",
    th: "ลบข้อความแล้ว",
  },
  dm_report: {
    ru: "Пожаловаться",
    en: "Report",
    th: "รายงาน",
    hy: "Բողոքել",
    az: "Şikayət et",
  },
  dm_report_title: {
    ru: "Причина жалобы",
    en: "Reason for report",
    th: "เหตุผลที่รายงาน",
    hy: "Բողոքի պատճառը",
    az: "Şikayətin səbəbi",
  },
  dm_reason_spam: {
    ru: "Спам или реклама",
    en: "Spam or advertising",
    th: "สแปมหรือโฆษณา",
    hy: "Սպամ կամ գովազդ",
    az: "Spam və ya reklam",
  },
  dm_reason_abuse: {
    ru: "Оскорбления или угрозы",
    en: "Abuse or threats",
    th: "ด่าทอหรือข่มขู่",
    hy: "Վիրավորանք կամ սպառնալիք",
    az: "Təhqir və ya hədə",
  },
  dm_reason_other: {
    ru: "Другое",
    en: "Other",
    th: "อื่นๆ",
    hy: "Այլ",
    az: "Digər",
  },

  // Under a stranger's first message: reply and decline stand side by side.
  dm_accept: {
    ru: "Ответить",
    en: "Reply",
    th: "ตอบ",
    hy: "Պատասխանել",
    az: "Cavab ver",
  },
  dm_decline: {
    ru: "Отклонить",
    en: "Decline",
    th: "ปฏิเสธ",
    hy: "Մերժել",
    az: "Rədd et",
  },
  dm_closed_me: {
    ru: "Вы закрыли контакты для этого человека.",
    en: "You closed your contacts for this person.",
    th: "คุณปิดการติดต่อกับคนนี้แล้ว",
  },
  dm_closed_peer: {
    ru: "Собеседник закрыл контакты. Написать можно будет, когда он снова их откроет.",
    en: "The other person closed their contacts. You can write again once they reopen them.",
    th: "อีกฝ่ายปิดการติดต่อไว้ ถ้าเขาเปิดใหม่ คุณจะเขียนหาได้อีก",
  },

  dm_settings_accept: {
    ru: "Принимать сообщения",
    en: "Accept messages",
    th: "รับข้อความ",
    hy: "Ընդունել նամակներ",
    az: "Mesajları qəbul et",
  },

  dm_err: {
    ru: "Не получилось, попробуйте ещё раз.",
    en: "Could not do that, please try again.",
    th: "ทำไม่สำเร็จ ลองอีกครั้ง",
    hy: "Չստացվեց, նորից փորձեք։",
    az: "Alınmadı, yenidən cəhd edin.",
  },
  // The owner of a place, a business or a listing.
  dm_err_no_recipient: {
    ru: "Владелец не принимает сообщения.",
    en: "The owner does not accept messages.",
    th: "เจ้าของไม่รับข้อความ",
    hy: "Սեփականատերը նամակներ չի ընդունում։",
    az: "Sahibi mesaj qəbul etmir.",
  },
  dm_err_closed: {
    ru: "Этот чат закрыт.",
    en: "This chat is closed.",
    th: "แชทนี้ปิดแล้ว",
    hy: "Այս զրույցը փակված է։",
    az: "Bu söhbət bağlanıb.",
  },
  dm_err_disabled: {
    ru: "Личные сообщения в приложении отключены.",
    en: "Direct messages are turned off in the app.",
    th: "แอปปิดข้อความส่วนตัวอยู่",
    hy: "Հավելվածում անձնական նամակներն անջատված են։",
    az: "Tətbiqdə şəxsi mesajlar söndürülüb.",
  },
  dm_err_listing_closed: {
    ru: "Объявление уже неактивно, новый чат начать нельзя.",
    en: "This listing is no longer active, so a new chat can't be started.",
    th: "ประกาศนี้ปิดแล้ว เริ่มแชทใหม่ไม่ได้",
  },
  dm_err_request_limit: {
    ru: "Слишком много запросов без ответа, подождите.",
    en: "Too many pending requests, wait for a reply.",
    th: "มีคำขอที่รอคำตอบมากเกินไป รอให้ตอบก่อน",
    hy: "Չափազանց շատ հարցումներ դեռ պատասխան չունեն, սպասեք։",
    az: "Cavabsız sorğular həddən çoxdur, cavab gözləyin.",
  },
  dm_err_rate_threads: {
    ru: "Слишком много новых чатов, попробуйте позже.",
    en: "Too many new chats, try again later.",
    th: "เริ่มแชทใหม่มากเกินไป ไว้ลองใหม่ทีหลัง",
    hy: "Նոր զրույցները չափազանց շատ են, փորձեք ավելի ուշ։",
    az: "Yeni söhbətlər həddən çoxdur, sonra yenidən cəhd edin.",
  },
  dm_err_rate_msgs: {
    ru: "Слишком много сообщений подряд, чуть помедленнее.",
    en: "Too many messages in a row, slow down a bit.",
    th: "ส่งข้อความติดกันมากเกินไป ช้าลงหน่อย",
    hy: "Նամակները շատ արագ են իրար հաջորդում, մի փոքր դանդաղեք։",
    az: "Ardıcıl mesajlar həddən çoxdur, bir az yavaş.",
  },
} satisfies TextRows;
