import { type ReactNode, useEffect, useRef, useState } from "react";
import { type LayoutChangeEvent, ScrollView, StyleSheet, View } from "react-native";
import { GestureDetector, usePanGesture } from "react-native-gesture-handler";
import Animated, {
  Easing,
  type SharedValue,
  useAnimatedStyle,
  useSharedValue,
  withTiming,
} from "react-native-reanimated";
import { scheduleOnRN } from "react-native-worklets";
import { edgeOf, type Palette, R, usePalette } from "../theme";

interface BottomPanelProps {
  /** Its height when it is down, and when it is up, in points. */
  heights: readonly [low: number, high: number];
  isUp: boolean;
  /** A finger has moved it. */
  onMoved: (isUp: boolean) => void;
  /** Always in sight, above what scrolls. */
  handle: ReactNode;
  /** False while something in the handle has the finger for itself. */
  dragsByHandle?: boolean;
  children?: ReactNode;
  c?: Palette;
}

const SETTLE = { duration: 220, easing: Easing.out(Easing.cubic) };
/** In points a second: so fast a finger throws it to the other end, from wherever it is. */
const FLICK = 350;

interface Pull extends Pick<BottomPanelProps, "isUp" | "onMoved"> {
  enabled: boolean;
  height: SharedValue<number>;
  low: number;
  high: number;
}

/** A finger that moves the panel between its two heights. */
function usePull({ enabled, isUp, height, low, high, onMoved }: Pull) {
  const startHeight = useSharedValue(low);
  return usePanGesture({
    enabled,
    maxPointers: 1,
    // The other way there is nothing to pull, but perhaps to scroll. Phones begin to scroll after 8 points.
    activeOffsetY: isUp ? 6 : -6,
    failOffsetY: isUp ? -6 : 6,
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
}

/** A panel at the foot of a screen that is pulled up and pushed down; what lies beneath stays within reach. */
export function BottomPanel({
  heights: [low, high],
  isUp,
  onMoved,
  handle,
  dragsByHandle = true,
  children,
  c: own,
}: BottomPanelProps) {
  const c = usePalette(own);
  const rest = isUp ? high : low;
  const height = useSharedValue(rest);
  const wasUp = useRef(isUp);
  useEffect(() => {
    // What measures itself anew does not slide.
    height.set(wasUp.current === isUp ? rest : withTiming(rest, SETTLE));
    wasUp.current = isUp;
  }, [isUp, rest, height]);

  const [isAtTop, setAtTop] = useState(true);
  const [bodyHeight, setBodyHeight] = useState(0);
  const [contentHeight, setContentHeight] = useState(0);
  const byHandle = usePull({ enabled: dragsByHandle, isUp, height, low, high, onMoved });
  const byBody = usePull({ enabled: isAtTop, isUp, height, low, high, onMoved });
  const moved = useAnimatedStyle(() => ({ transform: [{ translateY: high - height.get() }] }));
  // Down, nothing of the content shows beside the phone's own bar.
  const faded = useAnimatedStyle(() => ({
    opacity: Math.min(1, (3 * (height.get() - low)) / Math.max(1, high - low)),
  }));
  return (
    <Animated.View
      style={[styles.panel, { height: high, backgroundColor: c.card, borderColor: edgeOf(c) }, moved]}
    >
      <GestureDetector gesture={byHandle}>
        <View>{handle}</View>
      </GestureDetector>
      <Animated.View style={[styles.body, faded]}>
        <ScrollView
          scrollEnabled={contentHeight > bodyHeight}
          onLayout={({ nativeEvent }: LayoutChangeEvent) => setBodyHeight(nativeEvent.layout.height)}
          onContentSizeChange={(_, contentHeight) => setContentHeight(contentHeight)}
          onScroll={({ nativeEvent }) => setAtTop(nativeEvent.contentOffset.y <= 0)}
          scrollEventThrottle={100}
          showsVerticalScrollIndicator={false}
        >
          {/* A browser would take the finger for scrolling, also where there is nothing above. */}
          <GestureDetector gesture={byBody} touchAction={isAtTop ? "pan-down" : "pan-y"}>
            <View>{children}</View>
          </GestureDetector>
        </ScrollView>
      </Animated.View>
    </Animated.View>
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
