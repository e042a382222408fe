import { StyleSheet, View } from "react-native";
import { Icon } from "../icons/Icon";
import { FS, type Palette, SP, TAP, usePalette } from "../theme";
import { Tap } from "./Tap";
import { Txt } from "./Txt";

interface CheckProps {
  label?: string;
  /** What a screen reader calls it where there is no label. */
  name?: string;
  value: boolean;
  /** Some of a group: a bar instead of the tick. */
  mixed?: boolean;
  /** Called with the opposite of `value`, whatever `mixed` is. */
  onChange: (value: boolean) => void;
  c?: Palette;
  testID?: string;
}

export function Check({ label, name = label, value, mixed, onChange, c: own, testID }: CheckProps) {
  const c = usePalette(own);
  const isFilled = value || mixed === true;
  return (
    <Tap
      role="checkbox"
      aria-checked={mixed ? "mixed" : value}
      label={name}
      onPress={() => onChange(!value)}
      hitSlop={6}
      testID={testID}
      style={styles.row}
      pressedStyle={styles.pressed}
    >
      <View
        style={[
          styles.box,
          {
            borderColor: isFilled ? c.accent : c.muted,
            backgroundColor: isFilled ? c.accent : "transparent",
          },
        ]}
      >
        {mixed ? (
          <View style={[styles.bar, { backgroundColor: c.accentInk }]} />
        ) : (
          value && <Icon name="check" color={c.accentInk} size={14} />
        )}
      </View>
      {label ? (
        <Txt c={c} size={FS.cap} weight="600" style={styles.label}>
          {label}
        </Txt>
      ) : null}
    </Tap>
  );
}

const styles = StyleSheet.create({
  // With what the touch area reaches beyond it, TAP either way.
  row: {
    minWidth: TAP - 12,
    minHeight: TAP - 12,
    flexShrink: 1,
    flexDirection: "row",
    alignItems: "center",
    gap: SP.s2,
  },
  pressed: { opacity: 0.6 },
  box: {
    width: 20,
    height: 20,
    borderWidth: 1.5,
    borderRadius: 6,
    alignItems: "center",
    justifyContent: "center",
  },
  bar: { width: 10, height: 2, borderRadius: 1 },
  label: { flexShrink: 1 },
});
