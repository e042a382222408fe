/*
 * Binds one text of the business form to an input: it follows that value alone, and each change
 * first clears the status line, then goes to the caller's onChange or, without one, into the form.
 */
import type { ComponentProps } from "react";
import { useSource } from "../../core/screens/useSource";
import { Field } from "../../ui/kit";
import { type BusinessValues, businessForm } from "../data/businessForm";
import { hush } from "./status";

type TextName = {
  /**
   * Names of text values stay and the rest become never, which drops out of the union;
   * businessName passes, while the list badges does not.
   */
  [Name in keyof BusinessValues]: BusinessValues[Name] extends string ? Name : never;
}[keyof BusinessValues];

interface FormFieldProps extends Omit<ComponentProps<typeof Field>, "value"> {
  name: TextName;
}

/** One text of the business. Alone it is drawn again for what is typed into it. */
export function FormField({ name, onChange, ...field }: FormFieldProps) {
  const value = useSource(businessForm, ({ values }) => values[name]);
  function edit(text: string): void {
    hush();
    if (onChange) onChange(text);
    else businessForm.edit({ [name]: text });
  }
  return <Field {...field} value={value} onChange={edit} testID={`biz-${name}`} />;
}
