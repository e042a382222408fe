import type { ReactNode } from "react";
import { type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import { type Palette, R, SP, usePalette } from "../theme";
import { Tap, type TapProps } from "./Tap";

interface CardProps extends Pick<TapProps, "aria-checked" | "disabled" | "label" | "role" | "testID"> {
  children?: ReactNode;
  c?: Palette;
  style?: StyleProp<ViewStyle>;
  /** The whole card answers to the finger, as one tile. */
  onPress?: () => void;
}

/** A panel that groups what belongs together. */
export function Card({ children, c: own, style, onPress, testID, ...asButton }: CardProps) {
  const c = usePalette(own);
  const look = [styles.card, { backgroundColor: c.card, borderColor: c.line }, style];
  if (onPress) {
    return (
      <Tap {...asButton} onPress={onPress} style={look} testID={testID}>
        {children}
      </Tap>
    );
  }
  return (
    <View style={look} testID={testID}>
      {children}
    </View>
  );
}

/** A card of menu rows, which reach its edges. */
export function MenuCard({ children, c }: { children?: ReactNode; c?: Palette }) {
  return (
    <Card c={c} style={styles.menu}>
      {children}
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { padding: SP.s4, gap: SP.s2, borderWidth: 1, borderRadius: R.md },
  menu: { paddingVertical: 0, gap: 0, overflow: "hidden" },
});
