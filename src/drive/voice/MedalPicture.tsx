// The medal of the drive: it spins into view once and then hangs still.
import { useEffect } from "react";
import { StyleSheet, View } from "react-native";
import Animated, { Easing, useAnimatedStyle, useSharedValue, withTiming } from "react-native-reanimated";
import Svg, { Path } from "react-native-svg";
import medal from "../../../assets/medal/medal.json";

const TURNS = 3;
const SPIN_MS = 1500;

function Layer({ shapes }: { shapes: readonly { fill: string; d: string }[] }) {
  return (
    <Svg viewBox="0 0 128 128" width="100%" height="100%">
      {shapes.map(({ fill, d }) => (
        <Path key={d} fill={fill} d={d} />
      ))}
    </Svg>
  );
}

export function MedalPicture({ size }: { size: number }) {
  const turns = useSharedValue(0);
  useEffect(() => {
    turns.value = withTiming(TURNS, { duration: SPIN_MS, easing: Easing.out(Easing.cubic) });
  }, [turns]);
  // Seen from the front, a disc that turns about its upright axis only changes its width.
  const spin = useAnimatedStyle(() => ({ transform: [{ scaleX: Math.cos(turns.value * 2 * Math.PI) }] }));
  return (
    <View aria-hidden style={{ width: size, height: size }}>
      <Layer shapes={medal.ribbon} />
      <Animated.View style={[StyleSheet.absoluteFill, spin]}>
        <Layer shapes={medal.disc} />
      </Animated.View>
    </View>
  );
}
