import type { ReactNode } from "react";
import { StyleSheet } from "react-native";
import { Tap, type TapProps } from "../../ui/kit/Tap";
import { edgeOf, LIFT, R, SP, usePalette } from "../../ui/theme";

export const ROUND = 56;
/** What lies beside the column of buttons keeps so far from the right edge. */
export const BESIDE_BUTTONS = SP.s3 + ROUND + SP.s2;

interface RoundButtonProps extends Pick<TapProps, "aria-expanded" | "aria-selected" | "testID"> {
  label: string;
  bottom: number;
  onPress: () => void;
  /** Instead of the colour of cards. */
  color?: string;
  children: ReactNode;
}

/** One of the buttons along the map's right edge. */
export function RoundButton({ bottom, color, ...button }: RoundButtonProps) {
  const c = usePalette();
  return (
    <Tap
      {...button}
      style={[
        styles.button,
        { bottom, backgroundColor: color ?? c.card, borderColor: color ? "transparent" : edgeOf(c) },
      ]}
    />
  );
}

const styles = StyleSheet.create({
  button: {
    position: "absolute",
    right: SP.s3,
    width: ROUND,
    height: ROUND,
    alignItems: "center",
    justifyContent: "center",
    borderWidth: 1,
    borderRadius: R.pill,
    boxShadow: LIFT.button,
  },
});
