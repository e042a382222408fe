import { type ReactNode, useRef } from "react";
import { Pressable, type PressableProps, type StyleProp, type ViewStyle } from "react-native";
import { isMeant } from "./secondTouch";
import { tapHaptic } from "./tapHaptic";

export interface TapProps
  extends Pick<
    PressableProps,
    | "aria-checked"
    | "aria-expanded"
    | "aria-selected"
    | "delayLongPress"
    | "disabled"
    | "hitSlop"
    | "onLongPress"
    | "role"
    | "testID"
  > {
  children?: ReactNode;
  /** Not called after a long press where `onLongPress` is given. */
  onPress?: () => void;
  /** The finger comes down. */
  onPressIn?: () => void;
  /** It leaves again or slides off, always before `onPress` is called. */
  onPressOut?: () => void;
  /** Without vibration. */
  quiet?: boolean;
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
  onPressIn,
  onPressOut,
  quiet = false,
  disabled,
  style,
  pressedStyle = PRESSED,
  ...rest
}: TapProps) {
  const isDown = useRef(false);
  // The platform shows even the shortest touch for a moment, and tells of its end only after that.
  const release = () => {
    if (isDown.current) onPressOut?.();
    isDown.current = false;
  };
  return (
    <Pressable
      {...rest}
      role={role}
      // What a phone calls selected, a browser calls a pressed button.
      {...(role === "button" && ({ "aria-pressed": rest["aria-selected"] } as object))}
      aria-label={label}
      disabled={disabled}
      aria-disabled={disabled === true}
      onPressIn={() => {
        isDown.current = true;
        if (!quiet) tapHaptic();
        onPressIn?.();
      }}
      onPressOut={release}
      onPress={(event) => {
        release();
        if (isMeant(event, isDown)) onPress?.();
      }}
      style={({ pressed }) => [style, pressed && pressedStyle]}
    />
  );
}
