// The vacancies of the user's own business.
import { createAccountState } from "../../core/accountState";
import { createLoader } from "../../core/loaded";
import { failed, isAnswer, type Refusal } from "../../core/server";
import { t } from "../../i18n/engine";
import { numberText } from "../../i18n/numberTexts";
import { businessVacanciesGet, businessVacancyDelete, businessVacancySave, type Vacancy } from "../api";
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
  if (!salaryMin && !salaryMax) return "";
  const parts = [
    salaryMin && t("vac_from", { n: numberText(salaryMin) }),
    salaryMax && t("vac_to", { n: numberText(salaryMax) }),
    currency,
  ];
  return parts.filter(Boolean).join(" ");
}

function take({ vacancies: all }: { vacancies?: readonly Vacancy[] | undefined }): void {
  if (all) vacancies.change(() => all);
}

/** A new vacancy whose reply was lost, and what there was before it. */
const lost = createAccountState<{ title: string; before: readonly Vacancy["id"][] } | null>(null);

const known = (): readonly Vacancy[] => vacancies.read().value ?? [];

/** It may be there already: then this is a change of it, and no second one. */
async function asSent(vacancy: Vacancy): Promise<Vacancy | Refusal> {
  const last = lost.read();
  if (!last || vacancy.id !== undefined) return vacancy;
  await vacancies.load();
  const { error } = vacancies.read();
  if (error) return error;
  const its = known().find(({ id, title }) => title === last.title && !last.before.includes(id));
  return its ? { ...vacancy, id: its.id } : vacancy;
}

export async function saveVacancy(vacancy: Vacancy): Promise<Refusal | null> {
  const sent = await asSent(vacancy);
  if (failed(sent)) return sent;
  if (sent.id === undefined) lost.set({ title: sent.title, before: known().map(({ id }) => id) });
  const reply = await businessVacancySave(sent);
  if (failed(reply) && !isAnswer(reply)) return reply;
  lost.set(null);
  if (failed(reply)) return reply;
  take(reply);
  if (!businessForm.read().values.badges.includes(HIRING)) void switchBadge(HIRING);
  return null;
}

export async function deleteVacancy(id: NonNullable<Vacancy["id"]>): Promise<Refusal | null> {
  const reply = await businessVacancyDelete(id);
  if (failed(reply)) return reply;
  take(reply);
  return null;
}
