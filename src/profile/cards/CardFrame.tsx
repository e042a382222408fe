import type { ReactNode } from "react";
import type { Form } from "../../core/form";
import { useSource } from "../../core/useSource";
import { t } from "../../i18n/engine";
import { Btn, Card, Heading, StatusLine, useLoaded } from "../../ui/kit";
import type { Level } from "../data/fields";
import { pressOf } from "../saving";
import { VisRow } from "./VisRow";

interface CardFrameProps<T extends { level: Level }> {
  title: string;
  form: Form<T>;
  testID: string;
  children: (values: T, edit: (part: Partial<T>) => void) => ReactNode;
}

/** A card of extra fields: what it holds, who sees that, and its own button to save it. */
export function CardFrame<T extends { level: Level }>({ title, form, testID, children }: CardFrameProps<T>) {
  const { values } = useLoaded(form, { eachOpening: true });
  const press = pressOf(form);
  const { isBusy, said } = useSource(press);
  function edit(part: Partial<T>): void {
    press.hush();
    form.edit(part);
  }
  return (
    <Card testID={testID}>
      <Heading title={title} />
      {children(values, edit)}
      <VisRow
        level={values.level}
        onChange={(level) => edit({ level } as Partial<T>)}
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
