import type { TextRows } from "./rows";

/** Vacancies, specialists, the resume, and the sheets in which people apply and ask for contacts. */
export const jobs = {
  job_find_title: {
    ru: "💼 Поиск вакансий и работы",
    en: "💼 Find a job",
    th: "💼 หางาน",
  },
  job_find_ph: {
    ru: "Название должности, город или требования...",
    en: "Job title, town or requirements...",
    th: "ตำแหน่งงาน เมือง หรือคุณสมบัติ...",
  },
  job_load_err: {
    ru: "Не удалось загрузить список вакансий. Проверьте интернет-соединение.",
    en: "Could not load the vacancies. Check your internet connection.",
    th: "โหลดรายการตำแหน่งงานไม่ได้ ตรวจสอบอินเทอร์เน็ต",
  },
  job_retry: {
    ru: "🔄 Повторить попытку",
    en: "🔄 Try again",
    th: "🔄 ลองอีกครั้ง",
  },
  job_none: {
    ru: "Вакансии не найдены. Измените параметры поиска или посмотрите другие категории.",
    en: "No vacancies found. Change the search or look at other categories.",
    th: "ไม่พบตำแหน่งงาน ลองเปลี่ยนคำค้นหาหรือดูหมวดอื่น",
  },
  job_own: {
    ru: "🏢 Ваша вакансия",
    en: "🏢 Your vacancy",
    th: "🏢 ตำแหน่งงานของคุณ",
  },
  job_apply: {
    ru: "💼 Откликнуться",
    en: "💼 Apply",
    th: "💼 สมัครงาน",
  },
  job_pay_open: {
    ru: "Зарплата по договоренности",
    en: "Pay to be agreed",
    th: "ค่าจ้างตามตกลง",
  },

  // The page of a business, over the list of businesses. {n} is a count.
  bizcard_vacancies: {
    ru: "💼 Открытые вакансии ({n})",
    en: "💼 Open vacancies ({n})",
    th: "💼 ตำแหน่งงานว่าง ({n})",
  },
  bizcard_apply: {
    ru: "💼 Откликнуться на вакансию",
    en: "💼 Apply for this vacancy",
    th: "💼 สมัครตำแหน่งนี้",
  },
  bizcard_photos: {
    ru: "Фотогалерея ({n})",
    en: "Photos ({n})",
    th: "รูปภาพ ({n})",
  },
  bizcard_contact: {
    ru: "Связаться с компанией:",
    en: "Contact the company:",
    th: "ติดต่อบริษัท:",
  },
  bizcard_on_map: {
    ru: "📍 Показать на карте",
    en: "📍 Show on the map",
    th: "📍 ดูบนแผนที่",
  },

  spec_title: {
    ru: "🔍 Поиск специалистов (Анонимные анкеты)",
    en: "🔍 Find specialists (anonymous profiles)",
    th: "🔍 หาผู้เชี่ยวชาญ (โปรไฟล์ไม่ระบุชื่อ)",
  },
  spec_skill_ph: {
    ru: "Навык или должность (повар, Python, водитель...)",
    en: "Skill or job (cook, Python, driver...)",
    th: "ทักษะหรือตำแหน่ง (พ่อครัว, Python, คนขับ...)",
  },
  spec_city_ph: {
    ru: "Город (Пхукет...)",
    en: "Town (Phuket...)",
    th: "เมือง (ภูเก็ต...)",
  },
  spec_pay_ph: {
    ru: "ЗП от",
    en: "Pay from",
    th: "ค่าจ้างเริ่ม",
  },
  spec_filter: {
    ru: "Применить фильтры",
    en: "Apply filters",
    th: "ใช้ตัวกรอง",
  },
  spec_load_err: {
    ru: "Не удалось загрузить специалистов. Проверьте интернет-соединение.",
    en: "Could not load the specialists. Check your internet connection.",
    th: "โหลดรายชื่อผู้เชี่ยวชาญไม่ได้ ตรวจสอบอินเทอร์เน็ต",
  },
  spec_none: {
    ru: "Анонимные анкеты специалистов не найдены. Попробуйте изменить параметры поиска.",
    en: "No specialists found. Try another search.",
    th: "ไม่พบผู้เชี่ยวชาญ ลองเปลี่ยนคำค้นหา",
  },
  spec_anon: {
    ru: "Специалист (Анонимная анкета)",
    en: "Specialist (anonymous profile)",
    th: "ผู้เชี่ยวชาญ (ไม่ระบุชื่อ)",
  },
  spec_no_city: {
    ru: "Локация не указана",
    en: "No location given",
    th: "ไม่ได้ระบุที่อยู่",
  },
  // {n} is a sum.
  spec_pay: {
    ru: "от {n} / мес",
    en: "from {n} / month",
    th: "ตั้งแต่ {n} / เดือน",
  },
  spec_experience: {
    ru: "Опыт работы:",
    en: "Experience:",
    th: "ประสบการณ์:",
  },
  spec_education: {
    ru: "Образование:",
    en: "Education:",
    th: "การศึกษา:",
  },
  spec_own: {
    ru: "👤 Ваша анкета (так её видят работодатели)",
    en: "👤 Your profile (as employers see it)",
    th: "👤 โปรไฟล์ของคุณ (แบบที่นายจ้างเห็น)",
  },
  spec_opened: {
    ru: "✅ Контакты соискателя открыты:",
    en: "✅ The contacts are open to you:",
    th: "✅ เปิดข้อมูลติดต่อให้คุณแล้ว:",
  },
  spec_sent: {
    ru: "⏳ Запрос контактов отправлен",
    en: "⏳ Contact request sent",
    th: "⏳ ส่งคำขอข้อมูลติดต่อแล้ว",
  },
  spec_refused: {
    ru: "❌ Запрос контактов отклонен",
    en: "❌ Contact request declined",
    th: "❌ คำขอข้อมูลติดต่อถูกปฏิเสธ",
  },

  // The sheet in which an employer asks a specialist for contacts.
  ask_title: {
    ru: "Запрос контактов специалиста",
    en: "Ask a specialist for contacts",
    th: "ขอข้อมูลติดต่อผู้เชี่ยวชาญ",
  },
  ask_subtitle: {
    ru: "Двустороннее подтверждение (Анонимная анкета)",
    en: "Both sides have to agree (anonymous profile)",
    th: "ต้องยินยอมทั้งสองฝ่าย (โปรไฟล์ไม่ระบุชื่อ)",
  },
  // {text} is what the specialist wrote.
  ask_experience: {
    ru: "Опыт: {text}",
    en: "Experience: {text}",
    th: "ประสบการณ์: {text}",
  },
  ask_vacancy: {
    ru: "Прикрепить вакансию компании:",
    en: "Attach a vacancy of your company:",
    th: "แนบตำแหน่งงานของบริษัท:",
  },
  ask_vacancy_tip: {
    ru: "Совет: добавьте вакансии в профиле бизнеса, чтобы кандидат видел условия приглашения.",
    en: "Tip: add vacancies to your business profile, so that the candidate sees what you offer.",
    th: "เคล็ดลับ: เพิ่มตำแหน่งงานในโปรไฟล์ธุรกิจ ผู้สมัครจะได้เห็นเงื่อนไข",
  },
  ask_message: {
    ru: "Сообщение специалисту (опционально):",
    en: "Message to the specialist (optional):",
    th: "ข้อความถึงผู้เชี่ยวชาญ (ไม่บังคับ):",
  },
  ask_message_ph: {
    ru: "Здравствуйте! Предлагаем работу повара в нашем ресторане...",
    en: "Hello! We offer work as a cook in our restaurant...",
    th: "สวัสดีครับ เรามีงานพ่อครัวในร้านอาหารของเรา...",
  },
  ask_cancel: {
    ru: "Отмена",
    en: "Cancel",
    th: "ยกเลิก",
  },
  ask_send: {
    ru: "🤝 Отправить запрос",
    en: "🤝 Send request",
    th: "🤝 ส่งคำขอ",
  },
  ask_sending: {
    ru: "Отправка...",
    en: "Sending...",
    th: "กำลังส่ง...",
  },

  // The sheet in which a job seeker applies.
  apply_title: {
    ru: "Отклик на вакансию",
    en: "Apply for a vacancy",
    th: "สมัครงาน",
  },
  apply_subtitle: {
    ru: "Прямой запрос работодателю",
    en: "Straight to the employer",
    th: "ส่งตรงถึงนายจ้าง",
  },
  apply_message: {
    ru: "Сопроводительное сообщение",
    en: "Cover message",
    th: "ข้อความแนะนำตัว",
  },
  apply_message_ph: {
    ru: "Расскажите работодателю о своем опыте и готовности приступить...",
    en: "Tell the employer about your experience and when you can start...",
    th: "เล่าให้นายจ้างฟังถึงประสบการณ์และวันที่เริ่มงานได้...",
  },
  apply_privacy_title: {
    ru: "🔒 Защита приватности (Double Opt-In):",
    en: "🔒 Your privacy (double opt-in):",
    th: "🔒 ความเป็นส่วนตัว (ยินยอมสองฝ่าย):",
  },
  apply_privacy: {
    ru: "Ваш отклик передаёт сообщение и анонимное резюме. Личные контакты откроются работодателю только при взаимном согласии.",
    en: "The employer gets your message and an anonymous resume. Your contacts open only when both of you agree.",
    th: "นายจ้างจะได้รับข้อความและประวัติย่อแบบไม่ระบุชื่อ ข้อมูลติดต่อจะเปิดเมื่อยินยอมทั้งสองฝ่ายเท่านั้น",
  },
  apply_send: {
    ru: "💼 Отправить отклик",
    en: "💼 Send application",
    th: "💼 ส่งใบสมัคร",
  },
  apply_sent: {
    ru: "Отклик отправлен. Ответ придёт в «Сообщения».",
    en: "Application sent. The answer comes to Messages.",
    th: "ส่งใบสมัครแล้ว คำตอบจะมาที่ “ข้อความ”",
  },
  apply_err_self: {
    ru: "Вы не можете откликнуться на собственную вакансию",
    en: "You cannot apply for your own vacancy",
    th: "คุณสมัครตำแหน่งงานของตัวเองไม่ได้",
  },
  apply_err_login: {
    ru: "Для отклика необходимо войти в профиль",
    en: "Sign in to apply",
    th: "เข้าสู่ระบบก่อนสมัครงาน",
  },
  apply_err: {
    ru: "Ошибка при отправке отклика. Проверьте сеть",
    en: "Could not send the application. Check your connection",
    th: "ส่งใบสมัครไม่ได้ ตรวจสอบอินเทอร์เน็ต",
  },

  res_login: {
    ru: "Войдите, чтобы составить резюме и получать запросы работодателей.",
    en: "Sign in to write a resume and hear from employers.",
    th: "เข้าสู่ระบบเพื่อเขียนประวัติย่อและรับคำขอจากนายจ้าง",
  },
  res_title: {
    ru: "Моё резюме (поиск работы)",
    en: "My resume (looking for work)",
    th: "ประวัติย่อของฉัน (กำลังหางาน)",
  },
  res_experience: {
    ru: "Опыт работы",
    en: "Experience",
    th: "ประสบการณ์ทำงาน",
  },
  res_experience_ph: {
    ru: "Где и кем работали...",
    en: "Where you worked, and as what...",
    th: "เคยทำงานที่ไหน ตำแหน่งอะไร...",
  },
  res_education: {
    ru: "Образование",
    en: "Education",
    th: "การศึกษา",
  },
  res_education_ph: {
    ru: "Учебные заведения, курсы...",
    en: "Schools, courses...",
    th: "สถานศึกษา หลักสูตร...",
  },
  res_pay: {
    ru: "Минимальная зарплата",
    en: "Lowest pay",
    th: "ค่าจ้างขั้นต่ำ",
  },
  res_pay_ph: {
    ru: "Сумма в местной валюте",
    en: "Amount in the local currency",
    th: "จำนวนเงินในสกุลท้องถิ่น",
  },
  res_privacy: {
    ru: "Настройки приватности",
    en: "Privacy",
    th: "ความเป็นส่วนตัว",
  },
  res_open: {
    ru: "Открыто",
    en: "Open",
    th: "เปิดเผย",
  },
  res_hidden: {
    ru: "Анонимный профиль",
    en: "Anonymous profile",
    th: "ไม่ระบุชื่อ",
  },
  res_open_hint: {
    ru: "Имя и фото видны работодателям",
    en: "Employers see your name and photo",
    th: "นายจ้างเห็นชื่อและรูปของคุณ",
  },
  res_hidden_hint: {
    ru: "Скрыть имя и фото до моего подтверждения (Анонимный профиль)",
    en: "Hide my name and photo until I agree (anonymous profile)",
    th: "ซ่อนชื่อและรูปจนกว่าฉันจะยินยอม (ไม่ระบุชื่อ)",
  },
  res_saved: {
    ru: "Резюме сохранено",
    en: "Resume saved",
    th: "บันทึกประวัติย่อแล้ว",
  },

  // Requests for contacts, and answers to them. {n} is a count.
  res_in_title: {
    ru: "Запросы контактов от работодателей ({n})",
    en: "Employers who ask for your contacts ({n})",
    th: "นายจ้างที่ขอข้อมูลติดต่อ ({n})",
  },
  res_in_hint: {
    ru: "Работодатели видят ваше резюме и запрашивают прямое открытие контактов.",
    en: "Employers see your resume and ask you to open your contacts to them.",
    th: "นายจ้างเห็นประวัติย่อของคุณ และขอให้เปิดข้อมูลติดต่อ",
  },
  res_in_none: {
    ru: "Входящих запросов контактов пока нет.",
    en: "Nobody has asked for your contacts yet.",
    th: "ยังไม่มีใครขอข้อมูลติดต่อ",
  },
  res_for_vacancy: {
    ru: "Вакансия: {title}",
    en: "Vacancy: {title}",
    th: "ตำแหน่งงาน: {title}",
  },
  res_accept: {
    ru: "✅ Принять (Открыть контакты)",
    en: "✅ Accept (open my contacts)",
    th: "✅ ยอมรับ (เปิดข้อมูลติดต่อ)",
  },
  res_reject: {
    ru: "❌ Отклонить",
    en: "❌ Decline",
    th: "❌ ปฏิเสธ",
  },
  res_in_accepted: {
    ru: "✅ Запрос принят. Ваши контакты открыты работодателю.",
    en: "✅ Accepted. The employer sees your contacts.",
    th: "✅ ยอมรับแล้ว นายจ้างเห็นข้อมูลติดต่อของคุณ",
  },
  res_close: {
    ru: "🔒 Отозвать доступ к контактам",
    en: "🔒 Close my contacts again",
    th: "🔒 ปิดข้อมูลติดต่ออีกครั้ง",
  },
  res_in_rejected: {
    ru: "❌ Запрос контактов отклонен.",
    en: "❌ Contact request declined.",
    th: "❌ ปฏิเสธคำขอข้อมูลติดต่อแล้ว",
  },
  res_out_title: {
    ru: "Мои отклики и запросы ({n})",
    en: "My applications and requests ({n})",
    th: "ใบสมัครและคำขอของฉัน ({n})",
  },
  res_out_none: {
    ru: "Вы пока не подавали откликов. Ищите интересные вакансии во вкладке «Вакансии» в Каталоге.",
    en: "You have not applied anywhere yet. Look for work under “Vacancies” in the menu.",
    th: "คุณยังไม่ได้สมัครงาน ดูงานที่น่าสนใจได้ที่ “ตำแหน่งงานว่าง” ในเมนู",
  },
  res_asked: {
    ru: "Запрос контакта кандидата",
    en: "Request for a candidate’s contacts",
    th: "คำขอข้อมูลติดต่อผู้สมัคร",
  },
  res_vacancy: {
    ru: "Вакансия",
    en: "Vacancy",
    th: "ตำแหน่งงาน",
  },
  res_company: {
    ru: "Компания",
    en: "Company",
    th: "บริษัท",
  },
  res_candidate: {
    ru: "Кандидат",
    en: "Candidate",
    th: "ผู้สมัคร",
  },
  res_asked_wait: {
    ru: "⏳ Ждёт ответа кандидата",
    en: "⏳ Waiting for the candidate",
    th: "⏳ รอผู้สมัครตอบ",
  },
  res_applied_wait: {
    ru: "⏳ На рассмотрении работодателем",
    en: "⏳ The employer is looking at it",
    th: "⏳ นายจ้างกำลังพิจารณา",
  },
  res_asked_accepted: {
    ru: "✅ Кандидат принял запрос и открыл вам контакты.",
    en: "✅ The candidate agreed and opened their contacts to you.",
    th: "✅ ผู้สมัครยอมรับและเปิดข้อมูลติดต่อให้คุณ",
  },
  res_applied_accepted: {
    ru: "✅ Отклик принят. Ваши контакты открыты работодателю.",
    en: "✅ Accepted. The employer sees your contacts.",
    th: "✅ รับใบสมัครแล้ว นายจ้างเห็นข้อมูลติดต่อของคุณ",
  },
  res_asked_rejected: {
    ru: "❌ Кандидат отклонил или отозвал запрос. Повторить можно через 7 дней.",
    en: "❌ The candidate declined or closed the contacts. You can ask again after 7 days.",
    th: "❌ ผู้สมัครปฏิเสธหรือปิดข้อมูลติดต่อ ขอใหม่ได้หลัง 7 วัน",
  },
  res_applied_rejected: {
    ru: "❌ Отклик отклонен или отозван.",
    en: "❌ Declined or withdrawn.",
    th: "❌ ถูกปฏิเสธหรือถอนแล้ว",
  },
  res_asked_revoke: {
    ru: "🗑 Отозвать запрос",
    en: "🗑 Withdraw the request",
    th: "🗑 ถอนคำขอ",
  },
  res_applied_revoke: {
    ru: "🗑 Отозвать отклик",
    en: "🗑 Withdraw the application",
    th: "🗑 ถอนใบสมัคร",
  },
  res_revoked: {
    ru: "Доступ к контактам отозван",
    en: "The contacts are closed",
    th: "ปิดข้อมูลติดต่อแล้ว",
  },
  res_answer_err: {
    ru: "Не удалось обновить статус запроса",
    en: "Could not send your answer",
    th: "ส่งคำตอบไม่ได้",
  },
} satisfies TextRows;
