/*
 * Tries touch and movement: a knob that is dragged sideways and springs back, one that writes down
 * when the finger comes and goes, and a panel with two heights. They share no state. The dragged
 * knob moves through a shared value without drawing its component again, while the other two keep
 * what happened in React state.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { GestureDetector, useLongPressGesture, usePanGesture } from "react-native-gesture-handler";
import Animated, { useAnimatedStyle, useSharedValue, withSpring } from "react-native-reanimated";
import { t } from "../../../i18n/engine";
import { MENU } from "../../../navigation/menu";
import { BottomPanel, Btn, MenuCard, MenuItem, Txt } from "../../../ui/kit";
import { R, SP, usePalette } from "../../../ui/theme";

export function MotionPart() {
  return (
    <>
      <Drag />
      <Knob />
      <Panel />
    </>
  );
}

function Drag() {
  const c = usePalette();
  const x = useSharedValue(0);
  // Ten points sideways start the drag; 35 up or down before that end the attempt. So 12 across
  // moves the knob, while 40 down with 5 across is left to a scrolling page.
  const pan = usePanGesture({
    activeOffsetX: [-10, 10],
    failOffsetY: [-35, 35],
    onUpdate: ({ translationX }) => {
      "worklet";
      // Counted from where the finger began, which fits a knob that rests at 0 between drags.
      x.set(translationX);
    },
    onDeactivate: () => {
      "worklet";
      x.set(withSpring(0));
    },
  });
  // Runs again whenever x changes, because it reads x inside the worklet.
  const moved = useAnimatedStyle(() => ({ transform: [{ translateX: x.get() }] }));
  return (
    <GestureDetector gesture={pan}>
      <Animated.View style={[styles.knob, { backgroundColor: c.accent }, moved]} testID="knob">
        <Txt color={c.accentInk}>Drag</Txt>
      </Animated.View>
    </GestureDetector>
  );
}

/** Acts as soon as the finger comes down, and knows when it left. */
function Knob() {
  const c = usePalette();
  const [heard, setHeard] = useState("");
  // The callbacks set React state, which has to happen on the JS thread, hence runOnJS.
  const press = useLongPressGesture({
    minDuration: 800,
    maxDistance: 80,
    runOnJS: true,
    // Comes with the touch, long before the 800 ms are over, and onFinalize follows also when the
    // press was too short. Two quick taps therefore read "down up down up". The trim takes off the
    // space that the empty first text would leave.
    onBegin: () => setHeard((before) => `${before} down`.trim()),
    onFinalize: () => setHeard((before) => `${before} up`),
  });
  return (
    <GestureDetector gesture={press}>
      <View style={[styles.knob, { backgroundColor: c.soft }]} testID="press">
        <Txt color={c.softInk}>{`Press ${heard}`}</Txt>
      </View>
    </GestureDetector>
  );
}

function Panel() {
  const c = usePalette();
  // Shared by the button and the panel: onMoved reports back into it, so the button's title fits
  // also after the panel was moved by hand.
  const [isUp, setUp] = useState(false);
  return (
    <View style={[styles.stage, { backgroundColor: c.card2 }]}>
      <Btn title={isUp ? "Down" : "Up"} onPress={() => setUp(!isUp)} />
      <BottomPanel
        heights={[96, 312]}
        isUp={isUp}
        onMoved={setUp}
        handle={
          <View style={styles.handle}>
            <View style={[styles.grip, { backgroundColor: c.muted }]} />
            <Txt weight="800">{t("btn_trips")}</Txt>
          </View>
        }
      >
        <MenuCard>
          {MENU.map(({ id, titleKey, icon }) => (
            <MenuItem key={id} icon={icon} title={t(titleKey)} />
          ))}
        </MenuCard>
      </BottomPanel>
    </View>
  );
}

/**
 * The stage is higher than the panel's upper height of 312 and cuts off whatever reaches past its
 * edge.
 */
const styles = StyleSheet.create({
  knob: { alignSelf: "flex-start", padding: SP.s4, borderRadius: R.pill },
  stage: { height: 520, overflow: "hidden", borderRadius: R.md },
  handle: { alignItems: "center", gap: SP.s2, padding: SP.s3 },
  grip: { width: 36, height: 4, borderRadius: 2, opacity: 0.5 },
});
