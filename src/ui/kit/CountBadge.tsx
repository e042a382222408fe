/*
 * Draws a small round count in the palette's danger colour, either in the flow of a line or,
 * smaller and outlined in the card colour, over the corner of the view that holds it.
 */
import { type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import { type Palette, usePalette } from "../theme";
import { Txt } from "./Txt";

interface CountBadgeProps {
  /** There is no badge for 0. */
  count: number;
  /** On the corner of a chip, which holds it. */
  onCorner?: boolean;
  c?: Palette;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

/** How many wait to be read: 1 to 9, then "9+". */
export function CountBadge({ count, onCorner, c: own, style, testID }: CountBadgeProps) {
  const c = usePalette(own);
  // Written as a negation so that NaN is turned away along with 0 and negative counts; `count <=
  // 0` would let NaN through and draw it as text.
  if (!(count > 0)) return null;
  return (
    <View
      style={[
        styles.badge,
        { backgroundColor: c.danger },
        onCorner && [styles.onCorner, { borderColor: c.card }],
        style,
      ]}
      testID={testID}
    >
      <Txt
        c={c}
        fixed
        size={onCorner ? 9 : 11}
        weight="800"
        color="#fff"
        center
        style={onCorner && styles.small}
      >
        {count > 9 ? "9+" : String(count)}
      </Txt>
    </View>
  );
}

/**
 * The radius is half the height, so one digit sits in a circle and "9+" can widen it to a pill. On
 * a corner, 14 high less two borders of 1.5 leaves 11, the line height in `small`.
 */
const styles = StyleSheet.create({
  badge: {
    minWidth: 18,
    height: 18,
    paddingHorizontal: 4,
    borderRadius: 9,
    alignItems: "center",
    justifyContent: "center",
  },
  onCorner: {
    position: "absolute",
    top: -4,
    right: -4,
    minWidth: 14,
    height: 14,
    paddingHorizontal: 2,
    borderWidth: 1.5,
    borderRadius: 7,
    backgroundColor: "#e5484d",
  },
  small: { lineHeight: 11 },
});
