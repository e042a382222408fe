import type { ReactNode } from "react";
import { ScrollView, StyleSheet } from "react-native";
import { Icon, type IconName } from "../icons/Icon";
import { FS, type Palette, R, SP, usePalette } from "../theme";
import { Tap } from "./Tap";
import { Txt } from "./Txt";

interface ChipProps {
  label: string;
  onPress?: () => void;
  c?: Palette;
  /** Chosen. */
  on?: boolean;
  icon?: IconName;
  disabled?: boolean;
  testID?: string;
}

/** A small pill to choose by: a category, a filter, a reason. */
export function Chip({ label, onPress, c: own, on = false, icon, disabled, testID }: ChipProps) {
  const c = usePalette(own);
  const ink = on ? c.accentInk : c.ink;
  return (
    <Tap
      aria-selected={on}
      onPress={onPress}
      disabled={disabled}
      hitSlop={3}
      testID={testID}
      style={[
        styles.chip,
        { backgroundColor: on ? c.accent : c.card, borderColor: on ? c.accent : c.line },
        disabled && styles.disabled,
      ]}
    >
      {icon && <Icon name={icon} color={on ? c.accentInk : c.accent} size={16} />}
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
  label: { flexShrink: 1 },
  row: { flexGrow: 0, marginHorizontal: -SP.s4 },
  rowContent: { gap: SP.s2, paddingHorizontal: SP.s4 },
});
