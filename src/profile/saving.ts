// The buttons that save the profile, one card or all of it.
import type { Form } from "../core/form";
import { dateText } from "../i18n/dates";
import { t } from "../i18n/engine";
import { type Said, showDialog } from "../ui/kit";
import { createPress, type Press } from "../ui/kit/press";
import { CARDS } from "./data/fieldCards";
import { handleCheck } from "./data/handleCheck";
import { namingOf, profileForm, saveWorkStatus } from "./data/profileForm";
import { saidOf } from "./said";

interface CardPress extends Press {
  save(): Promise<void>;
}
const presses = new WeakMap<object, CardPress>();

/** Each card says for itself how its save went, whichever button began it. */
export function pressOf<T>(form: Form<T>): CardPress {
  const known = presses.get(form);
  if (known) return known;
  const press = createPress();
  const made = { ...press, save: () => press.run(async () => saidOf(await form.save())) };
  presses.set(form, made);
  return made;
}

/** The main card, and the line that both of its buttons share. */
export const mainPress = createPress();

async function saveAll(): Promise<void> {
  const saving = Object.values(CARDS).map((form) => pressOf(form as Form<unknown>).save());
  await mainPress.run(async () => {
    const refusal = await profileForm.save();
    if (!refusal) void saveWorkStatus();
    await Promise.all(saving);
    return saidOf(refusal);
  });
}

const accent = (text: string): Said => ({ text, tone: "accent" });

function askForName(): void {
  const save = () => {
    profileForm.edit({ isNamed: true });
    void saveAll();
  };
  showDialog(t("profile_confirm_title"), t("profile_confirm_cooldown_warn"), [
    { text: t("cancel"), style: "cancel" },
    { text: t("profile_save"), onPress: save },
  ]);
}

/** A new name is asked about first: the next one waits for weeks. */
export async function confirmAndSave(): Promise<void> {
  if (mainPress.read().isBusy) return;
  let next: (() => void) | undefined;
  await mainPress.run(async () => {
    if (handleCheck.read().state === "taken") return accent(t("profile_handle_taken"));
    // Whether the name is new, and may be, is known by what the server has now: an earlier save may have got through.
    await profileForm.load();
    const { values, error } = profileForm.read();
    if (error) return saidOf(error);
    const { isNew, isLocked } = namingOf(values);
    if (isLocked) return accent(t("profile_err_cooldown", { date: dateText(values.card.renameAfter) }));
    next = isNew ? askForName : () => void saveAll();
    return null;
  });
  next?.();
}
