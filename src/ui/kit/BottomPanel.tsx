import { type ReactNode, useEffect, useRef, useState } from "react";
import { type LayoutChangeEvent, ScrollView, StyleSheet, View } from "react-native";
import { GestureDetector, usePanGesture } from "react-native-gesture-handler";
import Animated, { Easing, useAnimatedStyle, useSharedValue, withTiming } from "react-native-reanimated";
import { scheduleOnRN } from "react-native-worklets";
import { type Palette, R, usePalette } from "../theme";

interface BottomPanelProps {
  /** Its height when it is down, and when it is up, in points. */
  heights: readonly [low: number, high: number];
  isUp: boolean;
  /** A finger has moved it. */
  onMoved: (isUp: boolean) => void;
  /** Always in sight, above what scrolls. */
  handle: ReactNode;
  /** False while something in the handle has the finger for itself. */
  drags?: boolean;
  children?: ReactNode;
  c?: Palette;
}

const SETTLE = { duration: 220, easing: Easing.out(Easing.cubic) };
/** In points a second: so fast a finger throws it to the other end, from wherever it is. */
const FLICK = 350;

/** A panel at the foot of a screen that is pulled up and pushed down; what lies beneath stays within reach. */
export function BottomPanel({
  heights: [low, high],
  isUp,
  onMoved,
  handle,
  drags = true,
  children,
  c: own,
}: BottomPanelProps) {
  const c = usePalette(own);
  const rest = isUp ? high : low;
  const height = useSharedValue(rest);
  const startHeight = useSharedValue(rest);
  const wasUp = useRef(isUp);
  useEffect(() => {
    // What measures itself anew does not slide.
    height.set(wasUp.current === isUp ? rest : withTiming(rest, SETTLE));
    wasUp.current = isUp;
  }, [isUp, rest, height]);

  const [isAtTop, setAtTop] = useState(true);
  const [bodyHeight, setBodyHeight] = useState(0);
  const [contentHeight, setContentHeight] = useState(0);
  const pull = usePanGesture({
    enabled: drags && isAtTop,
    maxPointers: 1,
    // The other way there is nothing to pull, but perhaps to scroll.
    activeOffsetY: isUp ? 8 : -8,
    failOffsetY: isUp ? -8 : 8,
    onActivate: () => {
      "worklet";
      startHeight.set(height.get());
    },
    onUpdate: ({ translationY }) => {
      "worklet";
      height.set(Math.min(high, Math.max(low, startHeight.get() - translationY)));
    },
    onDeactivate: ({ velocityY }) => {
      "worklet";
      const isThrown = Math.abs(velocityY) > FLICK;
      const goesUp = isThrown ? velocityY < 0 : height.get() > (low + high) / 2;
      height.set(withTiming(goesUp ? high : low, SETTLE));
      scheduleOnRN(onMoved, goesUp);
    },
  });
  const moved = useAnimatedStyle(() => ({ transform: [{ translateY: high - height.get() }] }));
  // Down, nothing of the content shows beside the phone's own bar.
  const faded = useAnimatedStyle(() => ({
    opacity: Math.min(1, (3 * (height.get() - low)) / Math.max(1, high - low)),
  }));
  return (
    <GestureDetector gesture={pull}>
      <Animated.View
        style={[styles.panel, { height: high, backgroundColor: c.card, borderColor: c.line }, moved]}
      >
        {handle}
        <Animated.View style={[styles.body, faded]}>
          <ScrollView
            scrollEnabled={contentHeight > bodyHeight}
            onLayout={({ nativeEvent }: LayoutChangeEvent) => setBodyHeight(nativeEvent.layout.height)}
            onContentSizeChange={(_, contentHeight) => setContentHeight(contentHeight)}
            onScroll={({ nativeEvent }) => setAtTop(nativeEvent.contentOffset.y <= 0)}
            scrollEventThrottle={100}
            showsVerticalScrollIndicator={false}
          >
            <View>{children}</View>
          </ScrollView>
        </Animated.View>
      </Animated.View>
    </GestureDetector>
  );
}

const styles = StyleSheet.create({
  panel: {
    position: "absolute",
    right: 0,
    bottom: 0,
    left: 0,
    borderWidth: 1,
    borderBottomWidth: 0,
    borderTopLeftRadius: R.lg,
    borderTopRightRadius: R.lg,
  },
  body: { flex: 1 },
});
