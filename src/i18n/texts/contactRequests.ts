import type { TextRows } from "./rows";

/** Contact requests between job seekers and businesses, and the profile of the other side. */
export const contactRequests = {
  hs_as_label: {
    ru: "От чьего имени запрос",
    en: "Request on behalf of",
    th: "ขอในนามของ",
  },
  hs_as_me: {
    ru: "От себя",
    en: "Myself",
    th: "ตัวฉันเอง",
  },
  // {f} lists what is missing: the following texts joined by commas.
  hs_err_profile: {
    ru: "Кандидат должен видеть, кто запрашивает контакты. Заполните в профиле: {f}.",
    en: "The candidate must see who is asking. Fill in your profile: {f}.",
    th: "ผู้สมัครต้องเห็นว่าใครเป็นคนขอ กรอกโปรไฟล์ให้ครบ: {f}",
  },
  hs_miss_first_name: {
    ru: "имя",
    en: "first name",
    th: "ชื่อ",
  },
  hs_miss_last_name: {
    ru: "фамилию",
    en: "last name",
    th: "นามสกุล",
  },
  hs_miss_photo: {
    ru: "фото",
    en: "photo",
    th: "รูปโปรไฟล์",
  },
  hs_miss_bio: {
    ru: "пару слов о себе",
    en: "a few words about yourself",
    th: "แนะนำตัวสั้นๆ",
  },
  hs_miss_business: {
    ru: "название компании (раздел «Бизнес»)",
    en: "company name (Business section)",
    th: "ชื่อบริษัท (ในส่วน “ธุรกิจ”)",
  },
  hs_fill_profile: {
    ru: "Заполнить профиль",
    en: "Fill in profile",
    th: "กรอกโปรไฟล์",
  },
  hs_fill_business: {
    ru: "Заполнить профиль бизнеса",
    en: "Fill in business profile",
    th: "กรอกโปรไฟล์ธุรกิจ",
  },
  // {d} is a date.
  hs_err_too_soon: {
    ru: "Кандидат уже ответил на этот запрос. Повторить его можно с {d}.",
    en: "The candidate has already answered this request. You can ask again from {d}.",
    th: "ผู้สมัครตอบคำขอนี้ไปแล้ว ขอใหม่ได้ตั้งแต่วันที่ {d}",
  },
  hs_err_daily_limit: {
    ru: "Запросов от частного лица в день может быть не больше {n}.",
    en: "A private person can send at most {n} requests a day.",
    th: "บุคคลทั่วไปส่งคำขอได้ไม่เกินวันละ {n} ครั้ง",
  },
  hs_err_not_recruiter: {
    ru: "Вы больше не рекрутер этой компании.",
    en: "Your recruiter role at this company was removed.",
    th: "คุณไม่ได้เป็นผู้สรรหาของบริษัทนี้แล้ว",
  },
  hs_err_self: {
    ru: "Нельзя запросить собственные контакты.",
    en: "You cannot request your own contacts.",
    th: "ขอข้อมูลติดต่อของตัวเองไม่ได้",
  },
  hs_err_login: {
    ru: "Войдите, чтобы запрашивать контакты.",
    en: "Sign in to request contacts.",
    th: "เข้าสู่ระบบเพื่อขอข้อมูลติดต่อ",
  },
  hs_err_net: {
    ru: "Не удалось отправить запрос, проверьте связь.",
    en: "Could not send the request, check your connection.",
    th: "ส่งคำขอไม่ได้ เช็กเน็ตแล้วลองอีกครั้ง",
  },

  hs_in_title: {
    ru: "Запросы ваших контактов",
    en: "Contact requests to you",
    th: "คำขอติดต่อถึงคุณ",
  },
  hs_in_wait: {
    ru: "Ждёт вашего ответа",
    en: "Waiting for your answer",
    th: "รอคำตอบจากคุณ",
  },
  hs_accept: {
    ru: "Принять",
    en: "Accept",
    th: "ยอมรับ",
  },
  hs_decline: {
    ru: "Отклонить",
    en: "Decline",
    th: "ปฏิเสธ",
  },
  hs_in_declined: {
    ru: "Запрос отклонён",
    en: "Request declined",
    th: "ปฏิเสธคำขอแล้ว",
  },
  hs_out_title: {
    ru: "Мои запросы",
    en: "My requests",
    th: "คำขอของฉัน",
  },
  hs_out_pending: {
    ru: "Ждём ответа",
    en: "Waiting for answer",
    th: "รอคำตอบ",
  },
  hs_out_accepted: {
    ru: "Контакт открыт, можно писать",
    en: "Contact open, you can write",
    th: "ติดต่อได้แล้ว ส่งข้อความได้เลย",
  },
  hs_out_rejected: {
    ru: "Запрос отклонён",
    en: "Declined",
    th: "ถูกปฏิเสธ",
  },
  // Stand for a person whose name is not known.
  hs_who_candidate: {
    ru: "Кандидат",
    en: "Candidate",
    th: "ผู้สมัคร",
  },
  hs_who_client: {
    ru: "Клиент",
    en: "Client",
    th: "ลูกค้า",
  },
  hs_who_specialist: {
    ru: "Специалист",
    en: "Specialist",
    th: "ผู้เชี่ยวชาญ",
  },

  // Whom a request comes from: {b} is a business, {n} a person.
  hs_from_business: {
    ru: "Компания «{b}»",
    en: "Company “{b}”",
    th: "บริษัท “{b}”",
  },
  hs_from_agency: {
    ru: "Кадровое агентство «{b}»",
    en: "Recruitment agency “{b}”",
    th: "บริษัทจัดหางาน “{b}”",
  },
  hs_from_private: {
    ru: "Частное лицо: {n}",
    en: "Private person: {n}",
    th: "บุคคลทั่วไป: {n}",
  },
  hs_from_private_anon: {
    ru: "Частное лицо",
    en: "Private person",
    th: "บุคคลทั่วไป",
  },
  hs_via_recruiter: {
    ru: "через рекрутера",
    en: "via a recruiter",
    th: "ผ่านผู้สรรหา",
  },
  hs_sender_since: {
    ru: "В приложении с {d}",
    en: "In the app since {d}",
    th: "ใช้แอปมาตั้งแต่ {d}",
  },
  hs_sender_open: {
    ru: "Подробнее об отправителе",
    en: "More about the sender",
    th: "ดูข้อมูลผู้ส่งเพิ่มเติม",
  },
  hs_block: {
    ru: "Заблокировать",
    en: "Block",
    th: "บล็อก",
  },
  hs_blocked: {
    ru: "Отправитель заблокирован, запросов от него больше не будет",
    en: "Blocked, no more requests from them",
    th: "บล็อกแล้ว จะไม่มีคำขอจากคนนี้อีก",
  },
  hs_err_blocked: {
    ru: "Вы заблокировали этого отправителя. Сначала разблокируйте его в сообщениях.",
    en: "You have blocked this sender. Unblock them in messages first.",
    th: "คุณบล็อกผู้ส่งคนนี้ไว้ เลิกบล็อกในหน้า “ข้อความ” ก่อน",
  },
  hs_reopen: {
    ru: "Снова открыть контакты",
    en: "Open contacts again",
    th: "เปิดข้อมูลติดต่ออีกครั้ง",
  },
  hs_reopened: {
    ru: "Контакты снова открыты",
    en: "Contacts are open again",
    th: "เปิดข้อมูลติดต่ออีกครั้งแล้ว",
  },

  hs_peer_open: {
    ru: "Профиль собеседника",
    en: "Profile of this person",
    th: "โปรไฟล์ของคนนี้",
  },
  hs_cand_open: {
    ru: "Профиль кандидата",
    en: "Candidate profile",
    th: "โปรไฟล์ผู้สมัคร",
  },
  hs_sender_title: {
    ru: "Кто запрашивает",
    en: "Who is asking",
    th: "ใครขอติดต่อ",
  },
  hs_cand_title: {
    ru: "Профиль кандидата",
    en: "Candidate profile",
    th: "โปรไฟล์ผู้สมัคร",
  },
  hs_peer_title: {
    ru: "Профиль",
    en: "Profile",
    th: "โปรไฟล์",
  },
  hs_sender_loading: {
    ru: "Загружаю профиль...",
    en: "Loading profile...",
    th: "กำลังโหลดโปรไฟล์...",
  },
  hs_sender_na: {
    ru: "Профиль пока недоступен.",
    en: "The profile is not available yet.",
    th: "ยังดูโปรไฟล์นี้ไม่ได้",
  },
  hs_sender_err: {
    ru: "Не удалось загрузить профиль, проверьте связь.",
    en: "Could not load the profile, check your connection.",
    th: "โหลดโปรไฟล์ไม่ได้ เช็กเน็ตแล้วลองอีกครั้ง",
  },
  hs_sender_recruiter_of: {
    ru: "Рекрутер компании «{b}»",
    en: "Recruiter at «{b}»",
    th: "ผู้สรรหาของ “{b}”",
  },
  hs_sender_company: {
    ru: "Компания",
    en: "Company",
    th: "บริษัท",
  },
  hs_sender_agency: {
    ru: "Кадровое агентство",
    en: "Recruitment agency",
    th: "บริษัทจัดหางาน",
  },
  hs_sender_page: {
    ru: "Открыть страницу",
    en: "Open page",
    th: "เปิดเพจ",
  },
  hs_cand_contacts: {
    ru: "Контакты",
    en: "Contacts",
    th: "ข้อมูลติดต่อ",
  },
  hs_cand_resume: {
    ru: "Резюме",
    en: "Resume",
    th: "เรซูเม่",
  },
  hs_cand_salary: {
    ru: "Желаемая зарплата: {n}",
    en: "Expected pay: {n}",
    th: "เงินเดือนที่ต้องการ: {n}",
  },
  hs_cand_exp: {
    ru: "Опыт",
    en: "Experience",
    th: "ประสบการณ์",
  },
  hs_cand_edu: {
    ru: "Образование",
    en: "Education",
    th: "การศึกษา",
  },
  hs_cand_ach: {
    ru: "Достижения",
    en: "Achievements",
    th: "ผลงาน",
  },
  hs_cand_cond: {
    ru: "Условия",
    en: "Conditions",
    th: "เงื่อนไข",
  },
} satisfies TextRows;
