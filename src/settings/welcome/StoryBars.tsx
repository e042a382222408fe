/*
 * Draws a row of bars that follows the state of the story player. Bars before the current position
 * are full and later ones empty, while the current one is an animated Filling. Its key holds the
 * number of the showing, so a card that begins again gets a new bar that starts from nothing.
 * Filling moves while the card runs and stands still otherwise.
 */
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

interface Colours {
  track: string;
  fill: string;
}

/** On a picture the day's colours would make an empty bar look full. */
const ON_PICTURE: Colours = { track: "rgba(255,255,255,0.35)", fill: "#ffffff" };

interface StoryBarsProps {
  count: number;
  playing: Playing;
  isOnPicture: boolean;
}

/** One bar per card; that of the current one fills while it stands. */
export function StoryBars({ count, playing, isOnPicture }: StoryBarsProps) {
  const { line, accent } = usePalette();
  const colours = isOnPicture ? ON_PICTURE : { track: line, fill: accent };
  return (
    <View aria-hidden style={styles.row}>
      {Array.from({ length: count }, (_, index) =>
        index === playing.position ? (
          <Filling key={`now ${playing.showing}`} playing={playing} {...colours} />
        ) : (
          <View
            key={index}
            style={[styles.bar, { backgroundColor: index < playing.position ? colours.fill : colours.track }]}
          />
        ),
      )}
    </View>
  );
}

function Filling({ playing: { state, ms, leftMs }, track, fill }: Colours & { playing: Playing }) {
  const filled = useSharedValue(0);
  useEffect(() => {
    // The fill goes on from where it stands and is full when leftMs is over, so after a pause it
    // still ends together with the card.
    if (state === "runs") filled.set(withTiming(1, { duration: leftMs, easing: Easing.linear }));
    else {
      cancelAnimation(filled);
      // With 1000 of 5000 ms left the bar stands at 0.8. A card that waits for its picture has all
      // its time left, which gives 0.
      filled.set(1 - leftMs / ms);
    }
  }, [state, ms, leftMs, filled]);
  return (
    <View style={[styles.bar, { backgroundColor: track }]}>
      <Animated.View
        style={[
          styles.fill,
          { backgroundColor: fill },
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
