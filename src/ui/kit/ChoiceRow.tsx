import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { Icon } from "../icons/Icon";
import { type Palette, SP, usePalette } from "../theme";
import { ROW_EDGE } from "./MenuItem";
import { RowTexts } from "./RowTexts";
import { Tap } from "./Tap";

interface ChoiceRowProps {
  title: string;
  note?: string;
  /** Chosen. */
  on: boolean;
  onPress?: () => void;
  /** A tick at the end of the chosen row alone, or a ring before each, filled in the chosen one. */
  mark?: "tick" | "dot";
  /** Before the title: a picture, an emoji, the colours of a theme. */
  children?: ReactNode;
  disabled?: boolean;
  /** The last of a list has no line below it. */
  last?: boolean;
  c?: Palette;
  testID?: string;
}

/** One of several rows of which one is chosen. Like a menu's it reaches to the edges of its card. */
export function ChoiceRow({
  title,
  note,
  on,
  onPress,
  mark = "tick",
  children,
  disabled,
  last,
  c: own,
  testID,
}: ChoiceRowProps) {
  const c = usePalette(own);
  return (
    <Tap
      role="radio"
      aria-checked={on}
      onPress={onPress}
      disabled={disabled}
      style={[
        ROW_EDGE,
        styles.row,
        !last && { borderBottomWidth: StyleSheet.hairlineWidth, borderColor: c.line },
        disabled && styles.disabled,
      ]}
      pressedStyle={{ backgroundColor: c.card2 }}
      testID={testID}
    >
      {mark === "dot" && (
        <View style={[styles.ring, { borderColor: on ? c.accent : c.muted }]}>
          {on && <View style={[styles.dot, { backgroundColor: c.accent }]} />}
        </View>
      )}
      {children}
      <RowTexts c={c} title={title} note={note} weight={on ? "800" : "600"} />
      {mark === "tick" && on && <Icon name="check" color={c.accent} size={22} />}
    </Tap>
  );
}

const styles = StyleSheet.create({
  row: { minHeight: 52, gap: SP.s3 },
  disabled: { opacity: 0.45 },
  ring: {
    width: 20,
    height: 20,
    borderWidth: 1.5,
    borderRadius: 10,
    alignItems: "center",
    justifyContent: "center",
  },
  dot: { width: 10, height: 10, borderRadius: 5 },
});
