/*
 * Passes the props on to the native switch; value comes from the caller, who must update it after
 * onChange.
 */
import { Switch } from "react-native";
import type { ToggleProps } from "./Toggle.types";

export function Toggle({ label, value, onChange, offColor, onColor, testID }: ToggleProps) {
  return (
    <Switch
      aria-label={label}
      value={value}
      onValueChange={onChange}
      trackColor={{ false: offColor, true: onColor }}
      thumbColor="#fff"
      testID={testID}
    />
  );
}
