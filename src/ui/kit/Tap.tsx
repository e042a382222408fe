import type { ReactNode } from "react";
import { Pressable, type PressableProps, type StyleProp, type ViewStyle } from "react-native";
import { tapHaptic } from "./tapHaptic";

export interface TapProps
  extends Pick<
    PressableProps,
    | "aria-checked"
    | "aria-expanded"
    | "aria-selected"
    | "disabled"
    | "hitSlop"
    | "onLongPress"
    | "role"
    | "testID"
  > {
  children?: ReactNode;
  onPress?: () => void;
  /** What a screen reader calls it; needed where its content has no text. */
  label?: string;
  style?: StyleProp<ViewStyle>;
  pressedStyle?: StyleProp<ViewStyle>;
}

const PRESSED: ViewStyle = { opacity: 0.75 };

/**
 * What every control that answers to a finger is made of: it vibrates at touch-down, shows that it is
 * pressed and tells a screen reader what it is.
 */
export function Tap({
  role = "button",
  label,
  onPress,
  disabled,
  style,
  pressedStyle = PRESSED,
  ...rest
}: TapProps) {
  return (
    <Pressable
      {...rest}
      role={role}
      aria-label={label}
      disabled={disabled}
      aria-disabled={disabled === true}
      onPressIn={tapHaptic}
      onPress={() => onPress?.()}
      style={({ pressed }) => [style, pressed && pressedStyle]}
    />
  );
}
