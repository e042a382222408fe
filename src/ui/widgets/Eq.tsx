import { StyleSheet, View } from "react-native";
import Animated, { type CSSAnimationKeyframes, cubicBezier } from "react-native-reanimated";

interface EqProps {
  color: string;
  /** The colour while the sound is off. */
  muted: string;
  /** The bars move. */
  on: boolean;
  /** The sound is off. */
  isMuted?: boolean;
}

const HEIGHT = 22;
const SMALLEST = 0.35;
const HALF_CYCLE_MS = 500;
const inOutQuad = cubicBezier(0.455, 0.03, 0.515, 0.955);

/** Each waits its own time before it shrinks, so that the bars drift against each other. */
const BARS = [
  { share: 0.35, waitMs: 200 },
  { share: 0.6, waitMs: 550 },
  { share: 1, waitMs: 100 },
  { share: 0.72, waitMs: 700 },
  { share: 0.48, waitMs: 350 },
].map(({ share, waitMs }) => {
  const height = share * HEIGHT;
  const cycleMs = waitMs + 2 * HALF_CYCLE_MS;
  const percent = (ms: number) => `${(100 * ms) / cycleMs}%` as const;
  // Moved down by what it loses, and shrunk about its middle: it sinks towards its foot.
  const scaled = (scale: number) => ({
    transform: [{ scaleY: scale }, { translateY: ((1 - scale) * height) / 2 }],
  });
  const keyframes: CSSAnimationKeyframes = {
    "0%": scaled(1),
    [percent(waitMs)]: scaled(1),
    [percent(waitMs + HALF_CYCLE_MS)]: scaled(SMALLEST),
    "100%": scaled(1),
  };
  return {
    height,
    dance: {
      animationName: keyframes,
      animationDuration: cycleMs,
      animationTimingFunction: inOutQuad,
      animationIterationCount: "infinite" as const,
    },
  };
});

/** Equaliser bars that move while the voice speaks. */
export function Eq({ color, muted, on, isMuted = false }: EqProps) {
  const backgroundColor = isMuted ? muted : color;
  const opacity = isMuted ? 0.45 : on ? 1 : 0.85;
  return (
    <View style={[styles.bars, { opacity }]}>
      {BARS.map(({ height, dance }) => (
        <Animated.View key={height} style={[styles.bar, { height, backgroundColor }, on && dance]} />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  bars: { height: HEIGHT, flexDirection: "row", alignItems: "flex-end", gap: 3 },
  bar: { width: 4, borderRadius: 2 },
});
