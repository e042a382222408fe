import type { ReactNode } from "react";
import { type LayoutChangeEvent, type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import { LIFT, R, SP, usePalette } from "../../ui/theme";

interface FloatingCardProps {
  /** How far it stands above the screen's lower edge. */
  bottom: number;
  children?: ReactNode;
  onLayout?: (event: LayoutChangeEvent) => void;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

/** Lies over the map as wide as the screen, within a thumb's reach. */
export function FloatingCard({ bottom, children, onLayout, style, testID }: FloatingCardProps) {
  const c = usePalette();
  return (
    <View
      onLayout={onLayout}
      style={[styles.card, { bottom, backgroundColor: c.card, borderColor: c.line }, style]}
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
