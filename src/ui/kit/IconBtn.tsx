import { StyleSheet } from "react-native";
import { Icon, type IconName } from "../icons/Icon";
import { type Palette, R, TAP, usePalette } from "../theme";
import { Tap } from "./Tap";

interface IconBtnProps {
  icon: IconName;
  /** What a screen reader calls it. */
  label: string;
  onPress?: () => void;
  c?: Palette;
  size?: number;
  color?: string;
  disabled?: boolean;
  testID?: string;
}

/** An icon alone that can be pressed: a close cross, an edit pencil, a menu. */
export function IconBtn({ icon, label, onPress, c: own, size = 22, color, disabled, testID }: IconBtnProps) {
  const c = usePalette(own);
  return (
    <Tap
      label={label}
      onPress={onPress}
      disabled={disabled}
      hitSlop={4}
      style={[styles.square, disabled && styles.disabled]}
      testID={testID}
    >
      <Icon name={icon} color={color ?? c.ink} size={size} />
    </Tap>
  );
}

const styles = StyleSheet.create({
  square: { width: TAP, height: TAP, borderRadius: R.pill, alignItems: "center", justifyContent: "center" },
  disabled: { opacity: 0.45 },
});
