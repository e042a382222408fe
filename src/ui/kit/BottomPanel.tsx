import BottomSheet, { BottomSheetScrollView } from "@gorhom/bottom-sheet";
import { createContext, type ReactNode, type Ref, use, useImperativeHandle, useRef } from "react";
import { StyleSheet } from "react-native";
import Animated, { useAnimatedStyle, useSharedValue } from "react-native-reanimated";
import { type Palette, R, usePalette } from "../theme";

export interface BottomPanelHandle {
  /** Moves it to one of its heights. */
  snapTo(place: number): void;
}

interface BottomPanelProps {
  ref?: Ref<BottomPanelHandle>;
  /** Its heights, the lowest first, in points or as a share of what holds it: "42%". It begins at the first. */
  heights: readonly (number | string)[];
  /** It came to rest at one of them. */
  onSnap?: (place: number) => void;
  /** Always in sight, above what scrolls. */
  handle: ReactNode;
  /** False while something in the handle has the finger for itself. */
  dragsByHandle?: boolean;
  children?: ReactNode;
  c?: Palette;
}

/** The panel wants a component, and would build the handle anew for another one: it finds its content here. */
const HandleContext = createContext<ReactNode>(null);
const Handle = () => use(HandleContext);

/** A panel at the foot of a screen that is pulled up and pushed down; what lies beneath stays within reach. */
export function BottomPanel({
  ref,
  heights,
  onSnap,
  handle,
  dragsByHandle = true,
  children,
  c: own,
}: BottomPanelProps) {
  const c = usePalette(own);
  const sheet = useRef<BottomSheet>(null);
  const place = useSharedValue(0);
  // Collapsed, nothing of the content shows beside the phone's own bar.
  const faded = useAnimatedStyle(() => ({ opacity: Math.min(1, place.get() * 3) }));
  useImperativeHandle(ref, () => ({ snapTo: (place) => sheet.current?.snapToIndex(place) }), []);
  return (
    <HandleContext value={handle}>
      <BottomSheet
        ref={sheet}
        index={0}
        animatedIndex={place}
        snapPoints={heights as (number | string)[]}
        onChange={onSnap}
        animateOnMount={false}
        enableDynamicSizing={false}
        enablePanDownToClose={false}
        enableHandlePanningGesture={dragsByHandle}
        handleComponent={Handle}
        // As one element it would hide its content from a screen reader.
        accessible={false}
        backgroundStyle={[styles.panel, { backgroundColor: c.card, borderColor: c.line }]}
      >
        <BottomSheetScrollView showsVerticalScrollIndicator={false}>
          <Animated.View style={faded}>{children}</Animated.View>
        </BottomSheetScrollView>
      </BottomSheet>
    </HandleContext>
  );
}

const styles = StyleSheet.create({
  panel: { borderWidth: 1, borderTopLeftRadius: R.lg, borderTopRightRadius: R.lg },
});
