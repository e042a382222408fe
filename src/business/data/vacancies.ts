// The vacancies of the user's own business.

import { failed, type Refusal } from "../../core/asking/server";
import { createLoader } from "../../core/screens/loaded";
import { t } from "../../i18n/engine";
import { numberText } from "../../i18n/numberTexts";
import { businessVacanciesGet, businessVacancyDelete, type Vacancy } from "../api";
import { businessForm, switchBadge } from "./businessForm";
import { HIRING } from "./vocabulary";

export const vacancies = createLoader<readonly Vacancy[]>({
  async ask() {
    const reply = await businessVacanciesGet();
    return failed(reply) ? reply : (reply.vacancies ?? []);
  },
});

export const isClosed = ({ status }: Vacancy): boolean => status === "closed";

/** "from 20,000 up to 30,000 THB"; empty when nothing is said of the pay. */
export function salaryText({ salaryMin, salaryMax, currency }: Vacancy): string {
  // Zero counts as unsaid, just like a missing number, so a vacancy with only a currency gives ""
  // and not a bare "THB".
  if (!salaryMin && !salaryMax) return "";
  const parts = [
    salaryMin && t("vac_from", { n: numberText(salaryMin) }),
    salaryMax && t("vac_to", { n: numberText(salaryMax) }),
    currency,
  ];
  // Parts that are missing fall out before joining: 20000 with no upper limit and THB reads "from
  // 20,000 THB", without a double space.
  return parts.filter(Boolean).join(" ");
}

/** What the server has at this moment. */
export async function vacanciesNow(): Promise<readonly Vacancy[] | Refusal> {
  const reply = await businessVacanciesGet();
  if (failed(reply)) return reply;
  const { vacancies: all = [] } = reply;
  // Everyone who reads the shared loader sees the fresh list too. A refusal has returned before
  // this, so it leaves the loader's value alone.
  vacancies.change(() => all);
  return all;
}

/** `all`: what the business has now. */
export function saved(all: readonly Vacancy[]): void {
  vacancies.change(() => all);
  // The badge is asked for only while the form does not have it, and nobody waits for the answer.
  if (!businessForm.read().values.badges.includes(HIRING)) void switchBadge(HIRING);
}

export async function deleteVacancy(id: NonNullable<Vacancy["id"]>): Promise<Refusal | null> {
  const reply = await businessVacancyDelete(id);
  if (failed(reply)) return reply;
  // A reply without a list leaves the loader's value as it is.
  if (reply.vacancies) vacancies.change(() => reply.vacancies ?? []);
  return null;
}
