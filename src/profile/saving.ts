// The buttons that save the profile, one card or all of it.

import { createLine } from "../core/line";
import type { Form } from "../core/screens/form";
import { dateText } from "../i18n/dates";
import { t } from "../i18n/engine";
import { type Said, showDialog } from "../ui/kit";
import { createPress, type Press } from "../ui/kit/press";
import { birthday, education, more, personal, work } from "./data/fieldCards";
import { handleCheck } from "./data/handleCheck";
import { namingOf, profileForm, saveWorkStatus } from "./data/profileForm";
import { accent, saidOf } from "./said";

const SAID_FOR_MS = 3500;

/** The main card, and the line that both of its buttons share. */
export const mainPress = createPress(SAID_FOR_MS);

interface CardPress extends Press {
  /** `isOneOfAll`: the button for all cards says for them that all went well. */
  save(isOneOfAll?: boolean): Promise<void>;
}

function pressOf(save: (isOneOfAll: boolean) => Promise<Said | null>): CardPress {
  const press = createPress(SAID_FOR_MS);
  const inLine = createLine();
  return {
    ...press,
    // Pressed while an earlier save is under way, the button for all cards also means what was typed since.
    save: (isOneOfAll = false) => inLine(() => press.run(() => save(isOneOfAll))),
    hush() {
      press.hush();
      // It may tell of this card's failure.
      mainPress.hush();
    },
  };
}

const pressOfForm = ({ save }: Pick<Form<unknown>, "save">): CardPress =>
  pressOf(async (isOneOfAll) => {
    const refusal = await save();
    return refusal || !isOneOfAll ? saidOf(refusal) : null;
  });

/** It is set once, so another phone may have been first: then that date is shown, and nothing was saved. */
async function saveBirthday(): Promise<Said | null> {
  const { saved: before, day, month } = birthday.read().values;
  const refusal = await birthday.save();
  if (refusal) return saidOf(refusal);
  const { saved } = birthday.read().values;
  if (!before && !day && !month) return null;
  if (!saved) return accent(t("bday_cleared"));
  const isOwn = before || (Number(day) === saved.day && month === saved.month);
  return isOwn ? accent(t("bday_saved")) : null;
}

/** Each card of extra fields says for itself what went wrong, whichever button began it. */
export const cardPresses = {
  personal: pressOfForm(personal),
  work: pressOfForm(work),
  education: pressOfForm(education),
  more: pressOfForm(more),
  birthday: pressOf(saveBirthday),
};

const CARDS = [personal, work, education, more, birthday];

async function saveAll(): Promise<void> {
  const saving = Object.values(cardPresses).map((press) => press.save(true));
  await mainPress.run(async () => {
    const refusal = await profileForm.save();
    if (!refusal) void saveWorkStatus();
    await Promise.all(saving);
    // What a card could not save is said here, too: it may be far out of sight.
    return saidOf(refusal ?? CARDS.map((card) => card.read().saveError).find((one) => one !== null) ?? null);
  });
}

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
