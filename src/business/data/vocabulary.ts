// The words from which businesses and vacancies are put together. What stands here in Russian is stored and sent in
// these very letters, whatever the language of the app; a record may also hold words that are not listed.
import type { TextKey } from "../../i18n/engine";

export const BUSINESS_BADGES = [
  { key: "open_vacancies", labelKey: "badge_open_vacancies" },
  { key: "discounts", labelKey: "badge_discounts" },
  { key: "fast_service", labelKey: "badge_fast_service" },
  { key: "guarantee", labelKey: "badge_guarantee" },
  { key: "open_daily", labelKey: "badge_open_daily" },
] as const satisfies readonly { key: string; labelKey: TextKey }[];

export const HIRING = "open_vacancies";

export const BUSINESS_TYPE_CHIPS = [
  "Кафе / Ресторан",
  "Отель / Жильё",
  "Прокат авто / мопедов",
  "Экскурсии / Туры",
  "Массаж / СПА",
  "Услуги / Ремонт",
  "Магазин / Торговля",
  "Красота / Здоровье",
] as const;

export const VACANCY_CATEGORIES = [
  "Обслуживание / Сервис",
  "Кухня / Общепит",
  "Вождение / Логистика",
  "ИТ / Маркетинг",
  "Аренда / Продажи",
  "Строительство / Ремонт",
  "Красота / Здоровье",
  "Другое",
] as const;

export const EMPLOYMENT_TYPES = [
  "Полная занятость",
  "Частичная занятость",
  "Контракт",
  "Разовый заказ",
  "Сезонная работа",
] as const;

export const VACANCY_CURRENCIES = ["USD", "THB", "RUB", "EUR", "GEL", "AED"] as const;
