// What employers read of the user as a job seeker.

import { failed } from "../../core/asking/server";
import { createForm } from "../../core/screens/form";
import { resumeGet, resumeSave } from "../api";

interface ResumeValues {
  experience: string;
  education: string;
  /** Digits alone; empty for none. */
  minSalary: string;
  hideIdentity: boolean;
}

export const resumeForm = createForm<ResumeValues>({
  empty: { experience: "", education: "", minSalary: "", hideIdentity: false },
  async load() {
    const reply = await resumeGet();
    // Nobody has written one yet.
    const isNone = reply.error === "not_found" || reply.error === "http_404";
    // Past this line a refusal can only mean that there is no resume yet. The defaults below then
    // fill the form, so a first-time user gets empty fields and not an error.
    if (failed(reply) && !isNone) return reply;
    const { experience = "", education = "", minSalary, stealthRules } = reply;
    return {
      experience,
      education,
      minSalary: minSalary ? String(minSalary) : "",
      hideIdentity: stealthRules?.hideIdentity ?? false,
    };
  },
  // Ignores what changed and sends every field. An empty pay becomes 0 through `Number("")`, and
  // `load` turns 0 back into an empty text, so "none" survives the round trip. Each save also sets
  // `jobSearchActive`.
  async save(_changed, { experience, education, minSalary, hideIdentity }) {
    const reply = await resumeSave({
      experience,
      education,
      minSalary: Number(minSalary),
      jobSearchActive: true,
      stealthRules: { hideIdentity },
    });
    return failed(reply) ? reply : {};
  },
});
