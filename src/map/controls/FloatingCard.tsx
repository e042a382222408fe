import type { ReactNode } from "react";
import { type LayoutChangeEvent, type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import { edgeOf, LIFT, R, SP, usePalette } from "../../ui/theme";

interface FloatingCardProps {
  /** How far it stands from the screen's upper or lower edge. */
  top?: number;
  bottom?: number;
  children?: ReactNode;
  onLayout?: (event: LayoutChangeEvent) => void;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

/** Lies over the map as wide as the screen. */
export function FloatingCard({ top, bottom, children, onLayout, style, testID }: FloatingCardProps) {
  const c = usePalette();
  return (
    <View
      onLayout={onLayout}
      style={[styles.card, { top, bottom, backgroundColor: c.card, borderColor: edgeOf(c) }, style]}
      testID={testID}
    >
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  card: {
    position: "absolute",
    left: SP.s3,
    right: SP.s3,
    gap: SP.s3,
    padding: SP.s3,
    borderWidth: 1,
    borderRadius: R.lg,
    boxShadow: LIFT.card,
  },
});
