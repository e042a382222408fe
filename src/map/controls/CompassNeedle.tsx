/*
 * Draws a two-coloured needle from two border triangles and turns it as the `compass` source
 * changes.
 */
import { StyleSheet, View } from "react-native";
import Animated from "react-native-reanimated";
import { useSource } from "../../core/screens/useSource";
import { compass } from "./compass";

/** Its coloured half points to the map's north. */
export function CompassNeedle({ accent, muted }: { accent: string; muted: string }) {
  const deg = useSource(compass);
  // The needle turns against the map: at a bearing of 90 it is rotated by -90deg, so the accent
  // half points left.
  return (
    <Animated.View style={[TURNING, { transform: [{ rotate: `${-deg}deg` }] }]} testID="compass">
      <View style={[styles.half, styles.north, { borderBottomColor: accent }]} />
      <View style={[styles.half, styles.south, { borderTopColor: muted }]} />
    </Animated.View>
  );
}

const TURNING = { transitionProperty: "transform", transitionDuration: 300 } as const;

/**
 * An empty box with one coloured border between two transparent ones shows as a triangle. Each
 * half is 10 wide and 13 high, and stacked they make a needle of 10 by 26.
 */
const styles = StyleSheet.create({
  half: {
    width: 0,
    height: 0,
    borderLeftWidth: 5,
    borderRightWidth: 5,
    borderLeftColor: "transparent",
    borderRightColor: "transparent",
  },
  north: { borderBottomWidth: 13 },
  south: { borderTopWidth: 13 },
});
