import { type StyleProp, StyleSheet, type ViewStyle } from "react-native";
import { Icon, type IconName } from "../icons/Icon";
import { edgeOf, type Palette, R, TAP, usePalette } from "../theme";
import { Tap, type TapProps } from "./Tap";

interface IconBtnProps extends Pick<TapProps, "aria-expanded" | "disabled" | "testID"> {
  icon: IconName;
  /** What a screen reader calls it. */
  label: string;
  onPress?: () => void;
  c?: Palette;
  /** Of the icon. */
  size?: number;
  color?: string;
  /** Bordered, it stands out from a map or a picture. */
  look?: "plain" | "bordered";
  style?: StyleProp<ViewStyle>;
}

/** An icon alone that can be pressed: a close cross, an edit pencil, a menu. */
export function IconBtn({
  icon,
  label,
  onPress,
  c: own,
  size = 22,
  color,
  look = "plain",
  disabled,
  style,
  ...rest
}: IconBtnProps) {
  const c = usePalette(own);
  return (
    <Tap
      {...rest}
      label={label}
      onPress={onPress}
      disabled={disabled}
      hitSlop={4}
      style={[
        styles.circle,
        look === "bordered" && { borderWidth: 1, backgroundColor: c.card, borderColor: edgeOf(c) },
        disabled && styles.disabled,
        style,
      ]}
    >
      <Icon name={icon} color={color ?? c.ink} size={size} />
    </Tap>
  );
}

const styles = StyleSheet.create({
  circle: { width: TAP, height: TAP, borderRadius: R.pill, alignItems: "center", justifyContent: "center" },
  disabled: { opacity: 0.45 },
});
