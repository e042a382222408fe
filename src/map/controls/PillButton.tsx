/*
 * Draws a rounded, tappable label with an icon, in the colours of the current palette.
 */
import { type StyleProp, StyleSheet, type ViewStyle } from "react-native";
import { Icon, type IconName } from "../../ui/icons/Icon";
import { Tap, Txt } from "../../ui/kit";
import { edgeOf, LIFT, R, SP, usePalette } from "../../ui/theme";

/**
 * The title is also what is seen on the button, so it must come translated.
 */
interface PillButtonProps {
  icon: IconName;
  title: string;
  onPress: () => void;
  style?: StyleProp<ViewStyle>;
  testID: string;
}

/** A button with a word on it that floats over the map. */
export function PillButton({ icon, title, onPress, style, testID }: PillButtonProps) {
  const c = usePalette();
  return (
    <Tap
      onPress={onPress}
      testID={testID}
      style={[styles.pill, { backgroundColor: c.card, borderColor: edgeOf(c) }, style]}
    >
      <Icon name={icon} color={c.accent} size={20} />
      <Txt weight="700">{title}</Txt>
    </Tap>
  );
}

/**
 * No position is set here: the caller gives it through `style`, which comes last in the list and
 * can override anything above it. `minHeight` lets the pill grow with larger text.
 */
const styles = StyleSheet.create({
  pill: {
    minHeight: 48,
    flexDirection: "row",
    alignItems: "center",
    gap: SP.s2,
    paddingHorizontal: SP.s4,
    borderWidth: 1,
    borderRadius: R.pill,
    boxShadow: LIFT.button,
  },
});
