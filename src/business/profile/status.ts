// The one line that says how the last change of the business went. The next touch takes it away, and what went well
// goes by itself.

import type { Refusal } from "../../core/asking/server";
import { createAccountState } from "../../core/who/accountState";
import { errorTexts } from "../../i18n/errorTexts";
import type { Said } from "../../ui/kit";

const SHOWN_MS = 3500;

const state = createAccountState<Said | null>(null);
export const status = { read: state.read, onChange: state.onChange };

let timer: ReturnType<typeof setTimeout> | undefined;

export function tell(text: string, tone: Said["tone"] = "accent"): void {
  clearTimeout(timer);
  state.set({ text, tone });
  if (tone !== "danger") timer = setTimeout(hush, SHOWN_MS);
}

export function hush(): void {
  clearTimeout(timer);
  state.set(null);
}

const errText = errorTexts(
  {
    country_not_supported: "err_country_not_supported",
    handle_taken: "profile_err_handle_taken",
    login_required: "biz_login",
  },
  "profile_err_save",
);

/** Says how a save went; `text` when it went well. */
export async function tellHow(saving: Promise<Refusal | null>, text: string): Promise<boolean> {
  const refusal = await saving;
  if (refusal) tell(errText(refusal), "danger");
  else tell(text);
  return !refusal;
}
