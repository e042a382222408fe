import type { TextRows } from "./rows";

/** The screen on which a business keeps its page, its vacancies and its requests for contacts. */
export const businessScreen = {
  biz_login: {
    ru: "Войдите, чтобы рассказать о своём бизнесе и искать сотрудников.",
    en: "Sign in to present your business and look for staff.",
    th: "เข้าสู่ระบบเพื่อแนะนำธุรกิจของคุณและหาพนักงาน",
  },

  // What the business says of itself.
  biz_badges: {
    ru: "Особенность и бейджи",
    en: "Features and badges",
    th: "จุดเด่นและป้าย",
  },
  biz_profile: {
    ru: "Профиль работодателя",
    en: "Employer profile",
    th: "โปรไฟล์นายจ้าง",
  },
  biz_nationality: {
    ru: "Гражданство владельца",
    en: "Owner’s nationality",
    th: "สัญชาติเจ้าของ",
  },
  biz_country: {
    ru: "Страна ведения бизнеса",
    en: "Country of business",
    th: "ประเทศที่ทำธุรกิจ",
  },
  biz_region_pick: {
    ru: "Выбрать регион...",
    en: "Choose a region...",
    th: "เลือกภูมิภาค...",
  },
  biz_region_back: {
    ru: "← Назад к регионам",
    en: "← Back to regions",
    th: "← กลับไปที่ภูมิภาค",
  },
  biz_type: {
    ru: "Вид бизнеса",
    en: "Type of business",
    th: "ประเภทธุรกิจ",
  },
  biz_type_ph: {
    ru: "Кафе, гостиница, прокат...",
    en: "Cafe, hotel, rental...",
    th: "คาเฟ่ โรงแรม ร้านเช่า...",
  },
  biz_name: {
    ru: "Название бизнеса",
    en: "Business name",
    th: "ชื่อธุรกิจ",
  },
  biz_name_ph: {
    ru: "Например, Отель Sunset...",
    en: "For example, Sunset Hotel...",
    th: "เช่น โรงแรม Sunset...",
  },
  biz_unnamed: {
    ru: "Название бизнеса не указано",
    en: "Business name not given",
    th: "ยังไม่ได้ระบุชื่อธุรกิจ",
  },
  biz_slug: {
    ru: "Адрес страницы (slug в онлайне)",
    en: "Page address (online slug)",
    th: "ที่อยู่หน้าเว็บ (slug)",
  },
  biz_city: {
    ru: "Город",
    en: "City",
    th: "เมือง",
  },
  biz_city_ph: {
    ru: "Город или курорт...",
    en: "City or resort...",
    th: "เมืองหรือแหล่งท่องเที่ยว...",
  },
  biz_address_ph: {
    ru: "Улица, дом...",
    en: "Street, house number...",
    th: "ถนน บ้านเลขที่...",
  },
  biz_where: {
    ru: "Регион / Город: {where}",
    en: "Region / City: {where}",
    th: "ภูมิภาค / เมือง: {where}",
  },
  biz_vacancies: {
    ru: "Открытые вакансии",
    en: "Open vacancies",
    th: "ตำแหน่งงานว่าง",
  },
  biz_vacancies_ph: {
    ru: "Перечислите через запятую (например: Повар, Официант...)",
    en: "Separate with commas (for example: Cook, Waiter...)",
    th: "คั่นด้วยจุลภาค (เช่น พ่อครัว, พนักงานเสิร์ฟ...)",
  },
  biz_contacts: {
    ru: "Способы связи",
    en: "Ways to reach you",
    th: "ช่องทางติดต่อ",
  },
  biz_whatsapp_ph: {
    ru: "+7 999 123 45 67 или номер",
    en: "+7 999 123 45 67 or a number",
    th: "+7 999 123 45 67 หรือหมายเลข",
  },
  biz_website: {
    ru: "Веб-сайт",
    en: "Website",
    th: "เว็บไซต์",
  },
  biz_verified: {
    ru: "Бизнес верифицирован (Уровень {n})",
    en: "Verified business (level {n})",
    th: "ธุรกิจที่ยืนยันแล้ว (ระดับ {n})",
  },
  biz_gallery: {
    ru: "Фотогалерея бизнеса",
    en: "Business photos",
    th: "รูปภาพของธุรกิจ",
  },
  biz_gallery_note: {
    ru: "Фотографии заведения, номеров, меню или товаров для клиентов:",
    en: "Show customers your place, rooms, menu or goods:",
    th: "ให้ลูกค้าเห็นร้าน ห้องพัก เมนู หรือสินค้าของคุณ:",
  },

  // Its public page.
  biz_page: {
    ru: "Публичная страница бизнеса в онлайне",
    en: "Your business’s public page",
    th: "หน้าเว็บสาธารณะของธุรกิจ",
  },
  biz_page_found: {
    ru: "Страница индексируется Google и Яндекс, содержит ваши контакты, координаты, часы работы, галерею и вакансии.",
    en: "People find this page through search engines. It shows your contacts, location, opening hours, photos and vacancies.",
    th: "ค้นเจอหน้านี้ได้ใน Google และเว็บค้นหาอื่น มีข้อมูลติดต่อ พิกัด เวลาทำการ รูปภาพ และตำแหน่งงานของคุณ",
  },
  biz_public: {
    ru: "Показывать страницу в онлайне",
    en: "Show the page online",
    th: "แสดงหน้านี้บนเว็บ",
  },
  biz_public_off: {
    ru: "Скрыть",
    en: "Hide",
    th: "ซ่อน",
  },
  biz_public_on: {
    ru: "Показывать",
    en: "Show",
    th: "แสดง",
  },
  biz_hidden: {
    ru: "Статус: скрыт из онлайна",
    en: "Status: Hidden from public",
    th: "สถานะ: ซ่อนจากสาธารณะ",
  },
  biz_news: {
    ru: "Новости бизнеса",
    en: "Business news",
    th: "ข่าวของธุรกิจ",
  },
  biz_news_write: {
    ru: "Опубликовать новость бизнеса...",
    en: "Post business news...",
    th: "โพสต์ข่าวของธุรกิจ...",
  },

  // Its vacancies, and the sheet to write one.
  vac_heading: {
    ru: "Вакансии и заказы компании",
    en: "Company vacancies and gigs",
    th: "ตำแหน่งงานและงานจ้างของบริษัท",
  },
  vac_none: {
    ru: "У вашей компании пока нет опубликованных вакансий. Нажмите «+ Добавить», чтобы создать вакансию или заказ для специалистов.",
    en: "Your company has no published vacancies yet. Tap “+ Add” to post a vacancy or a gig for specialists.",
    th: "บริษัทของคุณยังไม่ได้ลงประกาศงาน แตะ “+ เพิ่ม” เพื่อลงตำแหน่งงานหรืองานจ้างสำหรับผู้เชี่ยวชาญ",
  },
  vac_edit: {
    ru: "Редактировать вакансию",
    en: "Edit the vacancy",
    th: "แก้ไขตำแหน่งงาน",
  },
  vac_delete: {
    ru: "Удалить вакансию",
    en: "Delete the vacancy",
    th: "ลบตำแหน่งงาน",
  },
  vac_saved: {
    ru: "Вакансия сохранена",
    en: "Vacancy saved",
    th: "บันทึกตำแหน่งงานแล้ว",
  },
  vac_deleted: {
    ru: "Вакансия удалена",
    en: "Vacancy deleted",
    th: "ลบตำแหน่งงานแล้ว",
  },
  vac_err: {
    ru: "Ошибка сохранения вакансии: {why}",
    en: "Could not save the vacancy: {why}",
    th: "บันทึกตำแหน่งงานไม่ได้: {why}",
  },
  vac_err_net: {
    ru: "Не удалось сохранить вакансию. Проверьте соединение.",
    en: "Could not save the vacancy. Check your connection.",
    th: "บันทึกตำแหน่งงานไม่ได้ ตรวจสอบอินเทอร์เน็ต",
  },
  vac_status: {
    ru: "Статус вакансии",
    en: "Vacancy status",
    th: "สถานะตำแหน่งงาน",
  },
  vac_active: {
    ru: "Активна",
    en: "Open",
    th: "เปิดรับ",
  },
  vac_closed: {
    ru: "Закрыта",
    en: "Closed",
    th: "ปิดรับแล้ว",
  },
  vac_schedule_is: {
    ru: "График: {text}",
    en: "Schedule: {text}",
    th: "เวลางาน: {text}",
  },
  vac_count: {
    ru: "Открытые вакансии и заказы ({n})",
    en: "Open vacancies and gigs ({n})",
    th: "ตำแหน่งงานและงานจ้างที่เปิดรับ ({n})",
  },
  vac_new: {
    ru: "Новая вакансия / заказ",
    en: "New vacancy / gig",
    th: "ตำแหน่งงาน / งานจ้างใหม่",
  },
  vac_publish: {
    ru: "Опубликовать вакансию",
    en: "Publish the vacancy",
    th: "ลงประกาศงาน",
  },
  vac_save: {
    ru: "Сохранить изменения",
    en: "Save changes",
    th: "บันทึกการแก้ไข",
  },
  vac_name: {
    ru: "Название вакансии / заказа *",
    en: "Title of the vacancy / gig *",
    th: "ชื่อตำแหน่งงาน / งานจ้าง *",
  },
  vac_name_ph: {
    ru: "Например: Администратор отеля, Повар...",
    en: "For example: Hotel receptionist, Cook...",
    th: "เช่น พนักงานต้อนรับโรงแรม พ่อครัว...",
  },
  vac_type: {
    ru: "Тип занятости",
    en: "Employment type",
    th: "ประเภทการจ้าง",
  },
  vac_pay: {
    ru: "Зарплата / Оплата",
    en: "Salary / Pay",
    th: "เงินเดือน / ค่าจ้าง",
  },
  vac_pay_from: {
    ru: "От",
    en: "From",
    th: "ตั้งแต่",
  },
  vac_pay_to: {
    ru: "До",
    en: "Up to",
    th: "ไม่เกิน",
  },
  // Either may stand alone, or both after each other; the currency follows.
  vac_from: {
    ru: "от {n}",
    en: "from {n}",
    th: "ตั้งแต่ {n}",
  },
  vac_to: {
    ru: "до {n}",
    en: "up to {n}",
    th: "ถึง {n}",
  },
  vac_currency: {
    ru: "Валюта",
    en: "Currency",
    th: "สกุลเงิน",
  },
  vac_schedule: {
    ru: "График / Условия (напр. 5/2, На месте, Жильё предоставляется)",
    en: "Schedule / Terms (e.g. 5 days a week, on site, housing provided)",
    th: "เวลางาน / เงื่อนไข (เช่น สัปดาห์ละ 5 วัน ทำที่ร้าน มีที่พักให้)",
  },
  vac_schedule_ph: {
    ru: "5/2, смены по 8 ч, проживание...",
    en: "5 days a week, 8-hour shifts, housing...",
    th: "สัปดาห์ละ 5 วัน กะละ 8 ชม. ที่พัก...",
  },

  // A comma stands between the skills in every language: the list is taken apart at it.
  vac_skills: {
    ru: "Требуемые навыки (через запятую)",
    en: "Required skills (separated by commas)",
    th: "ทักษะที่ต้องการ (คั่นด้วยจุลภาค)",
  },
  vac_skills_ph: {
    ru: "Английский B2, Опыт работы в отелях, Права кат. B",
    en: "English B2, Driving licence",
    th: "ภาษาอังกฤษ B2, ใบขับขี่รถยนต์",
  },
  vac_descr: {
    ru: "Описание и требования",
    en: "Description and requirements",
    th: "รายละเอียดและคุณสมบัติ",
  },
  vac_descr_ph: {
    ru: "Подробное описание обязанностей и условий...",
    en: "Duties and terms in detail...",
    th: "หน้าที่และเงื่อนไขโดยละเอียด...",
  },
  vac_city: {
    ru: "Локация / Город",
    en: "Location / City",
    th: "สถานที่ / เมือง",
  },
  vac_city_ph: {
    ru: "Пхукет, Дубай, Москва...",
    en: "Phuket, Dubai, Moscow...",
    th: "ภูเก็ต ดูไบ มอสโก...",
  },

  // Who applied for a vacancy, and whom the business asked for contacts.
  bizreq_title: {
    ru: "🤝 Запросы контактов и Отклики ({n})",
    en: "🤝 Contact requests and applications ({n})",
    th: "🤝 คำขอข้อมูลติดต่อและใบสมัคร ({n})",
  },
  bizreq_none: {
    ru: "Запросов контактов и откликов пока нет. Ищите специалистов во вкладке «Специалисты» или публикуйте вакансии.",
    en: "No contact requests or applications yet. Look for people in the “Specialists” tab or post vacancies.",
    th: "ยังไม่มีคำขอข้อมูลติดต่อหรือใบสมัคร ลองหาคนในแท็บ “ผู้เชี่ยวชาญ” หรือลงประกาศงาน",
  },
  bizreq_accepted: {
    ru: "Контакты соискателю открыты",
    en: "Contacts opened to the applicant",
    th: "เปิดข้อมูลติดต่อให้ผู้สมัครแล้ว",
  },
  bizreq_declined: {
    ru: "Запрос отклонен",
    en: "Request declined",
    th: "ปฏิเสธคำขอแล้ว",
  },
  bizreq_in: {
    ru: "📥 Отклик на: {title}",
    en: "📥 Application for: {title}",
    th: "📥 ใบสมัครตำแหน่ง: {title}",
  },
  bizreq_in_contacts: {
    ru: "✅ Контакты кандидата открыты:",
    en: "✅ The candidate’s contacts are open:",
    th: "✅ เปิดข้อมูลติดต่อของผู้สมัครแล้ว:",
  },
  bizreq_in_open: {
    ru: "Соискатель открыл доступ к контактам",
    en: "The applicant opened their contacts",
    th: "ผู้สมัครเปิดข้อมูลติดต่อแล้ว",
  },
  bizreq_in_declined: {
    ru: "❌ Отклик отклонен",
    en: "❌ Application declined",
    th: "❌ ปฏิเสธใบสมัครแล้ว",
  },
  bizreq_out: {
    ru: "📤 Запрос контактов специалиста",
    en: "📤 Request for a specialist’s contacts",
    th: "📤 คำขอข้อมูลติดต่อผู้เชี่ยวชาญ",
  },
  bizreq_out_vacancy: {
    ru: "Прикрепленная вакансия: {title}",
    en: "Attached vacancy: {title}",
    th: "ตำแหน่งงานที่แนบ: {title}",
  },
  bizreq_out_contacts: {
    ru: "✅ {name} открыл контакты:",
    en: "✅ {name} opened their contacts:",
    th: "✅ {name} เปิดข้อมูลติดต่อแล้ว:",
  },

  // Stands for the name in the text above.
  bizreq_out_unnamed: {
    ru: "Соискатель",
    en: "The candidate",
    th: "ผู้สมัคร",
  },
  bizreq_out_waits: {
    ru: "⏳ Ожидает подтверждения от соискателя",
    en: "⏳ Waiting for the candidate to agree",
    th: "⏳ รอผู้สมัครยินยอม",
  },
  bizreq_out_declined: {
    ru: "❌ Запрос отклонен соискателем",
    en: "❌ The candidate declined the request",
    th: "❌ ผู้สมัครปฏิเสธคำขอ",
  },
} as const satisfies TextRows;
