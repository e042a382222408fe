import { t } from "../../i18n/engine";
import { numberText } from "../../i18n/numberTexts";
import type { Vacancy } from "../api";

type Pay = Pick<Vacancy, "salaryMin" | "salaryMax" | "currency">;

function textOf({ salaryMin = 0, salaryMax = 0, currency }: Pay, write: (n: number) => string, unit: string) {
  if (salaryMin <= 0 && salaryMax <= 0) return null;
  const from = salaryMin > 0 ? write(salaryMin) : "";
  const to = salaryMax > 0 ? ` - ${write(salaryMax)}` : "";
  return `${from}${to} ${currency || unit}`;
}

/** As the lists of vacancies write it: 30000 - 50000 THB. */
export const payText = (pay: Pay): string => textOf(pay, String, "RUB") ?? t("job_pay_open");

/** As the page of a business writes it: 30,000 - 50,000 THB. Null where nothing is said of it. */
export const groupedPayText = (pay: Pay): string | null => textOf(pay, numberText, "USD");
