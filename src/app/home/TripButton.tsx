// The round knob that starts a trip and ends it.
import { memo, useLayoutEffect, useRef, useState } from "react";
import { type GestureResponderEvent, Image, StyleSheet, View } from "react-native";
import { GestureDetector, useLongPressGesture } from "react-native-gesture-handler";
import Animated from "react-native-reanimated";
import { Path, Svg } from "react-native-svg";
import picture from "../../../assets/ui/trip-knob.webp";
import { tick } from "../../drive/voice/tickSound";
import { t } from "../../i18n/engine";
import { touchTime } from "../../platform/touchTime";
import { Tap, Txt, tapHaptic } from "../../ui/kit";
import { FS, LIFT, type Palette, R, SP, usePalette } from "../../ui/theme";

/** Its diameter, which is also the width of the whole button. */
export const TRIP_KNOB_SIZE = 116;
/** So far it reaches above the room that is given to it. */
export const TRIP_KNOB_OVER = 52;

interface TripButtonProps {
  /** A trip runs: a touch ends it. */
  running: boolean;
  /** Of the running trip. */
  km: number;
  onStart: () => void;
  onStop: () => void;
  /** A finger came to rest on the knob, or left it. */
  onHoldChange?: ((isHeld: boolean) => void) | undefined;
  testID?: string;
  c?: Palette;
}

export function TripButton({ running, km, c: own, ...knob }: TripButtonProps) {
  const c = usePalette(own);
  const name = running ? `${km.toFixed(1)} ${t("unit_km")}` : t("go_start");
  return (
    <View style={styles.button}>
      <Knob running={running} label={running ? t("hud_stop") : name} {...knob} />
      <View style={[styles.label, { backgroundColor: c.card }]}>
        <Txt c={c} size={FS.md} weight="700" center numberOfLines={1}>
          {name}
        </Txt>
      </View>
    </View>
  );
}

/**
 * When a finger last came down on a knob or left one. The touch that started a trip ends on the knob that has
 * taken the first one's place, and some platforms then tell that one of a press.
 */
let touchedMs = Number.NEGATIVE_INFINITY;
const SAME_TOUCH_MS = 1000;

/**
 * What the knob on the screen does, and since when. The next touch comes too soon to be meant for what it has just
 * become: the second of two quick ones, or one on "Let's go" when the trip has begun by itself.
 */
let shown = { stops: false, sinceMs: Number.NEGATIVE_INFINITY };
const NEW_MS = 1000;

function show(stops: boolean): void {
  if (shown.stops !== stops) shown = { stops, sinceMs: touchTime.now() };
}

type KnobProps = Pick<TripButtonProps, "running" | "onStart" | "onStop" | "onHoldChange" | "testID"> & {
  label: string;
};

/** Acts when the finger comes down, once a touch: nobody has to hold or aim while driving. */
const Knob = memo(function Knob({ running, onStart, onStop, onHoldChange, testID, label }: KnobProps) {
  const [isDown, setDown] = useState(false);
  useLayoutEffect(() => show(running), [running]);
  const act = (atMs: number) => {
    if (atMs - shown.sinceMs < NEW_MS) return;
    tapHaptic();
    tick({ vibrate: false });
    if (running) onStop();
    else onStart();
  };
  /** When the finger came down; a busy app hears of it late. A mouse does not tell. */
  const downMs = useRef<number>(null);
  const touched = (event: GestureResponderEvent) => {
    downMs.current = touchTime.of(event);
  };
  const press = useLongPressGesture({
    minDuration: 800,
    maxDistance: 80,
    hitSlop: TOUCH_BEYOND,
    runOnJS: true,
    onBegin() {
      touchedMs = touchTime.now();
      setDown(true);
      onHoldChange?.(true);
      // The panel under the knob hears of the touch after it, when the knob may be gone already.
      setTimeout(() => {
        act(downMs.current ?? touchedMs);
        downMs.current = null;
      });
    },
    onFinalize() {
      touchedMs = touchTime.now();
      setDown(false);
      onHoldChange?.(false);
    },
  });
  /** From a keyboard or a screen reader, which touch nothing. */
  const pressed = () => {
    const nowMs = touchTime.now();
    if (nowMs - touchedMs > SAME_TOUCH_MS) act(nowMs);
  };
  return (
    <GestureDetector gesture={press}>
      <Animated.View onTouchStart={touched} style={[styles.knob, isDown ? DOWN : UP]}>
        <Tap quiet label={label} onPress={pressed} testID={testID} pressedStyle={null} style={styles.face}>
          <Image source={picture} fadeDuration={0} style={styles.picture} />
          {running ? <Animated.View style={[styles.dot, PULSE]} /> : <Arrow />}
        </Tap>
      </Animated.View>
    </GestureDetector>
  );
});

const ARROW = { d: "M12 2.5 L19.5 20.5 L12 16.2 L4.5 20.5 Z", strokeLinejoin: "round" } as const;

const Arrow = () => (
  <View>
    <Svg width={40} height={40} viewBox="0 0 24 24" fill="none" stroke={RED} aria-hidden>
      <Path {...ARROW} strokeWidth={4.2} strokeOpacity={0.3} />
      <Path {...ARROW} strokeWidth={1.9} />
    </Svg>
  </View>
);

const RED = "#ff3b30";
const TOUCH_BEYOND = 12;

const scaled = (scale: number, transitionDuration: number) =>
  ({ transform: [{ scale }], transitionProperty: "transform", transitionDuration }) as const;
const UP = scaled(1, 160);
const DOWN = scaled(0.97, 90);

const PULSE = {
  animationName: { from: { opacity: 0.4 }, to: { opacity: 1 } },
  animationDuration: 700,
  animationDirection: "alternate",
  animationIterationCount: "infinite",
} as const;

const styles = StyleSheet.create({
  button: { width: TRIP_KNOB_SIZE, marginTop: -TRIP_KNOB_OVER, alignItems: "center" },
  knob: {
    width: TRIP_KNOB_SIZE,
    height: TRIP_KNOB_SIZE,
    borderRadius: TRIP_KNOB_SIZE / 2,
    backgroundColor: "#0c0c0e",
    boxShadow: LIFT.button,
  },
  face: { flex: 1, alignItems: "center", justifyContent: "center", borderRadius: TRIP_KNOB_SIZE / 2 },
  picture: { ...StyleSheet.absoluteFill, width: TRIP_KNOB_SIZE, height: TRIP_KNOB_SIZE },
  dot: {
    width: 14,
    height: 14,
    borderRadius: 7,
    backgroundColor: RED,
    boxShadow: `0 0 12px ${RED}`,
  },
  // Names of streets may lie behind it.
  label: { marginTop: SP.s2, paddingHorizontal: SP.s2, borderRadius: R.pill },
});
