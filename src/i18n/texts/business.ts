import type { TextRows } from "./rows";

/** The business screen, its card on the map, its recruiters and the invitation to become one. */
export const business = {
  biz_title: {
    ru: "Мой бизнес",
    en: "My Business",
    th: "ธุรกิจของฉัน",
    hy: "Իմ բիզնեսը",
    az: "Mənim biznesim",
  },
  biz_card_promo_hint: {
    ru: "У вас своё заведение, услуги или прокат? Создайте карточку бизнеса, чтобы клиенты нашли вас на карте.",
    en: "Do you have a venue, services, or rental business? Create a business card so customers can find you on the map.",
    th: "มีร้าน บริการ หรือธุรกิจให้เช่าไหม สร้างโปรไฟล์ธุรกิจให้ลูกค้าหาคุณเจอบนแผนที่",
    hy: "Ունե՞ք հաստատություն, ծառայություններ կամ վարձույթ։ Ստեղծեք բիզնեսի քարտ, որ հաճախորդները գտնեն ձեզ քարտեզի վրա։",
    az: "Məkanınız, xidmətiniz və ya icarə biznesiniz var? Biznes kartı yaradın ki, müştərilər sizi xəritədə tapsın.",
  },
  biz_card_create: {
    ru: "Создать карточку бизнеса",
    en: "Create business card",
    th: "สร้างโปรไฟล์ธุรกิจ",
    hy: "Ստեղծել բիզնեսի քարտ",
    az: "Biznes kartı yarat",
  },
  biz_card_edit: {
    ru: "Изменить карточку бизнеса",
    en: "Edit business card",
    th: "แก้ไขโปรไฟล์ธุรกิจ",
    hy: "Խմբագրել բիզնեսի քարտը",
    az: "Biznes kartını redaktə et",
  },
  // A caption above ready-made kinds of business; a colon follows.
  biz_cat_chips_label: {
    ru: "Популярные рубрики",
    en: "Popular categories",
    th: "หมวดยอดนิยม",
    hy: "Տարածված կատեգորիաներ",
    az: "Populyar kateqoriyalar",
  },
  biz_descr_label: {
    ru: "Описание бизнеса",
    en: "Business description",
    th: "รายละเอียดธุรกิจ",
    hy: "Բիզնեսի նկարագրություն",
    az: "Biznesin təsviri",
  },
  biz_descr_ph: {
    ru: "Расскажите, чем вы занимаетесь и что предлагаете...",
    en: "Tell customers what you do and what you offer...",
    th: "เล่าให้ลูกค้ารู้ว่าคุณทำอะไรและมีอะไรให้บริการ...",
    hy: "Պատմեք, թե ինչով եք զբաղվում և ինչ եք առաջարկում...",
    az: "Nə ilə məşğul olduğunuzu və nə təklif etdiyinizi yazın...",
  },
  biz_hours_label: {
    ru: "Часы работы",
    en: "Working hours",
    th: "เวลาเปิด-ปิด",
    hy: "Աշխատանքային ժամեր",
    az: "İş saatları",
  },
  biz_hours_ph: {
    ru: "Например, 09:00 - 22:00, ежедневно",
    en: "e.g. 09:00 - 22:00, Daily",
    th: "เช่น 09:00 - 22:00 ทุกวัน",
    hy: "օր.՝ 09:00 - 22:00, ամեն օր",
    az: "məs. 09:00 - 22:00, hər gün",
  },
  biz_saved: {
    ru: "Профиль бизнеса сохранён",
    en: "Business profile saved",
    th: "บันทึกโปรไฟล์ธุรกิจแล้ว",
    hy: "Բիզնեսի պրոֆիլը պահպանված է",
    az: "Biznes profili yadda saxlanıldı",
  },
  err_country_not_supported: {
    ru: "Профили бизнеса в этой стране пока не поддерживаются",
    en: "Business profiles are not yet supported in this country",
    th: "ยังไม่รองรับโปรไฟล์ธุรกิจในประเทศนี้",
    hy: "Այս երկրում բիզնեսի պրոֆիլները դեռ հասանելի չեն",
    az: "Bu ölkədə biznes profilləri hələ dəstəklənmir",
  },
  biz_preview_btn: {
    ru: "Посмотреть глазами клиентов",
    en: "View business as others see it",
    th: "ดูธุรกิจแบบที่คนอื่นเห็น",
    hy: "Դիտել հաճախորդի աչքերով",
    az: "Müştərinin gözü ilə bax",
  },
  biz_preview_banner: {
    ru: "Предпросмотр: так карточка вашего бизнеса выглядит на карте и в каталоге",
    en: "Preview mode: how your business card appears on the map and directory",
    th: "ตัวอย่าง: โปรไฟล์ธุรกิจของคุณจะแสดงบนแผนที่และในแค็ตตาล็อกแบบนี้",
    hy: "Նախադիտում. այսպես է երևում ձեր բիզնեսի քարտը քարտեզի վրա և կատալոգում",
    az: "Önbaxış: biznes kartınız xəritədə və kataloqda belə görünür",
  },
  biz_map_note: {
    ru: "Видно на карте как карточка бизнеса",
    en: "Visible as a business card on the map",
    th: "แสดงเป็นธุรกิจบนแผนที่",
    hy: "Քարտեզի վրա երևում է որպես բիզնեսի քարտ",
    az: "Xəritədə biznes kartı kimi görünür",
  },
  biz_map_directions: {
    ru: "Проложить маршрут",
    en: "Directions",
    th: "ดูเส้นทาง",
    hy: "Կազմել երթուղի",
    az: "Marşrut qur",
  },

  rec_title: {
    ru: "Рекрутеры",
    en: "Recruiters",
    th: "ผู้สรรหา",
  },
  rec_hint: {
    ru: "Сотрудники, которые ищут людей от имени компании. Роль можно снять в любой момент; контакты, которые кандидаты уже открыли, останутся у компании.",
    en: "Staff who look for people on behalf of the company. You can remove the role any time; contacts candidates already shared stay with the company.",
    th: "พนักงานที่หาคนในนามบริษัท ยกเลิกสิทธิ์เมื่อไหร่ก็ได้ ส่วนข้อมูลติดต่อที่ผู้สมัครให้ไว้แล้วยังอยู่กับบริษัท",
  },
  rec_none: {
    ru: "Рекрутеров пока нет.",
    en: "No recruiters yet.",
    th: "ยังไม่มีผู้สรรหา",
  },
  rec_unnamed: {
    ru: "Без имени",
    en: "No name",
    th: "ไม่มีชื่อ",
  },
  rec_revoke: {
    ru: "Снять роль",
    en: "Remove role",
    th: "ยกเลิกสิทธิ์",
  },
  rec_revoked: {
    ru: "Роль снята",
    en: "Role removed",
    th: "ยกเลิกสิทธิ์แล้ว",
  },
  rec_invite_btn: {
    ru: "Пригласить рекрутера по QR",
    en: "Invite a recruiter by QR",
    th: "เชิญผู้สรรหาด้วย QR",
  },
  rec_invite_hint: {
    ru: "Пусть коллега наведёт на код камеру телефона: приглашение откроется в Trovik.",
    en: "Let your colleague scan this with their phone camera - it opens the invite in Trovik.",
    th: "ให้เพื่อนร่วมงานสแกนด้วยกล้องมือถือ แล้วคำเชิญจะเปิดใน Trovik",
  },
  rec_invite_new: {
    ru: "Создать новый код",
    en: "Create a new one",
    th: "สร้างใหม่",
  },
  rec_invite_err: {
    ru: "Не удалось создать приглашение. Сначала сохраните профиль бизнеса.",
    en: "Could not create the invite. Save the business profile first.",
    th: "สร้างคำเชิญไม่ได้ บันทึกโปรไฟล์ธุรกิจก่อน",
  },
  rec_err: {
    ru: "Что-то пошло не так, проверьте связь.",
    en: "Something went wrong, check your connection.",
    th: "มีปัญหานิดหน่อย เช็กเน็ตแล้วลองอีกครั้ง",
  },
  // On a contact request; {n} is the recruiter's name.
  rec_via: {
    ru: "через рекрутера: {n}",
    en: "via recruiter {n}",
    th: "ผ่านผู้สรรหา {n}",
  },

  recinv_title: {
    ru: "Приглашение рекрутера",
    en: "Recruiter invite",
    th: "คำเชิญผู้สรรหา",
  },
  // The business's name follows on a line of its own.
  recinv_lead: {
    ru: "Вас приглашают искать людей от имени компании",
    en: "You are invited to recruit on behalf of",
    th: "คุณได้รับเชิญให้หาคนในนามของ",
  },
  recinv_agency: {
    ru: "Это кадровое агентство: кандидаты увидят, что запрос пришёл через посредника.",
    en: "This is a recruitment agency: candidates will see the request comes through an intermediary.",
    th: "นี่คือบริษัทจัดหางาน ผู้สมัครจะเห็นว่าคำขอมาผ่านตัวกลาง",
  },
  recinv_what: {
    ru: "Вы сможете запрашивать контакты специалистов от имени компании. Кандидаты увидят компанию и ваше имя.",
    en: "You will be able to request specialists’ contacts on behalf of the company. Candidates will see the company and your name.",
    th: "คุณจะขอข้อมูลติดต่อของผู้เชี่ยวชาญในนามบริษัทได้ ผู้สมัครจะเห็นชื่อบริษัทและชื่อของคุณ",
  },
  recinv_accept: {
    ru: "Принять приглашение",
    en: "Accept invite",
    th: "รับคำเชิญ",
  },
  recinv_login_note: {
    ru: "Войдите, чтобы принять приглашение.",
    en: "Sign in to accept the invite.",
    th: "เข้าสู่ระบบเพื่อรับคำเชิญ",
  },
  recinv_err_not_found: {
    ru: "Приглашение не найдено.",
    en: "Invite not found.",
    th: "ไม่พบคำเชิญนี้",
  },
  recinv_err_expired: {
    ru: "Срок приглашения истёк. Попросите новый код.",
    en: "The invite has expired. Ask for a new code.",
    th: "คำเชิญหมดอายุแล้ว ขอโค้ดใหม่",
  },
  recinv_err_used: {
    ru: "Приглашение уже использовано.",
    en: "The invite has already been used.",
    th: "คำเชิญนี้ถูกใช้ไปแล้ว",
  },
  recinv_err_own: {
    ru: "Это приглашение в ваш собственный бизнес.",
    en: "This invite is for your own business.",
    th: "คำเชิญนี้เป็นของธุรกิจคุณเอง",
  },
  recinv_done: {
    ru: "Готово, теперь вы рекрутер компании «{b}».",
    en: "Done, you are now a recruiter for “{b}”.",
    th: "เรียบร้อย ตอนนี้คุณเป็นผู้สรรหาของ “{b}” แล้ว",
  },
  recinv_done_hint: {
    ru: "Запрашивая контакты в разделе «Специалисты», выбирайте, от чьего имени запрос.",
    en: "When requesting contacts in Specialists, choose who the request is from.",
    th: "ตอนขอข้อมูลติดต่อในหน้า “ผู้เชี่ยวชาญ” ให้เลือกว่าขอในนามใคร",
  },
  recinv_find: {
    ru: "Найти специалистов",
    en: "Find specialists",
    th: "ค้นหาผู้เชี่ยวชาญ",
  },
} satisfies TextRows;
