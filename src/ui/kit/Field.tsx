import type { ComponentRef, Ref } from "react";
import { type StyleProp, StyleSheet, TextInput, type TextInputProps, type TextStyle } from "react-native";
import { textScale } from "../../platform/textScale";
import { FS, font, type Palette, R, SP, TAP, usePalette } from "../theme";
import { Labelled } from "./Labelled";

/** What a field's owner can make it do. */
export interface FieldHandle {
  focus(): void;
  blur(): void;
}

interface FieldProps
  extends Pick<
    TextInputProps,
    | "autoCapitalize"
    | "autoComplete"
    | "autoCorrect"
    | "autoFocus"
    | "keyboardType"
    | "maxLength"
    | "returnKeyType"
    | "testID"
  > {
  ref?: Ref<FieldHandle>;
  value?: string;
  onChange?: (text: string) => void;
  c?: Palette;
  placeholder?: string;
  /** Written above it. */
  caption?: string;
  /** What a screen reader calls it, where caption and placeholder do not tell. */
  label?: string;
  multiline?: boolean;
  /** Hides what is typed. */
  secure?: boolean;
  editable?: boolean;
  /** The key at the corner of the keyboard, named by `returnKeyType`. */
  onSubmit?: () => void;
  onFocus?: () => void;
  onBlur?: () => void;
  style?: StyleProp<TextStyle>;
}

/** In characters, where the owner names no limit: nobody types more, but a whole letter may be pasted. */
const LONGEST_LINE = 300;
const LONGEST_TEXT = 2000;

/** A phone keeps pasted line breaks, though it does not show them. */
const onOneLine = (text: string): string => text.replace(/[\r\n\u2028\u2029]+/g, " ");

/** A text field. It shows what its owner passes, who gets every edit. */
export function Field({
  ref,
  value = "",
  onChange,
  c: own,
  placeholder,
  caption,
  label = caption ?? placeholder,
  multiline = false,
  secure = false,
  editable = true,
  maxLength = multiline ? LONGEST_TEXT : LONGEST_LINE,
  onSubmit,
  onFocus,
  onBlur,
  style,
  ...keyboard
}: FieldProps) {
  const c = usePalette(own);
  const input = (
    <TextInput
      {...keyboard}
      ref={ref as Ref<ComponentRef<typeof TextInput>>}
      placeholder={placeholder}
      aria-label={label}
      value={value}
      onChangeText={(text) => onChange?.(multiline ? text : onOneLine(text))}
      onSubmitEditing={onSubmit && (() => onSubmit())}
      onFocus={onFocus && (() => onFocus())}
      onBlur={onBlur && (() => onBlur())}
      placeholderTextColor={c.hint}
      selectionColor={c.accent}
      maxLength={maxLength}
      multiline={multiline}
      secureTextEntry={secure}
      editable={editable}
      style={[
        styles.field,
        multiline && styles.multiline,
        {
          backgroundColor: c.card2,
          borderColor: c.line,
          // A browser frames the field that is being written in.
          outlineColor: c.accent,
          color: editable ? c.ink : c.muted,
        },
        !editable && styles.readOnly,
        style,
      ]}
    />
  );
  if (!caption) return input;
  return (
    <Labelled c={c} caption={caption}>
      {input}
    </Labelled>
  );
}

const styles = StyleSheet.create({
  field: {
    minHeight: TAP,
    paddingHorizontal: SP.s3,
    paddingVertical: SP.s2,
    borderWidth: 1,
    borderRadius: R.md,
    ...font(),
    fontSize: FS.md * textScale,
    textAlignVertical: "center",
    // As on a phone, a placeholder that is too long ends in dots.
    ...({ textOverflow: "ellipsis" } as object),
  },
  multiline: {
    minHeight: 96,
    paddingVertical: SP.s3,
    textAlignVertical: "top",
    // A phone's field grows with its text by itself.
    ...({ fieldSizing: "content" } as object),
  },
  readOnly: { opacity: 0.6 },
});
