/*
 * Lays out the small bordered card that the banners over the map share: an icon in front and the
 * caller's content after it. Urgency changes only the colour of border and icon. The polite live
 * region lets a screen reader tell of changed content without breaking into speech.
 */
import type { ReactNode } from "react";
import { StyleSheet, View, type ViewStyle } from "react-native";
import { Icon, type IconName } from "../../ui/icons/Icon";
import { edgeOf, LIFT, R, SP, usePalette } from "../../ui/theme";

interface PillProps {
  icon: IconName;
  /** In the way of the drive, not just good to know. */
  isUrgent?: boolean;
  children: ReactNode;
  /**
   * Applied last, so it overrides the pill's own look, as the offline banner does with its width.
   */
  style?: ViewStyle;
  testID: string;
}

/** A short word about the phone, over the map. */
export function Pill({ icon, isUrgent = false, children, style, testID }: PillProps) {
  const c = usePalette();
  return (
    <View
      aria-live="polite"
      style={[styles.pill, { backgroundColor: c.card, borderColor: isUrgent ? c.danger : edgeOf(c) }, style]}
      testID={testID}
    >
      <Icon name={icon} color={isUrgent ? c.danger : c.muted} size={20} />
      {children}
    </View>
  );
}

/**
 * A row, so a child that should fill the space beside the icon must ask for it with flex, as the
 * title in GeoBanner does.
 */
const styles = StyleSheet.create({
  pill: {
    flexDirection: "row",
    alignItems: "center",
    gap: SP.s2,
    paddingVertical: SP.s2,
    paddingHorizontal: SP.s3,
    borderWidth: 1,
    borderRadius: R.md,
    boxShadow: LIFT.button,
  },
});
