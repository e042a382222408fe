import type { ReactNode } from "react";
import { ScrollView, type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import { Icon, type IconName } from "../icons/Icon";
import { edgeOf, FS, type Palette, R, SP, tint, usePalette } from "../theme";
import { Tap, type TapProps } from "./Tap";
import { Txt } from "./Txt";

interface ChipProps extends Pick<TapProps, "role" | "aria-checked"> {
  label: string;
  onPress?: () => void;
  c?: Palette;
  /** Chosen. */
  on?: boolean;
  /** How a chosen one stands out: filled, or with a coloured border and a tick. */
  look?: "filled" | "bordered";
  /** Instead of the accent. */
  color?: string;
  icon?: IconName;
  disabled?: boolean;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

/** A small pill to choose by: a category, a filter, a reason. */
export function Chip({
  label,
  onPress,
  c: own,
  on = false,
  look = "filled",
  color,
  icon,
  disabled,
  style,
  testID,
  ...state
}: ChipProps) {
  const c = usePalette(own);
  const accent = color ?? c.accent;
  const isFilled = on && look === "filled";
  const isBordered = on && look === "bordered";
  const sign = isBordered ? "check" : icon;
  const ink = isFilled ? c.accentInk : isBordered ? accent : c.ink;
  return (
    <Tap
      aria-selected={state.role ? undefined : on}
      {...state}
      onPress={onPress}
      disabled={disabled}
      hitSlop={3}
      testID={testID}
      style={[
        styles.chip,
        {
          backgroundColor: isFilled ? accent : isBordered ? tint(accent) : c.card,
          borderColor: on ? accent : edgeOf(c),
        },
        disabled && styles.disabled,
        style,
      ]}
    >
      {sign && <Icon name={sign} color={isFilled ? c.accentInk : accent} size={16} />}
      <Txt c={c} size={FS.sm} weight={on ? "800" : "600"} color={ink} style={styles.label}>
        {label}
      </Txt>
    </Tap>
  );
}

/** Chips on one line that scrolls sideways, out to the edges of a card or sheet that keeps its own padding. */
export function ChipRow({ children }: { children?: ReactNode }) {
  return (
    <ScrollView
      horizontal
      showsHorizontalScrollIndicator={false}
      keyboardShouldPersistTaps="handled"
      style={styles.row}
      contentContainerStyle={styles.rowContent}
    >
      {children}
    </ScrollView>
  );
}

interface ChipsProps<Key extends string> extends Pick<ChipProps, "c" | "look" | "disabled" | "testID"> {
  items: readonly { key: Key; label: string; icon?: IconName }[];
  value?: string | null;
  /** Called for every press, also on the chosen one. */
  onChange: (key: Key) => void;
}

/** A choice of one out of several, on as many lines as it takes. */
export function Chips<Key extends string>({ items, value, onChange, testID, ...look }: ChipsProps<Key>) {
  return (
    <View role="radiogroup" style={styles.wrap}>
      {items.map(({ key, label, icon }) => (
        <Chip
          key={key}
          {...look}
          role="radio"
          aria-checked={key === value}
          on={key === value}
          label={label}
          icon={icon}
          onPress={() => onChange(key)}
          testID={testID && `${testID}-${key}`}
        />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  chip: {
    minHeight: 38,
    flexShrink: 1,
    flexDirection: "row",
    alignItems: "center",
    gap: 6,
    paddingHorizontal: 14,
    paddingVertical: SP.s1,
    borderWidth: 1,
    borderRadius: R.pill,
  },
  disabled: { opacity: 0.45 },
  // A browser would let the longest word widen it.
  label: { flexShrink: 1, minWidth: 0 },
  row: { flexGrow: 0, marginHorizontal: -SP.s4 },
  rowContent: { gap: SP.s2, paddingHorizontal: SP.s4 },
  wrap: { flexDirection: "row", flexWrap: "wrap", gap: SP.s2 },
});
