import { StyleSheet, TextInput, type TextInputProps } from "react-native";
import { textScale } from "../../platform/textScale";
import { FS, type Palette, R, SP, TAP, usePalette } from "../theme";

interface FieldProps {
  value?: string;
  onChange?: (text: string) => void;
  c?: Palette;
  placeholder?: string;
  /** What a screen reader calls it, where the placeholder does not tell. */
  label?: string;
  keyboardType?: TextInputProps["keyboardType"];
  maxLength?: number;
  autoCapitalize?: TextInputProps["autoCapitalize"];
  multiline?: boolean;
  /** Hides what is typed. */
  secure?: boolean;
  editable?: boolean;
  testID?: string;
}

/** A text field. It shows what its owner passes, who gets every edit. */
export function Field({
  value = "",
  onChange,
  c: own,
  placeholder,
  label = placeholder,
  maxLength,
  multiline = false,
  secure = false,
  editable = true,
  testID,
  ...keyboard
}: FieldProps) {
  const c = usePalette(own);
  return (
    <TextInput
      {...keyboard}
      maxLength={maxLength}
      testID={testID}
      placeholder={placeholder}
      aria-label={label}
      value={value}
      onChangeText={(text) => onChange?.(text)}
      placeholderTextColor={c.hint}
      selectionColor={c.accent}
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
      ]}
    />
  );
}

const styles = StyleSheet.create({
  field: {
    minHeight: TAP,
    paddingHorizontal: SP.s3,
    paddingVertical: SP.s2,
    borderWidth: 1,
    borderRadius: R.md,
    fontSize: FS.md * textScale,
    textAlignVertical: "center",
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
