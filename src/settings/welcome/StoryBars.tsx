import { useEffect } from "react";
import { StyleSheet, View } from "react-native";
import Animated, {
  cancelAnimation,
  Easing,
  useAnimatedStyle,
  useSharedValue,
  withTiming,
} from "react-native-reanimated";
import { SP, usePalette } from "../../ui/theme";
import type { Playing } from "./storyPlayer";

/** One bar per card; that of the current one fills while it stands. */
export function StoryBars({ count, playing }: { count: number; playing: Playing }) {
  return (
    <View aria-hidden style={styles.row}>
      {Array.from({ length: count }, (_, index) =>
        index === playing.position ? (
          <Filling key={`now ${playing.showing}`} playing={playing} />
        ) : (
          <Bar key={index} share={index < playing.position ? 1 : 0} />
        ),
      )}
    </View>
  );
}

function Bar({ share }: { share: 0 | 1 }) {
  const c = usePalette();
  return <View style={[styles.bar, { backgroundColor: share ? c.accent : c.line }]} />;
}

function Filling({ playing: { state, ms, leftMs } }: { playing: Playing }) {
  const c = usePalette();
  const filled = useSharedValue(0);
  useEffect(() => {
    if (state === "runs") filled.set(withTiming(1, { duration: leftMs, easing: Easing.linear }));
    else {
      cancelAnimation(filled);
      filled.set(1 - leftMs / ms);
    }
  }, [state, ms, leftMs, filled]);
  return (
    <View style={[styles.bar, { backgroundColor: c.line }]}>
      <Animated.View
        style={[
          styles.fill,
          { backgroundColor: c.accent },
          useAnimatedStyle(() => ({ width: `${100 * filled.get()}%` })),
        ]}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: "row", gap: SP.s1 },
  bar: { flex: 1, height: 3, borderRadius: 1.5, overflow: "hidden" },
  fill: { height: 3, borderRadius: 1.5 },
});
