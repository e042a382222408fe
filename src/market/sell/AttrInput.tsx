/*
 * Picks the input for one category field by its type: a switch for "bool", chips for "enum", and a
 * text field for "num" and whatever else comes. It holds no state; the value comes from the draft
 * and each change goes straight back through onChange.
 */
import { Chips, Field, Labelled, ToggleRow } from "../../ui/kit";
import type { MarketAttr } from "../api";
import { isYes } from "../card/details";
import { valueLabel } from "../terms";
import type { AttrValue } from "./draft";

/**
 * Counts typed characters, not digits: a decimal sign takes up one of the ten.
 */
const NUMBER_CHARS = 10;
const TEXT_CHARS = 60;

interface AttrInputProps {
  attr: MarketAttr;
  value: AttrValue | undefined;
  onChange: (value: AttrValue) => void;
  label: string;
}

/** One field of a category, as its kind wants it. */
export function AttrInput({ attr: { key, type, values = [] }, value = "", onChange, label }: AttrInputProps) {
  const testID = `sell-a-${key}`;
  // isYes accepts 1 and true, as number, boolean or text. A field not yet set arrives as "" and
  // shows as off.
  if (type === "bool") {
    return <ToggleRow title={label} value={isYes(value)} onChange={onChange} testID={testID} />;
  }
  // With nothing chosen the value is "", which marks no chip unless the category lists an empty
  // value.
  if (type === "enum") {
    return (
      <Labelled caption={label}>
        <Chips
          items={values.map((its) => ({ key: its, label: valueLabel(key, its) }))}
          value={String(value)}
          onChange={onChange}
          testID={testID}
        />
      </Labelled>
    );
  }
  // This changes the keyboard and the length, not the content: pasted letters can still get in,
  // and the text is handed on unparsed.
  const isNumber = type === "num";
  return (
    <Field
      caption={label}
      value={String(value)}
      onChange={onChange}
      keyboardType={isNumber ? "decimal-pad" : "default"}
      maxLength={isNumber ? NUMBER_CHARS : TEXT_CHARS}
      testID={testID}
    />
  );
}
