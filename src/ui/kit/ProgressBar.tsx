/*
 * Draws a rounded track with a fill inside it, and one whole percentage serves both the fill's
 * width and the value that a screen reader gets.
 */
import { StyleSheet, View } from "react-native";
import { type Palette, usePalette } from "../theme";

interface ProgressBarProps {
  /** 0 to 1. */
  share: number;
  /** Instead of the accent. */
  color?: string;
  height?: number;
  /** What a screen reader calls it. */
  label?: string;
  c?: Palette;
  testID?: string;
}

/** How much is done, or used up. */
export function ProgressBar({ share, color, height = 8, label, c: own, testID }: ProgressBarProps) {
  const c = usePalette(own);
  // NaN counts as 0, and a share beyond either end stops there: 1.7 gives 100, -0.2 gives 0, 0.256
  // gives 26.
  const percent = Math.round(100 * Math.min(1, Math.max(0, share || 0)));
  return (
    <View
      role="progressbar"
      aria-label={label}
      aria-valuemin={0}
      aria-valuemax={100}
      aria-valuenow={percent}
      style={[styles.track, { height, borderRadius: height / 2, backgroundColor: c.line }]}
      testID={testID}
    >
      <View
        style={{ width: `${percent}%`, height, borderRadius: height / 2, backgroundColor: color ?? c.accent }}
      />
    </View>
  );
}

/**
 * Clipping keeps a very short fill within the track's round ends.
 */
const styles = StyleSheet.create({ track: { alignSelf: "stretch", overflow: "hidden" } });
