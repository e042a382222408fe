import { type ReactNode, useEffect } from "react";
import { StyleSheet, useWindowDimensions, View } from "react-native";
import { GestureDetector, usePanGesture } from "react-native-gesture-handler";
import { Easing, type SharedValue, useSharedValue, withTiming } from "react-native-reanimated";
import { scheduleOnRN } from "react-native-worklets";
import { useNav } from "../../navigation/NavContext";
import { outOfReach } from "../../platform/outOfReach";
import { BeneathMenu } from "../../ui/kit";
import { isPulledOut, pulledTo } from "./pull";

/** Where the menu is. */
export interface DrawerPlace {
  /** Of its left edge: minus its width while it is closed, 0 when it is out. */
  x: SharedValue<number>;
  width: number;
}

const WIDTH = 0.88;
const easing = Easing.out(Easing.cubic);
const SLIDE = { duration: 260, easing };
/** After a drag. */
export const SETTLE = { duration: 220, easing };

/** It follows the screen stack; a drag moves it meanwhile. */
export function useDrawerPlace(): DrawerPlace {
  const width = Math.round(useWindowDimensions().width * WIDTH);
  const x = useSharedValue(-width);
  const { drawerOpen } = useNav();
  useEffect(() => {
    x.set(withTiming(drawerOpen ? 0 : -width, SLIDE));
  }, [drawerOpen, width, x]);
  return { x, width };
}

const EDGE = { left: 0, width: 48 };

/** All that the menu comes out over: a finger pulls it out from the left edge. */
export function DrawerEdge({ x, width, children }: DrawerPlace & { children?: ReactNode }) {
  const { drawerOpen, openDrawer } = useNav();
  const pull = usePanGesture({
    enabled: !drawerOpen,
    hitSlop: EDGE,
    maxPointers: 1,
    activeOffsetX: 10,
    failOffsetY: [-35, 35],
    onUpdate: ({ translationX }) => {
      "worklet";
      x.set(pulledTo(-width, translationX, width));
    },
    onDeactivate: ({ velocityX }) => {
      "worklet";
      const isOut = isPulledOut(x.get(), velocityX, width);
      x.set(withTiming(isOut ? 0 : -width, SETTLE));
      if (isOut) scheduleOnRN(openDrawer);
    },
  });
  return (
    <GestureDetector gesture={pull}>
      <View {...outOfReach(drawerOpen)} style={styles.fill}>
        <BeneathMenu isCovered={drawerOpen}>{children}</BeneathMenu>
      </View>
    </GestureDetector>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
