/*
 * Lays out a setting's title and optional note beside its switch. The row keeps no copy of
 * `value`: a change goes out through `onChange`, and the caller must pass the new value back in.
 */
import { StyleSheet, View } from "react-native";
import { Toggle } from "../../platform/Toggle";
import { FS, type Palette, SP, TAP, usePalette } from "../theme";
import { RowTexts } from "./RowTexts";

interface ToggleRowProps {
  title: string;
  note?: string;
  value: boolean;
  onChange: (value: boolean) => void;
  /**
   * Goes through `usePalette`, whose result colours texts and switch alike.
   */
  c?: Palette;
  testID?: string;
}

/** A setting with a switch, which alone answers to the finger. */
export function ToggleRow({ title, note, value, onChange, c: own, testID }: ToggleRowProps) {
  const c = usePalette(own);
  return (
    <View style={styles.row}>
      <RowTexts c={c} title={title} note={note} size={FS.base} />
      <Toggle
        label={title}
        value={value}
        onChange={onChange}
        offColor={c.muted}
        onColor={c.accent}
        testID={testID}
      />
    </View>
  );
}

/**
 * A least height, so a longer note can still stretch the row.
 */
const styles = StyleSheet.create({
  row: { minHeight: TAP, flexDirection: "row", alignItems: "center", gap: SP.s3, paddingVertical: SP.s1 },
});
