/*
 * Gives a profile card its common frame: heading, visibility row, save button and status line
 * around fields that the caller draws. The caller's render function receives the form's current
 * values and an `edit` function, so the typed text lives in the form and not in the card.
 */
import type { ReactNode } from "react";
import type { Form } from "../../core/screens/form";
import { useSource } from "../../core/screens/useSource";
import { t } from "../../i18n/engine";
import { Btn, Card, Heading, StatusLine, useLoaded } from "../../ui/kit";
import { type Level, shownLevel } from "../data/fields";
import { cardPresses } from "../saving";
import { VisRow } from "./VisRow";

/**
 * The form may hold anything as long as it has `levels`, which the visibility row reads.
 */
interface CardFrameProps<T extends { levels: readonly Level[] }> {
  title: string;
  name: keyof typeof cardPresses;
  form: Form<T>;
  children: (values: T, edit: (part: Partial<T>) => void) => ReactNode;
}

/** A card of extra fields: what it holds, who sees that, and its own button to save it. */
export function CardFrame<T extends { levels: readonly Level[] }>({
  title,
  name,
  form,
  children,
}: CardFrameProps<T>) {
  const { values } = useLoaded(form, { eachOpening: true });
  // `name` picks the press that saves, while `form` takes the edits. The types do not tie the two
  // together, so a caller must pass a pair that belongs together, or the button would save
  // something other than what was typed.
  const press = cardPresses[name];
  const testID = `prof-${name}`;
  const { isBusy, said } = useSource(press);
  // The caller's fields and the visibility row both change the form through here, so each edit
  // also hushes the last message. The level needs a cast at its call because the compiler cannot
  // prove that `{ levels }` fits a part of every possible T.
  function edit(part: Partial<T>): void {
    press.hush();
    form.edit(part);
  }
  return (
    <Card testID={testID}>
      <Heading title={title} />
      {children(values, edit)}
      <VisRow
        level={shownLevel(values.levels)}
        onChange={(level) => edit({ levels: [level] as readonly Level[] } as Partial<T>)}
        testID={`${testID}-vis`}
      />
      <Btn
        block
        title={t("profile_save")}
        disabled={isBusy}
        onPress={() => void press.save()}
        testID={`${testID}-save`}
      />
      <StatusLine {...said} />
    </Card>
  );
}
