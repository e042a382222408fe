// A vacancy as the business types it: a new one, or a correction of what the server has.

import { failed } from "../../core/asking/server";
import { createSubmission } from "../../core/asking/submission";
import { createForm, type Form } from "../../core/screens/form";
import { typedNumber } from "../../core/screens/typedNumber";
import { perAccount } from "../../core/who/accountState";
import { businessVacancySave, type Vacancy } from "../api";
import { deleteVacancy, saved, vacancies, vacanciesNow } from "./vacancies";
import { EMPLOYMENT_TYPES } from "./vocabulary";

const draftOf = (vacancy: Partial<Vacancy>) => ({
  title: vacancy.title ?? "",
  category: vacancy.category ?? "",
  salaryMin: `${vacancy.salaryMin ?? ""}`,
  salaryMax: `${vacancy.salaryMax ?? ""}`,
  currency: vacancy.currency || "USD",
  employmentType: vacancy.employmentType || EMPLOYMENT_TYPES[0],
  schedule: vacancy.schedule ?? "",
  skills: vacancy.skills?.join(", ") ?? "",
  description: vacancy.description ?? "",
  city: vacancy.city ?? "",
  status: vacancy.status || "active",
});
export type VacancyDraft = ReturnType<typeof draftOf>;
const EMPTY = draftOf({});

/** Null when a salary cannot be read. */
function vacancyOf(draft: VacancyDraft, id: Vacancy["id"]): Vacancy | null {
  const [salaryMin, salaryMax] = [draft.salaryMin, draft.salaryMax].map((text) =>
    text.trim() ? typedNumber(text) : undefined,
  );
  if (salaryMin === null || salaryMax === null) return null;
  const told = (text: string): string | undefined => text.trim() || undefined;
  const skills = draft.skills.split(",").flatMap((skill) => skill.trim() || []);
  return {
    id,
    title: draft.title.trim(),
    category: told(draft.category),
    salaryMin,
    salaryMax,
    currency: draft.currency,
    employmentType: draft.employmentType,
    schedule: told(draft.schedule),
    skills: skills.length > 0 ? skills : undefined,
    description: told(draft.description),
    city: told(draft.city),
    status: draft.status,
  } as Vacancy;
}

interface Added {
  vacancy: Vacancy;
  /** The server asks for no id of ours: what is there since then came of it. */
  before: readonly Vacancy["id"][];
}

const adding = createSubmission<Added, { vacancies: readonly Vacancy[] }, Vacancy>({
  wordsOf: ({ vacancy }) => vacancy.title,
  fixedOf: () => "",
  send: ({ vacancy }, _id, as) => businessVacancySave(vacancy, as),
  async find({ vacancy, before }) {
    const all = await vacanciesNow();
    if (failed(all)) return all;
    return all.find(({ id, title }) => title === vacancy.title && !before.includes(id)) ?? null;
  },
  change: ({ id }, { vacancy }) => businessVacancySave({ ...vacancy, id }),
  remove: async ({ id = "" }) => (await deleteVacancy(id)) ?? {},
  lateOf: ({ vacancy }, { vacancies: all }) => ({ vacancy, before: all.map(({ id }) => id) }),
});

export interface VacancyForm
  extends Pick<Form<VacancyDraft>, "read" | "onChange" | "load" | "edit" | "hush" | "save"> {
  /** It is shown. Gives whether something got through although the user was told that it did not. */
  begin(): Promise<boolean>;
}

/** `id`: of the one to correct; of a new one there is none. */
function createVacancyForm(id: Vacancy["id"]): VacancyForm {
  const isIt = (one: Vacancy): boolean => one.id === id;
  let before: Added["before"] = [];
  const form = createForm<VacancyDraft>({
    // Until the server says what it has, that is what the list shows.
    empty: draftOf((id !== undefined && vacancies.read().value?.find(isIt)) || {}),
    async load() {
      const all = await vacanciesNow();
      if (failed(all)) return all;
      before = all.map((one) => one.id);
      const its = id === undefined ? {} : all.find(isIt);
      return its ? draftOf(its) : { error: "not_found" };
    },
    async save(_, all) {
      const vacancy = vacancyOf(all, id);
      if (!vacancy) return { error: "bad_pay" };
      const reply = await (id === undefined
        ? adding.send({ vacancy, before })
        : businessVacancySave(vacancy));
      if (failed(reply)) return reply;
      saved(reply.vacancies);
      return id === undefined ? EMPTY : {};
    },
  });
  return {
    ...form,
    async begin() {
      // Only what is on its way, or was sent in vain, waits for the next time.
      const { isSaving, saveError } = form.read();
      if (!isSaving && !saveError) form.undo();
      const out = id === undefined && (await adding.begin());
      if (!out) return false;
      // The save that was refused ends first.
      await form.load();
      form.hush();
      const held = vacancyOf(form.read().values, id);
      if (JSON.stringify(held) === JSON.stringify(out.vacancy)) form.undo();
      return true;
    },
  };
}

/** It outlasts its sheet. */
const formFor = perAccount(createVacancyForm);
export const vacancyFormFor = (vacancy: Vacancy | null): VacancyForm => formFor(vacancy?.id);
