/*
 * Draws the switch from a pressable track and a round thumb, both placed and coloured by value
 * alone. A press only reports the opposite value, and the thumb moves once the caller passes that
 * back.
 */
import { Pressable, StyleSheet, View } from "react-native";
import type { ToggleProps } from "./Toggle.types";

const WIDTH = 48;
const HEIGHT = 28;
const THUMB = 22;
/**
 * The gap around the thumb: (28 - 22) / 2 = 3, so it stands at 3 when off and at 48 - 22 - 3 = 23
 * when on.
 */
const INSET = (HEIGHT - THUMB) / 2;

/** The toolkit's own switch has colours of its own, and the look of older phones. */
export function Toggle({ label, value, onChange, offColor, onColor, testID }: ToggleProps) {
  return (
    <Pressable
      role="switch"
      aria-label={label}
      aria-checked={value}
      onPress={() => onChange(!value)}
      hitSlop={8}
      style={[styles.track, { backgroundColor: value ? onColor : offColor }]}
      testID={testID}
    >
      <View style={[styles.thumb, { transform: [{ translateX: value ? WIDTH - THUMB - INSET : INSET }] }]} />
    </Pressable>
  );
}

const motion = { transitionDuration: "150ms", transitionProperty: "transform, background-color" } as object;

const styles = StyleSheet.create({
  track: { width: WIDTH, height: HEIGHT, borderRadius: HEIGHT / 2, justifyContent: "center", ...motion },
  thumb: {
    width: THUMB,
    height: THUMB,
    borderRadius: THUMB / 2,
    backgroundColor: "#fff",
    boxShadow: "0 1px 3px rgba(0,0,0,0.3)",
    ...motion,
  },
});
