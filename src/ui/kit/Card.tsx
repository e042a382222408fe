import type { ReactNode } from "react";
import { type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import { type Palette, R, SP, usePalette } from "../theme";

interface CardProps {
  children?: ReactNode;
  c?: Palette;
  style?: StyleProp<ViewStyle>;
}

/** A panel that groups what belongs together. */
export function Card({ children, c: own, style }: CardProps) {
  const c = usePalette(own);
  return (
    <View style={[styles.card, { backgroundColor: c.card, borderColor: c.line }, style]}>{children}</View>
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
